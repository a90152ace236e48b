/*
 * Keeps a picture's pixels in whichever place needs them: memory, the graphics card, or only the
 * file. `getGLName` uploads on first use and then drops the memory copy if a path is set;
 * `getImage` goes the other way and finds the pixels again. `updateRegion` writes to memory and
 * marks a band of rows, which the next `getGLName` sends. A GL name means something only in the
 * context that made it.
 */
#include "platform/engine/drawing/Texture.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/SoftwareCanvas.h"

#include <cmath>

namespace engine {
namespace {

bool hasOnlyFullAlpha(const std::vector<std::uint8_t>& pixels) {
    for (std::size_t alpha = 3; alpha < pixels.size(); alpha += 4) {
        if (pixels[alpha] != 255) return false;
    }
    return true;
}

}  // namespace

Texture::Texture() = default;

Texture::~Texture() {
    forgetGLName();
}

Texture* Texture::create(Image* image) {
    if (!image || image->getData().empty()) return nullptr;
    Texture* texture = new Texture;
    texture->width = image->getWidth();
    texture->height = image->getHeight();
    texture->image = image;
    texture->autorelease();
    return texture;
}

Texture* Texture::create(int width, int height) {
    if (width <= 0 || height <= 0) return nullptr;
    Texture* texture = new Texture;
    texture->width = width;
    texture->height = height;
    texture->autorelease();
    return texture;
}

void Texture::updateRegion(int x, int y, int w, int h, const std::uint8_t* premultipliedPixels) {
    // Clips to the texture. With x = -2 and w = 10 the area starts at 0 and is 8 wide, and each
    // source row is read from its third pixel on.
    PixelRect area = PixelRect{x, y, w, h}.intersection({0, 0, width, height});
    if (area.width == 0 || area.height == 0 || target || canvas) return;
    // Has to run before the path is cleared, since the pixels may have to come from that file.
    Image* pixels = getImage();
    if (!pixels) {
        pixels = Image::create(width, height,
                               std::vector<std::uint8_t>(std::size_t(width) * std::size_t(height) * 4));
    }
    // The file no longer has what this texture shows.
    path.clear();
    image = pixels;
    opaque = false;
    for (int row = area.y; row < area.y + area.height; ++row) {
        const std::uint8_t* source =
            premultipliedPixels + (std::size_t(row - y) * std::size_t(w) + std::size_t(area.x - x)) * 4;
        std::uint8_t* destination =
            pixels->getData().data() + (std::size_t(row) * std::size_t(width) + std::size_t(area.x)) * 4;
        std::copy(source, source + std::size_t(area.width) * 4, destination);
    }
    // Equal ends mean that nothing is pending. Otherwise the band grows to span both: rows 10 to
    // 20 and then 40 to 50 give 10 to 50, with the rows between sent as well.
    if (changedTop == changedBottom) {
        changedTop = area.y;
        changedBottom = area.y + area.height;
    } else {
        changedTop = std::min(changedTop, area.y);
        changedBottom = std::max(changedBottom, area.y + area.height);
    }
}

Image* Texture::getImage() {
    if (canvas) return &canvas->getImage();
    if (image) return image;
    GLPainter* painter = GLPainter::current();
    if (target && painter && painter->getContext() == glContext) {
        return Image::create(width, height,
                             GLPainter::readPixels(target->framebuffer, {0, 0, width, height}));
    }
    if (path.empty()) return nullptr;
    RefPtr<Image> decoded = RefPtr<Image>::adopt(new Image);
    // The file may have been replaced. Rows are addressed by this texture's width and height, so
    // another size can't be used.
    bool same =
        decoded->initWithImageFile(path) && decoded->getWidth() == width && decoded->getHeight() == height;
    if (!same) return nullptr;
    return pooled(decoded);
}

unsigned Texture::getGLName() {
    GLPainter* painter = GLPainter::current();
    if (!painter) return 0;
    if (glContext != painter->getContext()) {
        // Names from another context are dropped without deleting them, as the same number may
        // belong to something else here.
        glName = 0;
        target.reset();
    }
    if (!glName) {
        RefPtr<Image> pixels = getImage();
        std::vector<std::uint8_t> transparent;
        if (!pixels) transparent.resize(std::size_t(width) * std::size_t(height) * 4);
        glName =
            painter->createTexture(width, height, pixels ? pixels->getData().data() : transparent.data());
        glContext = painter->getContext();
        opaque = pixels && hasOnlyFullAlpha(pixels->getData());
        // From here on the file can give the pixels again. Generated ones stay.
        if (!path.empty()) image.reset();
    } else if (changedTop != changedBottom && getImage()) {
        const std::vector<std::uint8_t>& pixels = getImage()->getData();
        painter->updateRows(glName, width, changedTop, changedBottom - changedTop,
                            pixels.data() + std::size_t(changedTop) * std::size_t(width) * 4);
    }
    // A first upload has sent every row, so earlier marks are done with as well.
    changedTop = changedBottom = 0;
    return glName;
}

std::uint64_t Texture::keyOf(const Rect& part) {
    std::uint64_t key = 0;
    // Sixteen bits a side: a part at 1, 2 of size 3 by 4 gives 0x0001000200030004. Rounding
    // absorbs tiny float differences; sides repeat at 65536.
    for (float side : {part.getMinX(), part.getMinY(), part.size.width, part.size.height})
        key = key << 16 | static_cast<std::uint16_t>(std::lround(side));
    return key;
}

void Texture::forgetGLName() {
    GLPainter* painter = GLPainter::current();
    if (glName && painter && painter->getContext() == glContext) {
        if (target) {
            painter->giveBack(*target);
        } else {
            GLPainter::deleteTexture(glName);
        }
    }
    glName = 0;
    target.reset();
}

}  // namespace engine

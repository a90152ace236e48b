/*
 * Shows a picture as up to nine quads, cut along four insets. Drawing works out the cuts twice
 * from the same insets, once for the node's size and once for the picture's, and pairs them corner
 * by corner. A new frame resets insets and size, so custom ones have to be set after it. Creating
 * a node without a usable picture still returns one, which draws nothing.
 */
#include "platform/engine/drawing/NineSlice.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"

#include <array>

namespace engine {

namespace {

// The four edges of the three slices along one side.
using Edges = std::array<float, 4>;

// For length 100 with 20 and 30 the edges are 0, 20, 70, 100. Where the outer slices don't fit
// they shrink in proportion and the middle vanishes: length 40 with 30 and 50 gives 0, 15, 15, 40.
Edges edges(float length, float first, float last) {
    first = std::max(first, 0.0f);
    last = std::max(last, 0.0f);
    if (first + last > length) {
        float shrink = length / (first + last);
        first *= shrink;
        last = length - first;
    }
    return {0, first, length - last, length};
}

template <class Init>
NineSlice* make(Init init) {
    NineSlice* node = new NineSlice;
    node->autorelease();
    // The fallback makes a plain node, so callers get no null for a missing picture.
    if (!init(node)) node->init();
    return node;
}

}  // namespace

NineSlice::NineSlice() {
    setAnchorPoint({0.5f, 0.5f});
}

NineSlice* NineSlice::create() {
    return make([](NineSlice* node) { return node->init(); });
}

NineSlice* NineSlice::create(const std::string& file, const Rect& rect, const Rect& capInsets) {
    return make([&](NineSlice* node) { return node->initWithFile(file, rect, capInsets); });
}

NineSlice* NineSlice::createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
    return make([&](NineSlice* node) { return node->initWithSpriteFrame(frame, capInsets); });
}

NineSlice* NineSlice::createWithSpriteFrameName(const std::string& name, const Rect& capInsets) {
    SpriteFrame* frame = SpriteFrameCache::getInstance()->getSpriteFrameByName(name);
    // Only logged: the null frame goes on and ends in make()'s fallback.
    if (!frame) log(LogPriority::warning, "NineSlice", "no sprite frame: %s", name.c_str());
    return createWithSpriteFrame(frame, capInsets);
}

bool NineSlice::initWithFile(const std::string& file, const Rect& rect, const Rect& capInsets) {
    Texture* texture = TextureCache::getInstance()->addImage(file);
    if (!texture) return false;
    Rect part = rect == Rect::zero ? Rect({}, texture->getContentSize()) : rect;
    return initWithSpriteFrame(SpriteFrame::createWithTexture(texture, part), capInsets);
}

bool NineSlice::initWithSpriteFrame(SpriteFrame* picture, const Rect& capInsets) {
    if (!picture || !Node::init()) return false;
    // In this order, because setSpriteFrame puts the insets back to thirds.
    setSpriteFrame(picture);
    setCapInsets(capInsets);
    return true;
}

void NineSlice::setSpriteFrame(SpriteFrame* picture) {
    if (!picture) return;
    frame = picture;
    // Needs the new frame in place, since the thirds are taken from its size.
    setCapInsets({});
    setContentSize(getOriginalSize());
}

Size NineSlice::getOriginalSize() const {
    return frame ? frame->getRect().size : Size();
}

// Turns the centre rectangle into distances from the edges. In a picture of 30 x 30, a centre at
// (10, 5) of size 15 x 20 gives left 10, top 5, right 5 and bottom 5.
void NineSlice::setCapInsets(const Rect& centre) {
    Size size = getOriginalSize();
    Rect middle = centre == Rect::zero
                      ? Rect(size.width / 3, size.height / 3, size.width / 3, size.height / 3)
                      : centre;
    left = middle.getMinX();
    top = middle.getMinY();
    right = size.width - middle.getMaxX();
    bottom = size.height - middle.getMaxY();
}

Rect NineSlice::getCapInsets() const {
    Size size = getOriginalSize();
    return {left, top, size.width - left - right, size.height - top - bottom};
}

void NineSlice::draw() {
    Renderer& renderer = Renderer::get();
    Size size = Node::getContentSize();
    if (!renderer.isDrawing() || !frame || !frame->getTexture() || size.width <= 0 || size.height <= 0)
        return;

    const Rect& rect = frame->getRect();
    // Rows count from the bottom as the node's y does, so the bottom inset comes first.
    Edges x = edges(size.width, left, right), y = edges(size.height, bottom, top);
    Edges pictureX = edges(rect.size.width, left, right), pictureY = edges(rect.size.height, bottom, top);
    Color4B color(getDisplayedColor(), getDisplayedOpacity());
    auto corner = [&](std::size_t column, std::size_t row) {
        // Inside the picture y counts from the top: with height 30 and a bottom inset of 10, row 1
        // lies at 30 - 10 = 20.
        Vec2 picture(pictureX[column], rect.size.height - pictureY[row]);
        return Vertex{
            {x[column], y[row]}, frame->getTexture()->coordinate(rect, frame->isRotated(), picture), color};
    };
    std::array<Quad, 9> quads;
    std::size_t count = 0;
    for (std::size_t row = 0; row < 3; ++row) {
        for (std::size_t column = 0; column < 3; ++column) {
            // Leaves out slices without area, as an inset of 0 or a vanished middle makes them.
            if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
            quads[count++] = {corner(column, row), corner(column + 1, row), corner(column, row + 1),
                              corner(column + 1, row + 1)};
        }
    }
    renderer.drawQuads(quads.data(), count, frame->getTexture(), blend, this);
}

}  // namespace engine

/*
 * Paints batches of textured quads into a pixel buffer on the CPU. draw() queues a copy of the
 * batch with its clip, getImage() paints the queue in the order it was filled, and clear() drops
 * it because the new colour would cover it anyway. Each four vertices of a batch go to paintQuad,
 * which cuts the quad into two triangles, finds the texel for each covered pixel and has
 * blendPixel mix it into the buffer.
 */
#include "platform/engine/drawing/SoftwareCanvas.h"

#include "platform/engine/drawing/Image.h"

#include <cmath>
#include <map>

namespace engine {

namespace {

// Half of a quad, as the corner between two edges. `locate` gives a point's place along both edges.
struct Corner {
    // The determinant must stay last: members are initialised in the order of declaration, and it
    // is computed from the four before it.
    double x, y, ax, ay, bx, by, determinant;

    Corner(const Vec3& origin, const Vec3& a, const Vec3& b)
        : x(origin.x),
          y(origin.y),
          ax(a.x - origin.x),
          ay(a.y - origin.y),
          bx(b.x - origin.x),
          by(b.y - origin.y),
          determinant(ax * by - ay * bx) {}
    // locate() divides by the determinant, so it may only be asked when this is false. A half
    // whose edges are parallel or of no length has nothing to paint.
    bool isFlat() const { return std::fabs(determinant) < 1e-9; }
    // Solves point = origin + alongA * a + alongB * b. With edges (10, 0) and (0, 20) from the
    // origin the determinant is 200, and the point (5, 5) gives 100 / 200 = 0.5 and 50 / 200 =
    // 0.25. The triangle holds the points where both are at least 0 and their sum is at most 1.
    void locate(double px, double py, double& alongA, double& alongB) const {
        px -= x;
        py -= y;
        alongA = (px * by - py * bx) / determinant;
        alongB = (py * ax - px * ay) / determinant;
    }
};

// Weights run from 0 to 255, where 255 is the whole. A factor without a case of its own counts as
// the whole.
int blendFactor(unsigned factor, int sourceAlpha, int targetAlpha) {
    switch (factor) {
        case 0:
            return 0;
        case 770:
            return sourceAlpha;
        case 771:
            return 255 - sourceAlpha;
        case 772:
            return targetAlpha;
        case 773:
            return 255 - targetAlpha;
        default:
            return 255;
    }
}

struct Source {
    const Image* image;  // null: plain white
    int column(float u) const { return clamp(u, image->getWidth()); }
    int row(float v) const { return clamp(v, image->getHeight()); }
    // The far edge belongs to the last texel: with a size of 4, 0.5 gives 2, while 1.0 gives 4 and
    // is pulled back to 3. Coordinates outside 0 to 1 repeat the border texel.
    static int clamp(float coordinate, int size) {
        int index = static_cast<int>(std::floor(coordinate * static_cast<float>(size)));
        return std::min(std::max(index, 0), size - 1);
    }
};

void blendPixel(std::uint8_t* target, const std::uint8_t* texel, const Color4B& color, BlendFunc blend) {
    const int tint[4] = {color.r, color.g, color.b, color.a};
    int source[4];
    // Adding 127 rounds to the nearest value: 200 tinted by 130 is 26127 / 255 = 102, where plain
    // division would give 101.
    for (int i = 0; i < 4; ++i) source[i] = (texel[i] * tint[i] + 127) / 255;
    // Both factors are taken before the loop, as its last pass overwrites the target's alpha.
    int sourceFactor = blendFactor(blend.src, source[3], target[3]);
    int targetFactor = blendFactor(blend.dst, source[3], target[3]);
    for (int i = 0; i < 4; ++i) {
        // With factors 770 and 771, a source of 200 at alpha 128 over 100 gives (200 * 128 + 100 *
        // 127 + 127) / 255 = 150. Two whole weights can exceed a byte, as 200 + 100 does, hence
        // the limit below.
        int value = (source[i] * sourceFactor + target[i] * targetFactor + 127) / 255;
        target[i] = static_cast<std::uint8_t>(std::min(value, 255));
    }
}

void paintQuad(Image& target, const BatchVertex* v, const Source& source, BlendFunc blend,
               const PixelRect& clip) {
    // The quad's halves meet on the diagonal; asking one of them which side a pixel is on leaves neither a
    // gap nor a pixel painted twice.
    Corner lower(v[0].position, v[1].position, v[2].position);
    // The edges start from the opposite corner and are named in the order v[2], v[1]; the choice
    // of o, p and q below must match it.
    Corner upper(v[3].position, v[2].position, v[1].position);
    if (lower.isFlat() && upper.isFlat()) return;
    auto [left, right] = std::minmax({v[0].position.x, v[1].position.x, v[2].position.x, v[3].position.x});
    auto [bottom, top] = std::minmax({v[0].position.y, v[1].position.y, v[2].position.y, v[3].position.y});
    // Limits the value while it is still a float, because converting one beyond the range of int
    // is undefined.
    auto inside = [](float value, int low, int high) {
        return static_cast<int>(std::min(std::max(value, static_cast<float>(low)), static_cast<float>(high)));
    };
    int firstX = inside(std::floor(left), clip.x, clip.x + clip.width);
    int lastX = inside(std::ceil(right), clip.x, clip.x + clip.width);
    int firstY = inside(std::floor(bottom), clip.y, clip.y + clip.height);
    int lastY = inside(std::ceil(top), clip.y, clip.y + clip.height);

    static const std::uint8_t white[4] = {255, 255, 255, 255};
    std::uint8_t* pixels = target.getData().data();
    for (int y = firstY; y < lastY; ++y) {
        for (int x = firstX; x < lastX; ++x) {
            double a = 0, b = 0;
            // The lower half decides for the pixel's centre: a sum up to 1 lies on its side of the
            // diagonal. If one half is flat, the other answers alone and has to check the diagonal
            // itself.
            bool inLower = !lower.isFlat();
            if (inLower) {
                lower.locate(x + 0.5, y + 0.5, a, b);
                inLower = a + b <= 1 || upper.isFlat();
            }
            if (inLower) {
                if (a < 0 || b < 0 || a + b > 1) continue;
            } else {
                upper.locate(x + 0.5, y + 0.5, a, b);
                // Zero is refused here but accepted in the lower half, so a centre on an edge
                // shared by two quads is painted once. Of two upright quads standing on y = 0 and
                // meeting at x = 2.5, the right one gets pixel column 2.
                if (a <= 0 || b <= 0 || (lower.isFlat() && a + b > 1)) continue;
            }
            const std::uint8_t* texel = white;
            if (source.image) {
                const BatchVertex &o = inLower ? v[0] : v[3], &p = inLower ? v[1] : v[2],
                                  &q = inLower ? v[2] : v[1];
                Vec2 uv =
                    o.uv + (p.uv - o.uv) * static_cast<float>(a) + (q.uv - o.uv) * static_cast<float>(b);
                int index = source.row(uv.y) * source.image->getWidth() + source.column(uv.x);
                texel = source.image->getData().data() + std::size_t(index) * 4;
            }
            blendPixel(pixels + (std::size_t(y) * std::size_t(target.getWidth()) + std::size_t(x)) * 4, texel,
                       v[0].color, blend);
        }
    }
}

}  // namespace

// The vector starts zeroed, so a new canvas is transparent black. Widening before the
// multiplication keeps large sizes from overflowing an int.
SoftwareCanvas::SoftwareCanvas(int width, int height)
    : image(Image::create(width, height,
                          std::vector<std::uint8_t>(std::size_t(width) * std::size_t(height) * 4))) {}

SoftwareCanvas::~SoftwareCanvas() = default;

void SoftwareCanvas::clear(const Color4B& color) {
    commands.clear();
    std::vector<std::uint8_t>& pixels = image->getData();
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        pixels[i] = color.r;
        pixels[i + 1] = color.g;
        pixels[i + 2] = color.b;
        pixels[i + 3] = color.a;
    }
}

void SoftwareCanvas::draw(const Batch& batch, const PixelRect& clip) {
    commands.push_back({batch, clip});
    // Another render target may be drawn to again before anybody looks here; and nothing may pile up for
    // ever.
    bool changesLater = batch.texture && (batch.texture->canvas || batch.texture->target);
    // Called for its painting alone; the result is not needed.
    if (changesLater || commands.size() > 1000) getImage();
}

Image& SoftwareCanvas::getImage() {
    std::vector<Command> pending;
    // The queue is emptied before painting, so a call that came back here meanwhile would not
    // paint the same commands again.
    pending.swap(commands);
    // A texture may have to be decoded again for its pixels: once is enough.
    std::map<Texture*, RefPtr<Image>> pictures;
    for (const Command& command : pending) {
        Texture* texture = command.batch.texture;
        // A null answer is stored as well, so a texture without pixels is asked only once per run.
        if (texture && !pictures.count(texture)) pictures[texture] = texture->getImage();
        // Without a texture the lookup yields null and the quad is painted plain; with a texture
        // that has no picture it is left out instead of turning white.
        if (!texture || pictures[texture]) paint(command, pictures[texture]);
    }
    return *image;
}

void SoftwareCanvas::paint(const Command& command, const Image* picture) {
    // paintQuad writes wherever the clip allows, so the clip must not reach beyond the buffer.
    PixelRect clip = command.clip.intersection({0, 0, image->getWidth(), image->getHeight()});
    const std::vector<BatchVertex>& vertices = command.batch.vertices;
    // Vertices left over after the last full four are ignored: ten of them make two quads.
    for (std::size_t i = 0; i + 3 < vertices.size(); i += 4) {
        paintQuad(*image, &vertices[i], Source{picture}, command.batch.blend, clip);
    }
}

}  // namespace engine

/*
 * Gathers quads into batches and hands each to the innermost target's canvas or to the GL painter.
 * Targets form a stack, and each has its own transforms, clips and stencils, so drawing into a
 * texture can interrupt a frame and return to it. Quads are transformed as they arrive, so
 * transforms may change while a batch waits; clips, stencils and targets apply when it is drawn,
 * so changing those flushes first. Outside a target, drawing calls are ignored.
 */
#include "platform/engine/drawing/Renderer.h"

#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/drawing/SoftwareCanvas.h"
#include "platform/engine/node/Node.h"

#include <cmath>

namespace engine {

namespace {

constexpr std::size_t kMostStencils = 8;  // one bit each
constexpr std::size_t kMostVertices = 65536;
// In the target's points. Shape doesn't matter: 400 x 100 is as large as 200 x 200.
constexpr float kLargeArea = 200 * 200;

// Pushed by beginStencil() with `drawing` on, turned into a mask by endStencil() and removed by
// popStencil(). Its place in the stack chooses the bit: the third gets 1 << 2 = 4.
struct Stencil {
    int bit;  // 0: nested too deep, it hides nothing
    bool drawing;
    bool inverted;
    float alphaThreshold;
};

// One level of the stack. `canvas` and `gl` are borrowed from the texture or from the caller's
// frame, which has to outlive the level. `transforms` starts with an identity that is not popped,
// so its back() can be used without a check.
struct Target {
    RefPtr<Texture> texture;           // null for the frame
    SoftwareCanvas* canvas = nullptr;  // null with GL
    GLTarget* gl = nullptr;            // a render texture's
    unsigned framebuffer = 0;
    PixelRect viewport;
    Size size;  // points
    Mat4 projection;
    std::vector<Mat4> transforms{Mat4()};
    std::vector<PixelRect> clips;
    std::vector<Stencil> stencils;

    // Looks at the whole stack, because finished stencils may lie above one that is still being
    // drawn.
    bool isDrawingStencil() const {
        for (const Stencil& stencil : stencils) {
            if (stencil.drawing) return true;
        }
        return false;
    }
};

// How far the eye is from the plane z = 0, for an opening angle of 60 degrees.
float eyeDistance(const Size& size) {
    // Half the height divided by the tangent of 30 degrees: a height of 640 puts the eye at about
    // 554.
    return size.height * 0.8660254f;
}

// A perspective in which the plane z = 0 shows exactly the area from (0, 0) to the size.
Mat4 perspectiveOver(const Size& size) {
    float distance = eyeDistance(size), nearPlane = 0.01f, farPlane = 20;  // in eye distances
    Mat4 matrix;
    // By columns. The fourth row makes w = 1 - z / distance: at z = 0 it is 1, and x from 0 to the
    // width becomes -1 to 1. Halfway to the eye w is 0.5, so everything lies twice as far from the
    // centre.
    matrix.m = {2 / size.width, 0, 0, 0, 0, 2 / size.height, 0, 0, 0, 0, 0, -1 / distance, -1, -1, 0, 1};
    // These two entries map depth to -1 at the near plane, z = 0.99 distances, and to 1 at the far
    // plane, z = -19 distances. Nodes beyond either are cut off.
    matrix.m[10] = -(farPlane + nearPlane) / (farPlane - nearPlane) / distance;
    matrix.m[14] = (farPlane + nearPlane - 2 * farPlane * nearPlane) / (farPlane - nearPlane);
    return matrix;
}

// The point lies in the plane z = 0, so the third column is not needed. The fourth row is left
// out: perspective comes from the target's projection alone.
Vec3 apply(const Mat4& t, Vec2 p) {
    const auto& m = t.m;
    return {m[0] * p.x + m[4] * p.y + m[12], m[1] * p.x + m[5] * p.y + m[13],
            m[2] * p.x + m[6] * p.y + m[14]};
}

Color4B premultiplied(const Color4B& c) {
    if (c.a == 255) return c;
    auto times = [&c](unsigned channel) { return static_cast<std::uint8_t>((channel * c.a + 127) / 255); };
    return {times(c.r), times(c.g), times(c.b), c.a};
}

// From the centre of the first to that of the last texel between the quad's corners, along one axis.
void limitToTexels(float a, float b, float c, float d, float texel, float& low, float& high) {
    // Corners at 0.1 and 0.2 in a texture 100 texels wide give 0.105 and 0.195, so that blending
    // can't reach the texels next to the part.
    low = std::min(std::min(a, b), std::min(c, d)) + texel / 2;
    high = std::max(std::max(a, b), std::max(c, d)) - texel / 2;
    // In a part narrower than a texel the limits would cross; both then take its middle.
    if (low > high) low = high = (low + high) / 2;
}

// How a quad has to read its texture: texel by texel where they lie exactly on the target's pixels, else
// blended with their neighbours, and those of the same part only.
Batch::Reading readingOf(const BatchVertex* corners, const Texture& texture, bool hasPointPixels) {
    constexpr float kNearly = 1 / 256.0f;
    auto isWhole = [](float value) { return std::abs(value - std::round(value)) < kNearly; };
    const BatchVertex &bl = corners[0], &br = corners[1], &tl = corners[2], &tr = corners[3];
    const Size size = texture.getContentSize();
    // Left may be greater than right, and top than bottom, when a picture is flipped; hence the
    // min and max further down.
    const float left = bl.uv.x * size.width, right = tr.uv.x * size.width;
    const float top = tr.uv.y * size.height, bottom = bl.uv.y * size.height;
    auto isAt = [&bl](const BatchVertex& corner, float x, float y) {
        return std::abs(corner.position.x - bl.position.x - x) < kNearly &&
               std::abs(corner.position.y - bl.position.y - y) < kNearly && corner.position.z == 0;
    };
    // Each corner must be as many points from the first as it is texels. A part 64 texels wide
    // passes when drawn 64 points wide at x = 10, but not at x = 10.5 or at double size. The last
    // comparison rules out pictures that lie turned in their texture.
    if (hasPointPixels && isWhole(bl.position.x) && isWhole(bl.position.y) && isWhole(left) && isWhole(top) &&
        isAt(bl, 0, 0) && isAt(br, right - left, 0) && isAt(tl, 0, bottom - top) &&
        isAt(tr, right - left, bottom - top) && br.uv.y == bl.uv.y) {
        return Batch::Reading::texels;
    }
    const bool isWholePicture = std::min(left, right) <= 0 && std::min(top, bottom) <= 0 &&
                                std::max(left, right) >= size.width && std::max(top, bottom) >= size.height;
    // The whole picture has no neighbours whose colours could get in, so it does without limits.
    if (isWholePicture) return Batch::Reading::blended;

    const bool isRimmed = isWhole(left) && isWhole(right) && isWhole(top) && isWhole(bottom) &&
                          texture.isRimmedPart(Rect(std::min(left, right), std::min(top, bottom),
                                                    std::abs(right - left), std::abs(bottom - top)));
    return isRimmed ? Batch::Reading::blended : Batch::Reading::limited;
}

}  // namespace

struct Renderer::State {
    std::vector<Target> targets;
    Batch batch;

    // Needs at least one target. It describes the innermost one as it is now, so it has to be
    // called before anything of that target changes.
    GLPainter::Settings settings() const {
        const Target& target = targets.back();
        GLPainter::Settings settings;
        settings.framebuffer = target.framebuffer;
        settings.viewport = target.viewport;
        settings.projection = target.projection;
        settings.clipped = !target.clips.empty();
        if (settings.clipped) settings.clip = target.clips.back();
        // While a stencil is drawn, only those begun inside it apply to it.
        for (const Stencil& stencil : target.stencils) {
            if (stencil.drawing) {
                // Drops the bits of outer stencils; later entries add theirs again. With bits 1
                // and 2 finished, 3 is tested; while a third stencil is drawn inside them, nothing
                // is tested and 4 is written.
                settings.stencilTested = 0;
                settings.stencilWritten = stencil.bit;
                settings.stencilClears = stencil.inverted;
                // No alpha lies above 1, so a threshold of 1 or more means no test at all, which
                // is -1.
                settings.stencilAlpha = stencil.alphaThreshold < 1 ? stencil.alphaThreshold : -1;
            } else {
                settings.stencilTested |= stencil.bit;
            }
        }
        return settings;
    }
};

Renderer::Renderer() : state(new State) {}
Renderer::~Renderer() = default;

Renderer& Renderer::get() {
    static Renderer* renderer = new Renderer;
    return *renderer;
}

void Renderer::pushTransform(const Mat4& nodeToParent) {
    // Ignored without a target, as popTransform() is, so pairs stay balanced.
    if (!drawing) return;
    std::vector<Mat4>& transforms = state->targets.back().transforms;
    transforms.push_back(transforms.back() * nodeToParent);
}

void Renderer::popTransform() {
    if (!drawing) return;
    std::vector<Mat4>& transforms = state->targets.back().transforms;
    if (transforms.size() > 1) transforms.pop_back();
}

// The reference lasts only until the next push, pop or change of target.
const Mat4& Renderer::getTransform() const {
    return drawing ? state->targets.back().transforms.back() : Mat4::identity;
}

// Adds quads to the waiting batch if texture, blend function and program agree with it, else
// flushes and starts another. Within a call the batch can still be split, because solidity, and
// for large quads being turned, must be the same throughout.
void Renderer::drawQuads(const Quad* quads, std::size_t count, Texture* texture, BlendFunc blend,
                         const Node* node) {
    if (!drawing || count == 0) return;
    const Target& target = state->targets.back();
    bool stencil = target.isDrawingStencil();
    // A canvas has no stencils. The shapes of a mask are dropped, or they would appear as
    // pictures.
    if (stencil && target.canvas) return;

    // Shapes of a stencil are drawn without the node's own program.
    Program* program = node && !stencil ? node->getProgram() : nullptr;
    Batch& batch = state->batch;
    // A program always starts a batch of its own. The number of vertices is tested before adding,
    // so a batch may exceed the limit by the quads of one call.
    if (batch.texture.get() != texture || batch.blend != blend || batch.program.get() != program || program ||
        batch.vertices.size() >= kMostVertices) {
        flush();
        batch.texture = texture;
        batch.blend = blend;
        batch.program = program;
    }
    const Mat4& transform = target.transforms.back();
    const bool premultiply = blend.src == 1;
    // Whether clear vertices leave no trace, and full ones nothing of what was there.
    const bool fades = !stencil && (premultiply || blend.src == 770) && (blend.dst == 771 || blend.dst == 1);
    // A program could give transparent pixels even for opaque input, so its quads don't count as
    // solid.
    const bool covers =
        !stencil && !program && blend == BlendFunc::premultiplied && (!texture || texture->isOpaque());
    Vec2 texel =
        texture ? Vec2(1 / texture->getContentSize().width, 1 / texture->getContentSize().height) : Vec2();
    // True when a point is exactly one pixel of this target, without which no quad can be read
    // texel by texel.
    const bool hasPointPixels = static_cast<float>(target.viewport.width) == target.size.width &&
                                static_cast<float>(target.viewport.height) == target.size.height;
    for (const Quad* quad = quads; quad != quads + count; ++quad) {
        const Vertex* corners[4] = {&quad->bl, &quad->br, &quad->tl, &quad->tr};
        bool isUnseen = fades, isSolid = covers, isTinted = false;
        for (const Vertex* corner : corners) {
            isUnseen = isUnseen && corner->color.a == 0;
            isSolid = isSolid && corner->color.a == 255;
            isTinted = isTinted || corner->color != Color4B::white;
        }
        // In a stencil `fades` is false, so shapes with opacity 0 are still passed on.
        if (isUnseen) continue;
        Vec3 places[4];
        for (std::size_t i = 0; i < 4; ++i) places[i] = apply(transform, corners[i]->position);
        // Upright means that the left edge keeps its x and the bottom edge its y. A quarter turn
        // counts as turned too.
        const bool isTurned = places[0].x != places[2].x || places[0].y != places[1].y;
        const bool isLarge =
            !isTurned && std::abs((places[3].x - places[0].x) * (places[3].y - places[0].y)) >= kLargeArea;
        // A large upright quad among turned ones would be drawn as slowly as they are.
        const bool isApart = !program && isTurned != batch.isTurned && (isLarge || batch.isLarge);
        // The flush forgets texture and blend function, so they are set again. The program needs
        // no such care: with one, isSolid and isApart are false for every quad, and the batch is
        // not split.
        if (!batch.vertices.empty() && (isSolid != batch.isSolid || isApart)) {
            flush();
            batch.texture = texture;
            batch.blend = blend;
        }
        batch.isSolid = isSolid;
        const Vec2 &a = quad->bl.uv, &b = quad->br.uv, &c = quad->tl.uv, &d = quad->tr.uv;
        Vec2 low, high;
        limitToTexels(a.x, b.x, c.x, d.x, texel.x, low.x, high.x);
        limitToTexels(a.y, b.y, c.y, d.y, texel.y, low.y, high.y);
        for (std::size_t i = 0; i < 4; ++i) {
            const Color4B& color = corners[i]->color;
            batch.vertices.push_back(
                {places[i], corners[i]->uv, premultiply ? premultiplied(color) : color, low, high});
        }
        // The first of the four vertices just added; the pointer is good until the next push_back.
        BatchVertex* drawn = &batch.vertices.back() - 3;
        batch.isTinted = batch.isTinted || isTinted;
        batch.isTurned = batch.isTurned || isTurned;
        batch.isLarge = batch.isLarge || isLarge;
        if (!texture) continue;
        const Batch::Reading reading = readingOf(drawn, *texture, hasPointPixels);
        // The batch has one reading for all its quads and keeps the greatest, so the order of the
        // enum's values matters.
        batch.reading = std::max(batch.reading, reading);
        if (reading == Batch::Reading::texels) {
            // A hair more than a texel a pixel: Mesa's software renderer copies whole rows, but not if
            // rounding makes it less.
            const float hair = (drawn[1].uv.x - drawn[0].uv.x) / (1 << 20);
            drawn[1].uv.x += hair;
            drawn[3].uv.x += hair;
        }
    }
    if (program) {
        // The values belong to this node, so nothing else may join.
        batch.uniforms = node->getUniforms();
        flush();
    }
}

// Draws what is waiting into the innermost target and empties the batch, also when there was
// nowhere to draw it. Whoever calls this in the middle of adding quads has to set the texture and
// blend function again.
void Renderer::flush() {
    Batch& batch = state->batch;
    if (!batch.vertices.empty() && drawing) {
        const Target& target = state->targets.back();
        if (target.canvas) {
            // The last clip is enough, as pushClipRect() has already cut it to the outer ones and
            // the viewport.
            target.canvas->draw(batch, target.clips.empty() ? target.viewport : target.clips.back());
        } else if (GLPainter* painter = GLPainter::current()) {
            GLPainter::Settings settings = state->settings();
            // A stencil without a bit of its own is not drawn at all.
            if (settings.stencilWritten || !target.isDrawingStencil()) painter->draw(settings, batch);
        }
    }
    // isSolid is not reset: it is compared only while vertices are waiting, and each quad sets it.
    batch.vertices.clear();
    batch.texture.reset();
    batch.program.reset();
    batch.uniforms = nullptr;
    batch.reading = Batch::Reading::texels;
    batch.isTinted = batch.isTurned = batch.isLarge = false;
}

void Renderer::pushClipRect(const Rect& rect) {
    if (!drawing) return;
    flush();
    Target& target = state->targets.back();
    const Mat4& transform = target.transforms.back();
    // Lengths follow the ancestors' scale, not their rotation; a negative scale turns the rectangle over.
    auto length = [](float along, float across) { return std::copysign(std::hypot(along, across), along); };
    float width = rect.size.width * length(transform.m[0], transform.m[1]);
    float height = rect.size.height * length(transform.m[5], transform.m[4]);
    Vec3 origin = apply(transform, rect.origin);
    // Perspective for the clip: 1 at z = 0, 2 halfway to the eye. The depth of the origin stands
    // for the whole rectangle. The lower limit of 1 avoids dividing by zero or less for an origin
    // at or behind the eye.
    float nearness = eyeDistance(target.size) / std::max(1.0f, eyeDistance(target.size) - origin.z);
    auto pixel = [nearness](float point, float size, int start, int pixels) {
        // Distances from the centre grow with nearness. With 640 points on 1280 pixels, point 100
        // becomes pixel 200; at nearness 2 it is seen at -120 and becomes -240.
        float seen = size / 2 + (point - size / 2) * nearness;
        float value = std::round(seen * static_cast<float>(pixels) / size);
        // Limited before the cast, because converting a float that doesn't fit an int is
        // undefined.
        return start + static_cast<int>(std::min(std::max(value, -1.0e6f), 1.0e6f));
    };
    const PixelRect& view = target.viewport;
    // A negative scale makes the width negative, so the smaller end has to be picked.
    int left = pixel(std::min(origin.x, origin.x + width), target.size.width, view.x, view.width);
    int right = pixel(std::max(origin.x, origin.x + width), target.size.width, view.x, view.width);
    int bottom = pixel(std::min(origin.y, origin.y + height), target.size.height, view.y, view.height);
    int top = pixel(std::max(origin.y, origin.y + height), target.size.height, view.y, view.height);
    const PixelRect& outer = target.clips.empty() ? view : target.clips.back();
    target.clips.push_back(PixelRect{left, bottom, right - left, top - bottom}.intersection(outer));
}

void Renderer::popClipRect() {
    if (!drawing) return;
    // The waiting quads still belong inside this clip.
    flush();
    std::vector<PixelRect>& clips = state->targets.back().clips;
    if (!clips.empty()) clips.pop_back();
}

// What is drawn from here to endStencil() forms the mask, what follows is cut by it, and
// popStencil() ends that. Pairs may nest; beyond eight the bit is 0, which masks nothing.
void Renderer::beginStencil(float alphaThreshold, bool inverted) {
    if (!drawing) return;
    flush();
    Target& target = state->targets.back();
    std::size_t depth = target.stencils.size();
    int bit = depth < kMostStencils ? 1 << depth : 0;
    GLPainter* painter = target.canvas ? nullptr : GLPainter::current();
    if (painter && bit) {
        if (target.gl) GLPainter::addStencil(*target.gl);
        // The bit starts cleared and shapes set it; for an inverted stencil it starts set and
        // shapes clear it. This has to happen before the push, or settings() would take the new
        // stencil for one being drawn.
        painter->clearStencilBit(state->settings(), bit, inverted);
    }
    target.stencils.push_back({bit, true, inverted, alphaThreshold});
}

void Renderer::endStencil() {
    if (!drawing) return;
    // The waiting quads are still part of the mask, so they go out before the switch.
    flush();
    std::vector<Stencil>& stencils = state->targets.back().stencils;
    if (!stencils.empty()) stencils.back().drawing = false;
}

void Renderer::popStencil() {
    if (!drawing) return;
    flush();
    Target& target = state->targets.back();
    if (!target.stencils.empty()) target.stencils.pop_back();
    GLPainter* painter = GLPainter::current();
    // Outer stencils still need their bits, so the buffer goes only with the last of them.
    if (target.stencils.empty() && target.gl && painter) painter->removeStencil(*target.gl);
}

void Renderer::beginFrame(GLTarget& frame, const PixelRect& viewport, const Size& designSize) {
    // Waiting quads belong to the target so far, so they are drawn before another covers it.
    flush();
    Target target;
    target.gl = &frame;
    target.framebuffer = frame.framebuffer;
    target.viewport = viewport;
    target.size = designSize;
    // The design size fills the viewport, whatever its number of pixels.
    target.projection = perspectiveOver(designSize);
    state->targets.push_back(std::move(target));
    drawing = true;
}

// Expects the texture's canvas or GL target to exist already. The new level has an identity
// transform and no clips or stencils, so nothing of the surrounding target affects what is drawn
// into the texture.
void Renderer::beginTexture(Texture* texture) {
    flush();
    Target target;
    target.texture = texture;
    target.canvas = texture->canvas.get();
    target.gl = texture->target.get();
    if (target.gl) target.framebuffer = target.gl->framebuffer;
    target.viewport = {0, 0, texture->getPixelsWide(), texture->getPixelsHigh()};
    target.size = texture->getContentSize();
    target.projection = perspectiveOver(target.size);
    state->targets.push_back(std::move(target));
    drawing = true;
}

void Renderer::endTarget() {
    flush();
    if (!state->targets.empty()) state->targets.pop_back();
    // Stays true when an outer target remains: after a texture is finished in the middle of a
    // frame, the frame goes on with its own transforms and clips.
    drawing = !state->targets.empty();
}

}  // namespace engine

/*
 * Stores segments and dots as shapes and turns them into coloured quads again on every draw, until
 * `clear` empties the list. A segment is a rectangle with a half disc at each end; a dot is a
 * segment of zero length. `drawPoints` uses the same discs without a node.
 */
#include "platform/engine/effect/DrawNode.h"

#include "platform/engine/drawing/Renderer.h"

namespace engine {

namespace {

Color4B bytes(const Color4F& color) {
    auto channel = [](float value) {
        // Clamped, then rounded: 0.5 becomes 127.5 + 0.5 = 128, and 1.3 ends at 255.
        return static_cast<std::uint8_t>(std::min(1.0f, std::max(0.0f, value)) * 255 + 0.5f);
    };
    return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}

// A disc, or the half of one that begins at an angle.
void addDisc(std::vector<Quad>& quads, Vec2 centre, float radius, const Color4B& color, float from = 0,
             float sweep = 2 * kPi) {
    constexpr int kCorners = 24;
    auto corner = [&](int index) {
        float angle = from + sweep * static_cast<float>(index) / kCorners;
        return Vertex{centre + Vec2(std::cos(angle), std::sin(angle)) * radius, {}, color};
    };
    for (int i = 0; i < kCorners; i += 2) {
        // One quad holds two slices of the fan, which share the edge from the centre to the middle
        // corner. So 24 corners take 12 quads, and the number of corners must be even.
        quads.push_back({corner(i), {centre, {}, color}, corner(i + 1), corner(i + 2)});
    }
}

}  // namespace

DrawNode* DrawNode::create() {
    auto* node = new DrawNode;
    node->autorelease();
    node->init();
    return node;
}

void DrawNode::drawSegment(Vec2 from, Vec2 to, float radius, const Color4F& color) {
    shapes.push_back({from, to, radius, color});
}

void DrawNode::drawDot(Vec2 centre, float radius, const Color4F& color) {
    shapes.push_back({centre, centre, radius, color});
}

void DrawNode::clear() {
    shapes.clear();
}

void DrawNode::draw() {
    Renderer& renderer = Renderer::get();
    if (!renderer.isDrawing() || shapes.empty()) return;
    std::vector<Quad> quads;
    for (const Shape& shape : shapes) {
        Color4F faded = shape.color;
        faded.a *= static_cast<float>(getDisplayedOpacity()) / 255;
        Color4B color = bytes(faded);
        if (shape.from == shape.to) {
            addDisc(quads, shape.from, shape.radius, color);
            continue;
        }
        float angle = (shape.to - shape.from).angle();
        // For a segment that points right the angle is 0: this half runs from 90 to 270 degrees,
        // the other from -90 to 90, both facing outwards.
        addDisc(quads, shape.from, shape.radius, color, angle + kPi / 2, kPi);
        addDisc(quads, shape.to, shape.radius, color, angle - kPi / 2, kPi);
        // `side` is `along` turned by 90 degrees: a direction of (1, 0) and radius 3 give (0, 3),
        // so the segment is 6 thick.
        Vec2 along = (shape.to - shape.from).normalized() * shape.radius, side(-along.y, along.x);
        quads.push_back({{shape.from - side, {}, color},
                         {shape.to - side, {}, color},
                         {shape.from + side, {}, color},
                         {shape.to + side, {}, color}});
    }
    renderer.drawQuads(quads.data(), quads.size(), nullptr, BlendFunc::premultiplied, this);
}

void drawPoints(const std::vector<Vec2>& points, float size, const Color4F& color) {
    Renderer& renderer = Renderer::get();
    if (!renderer.isDrawing() || points.empty()) return;
    std::vector<Quad> quads;
    for (Vec2 point : points) addDisc(quads, point, size / 2, bytes(color));
    renderer.drawQuads(quads.data(), quads.size(), nullptr, BlendFunc::premultiplied, nullptr);
}

}  // namespace engine

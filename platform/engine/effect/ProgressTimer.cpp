/*
 * Draws part of a sprite's picture with quads of its own; the sprite serves as the source of
 * texture, rectangle, flips, blending and colour. On each draw the percentage becomes a share from
 * 0 to 1, which gives one quad for a bar or up to eight slices for a pie.
 */
#include "platform/engine/effect/ProgressTimer.h"

#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/Sprite.h"

namespace engine {

ProgressTimer* ProgressTimer::create(Sprite* sprite) {
    auto* timer = new ProgressTimer;
    timer->autorelease();
    timer->initWithSprite(sprite);
    return timer;
}

bool ProgressTimer::initWithSprite(Sprite* value) {
    setAnchorPoint({0.5f, 0.5f});
    setSprite(value);
    return value != nullptr;
}

void ProgressTimer::setSprite(Sprite* value) {
    sprite = value;
    setContentSize(value ? value->getContentSize() : Size());
    takeLook();
}

void ProgressTimer::setPercentage(float value) {
    percentage = value > 0 ? std::min(value, 100.0f) : 0;  // not a number counts as 0
}

void ProgressTimer::setColor(const Color3B& value) {
    Node::setColor(value);
    if (sprite) sprite->setColor(value);
}

void ProgressTimer::setOpacity(std::uint8_t value) {
    Node::setOpacity(value);
    if (sprite) sprite->setOpacity(value);
}

void ProgressTimer::takeLook() {
    if (!sprite) return;
    Node::setColor(sprite->getColor());
    Node::setOpacity(sprite->getOpacity());
}

void ProgressTimer::draw() {
    Renderer& renderer = Renderer::get();
    if (!sprite || percentage <= 0 || !renderer.isDrawing()) return;

    // The sprite may have been coloured directly since setSprite(), so its look is copied again
    // before the displayed colour is read.
    takeLook();
    Size size = getContentSize();
    Rect rect = sprite->getTextureRect();
    Texture* texture = sprite->getTexture();
    Color4B color(getDisplayedColor(), getDisplayedOpacity());
    // x and y from 0 to 1 of the picture, from its lower left.
    auto vertex = [&](Vec2 share) {
        Vec2 picture((sprite->isFlippedX() ? 1 - share.x : share.x) * rect.size.width,
                     (sprite->isFlippedY() ? share.y : 1 - share.y) * rect.size.height);
        return Vertex{{share.x * size.width, share.y * size.height},
                      texture ? texture->coordinate(rect, sprite->isTextureRectRotated(), picture) : Vec2(),
                      color};
    };

    float filled = percentage / 100;
    std::vector<Quad> quads;
    if (type == Type::bar) {
        // At 25 percent with rate (1, 0) and midpoint (0, 0.5), part is (0.25, 1) and the bar runs
        // from (0, 0) to (0.25, 1). A rate of 0 keeps that direction full.
        Vec2 part(1 - barChangeRate.x * (1 - filled), 1 - barChangeRate.y * (1 - filled));
        Vec2 from(midpoint.x * (1 - part.x), midpoint.y * (1 - part.y)), to = from + part;
        quads.push_back({vertex(from), vertex({to.x, from.y}), vertex({from.x, to.y}), vertex(to)});
    } else {
        // A pie in slices that end at the picture's edge, its corners among the slices' borders.
        auto edge = [this](float turn) {
            float angle = 2 * kPi * turn;
            Vec2 direction(std::sin(angle), std::cos(angle));
            return Vec2(0.5f, 0.5f) +
                   direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
        };
        Vertex centre = vertex({0.5f, 0.5f});
        // Steps of an eighth turn put the picture's corners on borders: turn 0.125 gives edge (1,
        // 1). At 30 percent the slices end at 0.125, 0.25 and 0.3.
        for (float turn = 0; turn < filled; turn += 0.125f) {
            Vertex end = vertex(edge(std::min(filled, turn + 0.125f)));
            // The repeated last corner leaves one of the quad's triangles without area.
            quads.push_back({vertex(edge(turn)), centre, end, end});
        }
    }
    renderer.drawQuads(quads.data(), quads.size(), texture, sprite->getBlendFunc(), this);
}

}  // namespace engine

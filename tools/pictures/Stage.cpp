/*
 * Turns a style into a battle stage: paintStage looks up a scene by its word, lets it draw on a
 * Stage and may then bleach the result. The helpers above it give scenes repeatable noise, rows of
 * pieces and ground in perspective, whose pixel sizes feed pieceAt so that distant gaps blend.
 * Stage also adds light and shadow as see-through layers, so these belong after what they fall on.
 */
#include "tools/pictures/Stage.h"

namespace pictures {
namespace {

// Goes through int because a negative float can't be converted to unsigned; the unsigned products
// may then wrap. Equal cells give equal values, from 0 to 1.
float hash(float x, float y) {
    unsigned n = static_cast<unsigned>(static_cast<int>(x)) * 374761393u +
                 static_cast<unsigned>(static_cast<int>(y)) * 668265263u;
    n = (n ^ (n >> 13)) * 1274126177u;
    return static_cast<float>((n ^ (n >> 16)) & 0xffff) / 65535;
}

float gapAt(float v, float half, float pixel) {
    if (pixel > 0.5f) return 2 * half;
    const float away = std::fabs(v - std::round(v));
    // The share of the pixel covered by the gap: with half = 0.05, pixel = 0.1 and a centre 0.05
    // away, it is 0.05 / 0.1 = 0.5.
    return clamp01((std::min(half, away + pixel / 2) - std::max(-half, away - pixel / 2)) / pixel);
}

}  // namespace

Color rgb(unsigned value) {
    auto part = [value](int shift) { return static_cast<float>(value >> shift & 255) / 255; };
    return {part(16), part(8), part(0), 1};
}

float patches(float x, float y) {
    float sum = 0, share = 0.53f;
    // The shares add up to 0.994, so the sum stays below 1. A factor of 2.03 keeps the grids from
    // lining up.
    for (int octave = 0; octave < 4; ++octave, x *= 2.03f, y *= 2.03f, share /= 2) {
        const float left = std::floor(x), top = std::floor(y);
        const float u = smoothstep(0, 1, x - left), v = smoothstep(0, 1, y - top);
        sum += share * mix(mix(hash(left, top), hash(left + 1, top), u),
                           mix(hash(left, top + 1), hash(left + 1, top + 1), u), v);
    }
    return sum;
}

Piece pieceAt(float x, float row, Point halfGap, Point pixel) {
    const float number = std::floor(row);
    // Negative odd rows give -1, which counts as well.
    if (static_cast<int>(number) % 2) x += 0.5f;
    return {hash(std::floor(x), number),
            std::max(gapAt(x, halfGap.x, pixel.x), gapAt(row, halfGap.y, pixel.y))};
}

Ground groundAt(float x, float y) {
    // The lower limit avoids dividing by zero at eye level and above.
    const float near = std::max(0.02f, y - kEyeLevel);
    return {x / near, 1 / near, near};
}

Point Ground::pixelFor(Point scale) const {
    // The slopes of groundAt: at near = 0.5 a pixel covers twice its size across, four times
    // along.
    return {kPixel * scale.x / near, kPixel * scale.y / (near * near)};
}

Stage::Stage(Canvas& canvas, const Style& style)
    : dice(style.seed + 11),
      theme(style.color),
      edge(static_cast<float>(canvas.width) / static_cast<float>(canvas.height) / 2),
      canvas(canvas),
      height(static_cast<float>(canvas.height)) {}

void Stage::shine(float x, float y, float radius, const Color& color) {
    ball(x, y, radius, [=](float px, float py) {
        const float rest = clamp01(1 - length(px - x, py - y) / radius);
        return color.withAlpha(rest * rest);
    });
}

void Stage::shafts(int count, const Color& color) {
    for (int i = 0; i < count; ++i) {
        // The order of these draws decides what a seed looks like.
        const float from = dice.between(-edge, edge), width = dice.between(0.02f, 0.07f), slant = from * 0.7f,
                    strength = dice.between(0.5f, 1);
        fillAll([=](float x, float y) {
            const float away = std::fabs(x - from - slant * y) / (width * (1 + y));
            return color.withAlpha(strength * clamp01(1 - away) * clamp01(1 - y * 1.25f));
        });
    }
}

void Stage::vignette(const Color& color) {
    fillAll([=](float x, float y) {
        return color.withAlpha(0.55f * smoothstep(0.35f, 0.75f, std::fabs(x)) +
                               0.35f * smoothstep(0.6f, 1.05f, y));
    });
}

Scene findScene(const std::string& name) {
    constexpr struct {
        const char* name;
        Scene scene;
    } kScenes[] = {{"clearing", paintClearing},
                   {"tower", paintTower},
                   {"valley", paintValley},
                   {"workshop", paintWorkshop}};
    for (const auto& row : kScenes) {
        if (name == row.name) return row.scene;
    }
    return nullptr;
}

// scene=clearing (default), tower, valley or workshop; `pale` is the share of its colours that it loses.
void paintStage(Canvas& canvas, const Style& style) {
    Stage stage(canvas, style);
    // An unknown name also ends in the clearing.
    const Scene scene = findScene(style.word("scene", ""));
    (scene ? scene : paintClearing)(stage);
    const float pale = style.number("pale", 0);
    if (pale > 0) stage.fillAll(rgb(0xeaf5ff).withAlpha(pale));
}

}  // namespace pictures

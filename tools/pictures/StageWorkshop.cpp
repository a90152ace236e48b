// A workshop in the evening
#include "tools/pictures/Stage.h"

namespace pictures {
namespace {

// Paints a workshop from the wall forward: bricks, window and gears, then the bench with its jars,
// the floor, crates and hanging lamps. paintWorkshop mixes one wood colour from the theme and
// passes it to the parts made of wood, so they change together. Several parts overlap on purpose
// and rely on the next one to cover their lower ends, so the order of calls has to stay. Jars,
// board and bench front share kBench as their common height.
constexpr float kBench = 0.366f;  // its top

void paintBricks(Stage& s, const Color& wood, const Color& dark) {
    s.fillAll([&](float x, float y) {
        // A brick is 1/9 wide and 1/20 high. Adding 20 just moves the pattern to positive numbers;
        // the pixel size follows the scale alone, so it has no such term.
        const Piece brick = pieceAt(x * 9 + 20, y * 20, {0.025f, 0.05f}, {kPixel * 9, kPixel * 20});
        const Color clay = mix(mix(wood, rgb(0x8c4a3c), 0.55f), dark, 0.25f + 0.35f * std::fabs(x));
        return mix(mix(darker(clay, 0.18f), lighter(clay, 0.12f),
                       brick.tone * 0.7f + patches(x * 30, y * 30) * 0.3f),
                   darker(clay, 0.45f), brick.joint * 0.7f);
    });
}

void paintWindow(Stage& s, const Color& wood) {
    constexpr float kY = 0.17f, kRadius = 0.12f;
    s.ball(0, kY, kRadius + 0.022f, darker(wood, 0.5f));
    s.ball(0, kY, kRadius + 0.014f, wood);
    s.ball(0, kY, kRadius, [](float x, float y) {
        // Two sines of unlike length make an uneven skyline between 0.213 and 0.257; points below
        // it get the land's colours, those above it the sky's.
        const float hill = 0.235f + 0.012f * std::sin(x * 40) + 0.01f * std::sin(x * 93);
        return y > hill ? mix(rgb(0xb8788c), rgb(0x7a5580), clamp01((y - hill) * 14))
                        : mix(rgb(0x7fc4e8), rgb(0xffe3a6), smoothstep(0.07f, 0.23f, y));
    });
    s.stroke({-kRadius, kY}, {kRadius, kY}, 0.005f, wood);
    s.stroke({0, kY - kRadius}, {0, kY + kRadius}, 0.005f, wood);
    s.shine(0, kY, 0.36f, rgb(0xffe9b0).withAlpha(0.5f));
}

void paintGear(Stage& s, float x, float y, float size, float turn, const Color& metal) {
    const Symbol gear = findSymbol("gear");
    // Turn and scale in one step: these take a point's offset into the symbol's own units. The
    // distance found there is multiplied by size to be a length in the picture again, so shrink
    // means the same for small and large gears.
    const float c = std::cos(turn) / size, n = std::sin(turn) / size;
    auto draw = [&](float shift, float shrink, const auto& color, float soft) {
        const float reach = size * 1.2f;
        s.fill(
            x - reach, y - reach, x + reach, y + reach,
            [&](float px, float py) {
                const float dx = px - x - shift, dy = py - y - shift * 1.6f;
                return gear(dx * c - dy * n, dx * n + dy * c) * size + shrink;
            },
            color, soft);
    };
    // Three passes: a shadow moved right and down, a dark gear at full size, then the lit face.
    // The face is 0.004 smaller all round, which leaves the dark one showing as a rim.
    draw(0.006f, 0, kBlack.withAlpha(0.35f), 5);
    draw(0, 0, darker(metal, 0.5f), 1.2f);
    draw(
        0, 0.004f,
        [=](float px, float py) {
            const float light = 0.5f - (px - x + py - y) / size * 0.35f;
            return mix(darker(metal, 0.25f), lighter(metal, 0.35f),
                       clamp01(light + (patches(px * 40, py * 40) - 0.5f) * 0.4f));
        },
        1.2f);
}

void paintGears(Stage& s) {
    const Color brass = rgb(0xd9a441), iron = rgb(0x8b93a8), copper = rgb(0xb06a4a);
    paintGear(s, -0.33f, 0.14f, 0.1f, 0.1f, brass);
    paintGear(s, -0.205f, 0.265f, 0.058f, 0.3f, iron);
    paintGear(s, -0.46f, 0.27f, 0.075f, 0.2f, copper);
    paintGear(s, 0.3f, 0.1f, 0.065f, 0.25f, iron);
    paintGear(s, 0.42f, 0.19f, 0.1f, 0.05f, brass);
}

void paintBench(Stage& s, const Color& wood) {
    for (int i = 0; i < 16; ++i) {  // jars and bottles
        const float x = -s.edge + 0.02f + static_cast<float>(i) * 0.072f, tall = s.dice.between(0.03f, 0.07f),
                    half = s.dice.between(0.012f, 0.024f), top = kBench - tall;
        // tall and half are already drawn for a jar that is skipped here, but its hue and kind are
        // not.
        if (std::fabs(x) < 0.1f) continue;  // below the window
        const Color glass = fromHue(s.dice.next(), 0.45f, 0.75f);
        const bool isBottle = s.dice.next() < 0.5f;
        if (isBottle)
            s.slab(x - half * 0.35f, top - 0.02f, x + half * 0.35f, top + 0.01f, 0, darker(glass, 0.2f));
        // The glass reaches 0.005 below the bench's top. The board painted after the loop covers
        // that, so jars stand on it without a gap.
        s.slab(x - half, top, x + half, kBench + 0.005f, isBottle ? half * 0.7f : 0.003f,
               [=](float px, float) {
                   return mix(lighter(glass, 0.25f), darker(glass, 0.45f),
                              clamp01((px - x) / half * 0.5f + 0.5f));
               });
    }
    s.slab(-0.7f, kBench, 0.7f, kBench + 0.02f, 0,
           Vertical{lighter(wood, 0.25f), darker(wood, 0.25f), kBench, kBench + 0.02f});
    s.slab(-0.7f, kBench + 0.02f, 0.7f, kHorizon + 0.01f, 0,
           Vertical{darker(wood, 0.72f), darker(wood, 0.55f), kBench, kHorizon});
    // Posts stand at -0.5, -0.3 and so on up to 0.5. The limit lies halfway to the next step, so
    // rounding in the repeated float sum can't add or drop one.
    for (float x = -0.5f; x < 0.6f; x += 0.2f) {
        s.slab(x - 0.012f, kBench + 0.02f, x + 0.012f, kHorizon + 0.012f, 0, darker(wood, 0.35f));
    }
}

void paintBoards(Stage& s, const Color& wood) {
    s.fill(
        -s.edge, kHorizon, s.edge, 1, [](float, float y) { return kHorizon + 0.005f - y; },
        [&](float x, float y) {
            constexpr Point kSize{0.3f, 2.2f};
            const Ground at = groundAt(x, y);
            // Boards run away from the viewer, so rows are counted across. The shift depends on
            // the whole row number, which keeps the ends of neighbours from lining up: row 40
            // moves by 0.93, row 41 by -0.68.
            const float row = at.across * kSize.y + 40, shift = std::sin(std::floor(row) * 2.7f);
            // pieceAt gets along before across here, so the pixel's two sizes are asked for in
            // ground order and then swapped to match.
            const Point pixel = at.pixelFor({kSize.y, kSize.x});
            const Piece board =
                pieceAt(at.along * kSize.x + shift + 4, row, {0.008f, 0.016f}, {pixel.y, pixel.x});
            Color color =
                mix(lighter(wood, 0.2f), darker(wood, 0.45f), clamp01((y - kHorizon) * 0.9f + 0.15f));
            color = mix(darker(color, 0.2f), lighter(color, 0.15f),
                        board.tone * 0.5f + patches(row * 9, at.along) * 0.5f);
            return mix(color, darker(color, 0.65f), board.joint * 0.85f);
        });
    s.fill(  // lamplight
        -0.4f, kHorizon, 0.4f, 0.9f, [](float x, float y) { return ellipse(x, y - 0.62f, 0.3f, 0.13f); },
        rgb(0xffe2a0).withAlpha(0.2f), 60);
}

void paintCrate(Stage& s, float x, float foot, float size, const Color& wood) {
    const float left = x - size / 2, top = foot - size;
    s.slab(left, top, left + size, foot, 0.004f, darker(wood, 0.62f));
    // Set in by 0.005, so the dark slab beneath shows as the crate's outline.
    s.slab(left + 0.005f, top + 0.005f, left + size - 0.005f, foot - 0.005f, 0.003f,
           Vertical{lighter(wood, 0.12f), darker(wood, 0.3f), top, foot});
    s.stroke({x - size * 0.38f, top + size * 0.12f}, {x + size * 0.38f, foot - size * 0.12f}, size * 0.06f,
             darker(wood, 0.45f));
    for (float y : {top + size * 0.07f, foot - size * 0.07f}) {
        s.stroke({x - size * 0.42f, y}, {x + size * 0.42f, y}, size * 0.045f, lighter(wood, 0.2f));
    }
}

void paintLamp(Stage& s, float x, float y) {
    s.shine(x, y + 0.02f, 0.26f, rgb(0xffd98a).withAlpha(0.6f));
    s.stroke({x, 0}, {x, y - 0.02f}, 0.002f, rgb(0x2a1c18));
    s.ball(x, y + 0.008f, 0.014f, rgb(0xfffbe6), 3);
    // Painted over the bulb, whose lower part stays visible: the shade ends at y + 0.004, the bulb
    // at y + 0.022.
    s.fill(
        x - 0.06f, y - 0.04f, x + 0.06f, y + 0.02f,
        [=](float px, float py) {
            // max keeps the overlap of three limits: top, bottom and slanted sides. The half width
            // grows from 0.012 at the top to 0.044 at the bottom, within the 0.06 that is filled.
            return std::max(
                {y - 0.03f - py, py - y - 0.004f, std::fabs(px - x) - 0.012f - (py - y + 0.03f) * 0.95f});
        },
        [=](float px, float) { return mix(rgb(0x5e7f78), rgb(0x2c4442), clamp01((px - x) * 14 + 0.4f)); });
}

}  // namespace

void paintWorkshop(Stage& s) {
    const Color wood = mix(s.theme, rgb(0x9a5f38), 0.4f),
                dark = mix(darker(wood, 0.75f), rgb(0x1a1030), 0.4f);
    paintBricks(s, wood, dark);
    paintWindow(s, wood);
    paintGears(s);
    paintBench(s, wood);
    paintBoards(s, wood);
    for (float side : {-1.0f, 1.0f}) {
        // The centre lies 0.035 inside the edge but half the crate is 0.0425, so it runs slightly
        // out of the picture.
        paintCrate(s, side * (s.edge - 0.035f), 0.47f, 0.085f, wood);
        paintCrate(s, side * (s.edge - 0.03f), 0.6f, 0.12f, wood);
    }
    for (float x : {-0.2f, 0.21f}) paintLamp(s, x, 0.09f);
    s.vignette(dark);
}

}  // namespace pictures

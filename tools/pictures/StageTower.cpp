// The hall of a tower that has sunk into the sea
#include "tools/pictures/Stage.h"

namespace pictures {
namespace {

// Holds the colours of a sunken hall, which paintTower derives from the stage's theme and hands to
// the helpers. These paint from back to front: wall, window, floor, columns, weed, then light and
// bubbles, so their order decides what hides what. Shapes are functions that give less than 0
// inside; min joins two of them and max keeps their overlap. Light from the window sets the tone
// of the floor and is laid over the scene again as shafts.
struct Colors {
    Color water, dark, light, wall;
};

void paintWall(Stage& s, const Colors& colors) {
    s.fill(
        -0.36f, 0, 0.36f, kHorizon + 0.02f,
        [](float x, float y) { return std::max(std::fabs(x) - 0.33f, y - kHorizon - 0.01f); },
        [&](float x, float y) {
            // A stone is 1/11 wide and 1/22 high. The last argument is the size of a pixel in
            // these same scaled units, so 11 and 22 must change in both places.
            const Piece stone = pieceAt(x * 11, y * 22, {0.03f, 0.05f}, {kPixel * 11, kPixel * 22});
            return mix(mix(darker(colors.wall, 0.1f), lighter(colors.wall, 0.2f), stone.tone * 0.8f),
                       darker(colors.wall, 0.35f), stone.joint);
        },
        4);
}

void paintWindow(Stage& s, const Colors& colors) {
    constexpr float kHalf = 0.12f, kTop = 0.17f, kSill = kHorizon - 0.02f;
    const Color stone = colors.wall;
    auto opening = [](float grow) {
        return [=](float x, float y) {
            // An arch: a circle above kTop, straight sides below it. At kTop both give |x| -
            // kHalf, so they meet without a step. Subtracting grow moves the outline outward,
            // which lets one shape serve for both frames and the glass.
            return std::max(y < kTop ? circle(x, y - kTop, kHalf) : std::fabs(x) - kHalf, y - kSill) - grow;
        };
    };
    s.fill(-0.2f, 0, 0.2f, kHorizon, opening(0.018f), lighter(stone, 0.25f));
    s.fill(-0.2f, 0, 0.2f, kHorizon, opening(0.006f), darker(stone, 0.4f));
    s.fill(-0.2f, 0, 0.2f, kHorizon, opening(0), [&](float x, float y) {
        return mix(colors.light, mix(colors.water, colors.light, 0.3f), clamp01(length(x, y - 0.15f) * 3.4f));
    });
    // Twelve slabs of 0.02 fill the opening's width of 0.24 exactly. Their tops lie below kTop,
    // where the sides are straight, so the arch needn't cut them.
    for (int i = 0; i < 12; ++i) {  // the town outside
        const float x = -kHalf + 0.02f * static_cast<float>(i);
        s.slab(x, s.dice.between(0.27f, 0.36f), x + 0.02f, kSill, 0,
               mix(colors.water, colors.light, s.dice.between(0.2f, 0.35f)));
    }
    for (float x : {-0.04f, 0.04f}) s.stroke({x, 0.06f}, {x, kSill}, 0.0035f, darker(stone, 0.35f));
    for (float y : {0.17f, 0.29f}) s.stroke({-kHalf, y}, {kHalf, y}, 0.0035f, darker(stone, 0.35f));
    s.shine(0, kTop, 0.42f, colors.light.withAlpha(0.55f));
}

// Flagstones, with the light of the waves on them
void paintFloor(Stage& s, const Colors& colors) {
    s.fill(
        -s.edge, kHorizon - 0.01f, s.edge, 1, [](float, float y) { return kHorizon - y; },
        [&](float x, float y) {
            constexpr Point kSize{1.6f, 0.55f};
            const Ground at = groundAt(x, y);
            const Piece flag =
                pieceAt(at.across * kSize.x, at.along * kSize.y, {0.02f, 0.03f}, at.pixelFor(kSize));
            // Close to 0 just where the pattern crosses 0.5, which happens along thin curved
            // lines; the smoothstep below turns those lines into bright ripples.
            const float wave = std::fabs(patches(at.across * 3.5f, at.along * 2.8f) - 0.5f);
            Color stone = mix(mix(colors.wall, rgb(0x9fc4b8), 0.35f), colors.dark,
                              clamp01(0.15f + (y - kHorizon) * 0.8f));
            stone = mix(darker(stone, 0.12f), lighter(stone, 0.18f), flag.tone);
            stone = mix(stone, darker(stone, 0.5f), flag.joint * 0.8f);
            // The ripples add at most 0.33 of light. They are at full strength within 0.125 of the
            // point (0, 0.55) and gone at 0.75, with x counted 1.3 times.
            return mix(stone, colors.light,
                       0.33f * (1 - smoothstep(0, 0.045f, wave)) *
                           clamp01(1.2f - length(x * 1.3f, y - 0.55f) * 1.6f));
        });
    s.shine(0, kHorizon + 0.08f, 0.34f, colors.light.withAlpha(0.3f));
}

void paintColumn(Stage& s, Point foot, float half, float top, const Color& stone) {
    s.fill(
        foot.x - half * 1.7f, top - 0.05f, foot.x + half * 1.7f, foot.y + half,
        [=](float x, float y) {
            // A top above 0 means a broken shaft with a ragged end; otherwise the shaft runs out
            // of the picture. With patches from 0 to 1 the edge strays by 1.2 * half, which is
            // 0.047 for the broken column's half of 0.0395, so it fits the 0.05 that the filled
            // area leaves above top.
            const float broken = top > 0 ? top + (patches(x * 30, 3) - 0.5f) * half * 2.4f : top;
            return std::min(
                {std::max({std::fabs(x - foot.x) - half, broken - y, y - foot.y}),
                 box(x - foot.x, y - foot.y + half * 0.55f, half * 1.2f, half * 0.25f, half * 0.1f),
                 box(x - foot.x, y - foot.y, half * 1.4f, half * 0.3f, half * 0.1f)});
        },
        [=](float x, float y) {
            // The mouldings are wider than the shaft, so across has to be clamped: asin gives no
            // number beyond -1 and 1. asin turns the position into an angle around the column,
            // which crowds the flutes toward its sides.
            const float across = std::max(-1.0f, std::min(1.0f, (x - foot.x) / half)),
                        flutes = 0.12f * std::sin(std::asin(across) * 14);
            return mix(darker(stone, 0.55f), lighter(stone, 0.3f),
                       clamp01(0.55f - across * 0.42f + flutes + (patches(x * 25, y * 25) - 0.5f) * 0.5f));
        });
}

void paintColumns(Stage& s, const Colors& colors) {
    for (int pair = 0; pair < 3; ++pair) {
        // near is 0, 0.5, 1. The square makes the gaps between pairs grow toward the viewer: x is
        // 0.24, 0.3375, 0.5.
        const float near = static_cast<float>(pair) / 2, square = near * near;
        const Color stone = mix(mix(colors.wall, colors.light, 0.25f), darker(colors.wall, 0.25f), near);
        for (float side : {-1.0f, 1.0f}) {
            const bool isBroken = pair == 1 && side > 0;
            paintColumn(s,
                        {side * (0.24f + 0.13f * near + 0.13f * square), kHorizon + 0.03f + 0.22f * square},
                        0.022f + 0.035f * near, isBroken ? 0.2f : -0.1f, stone);
        }
    }
}

void paintWeed(Stage& s, const Colors& colors) {
    for (int i = 0; i < 22; ++i) {
        const float x = (i % 2 ? 1.0f : -1.0f) * s.dice.between(s.edge - 0.17f, s.edge),
                    foot = s.dice.between(0.55f, 0.8f), size = s.dice.between(0.1f, 0.24f),
                    sway = s.dice.between(0, 6);
        s.fill(
            x - 0.05f, foot - size, x + 0.05f, foot,
            [=](float px, float y) {
                // 0 at the foot and 1 at the tip, where the blade has thinned from 0.008 to
                // 0.0016. The bend of 0.014 plus that width stays well inside the filled 0.05.
                const float up = clamp01((foot - y) / size);
                return std::fabs(px - x - 0.014f * std::sin(up * 8 + sway)) - 0.008f * (1 - up * 0.8f);
            },
            mix(rgb(0x2f9c78), colors.dark, s.dice.between(0.25f, 0.75f)));
    }
}

void paintBubbles(Stage& s, const Color& light) {
    for (int i = 0; i < 46; ++i) {
        const float x = s.dice.between(-s.edge, s.edge), y = s.dice.between(0, 0.75f),
                    size = s.dice.between(0.003f, 0.011f);
        s.ball(x, y, size, light.withAlpha(0.22f));
        s.ball(x - size * 0.35f, y - size * 0.35f, size * 0.3f, kWhite.withAlpha(0.7f));
    }
}

}  // namespace

void paintTower(Stage& s) {
    Colors colors{s.theme,
                  mix(darker(s.theme, 0.72f), rgb(0x0a1438), 0.4f),
                  mix(lighter(s.theme, 0.65f), rgb(0xe8fff0), 0.5f),
                  {}};
    // Left empty above because it is mixed from water and dark; it must be set before paintWall
    // and the helpers after it read it.
    colors.wall = mix(colors.water, colors.dark, 0.45f);
    s.fillAll([&](float x, float y) {
        const float away = length(x * 1.1f, y - 0.16f) + (patches(x * 5, y * 5) - 0.5f) * 0.2f;
        return mix(lighter(colors.water, 0.25f), colors.dark, smoothstep(0.05f, 0.75f, away));
    });
    paintWall(s, colors);
    paintWindow(s, colors);
    paintFloor(s, colors);
    paintColumns(s, colors);
    paintWeed(s, colors);
    s.shafts(7, colors.light.withAlpha(0.3f));
    paintBubbles(s, colors.light);
    s.vignette(colors.dark);
}

}  // namespace pictures

// A path through a clearing in the woods
#include "tools/pictures/Stage.h"

namespace pictures {
namespace {

// Paints a woodland clearing from back to front: paintClearing fills the stage with sky, then the
// helpers lay clouds, trees, ground, grass and two framing trunks over it, so a later call hides
// what it overlaps. Heights grow downward, and a shape function gives less than 0 inside its
// shape. The ground and the grass share toPath, which keeps the tufts off the sand. The helpers
// draw from one s.dice, so a change to the draws in one may alter those after it.
void paintClouds(Stage& s) {
    for (int i = 0; i < 5; ++i) {
        const float x = s.dice.between(-0.5f, 0.5f), y = s.dice.between(0.06f, 0.22f);
        for (int puff = 0; puff < 5; ++puff) {
            s.ball(x + static_cast<float>(puff) * 0.035f, y + s.dice.between(-0.012f, 0.008f),
                   s.dice.between(0.018f, 0.035f), kWhite.withAlpha(0.5f), 9);
        }
    }
}

void paintTree(Stage& s, float x, float foot, float size, const Color& leaf, const Color& bark) {
    s.stroke({x, foot}, {x, foot - size * 1.1f}, size * 0.09f, bark);
    const float top = foot - size * 1.5f;
    for (int i = 0; i < 9; ++i) {
        // 2.4 radians is close to the golden angle, so successive balls don't line up, and the
        // root spreads them evenly over the crown's area: ball 0 sits in the middle, ball 8 at
        // 0.47 of size.
        const float angle = static_cast<float>(i) * 2.4f,
                    out = std::sqrt(static_cast<float>(i) / 9) * size * 0.5f;
        s.ball(x + std::cos(angle) * out, top + std::sin(angle) * out * 0.9f,
               size * s.dice.between(0.26f, 0.38f), [=](float px, float py) {
                   // Measured from the crown's middle, not the ball's, so the nine balls are lit
                   // as one crown from the upper left: half a size up and half a size left gives
                   // 0.5 + 0.3 + 0.175 = 0.975.
                   const float light = 0.5f - (py - top) / size * 0.6f - (px - x) / size * 0.35f;
                   return mix(darker(leaf, 0.22f), lighter(leaf, 0.3f),
                              clamp01(light + (patches(px * 40, py * 40) - 0.5f) * 0.9f));
               });
    }
}

void paintWoods(Stage& s) {
    const Color haze = rgb(0xe4f6dc);
    s.fill(  // bushes behind the trunks
        -s.edge, 0.3f, s.edge, kHorizon + 0.02f,
        [](float x, float y) { return 0.375f + 0.04f * (patches(x * 22, 1) - 0.5f) - y; },
        Vertical{mix(s.theme, haze, 0.75f), mix(s.theme, haze, 0.45f), 0.36f, kHorizon}, 3);
    for (int row = 0; row < 4; ++row) {
        const float near = static_cast<float>(row) / 3, size = 0.075f + 0.05f * near,
                    foot = kHorizon - 0.015f + 0.035f * near;
        const Color leaf = mix(mix(s.theme, haze, 0.72f), darker(s.theme, 0.12f), near),
                    bark = mix(rgb(0x6b4a34), haze, 0.6f - 0.5f * near);
        for (float x = -s.edge - size; x < s.edge + size; x += size * s.dice.between(0.75f, 1.15f)) {
            if (std::fabs(x) < 0.05f + 0.11f * near) continue;  // the path leads through here
            paintTree(s, x, foot + s.dice.between(-0.01f, 0.01f), size * s.dice.between(0.85f, 1.2f), leaf,
                      bark);
        }
    }
}

// Distance from the winding middle line, counted in half widths: -1 on that line, 0 at the edge, 1
// a half width outside. Above the horizon half shrinks but must stay over 0; paintMeadow goes up
// by 0.03, where it is still 0.02.
float toPath(float x, float y) {  // below 0 on it
    const float far = y - kHorizon, half = 0.035f + far * 0.5f;
    return (std::fabs(x - 0.05f * std::sin(far * 9)) - half) / half;
}

void paintMeadow(Stage& s) {
    const Color lit = mix(lighter(s.theme, 0.35f), rgb(0xfff0a0), 0.35f), shade = darker(s.theme, 0.3f);
    s.fill(
        -s.edge, kHorizon - 0.03f, s.edge, 1,
        [](float x, float y) { return kHorizon + 0.012f * std::sin(x * 9) - y; },
        [=](float x, float y) {
            const Ground at = groundAt(x, y);
            const float rough = patches(at.across * 5, at.along * 5) - 0.5f,
                        near = clamp01((y - kHorizon) / (1 - kHorizon));
            const Color grass = mix(lit, shade, clamp01(std::sqrt(near) + rough * 0.5f)),
                        sand = mix(rgb(0xffe9b8), rgb(0xc99a62), clamp01(near + rough * 0.7f));
            // Since toPath counts in half widths, this blend from sand to grass widens along with
            // the path; rough frays it.
            return mix(sand, grass, smoothstep(-0.12f, 0.1f, toPath(x, y) + rough * 0.35f));
        },
        2);
}

void paintTuft(Stage& s, float x, float y, float size, const Color& blade) {
    for (float lean : {-0.5f, 0.0f, 0.45f}) {
        s.stroke({x, y}, {x + lean * size, y - size * (1.1f - std::fabs(lean) * 0.6f)}, size * 0.07f, blade);
    }
}

void paintFlower(Stage& s, float x, float y, float size) {
    constexpr unsigned kPetals[] = {0xffffff, 0xffd94a, 0xff8fb0, 0xb79cff};
    const Color color = rgb(kPetals[s.dice.below(4)]);
    for (int petal = 0; petal < 5; ++petal) {
        const float angle = static_cast<float>(petal) * kPi * 0.4f;
        s.ball(x + std::cos(angle) * size * 0.17f, y + std::sin(angle) * size * 0.13f, size * 0.12f, color);
    }
    s.ball(x, y, size * 0.09f, rgb(0xffb020));
}

void paintGrass(Stage& s) {
    constexpr int kTufts = 260;
    for (int i = 0; i < kTufts; ++i) {  // the near ones last
        // The square crowds the tufts toward the horizon: near 0.5 is just 0.15 of the 0.6 range.
        // Size follows the distance below eye level, as in perspective.
        const float near = static_cast<float>(i) / kTufts, y = kHorizon + 0.02f + 0.6f * near * near,
                    x = s.dice.between(-s.edge, s.edge), size = (y - kEyeLevel) * 0.1f;
        if (toPath(x, y) < 0.04f) continue;
        paintTuft(
            s, x, y, size,
            mix(lighter(s.theme, 0.3f), darker(s.theme, 0.42f), clamp01(near + s.dice.between(-0.3f, 0.3f))));
        if (i % 4 == 0) paintFlower(s, x, y - size, size);
    }
}

// Old trees to both sides, and their leaves above.
void paintFrame(Stage& s, const Color& deep) {
    for (float side : {-1.0f, 1.0f}) {
        const float x = side * s.edge;
        s.fill(
            x - 0.16f, 0, x + 0.16f, 0.75f,
            [=](float px, float y) {
                // The sixth power keeps the trunk slim until close to the ground: half is 0.046 at
                // y 0.36 and 0.12 from 0.72 on.
                const float half = 0.045f + 0.075f * std::pow(clamp01(y / 0.72f), 6.0f);
                // max cuts the trunk off at a lower edge that rises to the sides, from 0.71 in the
                // middle to 0.67 at 0.1 beside it. The tufts painted next cover that cut.
                return std::max(std::fabs(px - x - side * 0.01f * std::sin(y * 9)) - half,
                                y - 0.71f + std::fabs(px - x) * 0.4f);
            },
            [=](float px, float y) {
                return mix(mix(deep, rgb(0x2d1f1a), 0.5f), rgb(0x7d5a40),
                           clamp01(patches(px * 60, y * 7) * 0.9f - 0.15f - side * (px - x) * 4));
            });
        for (int i = 0; i < 30; ++i) {
            paintTuft(s, x - side * s.dice.between(0, 0.14f), s.dice.between(0.67f, 0.72f),
                      s.dice.between(0.025f, 0.045f), mix(darker(s.theme, 0.2f), deep, s.dice.next()));
        }
    }
    constexpr int kLeaves = 90;
    for (int i = 0; i < kLeaves; ++i) {
        // The cube lets leaves hang low just at the sides: the lower limit is 0.0275 halfway out
        // and 0.115 at the edge.
        const float x = s.dice.between(-s.edge, s.edge), out = std::fabs(x) / s.edge,
                    y = s.dice.between(-0.03f, 0.015f + 0.1f * out * out * out);
        s.ball(x, y, s.dice.between(0.018f, 0.04f),
               mix(deep, s.theme, 0.6f * static_cast<float>(i) / kLeaves));
    }
}

}  // namespace

void paintClearing(Stage& s) {
    const Color deep = mix(darker(s.theme, 0.62f), rgb(0x10323a), 0.45f);
    s.fillAll([](float, float y) { return mix(rgb(0x58bdec), rgb(0xfff6d0), smoothstep(0, kHorizon, y)); });
    s.shine(-0.16f, 0.12f, 0.5f, rgb(0xfffbe0).withAlpha(0.9f));
    paintClouds(s);
    paintWoods(s);
    paintMeadow(s);
    paintGrass(s);
    // Comes before paintFrame, so the trunks and leaves in front stay free of the light.
    s.shafts(6, rgb(0xfffbd8).withAlpha(0.3f));
    paintFrame(s, deep);
    s.vignette(deep);
}

}  // namespace pictures

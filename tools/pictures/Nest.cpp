// Who brings the eggs of the draws: a hen, her faces, her nest, and the eggs themselves.
#include "tools/pictures/Figure.h"

namespace pictures {
namespace {

// The fourth number is alpha: kCheek alone is see-through, so the down shows under her blush.
const Color kDown{1, 0.95f, 0.87f, 1}, kWing{0.96f, 0.8f, 0.62f, 1}, kComb{0.95f, 0.33f, 0.33f, 1},
    kBill{1, 0.66f, 0.16f, 1}, kCheek{1, 0.45f, 0.45f, 0.5f}, kStraw{0.86f, 0.64f, 0.32f, 1};

float henShape(float x, float y) {
    return std::min(ellipse(x, y - 0.2f, 0.74f, 0.66f), ellipse(x, y + 0.22f, 0.52f, 0.5f));
}

// Works from back to front: tail and comb first, then the body over their inner ends, then bib,
// wings and flowers. Painting the body earlier would leave the tail's roots lying on top of the
// down.
void paintHenBody(const Figure& f, bool isDressed) {
    // Tail feathers look over both shoulders.
    for (float lean : {0.86f, 0.72f, 0.56f}) {
        f.part(mirrored([=](float x, float y) {
                   // The further out a feather leans, the lower it ends: 0.56 ends at y = -0.5,
                   // 0.72 at about -0.23 and 0.86 at about 0.01.
                   return line(x, y, {0.3f, 0.3f}, {lean, -0.5f + (lean - 0.56f) * 1.7f}, 0.13f);
               }),
               mix(kWing, kDown, (lean - 0.56f) * 1.5f), 0.02f);
    }
    f.part(
        [](float x, float y) {
            return std::min({circle(x, y + 0.76f, 0.16f), circle(x - 0.19f, y + 0.66f, 0.13f),
                             circle(x + 0.19f, y + 0.66f, 0.13f)});
        },
        kComb, 0.02f);
    f.part(henShape, kDown);
    // A bib of short feathers
    for (int row = 0; row < 3; ++row) {
        // The middle row is moved by 0.08, half the spacing of 0.16, so its scallops fall between
        // those of its neighbours.
        const float y0 = 0.3f + 0.14f * static_cast<float>(row), shift = row % 2 == 0 ? 0 : 0.08f;
        f.plain(
            [=](float x, float y) {
                // remainder folds x into -0.08 to 0.08, so a single circle repeats along the whole
                // row.
                const float u = std::remainder(x - shift, 0.16f);
                // Three limits at once: fabs makes the circle an outline 0.024 thick, y0 - y keeps
                // its lower half, and the ellipse ends the rows at the bib's edge.
                return std::max({std::fabs(circle(u, y - y0, 0.06f)) - 0.012f, y0 - y,
                                 ellipse(x, y - 0.46f, 0.34f, 0.3f)});
            },
            kWing);
    }
    for (float side : {-1.0f, 1.0f}) {
        f.part(
            [=](float x, float y) {
                const float ax = x * side;
                return std::min({ellipse(ax - 0.66f, y - 0.18f, 0.15f, 0.3f),
                                 ellipse(ax - 0.72f, y - 0.36f, 0.12f, 0.2f),
                                 ellipse(ax - 0.6f, y - 0.42f, 0.12f, 0.2f)});
            },
            kWing, 0.02f);
    }
    if (!isDressed) return;
    // For many eggs she wears her flowers.
    const Color kFlowers[] = {{1, 0.6f, 0.72f, 1}, {1, 0.86f, 0.35f, 1}, {0.55f, 0.78f, 1, 1}};
    for (int i = 0; i < 7; ++i) {
        // The flowers fan out over her head: i = 3 gives angle 0 and the top flower at (0, -0.66),
        // while i = 0 and i = 6 lie 1.08 radians to either side, about 0.46 from the middle at y =
        // -0.44.
        const float angle = (static_cast<float>(i) - 3) * 0.36f;
        const float x0 = 0.52f * std::sin(angle), y0 = -0.24f - 0.42f * std::cos(angle);
        f.part([=](float x, float y) { return star(x - x0, y - y0, 5, 0.1f, 0.062f) - 0.02f; },
               kFlowers[i % 3], 0.01f);
        f.plain([=](float x, float y) { return circle(x - x0, y - y0, 0.035f); }, kWhite);
    }
}

void paintHenEye(const Figure& f, float side) {
    const float x0 = side * 0.23f;
    f.plain([=](float x, float y) { return ellipse(x - x0, y + 0.2f, 0.09f, 0.12f); }, kInk);
    // The lights ignore side: in both eyes the large one sits left of the middle and the small one
    // right, as if from one lamp.
    f.plain([=](float x, float y) { return circle(x - x0 + 0.03f, y + 0.25f, 0.04f); }, kWhite);
    f.plain([=](float x, float y) { return circle(x - x0 - 0.025f, y + 0.14f, 0.018f); }, kWhite);
}

// 1: she dozes; 2: she presses; 3: it flies!
void paintHenFace(const Figure& f, int face) {
    const auto cheeks =
        mirrored([](float x, float y) { return ellipse(x - 0.36f, y + 0.06f, 0.1f, 0.065f); });
    f.plain(cheeks, face == 2 ? kCheek.withAlpha(1.6f) : kCheek, face == 2 ? 0.03f : 0, 3);
    if (face == 1) {
        f.plain(mirrored([](float x, float y) {
                    // The lower half of a thin ring: -0.24f - y cuts away what is above the
                    // circle's middle, which leaves a shut lid.
                    return std::max(std::fabs(circle(x - 0.23f, y + 0.24f, 0.1f)) - 0.022f, -0.24f - y);
                }),
                kInk);
    } else if (face == 2) {
        f.plain(mirrored([](float x, float y) {
                    // The two strokes meet at the end nearer the bill, so the mirrored pair looks
                    // like eyes squeezed shut.
                    return std::min(line(x, y, {0.33f, -0.29f}, {0.17f, -0.2f}, 0.024f),
                                    line(x, y, {0.17f, -0.2f}, {0.33f, -0.12f}, 0.024f));
                }),
                kInk);
        // A drop of sweat
        f.part(
            [](float x, float y) {
                return std::min(circle(x - 0.46f, y + 0.34f, 0.05f),
                                polygon(x, y, {{0.42f, -0.36f}, {0.46f, -0.48f}, {0.5f, -0.36f}}));
            },
            Color{0.6f, 0.85f, 1, 1}, 0.01f);
    } else {
        // Any face other than 1 and 2 gets open eyes, but the open beak further down needs exactly
        // 3.
        paintHenEye(f, -1);
        paintHenEye(f, 1);
    }
    const Color wattle{0.93f, 0.36f, 0.36f, 1};
    f.part(mirrored([=](float x, float y) {
               return ellipse(x - 0.05f, y - (face == 3 ? 0.17f : 0.1f), 0.05f, 0.08f);
           }),
           wattle, 0.01f);
    if (face == 3) {
        auto open = [](float x, float y) {
            // A circle cut straight at y = -0.03. The upper bill is painted last and covers that
            // cut.
            return std::max(ellipse(x, y - 0.03f, 0.14f, 0.14f), -0.03f - y);
        };
        f.part(open, kBill, 0.01f);
        f.plain([=](float x, float y) { return open(x, y * 1.05f) + 0.035f; }, kMaw);
        f.plain([=](float x,
                    float y) { return std::max(ellipse(x, y - 0.13f, 0.06f, 0.05f), open(x, y) + 0.03f); },
                Color{0.98f, 0.5f, 0.52f, 1});
    }
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{-0.12f, -0.03f}, {0, -0.12f}, {0.12f, -0.03f}, {0, 0.05f}}) - 0.025f;
        },
        kBill, 0.015f);
}

// ---- Eggs ----

// A little slimmer towards its top, as high as the canvas.
float eggShape(float x, float y) {
    // slim is 1 at y = 0.4, about 0.81 at the top and 1.08 at the bottom, so dividing x by it
    // narrows the upper end. The factor 0.94 on the result leaves the zero line, and with it the
    // outline, in place.
    const float slim = 1 - 0.14f * (0.4f - y);
    return ellipse(x / slim, y, 0.74f, 0.94f) * 0.94f;
}

// Where it breaks
float crackAt(float x) {
    // A zigzag with a period of 0.42: remainder and fabs give 0 to 1, which becomes -0.11 to 0.11
    // around a slightly tilted line. At x = -0.1 the result is about -0.05, at x = 0.11 about
    // 0.17.
    return 0.06f + 0.11f * (std::fabs(std::remainder(x + 0.1f, 0.42f)) / 0.21f - 0.5f) * 2 - 0.04f * x;
}

// Lays a pattern in the second colour over the egg. A coat that no branch knows leaves it as it
// is; rainbow passes through here too, as paintEgg has already painted it.
void paintCoat(const Figure& f, const Style& s) {
    const std::string coat = s.word("coat", "plain");
    // Wraps a pattern so that it ends 0.05 inside the egg's outline; without it, dots and edges
    // near the rim would run out over the canvas.
    const auto inside = [](auto shape) {
        return [=](float x, float y) { return std::max(shape(x, y), eggShape(x, y) + 0.05f); };
    };
    if (coat == "dots") {
        const Point kDots[] = {{-0.36f, -0.3f}, {0.22f, -0.52f}, {0.42f, 0.02f}, {-0.08f, 0.08f},
                               {-0.5f, 0.26f},  {0.2f, 0.44f},   {-0.22f, 0.6f}, {0.52f, 0.4f}};
        for (const Point& dot : kDots) {
            f.plain(inside([=](float x, float y) {
                        return ellipse(x - dot.x, y - dot.y, 0.11f - dot.y * 0.03f, 0.1f);
                    }),
                    s.second);
        }
    } else if (coat == "waves") {
        for (float y0 : {-0.4f, 0.06f, 0.5f}) {
            f.plain(inside([=](float x, float y) {
                        return std::fabs(y - y0 - 0.06f * std::sin(x * 9)) - 0.055f;
                    }),
                    s.second);
        }
    } else if (coat == "stars" || coat == "sign") {
        const Point kStars[] = {
            {0, -0.12f}, {-0.44f, 0.36f}, {0.42f, 0.4f}, {0.34f, -0.56f}, {-0.36f, -0.5f}};
        const bool isSign = coat == "sign";
        // A sign is the first point alone, at size 0.36; stars use all five, the first at 0.26 and
        // the rest at 0.13.
        for (int i = 0; i < (isSign ? 1 : 5); ++i) {
            const Point at = kStars[i];
            const float size = isSign ? 0.36f : i == 0 ? 0.26f : 0.13f;
            f.plain(inside([=](float x, float y) {
                        // Dividing the coordinates by size scales the shape; multiplying the
                        // result by it brings the value back to the egg's units, so that the max
                        // in `inside` compares like with like.
                        return (s.symbol ? s.symbol((x - at.x) / size, (y - at.y) / size)
                                         : star((x - at.x) / size, (y - at.y) / size, 5, 1, 0.5f)) *
                               size;
                    }),
                    s.second);
        }
    } else if (coat == "facets") {
        const Point kEdges[][2] = {{{-0.8f, -0.1f}, {0, -0.4f}},   {{0, -0.4f}, {0.8f, -0.1f}},
                                   {{0, -0.4f}, {0, -1}},          {{-0.4f, -0.25f}, {-0.2f, 0.5f}},
                                   {{0.4f, -0.25f}, {0.2f, 0.5f}}, {{-0.2f, 0.5f}, {0.2f, 0.5f}},
                                   {{-0.2f, 0.5f}, {-0.5f, 1}},    {{0.2f, 0.5f}, {0.5f, 1}},
                                   {{-0.8f, 0.4f}, {-0.3f, 0.1f}}, {{0.8f, 0.4f}, {0.3f, 0.1f}}};
        for (const auto& edge : kEdges) {
            f.plain(inside([=](float x, float y) { return line(x, y, edge[0], edge[1], 0.018f); }),
                    s.second.withAlpha(0.9f));
        }
    }
}

}  // namespace

// `face=1` to `3` is her face alone, on the same place; `dressed=1` her body with flowers.
void paintHen(Canvas& c, const Style& s) {
    constexpr float kShare = 0.98f, kFaceGrowth = 1.4f, kFaceDown = 0.055f;
    const int face = static_cast<int>(s.number("face", 0));
    // For `dressed` the key's presence counts, not its value.
    if (face == 0) return paintHenBody(Figure(c, s, kShare), s.more.count("dressed") != 0);
    // Growing the face around the canvas's middle also pushes its features upwards, so it is drawn
    // on a canvas of its own and blended in lower: by 16 rows at a height of 300.
    Canvas large(c.width, c.height);
    paintHenFace(Figure(large, s, kShare * kFaceGrowth), face);
    large.blendTo(c, 0, static_cast<int>(static_cast<float>(c.height) * kFaceDown));
}

// `half=up` or `down` of one that breaks. `coat`: dots waves stars sign facets rainbow.
void paintEgg(Canvas& c, const Style& s) {
    const float h = static_cast<float>(c.height), w = static_cast<float>(c.width);
    // The figure's square is as high as the canvas.
    const Pen pen(c, w / 2, h / 2, h / 2 * 0.97f, 2);
    // Makes the figure's unit equal to the pen's radius: at 150 by 200 the share is 0.97 * 200 /
    // 150 = 1.293, and 1.293 times half of 150 is 97, as is 200 / 2 * 0.97.
    const Figure f(c, s, 0.97f * h / std::min(w, h));
    f.part(eggShape, s.color);
    if (s.word("coat", "") == "rainbow") {
        // The shape gets the pen's units, the colour function pixels. Down the middle the hue runs
        // from 0.02 to 0.84, less than a full turn, so top and bottom differ; x slants the bands.
        pen.fill([](float x, float y) { return eggShape(x, y) + 0.01f; },
                 [=](float px, float py) {
                     const float x = px / w - 0.5f, y = py / h;
                     return fromHue(0.02f + y * 0.82f + 0.08f * x, 0.5f, 1);
                 });
        // Inside the egg but outside a copy moved up and left: a crescent of shade remains at the
        // lower right.
        pen.fill([](float x, float y) { return std::max(eggShape(x, y), -eggShape(x + 0.1f, y + 0.08f)); },
                 Color{0.35f, 0.15f, 0.5f, 0.35f});
    }
    paintCoat(f, s);
    pen.fill([](float x, float y) { return ellipse(x + 0.3f, y + 0.46f, 0.13f, 0.2f); },
             kWhite.withAlpha(0.75f), 0, 3);
    const std::string half = s.word("half", "");
    if (half.empty()) return;
    // Any word but `up` counts as down. The sign swaps the kept side of one and the same crack, so
    // the two halves fit together.
    const float side = half == "up" ? 1.0f : -1.0f;
    c.keepInside([=](float px, float py) {
        const float x = (px - w / 2) / (h / 2), y = (py - h / 2) / (h / 2);
        return (y - crackAt(x)) * side * h / 2 * 0.8f;
    });
}

// The nest's side, before the hen; with back=1 its hollow, behind her.
void paintNest(Canvas& c, const Style& s) {
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    const Color straw = s.hasColor ? s.color : kStraw;
    // One unit is half the width, so y runs from -deep to deep. At 200 by 100 deep is 0.5 and rim
    // -0.25, a quarter of the height from the top.
    const Pen pen(c, w / 2, h / 2, w / 2, 1);
    const float deep = h / w, rim = -deep * 0.5f;
    auto opening = [=](float x, float y) { return ellipse(x, y - rim, 0.9f, deep * 0.36f); };
    auto edge = [=](float x, float y) { return ellipse(x, y - rim, 0.96f, deep * 0.42f); };
    auto side = [=](float x, float y) {
        // Everything below the rim's level less the opening, so that what was painted in the
        // hollow before stays visible.
        return std::max({ellipse(x, y - rim, 0.96f, deep * 1.38f), rim - y, -opening(x, y)});
    };
    const bool isBack = s.more.count("back") != 0;
    if (isBack) {
        pen.fill(edge, kInk, 0.018f);
        pen.fill(edge, lighter(straw, 0.1f));
    }
    const auto shape = [=](float x, float y) { return isBack ? opening(x, y) : side(x, y); };
    pen.fill(shape, kInk, 0.012f);
    pen.fill(shape, isBack ? Vertical{darker(straw, 0.62f), darker(straw, 0.45f), 0, h}
                           : pen.shade(lighter(straw, 0.1f), darker(straw, 0.35f)));
    // Each straw takes its numbers in a fixed order, and front and back take the same ones for the
    // same seed. Adding, dropping or reordering a draw changes the straws after it.
    Dice dice(s.seed + 5);
    for (int i = 0; i < 150; ++i) {
        const float x0 = dice.between(-0.95f, 0.95f), y0 = dice.between(-0.9f, 0.85f) * deep,
                    lean = dice.between(-0.05f, 0.05f), reach = dice.between(0.08f, 0.2f);
        Color tone = i % 3 == 0 ? darker(straw, 0.35f) : lighter(straw, dice.between(0, 0.45f));
        if (isBack) tone = darker(tone, 0.5f);
        pen.fill(
            [=](float x, float y) {
                return std::max(line(x, y, {x0 - reach, y0 + lean}, {x0 + reach, y0 - lean}, 0.009f),
                                shape(x, y) + 0.004f);
            },
            tone);
    }
}

}  // namespace pictures

// What the party fights. Each species is a function here; a picture list names it with `species=`.
#include "tools/pictures/Figure.h"

namespace pictures {

// Declared outside the unnamed namespace below; inside it this would name a different function,
// private to this file, and the table could not reach the real one.
void paintLeviathan(const Figure& f, const Style& s);  // in a file of its own

namespace {

// A winged little devil that carries its element.
void paintImp(const Figure& f, const Style& s) {
    // Shapes here are functions that are negative inside, with y growing downwards. Later calls
    // cover earlier ones, so each species is built from the back: std::min joins two shapes,
    // std::max keeps their overlap, and subtracting a little moves the edge outwards.
    f.shadow(0.32f);
    // Mixed from the skin, so the wings follow whatever colour the picture gives the imp.
    const Color leather = darker(mix(f.skin, Color{0.35f, 0.15f, 0.5f, 1}, 0.45f), 0.15f);
    // Given for the right side and mirrored. The inner edge at x = 0.1 ends beneath the head and
    // the body, which are painted later.
    f.part(mirrored([](float x, float y) {
               return polygon(x, y,
                              {{0.1f, 0.1f},
                               {0.5f, -0.42f},
                               {0.97f, -0.62f},
                               {0.86f, -0.3f},
                               {0.97f, 0.0f},
                               {0.74f, 0.0f},
                               {0.7f, 0.3f},
                               {0.5f, 0.16f},
                               {0.36f, 0.44f},
                               {0.1f, 0.4f}}) -
                      0.01f;
           }),
           leather, 0.025f);
    // The struts stop a little short of the wing's points, such as 0.92 against 0.97, so keep the
    // two lists in step.
    for (Point tip : {Point{0.92f, -0.56f}, Point{0.9f, 0.0f}, Point{0.68f, 0.24f}})
        f.plain(mirrored([=](float x, float y) {
                    return line(x, y, {0.3f, 0.02f}, tip, 0.012f);
                }),
                kInk.withAlpha(0.6f));

    // Kept in a variable because the shape below joins it with the barb. As one part they share a
    // colour and show no seam.
    const Limb tail({0.1f, 0.72f}, {0.5f, 0.95f}, {0.8f, 0.8f}, {0.68f, 0.56f}, 0.055f, 0.03f);
    f.part(
        [&](float x, float y) {
            return std::min(
                tail(x, y),
                polygon(x, y, {{0.54f, 0.56f}, {0.66f, 0.34f}, {0.84f, 0.5f}, {0.69f, 0.53f}}) - 0.015f);
        },
        f.accent, 0.02f);
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.17f, y - 0.86f, 0.16f, 0.08f); }), f.skin);
    f.part([](float x, float y) { return ellipse(x, y - 0.56f, 0.27f, 0.31f); }, f.skin);
    f.flat([](float x, float y) { return ellipse(x, y - 0.6f, 0.16f, 0.19f); }, lighter(f.skin, 0.45f),
           0.01f);

    // Horns and ears, then the head over them
    f.part(mirrored([](float x, float y) {
               // A crescent: the second circle is cut out of the first. Both have radius 0.27 and
               // their centres are about 0.19 apart, which is also the horn's greatest thickness.
               return std::max(circle(x - 0.4f, y + 0.62f, 0.27f), -circle(x - 0.56f, y + 0.72f, 0.27f));
           }),
           kBone, 0.02f);
    f.part(mirrored([](float x, float y) {
               return polygon(x, y, {{0.36f, -0.3f}, {0.82f, -0.36f}, {0.44f, 0.02f}}) - 0.02f;
           }),
           f.skin);
    f.part([](float x, float y) { return ellipse(x, y + 0.12f, 0.5f, 0.41f); }, f.skin);
    f.glare(-0.2f, -0.14f, 0.14f, -1, f.glow);
    f.glare(0.2f, -0.14f, 0.14f, 1, f.glow);
    f.grin(0.08f, 0.27f, 0.17f, 7);

    // The arms differ on purpose of the pose: this hand rises to y = 0.38 beneath the sign at
    // (-0.6, 0.2), while the other stays down at 0.58.
    f.part(Limb({-0.2f, 0.45f}, {-0.36f, 0.56f}, {-0.46f, 0.5f}, {-0.5f, 0.38f}, 0.07f, 0.07f), f.skin,
           0.02f);
    f.part(Limb({0.2f, 0.45f}, {0.34f, 0.62f}, {0.42f, 0.62f}, {0.44f, 0.58f}, 0.07f, 0.07f), f.skin, 0.02f);
    // Without a symbol the imp is finished here, so anything that every imp needs has to be
    // painted above this line.
    if (!s.symbol) return;
    // Moves the sign to (-0.6, 0.2) and scales it by 0.21: the point (-0.39, 0.2) asks the symbol
    // about (1, 0). The result is scaled back, so that edge and glow widths keep the figure's
    // units.
    auto sign = [&](float x, float y) { return s.symbol((x + 0.6f) / 0.21f, (y - 0.2f) / 0.21f) * 0.21f; };
    f.shine(sign, mix(f.glow, f.skin, 0.35f), 0.07f);
}

// A hound grown over with thorns.
void paintHound(const Figure& f, const Style&) {
    f.shadow(0.62f);
    const Color leaf = f.accent;
    const Limb tail({0.6f, 0.3f}, {0.86f, 0.26f}, {0.94f, 0.02f}, {0.78f, -0.2f}, 0.07f, 0.03f);
    f.part(tail, f.skin, 0.02f);
    f.part(
        [](float x, float y) {
            // The overlap of two circles gives a leaf with two pointed ends, about 0.23 thick, set
            // at the tip of the tail.
            return std::max(circle(x - 0.68f, y + 0.26f, 0.24f), circle(x - 0.88f, y + 0.44f, 0.26f));
        },
        leaf, 0.02f);
    for (float at : {0.62f, 0.4f, 0.18f}) {  // along the back
        // A parabola that follows the back, highest near x = 0.3. The thorn at 0.4 gets top =
        // -0.484 and the one at 0.62 gets -0.336; the tip lies 0.1 below that.
        const float top = -0.5f + (at - 0.3f) * (at - 0.3f) * 1.6f;
        f.part(
            [=](float x, float y) {
                return polygon(x, y, {{at - 0.14f, 0.16f}, {at + 0.1f, top + 0.1f}, {at + 0.13f, 0.16f}}) -
                       0.01f;
            },
            kBone, 0.02f);
    }
    // The far legs come before the body and darker, the near ones after it in the plain skin
    // colour. That order alone gives the hound its depth.
    for (float at : {0.02f, 0.55f})
        f.part([=](float x, float y) { return box(x - at, y - 0.72f, 0.1f, 0.2f, 0.08f); },
               darker(f.skin, 0.3f));
    f.part([](float x, float y) { return ellipse(x - 0.24f, y - 0.36f, 0.5f, 0.34f); }, f.skin);
    for (float at : {-0.16f, 0.42f}) {
        f.part(
            [=](float x, float y) {
                // The paw sits 0.04 to the left of its leg, towards the head, and is joined to it
                // so that no edge runs between them.
                return std::min(box(x - at, y - 0.72f, 0.11f, 0.22f, 0.1f),
                                ellipse(x - at + 0.04f, y - 0.88f, 0.16f, 0.08f));
            },
            f.skin);
    }
    // The head is centred on x = -0.34 and not on the middle of the picture, so the ears are
    // flipped about that line by hand instead of with mirrored.
    for (float side : {-1.0f, 1.0f}) {
        f.part(
            [=](float x, float y) {
                return polygon((x + 0.34f) * side, y, {{0.1f, -0.3f}, {0.5f, -0.74f}, {0.46f, -0.1f}}) -
                       0.025f;
            },
            leaf, 0.025f);
    }
    // Its mane, of leaves
    f.part([](float x, float y) { return star(x + 0.34f, y - 0.04f, 11, 0.58f, 0.42f) - 0.01f; }, leaf);
    // Smaller than the star's inner radius of 0.42 in height and equal to it in width, so the leaf
    // tips stay visible all round the face.
    f.part([](float x, float y) { return ellipse(x + 0.34f, y - 0.02f, 0.42f, 0.38f); }, f.skin);
    f.glare(-0.53f, -0.1f, 0.12f, -1, f.glow);
    f.glare(-0.15f, -0.1f, 0.12f, 1, f.glow);
    f.part([](float x, float y) { return ellipse(x + 0.34f, y - 0.18f, 0.24f, 0.17f); },
           lighter(f.skin, 0.4f), 0.015f);
    f.plain([](float x, float y) { return ellipse(x + 0.34f, y - 0.08f, 0.08f, 0.055f); }, kInk);
    f.plain([](float x, float y) { return line(x, y, {-0.48f, 0.21f}, {-0.2f, 0.21f}, 0.016f); }, kInk);
    // The fangs hang from the mouth line at y = 0.21. Each is painted in ink and then in bone, so
    // the order of the two calls matters.
    for (float at : {-0.44f, -0.24f}) {
        auto fang = [=](float x, float y) {
            return polygon(x, y, {{at - 0.04f, 0.21f}, {at + 0.04f, 0.21f}, {at, 0.35f}});
        };
        f.plain(fang, kInk, 0.018f);
        f.plain(fang, kBone);
    }
}

// An old tree that has had enough.
void paintTreant(const Figure& f, const Style&) {
    f.shadow(0.6f);
    // The picture's skin colour goes to the leaves; the bark keeps its own brown whatever the
    // style says.
    const Color bark{0.48f, 0.31f, 0.2f, 1}, leaf = f.skin;
    // Makes a clump of leaves from one circle and three smaller ones around it. For r = 0.32 the
    // side circles sit 0.256 out, with radii 0.224 and 0.23, so the two halves are slightly
    // unequal. The inner function copies its values and can outlive this call.
    auto bunch = [](float cx, float cy, float r) {
        return [=](float x, float y) {
            return std::min({circle(x - cx, y - cy, r),
                             circle(x - cx - r * 0.8f, y - cy - r * 0.25f, r * 0.7f),
                             circle(x - cx + r * 0.8f, y - cy - r * 0.2f, r * 0.72f),
                             circle(x - cx, y - cy + r * 0.6f, r * 0.68f)});
        };
    };
    // The darker clump at the back goes first; the lighter ones follow after the trunk and hang
    // over its top.
    f.part(bunch(0, -0.62f, 0.32f), darker(leaf, 0.25f));
    for (float side : {-1.0f, 1.0f}) {
        const Limb arm({side * 0.3f, 0.1f}, {side * 0.6f, 0.25f}, {side * 0.82f, 0.1f}, {side * 0.78f, -0.2f},
                       0.11f, 0.06f);
        f.part(arm, bark);
        // `turn` is not multiplied by `side`, so the twigs of the two hands are not mirror images.
        // They start at -0.16, inside the arm that ends at -0.2.
        for (float turn : {-0.14f, 0.0f, 0.13f})
            f.part(
                [=](float x, float y) {
                    return line(x, y, {side * 0.78f, -0.16f}, {side * 0.78f + turn, -0.36f}, 0.03f);
                },
                bark, 0.01f);
        f.part(bunch(side * 0.62f, 0.06f, 0.11f), leaf, 0.02f);
    }
    auto trunk = [](float x, float y) {
        // The half width is 0.36 at y = 0.15 and grows with the square of the distance from there,
        // to about 0.5 at the foot. Using |x| gives both flanks and both pairs of roots at once.
        const float ax = std::fabs(x), waist = 0.36f + (y - 0.15f) * (y - 0.15f) * 0.3f;
        return std::min(std::max((ax - waist) * 0.9f, std::fabs(y - 0.17f) - 0.66f),
                        std::min(line(ax, y, {0.28f, 0.68f}, {0.6f, 0.88f}, 0.085f),
                                 line(ax, y, {0.08f, 0.7f}, {0.18f, 0.88f}, 0.09f)));
    };
    f.part(trunk, bark, 0.045f);
    for (float at : {-0.27f, -0.1f, 0.12f, 0.29f})
        f.plain(
            [=](float x, float y) {
                return line(x, y, {at, 0.56f}, {at * 1.2f, 0.78f}, 0.014f);
            },
            darker(bark, 0.45f));
    f.part(bunch(-0.28f, -0.52f, 0.24f), leaf);
    f.part(bunch(0.28f, -0.54f, 0.25f), leaf);
    f.part(bunch(0, -0.48f, 0.2f), lighter(leaf, 0.12f));
    for (Point berry :
         {Point{-0.4f, -0.5f}, Point{0.36f, -0.66f}, Point{0.1f, -0.44f}, Point{-0.16f, -0.74f}})
        f.part([=](float x, float y) { return circle(x - berry.x, y - berry.y, 0.05f); },
               Color{0.93f, 0.25f, 0.3f, 1}, 0.012f);
    const Color ember{1, 0.78f, 0.25f, 1};
    for (float side : {-1.0f, 1.0f}) {
        // A dark hollow first, so that the glare stands out against the bark.
        f.plain([=](float x, float y) { return ellipse(x - side * 0.19f, y + 0.03f, 0.15f, 0.13f); }, kInk);
        f.glare(side * 0.19f, -0.02f, 0.1f, side, ember);
    }
    f.plain(
        [](float x, float y) {
            return polygon(x, y, {{-0.04f, 0.06f}, {0.05f, 0.04f}, {0.08f, 0.2f}, {-0.07f, 0.2f}}) - 0.02f;
        },
        darker(bark, 0.35f));
    f.grin(0.32f, 0.27f, 0.18f, 6);
}

// Armour that still stands guard, with nobody in it.
void paintGuard(const Figure& f, const Style& s) {
    f.shadow(0.55f);
    // The steel takes a little under half of its tint from the skin colour, so guards of different
    // elements still look like metal.
    const Color steel = mix(f.skin, Color{0.62f, 0.66f, 0.74f, 1}, 0.55f), dark = darker(steel, 0.38f),
                brass{0.9f, 0.7f, 0.32f, 1};
    // Lance
    f.part([](float x, float y) { return box(x - 0.76f, y - 0.18f, 0.035f, 0.74f, 0.02f); },
           Color{0.5f, 0.33f, 0.22f, 1}, 0.012f);
    f.part(
        [](float x, float y) {
            // The blade's lower corner at -0.48 reaches past the top of the shaft at -0.56, which
            // leaves no gap between them.
            return polygon(x, y, {{0.76f, -0.97f}, {0.9f, -0.6f}, {0.76f, -0.48f}, {0.62f, -0.6f}});
        },
        lighter(steel, 0.3f), 0.02f);
    f.part(mirrored([](float x, float y) {
               return std::min(box(x - 0.22f, y - 0.7f, 0.13f, 0.2f, 0.05f),
                               ellipse(x - 0.25f, y - 0.88f, 0.2f, 0.08f));
           }),
           dark);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{-0.46f, -0.16f}, {0.46f, -0.16f}, {0.3f, 0.62f}, {-0.3f, 0.62f}}) - 0.05f;
        },
        steel, 0.045f);
    f.part([](float x, float y) { return box(x, y - 0.5f, 0.36f, 0.06f, 0.03f); }, brass, 0.015f);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{-0.12f, 0.56f}, {0.12f, 0.56f}, {0, 0.8f}}) - 0.02f;
        },
        f.accent, 0.015f);
    for (float at : {0.02f, 0.17f, 0.32f})
        f.plain(
            [=](float x, float y) {
                return line(x, y, {-0.2f, at}, {0.2f, at}, 0.012f);
            },
            darker(steel, 0.5f));
    // This hand ends at x = 0.76, on the shaft of the lance; move one and the other has to follow.
    // There is no left arm, as the shield is painted over that side.
    f.part(Limb({0.5f, 0.0f}, {0.66f, 0.2f}, {0.76f, 0.24f}, {0.76f, 0.26f}, 0.11f, 0.1f), dark, 0.02f);
    f.part(mirrored([](float x, float y) {
               return std::max(ellipse(x - 0.5f, y + 0.1f, 0.27f, 0.24f), y - 0.04f);
           }),
           steel);
    for (float side : {-1.0f, 1.0f})
        f.part(
            [=](float x, float y) {
                return polygon(x * side, y, {{0.46f, -0.3f}, {0.62f, -0.56f}, {0.64f, -0.26f}}) - 0.01f;
            },
            brass, 0.015f);
    // Helmet: a plume, and eyes in the dark
    f.part(Limb({0, -0.76f}, {0.1f, -1.02f}, {0.38f, -1.0f}, {0.5f, -0.7f}, 0.1f, 0.03f), f.accent, 0.03f);
    f.part(
        [](float x, float y) {
            // A dome cut off at y = -0.2 and joined to a flat band for the jaw. The plume above is
            // painted earlier so that its root vanishes beneath the dome.
            return std::min(std::max(ellipse(x, y + 0.42f, 0.34f, 0.42f), y + 0.2f),
                            box(x, y + 0.2f, 0.31f, 0.1f, 0.05f));
        },
        steel, 0.04f);
    f.plain([](float x, float y) { return box(x, y + 0.4f, 0.27f, 0.1f, 0.05f); }, kInk);
    for (float side : {-1.0f, 1.0f})
        f.shine(
            [=](float x, float y) {
                return polygon(x * side, y, {{0.06f, -0.36f}, {0.2f, -0.45f}, {0.19f, -0.34f}}) - 0.012f;
            },
            f.glow, 0.05f);
    // The nose bar crosses the dark slit after the eyes. It reaches 0.035 to each side and the
    // eyes begin near 0.05, so it does not cover them.
    f.part([](float x, float y) { return box(x, y + 0.48f, 0.035f, 0.36f, 0.02f); }, brass, 0.012f);
    for (float at : {-0.2f, -0.1f, 0.1f, 0.2f})
        f.plain([=](float x, float y) { return box(x - at, y + 0.18f, 0.016f, 0.05f, 0.01f); }, kInk);
    // Shield with the element
    auto shield = [](float x, float y) {
        return std::max(polygon(x, y,
                                {{-0.94f, 0.02f},
                                 {-0.62f, -0.06f},
                                 {-0.3f, 0.02f},
                                 {-0.32f, 0.46f},
                                 {-0.62f, 0.8f},
                                 {-0.92f, 0.46f}}),
                        -9.0f) -
               0.03f;
    };
    f.part(shield, brass);
    // Adding 0.07 draws the same outline inwards, which leaves a brass rim of that width around
    // the coloured field.
    f.part([&](float x, float y) { return shield(x, y) + 0.07f; }, f.skin, 0.03f);
    if (s.symbol)
        f.plain([&](float x, float y) { return s.symbol((x + 0.62f) / 0.17f, (y - 0.33f) / 0.17f) * 0.17f; },
                lighter(f.skin, 0.75f));
}

// Clockwork with one eye.
void paintClockwork(const Figure& f, const Style& s) {
    f.shadow(0.55f);
    const Color brass{0.88f, 0.66f, 0.3f, 1}, steel{0.55f, 0.6f, 0.7f, 1};
    // Builds a gear with a hole. The clamped cosine gives teeth with flat tops and steep flanks
    // that move the edge by a tenth of the radius: for 0.3 it runs between 0.27 and 0.33, with a
    // hole of 0.09. `teeth` is a whole number so that the wave closes where the angle jumps from
    // pi to -pi. `turn` shifts the teeth around.
    auto gear = [](float cx, float cy, float radius, int teeth, float turn) {
        return [=](float x, float y) {
            const float dx = x - cx, dy = y - cy, d = length(dx, dy);
            const float wave = std::cos(std::atan2(dy, dx) * static_cast<float>(teeth) + turn);
            return std::max((d - radius - std::min(0.5f, std::max(-0.5f, wave * 2)) * radius * 0.2f) * 0.8f,
                            radius * 0.3f - d);
        };
    };
    f.part(gear(0.52f, -0.5f, 0.3f, 9, 0), steel, 0.02f);
    f.part(gear(-0.56f, -0.36f, 0.24f, 8, 1), brass, 0.02f);
    for (float side : {-1.0f, 1.0f}) {
        f.part(Limb({side * 0.4f, 0.4f}, {side * 0.86f, 0.24f}, {side * 0.84f, 0.5f}, {side * 0.76f, 0.86f},
                    0.06f, 0.045f),
               steel, 0.015f);
        f.part(Limb({side * 0.24f, 0.55f}, {side * 0.46f, 0.6f}, {side * 0.4f, 0.7f}, {side * 0.34f, 0.88f},
                    0.06f, 0.045f),
               steel, 0.015f);
        // These are the ends of the arm and the leg above. The cut 0.03 below each point gives the
        // foot a flat sole.
        for (Point foot : {Point{0.76f, 0.88f}, Point{0.34f, 0.89f}})
            f.part(
                [=](float x, float y) {
                    return std::max(ellipse(x - side * foot.x, y - foot.y - 0.02f, 0.13f, 0.11f),
                                    y - foot.y - 0.03f);
                },
                brass, 0.015f);
    }
    f.part([](float x, float y) { return line(x, y, {0, -0.5f}, {0, -0.76f}, 0.03f); }, steel, 0.01f);
    auto bulb = [](float x, float y) { return circle(x, y + 0.82f, 0.1f); };
    f.shine(bulb, f.glow, 0.08f);
    f.part([](float x, float y) { return circle(x, y - 0.08f, 0.56f); }, f.skin, 0.05f);
    f.part(
        [](float x, float y) {
            // A ring between the radii 0.43 and 0.57, of which only the strip from y = 0.305 to
            // 0.415 is kept. What remains is two short clasps, one on each side of the body.
            return std::max(std::fabs(circle(x, y - 0.08f, 0.5f)) - 0.07f, std::fabs(y - 0.36f) - 0.055f);
        },
        brass, 0.012f);
    // Rivets on a circle of radius 0.47 around the body's centre. Negative angles lie in the upper
    // half since y grows downwards: -2.6 lands near (-0.40, -0.16).
    for (float angle : {-2.6f, -2.0f, -1.1f, -0.5f})
        f.part(
            [=](float x, float y) {
                return circle(x - std::cos(angle) * 0.47f, y - 0.08f - std::sin(angle) * 0.47f, 0.03f);
            },
            brass, 0.008f);
    // The eye is a stack of discs, each smaller than the one before: socket, dark ring, glow,
    // pupil and a glint. Any other order would bury the inner ones.
    f.part([](float x, float y) { return circle(x, y + 0.02f, 0.31f); }, steel, 0.025f);
    f.plain([](float x, float y) { return circle(x, y + 0.02f, 0.24f); }, kInk);
    f.shine([](float x, float y) { return circle(x, y + 0.02f, 0.15f); }, f.glow, 0.09f);
    f.plain([](float x, float y) { return circle(x, y + 0.02f, 0.065f); }, kInk);
    f.plain([](float x, float y) { return ellipse(x + 0.08f, y + 0.1f, 0.045f, 0.03f); }, kWhite);
    // An eyelid that frowns
    f.part(
        [](float x, float y) {
            // The socket's own circle, cut by a bent line, so the lid fits it exactly. The lid's
            // edge is at y = -0.13 in the middle and at -0.06 where x is 0.25.
            return std::max(circle(x, y + 0.02f, 0.31f), (y + 0.13f + std::fabs(x) * -0.28f) * 0.95f);
        },
        darker(f.skin, 0.15f), 0.02f);
    auto grill = [](float x, float y) { return box(x, y - 0.48f, 0.2f, 0.055f, 0.03f); };
    f.plain(grill, kInk);
    f.plain(
        [&](float x, float y) {
            // The mouth drawn inwards by 0.015, minus a strip of 0.024 at each multiple of 0.08,
            // leaves bars 0.056 wide. std::remainder measures to the nearest multiple, so it works
            // alike on both sides of x = 0.
            return std::max(grill(x, y) + 0.015f, 0.012f - std::fabs(std::remainder(x, 0.08f)));
        },
        s.hasColor ? f.glow : kBone);
}

struct Species {
    const char* name;
    void (*paint)(const Figure&, const Style&);
    float share;  // of the picture's height
};

// The order counts: a picture that names no species picks its row by seed, so inserting, removing
// or moving a row changes such pictures.
constexpr Species kSpecies[] = {
    {"imp", paintImp, 0.97f},     {"hound", paintHound, 0.97f},         {"treant", paintTreant, 0.9f},
    {"guard", paintGuard, 0.97f}, {"clockwork", paintClockwork, 0.97f}, {"leviathan", paintLeviathan, 0.94f},
};

}  // namespace

// The seed supplies the default name, for instance 8 % 6 = 2 for the treant, and a `species` word
// overrides it. A name that is not in the table paints nothing. The Figure is a temporary that
// lives until the painter returns, so painters must not keep a reference to it.
void paintMonster(Canvas& c, const Style& s) {
    constexpr unsigned kCount = std::size(kSpecies);
    const std::string name = s.word("species", kSpecies[s.seed % kCount].name);
    for (const Species& species : kSpecies) {
        if (name == species.name) return species.paint(Figure(c, s, species.share), s);
    }
}

}  // namespace pictures

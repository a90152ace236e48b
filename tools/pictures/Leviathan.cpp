/*
 * Paints one sea monster from back to front, each call laying a shape over those before it: fins,
 * arms, body, horns, crown, head, face and last the chest. Shapes are functions of x and y that
 * are negative inside, with y growing downwards and x = 0 as the middle. A single flag from the
 * style selects between two forms: it lifts the fins, recolours gem and eyes, widens the grin and
 * replaces the chains and seal with sparks. The order of calls is what hides the joints, so moving
 * a block changes the picture.
 */
#include "tools/pictures/Figure.h"

namespace pictures {

// Lord of the deep. With `wild=1` the seals that held it are broken.
void paintLeviathan(const Figure& f, const Style& s) {
    const bool isWild = s.number("wild", 0) > 0;
    const Color belly = lighter(mix(f.skin, kBone, 0.45f), 0.1f), gold{0.97f, 0.76f, 0.28f, 1},
                fin = f.accent;
    f.shadow(1.5f);
    // Fins like wings
    const float up = isWild ? -0.1f : 0;
    // Only the outer upper points carry `up`, so the wild form raises its tips (-0.82 becomes
    // -0.92) while the roots stay at the body.
    f.part(mirrored([=](float x, float y) {
               return polygon(x, y,
                              {{0.2f, -0.1f},
                               {0.8f, -0.6f + up},
                               {1.66f, -0.82f + up},
                               {1.46f, -0.5f + up},
                               {1.72f, -0.24f + up},
                               {1.38f, -0.16f},
                               {1.42f, 0.1f},
                               {1.0f, 0.04f},
                               {0.3f, 0.3f}}) -
                      0.015f;
           }),
           fin, 0.03f);
    // The ribs end just inside the fin's points and have to move with them; the third has no `up`
    // because its corner has none.
    for (Point tip : {Point{1.58f, -0.78f + up}, Point{1.64f, -0.24f + up}, Point{1.36f, 0.06f}})
        f.plain(mirrored([=](float x, float y) {
                    return line(x, y, {0.36f, -0.02f}, tip, 0.014f);
                }),
                darker(fin, 0.45f));
    // Arms: the hind ones first
    struct Arm {
        Point a, b, c, d;
    };
    const std::array<Arm, 3> arms{{{{0.3f, 0.4f}, {1.2f, 0.55f}, {1.6f, 0.15f}, {1.14f, 0.04f}},
                                   {{0.3f, 0.6f}, {1.3f, 1.05f}, {1.95f, 0.62f}, {1.46f, 0.4f}},
                                   {{0.16f, 0.7f}, {0.6f, 1.06f}, {1.15f, 1.0f}, {0.98f, 0.68f}}}};
    for (const Arm& arm : arms) {
        const Limb limb(arm.a, arm.b, arm.c, arm.d, 0.15f, 0.045f);
        f.part(mirrored(limb), f.skin, 0.03f);
        // Six spots at points 6, 8 and so on to 16, so a limb must have at least 17 points. Their
        // radius follows the arm's width, and half a radius of shift moves them towards its lower
        // side.
        for (std::size_t i = 6; i < 17; i += 2) {
            const Point at = limb.points[i];
            const float r = limb.width(i) * 0.42f;
            f.plain(mirrored([=](float x, float y) { return circle(x - at.x, y - at.y - r * 0.5f, r); }),
                    belly);
        }
    }
    f.part([](float x, float y) { return ellipse(x, y - 0.5f, 0.42f, 0.42f); }, f.skin, 0.05f);
    f.flat([](float x, float y) { return ellipse(x, y - 0.58f, 0.27f, 0.33f); }, belly, 0.02f);
    for (float at : {0.5f, 0.62f, 0.74f})
        f.plain(
            [=](float x, float y) {
                // The ellipse's outline becomes a thin band, and the second term keeps its lower
                // part. For at = 0.5 the centre is at 0.38, the lowest point at 0.5, and what lies
                // above 0.44 is cut away.
                return std::max(std::fabs(ellipse(x, y - at + 0.12f, 0.26f, 0.12f)) - 0.011f, at - 0.06f - y);
            },
            darker(belly, 0.3f));
    // Horns, a crown, and the head
    f.part(mirrored(Limb({0.34f, -0.42f}, {0.6f, -0.5f}, {0.74f, -0.72f}, {0.6f, -0.96f}, 0.1f, 0.015f)),
           kBone, 0.025f);
    // The crown's foot at -0.5 lies under the top of the head at -0.62, so the head has to follow
    // it.
    f.part(
        [](float x, float y) {
            return polygon(x, y,
                           {{-0.3f, -0.5f},
                            {-0.36f, -0.86f},
                            {-0.17f, -0.7f},
                            {0, -0.98f},
                            {0.17f, -0.7f},
                            {0.36f, -0.86f},
                            {0.3f, -0.5f}}) -
                   0.01f;
        },
        gold, 0.025f);
    f.part(
        [](float x, float y) {
            return std::min(ellipse(x, y + 0.22f, 0.5f, 0.4f), ellipse(x, y - 0.06f, 0.4f, 0.26f));
        },
        f.skin, 0.05f);
    f.part(mirrored([](float x, float y) {
               return polygon(
                          x, y,
                          {{0.42f, -0.2f}, {0.72f, -0.28f}, {0.6f, -0.08f}, {0.7f, 0.08f}, {0.4f, 0.06f}}) -
                      0.01f;
           }),
           fin, 0.02f);
    for (Point spot : {Point{0.34f, -0.4f}, Point{0.24f, -0.48f}, Point{0.42f, -0.3f}})
        f.plain(mirrored([=](float x, float y) { return circle(x - spot.x, y - spot.y, 0.035f); }),
                lighter(f.skin, 0.5f).withAlpha(0.8f));
    // A diamond 0.1 wide and 0.13 high to each side of its centre. The sum grows about 1.64 times
    // as fast as a true distance, which the factor 0.6 evens out.
    auto gem = [](float x, float y) { return (std::fabs(x) * 1.3f + std::fabs(y + 0.46f) - 0.13f) * 0.6f; };
    f.plain(gem, gold, 0.035f);
    f.shine(gem, isWild ? Color{1, 0.35f, 0.3f, 1} : f.glow, isWild ? 0.1f : 0.04f);
    const Color eye = isWild ? Color{1, 0.42f, 0.25f, 1} : Color{1, 0.86f, 0.3f, 1};
    for (float side : {-1.0f, 1.0f}) {
        // The halo goes under the glare, or it would veil the eye.
        if (isWild)
            f.plain([=](float x, float y) { return circle(x - side * 0.23f, y + 0.18f, 0.1f); },
                    eye.withAlpha(0.5f), 0.08f, 24);
        f.glare(side * 0.23f, -0.2f, 0.15f, side, eye);
    }
    f.plain(mirrored([](float x, float y) { return ellipse(x - 0.06f, y - 0.0f, 0.025f, 0.016f); }), kInk);
    f.grin(0.13f, 0.32f, isWild ? 0.22f : 0.17f, 9);
    if (!isWild) {  // chains with the seal
        for (float at : {-0.26f, -0.13f, 0.13f, 0.26f})
            f.part(
                [=](float x, float y) {
                    // Each link is an ellipse hollowed to a ring. Its centre is at 0.45 - 0.9 * at
                    // * at, which is 0.435 for the inner links and 0.389 for the outer, so the
                    // chain sags towards the seal.
                    return std::fabs(ellipse(x - at, y - 0.45f - at * at * -0.9f, 0.075f, 0.05f)) - 0.016f;
                },
                gold, 0.008f);
        f.part([](float x, float y) { return circle(x, y - 0.47f, 0.11f); }, gold, 0.02f);
        // The seal stays blank when the style has no symbol. Dividing the coordinates by 0.07
        // shrinks the sign, and multiplying the result by 0.07 turns it back into the figure's own
        // units.
        if (s.symbol)
            f.plain([&](float x, float y) { return s.symbol(x / 0.07f, (y - 0.47f) / 0.07f) * 0.07f; },
                    darker(gold, 0.6f));
    } else {
        Symbol bolt = findSymbol("bolt");
        for (Point at : {Point{-1.3f, -0.55f}, Point{1.36f, 0.32f}, Point{-0.86f, 0.3f}, Point{1.2f, -0.7f},
                         Point{-1.6f, 0.3f}}) {
            auto spark = [=](float x, float y) {
                return bolt((x - at.x) / 0.13f, (y - at.y) / 0.13f) * 0.13f;
            };
            f.shine(spark, Color{1, 0.88f, 0.3f, 1}, 0.06f);
        }
    }
}

}  // namespace pictures

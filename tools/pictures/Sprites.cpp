// Sprites: small and round. What grows on their heads tells the element, what they carry or are made of the
// name.
#include "tools/pictures/SmallOnes.h"

namespace pictures {
namespace {

const Color kRed{1, 0.56f, 0.28f, 1}, kBlue{0.5f, 0.8f, 1, 1}, kGreen{0.5f, 0.78f, 0.34f, 1},
    kYellow{1, 0.8f, 0.24f, 1}, kSky{0.66f, 0.9f, 1, 1}, kWool{0.93f, 0.3f, 0.3f, 1};

// Call this before the body is painted: at x = 0.26 the feet begin at y = 0.77 while the body
// still reaches to 0.80, so it covers their tops and only the lower part shows.
void paintFeet(const Figure& f, const Color& color) {
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.26f, y - 0.86f, 0.17f, 0.09f); }),
           darker(color, 0.15f), 0.015f);
}

// A plain function, so that it can be passed as it is or cut further, as paintCinder does. It
// spans -0.25 to 0.85 in y, with y growing downwards, and what sits on the head is placed against
// that upper edge.
float roundBody(float x, float y) {
    return ellipse(x, y - 0.3f, 0.62f, 0.55f);
}

// Whatever is painted before this call ends up behind the body, as flames and stalks on the head
// do; faces, hands and things carried have to follow it.
void paintBody(const Figure& f, const Color& color) {
    paintFeet(f, color);
    f.part(roundBody, color);
    f.plain([](float x, float y) { return ellipse(x, y - 0.56f, 0.38f, 0.24f); }, lighter(color, 0.4f));
}

// Comes after the thing it holds, so that the fingers close over the stick or pole instead of
// vanishing behind it.
void paintHand(const Figure& f, float x0, float y0, const Color& color) {
    f.part([=](float x, float y) { return circle(x - x0, y - y0, 0.09f); }, color, 0.015f);
}

// ---- On their heads ----

void paintFlame(const Figure& whole, float x0, float y0, float size) {
    const Figure f = whole.within(x0, y0, size);
    // The smallest of the distances joins a round foot and three tongues into one outline. The
    // foot reaches down to 0.96 in this space of its own; with size 0.46 at y = -0.46 that is
    // about -0.02, well below the top of a body, which hides it if painted later.
    auto flame = [](float x, float y) {
        return std::min({circle(x, y - 0.42f, 0.54f),
                         polygon(x, y, {{-0.5f, 0.28f}, {0.1f, -0.94f}, {0.5f, 0.28f}}),
                         polygon(x, y, {{-0.54f, 0.5f}, {-0.56f, -0.4f}, {0, 0.3f}}),
                         polygon(x, y, {{0.54f, 0.5f}, {0.62f, -0.26f}, {0, 0.3f}})});
    };
    f.part(flame, Color{1, 0.5f, 0.12f, 1}, 0.015f);
    f.plain(
        [](float x, float y) {
            // Tip at -0.4 and foot at 0.85 lie within the outer flame's -0.94 and 0.96, so an
            // orange rim remains all around.
            return std::min(circle(x, y - 0.52f, 0.33f),
                            polygon(x, y, {{-0.3f, 0.42f}, {0.06f, -0.4f}, {0.3f, 0.42f}}));
        },
        Color{1, 0.9f, 0.4f, 1});
}

void paintDrop(const Figure& whole, float x0, float y0, float size) {
    const Figure f = whole.within(x0, y0, size);
    f.part(
        [](float x, float y) {
            // The triangle's base is 0.48 to each side at y = 0.12, just where the circle is 0.484
            // wide, so the tip runs into the round without a step.
            return std::min(circle(x, y - 0.36f, 0.54f),
                            polygon(x, y, {{-0.48f, 0.12f}, {0, -0.92f}, {0.48f, 0.12f}}));
        },
        kSky, 0.015f);
    f.plain([](float x, float y) { return ellipse(x + 0.2f, y - 0.24f, 0.1f, 0.19f); }, kWhite);
}

void paintSprout(const Figure& whole, float x0, float y0, float size, const Color& color) {
    const Figure f = whole.within(x0, y0, size);
    f.part([](float x, float y) { return line(x, y, {0, 0.9f}, {0, 0.1f}, 0.09f); }, color, 0.01f);
    // Here the stalk to tip length is 1.20, half of it 0.60, so Leaf gets a radius of (0.36 +
    // 0.09) / 0.6 = 0.75 and an offset of 0.45: two such circles overlap in a lens 0.6 wide. Both
    // leaves start at y = 0.24, on the stalk, and cover its joint.
    f.part(Leaf({0, 0.24f}, {-0.86f, -0.6f}, 0.3f), color, 0.015f);
    f.part(Leaf({0, 0.24f}, {0.86f, -0.6f}, 0.3f), lighter(color, 0.15f), 0.015f);
}

void paintSpark(const Figure& whole, float x0, float y0, float size) {
    const Figure f = whole.within(x0, y0, size);
    f.part(
        [](float x, float y) {
            // The six points go once around the zigzag, so their order matters. Taking 0.03 off
            // the distance grows the shape by that much and rounds its outer corners.
            return polygon(x, y,
                           {{0.3f, -0.95f},
                            {-0.56f, 0.16f},
                            {-0.06f, 0.16f},
                            {-0.26f, 0.95f},
                            {0.58f, -0.2f},
                            {0.08f, -0.2f}}) -
                   0.03f;
        },
        Color{1, 0.93f, 0.36f, 1}, 0.015f);
}

// ---- Fire ----

void paintCinder(const Figure& f, const Style&) {
    const Color coal{0.38f, 0.3f, 0.36f, 1}, heat{1, 0.56f, 0.16f, 1};
    paintFlame(f, 0, -0.46f, 0.46f);
    paintFeet(f, coal);
    f.part(
        [](float x, float y) {
            // The larger distance keeps only what lies in both shapes. The second is a diamond
            // where |x| + |y - 0.3| stays below 0.8; the ellipse gets to about 0.83 on its
            // diagonals, so just four small facets are cut. The factor 0.7, nearly 1 / sqrt(2),
            // keeps the value close to a true distance.
            return std::max(roundBody(x, y), std::fabs(x) * 0.7f + std::fabs(y - 0.3f) * 0.7f - 0.56f);
        },
        coal);
    // Three of the lines share the end (-0.3, 0.6), which makes a crack that forks. If that point
    // moves, it has to move in all three.
    auto cracks = [](float x, float y) {
        return std::min({line(x, y, {-0.5f, 0.5f}, {-0.3f, 0.6f}, 0.025f),
                         line(x, y, {-0.3f, 0.6f}, {-0.24f, 0.78f}, 0.025f),
                         line(x, y, {-0.3f, 0.6f}, {-0.1f, 0.66f}, 0.02f),
                         line(x, y, {0.52f, 0.42f}, {0.36f, 0.6f}, 0.025f),
                         line(x, y, {0.36f, 0.6f}, {0.14f, 0.74f}, 0.025f),
                         line(x, y, {0.22f, -0.14f}, {0.3f, 0.0f}, 0.025f)});
    };
    // The same cracks twice: a see-through layer in the colour of heat, then bright lines on top,
    // which together read as a glow. The other order would dull the lines.
    f.plain(cracks, heat.withAlpha(0.6f), 0.03f, 4);
    f.plain(cracks, Color{1, 0.8f, 0.3f, 1});
    paintLook(f, 0, 0.24f, 0.56f, heat);
}

void paintTorch(const Figure& f, const Style&) {
    paintFlame(f, -0.06f, -0.44f, 0.42f);
    paintBody(f, kRed);
    paintLook(f, -0.08f, 0.24f, 0.56f, {0.9f, 0.5f, 0.1f, 1}, true);
    // This flame's foot goes down to about y = 0.03, and the bowl painted next begins at -0.06, so
    // the flame seems to rise out of it. Flame, stick, bowl and hand must stay in this order.
    paintFlame(f, 0.74f, -0.26f, 0.3f);
    f.part(
        [](float x, float y) {
            return line(x, y, {0.74f, 0.1f}, {0.64f, 0.78f}, 0.05f);
        },
        {0.6f, 0.38f, 0.22f, 1}, 0.01f);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0.58f, -0.04f}, {0.9f, -0.04f}, {0.82f, 0.16f}, {0.66f, 0.16f}}) - 0.02f;
        },
        {0.42f, 0.36f, 0.46f, 1}, 0.01f);
    paintHand(f, 0.66f, 0.46f, kRed);
}

void paintKiln(const Figure& f, const Style&) {
    const Color brick{0.84f, 0.46f, 0.32f, 1}, clay{0.98f, 0.86f, 0.72f, 1};
    // Flame, chimney and dome each hide the foot of the one before: the flame ends at -0.35 inside
    // a chimney that starts at -0.46, and the chimney ends at -0.14 behind the dome's top at
    // -0.24.
    paintFlame(f, 0, -0.66f, 0.32f);
    f.part([](float x, float y) { return box(x, y + 0.3f, 0.24f, 0.16f, 0.04f); }, brick, 0.015f);
    // The ellipse alone would reach down to 1.48; the cut at y = 0.9 gives it a flat base.
    auto dome = [](float x, float y) { return std::max(ellipse(x, y - 0.62f, 0.76f, 0.86f), y - 0.9f); };
    f.part(dome, brick);
    f.plain(
        [=](float x, float y) {
            // Rows are 0.17 high, and `up` is the distance to the nearest line between two of
            // them. Each row shifts the upright joints by 0.15, half a brick: at x = 0, row 6
            // gives 0.9, a multiple of 0.3 and so a joint, while row 7 gives 1.05, the middle of a
            // brick. Adding 0.02 to the dome keeps joints off its edge.
            const float row = std::floor((y + 1) / 0.17f), up = std::fabs(std::remainder(y + 1, 0.17f));
            const float joint = std::fabs(std::remainder(x + row * 0.15f, 0.3f));
            return std::max(std::min(up, joint) - 0.012f, dome(x, y) + 0.02f);
        },
        darker(brick, 0.25f));
    f.part([](float x, float y) { return box(x, y - 0.86f, 0.84f, 0.08f, 0.05f); }, clay, 0.01f);
    auto door = [](float x, float y) {
        return std::max(std::min(circle(x, y - 0.66f, 0.24f), box(x, y - 0.8f, 0.24f, 0.14f)), y - 0.86f);
    };
    f.part(door, {0.45f, 0.12f, 0.1f, 1}, 0.01f);
    f.plain(
        [=](float x, float y) { return std::max(door(x, y) + 0.02f, 0.66f + 0.09f * std::cos(x * 26) - y); },
        {1, 0.7f, 0.2f, 1});
    f.plain([](float x, float y) { return ellipse(x, y - 0.14f, 0.5f, 0.25f); }, clay, 0.01f);
    paintLook(f, 0, 0.1f, 0.5f, {0.9f, 0.4f, 0.1f, 1});
}

// ---- Water ----

void paintDrizzle(const Figure& f, const Style&) {
    paintFeet(f, kBlue);
    f.part(
        [](float x, float y) {
            // Only the leaning tip is rounded, by 0.04; the ellipse is left as it is and hides the
            // lower corners of the triangle.
            return std::min(ellipse(x, y - 0.34f, 0.6f, 0.52f),
                            polygon(x, y, {{-0.52f, 0.1f}, {-0.16f, -0.66f}, {0.5f, 0.08f}}) - 0.04f);
        },
        kBlue);
    f.plain([](float x, float y) { return ellipse(x, y - 0.6f, 0.36f, 0.2f); }, lighter(kBlue, 0.4f));
    paintLook(f, 0, 0.26f, 0.56f, {0.16f, 0.4f, 0.86f, 1});
    f.part(
        [](float x, float y) {
            // Two of the rounds and the flat box all end at y = -0.45, which gives the cloud its
            // level underside. The box's corner equals its half height, so its ends are round. The
            // drops below start lower than that, at about -0.34 for the first.
            return std::min({circle(x - 0.32f, y + 0.62f, 0.17f), circle(x - 0.56f, y + 0.72f, 0.22f),
                             circle(x - 0.78f, y + 0.6f, 0.15f),
                             box(x - 0.55f, y + 0.54f, 0.36f, 0.09f, 0.09f)});
        },
        kWhite);
    paintDrop(f, 0.44f, -0.24f, 0.11f);
    paintDrop(f, 0.66f, -0.16f, 0.12f);
    paintDrop(f, 0.84f, -0.28f, 0.1f);
}

void paintBrook(const Figure& f, const Style&) {
    const Color water{0.22f, 0.5f, 0.9f, 1};
    paintDrop(f, -0.08f, -0.5f, 0.4f);
    paintBody(f, {0.3f, 0.8f, 0.84f, 1});
    paintLook(f, -0.04f, 0.16f, 0.56f, {0.1f, 0.5f, 0.6f, 1}, true);
    // A paper boat on the wave
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0.5f, 0.42f}, {0.68f, 0.0f}, {0.84f, 0.42f}});
        },
        kWhite, 0.01f);
    f.part(
        [](float x, float y) {
            // The hull covers the foot of the sail, and the wave painted next covers the hull from
            // about y = 0.53 down, so the boat sits in the water. It can't be moved behind the
            // wave's call.
            return polygon(x, y, {{0.34f, 0.34f}, {0.98f, 0.34f}, {0.84f, 0.62f}, {0.48f, 0.62f}});
        },
        {1, 0.9f, 0.84f, 1}, 0.015f);
    auto wave = [](float x, float y) {
        // A box whose top is replaced by a sine that rises a little to the right. Measured
        // straight up and down, distance to a sloping edge comes out too large; at the steepest
        // slope, 0.58, it should shrink to 0.865 of that, hence the 0.85.
        return std::max(box(x, y - 0.7f, 0.95f, 0.26f, 0.2f),
                        (0.58f + 0.06f * std::sin(x * 9) - x * 0.04f - y) * 0.85f);
    };
    f.part(wave, water);
    f.plain(
        [=](float x, float y) {
            // Foam lies between the wave's own edge and a second sine without the tilt, so it gets
            // broader to the right. At x = 0 it runs from about y = 0.60 to 0.66.
            return std::max(wave(x, y) + 0.02f, (y - 0.66f - 0.06f * std::sin(x * 9)) * 0.85f);
        },
        kWhite);
    f.plain(
        [=](float x, float y) {
            return std::max(wave(x, y) + 0.05f, std::fabs(y - 0.82f - 0.03f * std::sin(x * 9 + 1)) - 0.018f);
        },
        kSky);
}

void paintSpring(const Figure& f, const Style&) {
    const Color stone{0.74f, 0.74f, 0.82f, 1};
    const Limb jet({0.02f, -0.2f}, {0.06f, -1.08f}, {0.6f, -1.04f}, {0.72f, -0.36f}, 0.13f, 0.035f);
    // The jets start at y = -0.2, below the top of the body that is painted next, so their source
    // stays hidden.
    f.part(mirrored([&](float x, float y) { return jet(x, y); }), kSky, 0.015f);
    f.part(roundBody, {0.46f, 0.72f, 0.98f, 1});
    paintLook(f, 0, 0.18f, 0.58f, {0.2f, 0.44f, 0.9f, 1});
    auto basin = [](float x, float y) {
        return polygon(x, y, {{-0.82f, 0.56f}, {0.82f, 0.56f}, {0.56f, 0.88f}, {-0.56f, 0.88f}}) - 0.04f;
    };
    f.part(basin, stone);
    // The rim begins at y = 0.475 and is wider than the body, so nothing of the body shows below
    // it and no feet are painted.
    f.part([](float x, float y) { return box(x, y - 0.56f, 0.92f, 0.085f, 0.08f); }, lighter(stone, 0.3f),
           0.015f);
    for (float x0 : {-0.62f, -0.36f, 0.66f}) {
        // The term with x0 follows the place along the rim: the drops' centres lie at y = 0.38,
        // 0.40 and 0.46, the right one deepest over the rim.
        f.part([=](float x, float y) { return circle(x - x0, y - 0.42f - x0 * 0.06f, 0.09f); },
               {0.9f, 0.98f, 1, 1}, 0.01f);
    }
}

// ---- Wood ----

void paintBramble(const Figure& f, const Style&) {
    const Color dark{0.22f, 0.5f, 0.3f, 1};
    paintSprout(f, 0, -0.62f, 0.3f, kGreen);
    paintFeet(f, dark);
    // Stretching y before measuring flattens the star: 0.86 to the sides becomes 0.86 / 1.2 = 0.72
    // up and down. The lighter ellipse painted next covers the middle and leaves the spikes as a
    // dark fringe.
    f.part([](float x, float y) { return star(x, (y - 0.26f) * 1.2f, 13, 0.86f, 0.62f); }, dark);
    f.part([](float x, float y) { return ellipse(x, y - 0.3f, 0.56f, 0.5f); }, {0.36f, 0.66f, 0.36f, 1},
           0.02f);
    for (float x0 : {-0.12f, 0.12f, 0.0f}) {
        // The middle berry hangs lower, at y = -0.12 instead of -0.24, and comes last in the list
        // so that it overlaps the other two. The test for zero is exact because x0 is taken
        // straight from that list.
        f.part([=](float x, float y) { return circle(x - x0, y + (x0 == 0 ? 0.12f : 0.24f), 0.1f); },
               {0.82f, 0.2f, 0.42f, 1}, 0.015f);
    }
    paintLook(f, 0, 0.3f, 0.52f, {0.7f, 0.2f, 0.4f, 1});
}

void paintRoot(const Figure& f, const Style&) {
    const Color bark{0.76f, 0.54f, 0.34f, 1};
    paintSprout(f, 0, -0.54f, 0.44f, kGreen);
    for (float reach : {0.84f, 0.56f, 0.2f}) {
        // One number shapes a whole root: a reach of 0.84 goes from x = 0.34 to (0.91, 0.80), one
        // of 0.2 from 0.08 to (0.22, 0.89). Long ones spread, short ones go down, and the inner
        // ones are painted over the outer. The trunk then covers where they start.
        const Limb root({reach * 0.4f, 0.5f}, {reach * 0.7f, 0.6f}, {reach * 0.9f, 0.66f},
                        {reach * 1.08f, 0.92f - reach * 0.14f}, 0.15f, 0.03f);
        f.part(mirrored([&](float x, float y) { return root(x, y); }), darker(bark, 0.12f), 0.015f);
    }
    f.part(
        [](float x, float y) {
            return std::min(ellipse(x, y - 0.2f, 0.6f, 0.46f), ellipse(x, y - 0.42f, 0.46f, 0.4f));
        },
        bark);
    for (float y0 : {0.64f, 0.72f}) {
        f.plain(
            [=](float x, float y) {
                // Both ends depend on the height: the line at 0.64 runs from x = -0.22 to 0.16,
                // the one at 0.72 only from -0.14 to 0.08, as the trunk narrows.
                return line(x, y, {y0 - 0.86f, y0}, {0.8f - y0, y0 + 0.01f}, 0.014f);
            },
            darker(bark, 0.35f));
    }
    paintLook(f, 0, 0.22f, 0.58f, {0.3f, 0.6f, 0.2f, 1});
}

void paintClover(const Figure& f, const Style&) {
    const Color leaf{0.2f, 0.64f, 0.32f, 1};
    f.part([](float x, float y) { return line(x, y, {0, -0.1f}, {0.03f, -0.5f}, 0.04f); }, leaf, 0.01f);
    for (float turn : {0.25f, 0.75f, 1.25f, 1.75f}) {
        const float x0 = std::cos(turn * kPi), y0 = std::sin(turn * kPi);
        f.part(
            [=](float x, float y) {  // a heart: its point in the middle, two rounds outside
                // Turns the point into the leaf's own directions: u runs outwards from the
                // clover's middle at (0, -0.55), v sideways, folded so that one half describes
                // both. For the first leaf, the point (0.2, -0.35) gives u = 0.28 and v = 0. The
                // polygon goes on to v = -0.1 so that no seam shows along the fold.
                const float u = x * x0 + (y + 0.55f) * y0, v = std::fabs((y + 0.55f) * x0 - x * y0);
                return std::min(circle(u - 0.26f, v - 0.1f, 0.125f),
                                polygon(u, v, {{0, -0.1f}, {0, 0.02f}, {0.2f, 0.21f}, {0.28f, -0.1f}}));
            },
            leaf, 0.012f);
    }
    paintBody(f, {0.74f, 0.9f, 0.44f, 1});
    paintLook(f, 0, 0.24f, 0.58f, {0.2f, 0.6f, 0.3f, 1}, true);
}

// ---- Lightning ----

void paintStatic(const Figure& f, const Style&) {
    paintSpark(f, -0.1f, -0.56f, 0.38f);
    paintFeet(f, kYellow);
    f.part([](float x, float y) { return star(x + 0.06f, (y - 0.3f) * 1.1f, 21, 0.7f, 0.58f); }, kYellow,
           0.02f);
    paintLook(f, -0.1f, 0.24f, 0.56f, {0.9f, 0.5f, 0.1f, 1}, true);
    // A sock that won't let go
    auto sock = [](float x, float y) {
        // A leg and, as a thick short line, the foot. The stripes below reuse this shape, so they
        // follow if it changes.
        return std::min(box(x - 0.66f, y - 0.24f, 0.14f, 0.36f, 0.04f),
                        line(x, y, {0.68f, 0.56f}, {0.81f, 0.62f}, 0.13f));
    };
    f.part(sock, kWhite, 0.02f);
    f.plain(
        [=](float x, float y) {
            // Stripes repeat every 0.22 and are 0.11 high, as much as the white between them.
            return std::max(sock(x, y) + 0.01f, std::fabs(std::remainder(y + 0.02f, 0.22f)) - 0.055f);
        },
        kWool);
}

void paintSignal(const Figure& f, const Style&) {
    paintSpark(f, -0.2f, -0.54f, 0.38f);
    const Color skin{1, 0.9f, 0.5f, 1};
    f.part(
        [](float x, float y) {
            return line(x, y, {0.62f, 0.86f}, {0.44f, -0.84f}, 0.035f);
        },
        {0.6f, 0.4f, 0.24f, 1}, 0.01f);
    auto flag = [](float x, float y) {
        const float wind = 0.04f * std::sin(x * 9);
        return std::max(box(x - 0.7f, y + 0.5f - wind, 0.24f, 0.28f, 0.02f), -9.0f);
    };
    f.part(flag, {0.2f, 0.42f, 0.86f, 1}, 0.015f);
    f.plain(
        [=](float x, float y) {
            // Uses the same sine as the flag, so the stripe stays in its middle while both wave;
            // change the two together.
            return std::max(flag(x, y) + 0.015f, std::fabs(y + 0.5f - 0.04f * std::sin(x * 9)) - 0.09f);
        },
        kWhite);
    // Shifted left by 0.1 to leave room for the pole. Unlike in paintBody, the feet come after the
    // body and stand in front of it.
    f.part([](float x, float y) { return ellipse(x + 0.1f, y - 0.3f, 0.6f, 0.55f); }, skin);
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.24f, y - 0.87f, 0.17f, 0.08f); }),
           darker(skin, 0.2f), 0.015f);
    paintLook(f, -0.14f, 0.24f, 0.58f, {0.2f, 0.4f, 0.8f, 1});
    paintHand(f, 0.56f, 0.36f, skin);
}

void paintThunder(const Figure& f, const Style&) {
    const Color cloud{0.6f, 0.52f, 0.86f, 1}, wood{0.9f, 0.36f, 0.26f, 1};
    paintSpark(f, 0, -0.6f, 0.36f);
    f.part(
        [](float x, float y) {
            const float ax = std::fabs(x);
            // Folding x gives each side round its twin; the box fills what the rounds leave open
            // between them.
            return std::min({circle(x, y - 0.1f, 0.46f), circle(ax - 0.42f, y - 0.06f, 0.32f),
                             circle(ax - 0.5f, y - 0.42f, 0.33f), box(x, y - 0.4f, 0.5f, 0.3f)});
        },
        cloud);
    paintLook(f, 0, 0.1f, 0.58f, {0.95f, 0.7f, 0.1f, 1}, true);
    auto drum = [](float x, float y) {
        return std::min(box(x, y - 0.72f, 0.5f, 0.16f),
                        std::min(ellipse(x, y - 0.86f, 0.5f, 0.1f), ellipse(x, y - 0.58f, 0.5f, 0.1f)));
    };
    f.part(drum, wood);
    f.plain(
        [=](float x, float y) {
            // The zigzag's centre is at y = 0.68 + 0.9 * distance to the nearest multiple of 0.25,
            // so it swings between 0.68 and 0.79. The factor 0.75 makes up for the slope of 0.9,
            // as 1 / sqrt(1 + 0.81) is 0.74. The drum's skin comes later and covers the upper
            // points.
            return std::max(
                drum(x, y) + 0.02f,
                std::fabs(y - 0.78f - std::fabs(std::remainder(x, 0.25f)) * 0.9f + 0.1f) * 0.75f - 0.018f);
        },
        {1, 0.88f, 0.4f, 1});
    f.part([](float x, float y) { return ellipse(x, y - 0.58f, 0.5f, 0.1f); }, {1, 0.95f, 0.86f, 1}, 0.01f);
    for (float side : {-1.0f, 1.0f}) {
        f.part(
            [=](float x, float y) {
                // Written for the right side; multiplying x by `side` mirrors it. paintHand takes
                // a place instead of a shape, so there the centre is multiplied.
                return line(x * side, y, {0.8f, 0.36f}, {0.36f, 0.54f}, 0.03f);
            },
            {0.7f, 0.46f, 0.26f, 1}, 0.01f);
        f.part([=](float x, float y) { return circle(x * side - 0.34f, y - 0.54f, 0.065f); }, kWhite, 0.01f);
        paintHand(f, side * 0.76f, 0.38f, cloud);
    }
}

// ---- Those that would rather be something else ----

void paintPebble(const Figure& f, const Style&) {
    const Color stone{0.7f, 0.62f, 0.62f, 1};
    auto body = [](float x, float y) {
        // The corners are given for a smaller stone: taking off 0.18 grows it on all sides, so
        // that it reaches from y = -0.48 to 0.84.
        return polygon(x, y,
                       {{-0.5f, -0.1f},
                        {-0.08f, -0.3f},
                        {0.42f, -0.18f},
                        {0.66f, 0.2f},
                        {0.6f, 0.64f},
                        {-0.56f, 0.66f},
                        {-0.7f, 0.3f}}) -
               0.18f;
    };
    f.part(body, stone);
    f.plain(
        [=](float x, float y) {
            return std::max(body(x, y) + 0.03f, std::min({circle(x - 0.56f, y - 0.02f, 0.05f),
                                                          circle(x - 0.68f, y - 0.16f, 0.035f),
                                                          circle(x + 0.6f, y - 0.62f, 0.05f)}));
        },
        darker(stone, 0.25f));
    f.plain(
        [=](float x, float y) {
            // Colours what lies above a wavy line that starts at y = -0.22 in the middle and sinks
            // to the right.
            return std::max(body(x, y) + 0.015f, y + 0.22f + 0.06f * std::sin(x * 11) - x * 0.2f);
        },
        {0.9f, 0.42f, 0.3f, 1});
    paintLook(f, -0.02f, 0.26f, 0.58f, {0.5f, 0.4f, 0.4f, 1});
    // Half asleep
    f.flat(mirrored([](float x, float y) {
               // Lids in the colour of the stone, cut off at y = 0.22. They have to follow
               // paintLook, since they cover the upper part of the eyes.
               return std::max(ellipse(x - 0.23f, y - 0.26f, 0.15f, 0.19f), y - 0.22f);
           }),
           stone, 0.005f);
}

void paintPuddle(const Figure& f, const Style&) {
    const Color water{0.56f, 0.86f, 1, 1};
    auto body = [](float x, float y) {
        return std::min({ellipse(x, y - 0.7f, 0.94f, 0.2f), ellipse(x, y - 0.44f, 0.56f, 0.4f),
                         ellipse(x + 0.5f, y - 0.78f, 0.36f, 0.13f)});
    };
    f.part(body, water);
    f.plain(
        [](float x, float y) {
            // The absolute value turns the ellipse into a thin ring, and the cut at its centre,
            // 0.72, leaves the front half as a ripple.
            return std::max(std::fabs(ellipse(x, y - 0.72f, 0.78f, 0.13f)) - 0.014f, 0.72f - y);
        },
        kWhite);
    paintDrop(f, 0.5f, -0.2f, 0.16f);
    paintDrop(f, -0.56f, -0.06f, 0.11f);
    paintLook(f, 0, 0.38f, 0.56f, {0.2f, 0.44f, 0.9f, 1});
}

}  // namespace

SmallOne findSprite(const std::string& thing) {
    // Keys are the words for things, which often differ from the painters' names, such as "sock"
    // for paintStatic. A new painter can't be found until it has a row here; matching is exact,
    // including case.
    static const std::map<std::string, SmallOne> kAll = {
        {"cinder", paintCinder}, {"torch", paintTorch},   {"kiln", paintKiln},     {"raindrop", paintDrizzle},
        {"brook", paintBrook},   {"spring", paintSpring}, {"thorn", paintBramble}, {"root", paintRoot},
        {"clover", paintClover}, {"sock", paintStatic},   {"flag", paintSignal},   {"drum", paintThunder},
        {"pebble", paintPebble}, {"puddle", paintPuddle}};
    const auto found = kAll.find(thing);
    return found == kAll.end() ? nullptr : found->second;
}

}  // namespace pictures

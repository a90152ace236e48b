// Who else lives in the valley: mice, herons, boars, owls, a warden of tin and somebody folded from paper.
#include "tools/pictures/SmallOnes.h"

namespace pictures {
namespace {

// Shared by several animals below, so a change here recolours more than one of them.
const Color kCream{1, 0.95f, 0.86f, 1}, kWood{0.66f, 0.44f, 0.26f, 1}, kGold{0.98f, 0.78f, 0.3f, 1},
    kRed{0.9f, 0.28f, 0.24f, 1}, kLeaf{0.4f, 0.72f, 0.32f, 1};

// Feet, body and belly for the mouse and the boar. It has to run before the head is painted, as
// the head covers the top of the body, and after whatever belongs behind the animal.
void paintSitting(const Figure& f, const Color& fur) {
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.24f, y - 0.86f, 0.19f, 0.09f); }),
           darker(fur, 0.12f), 0.015f);
    f.part([](float x, float y) { return ellipse(x, y - 0.58f, 0.42f, 0.34f); }, fur);
    f.flat([](float x, float y) { return ellipse(x, y - 0.64f, 0.27f, 0.22f); }, kCream, 0.012f);
}

// Kept apart from paintSitting because the hands must lie over the thing they hold.
void paintHands(const Figure& f, const Color& fur) {
    f.part(mirrored([](float x, float y) { return circle(x - 0.34f, y - 0.54f, 0.1f); }), fur, 0.015f);
}

// The young one turns a pepper mill, the grown one lives on the peppers.
void paintMouse(const Figure& f, const Style& s) {
    // The presence of the key decides and not its value, so even `grown=0` gives the grown form.
    // The heron, the boar and the reader ask in the same way.
    const bool isGrown = s.more.count("grown");
    const Color fur = isGrown ? Color{0.66f, 0.44f, 0.42f, 1} : Color{0.86f, 0.72f, 0.66f, 1},
                pink{1, 0.7f, 0.68f, 1};
    const Limb tail({-0.3f, 0.76f}, {-0.7f, 0.98f}, {-1.0f, 0.7f}, {-0.76f, 0.4f}, 0.05f, 0.03f);
    f.part(tail, pink, 0.01f);
    paintSitting(f, fur);
    // The ears go before the head, which covers their inner edge. The pink discs sit 0.01 further
    // out than the ears themselves.
    f.part(mirrored([](float x, float y) { return circle(x - 0.54f, y + 0.5f, 0.34f); }), fur);
    f.plain(mirrored([](float x, float y) { return circle(x - 0.55f, y + 0.49f, 0.22f); }), pink);
    f.part(
        [](float x, float y) {
            return std::min(ellipse(x, y + 0.08f, 0.58f, 0.44f), ellipse(x, y - 0.14f, 0.44f, 0.26f));
        },
        fur);
    f.plain([](float x, float y) { return ellipse(x, y - 0.18f, 0.26f, 0.17f); }, kCream);
    // One whisker rises and one falls: -0.04 runs from y = 0.124 to 0.04, and 0.06 from 0.164 to
    // 0.24. Both start on the cheek and end beyond it.
    for (float slope : {-0.04f, 0.06f}) {
        f.plain(mirrored([=](float x, float y) {
                    return line(x, y, {0.26f, 0.14f + slope * 0.4f}, {0.68f, 0.12f + slope * 2}, 0.01f);
                }),
                kInk.withAlpha(0.7f));
    }
    paintLook(f, 0, -0.04f, 0.54f, {0.8f, 0.3f, 0.2f, 1});
    f.part([](float x, float y) { return ellipse(x, y - 0.05f, 0.075f, 0.055f); }, pink, 0.005f);
    if (isGrown) {
        // Lies across the top of the head, thick end to the right, where the stalk is set on
        // afterwards.
        const Limb pepper({0.3f, -0.5f}, {0.1f, -0.78f}, {-0.2f, -0.7f}, {-0.42f, -0.9f}, 0.14f, 0.03f);
        f.part(pepper, kRed, 0.02f);
        f.part(
            [](float x, float y) {
                return line(x, y, {0.36f, -0.5f}, {0.5f, -0.66f}, 0.05f);
            },
            kLeaf, 0.01f);
    } else {
        f.part(
            [](float x, float y) {
                // The mill's body and neck are one shape; its dome is the upper half of a circle,
                // cut at y = 0.5. The crank starts at the dome's top, so these pieces move
                // together.
                return std::min(box(x, y - 0.74f, 0.16f, 0.14f, 0.04f),
                                box(x, y - 0.58f, 0.11f, 0.1f, 0.03f));
            },
            kWood, 0.015f);
        f.part([](float x, float y) { return std::max(circle(x, y - 0.5f, 0.13f), y - 0.5f); }, kGold, 0.01f);
        f.part([](float x, float y) { return line(x, y, {0, 0.38f}, {0.2f, 0.36f}, 0.025f); }, kGold, 0.005f);
    }
    // Last in both forms: for the young mouse the hands close over the sides of the mill.
    paintHands(f, fur);
}

// Waits between reeds, or in the mist.
void paintHeron(const Figure& f, const Style& s) {
    const bool isGrown = s.more.count("grown");
    const Color down = isGrown ? Color{0.9f, 0.93f, 1, 1} : Color{0.62f, 0.78f, 0.92f, 1},
                wing = isGrown ? Color{0.66f, 0.7f, 0.9f, 1} : Color{0.3f, 0.46f, 0.72f, 1};
    // Reeds stand behind the bird and belong to the young one; for the grown heron the loop ends
    // on its first round.
    for (float x0 : {-0.74f, 0.8f, 0.62f}) {
        // Comparing floats exactly works here because x0 holds the very same literal. This reed is
        // the short one, with its head at y = 0.1 instead of -0.3.
        const float top = x0 == 0.62f ? 0.1f : -0.3f;
        if (isGrown) break;
        f.part(
            [=](float x, float y) {
                // The foot is drawn 6 percent towards the middle, from 0.8 to 0.752, so the reeds
                // lean outwards at the top.
                return line(x, y, {x0, top}, {x0 * 0.94f, 0.9f}, 0.02f);
            },
            kLeaf, 0.005f);
        f.part(
            [=](float x, float y) {
                return line(x, y, {x0, top - 0.12f}, {x0, top + 0.12f}, 0.07f);
            },
            kWood, 0.015f);
    }
    f.part(
        [](float x, float y) {
            // The legs start at y = 0.6, inside the body that is painted next, so no gap shows at
            // the hips.
            return std::min(line(x, y, {-0.12f, 0.6f}, {-0.12f, 0.9f}, 0.03f),
                            line(x, y, {0.12f, 0.6f}, {0.12f, 0.9f}, 0.03f));
        },
        kGold, 0.005f);
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.16f, y - 0.9f, 0.11f, 0.04f); }), kGold,
           0.005f);
    f.part(
        [](float x, float y) {
            return std::min(ellipse(x, y - 0.48f, 0.42f, 0.27f), box(x, y - 0.1f, 0.14f, 0.34f, 0.1f));
        },
        down);
    f.part(Leaf({0.2f, 0.22f}, {0.56f, 0.76f}, 0.17f), wing, 0.02f);
    f.part(Leaf({-0.2f, 0.22f}, {-0.56f, 0.76f}, 0.17f), wing, 0.02f);
    // Two crest feathers from one root at y = -0.66. That point is inside the head, which follows
    // and hides it.
    for (float lift : {0.0f, 0.16f}) f.part(Leaf({0.1f, -0.66f}, {0.78f, -0.84f + lift}, 0.07f), wing, 0.01f);
    f.part([](float x, float y) { return ellipse(x, y + 0.44f, 0.48f, 0.4f); }, down);
    f.flat(
        [](float x, float y) {
            // A cap over the top of the head, 0.02 inside its outline. Its lower edge runs from y
            // = -0.64 in the middle to -0.52 where |x| is 0.4.
            return std::max(ellipse(x, y + 0.44f, 0.46f, 0.38f), y + 0.64f - std::fabs(x) * 0.3f);
        },
        wing, 0.01f);
    paintLook(f, 0, -0.42f, 0.48f, {0.95f, 0.7f, 0.16f, 1});
    f.part(
        [](float x, float y) {
            // The beak narrows downwards from 0.18 to 0.04 wide and is painted after the eyes,
            // since it starts between them.
            return polygon(x, y, {{-0.09f, -0.34f}, {0.09f, -0.34f}, {0.02f, 0.22f}, {-0.02f, 0.22f}}) -
                   0.02f;
        },
        {1, 0.68f, 0.24f, 1}, 0.015f);
    if (isGrown) {
        // Banks of mist for the grown one, painted last so that they hide its legs. Three circles
        // and a flat bar are joined into one cloud; the right one is centred at y = 0.756, the
        // left at 0.678.
        for (float x0 : {0.26f, -0.3f}) {
            const float y0 = 0.72f + x0 * 0.14f;
            f.part(
                [=](float x, float y) {
                    const float u = x - x0, v = y - y0;
                    return std::min({circle(u, v + 0.06f, 0.2f), circle(u - 0.26f, v - 0.01f, 0.14f),
                                     circle(u + 0.26f, v, 0.15f), box(u, v - 0.08f, 0.46f, 0.07f, 0.07f)});
                },
                {0.94f, 0.97f, 1, 1}, 0.015f);
        }
    }
}

// A hedge grows on its back; the grown one's bears apples.
void paintBoar(const Figure& f, const Style& s) {
    const bool isGrown = s.more.count("grown");
    const Color fur = isGrown ? Color{0.56f, 0.36f, 0.28f, 1} : Color{0.78f, 0.54f, 0.36f, 1},
                snout{1, 0.72f, 0.62f, 1};
    // The hedge is a star with 17 points behind the whole animal. Its inner radius of 0.7 is wider
    // than the head at 0.64, so green shows all round.
    f.part([](float x, float y) { return star(x, y + 0.04f, 17, 0.86f, 0.7f); },
           isGrown ? darker(kLeaf, 0.3f) : kLeaf, 0.02f);
    paintSitting(f, fur);
    f.part(mirrored([](float x, float y) {
               return polygon(x, y, {{0.24f, -0.4f}, {0.66f, -0.7f}, {0.62f, -0.14f}}) - 0.04f;
           }),
           fur, 0.02f);
    f.part([](float x, float y) { return ellipse(x, y - 0.02f, 0.64f, 0.5f); }, fur);
    paintLook(f, 0, -0.06f, 0.6f, {0.3f, 0.6f, 0.24f, 1});
    // The tip is at 0.3 - tusk, so a longer tusk reaches higher: y = 0.04 for the grown boar and
    // 0.16 for the young one.
    const float tusk = isGrown ? 0.26f : 0.14f;
    f.part(mirrored([=](float x, float y) {
               return polygon(x, y, {{0.18f, 0.34f}, {0.34f, 0.34f}, {0.36f, 0.3f - tusk}}) - 0.015f;
           }),
           kBone, 0.01f);
    // Painted after the tusks, so that it covers their inner corners and they seem to grow from
    // behind it.
    f.part([](float x, float y) { return ellipse(x, y - 0.24f, 0.26f, 0.19f); }, snout, 0.02f);
    f.plain(mirrored([](float x, float y) { return ellipse(x - 0.09f, y - 0.23f, 0.04f, 0.065f); }), kInk);
    // The young boar is complete here; what follows is the apples.
    if (!isGrown) return;
    for (float x0 : {-0.5f, 0.5f, 0.0f}) {
        // The middle apple sits slightly higher. Zero is exact in a float, so the comparison is
        // reliable.
        const float y0 = x0 == 0 ? -0.62f : -0.58f;
        f.part(
            [=](float x, float y) {
                // Two circles 0.1 apart make one apple with a dent at the top and bottom; the leaf
                // then starts just above its centre.
                return std::min(circle(x - x0 - 0.05f, y - y0, 0.13f), circle(x - x0 + 0.05f, y - y0, 0.13f));
            },
            kRed, 0.02f);
        f.part(Leaf({x0, y0 - 0.1f}, {x0 + 0.2f, y0 - 0.24f}, 0.05f), lighter(kLeaf, 0.2f), 0.005f);
    }
}

// Reads by lightning; the grown one makes it.
void paintReader(const Figure& f, const Style& s) {
    const bool isGrown = s.more.count("grown");
    const Color plumage = isGrown ? Color{0.36f, 0.36f, 0.62f, 1} : Color{0.66f, 0.56f, 0.74f, 1},
                pale{0.95f, 0.93f, 1, 1}, beak{1, 0.68f, 0.2f, 1};
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.2f, y - 0.88f, 0.14f, 0.07f); }), beak,
           0.01f);
    // Wings and ear tufts come before the body, so that their roots disappear under it. The left
    // ones repeat the right ones with x negated, so change them in pairs.
    f.part(Leaf({0.3f, 0.1f}, {0.78f, 0.72f}, 0.2f), darker(plumage, 0.2f), 0.02f);
    f.part(Leaf({-0.3f, 0.1f}, {-0.78f, 0.72f}, 0.2f), darker(plumage, 0.2f), 0.02f);
    f.part(Leaf({0.14f, -0.3f}, {0.74f, -0.86f}, 0.15f), plumage, 0.02f);
    f.part(Leaf({-0.14f, -0.3f}, {-0.74f, -0.86f}, 0.15f), plumage, 0.02f);
    f.part(
        [](float x, float y) {
            return std::min(ellipse(x, y + 0.12f, 0.64f, 0.5f), ellipse(x, y - 0.36f, 0.52f, 0.5f));
        },
        plumage);
    f.plain(
        [](float x, float y) {
            // Taking |x| turns one circle into two, centred 0.25 to each side. With a radius of
            // 0.3 they overlap in the middle, and the ellipse fills the notch beneath them for the
            // beak.
            return std::min(circle(std::fabs(x) - 0.25f, y + 0.12f, 0.3f),
                            ellipse(x, y - 0.08f, 0.24f, 0.2f));
        },
        pale);
    paintLook(f, 0, -0.12f, 0.62f, {1, 0.76f, 0.14f, 1});
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{-0.07f, 0.0f}, {0.07f, 0.0f}, {0, 0.14f}}) - 0.025f;
        },
        beak, 0.01f);
    // The grown one holds a bolt in place of the book and leaves early, so the lines after this
    // block belong to the young one.
    if (isGrown) {
        f.part(
            [](float x, float y) {
                return polygon(x, y,
                               {{0.08f, 0.28f},
                                {-0.2f, 0.6f},
                                {-0.03f, 0.6f},
                                {-0.09f, 0.86f},
                                {0.21f, 0.5f},
                                {0.03f, 0.5f}}) -
                       0.01f;
            },
            {1, 0.92f, 0.36f, 1}, 0.01f);
        return;
    }
    f.part(
        [](float x, float y) {
            // An open book from one half, folded along x = 0. The points run on to -0.1 so that
            // the halves meet at the spine without a gap. The outer corners lie higher than the
            // spine, which makes the pages rise.
            return polygon(std::fabs(x), y, {{-0.1f, 0.48f}, {0.5f, 0.38f}, {0.5f, 0.76f}, {-0.1f, 0.86f}}) -
                   0.02f;
        },
        kRed, 0.015f);
    f.part(
        [](float x, float y) {
            // Ends at 0.44 where the cover ends at 0.5, which leaves a red border.
            return polygon(std::fabs(x), y, {{-0.1f, 0.44f}, {0.44f, 0.34f}, {0.44f, 0.7f}, {-0.1f, 0.8f}});
        },
        kCream, 0.01f);
    f.plain(
        [](float x, float y) {
            // The spine, joined with rows of writing every 0.1, each 0.024 thick. The 0.18 * |x|
            // tilts the rows to match the slope of the page's upper edge, and the last two limits
            // keep them between 0.08 and 0.38 from the spine and from y = 0.43 to 0.71.
            return std::min(
                box(x, y - 0.62f, 0.012f, 0.18f),
                std::max(std::fabs(std::remainder(y + std::fabs(x) * 0.18f, 0.1f)) - 0.012f,
                         std::max(std::fabs(std::fabs(x) - 0.23f) - 0.15f, std::fabs(y - 0.57f) - 0.14f)));
        },
        {0.6f, 0.52f, 0.5f, 1});
}

// Wound up with the key on its head
void paintWarden(const Figure& f, const Style&) {
    // The warden takes nothing from its style: it has one form and fixed colours.
    const Color tin{0.62f, 0.76f, 0.8f, 1}, dark{0.36f, 0.48f, 0.58f, 1};
    f.part(mirrored([](float x, float y) {
               return std::fabs(ellipse(x - 0.17f, y + 0.8f, 0.13f, 0.11f)) - 0.035f;
           }),
           kGold, 0.01f);
    // The key's stem reaches down to y = -0.5, while the head begins at -0.54 and is painted
    // later, so the key looks stuck into it.
    f.part([](float x, float y) { return box(x, y + 0.64f, 0.05f, 0.14f); }, kGold, 0.01f);
    f.part(mirrored([](float x, float y) { return box(x - 0.22f, y - 0.84f, 0.16f, 0.1f, 0.05f); }), dark,
           0.015f);
    f.part(mirrored([](float x, float y) {
               return line(x, y, {0.4f, 0.4f}, {0.7f, 0.56f}, 0.08f);
           }),
           dark, 0.015f);
    f.part([](float x, float y) { return box(x, y - 0.52f, 0.42f, 0.3f, 0.1f); }, tin);
    f.part([](float x, float y) { return star(x + 0.14f, y - 0.54f, 5, 0.17f, 0.08f); }, kGold, 0.01f);
    f.plain(
        [](float x, float y) {
            // Bars 0.036 thick repeat every 0.08 down the chest, and the box limits them to a
            // small grating beside the star.
            return std::max(box(x - 0.2f, y - 0.54f, 0.1f, 0.13f),
                            std::fabs(std::remainder(y, 0.08f)) - 0.018f);
        },
        dark);
    f.part(mirrored([](float x, float y) { return box(x - 0.66f, y + 0.14f, 0.08f, 0.15f, 0.04f); }), kGold,
           0.015f);
    // The head covers the inner halves of the gold knobs, so it has to follow them; the face plate
    // and the rivets then lie on it.
    f.part([](float x, float y) { return box(x, y + 0.14f, 0.62f, 0.4f, 0.2f); }, tin);
    f.part([](float x, float y) { return box(x, y + 0.1f, 0.5f, 0.27f, 0.14f); }, {0.94f, 0.98f, 1, 1},
           0.01f);
    for (float x0 : {-0.44f, 0.44f})
        f.plain([=](float x, float y) { return circle(x - x0, y + 0.44f, 0.03f); }, dark);
    paintLook(f, 0, -0.14f, 0.54f, {0.2f, 0.66f, 0.7f, 1});
    // A lantern's pole, for it still makes its rounds
    f.part([](float x, float y) { return line(x, y, {0.78f, 0.1f}, {0.78f, 0.9f}, 0.03f); }, kWood, 0.005f);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0.66f, 0.14f}, {0.78f, -0.2f}, {0.9f, 0.14f}}) - 0.02f;
        },
        {0.8f, 0.84f, 0.92f, 1}, 0.015f);
    // The hand comes after the pole at x = 0.78 and so closes around it. It also meets the end of
    // the arm at (0.7, 0.56).
    f.part([](float x, float y) { return circle(x - 0.76f, y - 0.56f, 0.1f); }, tin, 0.015f);
}

// Folded from one sheet
void paintTwin(const Figure& f, const Style&) {
    // Three flat tones do the work of light here. The polygons are used without the usual
    // widening, so their corners stay sharp like creased paper.
    const Color paper{0.98f, 0.96f, 0.94f, 1}, fold{0.84f, 0.82f, 0.9f, 1}, print{0.94f, 0.44f, 0.4f, 1};
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0.2f, 0.86f}, {0.94f, 0.7f}, {0.78f, 0.1f}, {0.4f, 0.5f}});
        },
        print, 0.01f);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0, 0.1f}, {0.5f, 0.88f}, {-0.5f, 0.88f}});
        },
        paper, 0.01f);
    // Shades the right half of the body as if folded down the middle. Its corners stay 0.01 inside
    // those of the body, so the shade does not spill over the edge.
    f.plain([](float x, float y) { return polygon(x, y, {{0, 0.1f}, {0.49f, 0.87f}, {0, 0.87f}}); }, fold);
    f.plain(
        [](float x, float y) {
            return polygon(x, y, {{-0.18f, 0.87f}, {0, 0.56f}, {0.18f, 0.87f}});
        },
        print);
    f.part(mirrored([](float x, float y) {
               return polygon(x, y, {{0.08f, -0.44f}, {0.66f, -0.92f}, {0.8f, -0.12f}});
           }),
           print, 0.01f);
    f.part(
        [](float x, float y) {
            // Covers the inner corners of the ears, which is why they are painted first.
            return polygon(x, y,
                           {{-0.8f, -0.14f}, {-0.3f, -0.46f}, {0.3f, -0.46f}, {0.8f, -0.14f}, {0, 0.46f}});
        },
        paper, 0.01f);
    f.plain(
        [](float x, float y) {
            // The same fold on the head, partly transparent so that the paper shows through. It
            // follows the head's right half and has to change with it.
            return polygon(x, y, {{0, -0.45f}, {0.3f, -0.45f}, {0.78f, -0.14f}, {0, 0.44f}});
        },
        fold.withAlpha(0.6f));
    f.plain(
        [](float x, float y) {
            return polygon(x, y, {{-0.16f, 0.32f}, {0.16f, 0.32f}, {0, 0.44f}});
        },
        kInk);
    paintLook(f, 0, -0.1f, 0.54f, {0.86f, 0.3f, 0.3f, 1});
}

}  // namespace

// Finds the painter for a species. An unknown name gives an empty result and not a fallback, so
// the caller has to test it before calling. The table is built on the first call and kept; the
// name in a picture list may differ from the function's, as with `paper`.
SmallOne findNeighbour(const std::string& species) {
    static const std::map<std::string, SmallOne> kAll = {{"mouse", paintMouse},   {"heron", paintHeron},
                                                         {"boar", paintBoar},     {"reader", paintReader},
                                                         {"warden", paintWarden}, {"paper", paintTwin}};
    const auto found = kAll.find(species);
    return found == kAll.end() ? nullptr : found->second;
}

}  // namespace pictures

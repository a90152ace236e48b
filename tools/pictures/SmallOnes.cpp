// Things with a face: what makes units grow, and two who are at home in a shell. Sprites are in Sprites.cpp.
#include "tools/pictures/SmallOnes.h"

namespace pictures {
namespace {

// Shared by several painters below, so changing one of these colours changes more than one figure.
const Color kLeaf{0.46f, 0.76f, 0.32f, 1}, kGold{0.96f, 0.74f, 0.28f, 1}, kCream{1, 0.95f, 0.86f, 1};

// Leaves the style unnamed because its colours are fixed, but keeps the parameter so that it fits
// the table in paintSmallOne.
void paintSeed(const Figure& f, const Style&) {
    const Color brass{0.9f, 0.64f, 0.24f, 1};
    f.part([](float x, float y) { return line(x, y, {0, -0.2f}, {0.02f, -0.62f}, 0.045f); }, kLeaf, 0.01f);
    f.part(Leaf({0, -0.54f}, {-0.58f, -0.88f}, 0.15f), kLeaf, 0.015f);
    f.part(Leaf({0, -0.54f}, {0.62f, -0.92f}, 0.17f), lighter(kLeaf, 0.15f), 0.015f);
    const Leaf tip({0, -0.56f}, {0, 0.88f}, 0.6f);
    // Joins a round body with a leaf shape that makes the point. It is kept as a function because
    // the seam below needs the same outline; tip is captured by value.
    auto seed = [=](float x, float y) { return std::min(ellipse(x, y - 0.34f, 0.64f, 0.56f), tip(x, y)); };
    f.part(seed, brass);
    // A seam with rivets
    f.plain(
        [=](float x, float y) {
            // A curved band 0.06 thick to each side, centred on y = 0.66 in the middle and 0.585
            // at x = 0.5. Adding 0.02 to the seed's distance keeps the band that far inside the
            // outline.
            return std::max(std::fabs(y - 0.66f + x * x * 0.3f) - 0.06f, seed(x, y) + 0.02f);
        },
        darker(brass, 0.2f));
    f.plain(
        [](float x, float y) {
            // remainder measures to the nearest multiple of 0.2, on both sides of zero, so one
            // circle repeats along the seam's curve. Adding 1 beyond 0.5 pushes the rest out of
            // reach and leaves five rivets, from -0.4 to 0.4.
            return circle(std::remainder(x, 0.2f), y - 0.66f + x * x * 0.3f, 0.03f) +
                   (std::fabs(x) > 0.5f ? 1 : 0);
        },
        {1, 0.92f, 0.6f, 1});
    f.plain([](float x, float y) { return ellipse(x + 0.36f, y + 0.0f, 0.07f, 0.13f); },
            Color{1, 1, 1, 0.8f});
    paintLook(f, 0, 0.26f, 0.56f, {0.7f, 0.4f, 0.1f, 1});
}

// In the picture's colour, with its sign on a ribbon
void paintBell(const Figure& f, const Style& s) {
    // The metal follows the style's colour, and the sign and the eyes are darker shades from the
    // same source, so they suit whatever colour is given.
    const Color metal = lighter(s.color, 0.18f);
    f.part([](float x, float y) { return std::fabs(circle(x, y + 0.78f, 0.12f)) - 0.04f; }, kGold, 0.01f);
    f.part([](float x, float y) { return circle(x, y - 0.76f, 0.16f); }, kGold, 0.02f);
    auto bell = [](float x, float y) {
        // Straight shoulders that flare towards the rim
        const float below = std::max(0.0f, y + 0.1f), width = 0.54f + below * below * 0.42f;
        // Measuring sideways gives too large a distance where the wall slants; 0.85 brings it
        // close to the true one at the rim.
        return y < -0.1f ? ellipse(x, y + 0.1f, 0.54f, 0.54f)
                         : std::max((std::fabs(x) - width) * 0.85f, y - 0.62f);
    };
    f.part(bell, metal);
    f.part([](float x, float y) { return box(x, y - 0.62f, 0.82f, 0.08f, 0.08f); }, kGold, 0.015f);
    for (float side : {-1.0f, 1.0f}) {
        f.part(Leaf({0, -0.5f}, {side * 0.56f, -0.7f}, 0.14f), kCream, 0.015f);
    }
    f.part([](float x, float y) { return circle(x, y + 0.48f, 0.21f); }, kCream, 0.015f);
    // The symbol is optional, so the disc stays empty without one. Coordinates are divided by 0.15
    // and the distance is multiplied by it, which fits the symbol's square into the disc of radius
    // 0.21. The lambda refers to s and must not outlive this call.
    if (s.symbol)
        f.plain([&](float x, float y) { return s.symbol(x / 0.15f, (y + 0.48f) / 0.15f) * 0.15f; },
                darker(s.color, 0.1f));
    paintLook(f, 0, 0.16f, 0.52f, darker(metal, 0.35f));
}

// A flower whose petals are moons
void paintPetal(const Figure& f, const Style&) {
    const Color petal{0.82f, 0.76f, 1, 1};
    f.part(Leaf({0, 0.9f}, {0.62f, 0.66f}, 0.12f), kLeaf, 0.015f);
    f.part(Leaf({0, 0.9f}, {-0.62f, 0.66f}, 0.12f), kLeaf, 0.015f);
    // The first petal points straight up because of the quarter turn taken off. The shades
    // alternate, but with an odd number the last and the first petal, side by side, are both
    // light.
    for (int i = 0; i < 7; ++i) {
        const float turn = static_cast<float>(i) * 2 * kPi / 7 - kPi / 2, x0 = std::cos(turn),
                    y0 = std::sin(turn);
        f.part(Leaf({x0 * 0.2f, y0 * 0.2f - 0.04f}, {x0 * 0.9f, y0 * 0.9f - 0.04f}, 0.26f),
               i % 2 ? petal : lighter(petal, 0.35f), 0.02f);
    }
    f.part([](float x, float y) { return circle(x, y + 0.04f, 0.48f); }, {1, 0.94f, 0.66f, 1});
    f.plain(
        [](float x, float y) {
            // A second circle, moved up and to the right, cuts the first into a crescent.
            return std::max(circle(x, y + 0.34f, 0.1f), -circle(x - 0.06f, y + 0.37f, 0.09f));
        },
        {0.56f, 0.44f, 0.86f, 1});
    paintLook(f, 0, 0.0f, 0.42f, {0.5f, 0.36f, 0.86f, 1});
}

void paintAcorn(const Figure& f, const Style&) {
    const Color nut{0.95f, 0.7f, 0.3f, 1}, cap{0.56f, 0.36f, 0.2f, 1};
    f.part(
        [](float x, float y) {
            // Taking 0.03 from the polygon's distance makes the small point at the bottom larger
            // and rounds its corners.
            return std::min(ellipse(x, y - 0.2f, 0.62f, 0.62f),
                            polygon(x, y, {{-0.3f, 0.7f}, {0.3f, 0.7f}, {0, 0.92f}}) - 0.03f);
        },
        nut);
    f.part([](float x, float y) { return line(x, y, {0.02f, -0.6f}, {0.12f, -0.9f}, 0.06f); }, cap, 0.01f);
    auto hat = [](float x, float y) {
        // The lower edge of the cap bends down towards the sides: it is at y = -0.12 in the middle
        // and about -0.06 at x = 0.7.
        return std::max(ellipse(x, y + 0.12f, 0.76f, 0.58f), y + 0.12f - x * x * 0.12f);
    };
    f.part(hat, cap);
    f.plain(
        [=](float x, float y) {
            // u and v are zero on two sets of diagonal lines, which together make a lattice.
            const float u = std::fabs(std::remainder(x + y, 0.2f)),
                        v = std::fabs(std::remainder(x - y, 0.2f));
            // The nearer set wins. The factor 0.7 turns a difference in x + y into the distance
            // across a diagonal line, and the cap's outline plus 0.03 keeps the lattice off its
            // edge.
            return std::max(std::min(u, v) * 0.7f - 0.012f, hat(x, y) + 0.03f);
        },
        darker(cap, 0.35f));
    f.part(Leaf({0.14f, -0.74f}, {0.66f, -0.86f}, 0.12f), kLeaf, 0.015f);
    paintLook(f, 0, 0.24f, 0.56f, {0.6f, 0.36f, 0.1f, 1}, true);
}

// It reads itself, so it needs glasses.
void paintBook(const Figure& f, const Style&) {
    const Color cover{0.56f, 0.36f, 0.74f, 1};
    f.part(
        [](float x, float y) {
            // The end of a bookmark below the pages, with a notch cut into its lower edge by the
            // raised middle point.
            return polygon(x, y, {{0.3f, 0.6f}, {0.5f, 0.6f}, {0.5f, 0.94f}, {0.4f, 0.84f}, {0.3f, 0.94f}});
        },
        {0.92f, 0.3f, 0.3f, 1}, 0.01f);
    f.part([](float x, float y) { return box(x - 0.06f, y - 0.03f, 0.7f, 0.8f, 0.08f); },
           darker(cover, 0.3f));
    f.part([](float x, float y) { return box(x - 0.06f, y - 0.0f, 0.64f, 0.76f, 0.04f); }, kCream, 0.015f);
    for (float x0 : {0.62f, 0.66f})
        f.plain([=](float x, float y) { return box(x - x0, y, 0.006f, 0.7f); }, {0.7f, 0.6f, 0.5f, 1});
    auto front = [](float x, float y) { return box(x + 0.08f, y + 0.05f, 0.66f, 0.8f, 0.08f); };
    f.part(front, cover);
    // The spine is the strip of the cover left of x = -0.58. It starts at -0.72, since it stays
    // 0.02 inside the cover's edge at -0.74.
    f.plain([=](float x, float y) { return std::max(front(x, y) + 0.02f, x + 0.58f); }, darker(cover, 0.3f));
    f.plain(
        [](float x, float y) { return std::fabs(box(x - 0.02f, y + 0.05f, 0.46f, 0.68f, 0.06f)) - 0.018f; },
        kGold);
    f.part([](float x, float y) { return star(x - 0.02f, y + 0.46f, 5, 0.18f, 0.08f); }, kGold, 0.01f);
    paintLook(f, 0.02f, 0.04f, 0.54f, {0.2f, 0.4f, 0.8f, 1});
    f.plain(
        [](float x, float y) {
            // Folding around x = 0.02 draws both rims from one circle, and a small box joins them.
            // The centre 0.02, 0.04 is that of the paintLook call above, so the face and the
            // glasses must be moved together.
            return std::min(std::fabs(circle(std::fabs(x - 0.02f) - 0.23f, y - 0.04f, 0.2f)) - 0.026f,
                            box(x - 0.02f, y - 0.0f, 0.05f, 0.026f));
        },
        kGold);
}

// Its doors stand open, and light falls out.
void paintGate(const Figure& f, const Style&) {
    const Color stone{0.72f, 0.68f, 0.78f, 1}, door{0.86f, 0.32f, 0.26f, 1};
    // grow widens the arch without moving its foot, which is cut flat at y = 0.88. The stone uses
    // 0.2, the joints 0.18 and the opening 0, so all three follow one shape.
    auto arch = [](float x, float y, float grow) {
        return std::max(std::min(circle(x, y + 0.2f, 0.5f + grow), box(x, y - 0.4f, 0.5f + grow, 0.6f)),
                        y - 0.88f);
    };
    f.part([=](float x, float y) { return arch(x, y, 0.2f); }, stone);
    f.plain(
        [=](float x, float y) {
            // The angle around the centre of the arch's curve. Limiting y keeps it in the upper
            // half, the only place where it is used.
            const float turn = std::atan2(std::min(y + 0.2f, 0.0f), x);
            // Above y = -0.2 the joints fan out every seventh of a half turn; 0.6, the radius in
            // the middle of the stone band, turns the angle into a length. Below, they are level
            // and 0.26 apart.
            const float joint = y < -0.2f ? std::fabs(std::remainder(turn, kPi / 7)) * 0.6f
                                          : std::fabs(std::remainder(y + 0.2f, 0.26f));
            return std::max(joint - 0.014f, arch(x, y, 0.18f));
        },
        darker(stone, 0.3f));
    f.part([=](float x, float y) { return arch(x, y, 0); }, {1, 0.9f, 0.5f, 1}, 0.01f);
    f.plain([](float x, float y) { return ellipse(x, y - 0.1f, 0.36f, 0.5f); }, {1, 1, 0.86f, 0.8f}, 0, 8);
    for (float side : {-1.0f, 1.0f}) {
        f.part(
            [=](float x, float y) {
                // Multiplying x by the side mirrors one door to make the other. The hinge and the
                // knob use the same step, so they stay with their door.
                return polygon(x * side, y, {{0.5f, -0.24f}, {0.92f, -0.08f}, {0.92f, 0.9f}, {0.5f, 0.84f}}) -
                       0.02f;
            },
            door, 0.02f);
        f.plain([=](float x, float y) { return box(x * side - 0.72f, y - 0.36f, 0.015f, 0.44f); },
                darker(door, 0.3f));
        f.part([=](float x, float y) { return circle(x * side - 0.84f, y - 0.44f, 0.045f); }, kGold, 0.005f);
    }
    f.part([](float x, float y) { return star(x, y + 0.78f, 5, 0.19f, 0.09f); }, kGold, 0.01f);
    paintLook(f, 0, 0.2f, 0.5f, {0.86f, 0.4f, 0.2f, 1}, true);
}

// ---- At home in a shell ----

// The oldest of the valley carries a hill and its tree.
void paintTortoise(const Figure& f, const Style&) {
    const Color hill{0.5f, 0.76f, 0.34f, 1}, skin{0.78f, 0.74f, 0.48f, 1}, bark{0.56f, 0.38f, 0.24f, 1};
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{0.26f, -0.2f}, {0.34f, -0.6f}, {0.44f, -0.6f}, {0.54f, -0.2f}});
        },
        bark, 0.01f);
    f.part(
        [](float x, float y) {
            return std::min({circle(x - 0.38f, y + 0.72f, 0.22f), circle(x - 0.18f, y + 0.58f, 0.17f),
                             circle(x - 0.6f, y + 0.58f, 0.18f)});
        },
        {0.3f, 0.62f, 0.32f, 1});
    for (float x0 : {0.24f, 0.44f, 0.58f})
        f.plain([=](float x, float y) { return circle(x - x0, y + 0.6f + (x0 == 0.44f ? 0.14f : 0), 0.04f); },
                {0.95f, 0.36f, 0.28f, 1});
    f.part(mirrored([](float x, float y) { return box(x - 0.62f, y - 0.76f, 0.18f, 0.16f, 0.1f); }),
           darker(skin, 0.1f), 0.02f);
    // A dome from y = -0.36 down to a flat edge at 0.62, where the rim is laid over it further
    // down.
    auto shell = [](float x, float y) { return std::max(ellipse(x, y - 0.5f, 0.94f, 0.86f), y - 0.62f); };
    f.part(shell, hill);
    // Fields, and a path up to the tree
    const Limb path({-0.7f, 0.56f}, {-0.5f, 0.0f}, {0.3f, 0.3f}, {0.38f, -0.26f}, 0.07f, 0.03f);
    // Clips the path to 0.02 inside the shell, so its lower end cannot stick out over the rim.
    f.plain([&](float x, float y) { return std::max(path(x, y), shell(x, y) + 0.02f); },
            {0.96f, 0.88f, 0.62f, 1});
    f.part([](float x, float y) { return box(x + 0.5f, y + 0.1f, 0.1f, 0.08f); }, kCream, 0.01f);
    f.part(
        [](float x, float y) {
            return polygon(x, y, {{-0.66f, -0.18f}, {-0.5f, -0.36f}, {-0.34f, -0.18f}});
        },
        {0.9f, 0.4f, 0.3f, 1}, 0.01f);
    f.part([](float x, float y) { return box(x, y - 0.62f, 0.92f, 0.07f, 0.07f); }, {0.66f, 0.5f, 0.3f, 1},
           0.015f);
    f.part([](float x, float y) { return ellipse(x, y - 0.48f, 0.46f, 0.4f); }, skin);
    paintLook(f, 0, 0.42f, 0.48f, {0.4f, 0.56f, 0.2f, 1});
    // Brows and a beard, white with age
    for (float side : {-1.0f, 1.0f})
        f.part(Leaf({side * 0.06f, 0.26f}, {side * 0.46f, 0.24f}, 0.06f), kWhite, 0.01f);
    f.part(
        [](float x, float y) {
            // Only the right half is described; the points at -0.1 keep a false edge off the
            // middle line, and 0.02 rounds the corners.
            return polygon(std::fabs(x), y, {{-0.1f, 0.72f}, {0.2f, 0.7f}, {0.13f, 0.84f}, {0, 0.92f}}) -
                   0.02f;
        },
        kWhite, 0.015f);
}

// Two eyes in an eggshell
void paintNobody(const Figure& f, const Style&) {
    const Color shell{0.98f, 0.94f, 0.86f, 1};
    auto egg = [](float x, float y) {
        // Taller above y = 0.1 than below it, so the whole egg runs from -0.88 to 0.88.
        return ellipse(x, y - 0.1f, y < 0.1f ? 0.66f : 0.7f, y < 0.1f ? 0.98f : 0.78f);
    };
    // A zigzag from 0 up to 0.135 that repeats every 0.3. Both broken edges use it.
    auto crack = [](float x) { return std::fabs(std::remainder(x, 0.3f)) * 0.9f; };
    // The dark inside reaches down to y = 0.5, just past the deepest notch of the lower shell at
    // 0.495, so no gap opens there.
    f.part([=](float x, float y) { return std::max(egg(x, y) + 0.05f, std::fabs(y - 0.1f) - 0.4f); },
           {0.16f, 0.13f, 0.28f, 1}, 0.01f);
    // Keeps the egg below the zigzag. An edge that rises 0.9 for each unit sideways makes a
    // vertical measure too long, and 0.74 corrects for that.
    f.part([=](float x, float y) { return std::max(egg(x, y), (0.36f + crack(x) - y) * 0.74f); }, shell);
    f.part(
        [=](float x, float y) {
            // The upper piece is moved a little up and to the left. Half a period of shift sets
            // its teeth against those below: at x = 0 it hangs lowest, at -0.225, where the lower
            // shell stands highest, at 0.36.
            return std::max(egg(x + 0.04f, y + 0.06f), (y + 0.36f - crack(x + 0.15f)) * 0.74f);
        },
        shell);
    f.plain(
        [](float x, float y) {
            return std::min({ellipse(x + 0.3f, y - 0.7f, 0.07f, 0.05f),
                             ellipse(x - 0.36f, y - 0.62f, 0.05f, 0.04f),
                             ellipse(x - 0.2f, y + 0.58f, 0.06f, 0.05f)});
        },
        {0.82f, 0.72f, 0.62f, 1});
    // Calls paintEyes directly and not paintLook, which would add cheeks and a mouth.
    paintEyes(f, {0, 0, 1}, 0.24f, 0.13f, 0.19f, {0.6f, 0.8f, 1, 1});
}

}  // namespace

// The face shared by the painters above: eyes, cheeks, and either an open laugh or a smile. The
// shapes are given in the frame that within makes from x0, y0 and size, so their numbers belong to
// the face and not to the whole picture.
void paintLook(const Figure& whole, float x0, float y0, float size, const Color& iris, bool isLaughing) {
    const Figure f = whole.within(x0, y0, size);
    paintEyes(f, {0, 0, 1}, 0.42f, 0, 0.3f, iris);
    f.plain(mirrored([](float x, float y) { return ellipse(x - 0.8f, y - 0.34f, 0.15f, 0.09f); }),
            {1, 0.42f, 0.45f, 0.55f}, 0, 2);
    if (isLaughing) {
        auto mouth = [](float x, float y) {
            // The lower half of an ellipse, flat on top at y = 0.26 and 0.5 at its deepest.
            return std::max(ellipse(x, y - 0.26f, 0.17f, 0.24f), 0.26f - y);
        };
        f.plain(mouth, kInk, 0.035f);
        // The tongue is the part of the same mouth below y = 0.38, so it follows the mouth if that
        // changes.
        f.plain([=](float x, float y) { return std::max(mouth(x, y), 0.38f - y); }, {0.98f, 0.5f, 0.52f, 1});
    } else {
        // The smile is a ring with only the part below y = 0.27 kept.
        f.plain([](float x,
                   float y) { return std::max(std::fabs(circle(x, y - 0.24f, 0.13f)) - 0.036f, 0.27f - y); },
                kInk);
    }
}

// Chooses a painter from the style's words, then calls it. Returns false before drawing anything
// if none fits, so the caller can tell that the figure is untouched.
bool paintSmallOne(const Figure& f, const Style& s) {
    // Built on the first call and kept for later ones. A new charm needs a row here and a painter
    // with the same parameters.
    static const std::map<std::string, SmallOne> kCharms = {{"seed", paintSeed},   {"bell", paintBell},
                                                            {"petal", paintPetal}, {"acorn", paintAcorn},
                                                            {"book", paintBook},   {"gate", paintGate}};
    const std::string species = s.word("species", ""), thing = s.word("thing", "");
    // This lookup comes first, and the species named below replace its result. Moved to the end,
    // it would overwrite their painters.
    SmallOne paint = findNeighbour(species);
    if (species == "sprite") paint = findSprite(thing);
    if (species == "tortoise") paint = paintTortoise;
    if (species == "eggshell") paint = paintNobody;
    if (species == "charm") {
        // An unknown charm leaves paint as it was, so the test below still decides.
        const auto found = kCharms.find(thing);
        if (found != kCharms.end()) paint = found->second;
    }
    if (!paint) return false;
    // Comes only after a painter has been found, and before it runs, so that the figure is drawn
    // after its shadow.
    f.shadow(0.6f);
    paint(f, s);
    return true;
}

}  // namespace pictures

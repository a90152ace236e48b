// The party's own creatures. Heads serve the thumbnails, and sit on a body in whole figures.
#include "tools/pictures/SmallOnes.h"

namespace pictures {

// Paints creatures by stacking fills from back to front, so a later fill covers an earlier one and
// the order of calls decides what is seen. Shapes are functions that are negative inside: min
// joins two, max keeps what they share, and max with a negated one cuts a piece out. Heads are
// described around their own middle and moved by a Place, so the same code serves paintHeroFace
// and paintHero. Both first offer the style to paintSmallOne, then look up kHeroes by "species",
// and return false when neither knows it.
void paintEyes(const Figure& f, const Place& at, float apart, float y, float size, const Color& iris) {
    // A loop rather than mirrored(), because the two lights must lie on the same side in both
    // eyes; mirroring would flip them in one.
    for (float side : {-1.0f, 1.0f}) {
        const float x0 = side * apart;
        f.plain(at([=](float px, float py) { return ellipse(px - x0, py - y, size * 0.78f, size); }), kInk);
        // The second term keeps only what lies below y + size * 0.05, so the iris shows as a bowl
        // of colour under a dark upper half.
        f.plain(at([=](float px, float py) {
                    return std::max(ellipse(px - x0, py - y, size * 0.62f, size * 0.84f),
                                    -(py - y - size * 0.05f));
                }),
                iris);
        f.plain(at([=](float px, float py) { return ellipse(px - x0, py - y, size * 0.36f, size * 0.55f); }),
                kInk);
        // The offset is not multiplied by side: the large light sits at the upper left of both
        // eyes, where the light comes from, and the small one opposite.
        f.plain(at([=](float px, float py) {
                    return circle(px - x0 + size * 0.24f, py - y + size * 0.42f, size * 0.27f);
                }),
                kWhite);
        f.plain(at([=](float px, float py) {
                    return circle(px - x0 - size * 0.24f, py - y - size * 0.4f, size * 0.13f);
                }),
                kWhite);
    }
}

namespace {

const Color kCream{1, 0.95f, 0.86f, 1}, kBlush{1, 0.42f, 0.45f, 0.5f};

// y is the middle of the nose, and the mouth hangs below it in multiples of size, so one number
// scales both.
void paintNoseAndMouth(const Figure& f, const Place& at, float y, float size, bool isOpen) {
    if (isOpen) {
        // The lower half of an ellipse, cut flat at y + size * 1.5. For the fox, with y = 0.28 and
        // size = 0.075, it runs from 0.39 down to 0.52.
        auto mouth = [=](float px, float py) {
            return std::max(ellipse(px, py - y - size * 1.5f, size * 1.5f, size * 1.7f),
                            y + size * 1.5f - py);
        };
        // Place scales the distance back to figure units, so this rim of 0.02 stays as thick
        // however small the head is placed.
        f.plain(at(mouth), kInk, 0.02f);
        f.plain(at(mouth), kMaw);
        f.plain(at([=](float px, float py) {
                    return std::max(mouth(px, py), ellipse(px, py - y - size * 3.1f, size, size * 0.9f));
                }),
                Color{0.98f, 0.5f, 0.52f, 1});
    } else {
        // Folding x with fabs gives two circles that touch in the middle; fabs of the distance
        // turns them into strokes, and the last term keeps their lower halves, which makes a "w".
        f.plain(at([=](float px, float py) {
                    return std::max(
                        std::fabs(circle(std::fabs(px) - size * 0.9f, py - y - size * 1.1f, size * 0.9f)) -
                            0.022f,
                        y + size * 1.1f - py);
                }),
                kInk);
    }
    f.plain(at([=](float px, float py) { return ellipse(px, py - y, size * 1.1f, size * 0.8f); }), kInk);
    f.plain(at([=](float px, float py) {
                return ellipse(px + size * 0.3f, py - y + size * 0.25f, size * 0.35f, size * 0.2f);
            }),
            kWhite.withAlpha(0.8f));
}

// Takes the half-transparent kBlush with an edge softened over 3 pixels, so the fur shows through.
// Call it after the head is filled, or the head covers it.
void paintBlush(const Figure& f, const Place& at, float apart, float y) {
    f.plain(at(mirrored([=](float px, float py) { return ellipse(px - apart, py - y, 0.13f, 0.075f); })),
            kBlush, 0, 3);
}

// ---- Heads: about two units wide ----

void paintFoxHead(const Figure& f, const Place& at) {
    const Color fur{0.96f, 0.5f, 0.2f, 1}, tip{0.36f, 0.16f, 0.14f, 1};
    // Subtracting 0.04 from the distance grows the triangle and rounds its corners. The shape is
    // kept in a variable because the dark tips are cut from it.
    auto ear = mirrored([](float x, float y) {
        return polygon(x, y, {{0.16f, -0.4f}, {0.66f, -1.04f}, {0.82f, -0.16f}}) - 0.04f;
    });
    // Ears come before the head, which then hides their roots.
    f.part(at(ear), fur, 0.02f);
    // Adding 0.02 shrinks the ear, so a rim of fur stays around the tip. The slanted cut lies at y
    // = -0.78 + |x| * 0.1, about -0.71 at x = 0.66.
    f.plain(
        at([=](float x, float y) { return std::max(ear(x, y) + 0.02f, y + 0.78f - std::fabs(x) * 0.1f); }),
        tip);
    f.plain(at(mirrored([](float x, float y) {
                return polygon(x, y, {{0.38f, -0.42f}, {0.61f, -0.74f}, {0.68f, -0.3f}}) - 0.02f;
            })),
            Color{1, 0.78f, 0.62f, 1});
    // A broad ellipse joined with a jagged polygon on each side, whose points at 0.98 and 0.86
    // stick out as tufts of the cheeks.
    auto head = [](float x, float y) {
        const float ax = std::fabs(x);
        return std::min(
            ellipse(x, y - 0.06f, 0.78f, 0.58f),
            polygon(ax, y, {{0.5f, 0.0f}, {0.98f, 0.24f}, {0.8f, 0.32f}, {0.86f, 0.46f}, {0.3f, 0.6f}}) -
                0.02f);
    };
    f.part(at(head), fur);
    // Cut by head + 0.03, the cream stays 0.03 inside the edge of the head. Reshape the head and
    // this patch follows.
    f.plain(at([=](float x, float y) {
                const float ax = std::fabs(x);
                return std::max(
                    std::min(ellipse(ax - 0.5f, y - 0.42f, 0.46f, 0.27f), ellipse(x, y - 0.42f, 0.3f, 0.3f)),
                    head(x, y) + 0.03f);
            }),
            kCream);
    // A flame on its brow
    f.plain(at([](float x, float y) {
                // A circle bites into the upper right of the ellipse, which leaves a tip that
                // bends to the left.
                return std::max(ellipse(x, y + 0.3f, 0.11f, 0.2f), -circle(x - 0.14f, y + 0.42f, 0.12f));
            }),
            Color{1, 0.84f, 0.3f, 1});
    paintEyes(f, at, 0.34f, 0.06f, 0.19f, Color{0.95f, 0.62f, 0.1f, 1});
    paintBlush(f, at, 0.62f, 0.28f);
    paintNoseAndMouth(f, at, 0.28f, 0.075f, true);
}

// The moss goes on after the head and before the face, so it covers the brow but not the eyes.
void paintBearHead(const Figure& f, const Place& at) {
    const Color fur{0.62f, 0.42f, 0.27f, 1}, moss{0.42f, 0.72f, 0.3f, 1};
    f.part(at(mirrored([](float x, float y) { return circle(x - 0.6f, y + 0.52f, 0.27f); })), fur, 0.02f);
    f.plain(at(mirrored([](float x, float y) { return circle(x - 0.61f, y + 0.5f, 0.15f); })),
            Color{0.9f, 0.68f, 0.5f, 1});
    auto head = [](float x, float y) { return ellipse(x, y - 0.04f, 0.84f, 0.68f); };
    f.part(at(head), fur);
    // Moss grows over its head.
    auto cap = [=](float x, float y) {
        // The moss ends where this is zero: at y = -0.3 for x = 0, but near -0.41 for x = 0.2,
        // where the sine peaks. The x * x term lets it hang lower at the sides.
        const float edge = y + 0.3f + std::fabs(std::sin(x * 7.5f)) * 0.12f - x * x * 0.3f;
        // The moss stands out 0.02 beyond the skull. The wave is as steep as 0.9, so edge grows
        // faster than a true distance; the factor 0.8 holds it back and keeps the outline more
        // even.
        return std::max(head(x, y) - 0.02f, edge * 0.8f);
    };
    f.part(at(cap), moss, 0.02f);
    for (float side : {-1.0f, 1.0f}) {
        f.part(at([=](float x, float y) {
                   // Turns the leaf about its middle at (0.2, -0.86): 0.82 and 0.57 are the cosine
                   // and sine of about 35 degrees. With y pointing down, the long axis falls
                   // outwards, and side mirrors it.
                   const float u = (x * side - 0.2f) * 0.82f + (y + 0.86f) * 0.57f;
                   const float v = (y + 0.86f) * 0.82f - (x * side - 0.2f) * 0.57f;
                   return ellipse(u, v, 0.23f, 0.1f);
               }),
               lighter(moss, 0.2f), 0.015f);
    }
    f.part(at([](float x, float y) { return ellipse(x, y - 0.32f, 0.38f, 0.28f); }), kCream, 0.015f);
    paintEyes(f, at, 0.38f, 0.04f, 0.16f, Color{0.3f, 0.66f, 0.28f, 1});
    paintBlush(f, at, 0.62f, 0.24f);
    paintNoseAndMouth(f, at, 0.2f, 0.09f, false);
}

// Ears and hair are painted before the head, which hides their lower ends; the whiskers come after
// it, since they cross its edge.
void paintOtterHead(const Figure& f, const Place& at) {
    const Color fur{0.36f, 0.56f, 0.86f, 1}, dark{0.2f, 0.34f, 0.64f, 1};
    f.part(at(mirrored([](float x, float y) { return circle(x - 0.68f, y + 0.36f, 0.17f); })), fur, 0.015f);
    f.plain(at(mirrored([](float x, float y) { return circle(x - 0.68f, y + 0.34f, 0.08f); })), dark);
    // A wave for its hair
    f.part(at([](float x, float y) {
               // A second circle, set to the right, hollows the first one into a curl.
               return std::max(circle(x + 0.06f, y + 0.72f, 0.3f), -circle(x - 0.2f, y + 0.78f, 0.24f));
           }),
           Color{0.6f, 0.88f, 1, 1}, 0.02f);
    auto head = [](float x, float y) {
        return std::min(ellipse(x, y + 0.02f, 0.76f, 0.62f), ellipse(x, y - 0.22f, 0.82f, 0.42f));
    };
    f.part(at(head), fur);
    f.plain(at([=](float x, float y) {
                return std::max(std::min(ellipse(std::fabs(x) - 0.26f, y - 0.34f, 0.4f, 0.3f),
                                         ellipse(x, y - 0.5f, 0.5f, 0.2f)),
                                head(x, y) + 0.03f);
            }),
            kCream);
    // Each slope moves the outer end more than the root, so the whiskers fan out: the roots are
    // 0.05 apart, the ends 0.17. They reach 0.94, past the widest ellipse of the head at 0.82.
    for (float slope : {-0.07f, 0.03f, 0.13f}) {
        f.plain(at(mirrored([=](float x, float y) {
                    return line(x, y, {0.46f, 0.34f + slope * 0.5f}, {0.94f, 0.32f + slope * 1.7f}, 0.013f);
                })),
                kInk.withAlpha(0.75f));
    }
    paintEyes(f, at, 0.36f, 0.0f, 0.18f, Color{0.16f, 0.5f, 0.9f, 1});
    paintBlush(f, at, 0.6f, 0.2f);
    paintNoseAndMouth(f, at, 0.2f, 0.095f, true);
}

void paintHareHead(const Figure& f, const Place& at) {
    const Color fur{0.96f, 0.8f, 0.42f, 1}, tip{0.62f, 0.4f, 0.2f, 1};
    auto ear = mirrored([](float x, float y) {
        // Shears the ear so that both spread upwards: its middle line is at x = 0.3 for y = -0.5,
        // and at about 0.47 at the top, y = -1.09.
        const float lean = (y + 0.5f) * -0.28f;
        return ellipse(x - 0.3f - lean, y + 0.72f, 0.15f, 0.37f);
    });
    f.part(at(ear), fur, 0.02f);
    // The brown tip ends at y = -0.98 and the pink lining starts at -0.88, so a band of fur stays
    // between them.
    f.plain(at([=](float x, float y) { return std::max(ear(x, y) + 0.02f, y + 0.98f); }), tip);
    f.plain(at([=](float x, float y) { return std::max(ear(x, y) + 0.07f, -y - 0.88f); }),
            Color{1, 0.68f, 0.62f, 1});
    auto head = [](float x, float y) {
        return std::min(ellipse(x, y - 0.04f, 0.7f, 0.58f), ellipse(x, y - 0.26f, 0.78f, 0.36f));
    };
    f.part(at(head), fur);
    f.plain(at([=](float x, float y) {
                return std::max(ellipse(std::fabs(x) - 0.2f, y - 0.4f, 0.32f, 0.24f), head(x, y) + 0.03f);
            }),
            kCream);
    // A flash on its brow
    f.plain(at([](float x, float y) {
                return polygon(x, y,
                               {{0.08f, -0.5f},
                                {-0.12f, -0.26f},
                                {-0.01f, -0.26f},
                                {-0.08f, -0.06f},
                                {0.13f, -0.32f},
                                {0.02f, -0.32f}});
            }),
            Color{0.95f, 0.5f, 0.12f, 1});
    paintEyes(f, at, 0.34f, 0.08f, 0.17f, Color{0.86f, 0.5f, 0.12f, 1});
    paintBlush(f, at, 0.58f, 0.3f);
    paintNoseAndMouth(f, at, 0.28f, 0.07f, false);
    // Two teeth from one box: the ink, grown by 0.015, gives the rim, and the white leaves out |x|
    // < 0.008, so a dark line parts them.
    f.plain(at([](float x, float y) { return box(x, y - 0.47f, 0.06f, 0.06f, 0.015f); }), kInk, 0.015f);
    f.plain(at([](float x, float y) {
                return std::max(box(x, y - 0.47f, 0.06f, 0.06f, 0.015f), 0.008f - std::fabs(x));
            }),
            kWhite);
}

// An owl keeps its colours when it is small: dark tufts, and a bright face around the eyes.
const Color kOwl{1, 0.76f, 0.2f, 1}, kOwlDark{0.68f, 0.38f, 0.14f, 1}, kBeak{0.98f, 0.52f, 0.14f, 1};

// The tufts lie behind the head, the brow feathers and the face disc on it, and the beak comes
// last in place of a nose and mouth.
void paintOwlHead(const Figure& f, const Place& at) {
    // Three feathers on each side, the inner one the longest
    const Limb inner({0.36f, -0.3f}, {0.46f, -0.56f}, {0.56f, -0.8f}, {0.74f, -1.0f}, 0.2f, 0.03f);
    const Limb middle({0.5f, -0.26f}, {0.64f, -0.46f}, {0.74f, -0.62f}, {0.9f, -0.78f}, 0.18f, 0.03f);
    const Limb outer({0.6f, -0.14f}, {0.74f, -0.28f}, {0.84f, -0.4f}, {0.98f, -0.52f}, 0.15f, 0.03f);
    // Holds the three limbs by reference, which saves copying their 18 points each. It must not
    // outlive this function.
    auto tuft = mirrored([&](float x, float y) {
        return std::min({inner(x, y), middle(x, y), outer(x, y)});
    });
    f.part(at(tuft), kOwl, 0.02f);
    // Dark where |x| * 0.8 - y * 0.5 is over 0.98. One slanted line catches all three tips: the
    // inner one, at (0.74, -1.0), gives 1.09, while the root of the outer one gives 0.55.
    f.plain(at([&](float x, float y) {
                return std::max(tuft(x, y) + 0.015f, 0.98f - std::fabs(x) * 0.8f + y * 0.5f);
            }),
            kOwlDark);
    auto head = [](float x, float y) {
        return std::min(ellipse(x, y - 0.02f, 0.84f, 0.64f), ellipse(x, y - 0.2f, 0.8f, 0.48f));
    };
    f.part(at(head), kOwl);
    // Three feathers fall over its brow.
    for (float lean : {-0.16f, 0.16f, 0.0f}) {
        // The outer feathers draw together downwards: for a lean of 0.16 the middle line is at x =
        // 0.19 at the top and 0.14 at the bottom. The straight, dark one is last in the loop, so
        // it lies over both.
        f.plain(at([=](float x, float y) {
                    return ellipse(x - lean * (1 - y * 1.4f) * 0.7f, y + 0.42f - std::fabs(lean) * 0.4f,
                                   0.07f, 0.17f);
                }),
                lean == 0 ? kOwlDark : mix(kOwl, kOwlDark, 0.55f));
    }
    // A circle around each eye, joined by an ellipse below, and held 0.04 inside the head.
    auto disc = [=](float x, float y) {
        return std::max(
            std::min(circle(std::fabs(x) - 0.34f, y - 0.1f, 0.39f), ellipse(x, y - 0.36f, 0.34f, 0.26f)),
            head(x, y) + 0.04f);
    };
    // The same disc, grown by 0.025 and darker, is left showing as a rim under the cream.
    f.plain(at(disc), mix(kOwl, kOwlDark, 0.3f), 0.025f);
    f.plain(at(disc), kCream);
    paintEyes(f, at, 0.33f, 0.07f, 0.23f, Color{1, 0.66f, 0.08f, 1});
    paintBlush(f, at, 0.6f, 0.38f);
    auto beak = [](float x, float y) {
        return polygon(x, y, {{-0.1f, 0.24f}, {0, 0.18f}, {0.1f, 0.24f}, {0, 0.44f}}) - 0.035f;
    };
    f.part(at(beak), kBeak, 0.015f);
}

// ---- Bodies ----

struct Hero {
    // Compared with the style's "species".
    const char* name;
    // Also tells the animals apart in paintTail, so giving a row another head function can change
    // its tail.
    void (*paintHead)(const Figure&, const Place&);
    // The head functions hold their own fur colour, so a change here has to be made there too, or
    // head and body no longer match. The mane is the star behind the head of grown ones.
    Color fur, tail, mane;
    void (*paintBody)(const Figure&, const Style&) = nullptr;  // else that of an animal with four paws
};

// A lantern on its ring. `covered` ones show a line of light alone.
void paintLantern(const Figure& f, const Place& at, bool isCovered) {
    const Color iron{0.35f, 0.3f, 0.5f, 1}, light{1, 0.86f, 0.3f, 1};
    // Two discs of light, the smaller on the larger, make the glow stronger towards the middle.
    // Their softness follows the scale of the pen, so the blur stays in proportion on a canvas of
    // another size.
    for (float size : {1.0f, 0.7f}) {
        f.plain(at([=](float x, float y) { return circle(x, y - 0.1f, 1.5f * size); }),
                light.withAlpha(isCovered ? 0.12f : 0.36f), 0, f.pen.scaleInPixels() * 0.14f);
    }
    // The ring is drawn twice, wide in ink and narrow in iron. Here the rim is in the lantern's
    // own units and shrinks with it: 0.065 becomes 0.013 at a size of 0.2.
    f.plain(at([](float x, float y) { return std::fabs(circle(x, y + 0.95f, 0.24f)) - 0.11f; }), kInk);
    f.plain(at([](float x, float y) { return std::fabs(circle(x, y + 0.95f, 0.24f)) - 0.045f; }),
            lighter(iron, 0.4f));
    auto glass = [](float x, float y) {
        return polygon(x, y, {{-0.5f, -0.36f}, {0.5f, -0.36f}, {0.62f, 0.6f}, {-0.62f, 0.6f}}) - 0.1f;
    };
    f.plain(at(glass), kInk, 0.032f);
    f.plain(at(glass), light);
    // Clipped by the glass, or its edge, softened over 6 pixels, would spill over the frame.
    f.plain(at([=](float x, float y) { return std::max(glass(x, y), circle(x, y - 0.2f, 0.56f)); }),
            lighter(light, 0.6f), 0, 6);
    // A flame with a heart
    f.plain(at([](float x, float y) {
                return std::min(circle(x, y - 0.32f, 0.24f),
                                polygon(x, y, {{-0.21f, 0.22f}, {0.05f, -0.26f}, {0.21f, 0.22f}}));
            }),
            Color{1, 0.5f, 0.1f, 1});
    f.plain(at([](float x, float y) { return ellipse(x, y - 0.38f, 0.12f, 0.16f); }),
            Color{1, 0.95f, 0.7f, 1});
    if (isCovered) {
        const Color cloth{0.48f, 0.36f, 0.78f, 1};
        // The cloth hangs 0.1 outside the glass and ends in waves between y = 0.18 and 0.42. The
        // glass reaches down to 0.7, so a strip of light stays below.
        f.part(at([=](float x, float y) {
                   return std::max(glass(x, y) - 0.1f, y - 0.3f - 0.12f * std::cos(x * 8));
               }),
               cloth, 0.03f);
    }
    // Roof and foot come after the cloth, so they cover its upper edge and close the lantern at
    // the bottom.
    f.part(at([](float x, float y) {
               return polygon(x, y, {{-0.62f, -0.36f}, {-0.2f, -0.74f}, {0.2f, -0.74f}, {0.62f, -0.36f}}) -
                      0.06f;
           }),
           iron, 0.015f);
    f.part(at([](float x, float y) { return box(x, y - 0.76f, 0.76f, 0.13f, 0.08f); }), iron, 0.01f);
}

// Raised, with three feathers along its lower side; `side` is -1 for the left one.
void paintWing(const Figure& f, float side, float rise) {
    // The rise lifts only the last two points of the curve, so the shoulder stays at (0.32, 0.4)
    // while the tip goes up.
    const Limb arm({0.32f, 0.4f}, {0.48f, 0.4f}, {0.6f, 0.28f - rise}, {0.68f, 0.06f - rise}, 0.13f, 0.07f);
    auto feathers = [&](float x, float y) {
        const float ax = x * side;
        // The feathers follow the arm: the first stays, the second takes 0.6 of the rise, and the
        // third all of it.
        return std::min({line(ax, y, {0.44f, 0.38f}, {0.56f, 0.54f}, 0.085f),
                         line(ax, y, {0.56f, 0.28f - rise * 0.6f}, {0.71f, 0.42f - rise * 0.6f}, 0.08f),
                         line(ax, y, {0.64f, 0.14f - rise}, {0.8f, 0.24f - rise}, 0.07f)});
    };
    auto wing = [&](float x, float y) { return std::min(arm(x * side, y), feathers(x, y)); };
    // The whole wing gets the outline and a dark colour; the arm is then laid over it bright and
    // without an outline, so the feathers seem to come from behind.
    f.part(wing, mix(kOwl, kOwlDark, 0.5f), 0.015f);
    f.flat([&](float x, float y) { return arm(x * side, y); }, kOwl, 0.02f);
}

// Wings, three toes a foot, and the lamp: "lamp=rising" is held high, "lamp=covered" waits for the night.
void paintOwlBody(const Figure& f, const Style& s) {
    const bool isHigh = s.word("lamp", "") == "rising", isCovered = s.word("lamp", "") == "covered";
    // Two short strokes at the lower left, whose upper ends the body covers.
    f.part(
        [](float x, float y) {
            return std::min(line(x, y, {-0.2f, 0.72f}, {-0.44f, 0.88f}, 0.075f),
                            line(x, y, {-0.1f, 0.74f}, {-0.3f, 0.93f}, 0.075f));
        },
        kOwlDark, 0.02f);
    // The middle toe is last, so it lies over the outer two, which sit slightly higher.
    for (float toe : {-0.11f, 0.11f, 0.0f}) {
        f.part(mirrored([=](float x, float y) {
                   return ellipse(x - 0.2f - toe, y - 0.9f + std::fabs(toe) * 0.15f, 0.075f, 0.06f);
               }),
               kBeak, 0.012f);
    }
    f.part([](float x, float y) { return ellipse(x, y - 0.5f, 0.43f, 0.42f); }, kOwl);
    auto belly = [](float x, float y) { return ellipse(x, y - 0.56f, 0.3f, 0.3f); };
    f.flat(belly, kCream, 0.012f);
    for (int row = 0; row < 3; ++row) {
        // Every other row is moved by 0.065, half of the 0.13 between arcs, so the arcs interlock
        // like scales.
        const float y0 = 0.44f + 0.11f * static_cast<float>(row), shift = row % 2 == 0 ? 0 : 0.065f;
        f.plain(
            [=](float x, float y) {
                // The remainder folds x into -0.065 to 0.065, which repeats one arc along the
                // whole row.
                const float u = std::remainder(x - shift, 0.13f);
                // A thin ring, of which only the lower half stays, held 0.05 inside the belly.
                return std::max({std::fabs(circle(u, y - y0, 0.05f)) - 0.011f, y0 - y, belly(x, y) + 0.05f});
            },
            mix(kOwl, kOwlDark, 0.4f));
    }
    const float rise = isHigh ? 0.2f : 0;
    paintWing(f, -1, 0.08f);
    paintWing(f, 1, rise);
    // Wing and lantern share the same rise, so the ring stays at the tip: without a rise its
    // middle is at y = 0.3 - 0.95 * 0.2 = 0.11, and the arm ends at 0.06.
    paintLantern(f, {0.72f, 0.3f - rise, 0.2f}, isCovered);
}

// The colours are fur, tail and mane, in this order. A new animal without paintBody gets the long
// thin tail unless paintTail is told otherwise.
const Hero kHeroes[] = {
    {"fox", paintFoxHead, {0.96f, 0.5f, 0.2f, 1}, {0.96f, 0.5f, 0.2f, 1}, {1, 0.8f, 0.26f, 1}},
    {"bear", paintBearHead, {0.62f, 0.42f, 0.27f, 1}, {0.42f, 0.72f, 0.3f, 1}, {0.5f, 0.8f, 0.36f, 1}},
    {"otter", paintOtterHead, {0.36f, 0.56f, 0.86f, 1}, {0.2f, 0.34f, 0.64f, 1}, {0.7f, 0.93f, 1, 1}},
    {"hare", paintHareHead, {0.96f, 0.8f, 0.42f, 1}, {1, 0.95f, 0.86f, 1}, {0.98f, 0.5f, 0.2f, 1}},
    {"owl", paintOwlHead, kOwl, kOwlDark, {1, 0.93f, 0.62f, 1}, paintOwlBody},
};

// The result points into kHeroes and is not to be freed; it is null when no name matches.
const Hero* findHero(const Style& s) {
    for (const Hero& hero : kHeroes) {
        if (s.word("species", "") == hero.name) return &hero;
    }
    return nullptr;
}

void paintTail(const Figure& f, const Hero& hero) {
    if (hero.paintHead == paintBearHead || hero.paintHead == paintHareHead) {
        return f.part([](float x, float y) { return circle(x - 0.46f, y - 0.6f, 0.14f); }, hero.tail);
    }
    const bool isFox = hero.paintHead == paintFoxHead;
    // The fox's tail grows from 0.1 to 0.2 towards its end, against the habit of a Limb; the
    // others thin out to 0.07.
    const Limb tail({0.2f, 0.74f}, {0.62f, 0.95f}, {0.98f, 0.6f}, {0.74f, 0.16f}, 0.1f, isFox ? 0.2f : 0.07f);
    f.part(tail, hero.tail);
    if (isFox) {
        // The cream tip starts at about y = 0.11 near the end of the tail, where x is 0.74, and
        // leaves a narrow rim of fur.
        f.plain([&](float x, float y) { return std::max(tail(x, y) + 0.01f, y - 0.2f + x * 0.12f); }, kCream);
    }
}

// From back to front: tail, feet, body, belly, arms. The head is left to the caller, who paints it
// over the shoulders.
void paintAnimalBody(const Figure& f, const Hero& hero) {
    paintTail(f, hero);
    f.part(mirrored([](float x, float y) { return ellipse(x - 0.24f, y - 0.86f, 0.2f, 0.1f); }),
           darker(hero.fur, 0.12f), 0.02f);
    f.part([](float x, float y) { return ellipse(x, y - 0.52f, 0.42f, 0.4f); }, hero.fur);
    f.flat([](float x, float y) { return ellipse(x, y - 0.58f, 0.27f, 0.28f); }, kCream, 0.012f);
    f.part(mirrored([](float x, float y) {
               return line(x, y, {0.36f, 0.36f}, {0.58f, 0.16f}, 0.1f);
           }),
           hero.fur, 0.02f);
}

// ---- What they wear, by "wears" ----

// A festival mask, pushed aside to see better.
void paintMask(const Figure& f, const Place& at) {
    const Color red{0.86f, 0.2f, 0.2f, 1};
    // A Place made from that of the head, so the mask moves and shrinks with it. For a head at (0,
    // -0.28) of size 0.66 it lands at about (0.37, -0.61) with a size of 0.28.
    const Place mask{at.x + at.size * 0.56f, at.y - at.size * 0.5f, at.size * 0.42f};
    f.part(mask(mirrored([](float x, float y) {
               return polygon(x, y, {{0.2f, -0.5f}, {0.72f, -1.1f}, {0.86f, -0.2f}}) - 0.04f;
           })),
           kWhite, 0.015f);
    f.part(mask([](float x, float y) {
               return std::min(ellipse(x, y, 0.86f, 0.68f), ellipse(x, y - 0.5f, 0.42f, 0.42f));
           }),
           kWhite, 0.015f);
    // The added term eats up the stroke below y = 0.1 and leaves nothing after 0.125, so only the
    // upper arc stays: eyes closed in a smile.
    f.plain(mask(mirrored([](float x, float y) {
                return std::fabs(ellipse(x - 0.38f, y - 0.12f, 0.24f, 0.2f)) - 0.05f +
                       std::max(0.0f, y - 0.1f) * 2;
            })),
            kInk);
    for (float side : {-1.0f, 1.0f}) {
        f.plain(mask([=](float x, float y) {
                    return line(x, y, {side * 0.5f, 0.4f}, {side * 0.82f, 0.3f}, 0.05f);
                }),
                red);
    }
    f.plain(mask([](float x, float y) { return ellipse(x, y + 0.36f, 0.13f, 0.2f); }), red);
    f.plain(mask([](float x, float y) { return ellipse(x, y - 0.56f, 0.11f, 0.08f); }), kInk);
}

// A knitted cap with a bobble
void paintBobbleCap(const Figure& f, const Place& at) {
    const Color wool{0.27f, 0.55f, 0.86f, 1};
    // The dome is cut flat at y = -0.44, and the band painted next hides the cut.
    f.part(at([](float x, float y) { return std::max(ellipse(x, y + 0.42f, 0.52f, 0.46f), y + 0.44f); }),
           wool);
    f.part(at([](float x, float y) { return box(x, y + 0.42f, 0.56f, 0.1f, 0.1f); }), kWhite, 0.015f);
    f.part(at([](float x, float y) { return circle(x, y + 0.94f, 0.17f); }), kWhite, 0.02f);
}

// A wreath of leaves and chestnuts
void paintWreath(const Figure& f, const Place& at) {
    const Color leaves[] = {{0.93f, 0.55f, 0.16f, 1}, {0.8f, 0.28f, 0.16f, 1}, {0.97f, 0.78f, 0.24f, 1}};
    for (int i = -3; i <= 3; ++i) {
        // Seven leaves on an arc of radius 0.66 around (0, 0.16), 0.3 radians apart: the middle
        // one is at (0, -0.5), the last at about (0.52, -0.25).
        const float turn = static_cast<float>(i) * 0.3f, x0 = std::sin(turn) * 0.66f,
                    y0 = 0.16f - std::cos(turn) * 0.66f;
        f.part(at([=](float x, float y) { return ellipse(x - x0, y - y0, 0.15f, 0.1f); }),
               leaves[(i + 3) % 3], 0.012f);
    }
    f.part(at([](float x, float y) { return circle(x, y + 0.54f, 0.11f); }), Color{0.5f, 0.26f, 0.14f, 1},
           0.015f);
}

// A sailor's round cap, with a ribbon
void paintSailorCap(const Figure& f, const Place& at) {
    const Color navy{0.17f, 0.23f, 0.44f, 1};
    // The ribbon is first, so that the band covers the end where it is fastened.
    f.part(at([](float x, float y) {
               return line(x, y, {0.4f, -0.5f}, {0.74f, -0.24f}, 0.06f);
           }),
           navy, 0.01f);
    f.part(at([](float x, float y) { return ellipse(x, y + 0.74f, 0.56f, 0.2f); }), kWhite, 0.02f);
    f.part(at([](float x, float y) { return box(x, y + 0.56f, 0.46f, 0.11f, 0.06f); }), navy, 0.015f);
    f.plain(at([](float x, float y) { return circle(x, y + 0.56f, 0.06f); }), Color{1, 0.84f, 0.3f, 1});
}

// Uses the same Place as the head and has to run after it. A "wears" that is not in the table
// paints nothing.
void paintHeadgear(const Figure& f, const Style& s, const Place& at) {
    const struct {
        const char* name;
        void (*paint)(const Figure&, const Place&);
    } kAll[] = {
        {"mask", paintMask}, {"bobble", paintBobbleCap}, {"wreath", paintWreath}, {"sailor", paintSailorCap}};
    for (const auto& one : kAll) {
        if (s.word("wears", "") == one.name) one.paint(f, at);
    }
}

// Grown ones wear flames, leaves or foam around their heads.
void paintHeroHead(const Figure& f, const Hero& hero, const Style& s, const Place& at) {
    // Only the presence of "grown" counts, not its value. The star is painted first, so just its
    // 13 points show around the head.
    if (s.more.count("grown")) {
        f.part(at([](float x, float y) { return star(x, y + 0.08f, 13, 1.16f, 0.86f); }), hero.mane);
    }
    hero.paintHead(f, at);
    paintHeadgear(f, s, at);
}

}  // namespace

bool paintHeroFace(Canvas& c, const Style& s) {
    // Serves the small ones alone; the heads below get a Figure that fills the whole square.
    const Figure whole(c, s, 0.98f);
    // On thumbnails stars and level cover the feet, so the eyes move up.
    if (paintSmallOne(s.more.count("share") ? whole.within(0, -0.14f, 0.86f) : whole, s)) return true;
    const Hero* hero = findHero(s);
    if (!hero) return false;
    const Figure f(c, s, 1);
    // A grown head is smaller to make room for its star: 1.16 * 0.84 is about 0.97, so the points
    // end near y = -0.86, about as high as the fox's ears at 0.96.
    paintHeroHead(f, *hero, s, {0, 0.18f, s.more.count("grown") ? 0.84f : 0.96f});
    // Any "lamp" puts a lantern in front of the face, whatever the species. In whole figures it is
    // the owl's body that paints one, even without that word.
    if (s.more.count("lamp")) paintLantern(f, {0.68f, 0.66f, 0.27f}, s.word("lamp", "") == "covered");
    return true;
}

// Shadow, body, then head, each over the one before. Names that paintSmallOne takes never reach
// kHeroes.
bool paintHero(Canvas& c, const Style& s) {
    const Figure f(c, s, 0.93f);  // the flames of grown ones reach higher than the square
    if (paintSmallOne(f, s)) return true;
    const Hero* hero = findHero(s);
    if (!hero) return false;
    f.shadow(0.55f);
    hero->paintBody ? hero->paintBody(f, s) : paintAnimalBody(f, *hero);
    // With the star the top is at -0.28 - 0.05 - 1.16 * 0.6, about -1.02; the share of 0.93 above
    // brings that to -0.95, inside the canvas.
    paintHeroHead(f, *hero, s, {0, -0.28f, s.more.count("grown") ? 0.6f : 0.66f});
    return true;
}

}  // namespace pictures

// Friendly monsters, each made of the parts that its number picks.
#include "tools/pictures/Painters.h"

namespace pictures {
namespace {

const Color kInk{0.13f, 0.12f, 0.2f, 1};

// What sets one monster apart. paintFace and paintCreature both build it from the same Style, so a
// thumbnail's head matches the whole figure.
struct Looks {
    Color skin, mark, accent;
    // These pick parts by number. Two do more than their name says: mouth 1 also raises the arms
    // and mouth 3 adds brows, while an odd or even coat decides the tail.
    int ears, eyes, mouth, coat;
    // width is half the head's width, beside a half height of 0.6.
    float width, tilt;

    explicit Looks(const Style& s) : Looks(s, Dice(s.seed + 11)) {}

private:
    // All draws come from one Dice, so their order is part of the look: a draw added or moved in
    // between changes the parts picked after it.
    Looks(const Style& s, Dice dice) {
        const float shift = dice.between(-0.06f, 0.06f);
        // A given colour stays recognisable with 22 % of a drawn hue; without one, half of it is
        // mixed in.
        skin = mix(s.color, fromHue(dice.next(), 0.5f, 0.95f), s.hasColor ? 0.22f : 0.5f);
        // The shift lightens by up to 0.06 * 5 = 0.3 or darkens by up to 0.06 * 3 = 0.18.
        skin = shift > 0 ? lighter(skin, shift * 5) : darker(skin, -shift * 3);
        mark = lighter(skin, 0.55f);
        accent = fromHue(dice.next(), 0.65f, 0.9f);
        // The limits match the cases drawn below: a new kind of ear, eye, mouth or coat needs a
        // higher one here.
        ears = dice.below(8);
        eyes = dice.below(4);
        mouth = dice.below(4);
        coat = dice.below(4);
        width = dice.between(0.62f, 0.76f);
        tilt = dice.between(-0.05f, 0.05f);
    }
};

// Shapes come in an own coordinate system with the head's centre at (0, 0) and a height of about 1.2.
float earShape(int kind, float ax, float y, float width) {
    // The caller passes the absolute x, so one shape on the right gives both sides. Roots may
    // reach into the head, which is painted over them.
    switch (kind) {
        case 0:
            // Taking a little off the distance grows the triangle and rounds its corners.
            return polygon(ax, y,
                           {{width * 0.35f, -0.42f}, {width * 0.98f, -0.98f}, {width * 1.02f, -0.12f}}) -
                   0.04f;  // cat
        case 1:
            return circle(ax - width * 0.8f, y + 0.5f, 0.24f);  // bear
        case 2:
            return ellipse(ax - width * 0.42f, y + 0.82f, 0.15f, 0.44f);  // rabbit
        case 3:
            return polygon(ax, y, {{width * 0.3f, -0.5f}, {width * 0.62f, -1.05f}, {width * 0.7f, -0.4f}}) -
                   0.02f;  // horns
        case 4:
            return std::min(line(ax, y, {0.1f, -0.5f}, {0.3f, -0.92f}, 0.035f),
                            circle(ax - 0.31f, y + 0.95f, 0.11f));  // feelers
        case 5:
            return ellipse(ax - width * 1.05f, y - 0.02f, 0.16f, 0.42f);  // hanging
        case 6:
            return star(ax, y + 0.56f, 5, 0.46f, 0.2f);  // crest
        default:
            return std::min(ellipse(ax - 0.17f, y + 0.76f, 0.2f, 0.12f),
                            line(ax, y, {0, -0.5f}, {0, -0.8f}, 0.04f));  // sprout
    }
}

// Paints from back to front: outline, ears, head, coat, then the face, so that eyes and mouth lie
// on top of muzzle and patch.
void paintHead(const Pen& pen, const Looks& looks, float x0, float y0, float size) {
    auto in = [=](auto shape) {
        // Moves and scales a shape from head units to those of the pen. The result is multiplied
        // back to stay a distance: at size 0.72, 0.1 in head units is 0.072 outside, and edges
        // keep their width.
        return [=](float x, float y) { return shape((x - x0) / size, (y - y0) / size) * size; };
    };
    const float w = looks.width;
    auto ears = in([=](float x, float y) { return earShape(looks.ears, std::fabs(x), y, w); });
    auto head = in([=](float x, float y) { return ellipse(x, y, w, 0.6f); });
    const bool colourful = looks.ears == 3 || looks.ears == 6 || looks.ears == 7;
    // Ears and head share one ink shape beneath both, so no ink line runs where they meet.
    pen.fill([&](float x, float y) { return std::min(ears(x, y), head(x, y)); }, kInk, 0.05f * size);
    pen.fill(ears, colourful ? looks.accent : darker(looks.skin, 0.12f));
    pen.fill(head, pen.shade(lighter(looks.skin, 0.25f), darker(looks.skin, 0.1f)));

    if (looks.coat == 1) {  // a pale muzzle
        pen.fill(in([](float x, float y) { return ellipse(x, y - 0.27f, 0.36f, 0.26f); }), looks.mark);
    } else if (looks.coat == 2) {  // stripes
        for (float at : {-0.2f, 0.0f, 0.2f})
            pen.fill(in([=](float x, float y) {
                         // The outer stripes sit 0.2 * 0.4 = 0.08 lower than the middle one,
                         // following the curve of the head.
                         return ellipse(x - at, y + 0.5f - std::fabs(at) * 0.4f, 0.05f, 0.15f);
                     }),
                     darker(looks.skin, 0.35f));
    } else if (looks.coat == 3) {  // a patch around one eye
        pen.fill(in([](float x, float y) { return ellipse(x - 0.3f, y + 0.02f, 0.24f, 0.28f); }), looks.mark);
    }

    for (float side : {-1.0f, 1.0f}) {
        // The sign turns with the side, so one eye moves up as far as the other moves down.
        const float ex = side * 0.3f, tilt = looks.tilt * side;
        if (looks.eyes == 3) {  // closed and content
            pen.fill(in([=](float x, float y) {
                         // The absolute value makes a ring of the circle, and max keeps only its
                         // part above y = 0.04: an arch.
                         return std::max(std::fabs(circle(x - ex, y - 0.04f, 0.13f)) - 0.035f, y - 0.04f);
                     }),
                     kInk);
        } else {
            const float ry = looks.eyes == 1 ? 0.2f : 0.16f, rx = looks.eyes == 2 ? 0.16f : 0.115f;
            if (looks.eyes == 2)
                pen.fill(in([=](float x, float y) { return ellipse(x - ex, y - tilt, 0.2f, 0.21f); }),
                         kWhite);
            // With eyes 2 this is the pupil, 0.152 wide on a white of 0.2, so a white rim stays
            // visible.
            pen.fill(in([=](float x, float y) { return ellipse(x - ex, y - tilt, rx * 0.95f, ry); }), kInk);
            // The glint sits up and to the left in both eyes, not mirrored, as from one light.
            pen.fill(in([=](float x, float y) { return circle(x - ex + 0.035f, y - tilt + 0.07f, 0.05f); }),
                     kWhite);
            if (looks.mouth == 3) {  // bold brows
                pen.fill(in([=](float x, float y) {
                             // Multiplying by side mirrors the brow: its inner end is the lower
                             // one on both sides.
                             return line((x - ex) * side, y, {-0.14f, -0.16f}, {0.15f, -0.27f}, 0.035f);
                         }),
                         kInk);
            }
        }
        pen.fill(in([=](float x, float y) { return ellipse(x - side * 0.47f, y - 0.22f, 0.1f, 0.06f); }),
                 Color{0.98f, 0.45f, 0.5f, 0.55f}, 0, 2);
    }
    switch (looks.mouth) {
        case 0:
            pen.fill(in([](float x, float y) {
                         // A ring again, but cut to its part below y = 0.16: a smile.
                         return std::max(std::fabs(circle(x, y - 0.14f, 0.13f)) - 0.028f, 0.16f - y);
                     }),
                     kInk);
            break;
        case 1:
            pen.fill(
                in([](float x, float y) { return std::max(ellipse(x, y - 0.18f, 0.17f, 0.2f), 0.18f - y); }),
                Color{0.55f, 0.13f, 0.2f, 1});
            pen.fill(in([](float x, float y) {
                         // max keeps what both ellipses share, so the tongue, which would reach
                         // down to 0.47, ends with the mouth at 0.38.
                         return std::max(ellipse(x, y - 0.38f, 0.1f, 0.09f),
                                         ellipse(x, y - 0.18f, 0.17f, 0.2f));
                     }),
                     Color{0.97f, 0.5f, 0.53f, 1});
            break;
        case 2:
            pen.fill(in([](float x, float y) {
                         // Two small arcs whose rings meet at x = 0, since centre and radius are
                         // both 0.085.
                         return std::max(std::fabs(circle(std::fabs(x) - 0.085f, y - 0.16f, 0.085f)) - 0.026f,
                                         0.17f - y);
                     }),
                     kInk);
            break;
        default:
            pen.fill(in([](float x, float y) {
                         return line(x, y, {-0.15f, 0.25f}, {0.15f, 0.25f}, 0.028f);
                     }),
                     kInk);
            pen.fill(in([](float x, float y) {
                         return polygon(std::fabs(x), y, {{0.05f, 0.25f}, {0.14f, 0.25f}, {0.095f, 0.36f}});
                     }),
                     kWhite);
    }
}

}  // namespace

// A thumbnail: the head before its colour, or a monster. `share` leaves room below them.
void paintFace(Canvas& c, const Style& s) {
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height),
                share = s.number("share", 1);
    // fromHue uses only the fraction, so neighbouring seeds get distant hues: 1 gives 0.618, 2
    // gives 0.236.
    const Color back = s.hasColor ? s.color : fromHue(static_cast<float>(s.seed) * 0.618f, 0.45f, 0.85f);
    // A distance of -1 everywhere means full cover on every pixel.
    c.fill([](float, float) { return -1.0f; },
           [&](float x, float y) {
               // The cosine of ten times the angle is positive in ten sectors, which become the
               // light rays.
               const float ray = std::cos(std::atan2(y - h * 0.62f, x - w / 2) * 10) > 0 ? 0.08f : 0;
               return lighter(mix(lighter(back, 0.3f), darker(back, 0.3f), y / h), ray);
           });
    // The figure gets a clear canvas of its own, so its painters fit themselves to the smaller
    // size.
    Canvas figure(static_cast<int>(w * share), static_cast<int>(h * share));
    if (!paintHeroFace(figure, s))
        s.more.count("species") ? paintMonster(figure, s) : paintHead(Pen(figure), Looks(s), 0, 0.26f, 0.98f);
    // A fifth of the free height goes above the figure: of 100 rows with share 0.8, 4 are left
    // above and 16 below.
    figure.blendTo(c, (c.width - figure.width) / 2, (c.height - figure.height) / 5);
    const float corner = s.number("corner", 0);
    // Comes last, so that it rounds background and figure together.
    if (corner > 0)
        c.keepInside([=](float x, float y) { return box(x - w / 2, y - h / 2, w / 2, h / 2, corner); });
}

void paintCreature(Canvas& c, const Style& s) {
    if (paintHero(c, s)) return;
    const Looks looks(s);
    const Pen pen(c, 0.96f);
    pen.fill([](float x, float y) { return ellipse(x, y - 0.9f, 0.6f, 0.09f); }, kInk.withAlpha(0.25f), 0, 3);
    auto body = [&](float x, float y) {
        const float ax = std::fabs(x);
        // Trunk, feet and arms in one shape. With y running down, a hand at 0.08 is above the
        // shoulder at 0.3 and one at 0.52 hangs.
        return std::min({ellipse(x, y - 0.45f, 0.42f, 0.42f), ellipse(ax - 0.22f, y - 0.83f, 0.2f, 0.1f),
                         line(ax, y, {0.34f, 0.3f}, {0.56f, looks.mouth == 1 ? 0.08f : 0.52f}, 0.095f)});
    };
    auto tail = [&](float x, float y) {
        return looks.coat % 2 ? line(x, y, {0.3f, 0.7f}, {0.72f, 0.5f}, 0.07f)
                              : star(x - 0.62f, y - 0.62f, 5, 0.2f, 0.1f);
    };
    // As with the head, one ink shape lies under all; then the body covers the root of the tail.
    pen.fill([&](float x, float y) { return std::min(body(x, y), tail(x, y)); }, kInk, 0.04f);
    pen.fill(tail, looks.accent);
    pen.fill(body, pen.shade(lighter(looks.skin, 0.2f), darker(looks.skin, 0.2f)));
    pen.fill([](float x, float y) { return ellipse(x, y - 0.52f, 0.26f, 0.27f); }, looks.mark);
    if (s.symbol)
        pen.fill([&](float x, float y) { return s.symbol(x / 0.15f, (y - 0.52f) / 0.15f) * 0.15f; },
                 darker(looks.skin, 0.3f));
    // The head reaches from -0.672 to 0.192 and the trunk starts at 0.03, so the head must come
    // last to hide the neck.
    paintHead(pen, looks, 0, -0.24f, 0.72f);
}

}  // namespace pictures

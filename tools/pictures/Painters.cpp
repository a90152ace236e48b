/*
 * Paints the pictures of an interface, from panels and buttons to glows and title letters, each
 * kind with one function that reads its options from a Style and draws on the Canvas it is given.
 * findPainter is the way in: it looks a kind up in the table at the end and hands back the
 * function. A painter stacks its layers from back to front, so the order of its fills is part of
 * the picture. Shapes are functions that are negative inside; adding to their value shrinks them,
 * which is how rims are made. Canvas fills measure in pixels, a Pen in units around its own
 * middle, while colour functions get pixels in both.
 */
#include "tools/pictures/Painters.h"

#include "tools/pictures/Lettering.h"

namespace pictures {
namespace {

float widthOf(const Canvas& c) {
    return static_cast<float>(c.width);
}
float heightOf(const Canvas& c) {
    return static_cast<float>(c.height);
}
const Color kInk{0.12f, 0.14f, 0.22f, 1};

// A rounded rectangle over the whole canvas, `inset` pixels from its edges.
auto card(const Canvas& c, float inset, float corner) {
    // The half sizes are copied into the returned function, so it doesn't depend on the canvas
    // afterwards. The corner shrinks with the inset, which keeps nested cards evenly spaced round
    // the bend: corner 14 at inset 3 becomes 11, and it stops at 0.
    const float hw = widthOf(c) / 2, hh = heightOf(c) / 2;
    return [=](float x, float y) {
        return box(x - hw, y - hh, hw - inset, hh - inset, std::max(0.0f, corner - inset));
    };
}

// Centres the style's text in at most 90% of the width. `share` of the height is just the default
// letter size: a `size` in the style replaces it. Without text nothing is drawn, so painters can
// call this unconditionally.
void caption(Canvas& c, const Style& s, float share, const Color& color, const Color& rim, float rimWidth) {
    if (s.text.empty()) return;
    Lettering letters{s.number("size", heightOf(c) * share), color, rim, rimWidth};
    drawText(c, s.text, widthOf(c) / 2, heightOf(c) / 2, widthOf(c) * 0.9f, letters);
}

void symbolOn(const Pen& pen, Symbol symbol, const Color& color) {
    if (symbol) pen.fill(symbol, color);
}

// A rectangle, or one symbol as large as the picture.
void paintSolid(Canvas& c, const Style& s) {
    // A symbol replaces the rectangle altogether: `corner` and the text are then ignored.
    if (s.symbol) {
        const Pen pen(c);
        pen.fill(s.symbol, pen.shade(lighter(s.color, 0.3f), s.color));
        return;
    }
    c.fill(card(c, 0, s.number("corner", 0)), s.color);
    caption(c, s, 0.5f, kWhite, kInk, 1);
}

// Slanted stripes in both colours, `step` pixels wide.
void paintStripes(Canvas& c, const Style& s) {
    const float step = s.number("step", heightOf(c) * 0.8f);
    // x + y makes the stripes slant, and one period covers 2 * step of it, half of that inside.
    // Across a stripe x + y grows by about 1.4 per pixel, so the last factor turns the value back
    // into pixels: with step 20 it runs from -7 to 7.
    auto stripe = [=](float x, float y) {
        const float at = (x + y) / step / 2;
        return (std::fabs(at - std::floor(at) - 0.5f) - 0.25f) * step * 1.4f;
    };
    // A shape that is -1 everywhere fills the whole canvas.
    c.fill([](float, float) { return -1.0f; }, s.second);
    c.fill(stripe, Vertical{lighter(s.color, 0.25f), darker(s.color, 0.1f), 0, heightOf(c)});
}

// The body of a dialog or a list row; stretches well as a nine-slice.
void paintPanel(Canvas& c, const Style& s) {
    const float corner = s.number("corner", std::min({16.0f, widthOf(c) / 4, heightOf(c) / 4})),
                edge = s.number("edge", 3);
    // Three nested cards, largest first: with the default edge of 3 a dark rim of 1.5 pixels stays
    // visible, then a light one of 1.5, then the face.
    c.fill(card(c, 0, corner), darker(s.color, 0.45f));
    c.fill(card(c, edge * 0.5f, corner), lighter(s.color, 0.35f));
    c.fill(card(c, edge, corner), Vertical{lighter(s.color, 0.12f), darker(s.color, 0.08f), 0, heightOf(c)});
    caption(c, s, 0.4f, kWhite, darker(s.color, 0.55f), 2);
}

// What content lies on: white or pale, with a soft shadow. A lip in the second colour says that it can be
// tapped; lip=0 is flat. Stretches well as a nine-slice.
void paintCard(Canvas& c, const Style& s) {
    // A lip below 1 is raised to 1, the width of the rim on the other three sides, so lip=0 gives
    // an even outline.
    const float hw = widthOf(c) / 2, hh = heightOf(c) / 2, corner = s.number("corner", 14),
                lip = std::max(1.0f, s.number("lip", 5));
    // At a height of 100 with lip 5 the body covers rows 3 to 96 and the face 4 to 91: one pixel
    // of the second colour shows above, five below. The few pixels left free around the body are
    // room for the shadow.
    auto body = [=](float x, float y) { return box(x - hw, y - hh + 0.5f, hw - 4, hh - 3.5f, corner); };
    auto face = [=](float x, float y) {
        return box(x - hw, y - hh + lip / 2, hw - 5, hh - 4 - lip / 2, corner - 1);
    };
    c.fill([=](float x, float y) { return box(x - hw, y - hh - 1, hw - 4.5f, hh - 4.5f, corner); },
           Color{0.08f, 0.11f, 0.24f, 0.4f}, 10);
    c.fill(body, s.second);
    c.fill(face, Vertical{lighter(s.color, 0.5f), s.color, 3, hh});
}

// From the first colour down to the second.
void paintFade(Canvas& c, const Style& s) {
    c.fill(card(c, 0, s.number("corner", 0)), Vertical{s.color, s.second, 0, heightOf(c)});
}

// A border around a clear middle.
void paintFrame(Canvas& c, const Style& s) {
    const float small = std::min(widthOf(c), heightOf(c)), corner = s.number("corner", small * 0.14f),
                edge = s.number("edge", std::max(3.0f, small * 0.07f));
    auto outer = card(c, 0, corner), inner = card(c, edge, corner);
    // Inside the outer card and outside the inner one. The lambdas here hold references to locals,
    // so they must not outlive this call.
    auto ring = [&](float x, float y) { return std::max(outer(x, y), -inner(x, y)); };
    c.fill(ring, darker(s.color, 0.4f));
    // Shrinking the ring by 1.2 moves both of its edges, so the dark colour shows along the
    // outside and along the clear middle. An edge of 3 leaves a light band of 0.6.
    c.fill([&](float x, float y) { return ring(x, y) + 1.2f; },
           Vertical{lighter(s.color, 0.45f), s.color, 0, heightOf(c)});
}

void paintButton(Canvas& c, const Style& s) {
    const float h = heightOf(c), corner = s.number("corner", std::min(h / 2, 18.0f)),
                lip = std::max(2.0f, h * 0.07f);
    const float hw = widthOf(c) / 2, hh = h / 2;
    c.fill(card(c, 0, corner), darker(s.color, 0.5f));
    // The face ends `lip` pixels higher than an even rim would, so the dark card below it looks
    // like the button's thickness. At a height of 60 the lip is 4.2 and the face covers 2 to 53.8.
    auto face = [=](float x, float y) {
        return box(x - hw, y - hh + lip / 2, hw - 2, hh - 2 - lip / 2, std::max(0.0f, corner - 2));
    };
    c.fill(face, Vertical{lighter(s.color, 0.25f), darker(s.color, 0.06f), 0, h});
    // A faint shine, 2.5 pixels inside the face and cut off just above half the height.
    c.fill([&](float x, float y) { return std::max(face(x, y) + 2.5f, y - hh * 0.9f); },
           kWhite.withAlpha(0.16f));
    if (s.symbol) {
        // Alone the symbol stands in the middle; beside a text it moves to the left end.
        const float x = s.text.empty() ? hw : h * 0.5f;
        symbolOn(Pen(c, x, hh, h * 0.28f), s.symbol, kWhite);
    }
    if (!s.text.empty()) {
        // The text is centred in what the symbol leaves: at 200 by 60 the symbol takes 48, so the
        // middle is at 124. It also sits half a lip higher, in the middle of the raised face.
        const float left = s.symbol ? h * 0.8f : 0;
        drawText(c, s.text, (left + widthOf(c)) / 2, hh - lip / 2, (widthOf(c) - left) * 0.88f,
                 {s.number("size", h * 0.4f), kWhite, darker(s.color, 0.55f), std::max(1.0f, h * 0.03f)});
    }
}

// A strip for titles, its ends cut like a ribbon's.
void paintRibbon(Canvas& c, const Style& s) {
    const float w = widthOf(c), h = heightOf(c), notch = std::min(h * 0.3f, w * 0.1f);
    auto strip = [&](float x, float y) {
        const float fromEnd = std::min(x, w - x);
        // The cut is deepest at half the height and gone at top and bottom. At 300 by 40 the notch
        // is 12, so at y = 20 the strip starts 12 pixels from the end, at y = 10 it starts 6.
        return std::max({-y + 1, y - h + 1, (notch * (1 - std::fabs(y - h / 2) / (h / 2)) - fromEnd) * 0.8f});
    };
    c.fill(strip, darker(s.color, 0.4f));
    c.fill([&](float x, float y) { return strip(x, y) + 2; },
           Vertical{lighter(s.color, 0.15f), darker(s.color, 0.1f), 0, h});
    symbolOn(Pen(c, w / 2, h / 2, std::min(w, h) * 0.3f), s.symbol, kWhite);
    caption(c, s, 0.5f, kWhite, darker(s.color, 0.5f), 1.5f);
}

void paintTab(Canvas& c, const Style& s) {
    const float w = widthOf(c), h = heightOf(c), corner = std::min(h * 0.4f, 16.0f);
    // The box is twice as high as the canvas, so its lower round corners fall below the picture:
    // round on top, square at the foot.
    auto tab = [&](float x, float y) { return std::max(box(x - w / 2, y - h, w / 2, h, corner), y - h); };
    c.fill(tab, darker(s.color, 0.4f));
    c.fill([&](float x, float y) { return tab(x, y) + 2; }, Vertical{lighter(s.color, 0.2f), s.color, 0, h});
    symbolOn(Pen(c, w / 2, h / 2, std::min(w, h) * 0.3f), s.symbol, kWhite);
    caption(c, s, 0.42f, kWhite, darker(s.color, 0.5f), 1.5f);
}

// A symbol with a dark and a light rim, readable on everything.
void paintIcon(Canvas& c, const Style& s) {
    const Pen pen(c, 0.76f);
    // Without a symbol a text gets a disc to stand on; with neither there is a star.
    Symbol symbol = s.symbol ? s.symbol : findSymbol(s.text.empty() ? "star" : "disc");
    // The widest rim goes first and each fill covers the middle of the last. The pen's 0.76 leaves
    // room for it: a symbol that reaches 1 ends at 0.76 * 1.26, about 0.96 of the half size.
    pen.fill(symbol, kInk, 0.26f);
    pen.fill(symbol, kWhite, 0.13f);
    pen.fill(symbol, pen.shade(lighter(s.color, 0.3f), darker(s.color, 0.12f)));
    caption(c, s, 0.42f, kWhite, kInk, std::max(1.0f, heightOf(c) * 0.04f));
}

// A white symbol or a short text on a coloured disc (or shape=square …).
void paintBadge(Canvas& c, const Style& s) {
    const Pen pen(c, 0.92f);
    Symbol shape = findSymbol(s.word("shape", "disc"));
    // A `shape` that findSymbol doesn't know falls back to the disc.
    if (!shape) shape = findSymbol("disc");
    pen.fill(shape, darker(s.color, 0.5f), 0.1f);
    // pixels() converts to the pen's units, so the dark rim keeps at least 1.5 pixels on small
    // badges.
    pen.fill(shape, pen.shade(lighter(s.color, 0.3f), darker(s.color, 0.15f)),
             0.1f - pen.pixels(std::max(1.5f, heightOf(c) * 0.035f)));
    const Pen inner(c, 0.52f);
    if (s.symbol) {
        inner.fill(s.symbol, darker(s.color, 0.45f), 0.12f);
        inner.fill(s.symbol, kWhite);
    }
    caption(c, s, 0.46f, kWhite, darker(s.color, 0.55f), std::max(1.0f, heightOf(c) * 0.03f));
}

// The elements in a ring: each beats the one that its arrow points to.
void paintCycle(Canvas& c, const Style& s) {
    // The order is the rule that the picture teaches: flame points to leaf, leaf to bolt, bolt to
    // drop and drop to flame. Swapping rows changes who beats whom.
    static const struct {
        const char* symbol;
        Color color;
    } kElements[] = {{"flame", {0.93f, 0.33f, 0.27f, 1}},
                     {"leaf", {0.33f, 0.72f, 0.35f, 1}},
                     {"bolt", {0.95f, 0.76f, 0.2f, 1}},
                     {"drop", {0.26f, 0.56f, 0.9f, 1}}};
    const float half = std::min(widthOf(c), heightOf(c)) / 2;
    const Pen whole(c);
    whole.fill([](float x, float y) { return circle(x, y, 0.98f); }, s.color);
    whole.fill([](float x, float y) { return std::fabs(circle(x, y, 0.58f)) - 0.035f; }, kWhite);
    for (int i = 0; i < 4; ++i) {
        // Angle 0 is at the top and the elements go round clockwise, since y grows downwards.
        const float angle = kPi / 2 * static_cast<float>(i), across = std::sin(angle),
                    down = -std::cos(angle);
        // The arrow's head, an eighth of a turn further on
        const float u = std::sin(angle + kPi / 4), v = -std::cos(angle + kPi / 4);
        whole.fill(
            [=](float x, float y) {
                // Turns the point into the arrow's own axes: `along` follows the ring clockwise,
                // `outward` leads away from the middle. One polygon with its tip at along = 0.14
                // then serves all four arrows.
                const float along = -v * (x - 0.58f * u) + u * (y - 0.58f * v);
                const float outward = u * (x - 0.58f * u) + v * (y - 0.58f * v);
                return polygon(along, outward, {{-0.1f, -0.15f}, {0.14f, 0}, {-0.1f, 0.15f}});
            },
            kWhite);
        const Pen disc(c, half + across * half * 0.6f, half + down * half * 0.6f, half * 0.34f);
        disc.fill([](float x, float y) { return circle(x, y, 1); }, kWhite);
        disc.fill([](float x, float y) { return circle(x, y, 0.86f); }, kElements[i].color);
        const Pen sign(c, half + across * half * 0.6f, half + down * half * 0.6f, half * 0.22f);
        sign.fill(findSymbol(kElements[i].symbol), kWhite);
    }
}

// A puzzle panel: a glossy ball with its sign.
void paintBlock(Canvas& c, const Style& s) {
    const Pen pen(c, 0.97f);
    // With spikes the rim has teeth: it looks dangerous.
    const float spikes = s.number("spikes", 0);
    auto ball = [spikes](float x, float y) {
        // Adding `spikes` keeps fmod's argument positive, as atan2 is negative over half the
        // circle and fmod would keep that sign. tooth runs from 0 to 0.5, so the rim swings
        // between 0.98 and 0.83. A whole number of spikes is needed for the teeth to meet where
        // the angle wraps.
        const float tooth =
            spikes > 0 ? std::abs(std::fmod(std::atan2(y, x) / 6.2832f * spikes + spikes, 1.0f) - 0.5f) : 0;
        return circle(x, y, 0.98f - tooth * 0.3f);
    };
    pen.fill(ball, spikes > 0 ? kInk : darker(s.color, 0.55f));
    // 0.76 stays within the valleys between the teeth at 0.83, so a dark ring is left all round.
    const float radius = spikes > 0 ? 0.76f : 0.9f;
    pen.fill([radius](float x, float y) { return circle(x, y, radius); },
             [&, &canvas = c](float px, float py) {
                 const float x = px / widthOf(canvas) * 2 - 1, y = py / heightOf(canvas) * 2 - 1;
                 // Lit from above: 0.88 at the top edge, 0.55 in the middle, and 0 at the bottom
                 // after clamping.
                 const float light = clamp01(0.55f - 0.45f * y - 0.12f * length(x, y));
                 return mix(darker(s.color, 0.28f), lighter(s.color, 0.35f), light);
             });
    if (s.symbol) {
        const Pen sign(c, 0.54f);
        sign.fill(s.symbol, darker(s.color, 0.4f).withAlpha(0.8f), 0.13f);
        sign.fill(s.symbol, sign.shade(kWhite, lighter(s.color, 0.72f)));
    }
    pen.fill([](float x, float y) { return ellipse(x, y + 0.56f, 0.56f, 0.26f); }, kWhite.withAlpha(0.42f), 0,
             6);
    caption(c, s, 0.4f, kWhite, kInk, 2);
}

// A gauge's filling; `track` is what it runs in.
void paintBar(Canvas& c, const Style& s) {
    const float h = heightOf(c), corner = s.number("corner", h / 2);
    c.fill(card(c, 0, corner), Vertical{lighter(s.color, 0.45f), darker(s.color, 0.15f), 0, h});
    // The shine is a smaller card that turns clear below 45% of the height: in a bar 40 high it
    // covers about 9 to 18.
    c.fill(card(c, h * 0.22f, corner),
           [&](float, float y) { return kWhite.withAlpha(y < h * 0.45f ? 0.3f : 0); });
}
void paintTrack(Canvas& c, const Style& s) {
    const float h = heightOf(c), corner = s.number("corner", h / 2);
    // The dark default counts only if the style sets no colour of its own.
    const Color color = s.hasColor ? s.color : Color{0.16f, 0.18f, 0.26f, 1};
    c.fill(card(c, 0, corner), lighter(color, 0.55f));
    c.fill(card(c, 1.5f, corner), Vertical{darker(color, 0.35f), color, 0, h});
}

// Light for particles: all of them fade towards the edge.
void paintGlow(Canvas& c, const Style& s) {
    const float power = s.number("power", 2);
    const Pen pen(c);
    pen.fill([](float x, float y) { return circle(x, y, 1); },
             [&](float x, float y) {
                 const float r = length(x / widthOf(c) * 2 - 1, y / heightOf(c) * 2 - 1);
                 // The colour is the plain one from half the radius on, while alpha falls as (1 -
                 // r) to the power: with the default 2 it is 0.25 at r = 0.5. A higher power draws
                 // the light closer to the middle.
                 return mix(lighter(s.color, 0.7f), s.color, clamp01(r * 2))
                     .withAlpha(std::pow(clamp01(1 - r), power));
             });
}
void paintSpark(Canvas& c, const Style& s) {
    paintGlow(c, s);
    Pen(c, 0.9f).fill(s.symbol ? s.symbol : findSymbol("sparkle"), lighter(s.color, 0.6f), 0, 2);
}
// The picture's colour, or with rainbow=1 all of them in a circle.
Color toneAt(const Style& s, float x, float y) {
    // Maps atan2's range of -pi to pi onto 0 to 1, one full turn of hue, so the colours join
    // without a seam. The key's presence is enough.
    return s.more.count("rainbow") ? fromHue(std::atan2(y, x) / (2 * kPi) + 0.5f, 0.55f, 1)
                                   : lighter(s.color, 0.3f);
}

void paintHalo(Canvas& c, const Style& s) {
    const float at = s.number("radius", 0.78f), breadth = s.number("breadth", 0.2f);
    c.fill([](float, float) { return -1.0f; },
           [&](float x, float y) {
               const float u = x / widthOf(c) * 2 - 1, v = y / heightOf(c) * 2 - 1;
               // The fill covers the whole canvas and alpha alone draws the ring: strongest at
               // `radius`, gone at `breadth` to either side. The defaults span 0.58 to 0.98, just
               // short of the edge.
               return toneAt(s, u, v).withAlpha(smoothstep(breadth, 0, std::fabs(length(u, v) - at)));
           });
}
void paintRays(Canvas& c, const Style& s) {
    const float count = s.number("rays", 12);
    c.fill([](float, float) { return -1.0f; },
           [&](float px, float py) {
               const float x = px / widthOf(c) * 2 - 1, y = py / heightOf(c) * 2 - 1,
                           wave = std::cos(std::atan2(y, x) * count);
               // The cosine peaks `rays` times per turn, with the default 12 once every 30
               // degrees, and the second factor fades each ray out towards the rim.
               return toneAt(s, x, y).withAlpha(smoothstep(-0.1f, 0.5f, wave) * clamp01(1 - length(x, y)));
           });
}

// One moment of a thing bursting: a flash, then shards flying out and fading.
void paintBurst(Canvas& c, const Style& s) {
    // `out` starts fast and slows down: at half time it is already 0.75.
    const float t = s.phase, out = 1 - (1 - t) * (1 - t);
    Dice dice(s.seed / 1000 + 7);
    const Pen pen(c);
    pen.fill([&](float x, float y) { return std::fabs(circle(x, y, 0.25f + 0.65f * out)) - 0.12f * (1 - t); },
             lighter(s.color, 0.5f).withAlpha(1 - t), 0, 3);
    // The flash's alpha reaches 0 at t = 0.4 and would turn negative after that.
    if (t < 0.4f)
        pen.fill([&](float x, float y) { return circle(x, y, 0.65f * (0.5f + t)); },
                 kWhite.withAlpha(1 - t * 2.5f), 0, 8);
    for (int i = 0; i < 9; ++i) {
        // The dice are asked for the same numbers in the same order whatever t is, so a shard
        // keeps its direction from frame to frame as long as the dice start alike. Draw nothing
        // that depends on the phase before or within this loop.
        const float angle = (static_cast<float>(i) + dice.next() * 0.7f) * 2 * kPi / 9,
                    reach = dice.between(0.55f, 0.85f) * out,
                    size = dice.between(0.1f, 0.2f) * (1 - t * 0.7f);
        // The t * t term lets the shards sink as they fly, by 0.15 at the end.
        const float x0 = std::cos(angle) * reach, y0 = std::sin(angle) * reach + t * t * 0.15f;
        pen.fill(
            [&](float x, float y) {
                return s.symbol ? s.symbol((x - x0) / size, (y - y0) / size) * size
                                : star(x - x0, y - y0, 4, size, size * 0.5f);
            },
            mix(lighter(s.color, 0.4f), s.color, t).withAlpha(clamp01(1.6f * (1 - t))));
    }
}

// Jagged lines from the middle to the rim of a round thing.
void paintCracks(Canvas& c, const Style& s) {
    constexpr int kCracks = 6, kJoints = 4;
    Dice dice(s.seed + 3);
    const Pen pen(c);
    std::vector<std::pair<Point, Point>> lines;
    for (int i = 0; i < kCracks; ++i) {
        // One crack per sector of 60 degrees. Starting between 0.1 and 0.8 of it keeps neighbours
        // from starting out on the same line.
        const float angle = (static_cast<float>(i) + dice.between(0.1f, 0.8f)) * 2 * kPi / kCracks;
        Point from{0, 0};
        for (int joint = 1; joint <= kJoints; ++joint) {
            // The joints lie at 0.23, 0.46, 0.69 and 0.92 of the radius, each turned a little at
            // random around the crack's angle.
            const float reach = static_cast<float>(joint) / kJoints * 0.92f,
                        turn = angle + dice.between(-0.3f, 0.3f);
            const Point to{std::cos(turn) * reach, std::sin(turn) * reach};
            lines.emplace_back(from, to);
            from = to;
        }
    }
    auto cracks = [&](float width) {
        // Keeps a reference to `lines`, so the shape may be used only while this call runs.
        return [&lines, width](float x, float y) {
            float nearest = 9;
            for (const auto& [a, b] : lines) {
                // The width follows the segment's inner end: 1.1 times at the middle, about 0.41
                // times for the last one, so cracks taper outwards.
                nearest = std::min(nearest, line(x, y, a, b, width * (1.1f - length(a.x, a.y))));
            }
            return nearest;
        };
    };
    pen.fill(cracks(0.07f), s.color.withAlpha(0.7f));
    pen.fill(cracks(0.03f), s.second);
}

// A floor that rises to both sides: `rise` points within `run`.
void paintBowl(Canvas& c, const Style& s) {
    const float rise = s.number("rise", heightOf(c) / 2), run = s.number("run", widthOf(c) / 3);
    auto ground = [&](float x, float y) {
        // The surface is at the canvas's top at both ends and sinks to `rise` in the middle. At
        // 300 by 100 the defaults are 50 and 100: at x = 50 the ground starts at y = 25, from 100
        // to 200 at y = 50.
        return rise * std::min(1.0f, std::min(x, widthOf(c) - x) / run) - y;
    };
    c.fill(ground, darker(s.color, 0.45f));
    c.fill([&](float x, float y) { return ground(x, y) + 2; }, lighter(s.color, 0.45f));
    c.fill([&](float x, float y) { return ground(x, y) + 5; },
           Vertical{lighter(s.color, 0.12f), darker(s.color, 0.2f), 0, heightOf(c)});
}

// Words only, as on a title or a result.
// Arrows from one thing down to so many, `step` apart.
void paintWays(Canvas& c, const Style& s) {
    constexpr float kWidth = 3.2f, kHead = 9;
    // The last 3 pixels stay free because the dark rim grows the arrows by 2.
    const float middle = static_cast<float>(c.width) / 2, end = static_cast<float>(c.height) - 3,
                fork = end * 0.36f;
    const int count = static_cast<int>(s.number("to", 1));
    // Centres the arrows: three with step 66 stand at -66, 0 and 66. One arrow gives half = 0 and
    // so no crossbar.
    const float step = s.number("step", 66), half = step * static_cast<float>(count - 1) / 2;
    auto ways = [=](float x, float y) {
        x -= middle;
        float nearest = std::min(line(x, y, {0, 4}, {0, fork}, kWidth),
                                 half > 0 ? line(x, y, {-half, fork}, {half, fork}, kWidth) : 9);
        for (int i = 0; i < count; ++i) {
            const float at = static_cast<float>(i) * step - half;
            nearest =
                std::min({nearest, line(x, y, {at, fork}, {at, end - kHead}, kWidth),
                          polygon(x, y, {{at - kHead, end - kHead}, {at + kHead, end - kHead}, {at, end}})});
        }
        return nearest;
    };
    c.fill([=](float x, float y) { return ways(x, y) - 2; }, kInk);
    c.fill(ways, s.color);
}

void paintWords(Canvas& c, const Style& s) {
    const float h = heightOf(c);
    Lettering letters{s.number("size", h * 0.72f), s.color, s.second, std::max(1.5f, h * 0.05f)};
    // The rim lies outside the letters, so both of its sides are taken off the width.
    drawText(c, s.text, widthOf(c) / 2, h / 2, widthOf(c) - letters.rimWidth * 2 - 2, letters);
}

// Large letters for great moments: shaded, with a rim in the second colour and a dark one around it.
void paintTitle(Canvas& c, const Style& s) {
    const float h = heightOf(c), rim = h * 0.045f, room = widthOf(c) - rim * 5;
    Lettering letters{s.number("size", h * 0.7f), kInk, kInk, rim * 2.2f};
    // The dark letters go first, a bit lower, and both passes get the same room and size so that
    // they cover each other. At a height of 100 the dark rim is 9.9, the coloured one 4.5 and the
    // shift 3.15: about 2.3 of dark shows above and 8.6 below.
    drawText(c, s.text, widthOf(c) / 2, h / 2 + rim * 0.7f, room, letters);
    letters.rim = s.second;
    letters.rimWidth = rim;
    letters.color = lighter(s.color, 0.5f);
    letters.foot = darker(s.color, 0.08f);
    drawText(c, s.text, widthOf(c) / 2, h / 2, room, letters);
}

// Stands in for what is still to be downloaded.
void paintMissing(Canvas& c, const Style& s) {
    const Color paper{0.78f, 0.8f, 0.85f, 1}, ink{0.5f, 0.53f, 0.6f, 1};
    // Sizes follow the shorter side, so the sign fits wide and tall pictures alike.
    const float small = std::min(widthOf(c), heightOf(c));
    c.fill(card(c, 0, small * 0.1f), ink);
    c.fill(card(c, 2, small * 0.1f), paper);
    const Pen pen(c, widthOf(c) / 2, heightOf(c) * 0.42f, small * 0.24f);
    pen.fill(findSymbol("question"), ink);
    drawText(c, s.text.empty() ? "NO IMAGE" : s.text, widthOf(c) / 2, heightOf(c) * 0.82f, widthOf(c) * 0.84f,
             {small * 0.15f, ink, kClear, 0});
}

struct Row {
    const char* kind;
    Painter painter;
};

// The names that styles may ask for. A new painter needs a row here to be found. The search takes
// the first match, so names must be unique; the alphabetical order is just for readers.
constexpr Row kPainters[] = {
    {"background", paintBackground},
    {"badge", paintBadge},
    {"banner", paintBanner},
    {"bar", paintBar},
    {"block", paintBlock},
    {"bowl", paintBowl},
    {"burst", paintBurst},
    {"button", paintButton},
    {"card", paintCard},
    {"cracks", paintCracks},
    {"creature", paintCreature},
    {"cycle", paintCycle},
    {"egg", paintEgg},
    {"face", paintFace},
    {"fade", paintFade},
    {"fork", paintFork},
    {"frame", paintFrame},
    {"glow", paintGlow},
    {"halo", paintHalo},
    {"hen", paintHen},
    {"icon", paintIcon},
    {"lesson", paintLesson},
    {"missing", paintMissing},
    {"monster", paintMonster},
    {"nest", paintNest},
    {"panel", paintPanel},
    {"rays", paintRays},
    {"ribbon", paintRibbon},
    {"solid", paintSolid},
    {"spark", paintSpark},
    {"splash", paintSplash},
    {"spray", paintSpray},
    {"stage", paintStage},
    {"stripes", paintStripes},
    {"tab", paintTab},
    {"title", paintTitle},
    {"tongue", paintTongue},
    {"track", paintTrack},
    {"ways", paintWays},
    {"words", paintWords},
};

}  // namespace

// Compares the exact spelling, upper and lower case included. An unknown kind gives nullptr, which
// the caller has to check before calling the result.
Painter findPainter(const std::string& kind) {
    for (const Row& row : kPainters) {
        if (kind == row.kind) return row.painter;
    }
    return nullptr;
}

}  // namespace pictures

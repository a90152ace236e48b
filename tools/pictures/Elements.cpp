// What the elements look like in battle: a tongue of fire, a splash, a spray of leaves, a forked bolt. All
// from a deep colour outside to white within.
#include "tools/pictures/Painters.h"

namespace pictures {
namespace {

// One of the nested coats of paint that paintTongue and paintSplash lay over each other.
struct Layer {
    float share;  // of the whole shape
    Color color;
};

// Ordered from the largest to the smallest, as each is painted over the one before; the other way
// round the large one would hide the rest.
std::vector<Layer> layersOf(const Style& s) {
    return {
        {1, s.color.withAlpha(0.9f)}, {0.72f, lighter(s.color, 0.35f)}, {0.46f, lighter(s.second, 0.75f)}};
}

// A teardrop whose tip is blown aside.
float lick(float x, float y, float tip, float bend) {
    const float t = clamp01((y - tip) / (0.95f - tip));  // from the tip down
    // The middle line is straight at the ground, where t = 1, and ends at bend * sin(2.6) at the
    // tip. The distance above the tip uses the same point, so both must change together.
    const float middle = bend * std::sin((1 - t) * 2.6f) * (1 - t);
    // Zero at both ends; halfway down it is 0.62 * 0.574 * 0.935 = 0.33. max keeps rounding from
    // giving sqrt a negative number.
    const float half = 0.62f * std::pow(t, 0.8f) * std::sqrt(std::max(0.0f, 1 - std::pow(t, 3.0f)));
    if (y < tip) return length(x - bend * std::sin(2.6f), y - tip);
    if (y > 0.95f) return length(x, y - 0.95f);
    // Measured sideways only, which is too much where the edge slants, hence the 0.7.
    return (std::fabs(x - middle) - half) * 0.7f;
}

}  // namespace

void paintTongue(Canvas& c, const Style& s) {
    const float hw = static_cast<float>(c.width) / 2, hh = static_cast<float>(c.height) / 2;
    for (const Layer& layer : layersOf(s)) {
        // Dividing by it shrinks the flame towards y = 0.92: at 0.46 the main tip moves from -0.95
        // to 0.92 - 1.87 * 0.46 = 0.06.
        const float k = layer.share;
        c.fill(
            [&](float px, float py) {
                // Smaller ones inside stand on the same ground.
                const float x = (px / hw - 1) / k, y = ((py / hh - 1) - 0.92f) / k + 0.92f;
                // The side tongues are narrower, start lower and bend outwards, each to its own
                // side.
                const float left = lick((x + 0.42f) * 1.7f, y, -0.25f, -0.5f),
                            right = lick((x - 0.45f) * 1.8f, y, 0.0f, 0.55f);
                // hw * k leads back to pixels; 0.6 is about 1 / 1.7 and makes up for the squeezed
                // x of the side tongues.
                return std::min({lick(x * 1.25f, y, -0.95f, 0.4f), left, right}) * hw * k * 0.6f;
            },
            Vertical{layer.color, lighter(layer.color, 0.25f), 0, static_cast<float>(c.height)}, 5);
    }
}

void paintSplash(Canvas& c, const Style& s) {
    constexpr int kJets = 9;
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    for (const Layer& layer : layersOf(s)) {
        // Starts anew for each layer, so all three draw the same numbers and their jets lie on top
        // of each other. The draws must therefore not depend on the layer.
        Dice dice(s.seed + 5);
        for (int i = 0; i < kJets; ++i) {
            // Nine jets run from -0.89 over 0 to 0.89.
            const float share = (static_cast<float>(i) + 0.5f) / kJets * 2 - 1;  // from left to right
            // The outermost jets reach 1 - 0.55 * 0.79 = 0.57 of the height that the middle one
            // would with the same draw.
            const float rise = (1 - 0.55f * share * share) * dice.between(0.6f, 0.95f);
            const Point foot{w * (0.5f + 0.13f * share), h * 0.93f},
                top{w * (0.5f + 0.44f * share), h * (1 - rise)};
            const float thick = w * dice.between(0.035f, 0.055f) * layer.share;
            // A jet is thinner than the drop at its end.
            c.fill(
                [&](float x, float y) {
                    // 0 at the foot, 1 at the top. The lowest top is at about 0.66 h, well above
                    // the foot at 0.93 h, so the divisor stays positive.
                    const float up = clamp01((foot.y - y) / (foot.y - top.y));
                    // Squared, so the jet leaves the foot upright and leans out later: halfway up
                    // it has gone a quarter of the way.
                    const Point bend{foot.x + (top.x - foot.x) * up * up, y};
                    // Beyond its ends the jet counts as far away, and only the drop is left there.
                    const float jet =
                        y > top.y && y < foot.y ? std::fabs(x - bend.x) - thick * (1.3f - 0.8f * up) : 99.0f;
                    return std::min(jet, circle(x - top.x, y - top.y, thick * 1.15f));
                },
                layer.color, 2);
            const Point drop{top.x + w * 0.05f * share, top.y - h * dice.between(0.0f, 0.12f)};
            c.fill([&](float x, float y) { return circle(x - drop.x, y - drop.y, thick * 0.6f); },
                   layer.color, 2);
        }
        // The pool joins the feet, which lie within 0.116 w of the middle; even the smallest layer
        // reaches 0.138 w.
        c.fill([&](float x,
                   float y) { return ellipse(x - w / 2, y - h * 0.92f, w * 0.3f * layer.share, h * 0.07f); },
               layer.color, 3);
    }
}

void paintSpray(Canvas& c, const Style& s) {
    constexpr int kLeaves = 11;
    const Symbol leaf = findSymbol("leaf");
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    Dice dice(s.seed + 11);
    for (int i = 0; i < kLeaves; ++i) {  // in a whirl, larger towards its open end
        // The angle goes from 0.4 to 5.6 radians, not quite a full turn, which leaves the whirl
        // open.
        const float share = static_cast<float>(i) / (kLeaves - 1), angle = 0.4f + share * 5.2f;
        const float reach = 0.12f + 0.3f * share;
        const Point at{w * (0.5f + reach * std::cos(angle)), h * (0.5f + reach * std::sin(angle))};
        const float size = w * (0.07f + 0.06f * share), turn = angle + dice.between(0.6f, 1.4f);
        const float cosine = std::cos(turn), sine = std::sin(turn);
        const auto shape = [&](float x, float y) {
            const float dx = (x - at.x) / size, dy = (y - at.y) / size;
            // Turns the point back into the leaf's own directions. Turning keeps lengths, so only
            // the size has to be multiplied back.
            return leaf(dx * cosine + dy * sine, dy * cosine - dx * sine) * size;
        };
        // A dark copy, 2.5 pixels larger, goes under each leaf, so leaves that overlap stay apart.
        c.fill([&](float x, float y) { return shape(x, y) - 2.5f; }, darker(s.color, 0.35f), 2);
        c.fill(shape, mix(s.color, lighter(s.second, 0.6f), dice.next()), 1.5f);
    }
}

void paintFork(Canvas& c, const Style& s) {
    constexpr int kJoints = 7;
    const float w = static_cast<float>(c.width), h = static_cast<float>(c.height);
    Dice dice(s.seed + 3);
    // lines[i] is drawn with widths[i], so whatever adds to one list must add as many entries to
    // the other.
    std::vector<std::pair<Point, Point>> lines;
    std::vector<float> widths;
    Point from{w * 0.5f, 2};
    for (int i = 1; i <= kJoints; ++i) {
        const float side = i % 2 ? 1.0f : -1.0f;
        // Joints swing right and left in turn; the last returns to the middle, 4 pixels above the
        // lower edge.
        const Point to{w * (0.5f + (i == kJoints ? 0 : side * dice.between(0.06f, 0.2f))),
                       h * (static_cast<float>(i) / kJoints) - (i == kJoints ? 4.0f : 0.0f)};
        lines.emplace_back(from, to);
        widths.push_back(1);
        if (i > 1 && i < kJoints) {  // a branch, with a joint of its own
            // Leaves on the side to which the bolt has just swung, so it points away from the next
            // stretch.
            const Point joint{to.x + side * w * dice.between(0.1f, 0.16f), to.y + h * 0.06f};
            lines.emplace_back(to, joint);
            lines.emplace_back(joint,
                               Point{joint.x + side * w * 0.06f, joint.y + h * dice.between(0.05f, 0.12f)});
            widths.insert(widths.end(), {0.55f, 0.35f});
        }
        from = to;
    }
    const auto fork = [&](float thick) {
        // thick is copied, since the returned shape outlives the call; the lists are shared and
        // must be complete by then.
        return [&, thick](float x, float y) {
            float nearest = 999;
            for (std::size_t i = 0; i < lines.size(); ++i)
                nearest = std::min(nearest, line(x, y, lines[i].first, lines[i].second, thick * widths[i]));
            return nearest;
        };
    };
    // The wide soft edge makes the glow: at w = 200 it fades over 18 pixels. Colour and white core
    // follow, each thinner.
    c.fill(fork(w * 0.035f), s.color.withAlpha(0.55f), w * 0.09f);
    c.fill(fork(w * 0.03f), lighter(s.color, 0.3f), 3);
    c.fill(fork(w * 0.014f), kWhite, 2);
}

}  // namespace pictures

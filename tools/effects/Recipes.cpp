/*
 * Builds an Effect from an Order by one of several recipes, which findRecipe picks by name. A
 * recipe makes a Stage, whose helpers append pieces with timed keys for place, scale, rotation and
 * opacity, then adds events, sounds and the length, and returns the Stage's effect. Times are
 * seconds from the effect's start, and most recipes hang theirs on one moment, `blow`. The Stage's
 * dice are shared by its helpers, so a draw added or moved changes the pieces that come after it.
 */
#include "tools/effects/Recipes.h"

#include "tools/pictures/Painters.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace effects {
namespace {

using pictures::Dice;
// A full turn in radians, as std::cos and std::sin take it.
constexpr float kRound = 6.2831853f;

// The colours, frames and sound that a recipe takes from the order's look. An empty `great` is
// allowed: strike then shows a sign, and sweep columns of light.
struct Look {
    const char* name;
    Rgb deep, light;
    const char *mark, *great;  // small and large pieces
    const char* sound;         // of its blow
};

// The first row must stay first, for lookOf falls back to it.
constexpr Look kLooks[] = {
    {"none", {170, 170, 195}, {245, 245, 255}, "disc", "", "sse_EffectBlow"},
    {"fire", {240, 70, 30}, {255, 215, 130}, "flame", "blaze", "sse_EffectFire"},
    {"aqua", {40, 125, 245}, {180, 235, 255}, "drop", "splash", "sse_EffectAqua"},
    {"wood", {50, 165, 65}, {210, 255, 155}, "leaf", "spray", "sse_EffectWood"},
    {"elec", {245, 180, 25}, {255, 250, 175}, "bolt", "fork", "sse_EffectElec"},
    {"heart", {245, 95, 160}, {255, 215, 230}, "heart", "", "sse_StatusUp"},
    {"dark", {95, 35, 160}, {205, 150, 255}, "moon", "", "sse_EffectDark"},
    {"ice", {70, 165, 235}, {225, 250, 255}, "snow", "", "sse_EffectIce"},
    {"gold", {245, 170, 40}, {255, 242, 185}, "star", "", "sse_StatusUp"},
    {"green", {50, 185, 95}, {205, 255, 205}, "plus", "", "sse_StatusUp"},
    {"blue", {55, 135, 240}, {190, 225, 255}, "star", "", "sse_StatusUp"},
    {"violet", {150, 60, 215}, {230, 175, 255}, "disc", "", "sse_StatusDown"},
    {"poison", {120, 165, 30}, {215, 240, 110}, "skull", "", "sse_StatusDown"},
    {"red", {225, 45, 45}, {255, 190, 170}, "disc", "", "sse_EffectBlow"},
    {"steel", {120, 130, 150}, {230, 238, 250}, "gear", "", "sse_EffectBlow"},
};

// The reference points into the constant table, so a Stage can keep it without a copy.
const Look& lookOf(const std::string& name) {
    for (const Look& look : kLooks) {
        if (name == look.name) return look;
    }
    return kLooks[0];
}

// Gives a file name the same seed on each run, so that making the lists again doesn't reshuffle
// the pieces. The bytes are read as unsigned, so letters outside ASCII don't depend on the sign of
// char, and the product wraps as unsigned numbers do. The result lies between 0 and 9972.
unsigned seedOf(const std::string& text) {
    unsigned hash = 2166136261u;
    for (unsigned char c : text) hash = (hash ^ c) * 16777619u;
    return hash % 9973;
}

// What a recipe puts together.
class Stage {
public:
    explicit Stage(const Order& order) : look(lookOf(order.look)), dice(seedOf(order.file)) {}

    // Finish the returned piece before adding another, as the recipes do: a further push_back may
    // move the pieces and leave the reference dangling.
    Piece& add(const std::string& frame, Rgb color, bool isLight = false) {
        effect.pieces.push_back({frame, color, isLight, {}, {}, {}, {}});
        return effect.pieces.back();
    }
    // Seen from `from`, fully until `until`, gone at `end`.
    static void show(Piece& piece, float from, float in, float until, float end, float opacity = 255) {
        // std::max keeps the keys in order when the fade-in is longer than the time until `until`:
        // from 0, in 0.1, until 0.05 gives 0, 0.1, 0.1 and then `end`. `end` itself isn't
        // corrected, so it must lie after from + in.
        piece.opacity = {{from, 0}, {from + in, opacity}, {std::max(until, from + in), opacity}, {end, 0}};
    }

    // A circle that opens. Seen from the side it is flat.
    void ring(float at, float seconds, float from, float to, Rgb color, float y = 0, float flatness = 1) {
        Piece& piece = add("ring", color, true);
        piece.pos = {{at, 0, y}};
        // Flatness shrinks the height alone: with 0.28 a ring that opens to 3 is 3 wide and 0.84
        // high, as if it lay on the ground.
        piece.scale = {{at, from, from * flatness, "sineOut"}, {at + seconds, to, to * flatness}};
        show(piece, at, 0.02f, at + seconds * 0.3f, at + seconds);
    }
    void flash(float at, float seconds, float size, Rgb color, float y = 0, float flatness = 1) {
        Piece& piece = add("glow", color, true);
        piece.pos = {{at, 0, y}};
        // Starts at half its size, so that it is bright at once and swells while it fades.
        piece.scale = {{at, size * 0.5f, size * 0.5f * flatness, "sineOut"},
                       {at + seconds, size, size * flatness}};
        show(piece, at, 0.03f, at + seconds * 0.25f, at + seconds, 230);
    }
    void rays(float at, float seconds, float size, Rgb color, float y = 0) {
        Piece& piece = add("rays", color, true);
        piece.pos = {{at, 0, y}};
        piece.scale = {{at, size * 0.3f, size * 0.3f, "sineOut"}, {at + seconds, size, size}};
        // A slow turn over the whole life keeps the rays from looking like a still picture.
        piece.rotation = {{at, 0}, {at + seconds, 45}};
        show(piece, at, 0.03f, at + seconds * 0.4f, at + seconds, 210);
    }
    // Marks that come from around, ever faster.
    void gather(const std::string& frame, int count, float until, float reach, float y = 0) {
        for (int i = 0; i < count; ++i) {
            // Each mark gets its own sector and strays over at most 0.6 of it. Six marks have
            // sectors of 60 degrees and stray up to 36, so they surround the middle without
            // standing evenly.
            const float angle =
                kRound * (static_cast<float>(i) + dice.between(0, 0.6f)) / static_cast<float>(count);
            // Starts spread over the first 35 percent of the time, yet the marks arrive together
            // at `until`. With until 0.33 the last may start at about 0.12.
            const float far = reach * dice.between(0.75f, 1.1f), start = until * dice.between(0, 0.35f);
            Piece& piece = add(frame, i % 2 ? look.light : look.deep, i % 2);
            piece.pos = {{start, far * std::cos(angle), y + far * std::sin(angle), "exponentialIn"},
                         {until, 0, y}};
            const float size = dice.between(0.35f, 0.65f);
            piece.scale = {{start, size, size}, {until, size * 0.5f, size * 0.5f}};
            piece.rotation = {{start, dice.between(-40, 40)}};
            // Gone exactly at `until`, when the blow takes their place.
            show(piece, start, 0.1f, until - 0.02f, until);
        }
    }
    // Marks that fly off, turn and shrink.
    void scatter(const std::string& frame, int count, float at, float seconds, float reach, float size,
                 float y = 0, float flatness = 1) {
        for (int i = 0; i < count; ++i) {
            const float angle =
                kRound * (static_cast<float>(i) + dice.between(0, 0.8f)) / static_cast<float>(count);
            const float far = reach * dice.between(0.6f, 1), big = size * dice.between(0.6f, 1.1f);
            // Three kinds take turns: deep, light with isLight set, and light without it.
            Piece& piece = add(frame, i % 3 ? look.light : look.deep, i % 3 == 1);
            // The marks start a quarter of the way out, not in one point. Flatness acts on the
            // height alone: reach 330 with 0.4 goes at most 330 sideways, but 132 up or down.
            piece.pos = {
                {at, far * 0.25f * std::cos(angle), y + far * 0.25f * flatness * std::sin(angle), "sineOut"},
                {at + seconds, far * std::cos(angle), y + far * flatness * std::sin(angle)}};
            piece.scale = {{at, big, big}, {at + seconds, big * 0.3f, big * 0.3f}};
            // Kept in a variable because both keys need it: the spin of up to 160 either way is
            // added to the mark's own first tilt.
            const float turn = dice.between(-60, 60);
            piece.rotation = {{at, turn}, {at + seconds, turn + dice.between(-160, 160)}};
            show(piece, at, 0.03f, at + seconds * 0.5f, at + seconds);
        }
    }
    // Sparks that rise from a line, or sink.
    void rise(const std::string& frame, int count, float at, float seconds, float width, float way, Rgb color,
              float y = 0, float size = 0.4f) {
        for (int i = 0; i < count; ++i) {
            // The width is cut into `count` slots around the middle, and a spark stays within 0.2
            // to 0.8 of its slot. With width 110 and count 8 the first lies between -52.25 and
            // -44.
            const float x =
                width *
                ((static_cast<float>(i) + dice.between(0.2f, 0.8f)) / static_cast<float>(count) - 0.5f);
            // The latest start is 0.4 of the time and a spark lives for 0.6 of it, so none
            // outlasts at + seconds. With 0.5 seconds that is a start up to 0.2 later and a life
            // of 0.3.
            const float start = at + seconds * dice.between(0, 0.4f), end = start + seconds * 0.6f;
            Piece& piece = add(frame, color, true);
            // A negative `way` makes them sink. The paths spread by 15 percent on the way.
            piece.pos = {{start, x, y, "sineOut"}, {end, x * 1.15f, y + way * dice.between(0.6f, 1)}};
            const float big = size * dice.between(0.6f, 1.2f);
            piece.scale = {{start, big, big}, {end, big * 0.4f, big * 0.4f}};
            show(piece, start, 0.05f, start + 0.2f * seconds, end);
        }
    }
    // The sign that tells what it is: with a rim, so that it is read on any ground.
    void sign(const std::string& symbol, float at, float until, float size, float y, float drift = 0) {
        // The glow behind the sign grows with it only up to 3.2: size 1 gives 2.2, but 1.96 would
        // give 4.3 and is held back.
        flash(at, until - at, std::min(size * 2.2f, 3.2f), look.deep, y);
        const auto one = [&](Rgb color, float share) {
            Piece& piece = add(symbol, color);
            const float big = size * share;
            // Drift isn't even around y: with 10 the sign goes from y - 5 to y + 10.
            piece.pos = {{at, 0, y - drift * 0.5f, "sineOut"}, {until, 0, y + drift}};
            // Popping up takes 0.2 seconds, so `until` must be later than at + 0.2, or the keys
            // lose their order.
            piece.scale = {{at, big * 0.2f, big * 0.2f, "backOut"}, {at + 0.2f, big, big}, {until, big, big}};
            show(piece, at, 0.06f, until - 0.18f, until);
        };
        // The rim is the same frame in a third of the deep colour and 22 percent larger. It is
        // added first, so that the light one follows it in the list of pieces.
        one({look.deep.r / 3, look.deep.g / 3, look.deep.b / 3}, 1.22f);
        one(look.light, 1);
    }
    // A great piece that stands on its ground and shoots up.
    void grow(const std::string& frame, float at, float until, float x, float ground, float height,
              float size) {
        // White, where other pieces are given the look's colours.
        Piece& piece = add(frame, {255, 255, 255});
        const auto key = [&](float time, float wide, float high, const char* ease) {
            // The piece is placed by its middle, so the middle rises by half the present height
            // and the foot stays on the ground. With height 230, size 1 and high 1.15 the middle
            // is 132.25 above it.
            piece.pos.push_back({time, x, ground + height * size * high / 2, ease});
            piece.scale.push_back({time, size * wide, size * high, ease});
        };
        // Flat at first, then stretched, squashed and stretched again, which makes it spring. The
        // steps are fixed in seconds, so `until` must be later than at + 0.26.
        key(at, 0.5f, 0.08f, "sineOut");
        key(at + 0.14f, 0.85f, 1.15f, "sineInOut");
        key(at + 0.26f, 1.1f, 0.85f, "sineInOut");
        key(until, 0.7f, 1.1f, "linear");
        show(piece, at, 0.03f, until - 0.16f, until);
    }
    // A column of light on its ground.
    void column(float at, float until, float x, float ground, Rgb color, float width, float height) {
        Piece& piece = add("glow", color, true);
        const auto key = [&](float time, float wide, float high, const char* ease) {
            // The place is lifted in step with the height, so that the light seems to grow out of
            // the ground: height 2.6 at full scale puts it 143 above.
            piece.pos.push_back({time, x, ground + 55 * height * high, ease});
            piece.scale.push_back({time, width * wide, height * high, ease});
        };
        key(at, 0.3f, 0.2f, "sineOut");
        key(at + 0.2f, 1, 1, "linear");
        key(until, 0.3f, 1.15f, "linear");
        // Fades over the last 40 percent of its time while the keys above narrow it.
        show(piece, at, 0.05f, at + (until - at) * 0.6f, until);
    }
    void cue(float time, const char* name) { effect.events.push_back({time, name}); }
    void sound(float time, const char* name) { effect.sounds.push_back({time, name}); }
    // The events that callers wait for, in their order.
    void cues(float blow) {
        // For a blow at 0.33 these come at 0.33, 0.43 and 0.48. The effect's length must reach
        // beyond blow + 0.15, or the last one comes after its end.
        cue(blow, "DAMAGE");
        cue(blow + 0.1f, "NEXT");
        cue(blow + 0.15f, "CONNECT");
    }

    // Refers to a row of kLooks, which outlives the Stage.
    const Look& look;
    Dice dice;
    // The recipe sets its length last and returns it by value.
    Effect effect;
};

// ---- Attacks ----

// One enemy: marks fly in, and the element breaks out of it.
Effect strike(const Order& order) {
    Stage s(order);
    // A higher level strikes later and larger: level 1 has its blow at 0.33 with size 0.88, level
    // 4 at 0.42 with 1.27.
    const float level = order.number("level", 1), blow = 0.3f + 0.03f * level, size = 0.75f + 0.13f * level;
    // "star" is what an Order holds when no symbol was written, so it stands for the look's own
    // mark here, even if somebody writes it. Both are std::string, so the comparisons below
    // compare text and not pointers.
    const std::string symbol = order.symbol == "star" ? s.look.mark : order.symbol, great = s.look.great;
    s.gather(symbol, 5 + static_cast<int>(level), blow, 150 + 10 * level);
    // A short flash 0.12 before the blow announces it, while the gathered marks close in.
    s.flash(blow - 0.12f, 0.2f, 1 + 0.2f * level, s.look.light);
    s.rays(blow, 0.5f, 1.4f + 0.25f * level, s.look.deep);
    s.flash(blow, 0.4f, 2 + 0.4f * level, s.look.deep);
    // One ring more for every three levels: one at 1 and 2, two from 3 to 5.
    for (int i = 0; i < 1 + static_cast<int>(level) / 3; ++i)
        s.ring(blow + 0.07f * static_cast<float>(i), 0.4f, 0.3f, 1.1f + 0.25f * level, s.look.light);
    if (great == "blaze" || great == "fork") {
        const bool isBolt = great == "fork";
        const int count = level > 3 ? 3 : level > 1 ? 2 : 1;
        for (int i = 0; i < count; ++i) {
            // Centred for whatever count: one stands at 0, two at -37.5 and 37.5, three at -75, 0
            // and 75.
            const float side = (static_cast<float>(i) - static_cast<float>(count - 1) / 2) * 75;
            // Each comes 0.05 after its left neighbour, beginning just before the blow.
            const float at = blow - 0.03f + 0.05f * static_cast<float>(i);
            if (!isBolt) {
                // The ground sinks as the size grows, so that a larger blaze still covers the
                // middle.
                s.grow(great, at, at + 0.42f, side, -85 * size, 230, size);
                continue;
            }
            Piece& piece = s.add(great, {255, 255, 255});
            piece.pos = {{at, side, 60 * size}};
            // A negative width mirrors every second bolt, so that neighbours don't look alike.
            piece.scale = {{at, i % 2 ? -size : size, size * 1.05f}};
            // Falls to 60 and comes back within 0.05 seconds: the flicker of lightning.
            // Stage::show can't do this, for it fades in and out just once.
            piece.opacity = {{at, 0},           {at + 0.02f, 255}, {at + 0.09f, 255}, {at + 0.11f, 60},
                             {at + 0.14f, 255}, {at + 0.26f, 255}, {at + 0.36f, 0}};
        }
    } else if (!great.empty()) {
        Piece& piece = s.add(great, {255, 255, 255});
        // Only "splash" and "spray" come here. The splash is lifted, for its water goes up; the
        // spray turns about the middle.
        piece.pos = {{blow, 0, great == "splash" ? 30 * size : 0}};
        piece.scale = {{blow - 0.03f, 0.2f, 0.2f, "backOut"},
                       {blow + 0.12f, size, size},
                       {blow + 0.45f, size * 1.25f, size * 1.15f}};
        if (great == "spray") piece.rotation = {{blow, -120, 0, "sineOut"}, {blow + 0.45f, 90}};
        Stage::show(piece, blow - 0.03f, 0.04f, blow + 0.25f, blow + 0.45f);
    } else {
        s.sign(symbol, blow - 0.03f, blow + 0.45f, 0.8f + 0.15f * level, 0);
    }
    s.scatter(symbol, 6 + 2 * static_cast<int>(level), blow, 0.5f, 130 + 22 * level, 0.8f);
    s.cues(blow);
    s.sound(0, "sse_EffectGather");
    s.sound(blow, s.look.sound);
    // The scattered marks fade at blow + 0.5, and a little time is left after them.
    s.effect.length = blow + 0.55f;
    return s.effect;
}

// The enemies' whole field, from left to right. `ground`: where they stand, from the effect's middle.
Effect sweep(const Order& order) {
    Stage s(order);
    const float level = order.number("level", 1), blow = 0.4f + 0.04f * level;
    // The list may move the ground to fit where the enemies stand; pieces on it are placed from
    // this value, so they move along.
    const float ground = order.number("ground", -95), size = 0.8f + 0.09f * level;
    const std::string symbol = order.symbol == "star" ? s.look.mark : order.symbol, great = s.look.great;
    // Darkens the field so that the light stands out. It is added before the other pieces and
    // fades after the blow.
    Piece& shade = s.add("glow", {0, 0, 20});
    shade.pos = {{0, 0, ground + 90}};
    shade.scale = {{0, 5, 3}};
    Stage::show(shade, 0, 0.15f, blow, blow + 0.45f, 130);
    const int count = 3 + static_cast<int>(level);
    for (int i = 0; i < count; ++i) {
        // Runs from 0 at the left to 1 at the right, so it needs a count above 1. Level 1 has four
        // places: 0, 1/3, 2/3 and 1.
        const float share = static_cast<float>(i) / static_cast<float>(count - 1);
        const float x = -265 + 530 * share + s.dice.between(-15, 15);
        // The share sets the time as well as the place, which makes the wave: the left end begins
        // 0.28 before the blow, the right end 0.04 after it. For level 1, with its blow at 0.44,
        // that is 0.16 to 0.48.
        const float at = blow - 0.28f + 0.32f * share, big = size * s.dice.between(0.8f, 1.1f);
        if (great == "blaze") {
            s.grow(great, at, at + 0.5f, x, ground, 230, big);
        } else if (great == "fork") {
            Piece& piece = s.add(great, {255, 255, 255});
            piece.pos = {{at, x, ground + 140 * big}};
            piece.scale = {{at, i % 2 ? -big : big, big}};
            piece.opacity = {{at, 0},           {at + 0.02f, 255}, {at + 0.08f, 255}, {at + 0.1f, 40},
                             {at + 0.13f, 255}, {at + 0.22f, 255}, {at + 0.34f, 0}};
            // Each bolt lights the ground at its foot for a moment, in the look's light colour.
            Piece& light = s.add("glow", s.look.light, true);
            light.pos = {{at, x, ground}};
            light.scale = {{at, 1.8f, 0.7f}};
            Stage::show(light, at, 0.02f, at + 0.1f, at + 0.35f);
        } else if (great == "splash") {
            Piece& drop = s.add("drop", s.look.light);
            // Falls for 0.2 seconds and is gone at `at`, just when the splash grows from the same
            // x.
            drop.pos = {{at - 0.2f, x, ground + 330, "sineIn"}, {at, x, ground + 20}};
            drop.scale = {{at, 1.1f, 1.6f}};
            Stage::show(drop, at - 0.2f, 0.05f, at - 0.01f, at);
            s.grow(great, at, at + 0.45f, x, ground - 10, 200, big);
        } else if (great == "spray") {
            Piece& piece = s.add(great, {255, 255, 255});
            // Leaves take turns between two paths that cross. With side 1 one comes from 200 above
            // the ground and leaves 10 below it; with -1 it goes from 20 below to 170 above. Both
            // pass 80 above it in the middle.
            const float side = i % 2 ? 1 : -1;
            piece.pos = {{at - 0.1f, x - 260, ground + 90 + 110 * side, "sineOut"},
                         {at + 0.2f, x, ground + 80, "sineIn"},
                         {at + 0.5f, x + 160, ground + 80 - 90 * side}};
            piece.scale = {{at - 0.1f, big * 0.5f, big * 0.5f},
                           {at + 0.2f, big * 1.05f, big * 0.9f},
                           {at + 0.5f, big * 0.7f, big * 0.7f}};
            piece.rotation = {{at - 0.1f, 0}, {at + 0.5f, 320 * side}};
            Stage::show(piece, at - 0.1f, 0.08f, at + 0.28f, at + 0.5f);
        } else {
            // For looks without a great piece: a column takes its place, and the mark climbs in
            // it.
            s.column(at, at + 0.5f, x, ground, s.look.deep, 0.9f, 2.6f * big);
            Piece& mark = s.add(symbol, s.look.light);
            mark.pos = {{at, x, ground + 10, "sineOut"}, {at + 0.5f, x, ground + 150 * big}};
            mark.scale = {{at, 0.3f, 0.3f, "backOut"}, {at + 0.2f, big, big}};
            Stage::show(mark, at, 0.04f, at + 0.3f, at + 0.5f);
        }
    }
    // Flat, because it opens on the ground on which the enemies stand.
    s.ring(blow, 0.5f, 0.6f, 3 + 0.3f * level, s.look.light, ground, 0.28f);
    if (level > 2) s.ring(blow + 0.08f, 0.5f, 0.4f, 2.6f + 0.3f * level, s.look.deep, ground, 0.28f);
    s.flash(blow, 0.4f, 5, s.look.deep, ground, 0.3f);
    s.scatter(symbol, 6 + 3 * static_cast<int>(level), blow, 0.5f, 330, 0.8f, ground + 40, 0.4f);
    s.cues(blow);
    s.sound(0, "sse_EffectGather");
    // A little before the blow, since the wave is already running by then.
    s.sound(blow - 0.05f, s.look.sound);
    s.effect.length = blow + 0.6f;
    return s.effect;
}

// ---- Somebody gets something ----

// A sign over a unit or an enemy: rings climb, the sign pops up. Where it does harm, all sinks. `part`: a
// opens it for everybody, b runs over the party, c is the unit's own; `feet`: light where an enemy stands.
Effect sign(const Order& order) {
    Stage s(order);
    const float level = order.number("level", 1);
    const bool isHarm = order.number("harm", 0) > 0;
    // Turns all vertical movement over with one factor: -1 makes rings and sparks sink.
    const float way = isHarm ? -1 : 1;
    const auto found = order.more.find("part");
    const std::string part = found == order.more.end() ? "" : found->second;
    // Parts "a", "b" and "feet" return early with their own lengths and events, and they send no
    // "NEXT". Another word, or no part, falls through to the whole sign below.
    if (part == "a") {
        s.rays(0, 0.65f, 2.6f + 0.3f * level, s.look.deep);
        s.ring(0.05f, 0.5f, 0.4f, 2 + 0.2f * level, s.look.light);
        s.sign(order.symbol, 0, 0.65f, 1.8f + 0.16f * level, 0, 10);
        s.scatter("spark", 6 + static_cast<int>(level), 0.08f, 0.5f, 190, 0.5f);
        s.cue(0.2f, "DAMAGE");
        s.cue(0.35f, "CONNECT");
        s.sound(0, s.look.sound);
        s.effect.length = 0.68f;
        return s.effect;
    }
    if (part == "b") {  // a band of light runs over the party
        for (int i = 0; i < 2; ++i) {
            Piece& band = s.add("glow", i ? s.look.light : s.look.deep, true);
            const float at = 0.06f * static_cast<float>(i);
            // Two bands run 600 across, the light one 0.06 behind the deep one.
            band.pos = {{at, -300, 0, "sineInOut"}, {at + 0.4f, 300, 0}};
            band.scale = {{at, 4, 1.7f}};
            Stage::show(band, at, 0.08f, at + 0.3f, at + 0.42f);
        }
        // Starts at -40 * way, against the movement, so that the sparks cross the middle both
        // ways: rising from -40 to at least 14, or sinking from 40 to at least -14.
        s.rise("spark", 9 + static_cast<int>(level), 0.05f, 0.5f, 600, 90 * way, s.look.light, -40 * way,
               0.5f);
        s.cue(0.15f, "DAMAGE");
        s.cue(0.25f, "CONNECT");
        s.effect.length = 0.56f;
        return s.effect;
    }
    if (part == "feet") {
        const float height = order.number("height", 2.6f);
        s.column(0, 0.55f, 0, -10, s.look.deep, 1.3f, height);
        // A narrower, lighter column inside the first gives it a bright core. Both begin below the
        // middle, at -10.
        s.column(0.05f, 0.5f, 0, -10, s.look.light, 0.6f, 0.8f * height);
        s.ring(0, 0.45f, 0.3f, 1.1f, s.look.light, 0, 0.3f);
        s.rise("spark", 8, 0.05f, 0.5f, 130, 170, s.look.light);
        s.cue(0.2f, "DAMAGE");
        s.cue(0.3f, "CONNECT");
        s.sound(0, s.look.sound);
        s.effect.length = 0.56f;
        return s.effect;
    }
    const bool isOwn = part == "c";
    // Each level is told from the one before: larger, with a ring more, and light from the third on.
    constexpr float kSizes[] = {1, 1.15f, 1.3f, 1.5f};
    // Keeps the index into kSizes between 0 and 3: level 0 counts as 1, and level 7 as 4.
    const int step = std::clamp(static_cast<int>(level), 1, 4);
    // The unit's own sign is shorter and smaller, as it goes over one unit: level 3 gives 0.78 *
    // 1.3, about 1.01.
    const float length = isOwn ? 0.62f : 0.85f, size = (isOwn ? 0.78f : 1) * kSizes[step - 1];
    if (step > 2) s.flash(0.05f, 0.35f, 2 + 0.4f * static_cast<float>(step), s.look.light);
    for (int i = 0; i < step; ++i) {
        const float at = 0.08f * static_cast<float>(i);
        Piece& ring = s.add("ring", i ? s.look.light : s.look.deep, true);
        ring.pos = {{at, 0, -45 * way, "sineOut"}, {at + 0.45f, 0, 45 * way}};
        ring.scale = {{at, 0.75f, 0.24f}};
        Stage::show(ring, at, 0.05f, at + 0.25f, at + 0.45f);
    }
    s.sign(order.symbol, 0.08f, length, size, 8, isHarm ? -14 : 14);
    s.rise("spark", 8, 0.05f, length - 0.05f, 110, 110 * way, s.look.light, -40 * way);
    s.cue(0.25f, "DAMAGE");
    s.cue(0.3f, "NEXT");
    s.cue(isOwn ? 0.18f : 0.35f, "CONNECT");
    // "c" is silent, so that a sign shown over several units at once doesn't repeat the sound.
    if (!isOwn) s.sound(0, s.look.sound);
    s.effect.length = length;
    return s.effect;
}

// ---- The board ----

// A sign is pressed onto the board, and its marks run over it.
Effect stamp(const Order& order) {
    Stage s(order);
    const float level = order.number("level", 1), blow = 0.3f;
    // Comes down from twice its size and lands at the blow, then gives a little: level 1 goes 3.7,
    // 1.85, 2.035 and back to 1.85. `share` makes the rim larger than the sign.
    const auto press = [&](Rgb color, float share) {
        Piece& piece = s.add(order.symbol, color);
        const float size = (1.7f + 0.15f * level) * share;
        piece.pos = {{0, 0, 0}};
        piece.scale = {{0, size * 2, size * 2, "exponentialIn"},
                       {blow, size, size},
                       {blow + 0.12f, size * 1.1f, size * 1.1f},
                       {0.8f, size, size}};
        Stage::show(piece, 0, 0.12f, 0.62f, 0.8f);
    };
    s.flash(blow, 0.45f, 5, s.look.deep);
    // Rim first and sign after it, as in Stage::sign.
    press({s.look.deep.r / 3, s.look.deep.g / 3, s.look.deep.b / 3}, 1.2f);
    press(s.look.light, 1);
    // A second frame, such as "cross", is pressed over the sign from the blow on, when the sign is
    // already down. It has the rim's dark colour so that it stands out from the light sign, and
    // fades together with it.
    if (const auto over = order.more.find("over"); over != order.more.end()) {
        Piece& piece = s.add(over->second, {s.look.deep.r / 3, s.look.deep.g / 3, s.look.deep.b / 3});
        const float size = over->second == "cross" ? 1.2f : 0.8f;
        piece.scale = {{blow, size * 1.6f, size * 1.6f, "exponentialIn"}, {blow + 0.12f, size, size}};
        Stage::show(piece, blow, 0.05f, 0.62f, 0.8f);
    }
    s.ring(blow, 0.45f, 0.6f, 3, s.look.light);
    s.ring(blow + 0.07f, 0.45f, 0.4f, 2.4f, s.look.deep);
    s.scatter(order.symbol, 10 + static_cast<int>(level), blow, 0.5f, 290, 0.55f, 0, 0.8f);
    s.cues(blow);
    s.sound(0.05f, "sse_EffectGather");
    s.sound(blow, s.look.sound);
    // The later ring ends at 0.82 and the scattered marks at 0.8, so both fit.
    s.effect.length = 0.85f;
    return s.effect;
}

// ---- Gauges ----

// Flies to a gauge; whoever plays it moves it from "SHOT" to "CONNECT". `part=b` breaks there; `part=c` is on
// its way from the start.
Effect carrier(const Order& order) {
    Stage s(order);
    const auto found = order.more.find("part");
    // The burst where the carrier arrives: nothing has to gather, so "DAMAGE" comes after just
    // 0.1.
    if (found != order.more.end() && found->second == "b") {
        s.flash(0, 0.45f, 2.4f, s.look.deep);
        s.ring(0, 0.4f, 0.2f, 1.2f, s.look.light);
        s.sign(order.symbol, 0, 0.55f, 0.7f, 0);
        s.scatter("spark", 9, 0, 0.5f, 110, 0.5f);
        s.cue(0.1f, "DAMAGE");
        s.cue(0.2f, "CONNECT");
        s.sound(0, s.look.sound);
        s.effect.length = 0.58f;
        return s.effect;
    }
    // Already flying: it has neither events nor a sound, so whoever moves it must keep the time
    // without them.
    if (found != order.more.end() && found->second == "c") {
        s.flash(0, 0.3f, 1.3f, s.look.light);
        Piece& halo = s.add("glow", s.look.deep, true);
        halo.scale = {{0, 1.5f, 1.5f, "sineOut"}, {0.5f, 0.8f, 0.8f}};
        Stage::show(halo, 0, 0.04f, 0.45f, 0.55f);
        s.sign(order.symbol, 0, 0.55f, 0.5f, 0);
        s.scatter("spark", 6, 0.05f, 0.45f, 70, 0.4f);
        s.effect.length = 0.55f;
        return s.effect;
    }
    s.gather("spark", 8, 0.3f, 120);
    Piece& ball = s.add("glow", s.look.deep, true);
    // The ball is fullest at 0.3, when the gathering ends and "SHOT" lets it go. It is still seen
    // at "CONNECT" and fades just after, so these times belong together.
    ball.scale = {{0, 0.3f, 0.3f, "sineOut"}, {0.3f, 1.3f, 1.3f}, {0.72f, 1, 1}};
    Stage::show(ball, 0.05f, 0.15f, 0.7f, 0.78f);
    s.sign(order.symbol, 0.1f, 0.78f, 0.6f, 0);
    s.cue(0.3f, "SHOT");
    s.cue(0.7f, "CONNECT");
    s.sound(0, "sse_EffectGather");
    s.effect.length = 0.8f;
    return s.effect;
}

// Over the party's long gauge
Effect gauge(const Order& order) {
    Stage s(order);
    const bool isHarm = order.number("harm", 0) > 0;
    const float way = isHarm ? -1 : 1;
    for (int i = 0; i < 2; ++i) {
        Piece& band = s.add("glow", i ? s.look.light : s.look.deep, true);
        // Widens to 5 while the height falls, so that the light is drawn along the gauge. The deep
        // band is higher than the light one, which leaves a bright core.
        band.scale = {{0, 1, 0.3f, "sineOut"}, {0.25f, 5, i ? 0.3f : 0.8f}, {0.6f, 5.4f, 0.2f}};
        Stage::show(band, 0, 0.05f, 0.3f, 0.6f);
    }
    for (int i = 0; i < 5; ++i) {
        // Five marks from -220 to 220 start one after another. The last begins at 0.25 and fades
        // at 0.7, which is exactly the length below.
        const float x = 110 * static_cast<float>(i - 2), at = 0.05f + 0.05f * static_cast<float>(i);
        Piece& mark = s.add(order.symbol, i % 2 ? s.look.light : s.look.deep);
        mark.pos = {{at, x, -10 * way, "sineOut"}, {at + 0.45f, x, 55 * way}};
        mark.scale = {{at, 0.2f, 0.2f, "backOut"}, {at + 0.18f, 0.5f, 0.5f}};
        Stage::show(mark, at, 0.05f, at + 0.25f, at + 0.45f);
    }
    s.rise("spark", 12, 0, 0.65f, 560, 70 * way, s.look.light);
    s.cue(0.2f, "DAMAGE");
    s.cue(0.3f, "CONNECT");
    s.sound(0, s.look.sound);
    s.effect.length = 0.7f;
    return s.effect;
}

// ---- Great moments ----

// Something lies over all from now on, or somebody's great skill begins: columns of light around a great
// sign.
Effect field(const Order& order) {
    Stage s(order);
    // The greater shows count as level 3 if the list says nothing, where the others take 1.
    const float level = order.number("level", 3);
    Piece& shade = s.add("glow", {0, 0, 20});
    shade.scale = {{0, 5, 2.8f}};
    Stage::show(shade, 0, 0.15f, 0.7f, 1.1f, 140);
    for (int i = 0; i < 7; ++i) {
        // Seven columns from -285 to 285. The distance from the middle sets the start, so the
        // middle one begins at 0.1 and the outermost at 0.22, while all end at 1.
        const float x = 95 * static_cast<float>(i - 3),
                    at = 0.1f + 0.04f * std::fabs(static_cast<float>(i - 3));
        s.column(at, 1, x, -120, i % 2 ? s.look.light : s.look.deep, 0.6f, 3.4f);
    }
    s.rays(0.15f, 0.85f, 2.2f, s.look.deep);
    s.ring(0.2f, 0.6f, 0.5f, 3.4f, s.look.light, -60, 0.35f);
    s.ring(0.32f, 0.6f, 0.5f, 3.4f, s.look.deep, -60, 0.35f);
    s.sign(order.symbol, 0.12f, 1.05f, 1.9f + 0.15f * level, 20, 12);
    // The look's mark flies here, not the order's symbol, which is the sign in the middle.
    s.scatter(s.look.mark, 12, 0.3f, 0.6f, 300, 0.7f, 0, 0.7f);
    s.cues(0.45f);
    s.sound(0, "sse_EffectGather");
    s.sound(0.3f, s.look.sound);
    s.effect.length = 1.1f;
    return s.effect;
}

// Somebody becomes another: all turns inwards, and bursts.
Effect whirl(const Order& order) {
    Stage s(order);
    const float level = order.number("level", 3), reach = 130 + 30 * level, blow = 0.55f;
    for (int i = 0; i < 14; ++i) {
        // The marks start 0.02 apart but arrive together at the blow, so the later ones are
        // faster: the last has 0.29 seconds for the same way.
        const float start = 0.02f * static_cast<float>(i), angle = kRound * static_cast<float>(i) / 14;
        Piece& piece = s.add(i % 2 ? "spark" : s.look.mark, i % 2 ? s.look.light : s.look.deep, i % 2);
        // Five keys make a spiral out of straight pieces: the angle grows by 4 radians while the
        // distance falls evenly. Level 3 has a reach of 220 and passes 220, 165, 110, 55 and 0.
        for (int k = 0; k <= 4; ++k) {  // round and inwards
            const float share = static_cast<float>(k) / 4, turned = angle + share * 4,
                        far = reach * (1 - share);
            piece.pos.push_back(
                {start + (blow - start) * share, far * std::cos(turned), far * std::sin(turned)});
        }
        piece.scale = {{start, 0.7f, 0.7f}, {blow, 0.25f, 0.25f}};
        Stage::show(piece, start, 0.08f, blow - 0.03f, blow);
    }
    Piece& swirl = s.add("swirl", s.look.light);
    // Grows until the blow and collapses within 0.15 after it, under the flash: level 3 reaches
    // 1.6.
    swirl.scale = {
        {0, 0.4f, 0.4f, "sineOut"}, {blow, 1 + 0.2f * level, 1 + 0.2f * level}, {blow + 0.15f, 0.2f, 0.2f}};
    swirl.rotation = {{0, 0, 0, "sineIn"}, {blow + 0.15f, 720}};
    Stage::show(swirl, 0, 0.1f, blow, blow + 0.15f, 220);
    s.flash(blow, 0.45f, 3 + 0.4f * level, s.look.light);
    s.rays(blow, 0.5f, 2 + 0.3f * level, s.look.deep);
    s.ring(blow, 0.45f, 0.3f, 1.5f + 0.3f * level, s.look.light);
    // "star" is the Order's default, so it means here that no sign was asked for.
    if (order.symbol != "star") s.sign(order.symbol, blow, 1.1f, 0.9f + 0.1f * level, 0);
    s.scatter("spark", 12, blow, 0.5f, reach, 0.6f);
    s.cues(blow);
    s.sound(0, "sse_EffectGather");
    s.sound(blow, s.look.sound);
    s.effect.length = 1.12f;
    return s.effect;
}

struct Row {
    const char* name;
    Recipe recipe;
};
// Names as the lists write them. A new recipe needs a row here, or readOrder reports it as
// unknown.
constexpr Row kRecipes[] = {{"strike", strike},   {"sweep", sweep}, {"sign", sign},   {"stamp", stamp},
                            {"carrier", carrier}, {"gauge", gauge}, {"field", field}, {"whirl", whirl},
                            {"hen", hen},         {"egg", egg},     {"link", link}};

}  // namespace

Recipe findRecipe(const std::string& name) {
    for (const Row& row : kRecipes) {
        if (name == row.name) return row.recipe;
    }
    return nullptr;
}

// Asked before lookOf, which would quietly take "none" for a wrong name. "none" itself counts as a
// look.
bool isLook(const std::string& name) {
    return std::any_of(std::begin(kLooks), std::end(kLooks),
                       [&](const Look& look) { return name == look.name; });
}

bool isSymbol(const std::string& name) {
    return pictures::findSymbol(name) != nullptr;
}

// The default serves only for a missing key. A value that doesn't begin with a number reads as 0,
// so "level=" is level 0 and not the default, and "2x" is 2.
float Order::number(const std::string& key, float otherwise) const {
    const auto found = more.find(key);
    return found == more.end() ? otherwise : std::strtof(found->second.c_str(), nullptr);
}

}  // namespace effects

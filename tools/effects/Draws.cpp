// The movies that bring what was drawn: a hen in her nest, eggs that fly, and the eggs of the links.
#include "tools/effects/Recipes.h"
#include "tools/pictures/Painters.h"

#include <cmath>
#include <functional>
#include <map>

namespace effects {
namespace {

using pictures::Dice;
// One full turn in radians, for std::cos and std::sin; the `rotation` keys don't use it.
constexpr float kRound = 6.2831853f;
// Half of it, 568, is how far the picture reaches above and below its middle. So heights like 900
// in arrive() or 860 in shot() lie beyond the upper edge.
constexpr int kHeight = 1136;
constexpr Rgb kWhite{255, 255, 255}, kDusk{128, 118, 190};

// How somebody stands at a moment; `wide` and `high` squeeze the body towards its feet.
struct Pose {
    // Poses are written by position: {0.9f, 0, kHenY, 1.25f, 0.72f} is time, x, y, wide, high.
    // What is left out keeps her upright and unsqueezed. `ease` rules the way from this pose to
    // the next.
    float time, x = 0, y = 0, wide = 1, high = 1, lean = 0;
    const char* ease = "sineInOut";
};

// Gathers pieces and cues into one Effect, which a recipe returns when it is done. As `isLayered`
// is set, the order of the add calls is the order of the layers: what is added later covers what
// was there, so moving a call changes the picture.
class Scene {
public:
    explicit Scene(float length) {
        effect.length = length;
        effect.height = kHeight;
        effect.isLayered = true;
    }

    // Valid until the next one is added.
    Piece& add(const std::string& frame, Rgb color = kWhite, bool isLight = false) {
        // The four empty lists are pos, scale, rotation and opacity, in the order Piece declares
        // them; the caller fills them through the reference.
        effect.pieces.push_back({frame, color, isLight, {}, {}, {}, {}});
        return effect.pieces.back();
    }
    // Fades in, stays, and fades out. The times have to rise: `from + in` must not pass `until`,
    // nor `until` pass `end`. The flash in shoot() gives 0.07, 0.11, 0.16 and 0.37.
    static void show(Piece& piece, float from, float in, float until, float end, float opacity = 255) {
        piece.opacity = {{from, 0}, {from + in, opacity}, {until, opacity}, {end, 0}};
    }
    // From the first moment to the last
    static void showAlways(Piece& piece, float opacity = 255) { piece.opacity = {{0, opacity}}; }

    // One that moves, out of one or several pictures that lie on each other.
    void pose(Piece& piece, const std::vector<Pose>& poses, float size, float halfHeight) {
        for (const Pose& each : poses) {
            // Scaling works about the middle of a picture, so the middle has to move for the feet
            // to stay where they are. With high 0.72, halfHeight 200 and size 1 the sink is -56:
            // the half height shrinks from 200 to 144, and the middle comes down by the same 56.
            const float sink = (each.high - 1) * halfHeight * size;
            piece.pos.push_back({each.time, each.x, each.y + sink, each.ease});
            piece.scale.push_back({each.time, size * each.wide, size * each.high, each.ease});
            piece.rotation.push_back({each.time, each.lean, 0, each.ease});
        }
    }

    // Grows from 40% of `size` to all of it, and begins to fade once 30% of its time is over. `y`
    // counts from the middle of the picture, upwards.
    void flash(float at, float seconds, float size, Rgb color, float y = 0, float opacity = 230) {
        Piece& piece = add("glow", color, true);
        piece.pos = {{at, 0, y}};
        piece.scale = {{at, size * 0.4f, size * 0.4f, "sineOut"}, {at + seconds, size, size}};
        show(piece, at, 0.04f, at + seconds * 0.3f, at + seconds, opacity);
    }
    void ring(float at, float seconds, float from, float to, Rgb color, float y = 0) {
        Piece& piece = add("ring", color, true);
        piece.pos = {{at, 0, y}};
        piece.scale = {{at, from, from, "sineOut"}, {at + seconds, to, to}};
        show(piece, at, 0.03f, at + seconds * 0.35f, at + seconds);
    }
    // Throws `count` pieces outwards from (0, y), each with its own reach, size and turn. `colors`
    // must not be empty, for they are dealt out in turn by the remainder of its size.
    void scatter(const std::string& frame, int count, float at, float seconds, float reach, float size,
                 const std::vector<Rgb>& colors, float y = 0) {
        for (int i = 0; i < count; ++i) {
            // Each piece has its own slice of the circle and strays over at most 0.8 of it, so two
            // never swap places. With 10 pieces a slice is 36 degrees and the stray below 29.
            const float angle =
                kRound * (static_cast<float>(i) + dice.between(0, 0.8f)) / static_cast<float>(count);
            // The dice are thrown in a fixed order: angle, far, big, turn, fall, and the spin
            // further down. Another order would hand the same numbers to other values and change
            // the picture.
            const float far = reach * dice.between(0.6f, 1), big = size * dice.between(0.6f, 1.1f),
                        turn = dice.between(-90, 90), fall = dice.between(40, 160);
            Piece& piece = add(frame, colors[static_cast<std::size_t>(i) % colors.size()]);
            // Most of the way, from 20% to 85% of the reach, is done in the first half of the
            // time. `fall` counts only in the last key, so the piece first flies straight and then
            // drops while it slows down.
            piece.pos = {{at, 0.2f * far * std::cos(angle), y + 0.2f * far * std::sin(angle), "sineOut"},
                         {at + seconds * 0.5f, 0.85f * far * std::cos(angle),
                          y + 0.85f * far * std::sin(angle), "sineIn"},
                         {at + seconds, far * std::cos(angle), y + far * std::sin(angle) - fall}};
            piece.scale = {{at, big, big}, {at + seconds, big * 0.5f, big * 0.5f}};
            piece.rotation = {{at, turn}, {at + seconds, turn + dice.between(-260, 260)}};
            show(piece, at, 0.03f, at + seconds * 0.6f, at + seconds);
        }
    }
    // Cues are kept in the order of the calls and written like that, so the recipes call this in
    // order of time.
    void cue(float time, const char* name) { effect.events.push_back({time, name}); }

    Effect effect;
    // Every scene starts with the same 11; scatter() and shot() draw from it in turn.
    Dice dice{11};
};

// shot() picks from these by the remainder of 4, so there must be at least four. scatter() and
// orbit() go by the real size.
const std::vector<Rgb> kConfetti = {{255, 205, 90}, {255, 130, 160}, {130, 205, 255}, {150, 225, 130}};

// ---- The hen ----

constexpr float kNestY = -170, kHenY = 0, kHenSize = 1, kHenHalf = 200, kNestSize = 0.92f;

// The numbers become part of the file names in addHen(), so they have to match the pictures.
enum Face { Dozing = 1, Pressing = 2, Cackling = 3 };
struct Look {
    float time;
    Face face;
};

void addStage(Scene& s, const std::vector<Key>& opacity = {{0, 255}}) {
    Piece& stage = s.add("common_stage.png", kDusk);
    stage.opacity = opacity;
}

// Light around her, in the colour of the best egg.
void addShine(Scene& s, const char* flareFile, const char* ringFile, float from, float until, float size) {
    const float end = s.effect.length;
    // Callers give an `until` behind the end, such as 9, for light that stays. The last key then
    // lies at the end of the movie and no fading key follows. In roulette() the gold light, until
    // 1.05, holds from 0.2 to 0.95 and is gone at 1.05.
    const bool staysOn = until >= end;
    Piece& flare = s.add(flareFile, kWhite, true);
    flare.pos = {{0, 0, kHenY}};
    flare.scale = {{from, size * 0.3f, size * 0.3f, "sineOut"}, {from + 0.35f, size, size}};
    // The turn grows with the length of the movie, so the flare has the same speed, 40 a second,
    // in each of them.
    flare.rotation = {{0, 0}, {end, 40 * end}};
    std::vector<Key> opacity = {{from, 0}, {from + 0.15f, 200}, {staysOn ? end : until - 0.1f, 200}};
    if (!staysOn) opacity.push_back({until, 0});
    flare.opacity = opacity;
    Piece& ring = s.add(ringFile, kWhite, true);
    ring.pos = {{0, 0, kHenY}};
    // After the quick start the ring goes on growing a little until the end, so the light doesn't
    // stand still.
    ring.scale = {
        {from, 0.2f, 0.2f, "sineOut"}, {from + 0.4f, 1.05f, 1.05f, "sineInOut"}, {end, 1.15f, 1.15f}};
    ring.opacity = opacity;
}

// Lays her out from back to front: the rear of the nest, the body, the faces, the front of the
// nest. That is how she sits in it and not before it. `poses` are places in the picture, while
// those of `nest` are added to kNestY, and their `wide` and `high` are not used.
void addHen(Scene& s, const std::vector<Pose>& poses, const std::vector<Look>& looks,
            const std::vector<Pose>& nest = {{0}}) {
    // An index and not a reference, because the pieces added below may move the whole list. It is
    // looked up again after the last add.
    const std::size_t back = s.effect.pieces.size();
    s.add("common_nest_back.png");
    Piece& body = s.add("common_body_01.png");
    s.pose(body, poses, kHenSize, kHenHalf);
    Scene::showAlways(body);
    // All three faces are there all the time and follow the same poses as the body, so they stay
    // on it. Only their opacity differs: every look gives 255 to its own face and 0 to the others,
    // and "hold" makes it a switch instead of a fade. The first look should be at time 0, so that
    // a face is chosen from the start.
    for (Face face : {Dozing, Pressing, Cackling}) {
        Piece& piece = s.add("common_face_0" + std::to_string(face) + ".png");
        s.pose(piece, poses, kHenSize, kHenHalf);
        for (const Look& look : looks)
            piece.opacity.push_back({look.time, look.face == face ? 255.0f : 0.0f, 0, "hold"});
    }
    Piece& front = s.add("common_nest.png");
    for (const Pose& each : nest) {
        for (Piece* part : {&front, &s.effect.pieces[back]}) {
            part->pos.push_back({each.time, each.x, kNestY + each.y, each.ease});
            part->rotation.push_back({each.time, each.lean, 0, each.ease});
        }
    }
    for (Piece* part : {&front, &s.effect.pieces[back]}) {
        part->scale = {{0, kNestSize, kNestSize}};
        Scene::showAlways(*part);
    }
}

// She falls into her nest.
Effect arrive() {
    Scene s(1.5f);
    addStage(s, {{0, 0}, {0.25f, 255}});
    // She waits above the upper edge until 0.45 and lands at 0.8. The nest has come up from below
    // by 0.4, so it is ready for her. At 0.9 it dips by 22 while she is pressed flattest, and both
    // are at rest before the end.
    addHen(s,
           {{0, 0, 900},
            {0.45f, 0, 900, 0.9f, 1.1f, 0, "sineIn"},
            {0.8f, 0, kHenY, 0.9f, 1.12f, 0, "sineOut"},
            {0.9f, 0, kHenY, 1.25f, 0.72f},
            {1.05f, 0, kHenY + 26, 0.94f, 1.08f},
            {1.2f, 0, kHenY}},
           {{0, Cackling}, {1.15f, Dozing}},
           {{0, 0, -600, 1, 1, 0, "backOut"}, {0.4f, 0, 0}, {0.8f, 0, 0}, {0.9f, 0, -22}, {1.05f, 0, 0}});
    s.scatter("leaf", 10, 0.82f, 0.65f, 330, 0.5f, {{235, 190, 110}, {255, 225, 160}}, kNestY + 60);
    s.cue(0.45f, "se_flight");
    s.cue(0.82f, "se_pop");
    // Most recipes cue "done" just before their length, so that it still falls on a frame of the
    // movie: 1.48 s is frame 89 of 90 here.
    s.cue(1.48f, "done");
    return s.effect;
}

// She dozes until somebody taps.
Effect doze() {
    Scene s(2.4f);
    // For the loop not to jump, the last pose equals the first, and nothing that fades may be seen
    // at the seam. The three breaths start at 0.2, 0.8 and 1.4, and the last is gone at 2.3 of 2.4
    // s.
    s.effect.loops = true;
    addStage(s);
    addHen(s, {{0, 0, kHenY}, {1.2f, 0, kHenY, 1.03f, 0.965f}, {2.4f, 0, kHenY}}, {{0, Dozing}});
    for (int i = 0; i < 3; ++i) {
        Piece& breath = s.add("sleep", {200, 215, 255});
        const float at = 0.2f + 0.6f * static_cast<float>(i);
        breath.pos = {{at, 130, 200, "sineOut"}, {at + 0.9f, 190 + 20 * static_cast<float>(i % 2), 320}};
        breath.scale = {{at, 0.2f, 0.2f}, {at + 0.9f, 0.55f, 0.55f}};
        Scene::show(breath, at, 0.15f, at + 0.5f, at + 0.9f);
    }
    return s.effect;
}

// What was that?
Effect wake() {
    Scene s(0.95f);
    addStage(s);
    // She ducks before she leaps and gives way when she lands; then she leans to one side and to
    // the other, as if looking around. The eyes open at 0.1, with the duck.
    addHen(s,
           {{0, 0, kHenY},
            {0.1f, 0, kHenY, 1.12f, 0.86f, 0, "sineOut"},
            {0.26f, 0, kHenY + 90, 0.92f, 1.1f, 0, "sineIn"},
            {0.42f, 0, kHenY, 1.1f, 0.88f},
            {0.52f, 0, kHenY},
            {0.66f, 0, kHenY, 1, 1, -9},
            {0.8f, 0, kHenY, 1, 1, 9},
            {0.92f, 0, kHenY}},
           {{0, Dozing}, {0.1f, Cackling}});
    Piece& sign = s.add("alert", {255, 214, 74});
    sign.pos = {{0.12f, 0, 350}};
    sign.scale = {{0.12f, 0.2f, 0.2f, "backOut"}, {0.3f, 1.1f, 1.1f}};
    Scene::show(sign, 0.12f, 0.05f, 0.7f, 0.85f);
    s.cue(0.12f, "se_shine");
    s.cue(0.93f, "done");
    return s.effect;
}

// Something moves below her.
Effect shake() {
    Scene s(1.7f);
    addStage(s);
    std::vector<Pose> poses = {{0, 0, kHenY}}, nest = {{0}};
    for (int i = 1; i <= 15; ++i) {
        // She is thrown to the other side every 0.1 s, and the force grows until the eighth step.
        // At i = 4 it is 0.5: 8 aside with a lean of 4. From i = 8 on it stays at 16 and 8.
        const float time = 0.1f * static_cast<float>(i), side = i % 2 ? 1.0f : -1.0f,
                    force = std::min(1.0f, static_cast<float>(i) / 8);
        poses.push_back(
            {time, side * 16 * force, kHenY, 1 + 0.05f * force, 1 - 0.04f * force, side * 8 * force});
        // The nest goes the opposite way, and less, so that the two seem to push each other.
        nest.push_back({time, -side * 6 * force, 0, 1, 1, -side * 3 * force});
    }
    poses.push_back({1.68f, 0, kHenY});
    nest.push_back({1.68f});
    addHen(s, poses, {{0, Cackling}, {0.35f, Pressing}}, nest);
    s.scatter("leaf", 8, 0.5f, 0.7f, 300, 0.45f, {{235, 190, 110}, {255, 225, 160}}, kNestY + 60);
    s.scatter("leaf", 8, 1.0f, 0.68f, 330, 0.45f, {{235, 190, 110}, {255, 225, 160}}, kNestY + 60);
    s.cue(0.2f, "se_buzz");
    s.cue(0.9f, "se_buzz");
    s.cue(1.68f, "done");
    return s.effect;
}

// The light around her: it may turn into a better one.
Effect roulette() {
    Scene s(2);
    addStage(s);
    // The gold light ends at 1.05 and the rainbow begins at 1.0, so there is no dark moment
    // between them. The flash at 1.0 covers the change. If one of these times moves, the others
    // have to follow, as do the face and the sounds.
    addShine(s, "common_flare_gold.png", "common_ring_effect_r4.png", 0.05f, 1.05f, 1.5f);
    addShine(s, "common_flare_rainbow.png", "common_ring_effect_r5.png", 1.0f, 9, 1.8f);
    std::vector<Pose> poses = {{0, 0, kHenY}};
    // The trembling ends at 0.99, just before the duck at 1.08 that starts her leap.
    for (int i = 1; i <= 11; ++i) {
        const float side = i % 2 ? 1.0f : -1.0f;
        poses.push_back({0.09f * static_cast<float>(i), side * 7, kHenY, 1.03f, 0.97f, side * 4});
    }
    for (const Pose& pose : {Pose{1.08f, 0, kHenY, 1.2f, 0.78f, 0, "sineOut"},
                             Pose{1.3f, 0, kHenY + 70, 0.9f, 1.12f, 0, "sineIn"},
                             Pose{1.5f, 0, kHenY, 1.1f, 0.9f}, Pose{1.65f, 0, kHenY}})
        poses.push_back(pose);
    addHen(s, poses, {{0, Pressing}, {1.08f, Cackling}});
    s.flash(1.0f, 0.5f, 9, {255, 250, 225}, kHenY);
    s.scatter("star", 14, 1.02f, 0.8f, 380, 0.6f, kConfetti, kHenY);
    s.cue(0.05f, "se_warmLighting");
    s.cue(1.0f, "se_breakGlass");
    s.cue(1.05f, "se_gacha_lightShine");
    s.cue(1.98f, "done");
    return s.effect;
}

// She takes a deep breath.
Effect swell() {
    Scene s(1);
    addStage(s);
    addShine(s, "common_flare_rainbow.png", "common_ring_effect_r5.png", 0, 9, 1.8f);
    std::vector<Pose> poses = {{0, 0, kHenY}, {0.45f, 0, kHenY, 1.16f, 1.13f}};
    // She trembles with full lungs until 0.885 and isn't let down again. shoot() begins with
    // nearly the same size, the same pressed face and the same light, so it can follow without a
    // visible jump.
    for (int i = 0; i < 8; ++i) {
        const float side = i % 2 ? 6.0f : -6.0f;
        poses.push_back({0.5f + 0.055f * static_cast<float>(i), side, kHenY, 1.18f, 1.14f, side / 3});
    }
    addHen(s, poses, {{0, Pressing}});
    s.cue(0.05f, "se_gacha_lightShine");
    s.cue(0.98f, "done");
    return s.effect;
}

// An egg leaves her. It starts again for each one, before its end.
Effect shoot() {
    Scene s(0.85f);
    addStage(s);
    // Starting at -0.5 puts all the growing before the movie: the opacity is up at -0.35, the
    // flare at -0.15 and the ring at -0.1. So the light is already full at time 0.
    addShine(s, "common_flare_rainbow.png", "common_ring_effect_r5.png", -0.5f, 9, 1.8f);
    addHen(s,
           {{0, 0, kHenY, 1.16f, 1.1f},
            {0.07f, 0, kHenY, 1.26f, 0.74f, 0, "sineOut"},
            {0.2f, 0, kHenY + 80, 0.88f, 1.16f, 0, "sineIn"},
            {0.36f, 0, kHenY, 1.14f, 0.88f},
            {0.46f, 0, kHenY}},
           {{0, Pressing}, {0.07f, Cackling}, {0.42f, Pressing}},
           {{0}, {0.07f, 0, -16}, {0.2f, 0, 8}, {0.36f, 0, -12}, {0.46f}});
    s.flash(0.07f, 0.3f, 4, {255, 245, 215}, kNestY + 40, 190);
    s.cue(0.07f, "se_pop");
    // Comes when she is back at her resting pose, well before "done". It marks the moment from
    // which the movie can start again for the next egg.
    s.cue(0.46f, "shootReload");
    s.cue(0.83f, "done");
    return s.effect;
}

// She waves, and the eggs come down.
Effect goodbye() {
    Scene s(1.3f);
    addStage(s, {{0, 255}, {0.6f, 255}, {1.1f, 0}});
    // From 0.45 to 1.0 she and the nest go down by the same 900 with the same ease, so she stays
    // in it. Change both or neither.
    addHen(s,
           {{0, 0, kHenY},
            {0.15f, 0, kHenY, 1, 1, -10},
            {0.3f, 0, kHenY, 1, 1, 10},
            {0.45f, 0, kHenY, 1, 1, 0, "sineIn"},
            {1.0f, 0, kHenY - 900}},
           {{0, Cackling}, {0.2f, Dozing}}, {{0}, {0.45f, 0, 0, 1, 1, 0, "sineIn"}, {1.0f, 0, -900}});
    s.cue(0.4f, "se_flight");
    s.cue(1.28f, "done");
    return s.effect;
}

// Lights that fly around her, in the colour of what may come. After `begins` they go on for ever.
Effect orbit(const Order& order, bool begins) {
    const float seconds = 0.9f;
    Scene s(seconds);
    // With `begins` it plays once: the lights fade in and spiral out from 60 to 260. Without it
    // they circle at 260 and loop. The end of the first is where the second starts, so one can
    // follow the other.
    s.effect.loops = !begins;
    const std::string color = order.look;
    // Any other look than "steel" and "gold" gets the confetti colours.
    const std::vector<Rgb> colors = color == "steel"  ? std::vector<Rgb>{{215, 230, 255}, {160, 185, 225}}
                                    : color == "gold" ? std::vector<Rgb>{{255, 226, 110}, {255, 180, 60}}
                                                      : kConfetti;
    constexpr int kLights = 9, kSteps = 6;
    constexpr float kX = 40, kY = 90 + kHenY;  // whoever plays it moves it by the first two
    for (int i = 0; i < kLights; ++i) {
        const float begin = kRound * static_cast<float>(i) / kLights;
        Piece& light =
            s.add(i % 3 ? "spark" : "star", colors[static_cast<std::size_t>(i) % colors.size()], i % 3);
        for (int k = 0; k <= kSteps; ++k) {
            // In one run each light moves on by three places of the nine, a third of the circle.
            // Star or spark, and the size, repeat every three lights, so at the end of the loop
            // each one lies where another of its kind began. Change kLights or the 3 only together
            // with that pattern.
            const float share = static_cast<float>(k) / kSteps, angle = begin + share * kRound / kLights * 3,
                        far = begins ? 60 + 200 * share : 260;
            // 0.75 flattens the circle to an ellipse, wider than high.
            light.pos.push_back(
                {seconds * share, kX + far * std::cos(angle), kY + far * 0.75f * std::sin(angle)});
        }
        const float size = i % 3 ? 0.8f : 0.5f;
        light.scale = {{0, size, size}};
        light.rotation = {{0, 0}, {seconds, 120}};
        if (begins)
            light.opacity = {{0, 0}, {0.3f, 255}};
        else
            Scene::showAlways(light);
    }
    if (begins) s.cue(seconds - 0.02f, "done");
    return s.effect;
}

// ---- Eggs ----

// Out of the nest and over the upper edge.
Effect shot() {
    Scene s(0.75f);
    // The egg consists of two pictures that lie on each other. Both get the same keys, or it would
    // come apart in flight.
    for (const char* half : {"common_egg_down.png", "common_egg_up.png"}) {
        Piece& piece = s.add(half);
        piece.pos = {{0, 0, kNestY + 40, "sineOut"},
                     {0.28f, 0, 250, "sineInOut"},
                     {0.42f, 0, 290, "sineIn"},
                     {0.72f, 0, 860}};
        piece.scale = {{0, 0.25f, 0.25f, "backOut"}, {0.28f, 1.25f, 1.25f}, {0.72f, 0.8f, 0.8f}};
        piece.rotation = {{0, -40}, {0.42f, 20}, {0.72f, 380}};
        piece.opacity = {{0, 0}, {0.04f, 255}};
    }
    for (int i = 0; i < 7; ++i) {
        Piece& spark =
            s.add(i % 2 ? "star" : "spark", kConfetti[static_cast<std::size_t>(i) % 4], i % 2 == 0);
        // The sparks follow the egg upwards, 0.05 s and 70 higher each time, from -90 up to 330.
        // The last one is gone at 0.71, before the end.
        const float at = 0.06f + 0.05f * static_cast<float>(i), y = kNestY + 80 + 70 * static_cast<float>(i),
                    x = s.dice.between(-70, 70);
        spark.pos = {{at, x * 0.4f, y, "sineOut"}, {at + 0.35f, x, y - 30}};
        spark.scale = {{at, 0.5f, 0.5f}, {at + 0.35f, 0.1f, 0.1f}};
        Scene::show(spark, at, 0.03f, at + 0.15f, at + 0.35f);
    }
    s.cue(0.05f, "se_popShoot");
    s.cue(0.73f, "done");
    return s.effect;
}

// One rolls in from the side.
Effect roll() {
    Scene s(0.9f);
    for (const char* half : {"common_egg_down.png", "common_egg_up.png"}) {
        Piece& piece = s.add(half);
        // The way and the turn are both 420 and share their ease, so the egg turns in step with
        // its way and doesn't seem to slide. It starts beyond the left edge, which is 320 from the
        // middle.
        piece.pos = {{0, -420, -300, "sineOut"}, {0.85f, 0, -300}};
        piece.rotation = {{0, -420, 0, "sineOut"}, {0.85f, 0}};
        Scene::showAlways(piece);
    }
    s.cue(0.88f, "done");
    return s.effect;
}

// Light that grows until it is all there is. It is shown four times as large as the window.
Effect white() {
    Scene s(1.25f);
    Piece& rays = s.add("rays", {255, 240, 190}, true);
    rays.scale = {{0, 0.05f, 0.05f, "sineOut"}, {0.5f, 1.6f, 1.6f}};
    rays.rotation = {{0, 0}, {1.2f, 90}};
    Scene::show(rays, 0, 0.1f, 0.6f, 0.8f);
    for (float size : {1.0f, 0.6f}) {
        Piece& glow = s.add("glow", kWhite, true);
        glow.scale = {{0, 0.05f, 0.05f, "sineIn"}, {0.5f, 8 * size, 8 * size}};
        Scene::show(glow, 0, 0.08f, 0.8f, 1.1f);
    }
    Piece& all = s.add("disc", kWhite);
    all.scale = {{0.2f, 0.02f, 0.02f, "sineIn"}, {0.52f, 12, 12}};
    // The disc has its full opacity at 0.45 and its full size at 0.52, and starts to fade at 0.72.
    // "whiteComplete" lies between, when what is behind can be exchanged. "done" comes as the
    // fading starts, so the movie goes on for half a second after it.
    all.opacity = {{0.2f, 200}, {0.45f, 255}, {0.72f, 255, 0, "sineIn"}, {1.2f, 0}};
    s.cue(0.02f, "se_strongShine");
    s.cue(0.56f, "whiteComplete");
    s.cue(0.72f, "done");
    return s.effect;
}

// A paw that taps: now it's the player's turn.
Effect prompt() {
    Scene s(1.3f);
    s.effect.loops = true;
    constexpr float kX = 0, kY = -410;
    // The first ring starts at 0.35, exactly when the paw is down and smallest; the second follows
    // like an echo.
    for (float at : {0.35f, 0.5f}) {
        Piece& ring = s.add("ring", {255, 255, 255}, true);
        ring.pos = {{at, kX, kY}};
        ring.scale = {{at, 0.25f, 0.25f, "sineOut"}, {at + 0.6f, 0.95f, 0.95f}};
        Scene::show(ring, at, 0.03f, at + 0.2f, at + 0.6f);
    }
    const auto paw = [&](Rgb color, float size) {
        Piece& piece = s.add("paw", color);
        // Back at its first place at 0.8, the paw rests until the loop starts again at 1.3.
        piece.pos = {{0, kX + 26, kY + 34, "sineIn"}, {0.35f, kX, kY, "sineOut"}, {0.8f, kX + 26, kY + 34}};
        piece.scale = {
            {0, size, size, "sineIn"}, {0.35f, size * 0.82f, size * 0.82f, "sineOut"}, {0.8f, size, size}};
        piece.rotation = {{0, -18}};
        Scene::showAlways(piece);
    };
    // The larger dark paw goes first and the light one on top of it, so the dark one remains as an
    // outline.
    paw({40, 36, 74}, 1.12f);
    paw({255, 250, 240}, 0.9f);
    return s.effect;
}

// ---- Links: friends stand around, and an egg comes down ----

const std::map<std::string, std::string> kEggOfColor = {
    {"white", "r1"}, {"silver", "r3"}, {"gold", "r4"}, {"rainbow", "r5"}};

// The path of the lower ("down") or upper ("up") half of an egg. at() throws std::out_of_range for
// a colour that isn't in the map.
std::string half(const std::string& color, const char* part) {
    return std::string("../humpty_gacha/common_egg_") + part + "_" + kEggOfColor.at(color) + ".png";
}

constexpr float kEggY = 60, kEggSize = 1.5f;

// What the three link movies have in common. With `from` above 0 the stage fades in and the
// friends come from the sides, starting at that time; with 0 everything is already in place, so
// the movie can follow another one.
void addFriends(Scene& s, float from) {
    addStage(s, from > 0 ? std::vector<Key>{{0, 0}, {0.25f, 255}} : std::vector<Key>{{0, 255}});
    Piece& back = s.add("../humpty_gacha/image_gacha_machine03.png", kWhite, true);
    back.pos = {{0, 0, kEggY}};
    back.rotation = {{0, 0}, {s.effect.length, 30 * s.effect.length}};
    back.scale = {{0, 1.1f, 1.1f}};
    back.opacity = {{0, from > 0 ? 0.0f : 255.0f}, {0.5f, 255}};
    // The two at the back are smaller and come first, so those in front cover them.
    const struct {
        const char* unit;
        float x, y, size;
    } kFriends[] = {{"0005", -180, -60, 0.34f},  // long screens cut a tenth off at each side
                    {"0003", 180, -60, 0.34f},
                    {"0001", -145, -280, 0.46f},
                    {"0009", 145, -280, 0.46f}};
    float at = from;
    for (const auto& one : kFriends) {
        Piece& guest = s.add(std::string("../Units/Unit") + one.unit + ".png");
        const float side = one.x < 0 ? -1.0f : 1.0f;
        std::vector<Pose> poses;
        // Each waits 400 further out and needs 0.4 s to come in; the next one starts 0.08 s later.
        if (from > 0)
            poses = {{0, one.x + side * 400, one.y}, {at, one.x + side * 400, one.y, 1, 1, 0, "backOut"}};
        // They bob once every 0.3 s until the end. The last key may lie a little behind it.
        for (float time = from > 0 ? at + 0.4f : 0; time < s.effect.length; time += 0.3f) {
            poses.push_back({time, one.x, one.y});
            poses.push_back({time + 0.15f, one.x, one.y, 1.04f, 0.95f});
        }
        s.pose(guest, poses, one.size, 240);
        Scene::showAlways(guest);
        at += 0.08f;
    }
}

// The egg lies in it.
void addCushion(Scene& s, float from) {
    // Has to be added after the egg, whose lower part it covers; all three link movies keep to
    // that.
    Piece& front = s.add("../humpty_gacha/image_gacha_machine04.png");
    front.pos = {{0, 0, kEggY - 120}};
    front.scale = {{0, 0.56f, 0.6f}};
    front.opacity = {{0, from > 0 ? 0.0f : 255.0f}, {0.3f, 255}};
}

void addEgg(Scene& s, const std::string& color, const std::vector<Pose>& poses,
            const std::vector<Key>& opacity) {
    for (const char* part : {"down", "up"}) {
        Piece& piece = s.add(half(color, part));
        s.pose(piece, poses, kEggSize, 92);
        piece.opacity = opacity;
    }
}

Effect descend(const std::string& color) {
    Scene s(1.7f);
    addFriends(s, 0.1f);
    s.flash(0.55f, 0.9f, 7, {255, 235, 180}, kEggY, 170);
    // The egg waits at 800, out of sight, while the friends come in. It lands at 1.05, and the
    // stars start just after that.
    addEgg(s, color,
           {{0, 0, 800},
            {0.5f, 0, 800, 1, 1, 0, "sineOut"},
            {1.05f, 0, kEggY, 1, 1, 0, "sineInOut"},
            {1.15f, 0, kEggY, 1.12f, 0.9f},
            {1.3f, 0, kEggY}},
           {{0, 255}});
    addCushion(s, 0.1f);
    s.scatter("star", 10, 1.08f, 0.6f, 260, 0.5f, kConfetti, kEggY);
    s.cue(0.6f, "play_sound_03");
    s.cue(1.4f, "ready");
    return s.effect;
}

// It turns into a better one.
Effect change(const std::string& from, const std::string& to) {
    Scene s(1.3f);
    addFriends(s, 0);
    std::vector<Pose> poses = {{0, 0, kEggY}};
    for (int i = 1; i <= 7; ++i) {
        const float side = i % 2 ? 1.0f : -1.0f;
        poses.push_back({0.07f * static_cast<float>(i), side * 9, kEggY, 1, 1, side * 8});
    }
    for (const Pose& pose : {Pose{0.58f, 0, kEggY, 0.85f, 0.85f, 0, "backOut"},
                             Pose{0.8f, 0, kEggY, 1.15f, 1.15f}, Pose{0.95f, 0, kEggY}})
        poses.push_back(pose);
    // Both eggs follow the same poses, and "hold" swaps them between 0.58 and 0.6. That is while
    // the flash is at its brightest and the egg at its smallest, so the change itself isn't seen.
    addEgg(s, from, poses, {{0, 255}, {0.58f, 255, 0, "hold"}, {0.6f, 0}});
    addEgg(s, to, poses, {{0, 0}, {0.58f, 0, 0, "hold"}, {0.6f, 255}});
    addCushion(s, 0);
    s.flash(0.5f, 0.5f, 8, {255, 250, 225}, kEggY);
    s.ring(0.58f, 0.5f, 0.4f, 3.4f, {255, 240, 190}, kEggY);
    s.scatter("star", 14, 0.58f, 0.65f, 330, 0.6f, kConfetti, kEggY);
    s.cue(0.02f, "play_sound_05");
    s.cue(0.3f, "play_sound_06");
    s.cue(0.58f, "play_sound_10");
    s.cue(1.1f, "ready");
    return s.effect;
}

// It breaks, and light comes out.
Effect burst(const std::string& color) {
    Scene s(1.35f);
    addFriends(s, 0);
    std::vector<Pose> poses = {{0, 0, kEggY}};
    for (int i = 1; i <= 8; ++i) {
        // Shaking grows evenly up to 12 aside with a lean of 10 at 0.64 s, just before the egg
        // breaks at 0.7.
        const float side = i % 2 ? 1.0f : -1.0f, force = static_cast<float>(i) / 8;
        poses.push_back({0.08f * static_cast<float>(i), side * 12 * force, kEggY, 1, 1, side * 10 * force});
    }
    poses.push_back({0.7f, 0, kEggY});
    for (const char* part : {"down", "up"}) {
        const float way = *part == 'u' ? 1.0f : 0.0f;  // the lower half stays
        Piece& piece = s.add(half(color, part));
        // Each half gets its own copy of the shaking and one more pose. With `way` 1 the upper
        // half flies 420 up and turns by 130; with 0 the same pose leaves the lower half where it
        // is. Both fade out by 1.15.
        std::vector<Pose> flown = poses;
        flown.back().ease = "sineOut";
        flown.push_back({1.15f, way * 60, kEggY + way * 420, 1, 1, way * 130});
        s.pose(piece, flown, kEggSize, 92);
        piece.opacity = {{0, 255}, {0.95f, 255}, {1.15f, 0}};
    }
    addCushion(s, 0);
    s.flash(0.66f, 0.66f, 14, {255, 252, 235}, kEggY, 255);
    s.scatter("star", 16, 0.7f, 0.62f, 380, 0.7f, kConfetti, kEggY);
    // Added last, to cover everything. Unlike the disc in white() it doesn't fade again: at "done"
    // the picture is still white.
    Piece& all = s.add("disc", kWhite);
    all.pos = {{0, 0, kEggY}};
    all.scale = {{0.85f, 1, 1, "sineIn"}, {1.2f, 34, 34}};
    all.opacity = {{0.85f, 0}, {1.1f, 255}};
    s.cue(0.05f, "play_sound_07");
    s.cue(0.68f, "play_sound_08");
    s.cue(0.8f, "play_sound_09");
    s.cue(1.33f, "done");
    return s.effect;
}

// A missing key gives an empty word, so a choice by it ends at the default.
std::string wordOf(const Order& order, const char* key) {
    const auto found = order.more.find(key);
    return found == order.more.end() ? "" : found->second;
}

}  // namespace

Effect hen(const Order& order) {
    // Built once, at the first call. Only the chosen recipe runs; an unknown or missing part gives
    // doze().
    static const std::map<std::string, Effect (*)()> kParts = {
        {"arrive", arrive},     {"doze", doze},   {"wake", wake},   {"shake", shake},
        {"roulette", roulette}, {"swell", swell}, {"shoot", shoot}, {"goodbye", goodbye}};
    const auto part = kParts.find(wordOf(order, "part"));
    return part == kParts.end() ? doze() : part->second();
}

Effect egg(const Order& order) {
    const std::string part = wordOf(order, "part");
    // "orbit" is the one part that reads more of the order. Unknown parts end at shot().
    if (part == "orbit") return orbit(order, order.number("begins", 0) > 0);
    return part == "white" ? white() : part == "prompt" ? prompt() : part == "roll" ? roll() : shot();
}

Effect link(const Order& order) {
    // "change" starts from `color` and needs `to` as well; every part needs a colour that half()
    // knows. Unknown parts end at descend().
    const std::string part = wordOf(order, "part"), color = wordOf(order, "color");
    if (part == "change") return change(color, wordOf(order, "to"));
    return part == "burst" ? burst(color) : descend(color);
}

}  // namespace effects

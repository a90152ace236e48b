// The valley that lies behind the menus: hills down to a lake in which towers have sunk
#include "tools/pictures/Stage.h"

#include <cstddef>

namespace pictures {
namespace {

// Paints a valley from far to near: sky, clouds, mountains, lake and towers, then the hills in
// turn. Hill::top is the one source for a crest's height: paintHill fills below it and paintTree
// sets its foot on it, so moving a hill moves its trees too. The tables kHills and kTrees hold the
// landscape, and a tree names its hill by index. Haze carries the distance, pulling the colours of
// far hills and their trees toward pale tones.
constexpr float kShore = 0.4f;

// A line of hills, from far to near: rise * sin(bends * x + start) around its middle.
struct Hill {
    float middle, rise, bends, start;
    float haze;  // how much of its colour the distance takes
    float top(float x) const { return middle + rise * std::sin(bends * x + start); }
};
// The order is both the order of painting and the index that kTrees uses, so inserting a hill
// means renumbering the trees after it. Index 4, the nearest, has no trees.
constexpr Hill kHills[] = {{0.4595f, 0.029f, 8.9f, 0.32f, 0.67f},
                           {0.5405f, 0.0265f, 7.1f, 3.08f, 0.58f},
                           {0.58f, 0.008f, 14.3f, 1.32f, 0.32f},
                           {0.7075f, 0.016f, 10.2f, -0.32f, 0.3f},
                           {0.763f, 0.017f, 10.5f, 3.32f, 0}};

struct Tree {
    std::size_t hill;
    float x, width;
};
// Trees on one hill are painted in this order, so where two crowns overlap, the later entry is in
// front.
constexpr Tree kTrees[] = {
    {0, -0.48f, 0.03f},   {0, -0.35f, 0.026f},  {0, -0.195f, 0.02f},  {0, -0.167f, 0.033f},
    {0, 0.054f, 0.03f},   {0, 0.208f, 0.025f},  {0, 0.252f, 0.025f},  {0, 0.304f, 0.023f},
    {0, 0.43f, 0.033f},   {1, 0.278f, 0.06f},   {1, 0.4f, 0.045f},    {2, -0.52f, 0.06f},
    {2, -0.4f, 0.05f},    {2, -0.307f, 0.055f}, {2, -0.21f, 0.046f},  {2, -0.145f, 0.038f},
    {2, -0.256f, 0.066f}, {2, -0.175f, 0.076f}, {2, 0.05f, 0.067f},   {2, 0.23f, 0.047f},
    {2, 0.47f, 0.06f},    {3, -0.48f, 0.07f},   {3, -0.284f, 0.062f}, {3, -0.248f, 0.08f},
    {3, -0.104f, 0.076f}, {3, 0.287f, 0.066f},  {3, 0.231f, 0.073f},  {3, 0.5f, 0.075f}};

void paintCloud(Stage& s, float x, float foot, float half) {
    struct Puff {
        float x, y, radius;
    };
    constexpr Puff kPuffs[] = {{-0.87f, 0.11f, 0.13f}, {-0.58f, 0.2f, 0.24f}, {-0.28f, 0.24f, 0.22f},
                               {0, 0.28f, 0.29f},      {0.3f, 0.24f, 0.2f},   {0.57f, 0.18f, 0.23f},
                               {0.87f, 0.11f, 0.13f}};
    s.fill(
        x - half * 1.05f, foot - half * 0.6f, x + half * 1.05f, foot,
        [=](float px, float py) {
            float nearest = 9;
            for (const Puff& puff : kPuffs) {
                // Puffs are given in units of half, with y counted up from the foot, hence the
                // plus sign. For half 0.098 the middle puff lies 0.027 above the foot with a
                // radius of 0.028.
                nearest = std::min(
                    nearest, circle(px - x - puff.x * half, py - foot + puff.y * half, puff.radius * half));
            }
            const float base = box(px - x, py - foot, half * 0.85f, half * 0.12f);
            // The box closes the gaps between the puffs near the bottom, and the max cuts off what
            // hangs below the foot, which gives the cloud its flat base.
            return std::max(std::min(nearest, base), py - foot);
        },
        Vertical{rgb(0xfbfdff).withAlpha(0.95f), rgb(0xdceff8).withAlpha(0.9f), foot - half * 0.45f, foot},
        2);
}

void paintMountains(Stage& s) {
    constexpr Hill kRanges[] = {{0.35f, 0.037f, 17.4f, -3.03f, 0}, {0.368f, 0.0237f, 18.8f, -1.4f, 0}};
    constexpr unsigned kColors[] = {0x9fc8e8, 0x9dc7d8};
    for (std::size_t i = 0; i < std::size(kRanges); ++i) {
        const Hill& range = kRanges[i];
        // The area starts at 0.3, above the highest possible peak at 0.35 - 0.037 = 0.313. It ends
        // a little below the shore, so the lake painted next leaves no gap.
        s.fill(
            -s.edge, 0.3f, s.edge, kShore + 0.005f, [&](float x, float y) { return range.top(x) - y; },
            Vertical{rgb(kColors[i]), rgb(0xdcefe8), range.middle - range.rise, kShore});
    }
}

void paintTower(Stage& s, float x, float foot, float half, float height) {
    const Vertical stone{rgb(0xb4ccda), rgb(0x8bb0c6), foot - height, foot};
    const float top = foot - height, tooth = half * 0.44f;
    s.slab(x - half, top + half * 0.6f, x + half, foot, 0, stone);
    s.slab(x - half * 1.25f, top + half * 0.4f, x + half * 1.25f, top + half * 0.8f, 0, stone);
    // The left edges of the three teeth. With a width of 0.44 they leave two equal gaps of 0.59,
    // and the last one ends at 1.25, flush with the parapet.
    for (float at : {-1.25f, -0.22f, 0.81f})
        s.slab(x + at * half, top, x + at * half + tooth, top + half * 0.5f, 0, stone);
    s.slab(x - half * 0.26f, top + height * 0.36f, x + half * 0.26f, top + height * 0.6f, half * 0.24f,
           rgb(0x6c8b97));
    s.slab(x - half * 1.5f, foot, x + half * 1.5f, foot + 0.004f, 0.002f, rgb(0xe6f8fb));
}

void paintLake(Stage& s) {
    // The lower end at 0.53 stays hidden: the first hill's crest sinks no deeper than 0.4595 +
    // 0.029 = 0.4885.
    s.fill(
        -s.edge, kShore, s.edge, 0.53f, [](float, float y) { return kShore - y; },
        [](float x, float y) {
            // The pattern is squeezed far more in y than in x, so ripples become flat streaks, and
            // less so nearby, where they look larger.
            const float near = clamp01((y - kShore) / 0.1f),
                        ripple = patches(x * mix(17, 11, near) + 7, y * mix(210, 130, near));
            return mix(mix(rgb(0xc6f2f3), rgb(0x5cb6d4), near), rgb(0xe0f6fb),
                       0.75f * smoothstep(0.68f, 0.7f, ripple));
        });
}

void paintHill(Stage& s, const Hill& hill) {
    const Color shade = mix(mix(s.theme, rgb(0x6499a0), 0.08f), rgb(0xd0e8d0), hill.haze),
                light = mix(shade, rgb(0xf4fbb6), 0.46f);
    const float depth = mix(0.14f, 0.08f, hill.haze);
    s.fill(
        -s.edge, hill.middle - hill.rise - 0.01f, s.edge, 1,
        [&](float x, float y) { return hill.top(x) - y; },
        [=, &hill](float x, float y) {
            // down runs from 0 at the crest to 1 at depth below it. The clamp matters for a point
            // just above the crest, since pow of a negative number with exponent 0.65 gives no
            // number. The roughness fades out with down, leaving plain shade at the bottom.
            const float down = clamp01((y - hill.top(x)) / depth), rough = patches(x * 14, y * 22) - 0.5f;
            return mix(light, shade, clamp01(std::pow(down, 0.65f) + rough * 0.7f * (1 - down)));
        });
}

void paintTree(Stage& s, const Tree& tree) {
    const Hill& hill = kHills[tree.hill];
    // The foot is set 0.003 below the crest, so that the trunk doesn't seem to float.
    const float foot = hill.top(tree.x) + 0.003f, size = tree.width, crown = foot - size * 0.58f,
                haze = hill.haze * 0.45f;
    s.slab(tree.x - size * 0.07f, crown, tree.x + size * 0.07f, foot, 0,
           mix(rgb(0x72663a), rgb(0xa8ac84), haze * 0.6f));
    const Color leaf = mix(s.theme, rgb(0x488466), 0.5f);
    s.fill(
        tree.x - size * 0.6f, crown - size * 0.7f, tree.x + size * 0.6f, foot,
        [=](float x, float y) {
            // fabs mirrors the second circle, so two calls give three balls of leaves: one on top
            // and one to each side.
            return std::min(
                {circle(x - tree.x, y - crown + size * 0.25f, size * 0.31f),
                 circle(std::fabs(x - tree.x) - size * 0.22f, y - crown - size * 0.06f, size * 0.3f)});
        },
        Vertical{mix(lighter(leaf, 0.3f), rgb(0xbfe0b4), haze), mix(leaf, rgb(0xa5cfa2), haze),
                 crown - size * 0.6f, crown + size * 0.35f});
}

void paintFlowers(Stage& s) {
    constexpr unsigned kPetals[] = {0xffffff, 0xffe27a, 0xffb3cb};
    constexpr int kFlowers = 62;
    for (int i = 0; i < kFlowers; ++i) {  // the near ones last
        const float near = static_cast<float>(i) / kFlowers;
        s.ball(s.dice.between(-s.edge, s.edge), 0.82f + 0.18f * near, 0.0025f + 0.003f * near,
               rgb(kPetals[s.dice.below(3)]));
    }
}

}  // namespace

void paintValley(Stage& s) {
    s.fillAll([](float, float y) { return mix(rgb(0x68bcf0), rgb(0xf4efd6), smoothstep(-0.01f, 0.35f, y)); });
    s.shine(0.09f, 0.26f, 0.46f, rgb(0xfff9e4).withAlpha(0.9f));
    paintCloud(s, -0.2f, 0.15f, 0.098f);
    paintCloud(s, 0.22f, 0.2f, 0.091f);
    paintCloud(s, -0.078f, 0.29f, 0.08f);
    paintMountains(s);
    paintLake(s);
    // After the lake and before the hills: the feet lie below kShore, so the towers stand in the
    // water.
    paintTower(s, -0.215f, 0.4225f, 0.0137f, 0.068f);
    paintTower(s, -0.165f, 0.415f, 0.0077f, 0.036f);
    paintTower(s, 0.239f, 0.4195f, 0.01f, 0.05f);
    // A hill and its trees are finished before the next hill, which can then cover their lower
    // parts.
    for (std::size_t i = 0; i < std::size(kHills); ++i) {
        paintHill(s, kHills[i]);
        for (const Tree& tree : kTrees) {
            if (tree.hill == i) paintTree(s, tree);
        }
    }
    paintFlowers(s);
}

}  // namespace pictures

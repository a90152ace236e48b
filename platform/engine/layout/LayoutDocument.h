// The parsed form of a layout file. It never changes, so all copies of a layout share one.
#pragma once

#include "platform/engine/action/Eases.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/NodeLoader.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

enum class AnimatedProperty { position, scale, rotation, skew, opacity, color, visible, frame };

struct AnimatedValue {
    std::array<float, 3> numbers{};
    std::array<float, 2> shares{};  // of the parent's size, for positions
};

struct AnimationKey {
    float time = 0;
    AnimatedValue value;  // for frames, `numbers[0]` is an index into the track's frames
    EaseCurve ease = EaseCurve::linear;
};

struct FrameName {
    std::string sheet, file;
};

// One property of one node, in all timelines of a layout.
struct AnimationTrack {
    int node = 0;  // 0: the layout's root; the others in file order
    AnimatedProperty property = AnimatedProperty::position;
    std::optional<AnimatedValue> base;            // when the file sets the property
    std::vector<std::vector<AnimationKey>> keys;  // by timeline; empty where it doesn't animate the property
    std::vector<FrameName> frames;
};

struct LayoutTimelines {
    Vector<Timeline*> timelines;
    int autoPlayId = -1;
    int animatedNodes = 1;
    std::vector<AnimationTrack> tracks;  // by node
};

struct LayoutNode {
    std::string className, name;
    LayoutProperties properties;  // in the order in which they are set
    ValueMap custom;
    std::vector<LayoutNode> children;
    int animatedIndex = -1;                            // among the animated nodes of its layout
    std::unique_ptr<const LayoutTimelines> timelines;  // present: a layout of its own
};

struct LayoutDocument {
    std::string link;  // when not empty, the file only names another one
    LayoutNode root;
    std::vector<std::string> slips;  // what the file got wrong and the game survives

    // Null for a malformed text; `error` then says where. Texts are remembered: one that was parsed before
    // costs next to nothing, and a file that a download has replaced is simply another text.
    static std::shared_ptr<const LayoutDocument> parse(const std::string& text, std::string* error);
    static void forgetAll();
};

// A length or a share of the parent's size: 120, "50%", "100%-80".
struct LayoutLength {
    float points = 0, share = 0;

    static bool read(const Value& value, LayoutLength& out);
    float resolve(float parentLength) const { return points + share * parentLength; }
};

}  // namespace engine

#pragma once

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/layout/LayoutDocument.h"

#include <memory>
#include <vector>

namespace engine {

class LayoutRotateTo;
class SpriteFrame;

using TrackFrames =
    std::vector<std::vector<RefPtr<SpriteFrame>>>;  // by track, in the order of its frame names

AnimatedValue animatedValueOf(Node& node, AnimatedProperty property);
// `frame` only matters for frames; null leaves the picture as it is.
void setAnimatedValue(Node& node, AnimatedProperty property, const AnimatedValue& value,
                      const Size& parentSize, SpriteFrame* frame);

// Plays what one timeline does to one node: all its properties side by side. The first keys were set when the
// timeline started; a property is written only while it moves, and never again after its last key. It holds
// neither the node nor the layout's manager.
class TrackPlayer : public Spawn {
public:
    TrackPlayer(std::shared_ptr<const LayoutTimelines> timelines, std::shared_ptr<const TrackFrames> frames,
                std::size_t timeline, const Size& parentSize);

    void addTrack(std::size_t track);
    // For a follow-up, which goes on without a pause: the spare time of the timeline before it, and the time
    // that its own first step counts.
    void continueFrom(float spareSeconds, float frameSeconds, Node& node);
    // In the frame in which events are due, the timeline's clock moves the properties first.
    void moveTo(float seconds, Node& node);

    Action* clone() const override;
    bool isDone() const override { return moving.empty(); }
    void startWithTarget(Node* node) override { Action::startWithTarget(node); }  // keeps the time
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    std::vector<Action*> innerActions() const override;

private:
    struct MovingTrack {
        std::size_t track;
        std::size_t key = 0;  // the one last reached
    };

    void show(Node& node);
    bool showTrack(Node& node, MovingTrack& moving);  // false after its last key

    std::shared_ptr<const LayoutTimelines> timelines;
    std::shared_ptr<const TrackFrames> frames;
    std::size_t timeline = 0;
    Size parentSize;
    std::vector<MovingTrack> moving;
    RefPtr<LayoutRotateTo> rotation;  // between the two present keys
    float firstStep = 0;              // the action system counts no time for it
    unsigned long movedInFrame = 0;
};

}  // namespace engine

// Waits, moves, scales and fades. Containers.h has sequences and repeats, Eases.h the curves.
#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/base/Geometry.h"

#include <cstdint>
#include <string>

namespace engine {

class ProgressTimer;

// Takes up its duration and leaves the node alone, as a pause between other actions.
class DelayTime : public TimedAction {
public:
    static DelayTime* create(float seconds);
    Action* clone() const override;
    void update(float progress) override {}
};

// Moves the node by an offset from where it stands when the action starts.
class MoveBy : public TimedAction {
public:
    static MoveBy* create(float seconds, Vec2 change);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;
    Vec2 getChange() const { return change; }

protected:
    // In MoveBy `change` is the setting, and start and end are filled in at the start. In MoveTo
    // `end` is the setting and `change` is worked out, so getChange() gives zero until that action
    // has started.
    Vec2 change, start, end;
};

// Moves to a fixed position. It shares MoveBy's update and differs only in which of the fields is
// given.
class MoveTo : public MoveBy {
public:
    static MoveTo* create(float seconds, Vec2 position);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
};

// All three are positions in the node's own coordinates, not offsets from its start. The curve
// sets out towards controlPoint_1 and arrives from the direction of controlPoint_2.
struct BezierConfig {
    Vec2 endPosition, controlPoint_1, controlPoint_2;
};

class BezierTo : public TimedAction {
public:
    static BezierTo* create(float seconds, const BezierConfig& curve);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;

private:
    BezierConfig curve;
    // Where the curve begins; filled in when the action starts.
    Vec2 start;
};

// Brings the scale to the given factors. They are absolute: a node at 2 that gets a ScaleTo of 3
// ends at 3, not at 6.
class ScaleTo : public TimedAction {
public:
    static ScaleTo* create(float seconds, float scale);
    static ScaleTo* create(float seconds, float x, float y);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;
    // Of use only once the action has started: before that, start is zero and the result is the
    // goal itself.
    Vec2 getChange() const { return end - start; }

private:
    Vec2 end, start;
};

class FadeTo : public TimedAction {
public:
    static FadeTo* create(float seconds, std::uint8_t opacity);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;
    // Gives 0 until the action has started.
    std::uint8_t getStartOpacity() const { return start; }
    std::uint8_t getEndOpacity() const { return end; }

protected:
    // FadeOut relies on the 0 in `end`, since its create sets no goal.
    std::uint8_t end = 0, start = 0;
};

// Differs from FadeTo only in its fixed goal; it has its own clone so that the copy is a FadeIn
// too.
class FadeIn : public FadeTo {
public:
    static FadeIn* create(float seconds);
    Action* clone() const override;
};

class FadeOut : public FadeTo {
public:
    static FadeOut* create(float seconds);
    Action* clone() const override;
};

// Fills a ProgressTimer to a percentage.
class ProgressTo : public TimedAction {
public:
    static ProgressTo* create(float seconds, float percent);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;

private:
    ProgressTimer* gauge = nullptr;
    float end = 0, start = 0;
};

// Calls the node's updateTweenAction with a value and the key.
class ActionTween : public TimedAction {
public:
    static ActionTween* create(float seconds, const std::string& key, float from, float to);
    Action* clone() const override;
    void update(float progress) override;

private:
    std::string key;
    float from = 0, to = 0;
};

}  // namespace engine

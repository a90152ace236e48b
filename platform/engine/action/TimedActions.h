// Waits, moves, scales, fades and the containers. Eases.h has the curves.
#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <cstdint>
#include <string>

namespace engine {

class DelayTime : public TimedAction {
public:
    static DelayTime* create(float seconds);
    Action* clone() const override;
    void update(float progress) override {}
};

// Does all it has time for in one step; spare time passes on to the next member.
class Sequence : public TimedAction {
public:
    static Sequence* create(const Vector<Action*>& actions);
    template <class... Actions>
    static Sequence* create(Action* first, Actions... others) {
        Vector<Action*> list;
        for (Action* action : {first, static_cast<Action*>(others)...}) {
            if (action) list.pushBack(action);  // a closing null, as in older calls, ends nothing
        }
        return create(list);
    }
    Action* clone() const override;
    bool isDone() const override;
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    std::vector<Action*> innerActions() const override;

private:
    Vector<Action*> members;
    std::size_t current = 0;
};

class Spawn : public TimedAction {
public:
    static Spawn* create(const Vector<Action*>& actions);
    template <class... Actions>
    static Spawn* create(Action* first, Actions... others) {
        Vector<Action*> list;
        for (Action* action : {first, static_cast<Action*>(others)...}) {
            if (action) list.pushBack(action);
        }
        return create(list);
    }
    Action* clone() const override;
    bool isDone() const override;
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    std::vector<Action*> innerActions() const override;

private:
    Vector<Action*> members;
};

// Catches up on a long frame: 30 rounds of 0.01 s take 0.3 s.
class Repeat : public TimedAction {
public:
    static Repeat* create(Action* action, unsigned times);
    Action* clone() const override;
    bool isDone() const override;
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    std::vector<Action*> innerActions() const override;

private:
    RefPtr<Action> inner;
    unsigned times = 0, finished = 0;
};

// Begins a new round at most once a step.
class RepeatForever : public TimedAction {
public:
    static RepeatForever* create(Action* action);
    Action* clone() const override;
    bool isDone() const override { return false; }
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override {}
    std::vector<Action*> innerActions() const override;

private:
    RefPtr<Action> inner;
};

class MoveBy : public TimedAction {
public:
    static MoveBy* create(float seconds, Vec2 change);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;
    Vec2 getChange() const { return change; }

protected:
    Vec2 change, start;
};

class MoveTo : public MoveBy {
public:
    static MoveTo* create(float seconds, Vec2 position);
    Action* clone() const override;
    void startWithTarget(Node* node) override;

private:
    Vec2 end;
};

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
    Vec2 start;
};

class ScaleTo : public TimedAction {
public:
    static ScaleTo* create(float seconds, float scale);
    static ScaleTo* create(float seconds, float x, float y);
    Action* clone() const override;
    void startWithTarget(Node* node) override;
    void update(float progress) override;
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
    std::uint8_t getStartOpacity() const { return start; }
    std::uint8_t getEndOpacity() const { return end; }

protected:
    std::uint8_t end = 0, start = 0;
};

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

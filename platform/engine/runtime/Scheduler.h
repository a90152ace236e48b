#pragma once

#include "platform/engine/base/Ref.h"

#include <functional>
#include <limits>
#include <memory>
#include <string>

namespace engine {

// Posted functions, timers and per-frame updates. Targets are plain addresses and are not retained; a Ref's
// entries are dropped when it dies, other targets unschedule themselves. Main thread only, except `post`.
class Scheduler {
public:
    static constexpr unsigned forever = std::numeric_limits<unsigned>::max();
    // The action manager's priority: it runs before the timers, all other updates after them.
    static constexpr int prioritySystem = std::numeric_limits<int>::min();

    using Callback = std::function<void(float seconds)>;

    Scheduler();
    ~Scheduler();

    // Any thread. Runs in the next pass, in posting order, before that frame's timers; never inside the call.
    void post(std::function<void()> function);

    // Calls target->update(seconds) each frame, lower priorities first. One per target: scheduling again only
    // changes the priority.
    template <class T>
    void scheduleUpdate(T* target, int priority, bool paused) {
        scheduleUpdateCallback(
            address(target), asRef(target), [target](float seconds) { target->update(seconds); }, priority,
            paused);
    }
    template <class T>
    void unscheduleUpdate(T* target) {
        unscheduleUpdateFor(address(target));
    }

    // The first call comes after `delay` when it is above 0, else after `interval`; `repeat` counts the calls
    // after the first. At most one call a frame. There is one timer for each target and key: scheduling it
    // again replaces it, and where both repeat, the time already counted stays.
    template <class T>
    void schedule(T* target, const std::string& key, Callback callback, float interval, unsigned repeat,
                  float delay, bool paused = false) {
        scheduleTimer(address(target), asRef(target), key, std::move(callback), interval, repeat, delay,
                      paused);
    }
    template <class T>
    void unschedule(T* target, const std::string& key) {
        unscheduleTimer(address(target), key);
    }
    template <class T>
    bool isScheduled(T* target, const std::string& key) const {
        return hasTimer(address(target), key);
    }
    // The same with a member function as its own key.
    template <class T>
    void schedule(T* target, void (T::*member)(float), float interval, unsigned repeat, float delay,
                  bool paused = false) {
        schedule(
            target, memberKey(member), [target, member](float seconds) { (target->*member)(seconds); },
            interval, repeat, delay, paused);
    }
    template <class T>
    void unschedule(T* target, void (T::*member)(float)) {
        unschedule(target, memberKey(member));
    }
    template <class T>
    bool isScheduled(T* target, void (T::*member)(float)) const {
        return isScheduled(target, memberKey(member));
    }

    template <class T>
    void unscheduleAll(T* target) {
        unscheduleAllFor(address(target));
    }
    template <class T>
    void pauseTarget(T* target) {
        setPaused(address(target), true);
    }
    template <class T>
    void resumeTarget(T* target) {
        setPaused(address(target), false);
    }

    // Multiplies the time of every timer, update, action and fade. Values not above 0 are ignored.
    void setTimeScale(float factor);
    float getTimeScale() const { return timeScale; }

    // One pass with time that is already scaled. Only the director and tests call it.
    void update(float seconds);

    // The key under which a member function is scheduled.
    template <class T>
    static std::string memberKey(void (T::*member)(float)) {
        return "\x01" + std::string(reinterpret_cast<const char*>(&member), sizeof member);
    }

private:
    friend class Director;
    friend class Ref;

    // A Ref counts under its base address, so that classes with several bases match again.
    static const void* address(const Ref* target) { return target; }
    static const void* address(const void* target) { return target; }
    static Ref* asRef(const Ref* target) { return const_cast<Ref*>(target); }
    static Ref* asRef(const void*) { return nullptr; }

    void scheduleUpdateCallback(const void* target, Ref* ref, Callback callback, int priority, bool paused);
    void unscheduleUpdateFor(const void* target);
    void scheduleTimer(const void* target, Ref* ref, const std::string& key, Callback callback,
                       float interval, unsigned repeat, float delay, bool paused);
    void unscheduleTimer(const void* target, const std::string& key);
    bool hasTimer(const void* target, const std::string& key) const;
    void unscheduleAllFor(const void* target);
    void setPaused(const void* target, bool paused);
    // Drops everything, as if freshly made.
    void clear();

    float timeScale = 1;
    struct Lists;
    std::unique_ptr<Lists> lists;
};

}  // namespace engine

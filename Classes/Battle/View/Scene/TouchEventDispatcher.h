#pragma once

#include "platform/engine/Names.h"

#include <map>
#include <vector>

namespace Battle {

// The buttons of a battle. In brackets: what else than the button of that name fires it.
enum class BattleTouchEventId {
    Setting = 1,  // the back key
    SoundSetting = 2,
    DisplaySetting = 3,
    MultiSetting = 4,
    Cooperation = 5,
    Giveup = 6,
    GiveupConfirmed = 7,
    Fever = 8,
    Enemy = 9,  // with the enemy's index
    Unit = 10,
    Skip = 11,         // auto-play, another player
    MessageSkip = 12,  // a tap while an enemy announces its skill
    MessageLog = 13,
    Expansion = 14,
    BattleSpeed = 15,
};

// Base of everything that registers functions with the dispatcher. It leaves when it is destroyed.
class ITouchEventDelegate {
protected:
    ITouchEventDelegate() = default;
    ~ITouchEventDelegate();
    ITouchEventDelegate(const ITouchEventDelegate&) = delete;
    ITouchEventDelegate& operator=(const ITouchEventDelegate&) = delete;
};

// Between the buttons of the battle's screens and whoever acts on them, so that auto-play and other players
// can press them too.
class TouchEventDispatcher {
public:
    static TouchEventDispatcher* getInstance();
    virtual ~TouchEventDispatcher() = default;

    // Functions take the sender, which may be null, and if they like a value. Each is called by the trigger
    // of its own form only. Who registers twice is called twice.
    template <class T>
    void addDelegate(BattleTouchEventId id, ITouchEventDelegate* delegate, void (T::*function)(Ref*)) {
        entries[id].push_back({delegate, static_cast<Plain>(function), nullptr});
    }
    template <class T>
    void addDelegate(BattleTouchEventId id, ITouchEventDelegate* delegate,
                     void (T::*function)(Ref*, const Value&)) {
        entries[id].push_back({delegate, nullptr, static_cast<WithValue>(function)});
    }
    virtual void removeDelegate(ITouchEventDelegate* delegate);
    virtual void removeDelegate(BattleTouchEventId id, ITouchEventDelegate* delegate);
    virtual void clearDelegates();

    // In the order of registration. Who comes in meanwhile is called from the next time on; who leaves
    // isn't called any more.
    void triggerTouch(BattleTouchEventId id, Ref* sender);
    void triggerTouch(BattleTouchEventId id, Ref* sender, const Value& value);

private:
    using Plain = void (ITouchEventDelegate::*)(Ref*);
    using WithValue = void (ITouchEventDelegate::*)(Ref*, const Value&);
    struct Entry {
        ITouchEventDelegate* delegate;  // null: left during a trigger
        Plain plain;
        WithValue withValue;
    };
    template <class Call>
    void callAll(BattleTouchEventId id, Call call);

    std::map<BattleTouchEventId, std::vector<Entry>> entries;
    int passes = 0;
};

}  // namespace Battle

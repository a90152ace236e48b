#pragma once

#include "platform/engine/node/Node.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

enum class SkillEffectPlace : int;

// One effect of a battle, playing as soon as it is in the scene, whatever kind of file it comes from. Its
// origin is its middle.
//
// BattleEffectLayer::play is what most callers want: it waits for the effect's events, and never for ever.
class EffectLayer : public engine::Node {
public:
    using EventHandler = std::function<void(EffectLayer*)>;
    using EndHandler = std::function<void(EffectLayer*, std::string)>;
    using EndMember = void (Ref::*)(const char*);

    // From a layout (".ccbi") or a movie (".lwf"). Null when it can't be read, or plays nothing by itself.
    static EffectLayer* create(const std::string& path);

    // In this order: the effect leaves its parent, the target hears of it, then the handlers.
    virtual void setRemoveByComplete(bool on) { removeByComplete = on; }
    virtual void setTimelineEndCallback(Ref* target, EndMember selector);
    virtual void addTimelineEndHandler(EndHandler handler) { endHandlers.push_back(std::move(handler)); }
    // An event may come several times. All handlers of a name are called, in the order added.
    virtual void addEventHandler(const std::string& name, EventHandler handler) = 0;
    virtual int getEffectType() const { return 0; }  // 1: layout, 2: movie
    // Seconds from the start; -1: never.
    virtual float getEventFirstOcurrenceTime(const std::string& name) const = 0;

    // By the table of effects: what begins at this one's event "CONNECT", and where this one stands.
    std::string connectEffectId;
    SkillEffectPlace effectPlace{};
    bool isClipped = false;  // it keeps to the enemies' half of the screen, or to the board's

protected:
    void timelineEnded(const std::string& name);

private:
    bool removeByComplete = false;
    Ref* endTarget = nullptr;
    EndMember endMember = nullptr;
    std::vector<EndHandler> endHandlers;
};

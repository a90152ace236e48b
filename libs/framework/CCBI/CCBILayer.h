#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LayoutHooks.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::CCBI {

// The root of a layout: plays its timelines by name and tells when they end.
class CCBILayer : public engine::Layer,
                  public engine::LayoutMemberAssigner,
                  public engine::LayoutSelectorResolver,
                  public engine::AnimationDelegate {
public:
    using TimelineEndMember = void (Ref::*)(const std::string& name);
    using TimelineEndFunction = std::function<void(const std::string& name)>;

    static CCBILayer* create();
    ~CCBILayer() override;

    engine::CallHandler resolveMenuItem(Ref* target, const char* name) override { return nullptr; }
    bool assignMember(Ref* target, const char* name, Node* node) override { return false; }
    engine::ControlHandler resolveControl(Ref* target, const char* name) override { return nullptr; }

    virtual void setCCBAnimationManager(engine::AnimationManager* manager);
    // The one of this layer, by layout root; without one nothing changes.
    virtual void setCCBAnimationManagers(const engine::ManagerMap& managers);
    virtual engine::AnimationManager* getCCBAnimationManager() const { return manager; }

    virtual void playTimeline(const std::string& name);  // unknown: nothing
    virtual bool hasTimeline(const std::string& name) const { return getTimeline(name) != nullptr; }
    virtual int getSequenceId(const std::string& name) const;  // 0 when unknown
    engine::Timeline* getTimeline(const std::string& name) const;

    // Both are called at the end of every timeline, also of one that leads on to another. The target isn't
    // held; null takes it away.
    void timelineCompleted(const char* name) override;
    virtual void setTimelineEndCallback(Ref* target, TimelineEndMember member);
    virtual void setTimelineEndCallback(TimelineEndFunction function);
    template <class T>
    void setTimelineEndCallback(T* target, void (T::*member)(const std::string&)) {
        setTimelineEndCallback(static_cast<Ref*>(target), static_cast<TimelineEndMember>(member));
    }

    // The layer goes when a timeline without follow-up ends.
    virtual bool getRemoveByComplete() const { return removeByComplete; }
    virtual void setRemoveByComplete(bool on) { removeByComplete = on; }

    void onEnter() override;
    void onExit() override;

private:
    void letGoOfManager();

    RefPtr<engine::AnimationManager> manager;
    Ref* endTarget = nullptr;
    TimelineEndMember endMember = nullptr;
    TimelineEndFunction endFunction;
    bool removeByComplete = false;
};

}  // namespace Drelm::Framework::CCBI

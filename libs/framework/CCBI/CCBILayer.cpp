/*
 * Plays a layout's timelines by name through its animation manager and passes their ends on to
 * callbacks. The layer is the manager's delegate while it is on screen: it gives that place up in
 * onExit and takes it again in onEnter, provided nobody else has it. The manager's links back to
 * the layer are cut before the layer dies or changes managers.
 */
#include "libs/framework/CCBI/CCBILayer.h"

#include "libs/framework/Util/NodeUtil.h"
#include "platform/engine/base/Make.h"

namespace Drelm::Framework::CCBI {

CCBILayer* CCBILayer::create() {
    return engine::make<CCBILayer>();
}

CCBILayer::~CCBILayer() {
    letGoOfManager();
}

// A layer within a layout may have been given that one's manager: what it leaves must go on.
void CCBILayer::letGoOfManager() {
    if (!manager) return;
    if (manager->getDelegate() == this) manager->setDelegate(nullptr);
    if (manager->getRootNode() == this) manager->setRootNode(nullptr);
    manager = nullptr;
}

void CCBILayer::setCCBAnimationManager(engine::AnimationManager* next) {
    // Setting the same manager again must not let go of it, as that would also clear its root
    // node.
    if (next != manager) letGoOfManager();
    manager = next;
    if (manager) manager->setDelegate(this);
}

void CCBILayer::setCCBAnimationManagers(const engine::ManagerMap& managers) {
    if (engine::AnimationManager* own = managers.at(this)) setCCBAnimationManager(own);
}

engine::Timeline* CCBILayer::getTimeline(const std::string& name) const {
    if (!manager) return nullptr;
    for (engine::Timeline* timeline : manager->timelines()) {
        if (timeline->name == name) return timeline;
    }
    return nullptr;
}

void CCBILayer::playTimeline(const std::string& name) {
    if (engine::Timeline* timeline = getTimeline(name)) manager->run(timeline->id);
}

int CCBILayer::getSequenceId(const std::string& name) const {
    engine::Timeline* timeline = getTimeline(name);
    return timeline ? timeline->id : 0;
}

void CCBILayer::timelineCompleted(const char* completed) {
    if (!manager) return;
    // The screen may close, or give the layer another manager.
    RefPtr<CCBILayer> held = this;
    // Copied like the list below, so that the loop doesn't depend on a manager that a callback may
    // replace.
    const std::string name = completed;
    const Vector<engine::Timeline*> timelines = manager->timelines();
    for (engine::Timeline* timeline : timelines) {
        if (timeline->name != name) continue;
        if (endTarget && endMember) (endTarget->*endMember)(name);
        // Called through a copy, because the function may set another callback and so destroy the
        // stored one while it runs.
        TimelineEndFunction function = endFunction;
        if (function) function(name);
        // The flag is read after the callbacks, so they can still decide whether the layer goes.
        if (timeline->nextId == -1 && removeByComplete) removeFromParentAndCleanup(true);
    }
}

void CCBILayer::setTimelineEndCallback(Ref* target, TimelineEndMember member) {
    endTarget = target;
    endMember = member;
}

void CCBILayer::setTimelineEndCallback(TimelineEndFunction function) {
    endFunction = std::move(function);
}

void CCBILayer::onEnter() {
    Layer::onEnter();
    // A delegate that is already there is left alone, as the manager may be shared with another
    // layer.
    if (manager && !manager->getDelegate()) manager->setDelegate(this);
}

void CCBILayer::onExit() {
    Util::NodeUtil::AllChildStopAction(this);
    // Ends of timelines aren't reported to the layer while it is off the screen. If another has
    // become the delegate, it stays.
    if (manager && manager->getDelegate() == this) manager->setDelegate(nullptr);
    Layer::onExit();
}

}  // namespace Drelm::Framework::CCBI

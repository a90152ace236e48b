/*
 * Plays a layout file and passes on what it reports. Named events go from the layout's delegate
 * through `onEvent` to the handlers kept under that name, and the end of a timeline goes to
 * `timelineEnded` in the base class. `init` must have succeeded before the other methods are used,
 * as the event search reads `layout` unchecked.
 */
#include "Classes/Battle/View/Effect/CCBIEffectLayer.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/layout/AnimationManager.h"

using Drelm::Framework::UI::UILayer;

CCBIEffectLayer* CCBIEffectLayer::create(const std::string& path) {
    return engine::make<CCBIEffectLayer>(path);
}

bool CCBIEffectLayer::init(const std::string& path) {
    if (!Node::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(path);
    const engine::AnimationManager* animations = layout ? layout->getCCBAnimationManager() : nullptr;
    if (!animations || animations->autoPlayId() < 0) return false;  // it would never end
    setCascadeOpacityEnabled(true);
    layout->setPosition(0, 0);
    layout->AddDelegate([this](Node*, const std::string& name) { onEvent(name); });
    layout->setTimelineEndCallback([this](const std::string& name) { timelineEnded(name); });
    addChild(layout);
    return true;
}

void CCBIEffectLayer::onEvent(const std::string& name) {
    const auto found = eventHandlers.find(name);
    if (found == eventHandlers.end()) return;
    // A handler may take the effect from its parent; this reference keeps it alive until the loop
    // is done.
    const RefPtr<EffectLayer> held = this;
    const auto present = found->second;  // handlers may add others
    for (const EventHandler& handler : present) handler(this);
}

void CCBIEffectLayer::addEventHandler(const std::string& name, EventHandler handler) {
    eventHandlers[name].push_back(std::move(handler));
}

// Searches just the autoplay timeline. One key can carry several texts, and the first key in list
// order with a matching one gives the time.
float CCBIEffectLayer::getEventFirstOcurrenceTime(const std::string& name) const {
    const engine::AnimationManager* animations = layout->getCCBAnimationManager();
    for (const engine::Timeline* timeline : animations->timelines()) {
        if (timeline->id != animations->autoPlayId()) continue;
        for (const engine::Keyframe& key : timeline->callbacks.keys) {
            for (const engine::Value& text : key.value.asVector()) {
                if (text.asString() == name) return key.time;
            }
        }
    }
    return -1;
}

/*
 * Chooses the kind of effect by file extension and tells listeners when a timeline has ended. The
 * subclasses call `timelineEnded`, each from its own end signal.
 */
#include "Classes/Battle/View/Effect/EffectLayer.h"

#include "Classes/Battle/View/Effect/CCBIEffectLayer.h"
#include "Classes/Battle/View/Effect/LWFEffectLayer.h"
#include "platform/engine/action/InstantActions.h"

EffectLayer* EffectLayer::create(const std::string& path) {
    // The last dot counts, so "a.b.ccbi" is a layout. Case matters too: ".CCBI" gives null.
    const std::size_t dot = path.rfind('.');
    const std::string extension = dot == std::string::npos ? "" : path.substr(dot);
    if (extension == ".ccbi") return CCBIEffectLayer::create(path);
    if (extension == ".lwf") return LWFEffectLayer::create(path);
    return nullptr;
}

void EffectLayer::setTimelineEndCallback(Ref* target, EndMember selector) {
    endTarget = target;
    endMember = selector;
}

void EffectLayer::timelineEnded(const std::string& name) {
    // Keeps the effect alive through the calls below, any of which may drop the last other
    // reference.
    const RefPtr<EffectLayer> held = this;
    if (removeByComplete) runAction(engine::RemoveSelf::create());
    if (endTarget && endMember) (endTarget->*endMember)(name.c_str());
    const auto present = endHandlers;  // handlers may add others
    for (const EndHandler& handler : present) handler(this, name);
}

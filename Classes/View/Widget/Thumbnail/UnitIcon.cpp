/*
 * Base of icons that show a number in one of several states, described by a Parts table. A derived
 * class calls init; showState then writes the number into the labels, leaves only the matching
 * state node visible and starts a timeline. Named nodes that the layout lacks are skipped.
 */
#include "Classes/View/Widget/Thumbnail/UnitIcon.h"

#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

#include <cstring>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

bool UnitIcon::init(const Parts& own) {
    if (!Node::init()) return false;
    if (layout) layout->removeFromParent();
    layout = CCBManager::getInstance()->readFile<UILayer>(own.layoutFile);
    if (!layout) return false;
    layout->setPosition(Vec2(layout->getContentSize()) * 0.5f);
    addChild(layout);
    // Only the address is kept, so the table has to outlive the icon.
    parts = &own;
    return true;
}

void UnitIcon::onEnter() {
    Node::onEnter();
    layout->playTimeline(parts->idleTimeline);
}

void UnitIcon::showState(int value, const char* state, const char* timeline) {
    const std::string text = Quorvane::Number::toString(value);
    for (const char* name : parts->labels) {
        if (auto* label = layout->GetUIComponent<engine::Label>(name)) label->setString(text);
    }
    for (const char* name : parts->states) setShown(name, std::strcmp(name, state) == 0);
    layout->playTimeline(timeline);
}

void UnitIcon::showState(int value, const char* state, const char* timeline, const Ended& ended) {
    // Set before the timeline starts, so that its end is heard, too.
    layout->setTimelineEndCallback([ended](const std::string& name) {
        if (ended) ended(name.c_str());
    });
    showState(value, state, timeline);
}

void UnitIcon::moveBalloons(const Vec2& offset) {
    for (const char* name : parts->balloons) {
        // The last offset is taken off first, so calls do not add up: 10 and then 4 ends at 4.
        if (Node* node = layout->GetUIComponent(name))
            node->setPosition(node->getPosition() - balloonOffset + offset);
    }
    balloonOffset = offset;
}

void UnitIcon::setShown(const char* name, bool shown) {
    if (Node* node = layout->GetUIComponent(name)) node->setVisible(shown);
}

/*
 * Fills a LogList with the battle's recorded messages and lays it over a darkened screen. init
 * makes the list before it calls updateLogMessages, which needs it, and that method can be called
 * again later to read the records afresh. Closing isn't done here: a tap above the list is passed
 * on to TouchEventDispatcher.
 */
#include "Classes/Battle/View/Message/MessageLogLayer.h"

#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Message/LogList.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/event/Touch.h"

#include <algorithm>

namespace Battle {
bool MessageLogLayer::isDisableState(int stateId) {
    static constexpr int kStates[] = {StateId::BossFloorStart, StateId::FeverVoting, StateId::FeverSwitching,
                                      StateId::FeverStart,     StateId::Fever,       StateId::FeverEnd,
                                      StateId::Continue,       StateId::BattleEnd,   StateId::Exit};
    return std::find(std::begin(kStates), std::end(kStates), stateId) != std::end(kStates);
}

bool MessageLogLayer::init() {
    if (!initWithColor(engine::Color4B(0, 0, 0, 165))) return false;
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    list = LogList::create(getContentSize(), 25, false);
    addChild(list);
    updateLogMessages();
    return true;
}

void MessageLogLayer::updateLogMessages() {
    constexpr int kSpoken = 0;
    std::vector<LogList::Entry> entries;
    for (const MessageLogNode* entry : MessageLogManager::getInstance()->getSortedMessageList()) {
        // Other types get an empty name, for which LogList makes no speaker label.
        const bool isSpoken = entry->getMessageLogType() == kSpoken;
        entries.push_back({entry->getMessageLog(), isSpoken ? entry->getInvokerName() : ""});
    }
    if (entries.empty())
        entries.push_back({Quorvane::Localized::textOf("BattleScene", "MESSAGE_LOG_EMPTY"), ""});
    list->show(entries);
}

void MessageLogLayer::setFixedPriority(int priority) {
    ahead.set(this, priority, true, Quorvane::FixedPriorityListener::replaces);
    // The list sits two below the layer's own number, -10 giving -12, while 0 stays 0 to keep the
    // scene's order for both.
    list->setFixedPriority(priority ? priority - 2 : 0);
}

void MessageLogLayer::onTouchEnded(Touch* touch, Event*) {
    // Where the touch began decides, so a drag that starts in the list and ends above it closes
    // nothing. In a layer 1136 high the border is at 20 + 568 + 270 = 858.
    if (convertToNodeSpace(touch->getStartLocation()).y <
        LogList::kBottom + LogList::heightIn(getContentSize()))
        return;
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::MessageLog, this);
}

}  // namespace Battle

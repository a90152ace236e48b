#include "Classes/Battle/View/Message/MessageLogLayer.h"

#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr float kWidth = 530, kBottom = 20;

float listHeight(Size window) {
    return window.height / 2 + 270;
}

}  // namespace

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
    Size window = getContentSize();
    entries = engine::Layer::create();
    scrollView = Quorvane::ScrollView::create(Size(kWidth, listHeight(window)), entries);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollView->setBounceable(false);
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setPosition((window.width - kWidth) / 2, kBottom);
    addChild(scrollBar);
    updateLogMessages();
    return true;
}

void MessageLogLayer::updateLogMessages() {
    constexpr float kNearTop = 30;
    float offset = scrollView->getGLContentOffset().y;
    entries->removeAllChildren();
    auto messages = MessageLogManager::getInstance()->getSortedMessageList();
    float y = 0;
    for (const MessageLogNode* entry : messages) y = addEntry(entry, entry == messages.back(), y);
    scrollView->setContentSize(Size(kWidth, std::max(0.0f, y)));
    scrollBar->resetPosition();
    // Who has scrolled down goes on reading there.
    scrollView->setGLContentOffset({0, offset > kNearTop ? offset : 0});
}

float MessageLogLayer::addEntry(const MessageLogNode* entry, bool isNewest, float y) {
    auto add = [&](const std::string& text, float size, float x) {
        auto* label = Quorvane::LabelFactory::create(text, size);
        label->setAnchorPoint({x, 0});
        label->setPosition(kWidth * x, y);
        float width = label->getContentSize().width;
        if (width > kWidth) label->setScale(kWidth / width);
        entries->addChild(label);
        y += label->getContentSize().height * label->getScale();
    };
    constexpr int kSpoken = 0;
    add(entry->getMessageLog(), isNewest ? 25 : 22, 0);
    if (entry->getMessageLogType() == kSpoken) {
        y += 5;
        add(entry->getInvokerName(), isNewest ? 21 : 18, 0);
    }
    if (isNewest) return y;
    y += 20;
    add(Quorvane::Localized::textOf("BattleScene", "MESSAGE_LOG_SEPARATOR"), 22, 0.5f);
    return y + 20;
}

void MessageLogLayer::setFixedPriority(int priority) {
    ahead.set(this, priority, true, Quorvane::FixedPriorityListener::replaces);
    scrollView->setFixedPriority(priority ? priority - 2 : 0);
}

void MessageLogLayer::onTouchEnded(Touch* touch, Event*) {
    if (convertToNodeSpace(touch->getLocation()).y < kBottom + listHeight(getContentSize())) return;
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::MessageLog, this);
}

}  // namespace Battle

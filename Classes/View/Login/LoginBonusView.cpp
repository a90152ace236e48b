/*
 * Runs the login bonus board as a chain of timelines. init fills in the round and the eight
 * squares and picks the first timeline; onEnter starts it, and from there the end of one timeline
 * decides in timelineEnded on the next, on a wait for a tap, or on leaving. A wait is nothing but
 * a name in pendingTimeline, which the touch listener plays. leave empties the list of bonuses and
 * goes on to the first screen.
 */
#include "Classes/View/Login/LoginBonusView.h"

#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Login/BonusPicture.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr int kDays = 8;  // squares on the board, and days of a round

}  // namespace

bool LoginBonusView::init() {
    if (My::loginBonuses().empty() || !ViewBase::init()) return false;
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Title_LoginBonus.ccbi");
    if (!layout) return false;
    layout->setTimelineEndCallback([this](const std::string& name) { timelineEnded(name); });
    addChild(layout);
    showRound();

    LoginBonusModel* bonus = My::loginBonuses().front();
    // showSquare compares with this, so it is set before the squares are filled.
    today = bonus->getDay();
    const auto days = LoginBonusModel::getBonuses();
    const int count = static_cast<int>(days.size());
    for (int square = 1; square <= kDays; ++square) {
        // Starts the board at today and wraps round at the end of the list. With 8 entries and
        // today 3, square 1 takes index 2 and square 8 takes 9 % 8 = 1. Adding count keeps the
        // index from going below 0: for day 0, square 1 would get -1 and so gets 7.
        const int day = count == 0 ? 0 : ((today + square - 2) % count + count) % count;
        showSquare(square, count == 0 ? nullptr : days[static_cast<std::size_t>(day)]);
    }
    layout->setText("gift_title", Formatter::getGiftTitleFrom(bonus, false));
    timeline = today == 1 ? "Appear02" : "Appear01";

    auto* touches = engine::TouchListener::create();
    touches->onTouchBegan = [this](Touch*, Event*) { return !pendingTimeline.empty(); };
    // The name is taken out before it is played, so a second tap finds nothing waiting and
    // onTouchBegan doesn't claim it.
    touches->onTouchEnded = [this](Touch*, Event*) { play(std::exchange(pendingTimeline, "")); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void LoginBonusView::showRound() {
    // Rounds up: logins 1 to 8 are round 1, the 9th gives 16 / 8 = 2.
    const int round = (My::player()->getLoginCount() + kDays - 1) / kDays;
    layout->setText("round", Number::toString(round));
    layout->setText("currentRound", Number::toString(round));
    layout->setText("nextRound", Number::toString(round + 1));
}

void LoginBonusView::showSquare(int square, LoginBonusModel* bonus) {
    const std::string number = Number::toString(square);
    for (const char* part : {"frame_day", "label_day", "icon_day", "icon_get"}) {
        layout->setShown(part + number, bonus != nullptr);
    }
    if (!bonus) return;
    const GiftItemModel& reward = *bonus->getItem();
    const bool isRare = reward.getType() == GiftType::Polygon;
    layout->setPicture("frame_day" + number, isRare ? "04_title/LoginBonus/bgn_LoginBonusSquare_rare02.png"
                                                    : "04_title/LoginBonus/bgn_LoginBonusSquare.png");
    layout->setText("label_day" + number, Number::format(bonus->getDay(), "%dDay"));
    layout->setShown("icon_get" + number, bonus->getDay() < today);

    Node* place = layout->GetUIComponent("icon_day" + number);
    if (reward.getType() == GiftType::Unit) {
        constexpr float kScale = 0.7f;
        auto* thumbnail = Thumbnail::create();
        thumbnail->setScale(kScale);
        place->addChild(thumbnail);
        showRewardPicture(reward, nullptr, thumbnail, StackCount::Shown);
    } else {
        auto* icon = Quorvane::QuorSprite::create();
        place->addChild(icon);
        showBonusPicture(*bonus, icon, nullptr);
    }
}

void LoginBonusView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    NotificationPopup::suspendPopup();
    // Also after a link led elsewhere: what it has cut off would never end.
    if (pendingTimeline.empty()) play(timeline);
}

void LoginBonusView::onExit() {
    NotificationPopup::resumePopup();
    ViewBase::onExit();
}

// The name is kept so that onEnter can start the same timeline afresh.
void LoginBonusView::play(const std::string& name) {
    timeline = name;
    layout->playTimeline(name);
}

// On day 3 the order is Appear01, Round, Down, tap, Get, END01, leave. Day 1 goes from Appear02
// straight to Down. Day 8 goes from Get to END02_1, tap, END02_2, leave. Other names do nothing.
void LoginBonusView::timelineEnded(const std::string& name) {
    if (name == "Appear01") return play("Round");
    if (name == "Appear02" || name == "Round") return play("Down");
    if (name == "Down") return waitForTap("Get");
    if (name == "Get") return play(today == kDays ? "END02_1" : "END01");
    if (name == "END02_1") return waitForTap("END02_2");
    if (name == "END01" || name == "END02_2") leave();
}

void LoginBonusView::waitForTap(const char* next) {
    pendingTimeline = next;
}

// Each bonus is shown once.
void LoginBonusView::leave() {
    // init refuses an empty list, so create gives null until new bonuses have come in.
    My::loginBonuses().clear();
    Quorvane::HierarchicalScene::whenStill(this, [] { showFirstScreen(false); });
}

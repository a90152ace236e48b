/*
 * Plays the campaign's login bonus as a chain of timelines over two layers: the calendar with its
 * row of icons, and the stamp layer that opens above it with today's reward. init fills both from
 * one list of bonuses before anything plays. After that updateState drives everything: each call
 * plays one step, and either the end of a timeline or a tap brings the next call. The last day
 * branches off at GoOn into the thanks and rejoins the common path at End.
 */
#include "Classes/View/Login/SpecialLoginBonusDialogLayer.h"

#include "Classes/View/Login/BonusPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/ClippingNode.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr int kIcons = 6;

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("SpecialLoginBonusDialogLayer", key);
}

}  // namespace

bool SpecialLoginBonusDialogLayer::init(Completion done) {
    limitedBonuses = LoginBonusModel::getLimitedBonuses();
    // Both lists are checked before front() and back() below, which need at least one entry.
    if (limitedBonuses.empty() || My::specialLoginBonuses().empty() ||
        !BonusDialog::init("View/Loginbounus3.ccbi", std::move(done)))
        return false;
    today = My::specialLoginBonuses().front()->getDay();
    // Relies on the list being in order of days, with the campaign's last day at its end.
    lastDay = limitedBonuses.back()->getDay();
    stampLayer = addLayout("View/Loginbounus2.ccbi");
    addCalendar();
    if (!stampLayer || !calendarLayer) return false;
    stampLayer->setVisible(false);
    // The days left with today and without it: on day 3 of 7 they are 5 and 4, on the last day 1
    // and 0.
    calendarLayer->setText("daysBefore", Number::toString(lastDay - today + 1));
    calendarLayer->setText("daysAfter", Number::toString(lastDay - today));
    fillIcons();
    return true;
}

// The days slide through a window.
void SpecialLoginBonusDialogLayer::addCalendar() {
    Node* clipper = layout->GetUIComponent("clipper");
    const Size size = clipper->getContentSize();
    // Cuts off what lies outside the clipper's area, so that the calendar can slide past its edges
    // unseen.
    auto* window = engine::ClippingRectangleNode::create(Rect(0, 0, size.width, size.height));
    clipper->addChild(window);
    calendarLayer =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Loginbounus.ccbi");
    if (!calendarLayer) return;
    calendarLayer->setAnchorPoint(Vec2(0.5f, 0.5f));
    calendarLayer->setPosition(Vec2(size / 2));
    window->addChild(calendarLayer);
}

// From today on, a day's first reward for each; what comes on top at the end isn't among them.
void SpecialLoginBonusDialogLayer::fillIcons() {
    UILayer* icons = calendarLayer->GetChildLayer("icons");
    int place = 0, previous = 0;
    for (std::size_t i = 0; i < limitedBonuses.size() && place < kIcons; ++i) {
        const int day = limitedBonuses[i]->getDay();
        // Comparing with the previous day alone is enough only while a day's rewards stand
        // together. If today is 3, the days 2, 3, 3, 4 put 3 into icon1 and 4 into icon2.
        if (limitedBonuses[i]->isExtra() || day < today || day == previous) continue;
        previous = day;
        fillIcon(icons->GetChildLayer(Number::format(++place, "icon%d")), i);
    }
    while (place < kIcons) icons->GetChildLayer(Number::format(++place, "icon%d"))->setVisible(false);
    // On the last day there is no tomorrow to announce, so the stamp layer loses those parts and
    // gets another text.
    if (today < lastDay) return;
    for (const char* part : {"icon_next", "thumb_next", "title_next"}) stampLayer->setShown(part, false);
    stampLayer->setText("text", textOf("MESSAGE_LAST"));
}

// Fills the stamp layer along the way when the bonus is today's or tomorrow's. Only bonuses that
// got an icon come here, so both layers agree on a day's reward.
void SpecialLoginBonusDialogLayer::fillIcon(UILayer* icon, std::size_t index) {
    const LoginBonusModel& bonus = *limitedBonuses[index];
    const bool isSpecial = bonus.isSmallGoal();
    icon->setShown("normal", !isSpecial);
    icon->setShown("special", isSpecial);
    const std::string kind = isSpecial ? "special" : "normal";
    showBonusPicture(bonus, icon->GetUIComponent<Quorvane::QuorSprite>("icon_" + kind),
                     icon->GetUIComponent<Thumbnail>("thumb_" + kind));
    const int quantity = bonus.getItem() ? bonus.getItem()->getQuantity() : 0;
    // Both labels get the number, so it is right whichever kind is shown. A bonus without an item
    // reads x0.
    for (const char* label : {"quantity_normal", "quantity_special"})
        icon->setText(label, Number::format(quantity, "x%d"));
    const std::string title = titleOf(limitedBonuses, index);
    if (bonus.getDay() == today) showInStamp(bonus, "today", title);
    if (bonus.getDay() == today + 1)
        showInStamp(bonus, "next", Quorvane::String::format(title, textOf("TITLE_NEXT")));
}

void SpecialLoginBonusDialogLayer::showInStamp(const LoginBonusModel& bonus, const char* when,
                                               const std::string& title) {
    // "today" leads to icon_today, thumb_today and title_today; the layout must use these names.
    const std::string ending = std::string("_") + when;
    showBonusPicture(bonus, stampLayer->GetUIComponent<Quorvane::QuorSprite>("icon" + ending),
                     stampLayer->GetUIComponent<Thumbnail>("thumb" + ending));
    stampLayer->setText("title" + ending, title);
}

void SpecialLoginBonusDialogLayer::updateState() {
    // The state has already moved on when a case runs, so a case can still put another one in its
    // place, as CloseThanks and thank do.
    switch (state++) {
        case Appear:
            // Two timelines run side by side; only the end of the calendar's leads to the next
            // step.
            layout->playTimeline("Appear");
            return playThenGoOn(calendarLayer, "Appear");
        case Stamp:
            return playThenGoOn(calendarLayer, "Stamp");
        case Open:
            stampLayer->setVisible(true);
            return playThenGoOn(stampLayer, "Open");
        case Read:
        case ReadThanks:
            // The two share this body but go different ways afterwards: Read is followed by Close,
            // ReadThanks by CloseThanks.
            waitForTap();
            return stampLayer->playTimeline("Wait");
        case Close:
            return playThenGoOn(stampLayer, "Close");
        case GoOn:
            if (today == lastDay) return thank();
            stampLayer->setVisible(false);
            return playThenGoOn(calendarLayer, "Slide");
        case Prompt:
            waitForTap();
            return calendarLayer->playTimeline("TAPNEXT");
        case CloseThanks:
            // CloseThanks is the last value of the enum. Without this the state would match no
            // case, and finish would never be reached.
            state = End;
            return playThenGoOn(stampLayer, "Close");
        case End:
            return finish();
        default:
            return;
    }
}

void SpecialLoginBonusDialogLayer::thank() {
    const LoginBonusModel& final = *limitedBonuses.back();
    stampLayer->setText("text", textOf("MESSAGE_THANKS"));
    showInStamp(final, "today", titleOf(limitedBonuses, limitedBonuses.size() - 1));
    // Replaces Prompt, which the increment in updateState has already set. It has to stand before
    // the timeline starts, since the end of that asks for the next step.
    state = ReadThanks;
    playThenGoOn(stampLayer, "Open");
}

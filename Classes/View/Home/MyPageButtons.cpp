// Where the home screen's buttons lead, and the badges on them.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Friend/FriendView.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace {

std::string displayedKey(const MyPageKeeper::EventInformationDate* notice) {
    return "EVENT_PAGE_DISPLAYED_" + notice->id;
}

}  // namespace

void MyPageView::OnTouchEnded(Touch*, Node* node) {
    static const std::map<std::string, TransitViews> ways = {{"btn_Gift", TransitViews::Gift},
                                                             {"btn_Quest", TransitViews::Quest},
                                                             {"btn_Mission", TransitViews::MissionCategory},
                                                             {"btn_Menu", TransitViews::Menu},
                                                             {"btn_Message", TransitViews::Information},
                                                             {"btn_raid_rescue", TransitViews::RaidBossList}};
    const std::string name = UIInputComponent::nameOf(node);
    if (auto way = ways.find(name); way != ways.end()) return transitionTo(way->second);
    if (name == "btn_Multi") return openMulti();
    if (name == "btn_Friend") DefaultTransition::pushTo(FriendView::create(), true);
    if (name == "btn_Event") return openEventPage();
    if (name == "btn_Defrag_Event") {
        if (DefragEventModel::getAvailableDefragEvent()) return transitionTo(TransitViews::DefragEventDetail);
        DialogLayer::showOKDialog(Localized::textOf("MyPageView", "DEFRAG_EVENT_CLOSED"), nullptr);
    }
}

void MyPageView::OnPressed(Touch*, Node* node, int) {
    if (UIInputComponent::nameOf(node) == "btn_Quest") goSavedPreviousQuest();
}

void MyPageView::openMulti() {
    auto* multi = UnlockContentsModel::createFrom(UnlockContentsModel::Function::MultiJoin);
    if (multi && multi->getState() == UnlockContentsModel::State::Locked) {
        UnlockCriteriaDialogLayer::showDialog(multi, nullptr, false);
    } else {
        transitionTo(TransitViews::CoopGuest);
    }
}

// The notice that the screen shows, if it is still valid: another one may have begun since.
void MyPageView::openEventPage() {
    const DateTime now = DateTime::now(true);
    if (!eventInformation || eventInformation->start > now || eventInformation->end < now) {
        DialogLayer::showOKDialog(Localized::textOf(2902), nullptr);
        return;
    }
    if (eventInformation->browserType == "default_browser") {
        Quorvane::BrowserWrapper::showDefaultBrowser(eventInformation->url);
    } else if (eventInformation->browserType == "webview") {
        Quorvane::BrowserWrapper::showWebView(eventInformation->url);
    }
    TemporaryStoreModel::setBoolForKey(displayedKey(eventInformation), true);
    eventPageBadge->setVisible(false);
}

// ---- Badges: counted anew each time ----

void MyPageView::updateGiftBadges() {
    const auto& gifts = My::gifts();
    auto waiting =
        std::count_if(gifts.begin(), gifts.end(), [](GiftModel* gift) { return !gift->isReceived(); });
    giftBadge->showCount(static_cast<int>(waiting));
    giftBadge->setVisible(waiting > 0);
}

void MyPageView::updateFriendBadges() {
    auto isUnread = [](FriendModel* player) { return player->isUnread(); };
    auto hasUnread = [&](const Vector<FriendModel*>& list) {
        return std::any_of(list.begin(), list.end(), isUnread);
    };
    friendBadge->showExclamation();
    friendBadge->setVisible(hasUnread(My::friends()) || hasUnread(My::friendsApplied()));
}

void MyPageView::updateQuestBadges() {
    questBadge->showExclamation();
    questBadge->setVisible(GuerillaAreaModel::isAppearingNow());
}

void MyPageView::updateEventBadges() {
    eventPageBadge->showExclamation();
    eventPageBadge->setVisible(eventInformation &&
                               !TemporaryStoreModel::getBoolForKey(displayedKey(eventInformation), false));
}

void MyPageView::updateDefragEventBadges() {
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    layout->setShown("btn_Defrag_Event", event != nullptr);
    constexpr double kSoon = 3;  // days
    const bool endsSoon = event && event->getEnd().getTimeSpanIn(Quorvane::TimeUnits::Days) <= kSoon;
    layout->setShown("badge_Defrag_Event", endsSoon);
    if (!endsSoon) return;
    static const char* const units[] = {"EVENT_REMAIN_SECONDS", "EVENT_REMAIN_MINUTES", "EVENT_REMAIN_HOURS",
                                        "EVENT_REMAIN_DAYS", "EVENT_REMAIN_MONTHS"};
    const Quorvane::TimeSpan left = event->getEnd().getTimeSpan();
    auto text = [](const char* key) { return Localized::textOf("AreaListView", key); };
    layout->setText("remaining", text("EVENT_REMAIN") + std::to_string(left.value) +
                                     text(units[static_cast<int>(left.unit)]));
}

void MyPageView::successInquireBadgeCounts() {
    updateGiftBadges();
    updateFriendBadges();
    layout->setShown("raid_rescue", keeper->getRaidRescueCount() > 0);
}

// What waits behind the home screen's buttons.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PayLoginListView.h"
#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using Quorvane::DateTime;
using Quorvane::Localized;
using Type = MissionCategoryType;

namespace {

constexpr auto kPayLogin = PurchaseKeeper::ProductType::PayLogin;  // the store's kind of product

template <class Thing>
bool isOnNow(Thing& thing) {
    const DateTime now = DateTime::now(true);
    return thing.getStart() <= now && thing.getEnd() >= now;
}

// Those have buttons of their own.
bool isBehindMissionButton(const MissionModel::Category& category) {
    return category.getType() != Type::Tutorial && category.getType() != Type::Guide &&
           category.getType() != Type::Panel;
}

// What the player can do on a panel board, and what can be taken. The last mission of a level opens with the
// others' rewards, and opens the next level with its own.
struct PanelNews {
    bool isNew = false, isCompleted = false;

    void count(MissionModel* mission) {
        const DateTime now = DateTime::now(true);
        if (mission->getBeginDate() > now || mission->getExpiredDate() < now) return;
        isNew |= mission->getStatus() == MissionState::New;
        isCompleted |= mission->getStatus() == MissionState::Completed;
    }
};

PanelNews newsOf(const PanelMissionModel::Levels& levels) {
    auto isReceived = [](MissionModel* mission) { return mission->getStatus() == MissionState::Received; };
    PanelNews news;
    for (const auto& [level, missions] : levels) {
        if (missions.empty()) continue;
        const auto before = levels.find(level - 1);
        const bool isOpen = level == 1 || (before != levels.end() && !before->second.empty() &&
                                           isReceived(before->second.back()));
        const auto last = missions.end() - 1;
        if (isOpen)
            std::for_each(missions.begin(), last, [&](MissionModel* mission) { news.count(mission); });
        if (std::all_of(missions.begin(), last, isReceived)) news.count(*last);
    }
    return news;
}

}  // namespace

void MyPageView::updateBadges() {
    updateMissionBadges();
    updateQuestBadges();
    updateGiftBadges();
    updateFriendBadges();
    updateEventBadges();
    updateDefragEventBadges();
}

void MyPageView::updateMissionBadges() {
    bool hasReward = false, hasNew = false, hasGuideReward = false;
    for (MissionModel* mission : My::missions().all()) {
        const MissionState state = mission->getStatus();
        if (state != MissionState::Completed && state != MissionState::New) continue;
        MissionModel::Category* category = mission->getCategory();
        if (!category) continue;
        const bool isReward = state == MissionState::Completed && isOnNow(*category);
        hasGuideReward |= isReward && category->getType() == Type::Guide;
        hasReward |= isReward && isBehindMissionButton(*category);
        hasNew |= state == MissionState::New && isBehindMissionButton(*category);
    }

    panelMission = PanelMissionModel::getAvailablePanelMission();
    const PanelNews panel = panelMission ? newsOf(panelMission->getPanelMissionSortedByLevel()) : PanelNews();
    layout->setShown("btn_Panel_Mission_Anchor", panelMission != nullptr);
    if (panelMission) layout->setPicture("btn_Panel_Mission", ImageStore::getImage(panelMission->iconImage));
    panelMissionBadge->showExclamation();
    panelMissionBadge->setVisible(panel.isCompleted);
    missionBadge->showExclamation();
    missionBadge->setVisible(hasReward || panel.isCompleted);
    layout->setShown("badge_Mission_New", hasNew || panel.isNew);

    constexpr int kLastWithBeginners = 4;
    Node* button = layout->GetUIComponent("btn_Mission");
    auto* beginners = MissionModel::Category::createFromType(Type::Beginner);
    const bool isForBeginners =
        beginners && !beginners->isClosed() && AreaModel::getTutorialVersion(true) <= kLastWithBeginners;
    if (isForBeginners)
        BeginnerBadge::addTo(button, BeginnerBadge::TopRight);
    else
        BeginnerBadge::removeFrom(button);
    missionBadge->setPosition(isForBeginners ? Vec2(-30, -7.5f) : Vec2());  // beside the other one

    // The guide takes the place of the ring's marks.
    const bool hasGuide = Missions::hasActiveGuideMission();
    layout->setShown("btn_guide_mission", hasGuide);
    for (const char* mark : {"ico_CarouselPosi_1", "ico_CarouselPosi_2", "ico_CarouselPosi_3"})
        layout->GetUIComponent(mark)->setVisible(!hasGuide && normalView);
    guideMissionBadge->showExclamation();
    guideMissionBadge->setVisible(hasGuideReward);
}

void MyPageView::updateQuestBadges() {
    questBadge->showExclamation();
    questBadge->setVisible(GuerillaAreaModel::isAppearingNow());
}

void MyPageView::updateGiftBadges() {
    const auto& gifts = My::gifts();
    const auto waiting =
        std::count_if(gifts.begin(), gifts.end(), [](GiftModel* gift) { return !gift->isReceived(); });
    giftBadge->showCount(static_cast<int>(waiting));
    giftBadge->setVisible(waiting > 0);
}

void MyPageView::updateFriendBadges() {
    auto hasUnread = [](const Vector<FriendModel*>& players) {
        return std::any_of(players.begin(), players.end(),
                           [](FriendModel* player) { return player->isUnread(); });
    };
    friendBadge->showExclamation();
    friendBadge->setVisible(hasUnread(My::friends()) || hasUnread(My::friendsApplied()));
}

void MyPageView::updateEventBadges() {
    layout->setShown("btn_Event_Anchor", eventInformation != nullptr);
    eventPageBadge->showExclamation();
    eventPageBadge->setVisible(
        eventInformation &&
        !TemporaryStoreModel::getBoolForKey("EVENT_PAGE_DISPLAYED_" + eventInformation->id, false));
}

void MyPageView::updateDefragEventBadges() {
    constexpr double kSoon = 3;  // days
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    layout->setShown("btn_Defrag_Event_Ancor", event != nullptr);
    // Without gaps, from the top.
    Vec2 place = layout->GetUIComponent("EventButtons_Top")->getPosition();
    constexpr float kPitch = 108;
    for (const char* name : {"btn_Event_Anchor", "btn_Panel_Mission_Anchor", "btn_Defrag_Event_Ancor"}) {
        Node* anchor = layout->GetUIComponent(name);
        if (!anchor->isVisible()) continue;
        anchor->setPosition(place);
        place.y -= kPitch;
    }
    if (!event) return;
    const DateTime now = DateTime::now(true), end = event->getEnd();
    layout->setShown("badge_Defrag_Event",
                     DateTime::getTimeSpanIn(Quorvane::TimeUnits::Days, &now, &end) <= kSoon);
    static const char* const units[] = {"EVENT_REMAIN_SECONDS", "EVENT_REMAIN_MINUTES", "EVENT_REMAIN_HOURS",
                                        "EVENT_REMAIN_DAYS", "EVENT_REMAIN_MONTHS"};
    const Quorvane::TimeSpan left = end.getTimeSpan();
    auto text = [](const char* key) { return Localized::textOf("AreaListView", key); };
    layout->setText("remaining", text("EVENT_REMAIN") + std::to_string(left.value) +
                                     text(units[static_cast<int>(left.unit)]));
}

void MyPageView::successInquireBadgeCounts() {
    updateGiftBadges();
    updateFriendBadges();
    layout->setShown("raid_rescue", keeper->getRaidRescueCount() > 0);
}

// ---- To the store, for another pack ----

void MyPageView::successInitForRestore() {
    if (PurchaseKeeper::shouldRestore())
        purchaseKeeper->restore();
    else
        purchaseKeeper->inquireProducts(kPayLogin);
}

void MyPageView::successRestore() {
    loading = LoadingLayer::hold(this);
    purchaseKeeper->inquireProducts(kPayLogin);
}

// A single one is offered at once.
void MyPageView::successInquireProducts() {
    loading = nullptr;
    const Next goOn = std::exchange(afterOffer, nullptr);
    const auto& products = purchaseKeeper->getProducts();
    if (products.size() == 1)
        PurchaseDetailDialogLayer::showDialog(
            products.front(), Quorvane::HierarchicalScene::currentScene()->getCurrentLayer(), goOn);
    else
        DefaultTransition::pushTo(PayLoginListView::create(), true);
}

void MyPageView::tellOfStore(int code, const std::string& message) {
    loading = nullptr;
    DialogLayer::showOKDialog(message.empty() ? Localized::textOf(code) : message,
                              [goOn = std::exchange(afterOffer, nullptr)](auto*, auto) {
                                  if (goOn) goOn();
                              });
}

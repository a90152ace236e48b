// What the story, event and daily tiles show.
#include "Classes/Keeper/Quest/QuestTiles.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <cstdlib>
#include <set>

using Drelm::Framework::UI::UILayer;

namespace {

template <class Data>
void showBanner(UILayer* tile, const Data* data, const char* usual) {
    // Null data and an empty banner name both fall back to the usual picture.
    const bool hasOwn = data && !data->getBanner().empty();
    tile->GetChildLayer("bannerLayer")
        ->setPicture("banner", hasOwn ? ImageStore::getImage(data->getBanner()) : usual);
}

// Some stage that the player has come to wasn't looked at yet.
bool hasUnseenStage() {
    std::set<std::string> stages;  // a quest of two chapters names its stages twice
    // The underscore keeps pairs apart: 1 and 12 give "1_12", 11 and 2 give "11_2", where plain
    // joining would make both "112".
    for (const AreaModel::Row& row : AreaModel::getValidStoryStageIds(-1))
        stages.insert(row[0] + "_" + row[1]);
    constexpr int kBatch = 500;
    // With no stages at all the answer is false, and the checker isn't asked.
    return !stages.empty() && !NotificationChecker::isChecked(NotificationChecker::StoryStage,
                                                              {stages.begin(), stages.end()}, kBatch);
}

// The icon of an event comes in any size.
void fitIcon(Node* icon, Node* badge) {
    const Size size = icon->getContentSize(), most(130, 140);
    // The 1.0 keeps small icons from being enlarged. An icon of 260 x 140 gets min(1, 0.5, 1) =
    // 0.5, so its scale is 0.4 and it shows as 104 x 56.
    const float share = std::min({1.0f, most.width / size.width, most.height / size.height});
    icon->setScale(0.8f * share);
    // The badge is a child of the icon, so its place is in the icon's unscaled size and has to be
    // set again for each new picture.
    badge->setPosition(size.width - 10, size.height - 10);
}

}  // namespace

void QuestView::updateStoryButtons() {
    UILayer* tile = tileLayer->GetChildLayer("Story");
    tile->setShown("new", hasUnseenStage());
    showBanner(tile, QuestKeeper::getStoryTileData(), "05_quest/Quest_Top/QuestTop_Story.png");
}

void QuestView::updateEventButtons() {
    UILayer* tile = tileLayer->GetChildLayer("Event");
    const QuestKeeper::EventTileData* data = QuestKeeper::getEventTileData();
    showBanner(tile, data, "05_quest/Quest_Top/QuestTop_Event.png");
    // Cleared first, so that a notice from an earlier update doesn't outlive its event. The first
    // notice with the event's id wins; without tile data it stays null.
    eventInformation = nullptr;
    for (EventInformation* notice : *MyPageKeeper::getEventInformationDates()) {
        if (!eventInformation && data && std::atoi(notice->id.c_str()) == data->getId())
            eventInformation = notice;
    }
    showEventPage(tile);
}

void QuestView::showEventPage(UILayer* tile) {
    auto* icon = tile->GetUIComponent<Quorvane::QuorSprite>("event_icon");
    // Updates run repeatedly, so the badge is made once and then reused.
    if (!eventBadge) {
        eventBadge = Badge::create();
        eventBadge->showExclamation();
        icon->addChild(eventBadge);
    }
    const bool hasPage = eventInformation != nullptr;
    for (const char* name : {"btn_event_page_flame", "btn_event_page", "event_icon"})
        tile->setShown(name, hasPage);
    tile->GetUIComponent("title")->setPositionX(hasPage ? 114 : 141);
    // hasPage has to be tested first, because eventInformation is null without it. openEventPage
    // sets the same key, which keeps the badge hidden after the page was opened.
    eventBadge->setVisible(hasPage && !TemporaryStoreModel::getBoolForKey(
                                          "EVENT_PAGE_DISPLAYED_" + eventInformation->id, false));
    if (!hasPage) return;
    // fitIcon runs in the callback because it measures the icon with its new picture.
    icon->setTexture(
        ImageStore::getImage(eventInformation->imageFile),
        [icon, badge = eventBadge] { fitIcon(icon, badge); }, false);
}

void QuestView::updateDailyButtons() {
    UILayer* tile = tileLayer->GetChildLayer("Daily");
    // Three limited areas, one of them used up, give "1/3" and allow the badge. "3/3" and "0/0"
    // both hide it, since it needs limited > reached.
    int limited = 0, reached = 0;
    for (AreaModel* area : My::questsOf(QuestTileType::Daily)) {
        if (!area->isLimited()) continue;
        ++limited;
        if (area->isReachLimit()) ++reached;
    }
    tile->setText("count_label", std::to_string(reached) + "/" + std::to_string(limited));
    if (!dailyBadge) {
        dailyBadge = Badge::create();
        dailyBadge->setPosition(Vec2(tile->getContentSize()) - Vec2(10, 10));
        dailyBadge->showExclamation();
        tile->addChild(dailyBadge);
    }
    // By the feature "lock", not "daily".
    dailyBadge->setVisible(limited > reached &&
                           UnlockContentsModel::getState(UnlockContentsModel::Function::Lock) !=
                               UnlockContentsModel::State::Locked);
    showBanner(tile, QuestKeeper::getDailyTileData(), "05_quest/Quest_Top/QuestTop_daily.png");
}

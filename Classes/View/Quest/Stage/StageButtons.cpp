// The buttons beside the stages: the quest's missions, the store for what it drops, and an event that it
// counts for.
#include "Classes/Keeper/Ranking/DefragEventKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/View/Mission/PanelMissionView.h"
#include "Classes/View/Quest/Stage/MissionCount.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Quest/Stage/StageSigns.h"
#include "Classes/View/Ranking/DefragEventDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

namespace {

// Null when the quest has no missions.
MissionModel::Category* categoryOf(const AreaModel* area) {
    if (area->getMissionCategoryId() < 0) return nullptr;
    auto found =
        MissionModel::Category::getCategories(area->getMissionCategoryId(), MissionCategoryType::None);
    return found.empty() ? nullptr : engine::pooled(RefPtr<MissionModel::Category>(found.front()));
}

PanelMissionModel::Levels panels() {
    PanelMissionModel* running = PanelMissionModel::getAvailablePanelMission();
    return running ? running->getPanelMissionSortedByLevel() : PanelMissionModel::Levels();
}

bool isOver(MissionModel::Category* category) {
    if (category->getType() != MissionCategoryType::Panel) return category->isClosed();
    for (const auto& [level, missions] : panels()) {
        for (const MissionModel* mission : missions) {
            const MissionState state = mission->getStatus();
            if (state != MissionState::Upcoming && state != MissionState::Received) return false;
        }
    }
    return true;
}

int storeOf(const AreaModel* area) {
    auto* event = dynamic_cast<const EventAreaModel*>(area);
    return event ? event->getStoreId() : -1;
}

// What the store takes.
void showCurrency(Quorvane::QuorSprite* icon, ItemStoreModel* store) {
    using Type = ItemStoreModel::Type;
    constexpr float kSmall = 0.6f, kItem = 0.75f, kTilt = -20;
    icon->setVisible(false);
    if (!store || store->getProducts().empty()) return;
    auto show = [icon](const char* file, float scale, float rotation) {
        icon->setTexture(file);
        icon->setScale(scale);
        icon->setRotation(rotation);
        icon->setVisible(true);
    };
    switch (store->getType()) {
        case Type::Ghosts:
            return show("00_common/ico_GhostMini.png", 1, 0);
        case Type::RaidChips:
        case Type::TotalWarChips:
            return show("17_RaidQuest/icon/ico_raidDataTip.png", 1, kTilt);
        case Type::Polygons:
            return show("00_common/ico_poly.png", kSmall, 0);
        case Type::Bits:
            return show("00_common/ico_bit.png", kSmall, 0);
        case Type::Items: {
            ItemModel* item = ItemModel::createFromId(store->getProducts()[0]->getCurrencyId(), true);
            icon->setScale(kItem);
            icon->setTexture(
                ImageStore::getImage(item ? item->getImageFilename() : ""),
                [icon] { icon->setVisible(true); }, false);
        }
    }
}

}  // namespace

void StageListView::initButtons() {
    const AreaModel* area = keeper->getSelectedArea();
    UILayer* bar = layoutLayer->GetChildLayer("stage_buttons");
    for (const char* button : {"btn_mission", "btn_item", "btn_defrag_event"})
        bar->AddInputDelegate(button, this);

    MissionModel::Category* missions = categoryOf(area);
    const bool hasMissions = missions && !isOver(missions);
    bar->setShown("mission", hasMissions);
    if (hasMissions) {
        missionLayer = bar->GetChildLayer("mission");
        missionBadge = Badge::create();
        missionLayer->GetUIComponent("badge_Mission")->addChild(missionBadge);
    }

    const int storeId = storeOf(area);
    bar->setShown("itemStore", storeId != -1);
    UILayer* store = bar->GetChildLayer("itemStore");
    if (storeId != -1) {
        const auto& stores = My::stores();
        auto found = std::find_if(stores.begin(), stores.end(),
                                  [storeId](const ItemStoreModel* each) { return each->getId() == storeId; });
        showCurrency(store->GetUIComponent<Quorvane::QuorSprite>("item_icon"),
                     found == stores.end() ? nullptr : *found);
    }

    // They close up.
    constexpr float kFirst = 75.1f, kSecond = 188.3f, kRow = 82;
    if (!hasMissions) store->setPositionX(kFirst);
    AreaModel* quest = keeper->getSelectedArea();
    bar->setShown("defragEvent", DefragEventModel::getAvailableDefragEvent() && quest->isDefragEventTarget());
    UILayer* event = bar->GetChildLayer("defragEvent");
    if (hasMissions != (storeId != -1))
        event->setPosition(kSecond, kRow);
    else if (!hasMissions)
        event->setPositionY(kRow);
}

void StageListView::showMissionCount() {
    MissionModel::Category* category = missionBadge ? categoryOf(keeper->getSelectedArea()) : nullptr;
    if (!category) return;
    MissionCount count = category->getType() == MissionCategoryType::Panel
                             ? MissionCount::of(panels())
                             : MissionCount::of(category->getMissions());
    if (category->getType() != MissionCategoryType::Panel) count.total = category->getTotalMissionCount();
    missionLayer->setText("count_label", std::to_string(count.achieved) + "/" + std::to_string(count.total));
    if (count.claimable > 0) missionBadge->showExclamation();
    missionBadge->setVisible(count.claimable > 0);
}

void StageListView::openMissions() {
    MissionModel::Category* category = categoryOf(keeper->getSelectedArea());
    if (category && category->getType() != MissionCategoryType::Panel) {
        DefaultTransition::pushTo(MissionView::create(category), true);
        return;
    }
    const auto now = Quorvane::DateTime::now(true);
    PanelMissionModel* panel = PanelMissionModel::getAvailablePanelMission();
    if (category && panel && category->getStart() <= now && now <= category->getEnd())
        DefaultTransition::pushTo(PanelMissionView::create(panel), true);
    else
        DialogLayer::showOKDialog(Localized::textOf("PanelMissionView", "PANEL_MISSION_CLOSED"), nullptr);
}

void StageListView::openStore() {
    auto* store = ItemStoreModel::create();
    store->setId(storeOf(keeper->getSelectedArea()));
    DefaultTransition::pushTo(ItemStoreView::create(store), true);
}

void StageListView::openDefragEvent() {
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    if (event)
        DefaultTransition::pushTo(DefragEventDetailView::create(engine::pooled(
                                      RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(event)))),
                                  true);
    else
        DialogLayer::showOKDialog(Localized::textOf("MyPageView", "DEFRAG_EVENT_CLOSED"), nullptr);
}

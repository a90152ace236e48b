// Raids, traversals, total wars and common battles: what is open there, only fresh quests tell.
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Quest/Stage/RaidEncountStageListView.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Router/QuestKeeperDelegate.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/View/Traversal/TraversalDifficultySelectView.h"
#include "Classes/View/Traversal/TraversalTopView.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Text/Localized.h"

using ListType = AreaListKeeper::AreaListType;
using Quorvane::Localized;

namespace {

constexpr int kFolderFull = 2003, kNoTraversal = 2802, kNoTotalWar = 2941, kNoRaid = 3801;

Node* refuse(const std::string& text) {
    DialogLayer::showOKDialog(text, nullptr);
    return nullptr;
}

// Not when there is none, nor before the player has come so far.
template <class Area>
Area* openArea() {
    const auto areas = Area::getAvailableAreas();
    return areas.empty() || areas[0]->getStatus() == QuestStatus::None ? nullptr : areas[0];
}

AreaListKeeper* listOf(BattleInformationModel* battle, ListType type) {
    auto* keeper = AreaListKeeper::create(battle);
    keeper->setAreaListType(type);
    return keeper;
}

Node* makeRaidScreen(TransitViews kind, BattleInformationModel* battle) {
    RaidAreaModel* raid = openArea<RaidAreaModel>();
    if (!raid) return refuse(Localized::textOf(kNoRaid));
    if (kind == TransitViews::RaidTop) return RaidTopView::create(listOf(battle, ListType::Raid));
    if (kind == TransitViews::RaidBossList) {
        battle->setArea(raid);
        return RaidBossListView::create(keeperFor<RaidBossListKeeper>(battle), RaidBossListView::TAB_ACTIVE);
    }
    const auto encounters = EventAreaModel::getAvailableRaidEncounterAreas();
    AreaModel* area = encounters.empty() ? nullptr : AreaModel::create(encounters[0]->getAreaId());
    if (!area || !area->isAvailable())
        return refuse(Localized::textOf("RaidTopView", "RAID_ENCOUNTER_CLOSED"));
    battle->setArea(area);
    return RaidEncountStageListView::create(StageListKeeper::create(battle));
}

Node* makeTraversalScreen(TraversalModel* schedule) {
    if (!schedule) return refuse(Localized::textOf(kNoTraversal));
    return TraversalDifficultySelectView::create(TraversalKeeper::create(schedule));
}

Node* makeBoard(const TraversalAreaModel* area) {
    TraversalModel* schedule = TraversalModel::createFromId(area->getScheduleId());
    if (!schedule) return refuse(Localized::textOf(kNoTraversal));
    auto* keeper = TraversalKeeper::create(schedule);
    keeper->selectDifficulty(area->getTraversalDifficultyId());
    return TraversalTopView::create(keeper, nullptr);
}

Node* makeTotalWarScreen(TransitViews kind, BattleInformationModel* battle) {
    if (!openArea<TotalWarAreaModel>()) return refuse(Localized::textOf(kNoTotalWar));
    if (kind == TransitViews::TotalWarTop) return TotalWarTopView::create(listOf(battle, ListType::TotalWar));
    auto* feature = UnlockContentsModel::createFrom(UnlockContentsModel::Function::TotalWar);
    if (feature && feature->getState() == UnlockContentsModel::State::Locked) {
        UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false);
        return nullptr;
    }
    return TotalWarCorpsFormView::create(battle, 0);
}

// Whoever wants to join others chooses his team first, then a room; that one has the quest.
Node* makeGuestPicker(BattleInformationModel* battle) {
    if (BattleInformationModel::m_bMultiDisabled)
        return refuse(BattleInformationModel::m_strMultiDisabledMessage);
    battle->setPlayMode(BattleInformationModel::PlayMode::Guest);
    battle->setInvitationMode(BattleInformationModel::InvitationMode::Public);
    return TeamPickerView::create(TeamPickerKeeper::create(battle));
}

}  // namespace

void DefaultTransition::openFresh(const std::function<Node*(BattleInformationModel*)>& make, Way way) {
    QuestKeeperDelegate::getInstance()->inquire(
        [=](QuestKeeper* keeper) { open(make(keeper->getBattleInformationModel()), way); },
        [=](int code) {
            if (code != kFolderFull) return showFailure(code);
            offerFolderSpace([=] { openFresh(make, way); });
        });
}

void DefaultTransition::offerFolderSpace(const std::function<void()>& again) {
    auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, false);
    if (!dialog) return;
    dialog->setFolderExpandedCallback([again](int code) {
        if (code == 0) again();
    });
    dialog->setCloseButtonVisible(true);
}

void DefaultTransition::transitToRaid(TransitViews kind, Way way) {
    openFresh([kind](auto* battle) { return makeRaidScreen(kind, battle); }, way);
}

void DefaultTransition::transitToTraversal(TraversalAreaModel* area, Way way) {
    auto make = [area = RefPtr<TraversalAreaModel>(area)](auto*) {
        if (area) return makeBoard(area);
        const auto schedules = TraversalModel::getAvailableSchedule();
        return makeTraversalScreen(schedules.empty() ? nullptr : schedules[0]);
    };
    openFresh(make, way);
}

void DefaultTransition::transitToTraversal(TraversalModel* schedule, Way way) {
    openFresh([schedule = RefPtr<TraversalModel>(schedule)](auto*) { return makeTraversalScreen(schedule); },
              way);
}

void DefaultTransition::transitTo(TraversalModel* schedule, Way way) {
    transitToTraversal(schedule, way);
}

void DefaultTransition::transitToTotalWar(TransitViews kind, Way way) {
    openFresh([kind](auto* battle) { return makeTotalWarScreen(kind, battle); }, way);
}

void DefaultTransition::transitToMultiAsGuest() {
    openFresh(makeGuestPicker, {});
}

// To a quest or a stage, from wherever the player is.
#include "Classes/Keeper/Coop/CoopConnectionModeKeeper.h"
#include "Classes/Keeper/Coop/CoopRoleSelectionKeeper.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/CoopConnectionModeView.h"
#include "Classes/View/Coop/CoopRoleSelectionView.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Area/LockAreaCategoryView.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Area/StoryAreaCategoryView.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/StageKeys.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Router/QuestKeeperDelegate.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/TotalWar/Enemy/TotalWarTopView.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"

using InvitationMode = BattleInformationModel::InvitationMode;
using ListType = AreaListKeeper::AreaListType;
using PlayMode = BattleInformationModel::PlayMode;
using Quorvane::Localized;
using Quorvane::String;

namespace {

constexpr int kTooLittleEnergy = 2000, kRaidNeverEnoughEnergy = 2002, kFolderFull = 2003;
constexpr int kNotOpen = 2903, kNoPlayLeft = 2925, kClosed = 2971;

std::string text(const char* key) {
    return Localized::textOf("StageListView", key);
}

void tell(const std::string& message) {
    DialogLayer::showOKDialog(message, nullptr);
}

AreaListKeeper* listOf(BattleInformationModel* battle, ListType type) {
    auto* keeper = AreaListKeeper::create(battle);
    keeper->setAreaListType(type);
    return keeper;
}

Node* makePicker(BattleInformationModel* battle, PlayMode mode) {
    battle->setPlayMode(mode);
    return TeamPickerView::create(TeamPickerKeeper::create(battle));
}

// ---- A stage: with whom? ----

Node* makeStageScreen(BattleInformationModel* battle) {
    const StageModel* stage = battle->getStage();
    switch (stage->getTarget()) {
        case QuestTarget::SingleOnly:
            return makeSoloScreen(battle);
        case QuestTarget::PublicOnly:
        case QuestTarget::LineOnly:
            battle->setInvitationMode(stage->getTarget() == QuestTarget::LineOnly ? InvitationMode::Line
                                                                                  : InvitationMode::Public);
            return makePicker(battle, PlayMode::Host);
        case QuestTarget::MultiOnly:
            return CoopConnectionModeView::create(keeperFor<CoopConnectionModeKeeper>(battle));
        default:
            if (stage->getHelpUnitStatusId() <= 0) {
                return CoopRoleSelectionView::create(keeperFor<CoopRoleSelectionKeeper>(battle));
            }
            battle->setHelper(helperOf(*stage));
            return makePicker(battle, PlayMode::Solo);
    }
}

// ---- A quest ----

// One that isn't open: where it would stand, or the quest top.
Node* makeListAround(const AreaModel* area, QuestKeeper* keeper) {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    switch (area->getTileType()) {
        case QuestTileType::Normal:
            return StoryAreaCategoryView::create(listOf(battle, ListType::Normal), false);
        case QuestTileType::Daily:
            return AreaListView::create(listOf(battle, ListType::Daily));
        default:
            return QuestView::create(keeper);
    }
}

// All quests of a kind; null where there is no such list.
Node* makeCategory(const AreaModel* area, BattleInformationModel* battle) {
    switch (area->getType()) {
        case QuestType::Accessor:
        case QuestType::DailyAccessor:
        case QuestType::WeeklyAccessor:
            return AreaListView::create(listOf(battle, ListType::Weapon));
        case QuestType::Lock:
            return LockAreaCategoryView::create(listOf(battle, ListType::Lock));
        default:
            break;
    }
    switch (area->getTileType()) {
        case QuestTileType::Normal:
            return StoryAreaCategoryView::create(listOf(battle, ListType::Normal), false);
        case QuestTileType::Story:
            return StoryAreaCategoryView::create(listOf(battle, ListType::Normal), true);
        case QuestTileType::Daily:
            return AreaListView::create(listOf(battle, ListType::Daily));
        case QuestTileType::Reinforced:
            return AreaListView::create(listOf(battle, ListType::Enhance));
        default:
            return nullptr;
    }
}

Node* makeQuestScreen(QuestKeeper* keeper) {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    AreaModel* area = battle->getArea();
    if (!area) return QuestView::create(keeper);
    // One that is over stands in no list: the player is told.
    if (area->getType() == QuestType::Ranking) {
        const bool isThere = dynamic_cast<RankingAreaModel*>(area) && area->isVisible();
        return isThere ? RankingView::create(AreaListKeeper::create(battle)) : nullptr;
    }
    if (area->getStatus() == QuestStatus::None || !area->isVisible()) return makeListAround(area, keeper);
    if (area->getType() == QuestType::Raid) return RaidTopView::create(AreaListKeeper::create(battle));
    if (area->getType() == QuestType::TotalWar)
        return TotalWarTopView::create(AreaListKeeper::create(battle));
    if (Node* category = area->getAreaId() <= 0 ? makeCategory(area, battle) : nullptr) return category;
    if (battle->getStage() && battle->getStage()->isAvailable()) return makeStageScreen(battle);
    const auto* event = dynamic_cast<EventAreaModel*>(area);
    if (event && !event->getImageFilename().empty())
        return EventStageListView::create(StageListKeeper::create(battle));
    return StageListView::create(StageListKeeper::create(battle));
}

// ---- Why not? ----

std::string closedMessage(const StageModel* stage) {
    const Quorvane::DateTime end = stage->getCloseEndDate();
    if (!end.isUnlimited()) return end.addSeconds(1).toDisplayString(text("STAGE_OPEN_DIALOG_MESSAGE"));
    const std::string& message = stage->getScheduleMessage();
    return String::format(end.toDisplayString(text("STAGE_OPEN_DATE")),
                          message.empty() ? text("STAGE_CLOSED_DIALOG_MESSAGE") : message);
}

void explain(int code, AreaModel* area, const StageModel* stage) {
    if (code == kNoPlayLeft && (stage || area))
        tell(String::format(toPlayersHour(stage ? stage->getResetTime() : area->getResetTime()),
                            text("DAILY_LIMIT_REACHED")));
    else if (code == kClosed && stage)
        tell(closedMessage(stage));
    else
        showFailure(code);
}

}  // namespace

bool DefaultTransition::isUnlockable(StageModel* stage) {
    return canUnlock(stage, {"MyPageView", "MyPageView"});
}

void DefaultTransition::transitTo(AreaModel* area, StageModel* stage, Way way) {
    transitTo(area, stage, QuestChallengeRoute::Ordinary, way);
}

void DefaultTransition::transitTo(AreaModel* area, StageModel* stage, QuestChallengeRoute route, Way way) {
    const RefPtr<AreaModel> quest = area;
    const RefPtr<StageModel> wanted = stage;
    auto again = [=] { transitTo(quest, wanted, route, {way.replace, way.clearStack}); };
    auto open = [=](QuestKeeper* keeper) {
        BattleInformationModel* battle = keeper->getBattleInformationModel();
        if (!isUnlockable(battle->getStage())) return;
        battle->setChallengeRoute(route);
        if (Node* screen = makeQuestScreen(keeper))
            DefaultTransition::open(screen, way);
        else
            showFailure(kNotOpen);
    };
    auto refuse = [=](int code) {
        if (code == kTooLittleEnergy && wanted) {
            showEnergyRecovery(wanted, [=] {
                if (My::player()->getEnergy() >= wanted->getCost()) again();
            });
        } else if (code == kRaidNeverEnoughEnergy) {
            DialogLayer::showYesNoDialog(text("CONFIRM_MAX_ENERGY_SHORTAGE"),
                                         [=](auto*, DialogLayer::ButtonID button) {
                                             if (button == DialogLayer::Yes) again();
                                         });
        } else if (code == kFolderFull) {
            offerFolderSpace(again);
        } else {
            explain(code, quest, wanted);
        }
    };
    QuestKeeperDelegate::getInstance()->inquire(open, refuse, area, stage);
}

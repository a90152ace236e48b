// What a tap on a stage asks, and where it leads.
#include "Classes/Keeper/Coop/CoopConnectionModeKeeper.h"
#include "Classes/Keeper/Coop/CoopRoleSelectionKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Ranking/ScoreAttackDetailKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/CoopConnectionModeView.h"
#include "Classes/View/Coop/CoopRoleSelectionView.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/UnlockCriteriaDialogLayer.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Helper/SoloScreen.h"
#include "Classes/View/Quest/Stage/ScoreAttackBonusBalloon.h"
#include "Classes/View/Quest/Stage/StageKeys.h"
#include "Classes/View/Quest/Stage/StageSigns.h"
#include "Classes/View/Ranking/ScoreAttackDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using Function = UnlockContentsModel::Function;
using PlayMode = BattleInformationModel::PlayMode;
using Quorvane::DateTime;
using Quorvane::Localized;
using Quorvane::String;

namespace {

std::string text(const char* key) {
    return Localized::textOf("StageListView", key);
}

// Always answers true, so that a check can show its dialog and refuse the tap in one return.
bool tell(const std::string& message) {
    DialogLayer::showOKDialog(message, nullptr);
    return true;
}

}  // namespace

Function StageListView::toFunction(const StageModel* stage) {
    const QuestDifficulty difficulty = stage->getQuestDifficulty();
    if (difficulty <= QuestDifficulty::ChoDisaster) {
        // Works only while both enums run in the same order: the difficulty with the value 2
        // becomes the feature two places after Basic. A difficulty inserted in one needs its
        // counterpart in the other.
        return static_cast<Function>(static_cast<int>(Function::Basic) + static_cast<int>(difficulty));
    }
    const bool isDisaster = difficulty == QuestDifficulty::Other &&
                            stage->getQuestDifficultyFrame() == QuestDifficultyFrame::Disaster;
    // Past that range the frame decides, and only for Other. The rest get None, which stands for
    // no feature.
    return isDisaster ? Function::Disaster : Function::None;
}

// ---- Why not? ----

bool StageListView::isDifficultyLocked(StageModel* stage) {
    // Only the state Locked refuses the tap. A stage without a feature, or with one in a different
    // state, passes on to the next check.
    auto* feature = UnlockContentsModel::createFrom(toFunction(stage));
    if (!feature || feature->getState() != UnlockContentsModel::State::Locked) return false;
    UnlockCriteriaDialogLayer::showDialog(feature, nullptr, false);
    return true;
}

bool StageListView::isClosed(StageModel* stage) {
    if (!stage->isStageClosed()) return false;
    const DateTime end = stage->getCloseEndDate();
    // One second is added so that the dialog names the first moment after the closure: an end at
    // 11:59:59 is passed on as 12:00:00.
    if (!end.isUnlimited()) return tell(end.addSeconds(1).toDisplayString(text("STAGE_OPEN_DIALOG_MESSAGE")));
    // Without a limit there is no end to announce, so the stage's own schedule message is used, or
    // the stock text when that is empty.
    const std::string& message = stage->getScheduleMessage();
    return tell(String::format(end.toDisplayString(text("STAGE_OPEN_DATE")),
                               message.empty() ? text("STAGE_CLOSED_DIALOG_MESSAGE") : message));
}

bool StageListView::isNotReached(StageModel* stage) {
    if (stage->isAvailable()) return false;
    // The dialog names the stage before this one. When there is none, the tap is still refused,
    // but without a dialog.
    if (StageModel* before = stage->getPrevStage()) {
        tell(String::format(before->getDifficultyName(), before->getNameWithoutDifficulty(),
                            text("STAGE_LOCKED")));
    }
    return true;
}

bool StageListView::isKeyMissing(StageModel* stage) {
    // Turned round, because canUnlock answers true when the stage may be entered, while these
    // checks answer true to refuse.
    return !canUnlock(stage, {"AreaListView", "TeamPickerView"});
}

bool StageListView::isUsedUp(StageModel* stage) {
    if (stage->getLimitCount() <= 0) return false;
    // The limit is checked on a model created at the time of the tap, not on the row's own, and
    // the reset time comes from it too. If none can be created, the stage counts as not used up.
    // The dialog is the last operand, so it shows only once the limit is reached.
    StageModel* now = StageModel::create(stage->getAreaId(), stage->getStageId(), stage->getArea());
    return now && now->isReachLimit() &&
           tell(String::format(toPlayersHour(now->getResetTime()), text("DAILY_LIMIT_REACHED")));
}

void StageListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    StageModel* stage = rows[static_cast<std::size_t>(cell->getIndex())];
    // The order matters: the first check that answers true has shown its reason and ends the
    // chain, so one tap never brings up two dialogs. The bonus row comes first because it sits
    // among the rows as a StageModel without being a stage to play.
    if (dynamic_cast<BonusCell*>(stage) || isDifficultyLocked(stage) || isClosed(stage) ||
        isNotReached(stage) || isKeyMissing(stage) || isUsedUp(stage))
        return;
    go(stage);
}

void StageListView::go(StageModel* stage) {
    // Both members are set before the keeper is asked, so they are in place however soon the
    // answer comes. successSelect and failSelect let go of the loading layer; selectedStage stays
    // for a second try after energy is recovered.
    loading = LoadingLayer::hold(this);
    selectedStage = stage;
    keeper->select(stage);
}

// ---- The controller's answer ----

void StageListView::failSelect(int code) {
    loading = nullptr;
    // These two codes lead to energy recovery and 2002 to a question; any other code gets the
    // general failure dialog.
    if (code == 2000 || code == 2901) return recoverEnergy();
    if (code != 2002) return showFailure(code);
    DialogLayer::showYesNoDialog(
        text("CONFIRM_MAX_ENERGY_SHORTAGE"),
        engine::whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            // Yes carries on as if the selection had succeeded, without asking the keeper again,
            // so the battle is the one the keeper holds by then.
            if (button == DialogLayer::Yes) successSelect();
        }));
}

void StageListView::recoverEnergy() {
    showEnergyRecovery(selectedStage, engine::whileAlive(this, [this] {
                           // With a cost of 20, an energy of 15 leaves the player on this list,
                           // while 20 is enough. The way on is go and not successSelect, so the
                           // keeper is asked anew; the checks made on the tap aren't repeated.
                           if (My::player()->getEnergy() >= selectedStage->getCost()) go(selectedStage);
                       }));
}

void StageListView::successSelect() {
    loading = nullptr;
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    StageModel* stage = battle->getStage();
    // Scored stages leave before the switch, so their target is never looked at and the mode is
    // solo.
    if (stage->getType() == StageType::ScoreAttack) {
        battle->setPlayMode(PlayMode::Solo);
        DefaultTransition::pushTo(ScoreAttackDetailView::create(ScoreAttackDetailKeeper::create(battle)),
                                  true);
        return;
    }
    auto openPicker = [battle] {
        DefaultTransition::pushTo(TeamPickerView::create(TeamPickerKeeper::create(battle)), true);
    };
    switch (stage->getTarget()) {
        case QuestTarget::SingleOnly:
            DefaultTransition::pushTo(makeSoloScreen(battle), true);
            return;
        case QuestTarget::PublicOnly:
        case QuestTarget::LineOnly:
            // Both kinds are hosted by the player and differ only in how others are invited. The
            // modes must be set before the picker opens, as its keeper is made from this battle.
            battle->setPlayMode(PlayMode::Host);
            battle->setInvitationMode(stage->getTarget() == QuestTarget::LineOnly
                                          ? BattleInformationModel::InvitationMode::Line
                                          : BattleInformationModel::InvitationMode::Public);
            return openPicker();
        case QuestTarget::MultiOnly:
            DefaultTransition::pushOverlay(
                CoopConnectionModeView::create(keeperFor<CoopConnectionModeKeeper>(battle)), true);
            return;
        default:
            // The helper is attached before the overlay's keeper is made from the battle. A stage
            // with the id 0 goes to the same overlay with its battle unchanged.
            if (stage->getHelpUnitStatusId() > 0) attachDedicatedHelper(battle);
            DefaultTransition::pushOverlay(
                CoopRoleSelectionView::create(keeperFor<CoopRoleSelectionKeeper>(battle)), true);
    }
}

void StageListView::attachDedicatedHelper(BattleInformationModel* battle) {
    battle->setHelper(helperOf(*battle->getStage()));
    battle->setPlayMode(PlayMode::Solo);
}

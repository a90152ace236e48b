// What the host's start asks before the others are called.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Battle/StashedBattle.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Team/Picker/UnlockQuestion.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;

// The controller's own refusals come first, then the questions. canStart() asks at most one
// question per pass and returns false; the answer sets its flag and calls startAgain(), which runs
// the checks anew until gotoBattle() is reached.
void CoopRoomView::start() {
    constexpr int kNoEnergy = 2000, kNoPlayLeft = 2002, kFolderFull = 2003;
    if (!keeper->isReadyToBattle()) return;
    const int refusal = keeper->canGotoBattle();
    StageModel* stage = keeper->getBattleInformationModel()->getStage();
    if (refusal == kNoEnergy) {
        // The callback keeps its own reference to the stage and goes back to the top, so readiness
        // and refusal are looked at again. If the energy is still below the cost, nothing more
        // happens.
        showEnergyRecovery(stage, whileAlive(this, [this, stage = RefPtr<StageModel>(stage)] {
                               if (My::player()->getEnergy() >= stage->getCost()) start();
                           }));
        return;
    }
    // These two are asked about, or don't matter here.
    if (refusal != 0 && refusal != kNoPlayLeft && refusal != kFolderFull) return showFailure(refusal);
    // An answer counts for one press of start only. The flags are cleared here and not in
    // startAgain(), which the answers themselves call and which would then ask for ever.
    isUnlockConfirmed = isLimitConfirmed = false;
    startAgain();
}

void CoopRoomView::startAgain() {
    if (canStart()) gotoBattle();
}

bool CoopRoomView::canStart() {
    StageModel* stage = keeper->getBattleInformationModel()->getStage();
    // Players may go while a question is open. As every answer leads through here again, a host
    // left alone is told so before anything is requested.
    if (keeper->getPlayers().size() < 2) {
        tellAndLeave(Quorvane::Localized::textOf("CoopRoomView", "BATTLE_ABORTED"));
        return false;
    }
    if (stage->isLocked() && !isUnlockConfirmed) {
        // The others needn't wait for a host who can't open it.
        if (canUnlock(stage, whileAlive(this, [this] { exitRoom(); }), true)) confirmUnlock();
        return false;
    }
    // A limit count below 1 means there is nothing to ask, and a limit already agreed to isn't
    // asked about twice.
    if (stage->getLimitCount() < 1 || isLimitConfirmed) return true;
    AreaModel* area = keeper->getBattleInformationModel()->getArea();
    // Whether the limit is reached is judged by a stage made here from the ids, not by the one in
    // the battle information. If none is made, the player is still asked by confirmLimit().
    const StageModel* now = StageModel::create(stage->getAreaId(), stage->getStageId(), area);
    if (now && now->isReachLimit()) {
        const std::string reason =
            Quorvane::Localized::textOf("TeamPickerView", "ERROR_CHALLENGE_LIMIT_MULTI");
        DialogLayer::showOKCancelDialog(Quorvane::String::format(toPlayersHour(now->getResetTime()), reason),
                                        whileAlive(this, [this](auto*, DialogLayer::ButtonID button) {
                                            // Only OK leaves the room. With another button the
                                            // host stays, and this start is simply dropped.
                                            if (button == DialogLayer::OK) exitRoom();
                                        }));
        return false;
    }
    confirmLimit();
    return false;
}

void CoopRoomView::confirmUnlock() {
    const auto unlocked = [this] {
        // The flag has to be set before the next pass: canStart() would otherwise ask again as
        // long as the stage calls itself locked.
        isUnlockConfirmed = true;
        startAgain();
    };
    askForUnlock(keeper->getBattleInformationModel()->getStage(), whileAlive(this, unlocked));
}

void CoopRoomView::confirmLimit() {
    const auto agreed = [this] {
        isLimitConfirmed = true;
        startAgain();
    };
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    askForChallenge(battle->getStage(), battle->getArea(), whileAlive(this, agreed));
}

void CoopRoomView::gotoBattle() {
    constexpr float kPatience = 10;
    // The cast isn't checked, so this may be reached only with the host's kind of keeper.
    auto* host = static_cast<CoopRoomKeeperHost*>(keeper.get());
    if (!BattleMediator::stashBattleData(keeper->getBattleInformationModel())) {
        // The others haven't heard of the start: the room stays as it is.
        BattleMediator::deleteStashedData();
        return showFailure(StashedBattle::kDeviceFull);
    }
    loading = LoadingLayer::hold(this);
    // If nobody stops this timer within ten seconds, the start is called off. approvedBattle() and
    // quiet() stop it by the same name, so the name must be changed in all three places.
    scheduleOnce([host](float) { host->abortBattle(); }, kPatience, "CoopRoomView::battleRequestTimeout");
    // battleAborted() tells the player something only while this is set, so it must come before
    // the request.
    isBattleRequested = true;  // also for a request that can't even be sent
    host->requestBattle();
}

// From the tap on Start until the battle is there, or isn't.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/StartRefusal.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/UnlockQuestion.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TeamPickerView", key);
}

}  // namespace

void TeamPickerView::onQuestStart() {
    // Both flags fall back on every tap, so nothing confirmed in an earlier attempt counts for
    // this one.
    isUnlockConfirmed = isLimitConfirmed = false;
    listenForTeamChanges();
    if (canStart(false)) checkWeaponSlotAvailable();
}

// A battle for weapons brings nothing to a leader who can't carry another one.
void TeamPickerView::checkWeaponSlotAvailable() {
    AreaModel* area = keeper->getSelectedArea();
    const QuestType type = area ? area->getType() : QuestType::Normal;
    const bool isForWeapons =
        type == QuestType::Accessor || type == QuestType::DailyAccessor || type == QuestType::WeeklyAccessor;
    // Guests, other kinds of battle and a missing area skip the question. These tests come first,
    // so the leader is looked at only when the slots matter; the shown team must have one then.
    if (isGuest() || !isForWeapons || shownTeam()->getLeader()->hasEmptySlot()) return go();
    DialogLayer::showTwoButtonDialog(
        text("WEAPON_HAS_NOT_EMPTY_SLOT"), text("WEAPON_HAS_NOT_EMPTY_SLOT_START"),
        text("WEAPON_HAS_NOT_EMPTY_SLOT_CANCEL"),
        engine::whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            // Whatever isn't the first button counts as a no.
            button == DialogLayer::Button1 ? go() : startDeclined();
        }));
}

void TeamPickerView::startDeclined() {
    AutoPlayModel::resetAutomaticallyLoop();
}

// The same screen anew: on the way to it the router fetches what is missing.
bool TeamPickerView::downloadResourceRequired() {
    // True tells go() to stop, as the dialog has taken over. During the tutorial a required update
    // doesn't hold up the battle.
    if (!Quorvane::MyBase::application()->isResourceUpdateRequired() || !My::player()->isTutorialCompleted())
        return false;
    loading = nullptr;
    AutoPlayModel::resetAutomaticallyLoop();
    // The callback holds the battle, not this view, and the new view gets a keeper of its own made
    // from that battle.
    DialogLayer::showOKDialog(text("WARNING_UPDATE_RESOURCE_REQUIRED"),
                              [battle = RefPtr<BattleInformationModel>(battle())](auto*, auto) {
                                  DefaultTransition::replaceTo(
                                      TeamPickerView::create(TeamPickerKeeper::create(battle)), true, false,
                                      true);
                              });
    return true;
}

void TeamPickerView::go() {
    // Checked here because the way with the slot question and the way without it meet in this
    // method.
    if (downloadResourceRequired()) return;
    TeamModel* team = shownTeam();
    keeper->select(team);
    My::player()->setCurrentTeamSeq(team->getSeq());
    // Team and helper have to be in place before either kind of start, since no later step here
    // sets them.
    battle()->setHelper(keeper->getHelper());
    isSolo() ? goAlone() : goTogether();
}

// Also the second try after battleAborted, which skips go(): team and helper are still those
// chosen there. The flag is raised before the request, so that a failure counts as one of the
// start.
void TeamPickerView::goAlone() {
    loading = LoadingLayer::hold(this);
    isStartRequested = true;
    keeper->requestSoloStart();
}

// ---- The server's answer ----

void TeamPickerView::approvedBattle() {
    isStartRequested = false;
    // On success the loading layer stays up. Otherwise the player remains on this view, so it is
    // released and the loop reset.
    if (BattleMediator::gotoBattle(battle())) return;
    loading = nullptr;
    AutoPlayModel::resetAutomaticallyLoop();
}

void TeamPickerView::battleAborted(int code) {
    loading = nullptr;
    // Read and lowered in one step, so a later abort isn't taken for one of this start.
    const bool isOfStart = std::exchange(isStartRequested, false);
    // The loop isn't reset yet, because a second try may follow; only a no resets it, through
    // startDeclined.
    if (keeper->isStartOpen())
        return askToStartAgain(engine::whileAlive(this, [this] { goAlone(); }),
                               engine::whileAlive(this, [this] { startDeclined(); }));
    AutoPlayModel::resetAutomaticallyLoop();
    // An abort that no solo request preceded belongs to the preparation.
    isOfStart ? showStartRefusal(code) : preparationFailed(code);
}

void TeamPickerView::preparationFailed(int code) {
    constexpr int kLimitReached = 2925, kGone = 3805, kKeyMissing = 2914;
    StageModel* stage = keeper->getSelectedStage();
    if (code == kLimitReached) {
        DialogLayer::showOKDialog(
            Quorvane::String::format(toPlayersHour(stage->getResetTime()), text("ERROR_CHALLENGE_LIMIT")),
            nullptr);
    } else if (code == kGone) {
        // Leaves two screens: the second pop is handed to the first one as its follow-up, so they
        // don't both begin at once.
        showFailure(code, [] {
            DefaultTransition::popToPrevious(false, [] { DefaultTransition::popToPrevious(true); });
        });
    } else if (code == kKeyMissing) {
        tellWhatUnlocks(stage);
    } else {
        showFailure(code);
    }
}

// What Start asks before anything is sent. Each check answers true when it has opened a dialog; a yes there
// goes through all of them again.
#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/UnlockQuestion.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"

using engine::SettingsStore;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

// The stage may have been about to repeat itself.
bool refuse() {
    AutoPlayModel::resetAutomaticallyLoop();
    return false;
}

// Once on a device that can't show all effects of a common battle.
bool askForFewerEffects(std::function<void()> then) {
    // Three cases need no notice: a stronger device, effects that are reduced already, and a
    // notice that was seen before.
    if (!Quorvane::MyBase::application()->getIsLowSpec() || SettingsStore::getBool("REDUCE_EFFECT", false) ||
        SettingsStore::getBool("REDUCE_EFFECT_NOTICED", false))
        return false;
    DialogLayer::showOKDialog(
        Quorvane::Localized::textOf("ReduceEffectDialogLayer", "WARNING_FORCE_REDUCE_EFFECT"),
        [then = std::move(then)](auto*, auto) {
            // Noted only when the dialog is answered, and flushed before the start goes on, so the
            // notice is on record before the battle begins.
            SettingsStore::setBool("REDUCE_EFFECT_NOTICED", true);
            SettingsStore::flush();
            then();
        });
    return true;
}

}  // namespace

// True lets the caller go on at once. False means either a refusal or a dialog that may carry on
// by itself. Faults of the team come before the questions, so nobody agrees to spend something for
// a team that can't enter. Only the faults go through refuse() and end the repetition; a question
// leaves it alone.
bool TeamPickerView::canStart(bool autoPlay) {
    if (downloadResourceRequired() || isOpenBattleFirst()) return false;
    auto goOn = engine::whileAlive(this, [this, autoPlay] { continueStart(autoPlay); });
    if (isIncomplete()) return refuse();
    if (!isSolo() && askForFewerEffects(goOn)) return false;
    if (isHelperTwice() || isSomebodyRefused()) return refuse();
    // The && stops at the first question that opens, so two dialogs never lie over each other.
    return !asksForKey(autoPlay) && !asksForChallenge(autoPlay) && !asksForSave(autoPlay);
}

void TeamPickerView::continueStart(bool autoPlay) {
    // Without auto play the weapon slots are checked next. Auto play goes through its settings
    // first and reaches onQuestStart() from there.
    if (!autoPlay) return checkWeaponSlotAvailable();
    AutoPlaySettingDialogLayer::showDialog(battle(), engine::whileAlive(this, [this] { onQuestStart(); }));
}

// Run after a yes, with that question's flag already set. For a stage that is both locked and
// limited, the first pass asks for the key, the second for the limit and the third for the save,
// if a preset is shown.
void TeamPickerView::startAgain(bool autoPlay) {
    if (canStart(autoPlay)) continueStart(autoPlay);
}

bool TeamPickerView::isIncomplete() {
    const FriendModel* helper = keeper->getHelper();
    // A missing leader is refused, and so is a helper who brings no unit. Having no helper at all
    // is fine.
    if (shownTeam()->getLeader() && (!helper || helper->getHelper())) return false;
    DialogLayer::showOKDialog(text("ERROR_EMPTY_PARTY"), nullptr);
    return true;
}

bool TeamPickerView::isHelperTwice() {
    if (!keeper->isHelperInTeam()) return false;
    DialogLayer::showTwoButtonDialog(
        text("ERROR_HELPER_ALREADY_IN_TEAM"), text("CAPTION_GOTO_CHANGE_HELPER"), text("CAPTION_CLOSE"),
        [battle = RefPtr<BattleInformationModel>(battle())](auto*, DialogLayer::ButtonID button) {
            if (button == DialogLayer::Button1) goBackToHelpers(battle);
        });
    return true;
}

bool TeamPickerView::isSomebodyRefused() {
    StageModel* stage = keeper->getSelectedStage();
    FriendModel* helper = keeper->getHelper();
    Vector<UnitModel*> refused;
    // Slots 0 to 2 are the team's own units and slot 3 is the helper's. Empty slots are passed
    // over, and without a stage the loop doesn't run. All misfits are gathered first: if units 0
    // and 2 may not enter, one dialog names both.
    for (int i = 0; i < 4 && stage; ++i) {
        UnitModel* unit = i < 3 ? shownTeam()->getUnit(i) : helper ? helper->getHelper() : nullptr;
        if (unit && !stage->canEntry(unit)) refused.pushBack(unit);
    }
    if (!refused.empty()) showEntryRestriction(refused, stage);
    return !refused.empty();
}

bool TeamPickerView::asksForKey(bool autoPlay) {
    StageModel* stage = keeper->getSelectedStage();
    // isSolo() comes first, so the stage is read only in a solo battle, where it must be set. A
    // stage that repeats itself isn't held up by the question.
    if (!isSolo() || !stage->isLocked() || isUnlockConfirmed || AutoPlayModel::getAutomaticallyLoop())
        return false;
    askForUnlock(stage, engine::whileAlive(this, [this, autoPlay] {
                     isUnlockConfirmed = true;
                     startAgain(autoPlay);
                 }));
    return true;
}

bool TeamPickerView::asksForChallenge(bool autoPlay) {
    const StageModel* stage = keeper->getSelectedStage();
    // A limit of 0 or less asks nothing. With a limit of 3 the question comes once per picker, as
    // isLimitConfirmed stays set after a yes.
    if (!isSolo() || stage->getLimitCount() <= 0 || isLimitConfirmed || AutoPlayModel::getAutomaticallyLoop())
        return false;
    askForChallenge(stage, keeper->getSelectedArea(), engine::whileAlive(this, [this, autoPlay] {
                        isLimitConfirmed = true;
                        startAgain(autoPlay);
                    }));
    return true;
}

bool TeamPickerView::asksForSave(bool autoPlay) {
    if (preset == Preset::None) return false;
    const char* key = preset == Preset::Recommended  ? "CONFIRM_OVERWRITE_PARTY_BY_RECOMMENDED_AND_GO_QUEST"
                      : preset == Preset::ClearParty ? "CONFIRM_OVERWRITE_CLEAR_PARTY_AND_GO_QUEST"
                                                     : "CONFIRM_OVERWRITE_PARTY_BY_LAST_USED_AND_GO_QUEST";
    // The last of the checks, so a yes goes to continueStart() and not through all of them again.
    // Team numbers count from 0 inside and from 1 on the screen: seq 0 is named as team 1.
    saveTeamAndDoAction([this, autoPlay] { continueStart(autoPlay); },
                        Quorvane::Number::format(shownTeam()->getSeq() + 1, text(key)));
    return true;
}

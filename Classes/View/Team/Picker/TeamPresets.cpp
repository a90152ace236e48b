// Teams that are filled by themselves. Until the player agrees to save one, it exists only on its page.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/RecommendEditDialogLayer.h"
#include "Classes/View/Team/Picker/ClearPartyDialogLayer.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/FourMemberTeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

}  // namespace

// ---- The offers ----

void TeamPickerView::updateLastSelectedMembers() {
    // The header goes to the caption bar even when it is null, since there is one or none. A
    // missing bar doesn't end the method: the two button pictures below are still brought up to
    // date.
    CaptionBar* bar = CaptionBar::getInstance();
    if (bar) bar->setCustomView(isSolo() ? soloHeader : coopHeader);
    if (!soloHeader) return;
    const bool isKnown = keeper->hasLastSelectedMembers();
    soloHeader->setShown("btn_LastPT_on", isKnown);
    soloHeader->setShown("btn_LastPT_none", !isKnown);
}

void TeamPickerView::failLoadLastSelectedMembers(int) {
    DialogLayer::showOKDialog(text("FAIL_LOAD_LAST_SELECTED_MEMBERS"), nullptr);
}

void TeamPickerView::failCopyClearParty(int) {
    DialogLayer::showOKDialog(text("FAIL_COPY_CLEAR_PARTY"), nullptr);
}

void TeamPickerView::recommendMembers() {
    // Runs when the dialog hands over a proposal. Places 0 to 2 are written into the team on
    // display, and the fourth goes to the helper instead, provided the proposal has one and a
    // helper is already chosen.
    auto decided = engine::whileAlive(this, [this](TeamModel* proposal) {
        TeamModel* team = shownTeam();
        for (int place = 0; place < 3; ++place) team->setUnit(place, proposal->getUnit(place));
        auto* four = dynamic_cast<FourMemberTeamModel*>(proposal);
        if (four && four->getFourth() && keeper->getHelper())
            keeper->getHelper()->setHelper(four->getFourth());
        showPreset(Preset::Recommended);
    });
    RecommendEditDialogLayer::showDialog(decided, battle(), isHelperOwn());
}

void TeamPickerView::showClearParties() {
    auto copied = engine::whileAlive(this, [this](int team, const std::vector<int>& unitIds) {
        // The ring turns first: the answer to the copy comes back through successCopyClearParty,
        // and showPreset then works on whichever page the ring stands at.
        ring->moveTo(team);
        keeper->copyClearParty(team, unitIds);
    });
    ClearPartyDialogLayer::showDialog(keeper->getSelectedStage(), keeper->getTeams(), ring->getIndex(),
                                      copied, this);
}

// The new team takes the old one's place on the page.
void TeamPickerView::showPreset(Preset kind) {
    // Set before the transition, so that an action begun meanwhile already finds an unsaved team
    // and asks.
    preset = kind;
    // The callback holds a reference as well, which keeps the outgoing page alive until its
    // transition has ended. The incoming page is asked of the ring again, after showOnInit.
    RefPtr<Node> page = ring->getPage();
    DefaultTransition::transitOut(page, engine::whileAlive(this, [this, page] {
                                      showOnInit();
                                      updateLastSelectedMembers();
                                      DefaultTransition::transitIn(ring->getPage(), nullptr);
                                  }));
}

// ---- Saved, or dropped ----

void TeamPickerView::saveTeamAndDoAction(const std::function<void()>& action, const std::string& question) {
    // Nothing is unsaved, so the action runs at once, within this call.
    if (preset == Preset::None) return action();
    const char* key = preset == Preset::Recommended  ? "CONFIRM_OVERWRITE_PARTY_BY_RECOMMENDED"
                      : preset == Preset::ClearParty ? "CONFIRM_OVERWRITE_CLEAR_PARTY"
                                                     : "CONFIRM_OVERWRITE_PARTY_BY_LAST_USED";
    // Teams count from 0 but are named from 1: seq 2 is put into the sentence as 3. A question
    // handed in is shown as it is, without a number.
    const std::string message =
        question.empty() ? Quorvane::Number::format(shownTeam()->getSeq() + 1, text(key)) : question;
    auto answered = [this, action](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return dropPreset();
        loading = LoadingLayer::hold(this);
        if (!formationKeeper) formationKeeper = TeamFormationKeeper::create(this, nullptr);
        // Kept as a member because the save takes several answers: setReshuffleTeam, reshuffle,
        // saveToServer and, with a helper of the player's own, setToHelper. The chain ends in
        // endSave, which runs it, so it must be set before the first request.
        pendingAction = action;
        formationKeeper->setReshuffleTeam(shownTeam()->getSeq());
    };
    DialogLayer::showOKCancelDialog(message, engine::whileAlive(this, answered));
}

void TeamPickerView::dropPreset() {
    AutoPlayModel::resetAutomaticallyLoop();
    preset = Preset::None;
    RefPtr<Node> page = ring->getPage();
    // The body is empty on purpose. What counts is the capture: touches are held back as long as a
    // copy of this callable exists, which spans both transitions.
    auto shown = [hold = TouchInterceptor::hold(this)] {};
    DefaultTransition::transitOut(page, engine::whileAlive(this, [this, shown] {
                                      keeper->init();
                                      updateLastSelectedMembers();
                                      DefaultTransition::transitIn(ring->getPage(), shown);
                                  }));
}

// The picker reads its teams anew only when somebody else has changed them.
void TeamPickerView::successSetReshuffleTeam() {
    // The reshuffle that follows changes the teams itself. With the listener still in place the
    // screen would take its own save for a change from outside.
    getEventDispatcher()->removeListener(teamChangedListener);
    teamChangedListener = nullptr;
    formationKeeper->reshuffle(shownTeam());
}

void TeamPickerView::successReshuffle() {
    // The number comes from the player's current team, not from the page.
    formationKeeper->saveToServer(My::player()->getCurrentTeamSeq());
}

void TeamPickerView::successSaveToServer() {
    // Somebody else's helper isn't saved, so the chain ends here. Past this line the helper is
    // used without a null check: isHelperOwn must be false when there is none.
    if (!isHelperOwn()) return endSave();
    if (!helperSelectKeeper) {
        helperSelectKeeper = HelperSelectKeeper::create(nullptr);
        helperSelectKeeper->setDelegate(this);
    }
    const FriendModel* helper = keeper->getHelper();
    helperSelectKeeper->setToHelper(helper->getHelper(), helper->getSelectedColorForHelper());
}

void TeamPickerView::successSetToHelper() {
    endSave();
}

void TeamPickerView::endSave() {
    // Both are cleared before the action runs. An action that asks to save again then passes
    // straight through, and one that leaves the screen doesn't leave the loading layer behind.
    loading = nullptr;
    preset = Preset::None;
    // The member is emptied before the call, so the action can't run a second time, and a new one
    // that it sets in its turn isn't wiped out afterwards.
    if (pendingAction) std::exchange(pendingAction, nullptr)();
}

// It stays on its page, unsaved.
void TeamPickerView::failSaveToServer(int code) {
    // A failed reshuffle and a failed helper end here, too. The preset isn't reset, so the next
    // action asks about the team again.
    giveUp(loading, code);
}

// With other players: Start leads the host into a room of his own and a guest to the list of rooms, once the
// server has told where players meet.
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Coop/CoopRoomListKeeper.h"
#include "Classes/View/Coop/CoopRoomListView.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

template <class Keeper>
Keeper* keeperFor(BattleInformationModel* battle) {
    // adopt() takes over the reference that new brings along, so callers get a plain pointer and
    // don't release it themselves.
    return engine::pooled(RefPtr<Keeper>::adopt(new Keeper(battle)));
}

// Whoever follows the invitation finds the host by it, and the host comes back to this battle.
void rememberBattle(BattleInformationModel* battle) {
    TemporaryStoreModel* store = TemporaryStoreModel::create();
    store->setKey("SELECTED_QUEST");
    // Area, stage and team are used without a check, so the battle has to have all three by now.
    store->setValueFromMap({{"area_id", battle->getArea()->getAreaId()},
                            {"stage_id", battle->getStage()->getStageId()},
                            {"team_seq", battle->getTeam()->getSeq()}});
    store->save();
}

}  // namespace

// True for a host alone: a guest gets false even when the battle's mode is Line.
bool TeamPickerView::isInviting() const {
    return !isSolo() && !isGuest() &&
           battle()->getInvitationMode() == BattleInformationModel::InvitationMode::Line;
}

void TeamPickerView::requestRoom() {
    // Raised before the request goes out, so that a failure can lower it again however soon it
    // arrives.
    isPhotonRequested = true;
    keeper->requestMultiPhoton();
}

// Meant to be run again: each pass stops at the first thing that is still missing, and its answer
// calls go() for another try. If the invitation comes first, the next pass finds the meeting place
// already requested and just waits for it.
void TeamPickerView::goTogether() {
    loading = LoadingLayer::hold(this);
    isStartRequested = true;
    if (isInviting() && !isInviteReady) {
        if (keeper->getInviteMessage().empty()) keeper->requestMultiInvite();
        return;
    }
    if (!isPhotonReady) {
        if (!isPhotonRequested) requestRoom();
        return;
    }
    // The wait is over before the next screen is pushed. With isStartRequested lowered, a later
    // answer can't start a second time.
    loading = nullptr;
    isStartRequested = false;
    if (isGuest()) {
        DefaultTransition::pushTo(CoopRoomListView::create(keeperFor<CoopRoomListKeeper>(battle())), true);
        return;
    }
    std::function<void()> invite;
    if (isInviting()) {
        rememberBattle(battle());
        // Replaces whatever the header chose: whoever is invited enters by the host's friend code.
        battle()->setRoomPassword(My::player()->getFriendCode());
        battle()->setRoomPasswordEnabled(true);
        const std::string address =
            Quorvane::Localized::textOf("FriendInvitationView", "URL_SHARE_PREFIX_FOR_LINE") +
            keeper->getInviteMessage();
        // Captures the finished address and not the view, so it can run after the picker is gone.
        // When nobody is invited, the function stays empty.
        invite = [address] { Quorvane::TaskWrapper::runTaskWithUrl(address); };
    }
    DefaultTransition::pushTo(CoopRoomView::create(keeperFor<CoopRoomKeeperHost>(battle())), true, invite);
}

// ---- What the start waits for ----

void TeamPickerView::successPhotonRequest() {
    // The two answers may arrive in either order. Each marks only its own part, and goTogether()
    // checks for the other one.
    isPhotonReady = true;
    if (isStartRequested) go();
}

void TeamPickerView::successInviteRequest() {
    isInviteReady = true;
    if (isStartRequested) go();
}

void TeamPickerView::failPhotonRequest(int code) {
    // Without this the next Start would take the failed request for a running one and wait
    // forever. An invitation needs no such flag, as goTogether() looks at the message itself.
    isPhotonRequested = false;
    failRoomRequest(code);
}

void TeamPickerView::failInviteRequest(int code) {
    failRoomRequest(code);
}

// Who doesn't wait needn't know: Start asks again.
void TeamPickerView::failRoomRequest(int code) {
    loading = nullptr;
    // Reads and lowers the flag in one step, so one waiting Start shows at most one failure.
    if (std::exchange(isStartRequested, false)) showFailure(code);
}

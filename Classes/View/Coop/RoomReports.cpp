// What the room's controller tells its screen.
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Coop/ChatInput.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Coop/RoomConnection.h"
#include "Classes/View/Coop/StampWindow.h"
#include "Classes/View/Dialog/AnimationDialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <iterator>

using engine::whileAlive;
using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("CoopRoomView", key);
}

// The numbers are the service's, below -999 the controller's.
const char* reasonOf(long code) {
    // Codes with a text of their own are picked out first, which is why 32764 and 32765 are
    // missing from this list. 32766 is in it and gives CONNECTION_FAILED; a code found nowhere,
    // such as 5, gives ACCIDENTALLY_DISCONNECTED.
    constexpr long kUnreachable[] = {-3,    -2,    -1,    1023,  1030,  1042,  1043,  32753, 32755,
                                     32756, 32757, 32758, 32760, 32761, 32762, 32763, 32766, 32767};
    if (code == -1001 || code == 1040) return "TIMEOUT_DISCONNECT";
    if (code == 1041) return "TIMEOUT_DISCONNECT_SERVER";
    if (code == -1000) return "GUEST_OF_ROOM_MASTER";
    if (code == -1002 || code == 32764 || code == 32765) return "ROOM_DOES_NOT_EXIST";
    const bool isUnreachable =
        std::find(std::begin(kUnreachable), std::end(kUnreachable), code) != std::end(kUnreachable);
    return isUnreachable ? "CONNECTION_FAILED" : "ACCIDENTALLY_DISCONNECTED";
}

}  // namespace

void CoopRoomView::quiet() {
    // Otherwise the timer set in gotoBattle() would still call the battle off after the room has
    // ended or the start has failed.
    unschedule("CoopRoomView::battleRequestTimeout");
    loading = nullptr;
    closeStampList();
    closeChatInputView();
    Quorvane::BrowserWrapper::closeWebView();
}

// Whoever looks at a member's unit is told there.
void CoopRoomView::tellAndLeave(const std::string& message) {
    // The room is left only once the message has been answered, whichever button that was.
    DialogLayer::showOKDialog(message, whileAlive(this, [this](auto*, auto) { exitRoom(); }),
                              isUnderUnitDetail() ? nullptr : this);
}

// ---- The connection ----

void CoopRoomView::showOnInit() {
    keeper->startConnection();
    keeper->requestMultiPrepare();
}

void CoopRoomView::successReconnect() {
    // A new connection has to be prepared like the first one in showOnInit().
    keeper->requestMultiPrepare();
    updatePlayers();
}

void CoopRoomView::failReconnect(int code) {
    constexpr int kFolderFull = 2003;
    // This one code has a text of its own for the room; the others are looked up by their number.
    const std::string reason =
        code == kFolderFull ? text("ERROR_FOLDER_LIMIT_WITH_QUEST") : Localized::textOf(code);
    tellAndLeave(reason);
}

void CoopRoomView::roomClosed() {
    quiet();
    tellAndLeave(text("ROOM_CLOSED"));
}

// A failed first connection ends here too. The number is put below the text: 1041 gives the text
// of TIMEOUT_DISCONNECT_SERVER and then [1041].
void CoopRoomView::accidentallyDisconnected(long code) {
    quiet();
    tellAndLeave(text(reasonOf(code)) + "\r\n[" + std::to_string(code) + "]");
}

void CoopRoomView::roomStateChanged(CoopRoomKeeperBase::CoopRoomState state) {
    switch (state) {
        case CoopRoomKeeperBase::StateLocating:
            return showState("GPS_SEARCH");
        case CoopRoomKeeperBase::StateMatching:
        case CoopRoomKeeperBase::StateConnecting:
            return showState("MATCHING_SERVER_CONNECTION");
        case CoopRoomKeeperBase::StateConnected:
            return showState("REQUEST_HOST_INFO");
        case CoopRoomKeeperBase::StateNone:
        case CoopRoomKeeperBase::StateInRoom:
        case CoopRoomKeeperBase::StateClosed:
        case CoopRoomKeeperBase::StateError:
            // The member is emptied before the dialog closes, so whatever the closing sets off
            // finds no dialog to close again.
            if (stateDialog) std::exchange(stateDialog, nullptr)->close();
            return;
        default:
            return;
    }
}

void CoopRoomView::showState(const char* key) {
    // One dialog serves all steps of connecting: the first step opens it, and later ones only
    // change its message.
    if (stateDialog) return stateDialog->setMessage(text(key));
    stateDialog = showRoomConnection(text(key), this, [this] {
        // Forgotten before leaving, since exitRoom() may bring further changes of state, and those
        // mustn't touch a dialog already answered.
        stateDialog = nullptr;
        exitRoom();
    });
}

// ---- The battle ----

void CoopRoomView::battleRequested() {
    loading = LoadingLayer::hold(this);
    // As in gotoBattle(), this lets a later battleAborted() know that there is something to tell.
    // No timer is set on this side.
    isBattleRequested = true;
}

void CoopRoomView::approvedBattle() {
    Quorvane::BrowserWrapper::closeWebView();
    // Must happen before the battle begins, or the timer could call off a battle that is already
    // running.
    unschedule("CoopRoomView::battleRequestTimeout");
    Battle::BattleSceneBase* scene = BattleMediator::gotoBattle(keeper->getBattleInformationModel());
    // The loading layer stays held on this path; it is let go only when no scene could be made and
    // the player leaves.
    if (scene) return keeper->handOverToBattleScene(scene);
    loading = nullptr;
    exitRoom();  // the others shan't wait for him
}

void CoopRoomView::battleAborted(int code) {
    // The stashed battle is kept as long as the controller calls the start unanswered, and deleted
    // in all other cases.
    if (!keeper->isStartUnanswered) BattleMediator::deleteStashedData();
    quiet();
    // The exchange clears the flag, so one request is told about and left once. A second report,
    // or one without a request, only stops the waiting. Code -1 has the room's own text, others
    // are looked up by number.
    if (std::exchange(isBattleRequested, false))
        tellAndLeave(code == -1 ? text("BATTLE_ABORTED") : Localized::textOf(code));
}

// ---- Friends ----

void CoopRoomView::successSendRequest() {
    loading = nullptr;
    DialogLayer::showOKDialog(Localized::textOf("FriendSearchView", "REQUEST_COMPLETE"), nullptr);
    updatePlayers();
}

void CoopRoomView::failSendRequest(int code) {
    loading = nullptr;
    // Three refusals have texts of their own, and any other code goes to the general failure
    // dialog. The player stays in the room in either case.
    const char* key = code == FriendSearchKeeper::kAlreadyFriends ? "ERROR_ALREADY_FRIEND"
                      : code == FriendSearchKeeper::kAlreadyAsked ? "ERROR_ALREADY_SENT"
                      : code == FriendSearchKeeper::kFriendsFull  ? "ERROR_RECEIVER_LIMIT"
                                                                  : nullptr;
    if (!key) return showFailure(code);
    DialogLayer::showOKDialog(Localized::textOf("FriendSearchView", key), nullptr);
}

/*
 * Lists players to whom a friend request can be sent. One keeper brings the candidates, one sends
 * a request and one fetches the requests already sent, all answering to this screen. After a
 * request is sent, the sent ones are fetched again, and only that answer ends the wait and redraws
 * the rows.
 */
#include "Classes/View/Friend/FriendRequestListView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Friend/RefreshButtons.h"
#include "Classes/View/Friend/RequestFailure.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

// No space below and no notices: showNoFriends() speaks for an empty list here.
FriendRequestListView::FriendRequestListView()
    : FriendListFrame(
          {FriendListItem::ViewType::Candidates, "FRIENDS_LIST", SortOrder::Defense, 168, 0, false}) {}

bool FriendRequestListView::init(FriendRequestListKeeper* given) {
    keeper = given;
    keeper->setDelegate(this);
    sentKeeper = FriendApplicationKeeper::create();
    sentKeeper->setDelegate(this);
    sendKeeper = FriendSearchKeeper::create();
    sendKeeper->setDelegate(this);
    if (!FriendListFrame::init()) return false;
    keeper->inquireFriends();
    return true;
}

void FriendRequestListView::showButtons() {
    auto refresh = [this] {
        loading = LoadingLayer::hold(this);
        keeper->inquireFriends();
    };
    showRefreshButtons(this, refresh, [this] { showSortDialog(); });
}

void FriendRequestListView::successInquireSent() {
    end(0);
    updateContents();
    showNoFriends(getEntries().empty());
    popIn();
}

// ---- Requests ----

void FriendRequestListView::fillRow(FriendListItem* row, FriendModel* entry) {
    const auto& asked = My::friendsApplying();
    // Compared by player id, as a request and a candidate can be different objects for the same
    // player. A request without a player is passed over; a candidate must have one.
    const bool isAsked = std::any_of(asked.begin(), asked.end(), [entry](const FriendModel* request) {
        return request->getPlayer() && request->getPlayer()->getId() == entry->getPlayer()->getId();
    });
    row->getLayout()->setShown("friendRequestButton", !isAsked);
    row->getLayout()->setShown("friendClaimedtButton", isAsked);
    row->getLayout()->whenTapped("friendRequestButton",
                                 [this, candidate = RefPtr<FriendModel>(entry)] { offerRequest(candidate); });
}

void FriendRequestListView::offerRequest(FriendModel* candidate) {
    // Holds the candidate while the dialog is open, since a refresh could replace the list
    // meanwhile.
    auto answered = [this, candidate = RefPtr<FriendModel>(candidate)](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        loading = LoadingLayer::hold(this);
        sendKeeper->sendRequest(candidate);
    };
    // The name may carry colour markup, which is taken out for the dialog.
    const std::string name = Quorvane::MultiColorLabel::withoutMarkup(candidate->getPlayer()->getName());
    DialogLayer::showOKCancelDialog(name + "\n\n" + text("REQUEST_CONFIRM"),
                                    engine::whileAlive(this, answered));
}

void FriendRequestListView::successSendRequest() {
    DialogLayer::showOKDialog(text("REQUEST_COMPLETE"), nullptr);
    // The wait goes on until successInquireSent(), so the row changes its button from the fresh
    // list.
    sentKeeper->inquireSent();
}

void FriendRequestListView::failSendRequest(int code) {
    // Ends the wait with 0 even though it failed, because the next line tells the failure; the
    // code itself would bring up a second dialog.
    end(0);
    showRequestFailure(code, getViewId());
}

/*
 * Lists the requests the player has sent and lets each be cancelled. The keeper does the asking,
 * and its answers come back through the delegate calls, which update the list and the counts.
 */
#include "Classes/View/Friend/FriendApplicationView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Player/My.h"
#include "libs/framework/UI/UILayer.h"

FriendApplicationView::FriendApplicationView()
    : FriendListFrame({FriendListItem::ViewType::Applications, "FRIENDS_APPLICATIONS", SortOrder::Favorite}) {
}

bool FriendApplicationView::init(FriendApplicationKeeper* given) {
    keeper = given;
    // Set before inquireSent, whose answer arrives through the delegate.
    keeper->setDelegate(this);
    if (!FriendListFrame::init()) return false;
    keeper->inquireSent();
    return true;
}

void FriendApplicationView::successInquireSent() {
    end(0);
    showRequests();
    popIn();
}

void FriendApplicationView::showRequests() {
    updateContents();
    showCounts(My::friendsApplying());
}

void FriendApplicationView::fillRow(FriendListItem* row, FriendModel* entry) {
    // The counted pointer keeps the entry alive while the question is open, even if the list
    // changes meanwhile.
    row->getLayout()->whenTapped("btnDisAgree", [this, entry = RefPtr<FriendModel>(entry)] {
        ask(text("CANCEL_CONFIRM"), [this, entry] { keeper->cancel(entry); });
    });
}

void FriendApplicationView::successCancel() {
    end(0);
    DialogLayer::showOKDialog(text("CANCEL_SUCCESS"), nullptr);
    showRequests();
}

/*
 * Fills the common list with the player's friends: init() asks the keeper, and its answer ends the
 * wait and draws the rows.
 */
#include "Classes/View/Friend/FriendListView.h"

#include "Classes/View/Friend/FriendDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Player/My.h"

FriendListView::FriendListView()
    : FriendListFrame({FriendListItem::ViewType::Friends, "FRIENDS_LIST", SortOrder::Default, 160}) {}

bool FriendListView::init(FriendListKeeper* given) {
    keeper = given;
    keeper->setDelegate(this);
    if (!FriendListFrame::init()) return false;
    keeper->inquireFriends();
    return true;
}

void FriendListView::successInquireFriends() {
    end(0);
    showFriends();
    popIn();
}

void FriendListView::showFriends() {
    updateContents();
    showCounts(My::friends());
    // Must be last: with no friends it hides the count and removes the notice that the two calls
    // above may have put up.
    showNoFriends(getEntries().empty());
}

// A friend may have become a favourite, or none at all.
void FriendListView::nodeActivated(bool returned) {
    if (!returned) return;
    keeper->setDelegate(this);  // his card has taken it
    showFriends();
}

void FriendListView::openProfile(FriendModel* entry) {
    DefaultTransition::pushTo(FriendDetailView::create(keeper, entry, true), true);
}

/*
 * Fills the friends menu and keeps the counts on two of its rows current. Rows that lead to a
 * screen pass opening() a function that makes the view together with its keeper. The counts are
 * taken from the player's lists in My whenever the menu enters, so addRows() must have run before
 * onEnter().
 */
#include "Classes/View/Friend/FriendView.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Friend/FriendApplicationView.h"
#include "Classes/View/Friend/FriendApprovalView.h"
#include "Classes/View/Friend/FriendInvitationView.h"
#include "Classes/View/Friend/FriendListView.h"
#include "Classes/View/Friend/FriendRequestListView.h"
#include "Classes/View/Friend/FriendSearchView.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"

#include <algorithm>

// Counts the unread entries: three entries with two unread give 2, an empty list gives 0.
static int countNew(const Vector<FriendModel*>& entries) {
    return static_cast<int>(std::count_if(entries.begin(), entries.end(),
                                          [](const FriendModel* entry) { return entry->isUnread(); }));
}

void FriendView::addRows() {
    // This row and the approval row are remembered because updateBadges() writes to them without a
    // null check.
    friends = add("FRIEND_LIST", "06_Unit/ico_FriendsList.png",
                  opening([] { return FriendListView::create(FriendListKeeper::create()); }));
    add("REQUEST", "06_Unit/ico_FriendsRequest_sent.png",
        opening([] { return FriendRequestListView::create(FriendRequestListKeeper::create()); }));
    approval = add("APPROVAL", "06_Unit/ico_FriendsAccept.png",
                   opening([] { return FriendApprovalView::create(FriendApprovalKeeper::create()); }));
    add("APPLICATION", "06_Unit/ico_FriendsRequest.png",
        opening([] { return FriendApplicationView::create(FriendApplicationKeeper::create()); }));
    // Decided when the rows are added; a later change of the setting does not add or remove the
    // row.
    if (Quorvane::MyBase::application()->isInvitationEnabled()) {
        add("INVITATION", "06_Unit/ico_FriendsCode.png",
            opening([] { return FriendInvitationView::create(FriendInvitationKeeper::create()); }));
    }
    add("SEARCH", "06_Unit/ico_FriendsSearch.png",
        opening([] { return FriendSearchView::create(FriendSearchKeeper::create()); }));
    // Starts on the place that takes a unit of any colour.
    add("HELPER_SELECT", "06_Unit/ico_UnitSetting.png", opening([] {
            return HelperSelectView::create(HelperSelectKeeper::create(nullptr), UnitColor::Colorless);
        }));
    // Leads to a link, not to a screen, so the function is passed without opening().
    add("COMMUNITY", "06_Unit/ico_Community.png",
        [] { Quorvane::TaskWrapper::runTaskWithUrl(Quorvane::BuildSettings::communityLink); });
}

void FriendView::onEnter() {
    updateBadges();
    MenuListView::onEnter();
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
}

void FriendView::updateBadges() {
    friends->badgeCount = countNew(My::friends());
    approval->badgeCount = countNew(My::friendsApplied());
    // The counts are only data of the rows; the list has to reload to show them.
    list->reloadData();
}

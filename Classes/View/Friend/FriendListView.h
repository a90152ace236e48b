/*
 * A list whose entries are the keeper's own, so the keeper must be set before the common part asks
 * for them.
 */
#pragma once

#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "Classes/View/Friend/FriendListFrame.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"

// The player's friends.
class FriendListView : public FriendListFrame,
                       public FriendListKeeper::Delegate,
                       public Quorvane::HierarchicalScene::Delegate {
public:
    static FriendListView* create(FriendListKeeper* keeper) { return engine::make<FriendListView>(keeper); }
    FriendListView();
    bool init(FriendListKeeper* keeper);
    std::string getViewId() const override { return "FriendListView"; }

    void successInquireFriends() override;
    // Ends the wait and tells the failure; the rows stay as they were.
    void failInquireFriends(int code) override { end(code); }
    void nodeActivated(bool returned) override;
    // The direction doesn't matter: opening a friend's card marks all as read just as leaving
    // does.
    void nodeDeactivated(bool) override { keeper->makeAllRead(); }

private:
    const Vector<FriendModel*>& getEntries() const override { return keeper->getFriends(); }
    void openProfile(FriendModel* entry) override;
    void showFriends();

    RefPtr<FriendListKeeper> keeper;
};

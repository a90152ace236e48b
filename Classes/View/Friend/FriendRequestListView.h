/*
 * Lets the player send friend requests to the candidates that its list keeper holds. Three keepers
 * share the work: one fetches the candidates, one the requests already sent, one sends a new
 * request. The first two run in a chain, since the arrival of the candidates starts the inquiry
 * about sent requests, and a failure of either finishes through the same end().
 */
#pragma once

#include "Classes/Keeper/Friend/FriendApplicationKeeper.h"
#include "Classes/Keeper/Friend/FriendRequestListKeeper.h"
#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "Classes/View/Friend/FriendListFrame.h"
#include "platform/engine/base/Make.h"

// Whom the server proposes as friends. Others come when the player asks for them.
class FriendRequestListView : public FriendListFrame,
                              public FriendRequestListKeeper::Delegate,
                              public FriendApplicationKeeper::Delegate,
                              public FriendSearchKeeper::Delegate {
public:
    static FriendRequestListView* create(FriendRequestListKeeper* keeper) {
        return engine::make<FriendRequestListView>(keeper);
    }
    FriendRequestListView();
    bool init(FriendRequestListKeeper* keeper);
    std::string getViewId() const override { return "FriendRequestListView"; }

    void successInquireFriends() override { sentKeeper->inquireSent(); }  // some may have been asked before
    void failInquireFriends(int code) override { end(code); }
    void successInquireSent() override;
    void failInquireSent(int code) override { end(code); }
    void successSendRequest() override;
    void failSendRequest(int code) override;

private:
    // The delegate interfaces also report on cancelling and searching. This screen does nothing on
    // those answers.
    void successCancel() override {}
    void failCancel(int) override {}
    void successSearchFriend() override {}
    void failSearchFriend(int) override {}

    // Hands out the keeper's own list, so the rows show whatever the keeper holds.
    const Vector<FriendModel*>& getEntries() const override { return keeper->getFriends(); }
    void fillRow(FriendListItem* row, FriendModel* entry) override;
    void showButtons() override;
    void offerRequest(FriendModel* candidate);

    RefPtr<FriendRequestListKeeper> keeper;
    RefPtr<FriendApplicationKeeper> sentKeeper;
    RefPtr<FriendSearchKeeper> sendKeeper;
};

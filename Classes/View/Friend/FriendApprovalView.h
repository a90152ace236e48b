/*
 * Joins a friend list with two delegates: that of the keeper, which reports how requests and
 * answers went, and that of the scene, which tells when the view is left. The outcomes of
 * accepting and denying lead to shared handlers and differ only in the message key.
 */
#pragma once

#include "Classes/Keeper/Friend/FriendApprovalKeeper.h"
#include "Classes/View/Friend/FriendListFrame.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"

// Who asks the player to be friends, and the player's answers.
class FriendApprovalView : public FriendListFrame,
                           public FriendApprovalKeeper::Delegate,
                           public Quorvane::HierarchicalScene::Delegate {
public:
    static FriendApprovalView* create(FriendApprovalKeeper* keeper) {
        return engine::make<FriendApprovalView>(keeper);
    }
    FriendApprovalView();
    bool init(FriendApprovalKeeper* keeper);
    std::string getViewId() const override { return "FriendApprovalView"; }

    void successInquireReceived() override;
    void failInquireReceived(int code) override { end(code); }
    void successAccept() override { answered("APPROVE_SUCCESS"); }
    void failAccept(int code) override { failAnswer(code); }
    void successDeny() override { answered("DENY_SUCCESS"); }
    void failDeny(int code) override { failAnswer(code); }
    // Marks the requests as read on leaving and not on arrival, whatever the flag says.
    void nodeDeactivated(bool) override { keeper->makeAllRead(); }

private:
    const Vector<FriendModel*>& getEntries() const override { return keeper->getReceives(); }
    void fillRow(FriendListItem* row, FriendModel* entry) override;
    void answered(const char* news);
    void failAnswer(int code);
    void showRequests();

    // Both getEntries and nodeDeactivated use it unchecked, so init must have run before either is
    // called.
    RefPtr<FriendApprovalKeeper> keeper;
};

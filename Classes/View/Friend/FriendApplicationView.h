/*
 * Joins a friend list with the delegate of its keeper: requests go out through the keeper, and the
 * outcome returns through the success and fail overrides. A failure just passes its code to end(),
 * while a success also redraws the list.
 */
#pragma once

#include "Classes/Keeper/Friend/FriendApplicationKeeper.h"
#include "Classes/View/Friend/FriendListFrame.h"
#include "platform/engine/base/Make.h"

// Whom the player has asked to be friends. A request can be taken back.
class FriendApplicationView : public FriendListFrame, public FriendApplicationKeeper::Delegate {
public:
    static FriendApplicationView* create(FriendApplicationKeeper* keeper) {
        return engine::make<FriendApplicationView>(keeper);
    }
    FriendApplicationView();
    bool init(FriendApplicationKeeper* keeper);
    std::string getViewId() const override { return "FriendApplicationView"; }

    void successInquireSent() override;
    void failInquireSent(int code) override { end(code); }
    void successCancel() override;
    void failCancel(int code) override { end(code); }

private:
    const Vector<FriendModel*>& getEntries() const override { return keeper->getSents(); }
    void fillRow(FriendListItem* row, FriendModel* entry) override;
    void showRequests();

    // getEntries returns a reference into the keeper, so init has to set this before the entries
    // are asked for.
    RefPtr<FriendApplicationKeeper> keeper;
};

/*
 * Declares the screen that finds a player by code and asks him to be friends. It is the delegate
 * of its own keeper, so search and request both answer here.
 */
#pragma once

#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

class CodeBox;

// Asks a player to be friends whose code somebody has passed on. Shows the player's own.
class FriendSearchView : public Quorvane::ViewBase, public FriendSearchKeeper::Delegate {
public:
    static FriendSearchView* create(FriendSearchKeeper* keeper) {
        return engine::make<FriendSearchView>(keeper);
    }
    bool init(FriendSearchKeeper* keeper);
    std::string getViewId() const override { return "FriendSearchView"; }
    void onEnter() override;

    void successSearchFriend() override;
    void failSearchFriend(int code) override;
    void successSendRequest() override;
    void failSendRequest(int code) override;

private:
    class SearchResultDialog;

    void search();

    RefPtr<FriendSearchKeeper> keeper;
    CodeBox* code = nullptr;
    // Held from the start of a keeper call until its answer; null while nothing is awaited.
    std::shared_ptr<void> loading;
};

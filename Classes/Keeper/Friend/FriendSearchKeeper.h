#pragma once

#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Finds a player by his friend code, and asks players to be friends.
class FriendSearchKeeper : public Quorvane::KeeperBase {
public:
    // Failures that no server sends as its code
    static constexpr int kNobodyFound = 4000, kFriendsFull = 4001, kAlreadyFriends = 4002,
                         kAlreadyAsked = 4003;

    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSearchFriend() = 0;
        virtual void failSearchFriend(int code) = 0;
        virtual void successSendRequest() = 0;
        virtual void failSendRequest(int code) = 0;
    };

    static FriendSearchKeeper* create() { return engine::make<FriendSearchKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    static bool isFriendCodeValid(const std::string& code);  // nine digits
    void searchFriend(const std::string& code);              // another code fails at once
    const Vector<FriendModel*>& getSearchResults() const { return results; }

    // An entry with nothing but its player's number will do.
    void sendRequest(FriendModel* entry);
    // What became of a request to one player; 0: he was asked, and is in `My::friendsApplying()` now.
    static int takeOutcome(const Fields& record);

private:
    void failSearchFeiend(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<FriendModel*> results;
};

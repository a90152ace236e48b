/*
 * A screen sets itself as delegate, calls inquireFriends() and reads getFriends() after the
 * success call.
 */
#pragma once

#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Whom the server proposes as friends.
class FriendRequestListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        // The bodies are empty, so a screen overrides just what it needs.
        virtual void successInquireFriends() {}
        virtual void failInquireFriends(int code) {}
    };

    static FriendRequestListKeeper* create() { return engine::make<FriendRequestListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireFriends();
    // Empty before the first successful inquiry; a later one replaces the content behind this same
    // reference.
    const Vector<FriendModel*>& getFriends() const { return candidates; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<FriendModel*> candidates;
};

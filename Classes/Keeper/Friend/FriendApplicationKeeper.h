/*
 * A screen registers itself as delegate, starts an inquiry or a cancellation, and reads the list
 * once the matching success call has come.
 */
#pragma once

#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Whom the player has asked to be friends.
class FriendApplicationKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireSent() = 0;
        virtual void failInquireSent(int code) = 0;
        virtual void successCancel() = 0;
        virtual void failCancel(int code) = 0;
    };

    static FriendApplicationKeeper* create() { return engine::make<FriendApplicationKeeper>(); }
    // May be left unset: the delegate is tested before each call, and the lists change without it
    // too.
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireSent();
    // Empty until the first inquiry has succeeded. The reference shows later changes as well, so
    // take care when erasing during a loop over it.
    const Vector<FriendModel*>& getSents() const { return sents; }  // as in `My::friendsApplying()`
    void cancel(FriendModel* request);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<FriendModel*> sents;
};

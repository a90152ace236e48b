#pragma once

#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// Who asks the player to be friends.
class FriendApprovalKeeper : public Quorvane::KeeperBase {
public:
    static constexpr int kRequestIsGone = 4901;  // it then leaves the lists, too

    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireReceived() = 0;
        virtual void failInquireReceived(int code) = 0;
        virtual void successAccept() = 0;
        virtual void failAccept(int code) = 0;
        virtual void successDeny() = 0;
        virtual void failDeny(int code) = 0;
    };

    static FriendApprovalKeeper* create() { return engine::make<FriendApprovalKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireReceived();
    const Vector<FriendModel*>& getReceives() const { return receives; }  // as in `My::friendsApplied()`
    // With it all friends and requests count as read.
    void accept(FriendModel* request);
    void deny(FriendModel* request);
    void makeAllRead();  // here; the server isn't told

private:
    using Failure = void (Delegate::*)(int code);
    void answer(const std::string& path, FriendModel* request, std::function<void(FriendModel*)> done,
                Failure failure);
    void erase(FriendModel* request);
    void inquireList();

    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<FriendModel*> receives;
};

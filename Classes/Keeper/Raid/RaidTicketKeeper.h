#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// A new supply of tickets for raid quests, for polygons.
class RaidTicketKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRechargeTicket() = 0;
        virtual void failRechargeTicket(int code) = 0;
    };

    static RaidTicketKeeper* create() { return engine::make<RaidTicketKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendRechargeTicket();

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

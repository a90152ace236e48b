#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Attack boosters for raids: a new supply for polygons, and the use of one against a boss.
class AttackBoosterKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRechargeBooster() = 0;
        virtual void failRechargeBooster(int code) = 0;
        virtual void successUseBooster() = 0;
        virtual void failUseBooster(int code) = 0;
    };

    static AttackBoosterKeeper* create() { return engine::make<AttackBoosterKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void sendRechargeBooster();
    void sendUseBooster(int raidDiscoveryId);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

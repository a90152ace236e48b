#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The player's weapons, as the server has them.
//
// Stand-in: they stay as they are.
class WeaponListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successWeaponList() {}
        virtual void failWeaponList(int code) {}
    };

    static WeaponListKeeper* create() { return engine::make<WeaponListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    void getWeapons() { answerDone(delegate, &Delegate::successWeaponList); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

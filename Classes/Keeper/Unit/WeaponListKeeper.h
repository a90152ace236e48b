/*
 * Asks the server for the weapon list on getWeapons and reports the end through a delegate, which
 * must be set first to hear of it.
 */
#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The player's weapons and items, as the server has them.
class WeaponListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successWeaponList() {}
        virtual void failWeaponList(int code) {}
    };

    static WeaponListKeeper* create() { return engine::make<WeaponListKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    void getWeapons();

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

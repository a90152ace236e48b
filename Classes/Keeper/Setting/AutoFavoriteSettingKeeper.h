/*
 * Declares the keeper that sends the settings and holds the confirmed flags for two costs. A
 * screen sets itself as the delegate, calls setAutoFavorite and reads the flags once success is
 * reported.
 */
#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <utility>
#include <vector>

// Which new units become favourites by themselves.
class AutoFavoriteSettingKeeper : public Quorvane::KeeperBase {
public:
    // Both methods have empty bodies, so a screen overrides only what it needs.
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSetAutoFavorite() {}
        virtual void failSetAutoFavorite(int code) {}
    };

    static AutoFavoriteSettingKeeper* create() { return engine::make<AutoFavoriteSettingKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // By the units' cost.
    void setAutoFavorite(const std::vector<std::pair<int, bool>>& settings);
    // As the server last confirmed it.
    bool isAuto60Cost() const { return auto60; }
    bool isAuto65Cost() const { return auto65; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    // Both count as on until an answer says otherwise.
    bool auto60 = true, auto65 = true;
};

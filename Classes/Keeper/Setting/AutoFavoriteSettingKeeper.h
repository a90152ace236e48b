#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <utility>
#include <vector>

// Which new units become favourites by themselves.
//
// Stand-in: all do, whatever is chosen.
class AutoFavoriteSettingKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSetAutoFavorite() {}
        virtual void failSetAutoFavorite(int code) {}
    };

    static AutoFavoriteSettingKeeper* create() { return engine::make<AutoFavoriteSettingKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // By the units' cost.
    void setAutoFavorite(const std::vector<std::pair<int, bool>>& settings) {
        answerDone(delegate, &Delegate::successSetAutoFavorite);
    }
    bool isAuto60Cost() const { return true; }
    bool isAuto65Cost() const { return true; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

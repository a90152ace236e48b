#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Fetches the player's corps into My::TotalWarCorpsList(). What wasn't saved there is gone after that.
class TotalWarCorpsGetKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successGetCorps() = 0;
        virtual void failGetCorps(int code) = 0;  // the corps are as they were
    };

    static TotalWarCorpsGetKeeper* create() { return engine::make<TotalWarCorpsGetKeeper>(); }

    void requestGetCorps();

    Quorvane::DelegatePtr<Delegate> delegate;  // the screen that waits
};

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
    // Only if nobody has done it yet: else what the player has changed since then would be gone. They are
    // there at once then.
    void requestMissingCorps();

    Quorvane::DelegatePtr<Delegate> delegate;  // the screen that waits
};

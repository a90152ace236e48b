#pragma once

#include "Classes/Keeper/Answer/Exchange.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Sells units.
class UnitDisposalKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successLoad() {}
        virtual void failLoad(int code) {}
        virtual void successDisposal() {}
        virtual void failDisposal(int code) {}  // nothing has changed
        virtual void failFatally(int code) {}   // they are sold, but the device couldn't store it
    };

    static UnitDisposalKeeper* create() { return engine::make<UnitDisposalKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // Reads the player's units anew.
    void load();
    void disposal(const engine::Vector<UnitModel*>& units);
    Exchange exchange;

private:
    void successDisposal(const Fields& answer, const engine::ValueVector& seqs);

    Quorvane::DelegatePtr<Delegate> delegate;
};

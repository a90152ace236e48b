#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/Names.h"

namespace Quorvane {
class TransferDataModel;
}

// Buys from the game's shop, with what the player owns.
class ShopKeeper : public Quorvane::KeeperBase {
public:
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void continueSucceeded() {}
        virtual void continueFailed(int code) {}
    };

    static ShopKeeper* create();
    // Not held: who goes before the answer takes itself away.
    void setDelegate(Delegate* listener) { delegate = listener; }

    // A lost battle goes on.
    virtual void doContinue(int questId, int stageId, int floorId, const ValueVector& helpers);

protected:
    virtual void successContinue(Quorvane::TransferDataModel* answer);
    virtual void failContinue(int code);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

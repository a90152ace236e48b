#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

class ItemStoreProductModel;

// The item stores, and trades in them.
//
// Stand-in: they stay as they are, and a trade brings nothing.
class ItemStoreKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquire() {}
        virtual void failInquire(int code) {}
        virtual void successTrade() {}
        virtual void failTrade(int code) {}
    };

    static ItemStoreKeeper* create() { return engine::make<ItemStoreKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquire() { answerDone(delegate, &Delegate::successInquire); }
    void trade(ItemStoreProductModel* product) { answerDone(delegate, &Delegate::successTrade); }

    Vector<UnitModel*> acquiredUnits;  // by the last trade

private:
    Quorvane::DelegatePtr<Delegate> delegate;
};

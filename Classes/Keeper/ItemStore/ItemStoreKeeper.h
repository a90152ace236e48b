#pragma once

#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The exchange stores, and trades in them.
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

    // Replaces `My::stores()`.
    void inquire();
    // As many times as the product's exchange quantity says. Fails with 2003, and asks nothing, when the
    // folder is overfull.
    void trade(ItemStoreProductModel* product);

    static ItemStoreProductModel* toProductModel(const Fields& entry);
    // One reward; the entry tells how a unit has grown.
    static GiftItemModel* createGiftItem(const Fields& entry, const std::string& kind, int value, int count);

    Vector<UnitModel*> acquiredUnits;  // by the last trade

private:
    void applyTrade(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
};

#pragma once

#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <string>

// Buys from the device's store. What was paid but never arrived comes first: `initForRestore`, then `restore`
// or `inquireProducts`.
//
// Stand-in: there is no store, and whoever asks for it hears so.
class PurchaseKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInitForRestore() {}
        virtual void failInitForRestore(int code, const std::string& message) {}
        virtual void successRestore() {}
        virtual void failRestore(int code, const std::string& message) {}
        virtual void successInquireProducts() {}
        virtual void failInquireProducts(int code, const std::string& message) {}
        virtual void successPurchase() {}
        virtual void failPurchase(int code, const std::string& message) {}
        virtual void cancelPurchase() {}
    };

    static PurchaseKeeper* create(bool) { return engine::make<PurchaseKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void initForRestore() { refuse(&Delegate::failInitForRestore); }
    static bool shouldRestore() { return false; }
    void restore() { refuse(&Delegate::failRestore); }
    const Quorvane::PurchaseModel::List& getProducts() const { return products; }
    void inquireProducts(int type) { refuse(&Delegate::failInquireProducts); }

private:
    void refuse(void (Delegate::*report)(int, const std::string&)) {
        constexpr int kError = -9999;
        engine::Director::getInstance()->getScheduler()->post([waiting = delegate, report] {
            if (Delegate* screen = waiting) (screen->*report)(kError, "");
        });
    }

    Quorvane::DelegatePtr<Delegate> delegate;
    Quorvane::PurchaseModel::List products;
};

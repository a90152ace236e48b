#pragma once

#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "platform/engine/Names.h"

#include <functional>
#include <memory>

// What every screen that sells for money does: what was paid but never arrived comes first, then the
// products. The player reads how each purchase has ended.
class StoreVisit : public PurchaseKeeper::Delegate {
protected:
    // `screen` is the one that derives from this.
    void enterStore(Node* screen, PurchaseKeeper* keeper, PurchaseKeeper::ProductType type);
    void inquireOnly(Node* screen, PurchaseKeeper* keeper,
                     PurchaseKeeper::ProductType type);  // the products alone
    void buy(Quorvane::PurchaseModel* product);

    virtual void productsArrived() = 0;
    virtual void bought() {}
    // When the player has read it.
    virtual void toldNoProducts() {}
    virtual void toldEnd(bool isBought) {}

    void tell(const std::string& message, std::function<void()> then = nullptr);

    RefPtr<PurchaseKeeper> keeper;

private:
    void successInitForRestore() override;
    void failInitForRestore(int code, const std::string& message) override;
    void successRestore() override;
    void failRestore(int code, const std::string& message) override;
    void successInquireProducts() override;
    void failInquireProducts(int code, const std::string& message) override;
    void successPurchase() override;
    void failPurchase(int code, const std::string& message) override;
    void cancelPurchase() override;

    Node* screen = nullptr;
    PurchaseKeeper::ProductType type = PurchaseKeeper::ProductType::Currency;
    std::shared_ptr<void> loading;
};

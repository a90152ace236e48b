#pragma once

#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <functional>
#include <string>
#include <vector>

// Sells for money. What was paid but never arrived comes first: `initForRestore`; then, if `shouldRestore`,
// `restore`; then `inquireProducts`, and one `purchase` at a time.
class PurchaseKeeper : public Quorvane::KeeperBase {
public:
    // Failures come with words for the player.
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInitForRestore() {}
        virtual void failInitForRestore(int code, const std::string& message) {}
        virtual void successRestore() {}
        virtual void failRestore(int code, const std::string& message) {}
        virtual void successInquireProducts() {}
        virtual void failInquireProducts(int code, const std::string& message) {}
        virtual void successPurchase() {}
        virtual void failPurchase(int code, const std::string& message) {
        }                                 // -2: the player has changed his mind
        virtual void cancelPurchase() {}  // of an entry that isn't sold
    };
    using ProductType = Quorvane::PurchaseModel::ProductType;

    static PurchaseKeeper* create(bool);
    void setDelegate(Delegate* screen) { delegate = screen; }

    void initForRestore();
    static bool shouldRestore();
    // All of it, one after another. Then one report: the first failure, if there was one.
    void restore();

    void inquireProducts(ProductType type);
    // Those of the kind that the player may buy, in the server's order. Screens may sort and thin them out.
    Quorvane::PurchaseModel::List& getProducts() { return products; }
    int getRemainDay() const { return remainDay; }  // of the pack that gives something each day

    void purchase(Quorvane::PurchaseModel* product);

    // Without a screen, if the player's local data say that something is unfinished. Calls when goods have
    // come.
    static void finishOldPurchases(std::function<void()> arrived);

    // The goods for it are there: for the statistics, and for offers with a limit.
    static void onPurchased(Quorvane::PurchaseModel* product);
    static void sendTracking(Quorvane::PurchaseModel* product);
    static bool needAgeVerification();  // nobody calls it yet

private:
    using Ids = std::vector<std::string>;
    using Report = void (Delegate::*)();
    using Refusal = void (Delegate::*)(int code, const std::string& message);

    std::function<void()> hear(Report report);
    std::function<void(int, const std::string&)> hear(Refusal refusal);
    void takeProducts();
    void pay(const RefPtr<Quorvane::PurchaseModel>& product);
    void takePurchase(const RefPtr<Quorvane::PurchaseModel>& bought);

    Quorvane::DelegatePtr<Delegate> delegate;
    Quorvane::PurchaseModel::List products;
    ProductType type = ProductType::Currency;
    int remainDay = 0;
};

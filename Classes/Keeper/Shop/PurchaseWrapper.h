#pragma once

#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Quorvane::Internal {

// A pack that gives something each day: what the player gets today, and tomorrow.
struct PayloginData {
    std::string productId, todayImage, tomorrowImage;
    int remainingDays = 0, todayGiftValue = 0, tomorrowGiftValue = 0;
};

// The way of money into the game, for `PurchaseKeeper` alone. Main thread. Each question ends in one of its
// functions, or in none when the server's answer has led back to the title. They wait for one another.
class IPurchaseWrapper {
public:
    using Done = std::function<void()>;
    using Failed = std::function<void(int code, const std::string& message)>;  // with words for the player
    using ProductType = PurchaseModel::ProductType;

    virtual ~IPurchaseWrapper() = default;

    // What is sold: the packs for each day, or all the others. With the store's prices.
    virtual void prepareProducts(ProductType type, Done done, Failed failed) = 0;
    virtual const PurchaseModel::List& getProducts() const = 0;
    virtual PurchaseModel* getProduct(const std::string& id) const = 0;
    virtual const PayloginData* getPaylogin() const = 0;  // the first; null without any

    // May the player buy it?
    virtual void confirmProduct(const std::string& id, const std::string& ageCategory,
                                const std::string& currency, int price, Done done, Failed failed) = 0;
    // Done is it only when the player has what he has paid for.
    virtual void purchase(PurchaseModel* product, Done done, Failed failed, Done cancelled) = 0;

    // What was paid, but never arrived.
    virtual void requestIncompletePurchases(Done done, Failed failed) = 0;
    virtual std::vector<std::string> getIncompletePurchases() const = 0;
    virtual void restorePurchase(const std::string& id, Done done, Failed failed) = 0;
};

// The game's server knows the products, the platform's store takes the money and gives a receipt, the server
// gives the goods for it. Whatever breaks in between: the store offers the receipt again until the game has
// finished the purchase, and the server takes each one once. A record of what is being bought stands in the
// player's local data meanwhile.
class PurchaseWrapper : public KeeperBase, public IPurchaseWrapper {
public:
    using Done = IPurchaseWrapper::Done;
    using Failed = IPurchaseWrapper::Failed;

    static IPurchaseWrapper* getInstance();
    static void setInstance(IPurchaseWrapper* wrapper);  // the caller keeps it alive; null: the real one
    // At the title: no screen is left that has asked for anything. What was paid comes all the same.
    static void forgetWaiting();

    // A product as answers describe it. Any thread.
    static PurchaseModel* toPurchaseModel(const Fields& record);

    void prepareProducts(ProductType type, Done done, Failed failed) override;
    const PurchaseModel::List& getProducts() const override { return products; }
    PurchaseModel* getProduct(const std::string& id) const override;
    const PayloginData* getPaylogin() const override { return paylogins.empty() ? nullptr : &paylogins[0]; }
    void confirmProduct(const std::string& id, const std::string& ageCategory, const std::string& currency,
                        int price, Done done, Failed failed) override;
    void purchase(PurchaseModel* product, Done done, Failed failed, Done cancelled) override;
    void requestIncompletePurchases(Done done, Failed failed) override;
    std::vector<std::string> getIncompletePurchases() const override { return incomplete; }
    void restorePurchase(const std::string& id, Done done, Failed failed) override;

    // ---- What the store tells, on the main thread ----
    struct StoreDetails {
        std::string id, name, description, displayPrice, currency;
        float price = 0;
    };
    void successRequestProducts(const std::vector<StoreDetails>& details);
    void successRequestIncompletePurchases(const std::vector<std::string>& ids);
    void verifyReceipt(const std::string& productId, const std::string& signature,
                       const std::string& purchaseData);
    void verifyReceipt(const std::string& userId, const std::string& receiptId);  // Amazon's names no product
    void successCallback();
    void failCallback(int code);
    void cancelCallback();

    // Whether something may be unfinished: the player's local data have a record.
    static bool hasRecords();

private:
    // From the store all but the first.
    enum class Awaited { Server, Products, Unfinished, Receipt };
    struct Operation {
        std::function<void()> start;
        Done done;
        Failed failed;
        Done cancelled;
        std::string productId;                                                   // whose receipt it waits for
        std::function<void(const std::vector<std::string>& unfinished)> listed;  // if it asks for that first
        Awaited awaited = Awaited::Server;
        bool isPayment() const { return awaited == Awaited::Receipt && cancelled; }
    };
    using Current = std::shared_ptr<Operation>;

    void add(Operation operation);
    void startNext();
    void succeed(Current operation);
    void fail(Current operation, int code, const std::string& message);
    void turnToStore(Awaited answer);
    Current awaiting(Awaited answer) const;
    void pay(const PurchaseModel& product);
    void readProducts(const Fields& answer, ProductType type);
    void readPaylogins(const Fields& answer);
    void supply(const std::string& path, engine::ValueMap receipt, const std::string& productId);
    void supplied(const Fields& answer, const std::string& productId);
    void finish(const std::string& receiptId, const std::string& productId);

    PurchaseModel::List products;
    std::vector<PayloginData> paylogins;
    std::vector<std::string> incomplete;
    Current running;
    std::deque<Current> waiting;
    int overdue = 0;         // questions that the store may still answer, though nobody waits any more
    bool wasSilent = false;  // to a question of those that follow each other now
};

}  // namespace Quorvane::Internal

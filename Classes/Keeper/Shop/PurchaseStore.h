#pragma once

#include <string>
#include <vector>

namespace Quorvane::Internal {

class PurchaseWrapper;

// Asks the platform's store, which is Java's. It answers the one who has asked last, on the main thread, in a
// later frame; where the device has no store, with the failure -1.
class PurchaseStore {
public:
    static void requestProducts(PurchaseWrapper* asking, const std::vector<std::string>& ids);
    static void purchaseProduct(PurchaseWrapper* asking, const std::string& id);
    static void requestIncompletePurchases(PurchaseWrapper* asking);
    static void restorePurchase(PurchaseWrapper* asking, const std::string& id);
    // The goods are there. Empty: whatever it has handed over last is of no more use.
    static void notifyFulfillment(const std::string& receiptId);
};

}  // namespace Quorvane::Internal

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

// A product that is bought with real money.
class PurchaseModel : public ModelBase {
public:
    std::string getId() const { return id; }
    void setId(const std::string& value) { id = value; }
    std::string getName() const { return name; }
    void setName(const std::string& value) { name = value; }
    // As the platform's store says.
    float getPriceInStore() const { return priceInStore; }
    void setPriceInStore(float value) { priceInStore = value; }
    std::string getCurrency() const { return currency; }
    void setCurrency(const std::string& value) { currency = value; }
    std::string getOrderId() const { return orderId; }
    void setOrderId(const std::string& value) { orderId = value; }

private:
    std::string id, name, currency, orderId;
    float priceInStore = 0;
};

}  // namespace Quorvane

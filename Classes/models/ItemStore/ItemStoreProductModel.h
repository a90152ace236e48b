#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// Something that an exchange store gives for a currency.
class ItemStoreProductModel : public Quorvane::ModelBase {
public:
    static ItemStoreProductModel* create();

    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    // What one exchange gives.
    engine::Vector<GiftItemModel*>& getItems() { return items; }
    // The highest is shown first.
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }
    int getCurrencyId() const { return currencyId; }  // the item that it costs, where it costs items
    void setCurrencyId(int value) { currencyId = value; }
    int getCurrencyValue() const { return currencyValue; }
    void setCurrencyValue(int price) { currencyValue = price; }

private:
    std::string name;
    engine::Vector<GiftItemModel*> items;
    int priority = 0;
    int currencyId = 0, currencyValue = 0;
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

class GiftItemModel;

// Something that an exchange store gives for a currency.
class ItemStoreProductModel : public Quorvane::ModelBase {
public:
    enum class ProductType { Unit, Polygon, Bit, Link, Item, Other };
    // Numbered otherwise than the stores' types.
    enum class Currency { Ghosts, RaidChips, Polygons, Bits, TotalWarChips, Items };
    enum class LimitType { None, Once, Day, Week, Month, Term };

    ItemStoreProductModel();
    ~ItemStoreProductModel() override;
    static ItemStoreProductModel* create();
    static ProductType toProductType(const std::string& text);
    static Currency toCurrency(const std::string& text);
    static LimitType toLimitType(const std::string& text);

    // What one exchange gives: the list itself.
    engine::Vector<GiftItemModel*>& getItems() { return items; }
    const engine::Vector<GiftItemModel*>& getItems() const { return items; }
    bool isSet() const { return productType == ProductType::Other; }  // of several things
    bool isSoldOut() const { return limitType != LimitType::None && availableTimes <= 0; }
    ItemStoreProductModel* addExchangeQuantity(int count) {
        exchangeQuantity += count;
        return this;
    }

    int getStoreProductId() const { return storeProductId; }
    void setStoreProductId(int value) { storeProductId = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    ProductType getProductType() const { return productType; }
    void setProductType(ProductType value) { productType = value; }
    Currency getCurrency() const { return currency; }
    void setCurrency(Currency value) { currency = value; }
    int getCurrencyId() const { return currencyId; }  // the item that it costs, where it costs items
    void setCurrencyId(int value) { currencyId = value; }
    int getCurrencyValue() const { return currencyValue; }  // the price
    void setCurrencyValue(int value) { currencyValue = value; }
    int getPriority() const { return priority; }  // the highest is shown first
    void setPriority(int value) { priority = value; }
    bool isNew() const { return newProduct; }
    void setNew(bool value) { newProduct = value; }
    const Quorvane::DateTime& getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    const std::string& getBannerFile() const { return bannerFile; }
    void setBannerFile(const std::string& text) { bannerFile = text; }
    const std::string& getIconFile() const { return iconFile; }
    void setIconFile(const std::string& text) { iconFile = text; }
    LimitType getLimitType() const { return limitType; }
    void setLimitType(LimitType value) { limitType = value; }
    int getLimitTimes() const { return limitTimes; }  // exchanges in each such period
    void setLimitTimes(int value) { limitTimes = value; }
    int getAvailableTimes() const { return availableTimes; }  // what is left of them
    void setAvailableTimes(int value) { availableTimes = value; }
    const Quorvane::DateTime& getLimitDate() const { return limitDate; }  // when the period ends
    void setLimitDate(const Quorvane::DateTime& date) { limitDate = date; }
    int getExchangeQuantity() const { return exchangeQuantity; }  // how many the player has chosen
    void setExchangeQuantity(int value) { exchangeQuantity = value; }

private:
    int storeProductId = 0;
    std::string name;
    ProductType productType = ProductType::Unit;
    Currency currency = Currency::Ghosts;
    int currencyId = 0;
    int currencyValue = 0;
    int priority = 0;
    bool newProduct = false;
    Quorvane::DateTime start = Quorvane::DateTime::min();
    Quorvane::DateTime end = Quorvane::DateTime::max();
    std::string bannerFile;
    std::string iconFile;
    LimitType limitType = LimitType::None;
    int limitTimes = 0;
    int availableTimes = 0;
    Quorvane::DateTime limitDate = Quorvane::DateTime::max();
    int exchangeQuantity = 0;
    engine::Vector<GiftItemModel*> items;
};

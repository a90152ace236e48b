#pragma once

#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "libs/Quorvane/Time/DateTime.h"

// A shop that is open for some time and trades one kind of currency.
class ItemStoreModel : public Quorvane::ModelBase {
public:
    enum class Type { Ghosts, RaidChips, Polygons, Bits, Items, TotalWarChips };

    static ItemStoreModel* create();

    int getId() const { return id; }
    void setId(int value) { id = value; }
    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    engine::Vector<ItemStoreProductModel*>& getProducts() { return products; }

    const Quorvane::DateTime& getEndDateTime() const { return endDateTime; }
    void setEndDateTime(const Quorvane::DateTime& date) { endDateTime = date; }
    // Whether the player is told before it closes.
    bool isRemindStore() const { return remindStore; }
    void setRemindStore(bool value) { remindStore = value; }
    // Whether the player could afford something when the list arrived.
    bool canExchangeAtLogin() const { return exchangeAtLogin; }
    void setExchangeAtLogin(bool value) { exchangeAtLogin = value; }

private:
    int id = -1;
    Type type = Type::Ghosts;
    engine::Vector<ItemStoreProductModel*> products;
    Quorvane::DateTime endDateTime = Quorvane::DateTime::now(true);
    bool remindStore = false, exchangeAtLogin = false;
};

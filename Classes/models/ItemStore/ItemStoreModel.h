#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"

// A shop that is open for some time and trades one kind of currency.
class ItemStoreModel : public Quorvane::ModelBase {
public:
    static ItemStoreModel* create();

    const Quorvane::DateTime& getEndDateTime() const { return endDateTime; }
    void setEndDateTime(const Quorvane::DateTime& date) { endDateTime = date; }
    // Whether the player is told before it closes.
    bool isRemindStore() const { return remindStore; }
    void setRemindStore(bool value) { remindStore = value; }
    // Whether the player could afford something when the list arrived.
    bool canExchangeAtLogin() const { return exchangeAtLogin; }
    void setExchangeAtLogin(bool value) { exchangeAtLogin = value; }

private:
    Quorvane::DateTime endDateTime = Quorvane::DateTime::now(true);
    bool remindStore = false, exchangeAtLogin = false;
};

#pragma once

#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <optional>
#include <string>
#include <vector>

// A shop that is open for some time and trades one kind of currency.
class ItemStoreModel : public Quorvane::ModelBase {
public:
    enum class Type { Ghosts, RaidChips, Polygons, Bits, Items, TotalWarChips };

    static ItemStoreModel* create();
    static Type toType(const std::string& text);

    // The list itself.
    engine::Vector<ItemStoreProductModel*>& getProducts() { return products; }
    const engine::Vector<ItemStoreProductModel*>& getProducts() const { return products; }
    // Items that pay here and that some team brings home in greater numbers now. Read once.
    std::vector<int> getFormationBonusItems();

    // Under which the device remembers that the player has seen a product; new ones for each new start.
    std::string getNotificationId(const ItemStoreProductModel& product) const;
    std::vector<std::string> getNotificationIds() const;  // of all products

    int getId() const { return id; }
    void setId(int value) { id = value; }
    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getIcon() const { return icon; }  // pictures
    void setIcon(const std::string& text) { icon = text; }
    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& text) { banner = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const Quorvane::DateTime& getStartDateTime() const { return startDateTime; }
    void setStartDateTime(const Quorvane::DateTime& date) { startDateTime = date; }
    const Quorvane::DateTime& getEndDateTime() const { return endDateTime; }
    void setEndDateTime(const Quorvane::DateTime& date) { endDateTime = date; }
    // Lists leave it out while the player has nothing of what its products cost.
    bool getHideInvalidStore() const { return hideInvalidStore; }
    void setHideInvalidStore(bool value) { hideInvalidStore = value; }
    bool isRemindStore() const { return remindStore; }  // The player is told before it closes.
    void setRemindStore(bool value) { remindStore = value; }
    // The player could afford something when the list arrived.
    bool canExchangeAtLogin() const { return exchangeAtLogin; }
    void setExchangeAtLogin(bool value) { exchangeAtLogin = value; }

private:
    int id = -1;
    Type type = Type::Ghosts;
    std::string name;
    std::string icon;
    std::string banner;
    std::string description;
    Quorvane::DateTime startDateTime = Quorvane::DateTime::now(true);
    Quorvane::DateTime endDateTime = Quorvane::DateTime::now(true);
    bool hideInvalidStore = false;
    bool remindStore = false;
    bool exchangeAtLogin = false;
    engine::Vector<ItemStoreProductModel*> products;
    std::optional<std::vector<int>> formationBonusItems;
};

/*
 * Answers questions about a store from its products: which of the items used as currency give a
 * formation bonus now, and which ids its notifications have. The bonus lookup asks the database
 * once per object and keeps the answer, while the notification ids are built anew at each call.
 */
#include "Classes/models/ItemStore/ItemStoreModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <set>

namespace {

using Type = ItemStoreModel::Type;

constexpr Word<Type> kTypes[] = {
    {"ghosts", Type::Ghosts}, {"raid_chips", Type::RaidChips}, {"polygons", Type::Polygons},
    {"bits", Type::Bits},     {"items", Type::Items},          {"total_war_chips", Type::TotalWarChips},
};

}  // namespace

ItemStoreModel* ItemStoreModel::create() {
    auto* model = new ItemStoreModel;
    model->autorelease();
    return model;
}

ItemStoreModel::Type ItemStoreModel::toType(const std::string& text) {
    // A text that the table lacks counts as Ghosts.
    return valueOfWord(kTypes, text, Type::Ghosts);
}

// The products must be complete before the first call, since later ones do not change the kept
// list.
std::vector<int> ItemStoreModel::getFormationBonusItems() {
    if (formationBonusItems) return *formationBonusItems;
    // Set before the query, so that an empty result is remembered too.
    formationBonusItems.emplace();
    const std::string now = Quorvane::DateTime::now(true).toString();
    ValueVector values = {now, now};
    std::string places;
    std::set<int> ids;
    for (const ItemStoreProductModel* product : products) {
        // The currency is tested first, so ids of other currencies do not enter the set. Prices in
        // items 7, 7 and 9 give "?, ?" and the values now, now, 7, 9.
        if (product->getCurrency() != ItemStoreProductModel::Currency::Items ||
            !ids.insert(product->getCurrencyId()).second)
            continue;
        places += places.empty() ? "?" : ", ?";
        values.emplace_back(product->getCurrencyId());
    }
    // Without ids the query would end in an empty IN ().
    if (ids.empty()) return {};
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT bonus_value FROM mst.unit_formation_bonuses WHERE bonus_type = 'item' "
             "AND start_date <= ? AND end_date >= ? AND bonus_value IN (" +
                 places + ")",
             values))
        formationBonusItems->push_back(RowReader(row).number());
    return *formationBonusItems;
}

std::string ItemStoreModel::getNotificationId(const ItemStoreProductModel& product) const {
    // Store 3 and product 12 give "3_12" followed directly by the start, so a new start makes a
    // new id.
    return std::to_string(id) + "_" + std::to_string(product.getStoreProductId()) + startDateTime.toString();
}

std::vector<std::string> ItemStoreModel::getNotificationIds() const {
    std::vector<std::string> ids;
    for (const ItemStoreProductModel* product : products) ids.push_back(getNotificationId(*product));
    return ids;
}

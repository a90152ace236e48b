/*
 * Reads items from the master data, together with their texts and the weapon for which they are
 * traded. The lookups by id, code and ability share select, which builds the query, binds the
 * values and fills one object per row. Ability types are stored as words, and one table translates
 * them in both directions. The count is not part of the master data and stays 0 until someone sets
 * it.
 */
#include "Classes/models/Item/ItemModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Unit/EggColor.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"

using Quorvane::DateTime;

namespace {

using Ability = ItemModel::AbilityType;

// None has no word here; toAbilityType gives it as the fallback for texts that the table lacks.
constexpr Word<Ability> kAbilities[] = {
    {"accessor_enhance", Ability::AccessorEnhance},
    {"accessor_unlock", Ability::AccessorUnlock},
    {"heal_energy", Ability::HealEnergy},
    {"gold_comet", Ability::GoldComet},
    {"silver_comet", Ability::SilverComet},
    {"bronze_comet", Ability::BronzeComet},
    {"totalwar_gold_comet", Ability::TotalwarGoldComet},
    {"totalwar_silver_comet", Ability::TotalwarSilverComet},
    {"totalwar_bronze_comet", Ability::TotalwarBronzeComet},
};

}  // namespace

ItemModel* ItemModel::create() {
    auto* model = new ItemModel;
    model->autorelease();
    return model;
}

ItemModel* ItemModel::createFromId(int id, bool isExpiredAllowed) {
    auto found = select("item_id", id, isExpiredAllowed);
    // The RefPtr takes its own reference to the first item before the list goes away at the end of
    // the method.
    return found.empty() ? nullptr : engine::pooled(RefPtr<ItemModel>(found.front()));
}

ItemModel* ItemModel::createFromCode(const std::string& code, bool isExpiredAllowed) {
    auto found = select("item_code", code, isExpiredAllowed);
    return found.empty() ? nullptr : engine::pooled(RefPtr<ItemModel>(found.front()));
}

engine::Vector<ItemModel*> ItemModel::getItemsOf(AbilityType type) {
    auto found = select("ability_type", fromAbilityType(type), false);
    // Overwrites the rarity that select has read, so getEggColor gives ItemWhite for all of these.
    for (ItemModel* item : found) item->rarity = 1;  // these lists know no rarities
    return found;
}

// The column name is pasted into the SQL and must be a fixed name of mst.items; the key is bound
// as ?2.
engine::Vector<ItemModel*> ItemModel::select(const char* column, const Value& key, bool isExpiredAllowed) {
    // The LEFT JOINs keep items that have no translation or no weapon: the missing parts become ""
    // or -1. An item with two rows in accessor_grant_items comes back twice, once for each.
    std::string sql =
        "SELECT a.item_id, a.item_code, a.start_date, a.end_date, a.rarity, coalesce(b.item_name, ''), "
        "coalesce(b.image_filename, ''), coalesce(b.description, ''), coalesce(a.ability_count, ''), "
        "coalesce(a.ability_type, ''), coalesce(c.accessor_id, -1), coalesce(d.display_priority, -1), "
        "coalesce(e.name, '') FROM mst.items a "
        "LEFT JOIN mst.items_i18n b ON a.item_id = b.item_id AND b.language = ?1 "
        "LEFT JOIN mst.accessor_grant_items c ON a.item_id = c.item_id "
        "LEFT JOIN mst.accessor_grant_item_categories d ON c.grant_item_category_id = "
        "d.grant_item_category_id "
        "LEFT JOIN mst.accessor_grant_item_categories_i18n e ON c.grant_item_category_id = "
        "e.grant_item_category_id AND e.language = ?1 WHERE a." +
        std::string(column) + " = ?2";
    ValueVector values = {engine::SettingsStore::getString("CurrentLanguage", "en"), key};
    // The condition and its value are added together, so that ?3 exists exactly when a time is
    // bound. Both ends of the period count as within it.
    if (!isExpiredAllowed) {
        sql += " AND a.start_date <= ?3 AND a.end_date >= ?3";
        values.push_back(DateTime::now(true).toString());
    }
    engine::Vector<ItemModel*> items;
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(sql, values)) {
        ItemModel* item = create();
        RowReader reader(row);
        item->id = reader.number();
        item->code = reader.text();
        item->start = DateTime::fromString(reader.text());
        item->end = DateTime::fromString(reader.text());
        item->rarity = reader.number();
        item->name = reader.text();
        item->imageFilename = reader.text();
        item->description = reader.text();
        item->abilityCount = reader.number();
        item->abilityType = toAbilityType(reader.text());
        item->grantWeaponId = reader.number();
        int priority = reader.number();
        // -1 stands for no category. The field then keeps the largest int, which puts the item
        // behind those with a real priority when sorted upwards.
        if (priority >= 0) item->grantWeaponCategoryPriority = priority;
        item->grantWeaponCategoryName = reader.text();
        items.pushBack(item);
    }
    return items;
}

ItemModel::AbilityType ItemModel::toAbilityType(const std::string& text) {
    return valueOfWord(kAbilities, text, AbilityType::None);
}

std::string ItemModel::fromAbilityType(AbilityType type) {
    return wordOf(kAbilities, type);
}

EggColor ItemModel::getEggColor() const {
    static constexpr EggColor kEggs[] = {EggColor::ItemWhite, EggColor::ItemBronze, EggColor::ItemSilver,
                                         EggColor::ItemGold};
    // Rarity 1 takes index 0, ItemWhite, and 4 takes index 3, ItemGold. All else, 5 as well as -1,
    // gives ItemRainbow; the range test comes first because the index would otherwise leave the
    // array.
    return rarity >= 1 && rarity <= 4 ? kEggs[rarity - 1] : EggColor::ItemRainbow;
}

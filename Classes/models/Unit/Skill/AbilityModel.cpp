/*
 * Loads an ability's master row into an AbilityModel and lists the category texts in use.
 * create(id) hands out an autoreleased object only when selectValues finds a row; otherwise the
 * answer is null. Both queries want a valid_flg of 3 or more and texts in the device's language.
 * The unlock type and value are not among the columns read, so they stay None and 0 until a setter
 * changes them.
 */
#include "Classes/models/Unit/Skill/AbilityModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;
using Quorvane::Internal::DeviceWrapper;

AbilityModel* AbilityModel::create() {
    auto* model = new AbilityModel;
    model->autorelease();
    return model;
}

AbilityModel* AbilityModel::create(int abilityId) {
    AbilityModel* ability = create();
    return ability->selectValues(abilityId) ? ability : nullptr;
}

bool AbilityModel::selectValues(int abilityId) {
    const std::string language = DeviceWrapper::getLanguage();
    // The LEFT JOINs keep an ability that has no text in this language; coalesce then turns the
    // nulls into empty strings. The language is bound twice, once for each text table, and the id
    // last, as the question marks stand.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.ability_param, coalesce(b.name, ''), coalesce(b.comment, ''), coalesce(b.category, ''), "
        "coalesce(b.category2, ''), coalesce(b.category3, ''), coalesce(b.category4, ''), "
        "coalesce(b.category5, ''), coalesce(b.detail, ''), a.ability_category_id, coalesce(c.name, ''), "
        "a.potential_bug FROM mst.abilities a "
        "LEFT JOIN mst.abilities_i18n b ON a.ability_id = b.ability_id AND b.language = ? "
        "LEFT JOIN mst.ability_categories_i18n c "
        "ON a.ability_category_id = c.ability_category_id AND c.language = ? "
        "WHERE a.ability_id = ? AND a.valid_flg >= 3",
        {language, language, abilityId});
    if (rows.empty()) return false;
    // The columns are taken one after the other, so the reads below must follow the order of the
    // SELECT list.
    RowReader in(rows.front());
    data.id = abilityId;
    data.parameter = in.text();
    data.name = in.text();
    data.description = in.text();
    for (int i = 0; i < 5; ++i) {
        const std::string& category = in.text();
        // Empty columns are left out and the set merges equal ones: "a", "", "a", "b", "" leaves
        // "a" and "b".
        if (!category.empty()) data.categories.insert(category);
    }
    data.detail = in.text();
    data.abilityCategoryId = in.number();
    data.categoryName = in.text();
    potentialBug = in.number();
    return true;
}

std::vector<std::string> AbilityModel::getCategories() {
    std::string all;
    // Stacks the five category columns into one, so that DISTINCT and ORDER BY work across all of
    // them.
    for (const char* column : {"category", "category2", "category3", "category4", "category5"}) {
        if (!all.empty()) all += " UNION ";
        all += std::string("SELECT ability_id, language, coalesce(") + column +
               ", '') AS category FROM mst.abilities_i18n";
    }
    std::vector<std::string> categories;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT t.category FROM mst.abilities a JOIN (" + all +
                 ") t ON a.ability_id = t.ability_id "
                 "WHERE a.valid_flg >= 3 AND t.language = ? AND t.category <> '' ORDER BY t.category",
             {DeviceWrapper::getLanguage()})) {
        categories.push_back(row[0]);
    }
    return categories;
}

// Any text but "level" and "bug" gives None. PotentialPoints never comes from here.
AbilityModel::UnlockType AbilityModel::toUnlockType(const std::string& text) {
    if (text == "level") return UnlockType::Level;
    return text == "bug" ? UnlockType::Bug : UnlockType::None;
}

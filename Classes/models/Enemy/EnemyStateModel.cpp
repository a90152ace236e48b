/*
 * Fetches enemy forms from the master data, a row for each character and level, and builds models
 * from them. `selectRows` puts the caller's conditions into one fixed query, and `createFromRow`
 * reads its 17 columns by position, so both have to change together. The skills are a separate
 * query, made when the caller asks for them.
 */
#include "Classes/models/Enemy/EnemyStateModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

EnemyStateModel* EnemyStateModel::create() {
    auto* model = new EnemyStateModel;
    model->autorelease();
    return model;
}

EnemyStateModel* EnemyStateModel::create(int characterId, int level) {
    const auto rows =
        selectRows(SQLiteManager::getInstance(), "c.character_id = ? AND l.level = ?", {characterId, level});
    return rows.empty() ? nullptr : createFromRow(rows.front(), false);
}

// The conditions go into the text in brackets, so that an OR among them stays one term beside the
// `valid_flg` test; `values` needs one entry for each `?` in them, in order. A missing translation
// gives '', but a character without an enemy or level row gives nothing.
std::vector<EnemyStateModel::Row> EnemyStateModel::selectRows(SQLiteManager* db,
                                                              const std::string& conditions,
                                                              const engine::ValueVector& values) {
    constexpr int kValid = 3;  // the least "valid_flg" of a row that counts
    // Placeholders are filled in the order of the text: four languages for the name, the type and
    // two tribes, then the flag, the category and last the caller's values.
    engine::ValueVector all(4, engine::Value(Quorvane::Internal::DeviceWrapper::getLanguage()));
    all.emplace_back(kValid);
    // A NULL category is let in by its own test, since `NULL <> 'unit_only'` isn't true in SQL.
    all.emplace_back("unit_only");
    all.insert(all.end(), values.begin(), values.end());
    return db->getValuesForKeys(
        "SELECT c.character_id, l.level, coalesce(u.base_character_id, c.character_id), coalesce(n.name, "
        "''), "
        "c.color, c.character_type_id, coalesce(ty.name, ''), c.character_main_tribe_id, "
        "coalesce(t1.name, ''), c.character_sub_tribe_id, coalesce(t2.name, ''), e.size, c.rare, l.hp, "
        "l.attack, l.defense, e.skill_set_id "
        "FROM mst.characters c "
        "JOIN mst.enemies e ON e.character_id = c.character_id "
        "JOIN mst.enemy_levels l ON l.character_id = c.character_id "
        "LEFT JOIN mst.units u ON u.character_id = c.character_id "
        "LEFT JOIN mst.characters_i18n n ON n.character_id = c.character_id AND n.language = ? "
        "LEFT JOIN mst.character_type_i18n ty "
        "ON ty.character_type_id = c.character_type_id AND ty.language = ? "
        "LEFT JOIN mst.character_tribe_i18n t1 "
        "ON t1.character_tribe_id = c.character_main_tribe_id AND t1.language = ? "
        "LEFT JOIN mst.character_tribe_i18n t2 "
        "ON t2.character_tribe_id = c.character_sub_tribe_id AND t2.language = ? "
        "WHERE c.valid_flg >= ? AND (c.category IS NULL OR c.category <> ?)" +
            (conditions.empty() ? "" : " AND (" + conditions + ")") + " ORDER BY c.character_id, l.level",
        all);
}

EnemyStateModel* EnemyStateModel::createFromRow(const Row& row, bool withSkills) {
    EnemyStateModel* form = create();
    RowReader in(row);
    form->id = in.number();
    form->level = in.number();
    form->baseCharacterId = in.number();
    form->name = in.text();
    form->color = UnitModel::toColor(in.text());
    form->type = in.text();
    form->typeName = in.text();
    form->tribe = in.text();
    form->tribeName = in.text();
    form->subTribe = in.text();
    form->subTribeName = in.text();
    form->setSize(in.number());
    form->rarity = in.number();
    form->hp = in.bigNumber();
    form->attack = in.number();
    form->defense = in.number();
    // The skill set is the last column, so leaving it unread shifts nothing.
    if (withSkills) form->skills = EnemySkillModel::getSkills(in.bigNumber());
    return form;
}

// Brings the value to one of four sizes: 16 gives 15, 17 gives 20, 25 gives 30 and 45 gives 60.
// Zero or less gives 15.
void EnemyStateModel::setSize(int value) {
    size = value <= 16 ? 15 : value <= 24 ? 20 : value <= 44 ? 30 : 60;
}

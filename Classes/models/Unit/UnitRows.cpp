// How units stand in the tables: the player's folder and stacks in the cache, the rest in the master data.
#include "Classes/models/Unit/UnitRows.h"

#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Value;
using engine::ValueVector;
using Quorvane::SQLiteManager;
using Rows = UnitModel::Rows;

namespace {

constexpr int kValid = 3;  // the least "valid_flg" of a row that counts
// Bound in `unitQuery` to leave this category out of each of the three sources.
constexpr const char* kEnemyOnly = "enemy_only";

// What a unit of its own has beside the master data. Stacks and the master data have a fresh unit's.
#define FRESH_UNIT                                                                            \
    "0 AS experience, 1 AS skill_level, 0 AS hp_plus, 0 AS attack_plus, 0 AS defense_plus, "  \
    "0 AS heal_plus, 99 AS plus_limit, 1 AS bug, 0 AS potential_points, 0 AS potential_bug, " \
    "0 AS favorite_flg, 0 AS auto_enhance_flg"

// The level is joined firmly, so a folder unit shows up only if the master data has figures for
// its character at that level. This text and the next two end in a space because `unitQuery` puts
// its JOIN right behind them.
constexpr const char* kOwned =
    "(SELECT 1 AS quantity, * FROM usr.folders) own "
    "JOIN mst.unit_levels l ON l.character_id = own.character_id AND l.level = own.level ";
// A stack has no folder number, hence -1, and counts as level 1. The left join keeps it in the
// result even if the master data has no figures for that level.
constexpr const char* kStacked =
    "(SELECT -1 AS folder_unit_no, character_id, quantity, 1 AS level, " FRESH_UNIT
    " FROM usr.material_counter) own "
    "LEFT JOIN mst.unit_levels l ON l.character_id = own.character_id AND l.level = own.level ";
// The join names no level, so a character gives one row for each level it has: three levels make
// three rows. As `own.level` is NULL here, conditions on the level must use `l.level`.
constexpr const char* kMasters =
    "(SELECT -1 AS folder_unit_no, character_id, 0 AS quantity, NULL AS level, " FRESH_UNIT
    " FROM mst.characters) own "
    "JOIN mst.unit_levels l ON l.character_id = own.character_id ";

#undef FRESH_UNIT

// A column of a unit's row: what it is in the query, the record's key for it, and how its text is stored
// there.
struct Column {
    // Each kind stands for one conversion in `copyValues`, and so fixes the type under which the
    // value is stored. Code that reads the key has to ask for that type, as `getSkill` does with
    // `long long` for "skillId".
    enum Kind { Int, Long, Real, Text, Color, BugUp, Limitbreak, IsOne, IsPositive, IsNotNegative };

    const char* sql;
    std::string_view key;
    Kind kind;
};

// The order here makes both the SELECT list and the order in which `copyValues` reads a row, so a
// new column needs just one entry. An entry may use the aliases that the sources and `unitQuery`
// define.
constexpr Column kColumns[] = {
    {"own.folder_unit_no", "seq", Column::Int},
    {"own.character_id", "unitId", Column::Int},
    {"own.quantity", "count", Column::Int},
    {"coalesce(n.name, '')", "name", Column::Text},
    {"coalesce(n.flavor_text, '')", "flavorText", Column::Text},
    {"c.category", "category", Column::Text},
    {"c.color", "color", Column::Color},
    {"c.character_type_id", "type", Column::Text},
    {"coalesce(ty.name, '')", "typeName", Column::Text},
    {"c.character_main_tribe_id", "tribe", Column::Text},
    {"coalesce(t1.name, '')", "tribeName", Column::Text},
    {"c.character_sub_tribe_id", "subTribe", Column::Text},
    {"coalesce(t2.name, '')", "subTribeName", Column::Text},
    {"c.rare", "rarity", Column::Int},
    {"coalesce(r.max_rarity, -1)", "maxRarity", Column::Int},
    {"u.cost", "cost", Column::Int},
    {"u.sell_ghosts", "ghosts", Column::Int},
    {"coalesce(own.level, l.level)", "level", Column::Int},
    {"u.max_level", "levelMax", Column::Int},
    {"l.hp", "hp", Column::Long},
    {"l.attack", "attack", Column::Long},
    {"l.defense", "defense", Column::Long},
    {"l.heal", "heal", Column::Long},
    {"own.hp_plus", "hpPlusCount", Column::Int},
    {"own.attack_plus", "attackPlusCount", Column::Int},
    {"own.defense_plus", "defensePlusCount", Column::Int},
    {"own.heal_plus", "healPlusCount", Column::Int},
    {"own.plus_limit", "plusLimit", Column::Int},
    {"own.bug", "bug", Column::Int},
    {"u.max_bug", "bugMax", Column::Int},
    {"bm.character_id", "hasBugMaxed", Column::IsPositive},
    {"l.sell_price", "price", Column::Int},
    {"own.experience", "experience", Column::Int},
    {"l.need_exp", "needExperience", Column::Int},
    {"l.material_exp", "gainExperience", Column::Int},
    {"u.unit_skill_id", "skillId", Column::Long},
    {"own.skill_level", "skillLevel", Column::Int},
    {"u.crash_skill_id", "crashSkillId", Column::Int},
    {"u.unit_potential_group_id", "potentialGroupId", Column::Int},
    {"coalesce(h.comment, '')", "habitatText", Column::Text},
    {"d.character_id", "captured", Column::IsPositive},
    {"own.favorite_flg", "favorite", Column::IsOne},
    {"own.auto_enhance_flg", "autoEnhance", Column::IsOne},
    {"u.base_character_id", "baseUnitId", Column::Int},
    {"u.bug_up_type", "bugUpType", Column::BugUp},
    {"coalesce(lb.target_status, '')", "limitbreakTarget", Column::Limitbreak},
    {"lb.value", "limitbreakValue", Column::Int},
    {"u.drop_label", "dropLabel", Column::Text},
    {"eb.success_percent", "bugupProbability", Column::Real},
    {"u.is_ex_awake", "isExAwake", Column::IsOne},
    {"own.potential_points", "potentialPoint", Column::Int},
    {"own.potential_bug", "potentialBug", Column::Int},
    {"pc.potential_points", "gainPotentialPoint", Column::Int},
    {"coalesce(tr.unit_no, -1)", "usedTraversal", Column::IsNotNegative},
};

bool copyFirst(const Rows& rows, UnitModel* unit) {
    // Without a row the unit keeps what it had.
    if (rows.empty()) return false;
    UnitModel::copyValues(rows.front(), unit);
    return true;
}

// Deletes the row of a number, or with a negative one all of them.
bool deleteRows(SQLiteManager* db, const std::string& table, const std::string& column, int number) {
    if (number < 0) return db->deleteForKey("DELETE FROM " + table);
    return db->deleteForKey("DELETE FROM " + table + " WHERE " + column + " = ?", {number});
}

// Enters an id in a table of ids, or takes it out.
bool markId(SQLiteManager* db, const std::string& table, int id) {
    // This just enters the id; `deleteValuesInDictionary` takes ids out.
    return db->replaceValues("REPLACE INTO " + table + " (character_id) VALUES (?)", {id});
}

// The values stand in the order in which their question marks appear in the text.
struct Query {
    std::string sql;
    ValueVector values;
};

Query unitQuery(UnitSource source, const std::vector<UnitRowCondition>& filters, bool onlyFirst) {
    // Indexed by the number of the `UnitSource`, so the entries must keep the order Owned,
    // Stacked, Masters.
    static constexpr struct {
        const char *tables, *order;
    } kSources[] = {{kOwned, "own.folder_unit_no, own.character_id"},
                    {kStacked, "own.character_id, own.level"},
                    {kMasters, "own.character_id, l.level"}};
    const auto& [tables, order] = kSources[static_cast<int>(source)];
    std::string sql = "SELECT ";
    for (const Column& column : kColumns) {
        // Only the first column lies at the start of the array, so each later one gets a comma
        // before it.
        if (&column != kColumns) sql += ", ";
        sql += column.sql;
    }
    // A character missing from `mst.characters` or `mst.units` gives no row, while the left joins
    // merely leave their columns NULL. The DISTINCT on the traversal table keeps a unit that was
    // used there several times from appearing several times.
    sql += std::string(" FROM ") + tables +
           "JOIN mst.characters c ON c.character_id = own.character_id "
           "JOIN mst.units u ON u.character_id = own.character_id "
           "LEFT JOIN mst.limitbreak_materials lb ON lb.character_id = own.character_id "
           "LEFT JOIN usr.dictionary d ON d.character_id = own.character_id "
           "LEFT JOIN usr.bugmax_units bm ON bm.character_id = own.character_id "
           "LEFT JOIN mst.characters_i18n n ON n.character_id = own.character_id AND n.language = ? "
           "LEFT JOIN mst.character_type_i18n ty "
           "ON ty.character_type_id = c.character_type_id AND ty.language = ? "
           "LEFT JOIN mst.character_tribe_i18n t1 "
           "ON t1.character_tribe_id = c.character_main_tribe_id AND t1.language = ? "
           "LEFT JOIN mst.character_tribe_i18n t2 "
           "ON t2.character_tribe_id = c.character_sub_tribe_id AND t2.language = ? "
           "LEFT JOIN mst.awake_material_habitats_i18n h "
           "ON h.character_id = own.character_id AND h.language = ? "
           "LEFT JOIN mst.enhance_bug_materials eb ON eb.material_character_id = own.character_id "
           "LEFT JOIN usr.max_rarity_cache r ON r.base_character_id = u.base_character_id "
           "LEFT JOIN mst.unit_potential_to_costs pc ON pc.cost = u.cost "
           "LEFT JOIN (SELECT DISTINCT unit_no FROM usr.traversal_used_units) tr "
           "ON tr.unit_no = own.folder_unit_no "
           "WHERE c.valid_flg >= ? AND (c.category IS NULL OR c.category <> ?)";
    // One language for each of the five translated joins, whose question marks come first in the
    // text. Another such join needs this number raised, or the values after it slip to the wrong
    // places.
    ValueVector values(5, Value(Quorvane::Internal::DeviceWrapper::getLanguage()));
    values.emplace_back(kValid);
    // In SQL a NULL category compared with `<>` is not true, so the condition above lets NULL
    // through by name; else units without a category would vanish.
    values.emplace_back(kEnemyOnly);
    for (const UnitRowCondition& filter : filters) {
        // Conditions and values are added in step, after the seven fixed values. A condition must
        // therefore bring as many values as it has question marks.
        sql += std::string(" AND ") + filter.condition;
        values.insert(values.end(), filter.values.begin(), filter.values.end());
    }
    // The order decides which row LIMIT 1 keeps: for the master data, the lowest level of the
    // lowest character id that matches.
    return {sql + " ORDER BY " + order + (onlyFirst ? " LIMIT 1" : ""), values};
}

}  // namespace

Rows selectUnits(SQLiteManager* db, UnitSource source, const std::vector<UnitRowCondition>& filters,
                 bool onlyFirst) {
    const Query query = unitQuery(source, filters, onlyFirst);
    return db->getValuesForKeys(query.sql, query.values);
}

engine::Vector<UnitModel*> readUnits(UnitSource source, const std::vector<UnitRowCondition>& filters) {
    const Query query = unitQuery(source, filters, false);
    engine::Vector<UnitModel*> units;
    // Each row goes straight into a model, instead of first being gathered in `Rows` as
    // `selectUnits` does.
    const bool isWhole =
        SQLiteManager::getInstance()->readRows(query.sql, query.values, [&units](const UnitModel::Row& row) {
            UnitModel* unit = UnitModel::create();
            UnitModel::copyValues(row, unit);
            units.pushBack(unit);
        });
    // A read that broke off gives an empty list, never a part of one. For the caller this looks
    // the same as no match.
    if (!isWhole) units.clear();
    return units;
}

// ---- Reading ----

std::vector<UnitRowCondition> masterFilters(int unitId, int minLevel, int maxLevel,
                                            const std::string& excludedCategory) {
    // For example, unit 12 with both levels 5 and no category gives three conditions with the
    // values 12, 5 and 5. A 0 still filters; just negative numbers are left out.
    std::vector<UnitRowCondition> filters;
    if (unitId >= 0) filters.push_back({"own.character_id = ?", {unitId}});
    if (minLevel >= 0) filters.push_back({"l.level >= ?", {minLevel}});
    if (maxLevel >= 0) filters.push_back({"l.level <= ?", {maxLevel}});
    if (!excludedCategory.empty())
        filters.push_back({"(c.category IS NULL OR c.category <> ?)", {excludedCategory}});
    return filters;
}

Rows UnitModel::selectValuesInternal(SQLiteManager* db, int seq) {
    std::vector<UnitRowCondition> filters;
    // Number 0 is a folder unit like others; a negative one asks for the whole folder.
    if (seq >= 0) filters.push_back({"own.folder_unit_no = ?", {seq}});
    return selectUnits(db, UnitSource::Owned, filters);
}

Rows UnitModel::selectMaterialsInternal(SQLiteManager* db, int unitId) {
    std::vector<UnitRowCondition> filters;
    if (unitId >= 0) filters.push_back({"own.character_id = ?", {unitId}});
    return selectUnits(db, UnitSource::Stacked, filters);
}

Rows UnitModel::selectMastersInternal(SQLiteManager* db, int unitId, int minLevel, int maxLevel,
                                      const std::string& excludedCategory) {
    return selectUnits(db, UnitSource::Masters, masterFilters(unitId, minLevel, maxLevel, excludedCategory));
}

void UnitModel::copyValues(const UnitModel& fresh, UnitModel* unit) {
    // Takes both locks in one step, so two threads that copy between the same units in opposite
    // directions can't block each other. The loaded lists of abilities and potentials are not
    // copied.
    std::scoped_lock guard(fresh.lock, unit->lock);
    unit->values = fresh.values;
}

void UnitModel::copyValues(const Row& row, UnitModel* unit) {
    RowReader in(row);
    // Held for the whole row, so that others who take the lock don't meet a half-copied record.
    std::lock_guard guard(unit->lock);
    // Most figures of most units are 0: those of a new record need no place.
    const auto put = [unit](std::string_view key, auto value) {
        using Type = decltype(value);
        // The type comes from the value handed in, and `Type()` is its zero: 0, false or an empty
        // text.
        if (value != Type()) return unit->values.set<Type>(key, std::move(value), incorrectType);
        // A zero still has to replace an older figure. If a reused record holds 5 under
        // "hpPlusCount" and the row says 0, the 0 is stored; a new record gets no entry.
        const Type* old = unit->values.find<Type>(key, incorrectType);
        if (old && *old != Type()) unit->values.set<Type>(key, std::move(value), incorrectType);
    };
    // Each case must read exactly one field, even if a new kind has no use for it. Otherwise all
    // columns behind it would be read one off.
    for (const Column& column : kColumns) {
        const std::string_view key = column.key;
        switch (column.kind) {
            case Column::Int:
                put(key, in.number());
                break;
            case Column::Long:
                put(key, in.bigNumber());
                break;
            case Column::Real:
                put(key, in.real());
                break;
            case Column::Text:
                put(key, in.text());
                break;
            case Column::Color:
                put(key, toColor(in.text()));
                break;
            case Column::BugUp:
                put(key, toBugUpType(in.text()));
                break;
            case Column::Limitbreak:
                put(key, toLimitbreakTargetStatus(in.text()));
                break;
            case Column::IsOne:
                // Just the text "1" counts as set.
                put(key, in.text() == "1");
                break;
            case Column::IsPositive:
                // These columns hold the character id from a left join, so a positive number means
                // that the table has a row for the unit.
                put(key, in.number() > 0);
                break;
            case Column::IsNotNegative:
                // Folder numbers may be 0, so the query gives -1 for no match and 0 already counts
                // as a match.
                put(key, in.number() >= 0);
                break;
        }
    }
    // Has to come after the loop, as the flag it asks for arrives with the row.
    if (unit->isAutoEnhanceEnabled()) unit->setResetAutoEnhanceEnabledListener();
}

bool UnitModel::selectValues(SQLiteManager* db, int seq) {
    // With a negative number this takes the first unit of the folder, as the query then has no
    // condition on it.
    return copyFirst(selectValuesInternal(db, seq), this);
}

bool UnitModel::selectMaterials(SQLiteManager* db, int unitId) {
    return copyFirst(selectMaterialsInternal(db, unitId), this);
}

bool UnitModel::selectMasters(SQLiteManager* db, int unitId, int minLevel, int maxLevel) {
    // Asks for a single row. If the level is left open, that is the unit's lowest one, because the
    // master data is ordered by character and then level.
    return copyFirst(
        selectUnits(db, UnitSource::Masters, masterFilters(unitId, minLevel, maxLevel, ""), true), this);
}

bool UnitModel::load(int seq) {
    // The check matters: a negative number would lift the condition and load whichever unit comes
    // first.
    return seq >= 0 && selectValues(SQLiteManager::getInstance(), seq);
}

bool UnitModel::loadMasters(int unitId, int level) {
    // The same level as lower and upper bound picks exactly that level.
    return unitId >= 0 && level >= 0 && selectMasters(SQLiteManager::getInstance(), unitId, level, level);
}

// ---- Writing ----

bool UnitModel::replaceValues(SQLiteManager* db) {
    // Writes the folder row, the stack and the two tables of known ids, in this order. The first
    // write that fails ends it with false, and the later tables are not touched.
    const int seq = getSeq(), id = getId();
    // Stacks and units of the master data have the number -1 and no row in the folder.
    if (seq >= 0) {
        // Not `getSkill`: it would ask the master data, which may lack the skill just now.
        const SkillModel* skill = held<SkillModel>("skill");
        // REPLACE puts a new row in place of the old one, so a folder column left out here would
        // fall back to its default. The level of a loaded skill goes before the record's own
        // "skillLevel".
        const bool stored = db->replaceValues(
            "REPLACE INTO usr.folders (folder_unit_no, character_id, level, experience, skill_level, "
            "hp_plus, attack_plus, defense_plus, heal_plus, plus_limit, bug, potential_points, "
            "potential_bug, favorite_flg, auto_enhance_flg) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            {seq, id, getLevel(), getExperience(), skill ? skill->getLevel() : getValue<int>("skillLevel"),
             getHpPlusCount(), getAttackPlusCount(), getDefensePlusCount(), getHealPlusCount(),
             getPlusLimit(), getBug(), getPotentialPoint(), getPotentialBug(), isFavorite() ? 1 : 0,
             isAutoEnhanceEnabled() ? 1 : 0});
        if (!stored) return false;
    }
    if (isEnhanceMaterial() || isAwakeMaterial()) {
        // A count below 1 deletes the row, so a used-up stack doesn't stay behind with a quantity
        // of 0.
        const bool stored =
            getCount() < 1 ? db->deleteForKey("DELETE FROM usr.material_counter WHERE character_id = ?", {id})
                           : db->replaceValues(
                                 "REPLACE INTO usr.material_counter (character_id, quantity) VALUES (?, ?)",
                                 {id, getCount()});
        if (!stored) return false;
    }
    // Who was known once stays known, whatever this record says.
    return (!isBugMax() || markId(db, "usr.bugmax_units", id)) &&
           (!isCaptured() || markId(db, "usr.dictionary", id));
}

bool UnitModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool UnitModel::deleteFromDB() {
    // Without the check, a unit with the number -1 would empty the whole folder, since
    // `deleteRows` takes a negative number as all rows.
    return getSeq() >= 0 && deleteValuesInFolder(SQLiteManager::getInstance(), getSeq());
}

bool UnitModel::deleteValuesInFolder(SQLiteManager* db, int seq) {
    return deleteRows(db, "usr.folders", "folder_unit_no", seq);
}

bool UnitModel::deleteAllInFolder() {
    return deleteValuesInFolder(SQLiteManager::getInstance(), -1);
}

bool UnitModel::deleteAllInMaterialFolder() {
    return deleteRows(SQLiteManager::getInstance(), "usr.material_counter", "character_id", -1);
}

bool UnitModel::deleteValuesInDictionary(SQLiteManager* db, int unitId) {
    // Both tables go together, for one unit or with -1 for all. If the first delete fails, the
    // second isn't tried.
    return deleteRows(db, "usr.dictionary", "character_id", unitId) &&
           deleteRows(db, "usr.bugmax_units", "character_id", unitId);
}

bool UnitModel::deleteAllInDictionary() {
    return deleteValuesInDictionary(SQLiteManager::getInstance(), -1);
}

bool UnitModel::insertDictionary(const ValueVector& unitIds) {
    // The 1 is the number of values in a row: each id becomes a row of its own.
    return replaceRows("usr.dictionary (character_id)", 1, unitIds);
}

bool UnitModel::insertBugMaxUnits(const ValueVector& unitIds) {
    return replaceRows("usr.bugmax_units (character_id)", 1, unitIds);
}

int UnitModel::getBugmaxCount() {
    // Counts characters, not copies: two folder units of the same character with a bug of 99 make
    // 1. It looks at the folder as it is now, not at `usr.bugmax_units`.
    const Rows rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT count(DISTINCT character_id) FROM usr.folders WHERE bug >= 99");
    return rows.empty() ? 0 : RowReader(rows.front()).number();
}

// ---- The highest rarity of a line ----

bool UnitModel::createMaxRarityCache() {
    SQLiteManager* db = SQLiteManager::getInstance();
    // Cleared first because the INSERT only adds rows, and a line that no longer has a valid unit
    // must not keep its old one. Units below `kValid` don't count: with rarities 5, 6 and 7, where
    // the 7 has a flag of 2, the line gets 6.
    return db->deleteForKey("DELETE FROM usr.max_rarity_cache") &&
           db->replaceValues(
               "INSERT INTO usr.max_rarity_cache (base_character_id, max_rarity) "
               "SELECT u.base_character_id, max(c.rare) FROM mst.characters c "
               "JOIN mst.units u ON u.character_id = c.character_id WHERE c.valid_flg >= ? "
               "GROUP BY u.base_character_id",
               {kValid});
}

int UnitModel::getMaxRarity() {
    const int known = getValue<int>("maxRarity");
    // The unit query gives -1 for a line that the cache lacks. The rarity is then worked out below
    // by the same rule as the cache and kept in the record.
    if (known >= 0) return known;
    const Rows rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT max(c.rare) FROM mst.characters c JOIN mst.units u ON u.character_id = c.character_id "
        "WHERE u.base_character_id = ? AND c.valid_flg >= ?",
        {getBaseUnitId(), kValid});
    // The max() gives one row even if no unit matches, so no row at all means that there is no
    // answer. The 0 is then not stored, and the next call asks again.
    if (rows.empty()) return 0;
    const int rarity = RowReader(rows.front()).number();
    setMaxRarity(rarity);
    return rarity;
}

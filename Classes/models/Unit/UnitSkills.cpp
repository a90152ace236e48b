/*
 * Gives a unit its skills and abilities as models, made from the master data when they are asked
 * for. The skill and the crash skill are held by the unit and made anew when its skin changes; the
 * leader skill is made if none is held. Abilities are loaded into a list and then filtered by the
 * unit's level and bug. The search by category applies the same unlock rule directly to the
 * folder's rows, without making models.
 */
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TableLookup.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::SQLiteManager;
using UnlockType = AbilityModel::UnlockType;

namespace {

bool isUnlockedAt(UnlockType type, int value, int level, int bug) {
    // A value of 50 for the level is met at 50, not at 49. A type other than Level and Bug counts
    // as unlocked here.
    if (type == UnlockType::Level) return level >= value;
    return type != UnlockType::Bug || bug >= value;
}

}  // namespace

// ---- Skills ----

SkillModel* UnitModel::getSkill() {
    auto* known = held<SkillModel>("skill");
    const int skin = skinId();
    // A skill is made for one skin, so after a change of skin the held one no longer fits.
    if (known && known->getSkinId() == skin) return known;
    const auto id = getValue<long long>("skillId");
    // A negative id means no skill, unless one is already held.
    if (!known && id < 0) return nullptr;
    // The new model takes over the level of the one it replaces, so a change of skin doesn't lose
    // it.
    const int level = known ? known->getLevel() : getValue<int>("skillLevel");
    SkillModel* skill = SkillModel::create(id, getId(), skin);
    if (skill) skill->setLevel(level);
    setSkill(skill);
    return skill;
}

void UnitModel::setSkillLevel(int value) {
    setValue("skillLevel", value);
    // The held skill has to follow, since `replaceValues` saves its level rather than the
    // record's.
    if (auto* skill = held<SkillModel>("skill")) skill->setLevel(value);
}

void UnitModel::setSkill(SkillModel* skill) {
    hold("skill", skill);
}

CrashSkillModel* UnitModel::getCrashSkill() {
    auto* known = held<CrashSkillModel>("crashSkill");
    const int skin = skinId();
    if (known && known->getSkinId() == skin) return known;
    const int id = getValue<int>("crashSkillId");
    if (!known && id < 0) return nullptr;
    CrashSkillModel* skill = CrashSkillModel::create(id, getId(), skin);
    setCrashSkill(skill);
    return skill;
}

void UnitModel::setCrashSkill(CrashSkillModel* skill) {
    hold("crashSkill", skill);
}

LeaderSkillModel* UnitModel::getLeaderSkill() {
    // No skin is compared here, so a held leader skill stays until another one is set.
    if (!held<LeaderSkillModel>("leaderSkill")) setLeaderSkill(LeaderSkillModel::create(getId()));
    return held<LeaderSkillModel>("leaderSkill");
}

void UnitModel::setLeaderSkill(LeaderSkillModel* skill) {
    hold("leaderSkill", skill);
}

std::vector<SkillModel*> UnitModel::skillsOf(const std::string& table, const std::string& order, int skin) {
    std::vector<SkillModel*> skills;
    // Table and order become part of the SQL text, as names can't be bound; the callers pass fixed
    // ones. The vector returned holds plain pointers and takes no reference on the models.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT unit_skill_id FROM " + table + " WHERE character_id = ? ORDER BY " + order, {getId()})) {
        SkillModel* skill = SkillModel::create(RowReader(row).bigNumber(), getId(), skin);
        if (!skill) continue;
        skill->setLevel(getValue<int>("skillLevel"));
        skills.push_back(skill);
    }
    return skills;
}

std::vector<SkillModel*> UnitModel::getMultipleSkill() {
    // Passes skin 0 whatever the unit wears, unlike the charge growth skills below.
    return skillsOf("mst.multiple_unit_skills", "sort", 0);
}

std::vector<SkillModel*> UnitModel::getChargeGrowthSkill() {
    // The column name is quoted because ORDER is a word of SQL.
    return skillsOf("mst.charge_growth_unit_skills", "\"order\"", skinId());
}

// ---- Abilities ----

Vector<AbilityModel*>& UnitModel::getAbilities() {
    // The flag saves a unit without abilities from being loaded on each call. The check for an
    // empty list keeps abilities that were set from outside before the first load.
    if (!abilitiesLoaded && abilities.empty()) selectAbilities(SQLiteManager::getInstance());
    return abilities;
}

void UnitModel::setAbilities(const Vector<AbilityModel*>& list) {
    abilities = list;
}

bool UnitModel::selectAbilities(SQLiteManager* db) {
    // Filters ask every unit, and many have none.
    static TableLookup owners("(SELECT DISTINCT character_id FROM mst.unit_abilities)", "character_id", "1");
    Rows rows;
    if (owners.find(getId(), 0)) {
        rows = db->getValuesForKeys(
            "SELECT ability_id, unlock_type, unlock_value FROM mst.unit_abilities WHERE character_id = ? "
            "ORDER BY ability_slot",
            {getId()});
    }
    // The list is emptied only when there are rows to take its place.
    if (!rows.empty()) abilities.clear();
    for (const auto& row : rows) {
        RowReader in(row);
        AbilityModel* ability = AbilityModel::create(in.number());
        if (!ability) continue;
        ability->setUnlockType(AbilityModel::toUnlockType(in.text()));
        ability->setUnlockValue(in.number());
        abilities.pushBack(ability);
    }
    // With the flag set first, a call of `getAbilities` during `selectWeaponAbilities` would
    // return the list instead of loading again.
    abilitiesLoaded = true;
    selectWeaponAbilities();
    return true;
}

bool UnitModel::isUnlocked(const AbilityModel& ability) const {
    return isUnlockedAt(ability.getUnlockType(), ability.getUnlockValue(), getLevel(), getBug());
}

Vector<AbilityModel*> UnitModel::getValidAbilities() {
    Vector<AbilityModel*> valid;
    for (AbilityModel* ability : getAbilities()) {
        if (isUnlocked(*ability)) valid.pushBack(ability);
    }
    return valid;
}

std::set<int> UnitModel::getSeqsFromAbility(const std::string& category) {
    // The query gives a row per matching ability, so a unit may come up several times; the set
    // keeps its number once. One unlocked ability is enough.
    std::set<int> seqs;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.folder_unit_no, a.level, a.bug, b.unlock_type, b.unlock_value FROM usr.folders a "
             "JOIN mst.unit_abilities b ON a.character_id = b.character_id "
             "JOIN mst.abilities_i18n c ON b.ability_id = c.ability_id "
             "WHERE ? IN (c.category, c.category2, c.category3, c.category4, c.category5)",
             {category})) {
        RowReader in(row);
        // Number, level and bug must be read in this order, then the type and last the value, as
        // the SELECT lists them.
        const int seq = in.number(), level = in.number(), bug = in.number();
        const UnlockType type = AbilityModel::toUnlockType(in.text());
        if (isUnlockedAt(type, in.number(), level, bug)) seqs.insert(seq);
    }
    return seqs;
}

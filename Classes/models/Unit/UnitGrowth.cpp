/*
 * Works out how a unit grows through plus points, experience and bug materials. A unit at another
 * level is made anew from the master data, and unitAtLevel() carries the player's values over to
 * it, so unitWithExperience() may return another object than it was given. Bug materials are
 * matched by conditions from the master data, which the material reads when first asked and keeps;
 * all of them must hold.
 */
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitLevels.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::SQLiteManager;

int UnitModel::getPlusCount() const {
    return getHpPlusCount() + getAttackPlusCount() + getDefensePlusCount() + getHealPlusCount();
}

// The limit must itself be raised as far as it goes, and the unit must have reached it. With an
// extension of 10, that takes a limit of at least 109.
bool UnitModel::isPlusMax() const {
    const int extension = Quorvane::MyBase::application()->getConstantAsInt("LIMITBREAK_MAX_EXTENSION", 0);
    return getPlusLimit() >= 99 + extension && isPlusLimit();
}

long long UnitModel::getNeedExperienceToMax() const {
    // The need in a row is what it costs to reach that level from the one before, so the sum
    // begins at the next level. At level 5 with 30 experience and needs of 100 and 150 above it,
    // 220 are missing.
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT sum(need_exp) FROM mst.unit_levels WHERE character_id = ? AND level >= ?",
        {getId(), getLevel() + 1});
    return rows.empty() ? 0 : RowReader(rows.front()).bigNumber() - getExperience();
}

UnitModel* UnitModel::getNextLevel() {
    return getLevel() < getLevelMax() ? unitAtLevel(this, getLevel() + 1) : nullptr;
}

UnitModel* unitAtLevel(UnitModel* unit, int level) {
    UnitModel* next = UnitModel::createFromId(unit->getId(), level);
    if (!next) return nullptr;
    // createFromId() is given only an id and a level, so the values of the player's own unit are
    // copied one by one. One added to the unit later must be added here too, or it is lost when
    // the level rises.
    next->setSeq(unit->getSeq());
    next->setHpPlusCount(unit->getHpPlusCount());
    next->setAttackPlusCount(unit->getAttackPlusCount());
    next->setDefensePlusCount(unit->getDefensePlusCount());
    next->setHealPlusCount(unit->getHealPlusCount());
    next->setPlusLimit(unit->getPlusLimit());
    next->setBug(unit->getBug());
    next->setPotentialPoint(unit->getPotentialPoint());
    next->setPotentialBug(unit->getPotentialBug());
    next->setFavorite(unit->isFavorite());
    next->setAutoEnhanceEnabled(unit->isAutoEnhanceEnabled());
    // Experience counts from the start of a level, so the old amount means nothing at the new one.
    // unitWithExperience() puts in what is left over.
    next->setExperience(0);
    SkillModel* skill = unit->getSkill();
    SkillModel* nextSkill = next->getSkill();
    if (skill && nextSkill) nextSkill->setLevel(skill->getLevel());
    return next;
}

// The needs of all levels at once: a unit for each would take a tenth of a second on a phone.
UnitModel* unitWithExperience(UnitModel* unit, long long experience) {
    int level = unit->getLevel(), left = 0;
    // At the top the unit comes back untouched, and its own experience stays.
    if (level >= unit->getLevelMax()) return unit;
    // With 300 experience at level 5 and needs of 100, 150 and 200, two levels are paid for, 50
    // are left, and the unit ends at level 7. An amount equal to the need pays for the level and
    // leaves 0.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT need_exp FROM mst.unit_levels WHERE character_id = ? AND level > ? AND level <= ? "
             "ORDER BY level",
             {unit->getId(), level, unit->getLevelMax()})) {
        const int need = RowReader(row).number();
        if (experience < need) {
            // Less than need, which is an int, so the cast loses nothing.
            left = static_cast<int>(experience);
            break;
        }
        experience -= need;
        ++level;
    }
    UnitModel* grown = level > unit->getLevel() ? unitAtLevel(unit, level) : unit;
    // Null when the new level cannot be made; the caller gets that null.
    if (grown) grown->setExperience(left);
    return grown;
}

// ---- Bug materials ----

std::string UnitModel::StatusComparer::getValue(const UnitModel& unit) const {
    if (targetType == "base_character_id") return std::to_string(unit.getBaseUnitId());
    if (targetType == "main_tribe") return unit.getTribe();
    if (targetType == "sub_tribe") return unit.getSubTribe();
    if (targetType == "color") return fromColor(unit.getColor());
    if (targetType == "type") return unit.getType();
    if (targetType == "rare") return std::to_string(unit.getRarity());
    if (targetType == "cost") return std::to_string(unit.getCost());
    return "";
}

// "=" compares as text, so "05" is not "5"; the other two compare as numbers, where a text without
// leading digits counts as 0. An operator not known here never matches.
bool UnitModel::StatusComparer::compare(const UnitModel& unit) const {
    if (targetType == "all") return true;
    const std::string value = getValue(unit);
    if (comparison == "=") return value == targetValue;
    const int has = std::atoi(value.c_str()), wanted = std::atoi(targetValue.c_str());
    if (comparison == ">=") return has >= wanted;
    return comparison == "<=" && has <= wanted;
}

bool UnitModel::selectBugMaterialConditions(SQLiteManager* db) {
    bugMaterialConditions.clear();
    for (const auto& row :
         db->getValuesForKeys("SELECT target_type, operator, target_value FROM "
                              "mst.enhance_bug_material_targets WHERE material_character_id = ?",
                              {getId()})) {
        bugMaterialConditions.push_back({row[0], row[1], row[2]});
    }
    return true;
}

bool UnitModel::isMatchBugMaterialCondition(UnitModel* target) {
    if (!isBugMaterial()) return false;
    if (bugMaterialConditions.empty()) selectBugMaterialConditions(SQLiteManager::getInstance());
    // all_of() is true for an empty list, so without this test a material that has no conditions
    // would suit every unit.
    return !bugMaterialConditions.empty() &&
           std::all_of(bugMaterialConditions.begin(), bugMaterialConditions.end(),
                       [&](const StatusComparer& condition) { return condition.compare(*target); });
}

// Asked of the material. A unit of the same base needs no conditions and need not be a bug
// material.
bool UnitModel::isBugMaterialOf(UnitModel* target) {
    return getBaseUnitId() == target->getBaseUnitId() || isMatchBugMaterialCondition(target);
}

// Asked of the unit that is to gain, the other way round from isBugMaterialOf(). Invalid refuses
// even a unit of the same base; only Free admits others, by the material's conditions.
bool UnitModel::isBugUpEnabledBy(UnitModel* material) {
    if (getBugUpType() == BugUpType::Invalid) return false;
    if (getBaseUnitId() == material->getBaseUnitId()) return true;
    return getBugUpType() == BugUpType::Free && material->isMatchBugMaterialCondition(this);
}

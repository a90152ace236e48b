/*
 * Works out what a unit takes over from those spent on it, changing the unit passed in and only
 * reading the spent one. inherit() multiplies the gains by the number of units and hands them to
 * the two add functions, which cap them.
 */
#include "Classes/Keeper/Unit/UnitGains.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

#include <algorithm>

int highestPlusLimit() {
    return GiftItemModel::kPlusLimit +
           Quorvane::MyBase::application()->getConstantAsInt("LIMITBREAK_MAX_EXTENSION", 0);
}

int extendedLimitOf(const UnitModel* unit) {
    // A limit at or below the common one gives 0, never a negative part.
    return std::max(0, unit->getPlusLimit() - GiftItemModel::kPlusLimit);
}

int computeLimitbreak(int limit, int own, int added, int others) {
    // With limit 100, own 20, added 15 and others 75, only 25 of the 35 fit. The others must not
    // exceed the limit, or the result falls below 0.
    return std::min(own + added, limit - others);
}

void addPlusCounts(UnitModel* unit, int hp, int attack, int defense, int heal) {
    const struct {
        int (UnitModel::*get)() const;
        void (UnitModel::*set)(int);
        int added;
    } kCounts[] = {
        {&UnitModel::getHpPlusCount, &UnitModel::setHpPlusCount, hp},
        {&UnitModel::getAttackPlusCount, &UnitModel::setAttackPlusCount, attack},
        {&UnitModel::getDefensePlusCount, &UnitModel::setDefensePlusCount, defense},
        {&UnitModel::getHealPlusCount, &UnitModel::setHealPlusCount, heal},
    };
    // The total is read anew in each round, so the table's order decides who gets the last room.
    // With limit 100 and 20 in each count, 15 more for both HP and attack make HP 35, but attack
    // only 25.
    for (const auto& count : kCounts) {
        const int own = (unit->*count.get)();
        (unit->*count.set)(
            computeLimitbreak(unit->getPlusLimit(), own, count.added, unit->getPlusCount() - own));
    }
}

void addSkillLevels(UnitModel* unit, int levels) {
    if (SkillModel* skill = unit->getSkill())
        skill->setLevel(std::min(skill->getLevelMax(), skill->getLevel() + levels));
}

void inherit(UnitModel* unit, UnitModel* from, int count) {
    addPlusCounts(unit, from->getHpPlusCount() * count, from->getAttackPlusCount() * count,
                  from->getDefensePlusCount() * count, from->getHealPlusCount() * count);
    // Level 1 is where a skill starts and adds nothing; two units with skill level 4 add 6 levels.
    if (const SkillModel* skill = from->getSkill()) addSkillLevels(unit, (skill->getLevel() - 1) * count);
    unit->setPotentialPoint(std::min(unit->getPotentialPointMax(),
                                     unit->getPotentialPoint() + from->getPotentialPoint() * count));
    unit->setPotentialBug(
        std::min(unit->getPotentialBugMax(), unit->getPotentialBug() + from->getPotentialBug() * count));
}

// What an enhancement costs, and what comes out of it.
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/Keeper/Unit/UnitGains.h"
#include "Classes/models/Player/ConfigModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitLevels.h"

#include <algorithm>
#include <cmath>

// The price goes by units, not by entries: a stack of 5 costs as much as five single ones.
int UnitEnhanceKeeper::getEnhanceCost(const Units& list) {
    int count = 0;
    for (const UnitModel* unit : list) count += unit->getCount();
    return getEnhanceCost(count);
}

// The level times the rate times the count: level 50 at a rate of 100 costs 5000 a unit, so 15000
// for three. Without a base unit it is 0.
int UnitEnhanceKeeper::getEnhanceCost(int count) {
    constexpr float kUnknownRate = 100, kMost = 2147483520;  // the highest that an int holds
    if (!baseUnit) return 0;
    // At the highest level another configured rate applies.
    const bool isHighest = baseUnit->getLevel() >= baseUnit->getLevelMax();
    const ConfigModel* rate =
        My::configOf(isHighest ? ConfigType::EnhanceMaxCost : ConfigType::EnhanceBaseCost);
    const float each = static_cast<float>(baseUnit->getLevel()) * (rate ? rate->getValue() : kUnknownRate);
    // The cap is applied while the value is still a float, since converting one that an int can't
    // hold is undefined.
    return static_cast<int>(std::min(each * static_cast<float>(count), kMost));
}

long long UnitEnhanceKeeper::getGainExperience(const Units& list) {
    constexpr float kSameColor = 1.5f;
    long long total = 0;
    for (const UnitModel* unit : list) {
        // Widened before the multiplication, so that a large stack can't overflow an int.
        const long long gain = static_cast<long long>(unit->getGainExperience()) * unit->getCount();
        // The very same unit counts double, and this goes before the colour, so the two bonuses
        // don't add up. For a gain of 101 it brings 202, a unit of the same colour 151.5 rounded
        // up to 152, and any other 101.
        if (baseUnit && unit->getId() == baseUnit->getId())
            total += gain * 2;
        else if (baseUnit && unit->getColor() == baseUnit->getColor())
            total = static_cast<long long>(static_cast<float>(total) +
                                           std::ceil(static_cast<float>(gain) * kSameColor));
        else
            total += gain;
    }
    return total;
}

// Builds the result step by step on a unit made from the base unit's seq. Null comes back when
// there is no base unit or a step yields no unit, so callers have to check.
UnitModel* UnitEnhanceKeeper::getEnhanced(const Units& list) {
    if (!baseUnit) return nullptr;
    UnitModel* unit = UnitModel::createFromSeq(baseUnit->getSeq());
    if (!unit) return nullptr;
    // The experience may yield another object, so the following steps must work on the returned
    // one.
    unit = unitWithExperience(unit, baseUnit->getExperience() + getGainExperience(list));
    if (!unit) return nullptr;
    // The plus limit goes first, so that the steps which add plus values meet the raised limit.
    applyPlusLimit(unit, list);
    applyBug(unit, list);
    applySameUnitBonus(unit, list);
    applyLimitbreak(unit, list);
    return unit;
}

void UnitEnhanceKeeper::applyPlusLimit(UnitModel* unit, const Units& list) {
    const auto raise = [unit, highest = highestPlusLimit()](int value) {
        // Capped at every step: from 95 with a highest of 99, a raise of 10 ends at 99.
        unit->setPlusLimit(std::min(highest, unit->getPlusLimit() + value));
    };
    for (const UnitModel* material : list) {
        if (material->getBaseUnitId() == unit->getBaseUnitId())
            raise(extendedLimitOf(material) * material->getCount());
        // Not an alternative to the check above: a material that meets both conditions raises the
        // limit twice.
        if (material->getLimitbreakTarget() == LimitbreakTargetStatus::Limit)
            raise(material->getLimitbreakValue() * material->getCount());
    }
}

void UnitEnhanceKeeper::applyBug(UnitModel* unit, const Units& list) {
    for (UnitModel* material : list) {
        if (material->isBugMaterialOf(unit))
            unit->setBug(
                std::min(unit->getBugMax(), unit->getBug() + material->getBug() * material->getCount()));
    }
}

void UnitEnhanceKeeper::applySameUnitBonus(UnitModel* unit, const Units& list) {
    for (UnitModel* material : list) {
        if (material->getBaseUnitId() == unit->getBaseUnitId()) inherit(unit, material, material->getCount());
    }
}

void UnitEnhanceKeeper::applyLimitbreak(UnitModel* unit, const Units& list) {
    for (const UnitModel* material : list) {
        // A stack acts like that many single units, so its whole value goes in at once.
        const int value = material->getLimitbreakValue() * material->getCount();
        switch (material->getLimitbreakTarget()) {
            case LimitbreakTargetStatus::Hp:
                addPlusCounts(unit, value, 0, 0, 0);
                break;
            case LimitbreakTargetStatus::Attack:
                addPlusCounts(unit, 0, value, 0, 0);
                break;
            case LimitbreakTargetStatus::Defense:
                addPlusCounts(unit, 0, 0, value, 0);
                break;
            case LimitbreakTargetStatus::Heal:
                addPlusCounts(unit, 0, 0, 0, value);
                break;
            case LimitbreakTargetStatus::Skill:
                addSkillLevels(unit, value);
                break;
            case LimitbreakTargetStatus::None:
            // Limit materials have done their work in applyPlusLimit; counting them here would
            // apply them again.
            case LimitbreakTargetStatus::Limit:
                break;
        }
    }
}

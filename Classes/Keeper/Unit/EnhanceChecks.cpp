// Whether an enhancement may begin, and what of its materials would be wasted.
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/Keeper/Unit/UnitGains.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/WeaponModel.h"

#include <algorithm>

namespace {

// MaterialSelection.cpp declares the same two codes for itself, so a change here has to be made
// there as well.
constexpr int kNoBits = 1005, kNoMaterials = 1006;

// All of it would be wasted, or a part.
struct Waste {
    // The whole code is for a base unit that was full before the first material, the part code for
    // one that the materials push past its maximum.
    int whole, part;
};
constexpr Waste kPlusValues{1007, 1008}, kSkillLevels{1009, 1010}, kBugs{1011, 1012}, kPlusLimit{1013, 1014};

// False for an empty list, so without materials no check built on it reports anything.
template <class Predicate>
bool contains(const UnitEnhanceKeeper::Units& materials, Predicate predicate) {
    return std::any_of(materials.begin(), materials.end(), predicate);
}

// Limit and skill materials are left out because they raise something else and are counted apart.
bool raisesPlusCount(const UnitModel* material) {
    switch (material->getLimitbreakTarget()) {
        case LimitbreakTargetStatus::Hp:
        case LimitbreakTargetStatus::Attack:
        case LimitbreakTargetStatus::Defense:
        case LimitbreakTargetStatus::Heal:
            return true;
        default:
            return false;
    }
}

// The value is that of one unit, so a stack of 3 with a value of 5 brings 15.
int valueOf(const UnitModel* material) {
    return material->getLimitbreakValue() * material->getCount();
}

// By how much a material raises the plus limit.
int limitOf(const UnitModel* material, const UnitModel* unit) {
    // The two sources add up: a limit material brings its value, and a unit of the same line what
    // its own limit has above the ordinary one.
    int sum = material->getLimitbreakTarget() == LimitbreakTargetStatus::Limit ? valueOf(material) : 0;
    if (material->getBaseUnitId() == unit->getBaseUnitId())
        sum += material->getPlusLimit() - GiftItemModel::kPlusLimit;
    return sum;
}

}  // namespace

int UnitEnhanceKeeper::canEnhance() {
    // Comes before the price, so an empty list is reported as such. A result of 0 means that the
    // enhancement may begin.
    if (materials.empty()) return kNoMaterials;
    return canPay() ? 0 : kNoBits;
}

bool UnitEnhanceKeeper::isContainsRare() const {
    constexpr int kOrdinary = 3;
    return contains(materials, [](const UnitModel* unit) { return unit->getEggRarity() > kOrdinary; });
}

bool UnitEnhanceKeeper::isContainsLimitExtended() const {
    return contains(materials, [](const UnitModel* unit) { return extendedLimitOf(unit) > 0; });
}

bool UnitEnhanceKeeper::isContainsWasteBugupMaterial() const {
    // Waste is relative to the base unit; while none is chosen there is none to report.
    return baseUnit && contains(materials, [this](UnitModel* unit) {
               return unit->isBugMaterial() && !unit->isBugMaterialOf(baseUnit);
           });
}

bool UnitEnhanceKeeper::isContainsUnlockedSlot() const {
    return contains(materials, [](UnitModel* unit) { return unit->getUnlockedSlotCount() != 0; });
}

bool UnitEnhanceKeeper::isContainsWeaponPossession() const {
    return contains(materials, [](UnitModel* unit) { return !unit->getWeapons().empty(); });
}

bool UnitEnhanceKeeper::isContainsWastePotential() const {
    return baseUnit && contains(materials, [this](const UnitModel* unit) {
               // Potential points count as wasted just on units of another line than the base
               // unit's.
               return unit->getBaseUnitId() != baseUnit->getBaseUnitId() && unit->getPotentialPoint() > 0;
           });
}

int UnitEnhanceKeeper::isWastedPlusLimitup() const {
    if (!baseUnit) return 0;
    const int highest = highestPlusLimit(), limit = baseUnit->getPlusLimit();
    // Starts from the limit that the unit already has. With a limit of 95 and a highest of 99, two
    // materials of 3 each give 98, then 101, which is past 99: a part is wasted. Ending exactly on
    // the highest wastes nothing.
    int sum = limit;
    for (const UnitModel* material : materials) {
        sum += limitOf(material, baseUnit);
        if (sum > highest) return limit >= highest ? kPlusLimit.whole : kPlusLimit.part;
    }
    return 0;
}

int UnitEnhanceKeeper::isWastedLimitbreak() const {
    if (!baseUnit) return 0;
    int limit = baseUnit->getPlusLimit();
    // The limit is raised first, so plus values for which the same materials make room are not
    // called wasted. At 99 of 99, materials for 5 more limit and 5 plus values end at 104 of 104,
    // which is fine; 8 plus values would give 107 and the part code.
    for (const UnitModel* material : materials) limit += limitOf(material, baseUnit);
    limit = std::min(limit, highestPlusLimit());
    // Full means at the limit with no material raising it. Otherwise some of the values still find
    // room.
    const bool isFull = baseUnit->isPlusLimit() && baseUnit->getPlusLimit() >= limit;
    int sum = baseUnit->getPlusCount();
    for (const UnitModel* material : materials) {
        if (raisesPlusCount(material)) sum += valueOf(material);
        // A unit of the same line also hands over its own plus count, on top of any value it has
        // as a material.
        if (material->getBaseUnitId() == baseUnit->getBaseUnitId()) sum += material->getPlusCount();
        if (sum > limit) return isFull ? kPlusValues.whole : kPlusValues.part;
    }
    return 0;
}

int UnitEnhanceKeeper::isWastedSkillLevelup() const {
    const SkillModel* skill = baseUnit ? baseUnit->getSkill() : nullptr;
    if (!skill) return 0;
    // The sum is a level, not a gain. A unit of the same line adds its skill levels above the
    // first: at level 5 of 6, one with level 4 gives 5 + 3 = 8, so a part is wasted.
    int sum = skill->getLevel();
    for (UnitModel* material : materials) {
        if (material->getLimitbreakTarget() == LimitbreakTargetStatus::Skill) sum += valueOf(material);
        if (material->getBaseUnitId() == baseUnit->getBaseUnitId() && material->getSkill())
            sum += material->getSkill()->getLevel() - 1;
        if (sum > skill->getLevelMax())
            return skill->getLevel() >= skill->getLevelMax() ? kSkillLevels.whole : kSkillLevels.part;
    }
    return 0;
}

int UnitEnhanceKeeper::isWastedBugup() const {
    if (!baseUnit) return 0;
    // With 3 of 4, a unit of the same line that brings 2 makes 5, and a part is wasted; with 4 of
    // 4 it would be the whole.
    int sum = baseUnit->getBug();
    for (const UnitModel* material : materials) {
        if (material->getBaseUnitId() == baseUnit->getBaseUnitId())
            sum += material->getBug() * material->getCount();
        if (sum > baseUnit->getBugMax())
            return baseUnit->getBug() >= baseUnit->getBugMax() ? kBugs.whole : kBugs.part;
    }
    return 0;
}

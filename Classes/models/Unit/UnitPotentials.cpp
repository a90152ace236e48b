/*
 * Turns the points that a unit has into potentials and stat buffs. A group's ability ids and
 * thresholds are read once into a shared store, and each unit makes its own models from them when
 * they are first needed. The potentials whose threshold the points reach are summed into a buff,
 * which stays in the record until `setPotentialPoint` resets it. The last part reads and writes
 * the player's points for each line in `usr.unit_potentials`.
 */
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TableLookup.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <memory>
#include <mutex>

using engine::Vector;
using Quorvane::SQLiteManager;

namespace {

// These must be the keys that the buff getters pass to `buffByPotential`. A key missing here would
// keep its old buff after the points change.
constexpr const char* kBuffKeys[] = {"hpBuffByPotential", "attackBuffByPotential", "defenseBuffByPotential",
                                     "healBuffByPotential"};

// The potentials of a line with the points that each takes.
struct Group {
    std::vector<std::pair<int, int>> potentials;
    // Starts at the highest int, so that a group without rows lies beyond the points of a unit and
    // `getValidPotentials` leaves early.
    int leastPoints = std::numeric_limits<int>::max();
};

// Many units ask for the same ones: they are kept until the next write to the local data.
std::shared_ptr<const Group> groupOf(SQLiteManager* db, int id) {
    static std::mutex mutex;
    static std::map<int, std::shared_ptr<const Group>> groups;
    static unsigned readAt = 0;
    std::lock_guard guard(mutex);
    // A changed count drops the whole map, not single groups. Callers that still hold a group keep
    // it alive through their shared pointer.
    if (readAt != db->getChangeCount()) {
        groups.clear();
        readAt = db->getChangeCount();
    }
    // Makes an empty entry for a new id. The reference stays good until the return because the
    // mutex is held throughout. A group without rows is stored too, so it isn't asked for again.
    std::shared_ptr<const Group>& known = groups[id];
    if (known) return known;
    const auto group = std::make_shared<Group>();
    for (const auto& row :
         db->getValuesForKeys("SELECT ability_id, unlock_points FROM mst.unit_potential_groups "
                              "WHERE unit_potential_group_id = ? ORDER BY display_order",
                              {id})) {
        RowReader in(row);
        // The reads must follow the order of the SELECT, as the reader goes from column to column.
        const int ability = in.number(), points = in.number();
        group->potentials.emplace_back(ability, points);
        group->leastPoints = std::min(group->leastPoints, points);
    }
    return known = group;
}

Vector<PotentialAbilityModel*> withText(const Vector<PotentialAbilityModel*>& potentials) {
    Vector<PotentialAbilityModel*> result;
    for (PotentialAbilityModel* potential : potentials) {
        if (!potential->getParameter().empty()) result.pushBack(potential);
    }
    return result;
}

}  // namespace

void UnitModel::setPotentialPoint(int value) {
    // The buffs depend on the points, so each goes back to -1, which `buffByPotential` takes as
    // unknown.
    setValue("potentialPoint", value);
    for (const char* key : kBuffKeys) setValue(key, -1);
}

bool UnitModel::selectPotentials(SQLiteManager* db) {
    const auto group = groupOf(db, getValue<int>("potentialGroupId"));
    // Adds to the list without clearing it, so it has to run once per unit: `potentialsLoaded`
    // sees to that in `getPotentials`, which calls this with the lock held.
    for (const auto& [ability, points] : group->potentials) {
        PotentialAbilityModel* potential = PotentialAbilityModel::create(ability);
        if (!potential) continue;
        potential->setUnlockType(AbilityModel::UnlockType::PotentialPoints);
        potential->setUnlockValue(points);
        potentials.pushBack(potential);
    }
    potentialsLoaded = true;
    return true;
}

// Teams are proposed on a worker while screens show the same units.
Vector<PotentialAbilityModel*>& UnitModel::getPotentials() {
    std::lock_guard guard(lock);
    if (!potentialsLoaded && getValue<int>("potentialGroupId") > 0)
        selectPotentials(SQLiteManager::getInstance());
    return potentials;
}

Vector<PotentialAbilityModel*> UnitModel::getValidPotentials() {
    const int points = getPotentialPoint();
    {
        // Lists ask all units for their figures, and most have no points: their potentials needn't be made.
        std::lock_guard guard(lock);
        // With thresholds of 10 and 30, a unit with 9 points leaves here and no model is made;
        // with 10 it goes on. The block ends before `getPotentials`, which takes the lock itself.
        if (!potentialsLoaded &&
            points < groupOf(SQLiteManager::getInstance(), getValue<int>("potentialGroupId"))->leastPoints)
            return {};
    }
    Vector<PotentialAbilityModel*> valid;
    for (PotentialAbilityModel* potential : getPotentials()) {
        // The threshold itself counts as reached: 30 points unlock a potential that takes 30.
        if (potential->getUnlockType() == AbilityModel::UnlockType::PotentialPoints &&
            potential->getUnlockValue() <= points) {
            valid.pushBack(potential);
        }
    }
    return valid;
}

Vector<PotentialAbilityModel*> UnitModel::getPotentialAbilities() {
    return withText(getPotentials());
}

Vector<PotentialAbilityModel*> UnitModel::getValidPotentialAbilities() {
    return withText(getValidPotentials());
}

int UnitModel::getPotentialBugMax() {
    int sum = 0;
    // Sums over the whole group, whatever the unit's points have unlocked so far.
    for (PotentialAbilityModel* potential : getPotentials()) sum += potential->getPotentialBugAddValue();
    return sum;
}

int UnitModel::getPotentialPointMax() {
    // Stays 0 for a unit without potentials.
    int highest = 0;
    for (PotentialAbilityModel* potential : getPotentials()) {
        highest = std::max(highest, potential->getUnlockValue());
    }
    return highest;
}

// A negative buff reads as unknown, and is worked out each time.
int UnitModel::buffByPotential(const char* key, float base, const char* status) {
    const int known = getValue<int>(key);
    if (known >= 0) return known;
    float multiplier = 0;
    int added = 0;
    for (PotentialAbilityModel* potential : getValidPotentials()) {
        multiplier += potential->getMultiplier(status);
        added += potential->getAddValue(status);
    }
    // The multipliers are added up before the one rounding, and flat values come on top. A base of
    // 1005 with 0.05 and 0.1 gives 150.75, so 151, and a flat 20 makes it 171.
    const int buff = static_cast<int>(std::round(base * multiplier)) + added;
    setValue(key, buff);
    return buff;
}

int UnitModel::getHpBuffByPotential() {
    return buffByPotential("hpBuffByPotential", static_cast<float>(getHp()), "hp");
}

int UnitModel::getAttackBuffByPotential() {
    return buffByPotential("attackBuffByPotential", static_cast<float>(getAttack()), "attack");
}

int UnitModel::getDefenseBuffByPotential() {
    return buffByPotential("defenseBuffByPotential", static_cast<float>(getDefense()), "defense");
}

int UnitModel::getHealBuffByPotential() {
    return buffByPotential("healBuffByPotential", static_cast<float>(getHeal()), "heal");
}

bool UnitModel::isPotentialActivated() {
    // The count without a GROUP BY gives one row even for an empty table, so the lookup finds id 1
    // with the number of groups.
    static TableLookup groups("(SELECT 1 AS id, count(*) AS total FROM mst.unit_potential_groups)", "id",
                              "total");
    return groups.find(1, 0) > 0;
}

// ---- The player's points ----

int UnitModel::getAvailablePotentialPoint(int baseUnitId) {
    static TableLookup points("usr.unit_potentials", "base_character_id", "potential_points");
    // A line without a row has 0 points.
    return points.find(baseUnitId, 0);
}

bool UnitModel::insertPotentialPoints(const std::map<int, int>& points) {
    engine::ValueVector values;
    // Flattens the map into pairs in column order: {5: 10, 7: 3} becomes 5, 10, 7, 3, which the 2
    // below splits into rows again.
    for (const auto& [line, count] : points) {
        values.emplace_back(line);
        values.emplace_back(count);
    }
    return replaceRows("usr.unit_potentials (base_character_id, potential_points)", 2, values);
}

bool UnitModel::deletePotentialPoints() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.unit_potentials");
}

/*
 * Turns the unit, weapon and material records of an answer into models, stores them and returns
 * the models for the screens to show. Units from saveUnit go into the player's folder, while those
 * from parseAutoStackUnit do not. Both kinds join the latest captures, which successComplete saves
 * later.
 */
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/models/Player/My.h"

#include <algorithm>
#include <cstdlib>

UnitModel* BattleResultKeeper::saveUnit(const Fields& record) {
    UnitModel* unit = readUnit(record);
    if (!unit) return nullptr;
    // The catalogue knows it from now on; the unit itself still tells whether it is the first of its kind.
    const bool wasCaptured = unit->isCaptured();
    unit->setCaptured(true);
    unit->save();
    unit->setCaptured(wasCaptured);
    const auto isIt = [unit](const UnitModel* owned) { return owned->getSeq() == unit->getSeq(); };
    // A booked battle's unit may already be in the folder, so it is first looked up by its
    // sequence number.
    if (!isBooked || std::none_of(My::folder().begin(), My::folder().end(), isIt))
        My::folder().pushBack(unit);
    My::latestCaptures().pushBack(unit);
    return unit;
}

UnitModel* BattleResultKeeper::parseAutoStackUnit(const Fields& record) {
    UnitModel* unit = readUnit(record);
    if (!unit) return nullptr;
    unit->setSeq(-1);
    unit->setConsumed(true);
    if (!unit->isCaptured()) UnitModel::insertDictionary({unit->getId()});
    My::latestCaptures().pushBack(unit);
    return unit;
}

Vector<WeaponModel*> BattleResultKeeper::saveWeapons(const std::vector<Fields>& records) {
    Vector<WeaponModel*> weapons;
    for (const Fields& record : records) {
        WeaponModel* weapon = record.isMap() ? saveWeapon(record) : nullptr;
        if (!weapon) continue;
        // With several records the last weapon stays as the drop weapon.
        setDropWeapon(weapon);
        weapons.pushBack(weapon);
    }
    return weapons;
}

Vector<UnitModel*> BattleResultKeeper::saveMaterials(const Fields& counts) {
    Vector<UnitModel*> gained;
    for (const auto& [name, count] : counts.members()) {
        const int id = std::atoi(name.c_str());
        UnitModel* shown = UnitModel::createFromId(id);
        if (!shown) continue;
        UnitModel* stack = My::materialFolderOf(id);
        if (!stack) {
            stack = UnitModel::createFromId(id);
            My::materialFolder().pushBack(stack);
        }
        // Two models per kind: `stack` holds the total, `shown` the gain. With 5 owned and 3
        // gained they end at 8 and 3. The flag is copied before the stack is marked, or no
        // material could appear as new.
        shown->setCaptured(stack->isCaptured());
        shown->setCount(count.number());
        if (!isBooked) stack->setCount(stack->getCount() + count.number());
        stack->setCaptured(true);
        stack->save();
        gained.pushBack(shown);
    }
    return gained;
}

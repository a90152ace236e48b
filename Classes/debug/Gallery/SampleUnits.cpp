/*
 * Makes units from fixed values and simple arithmetic, so that the same count gives the same list
 * each time. The list is built one unit at a time through makeUnit, which fills in the limits that
 * all of them share.
 */
#include "Classes/debug/Gallery/SampleUnits.h"

#include "Classes/models/Unit/UnitModel.h"

UnitModel* gallery::makeUnit(int id, UnitColor color, int rarity, int level, int plus) {
    UnitModel* unit = UnitModel::create();
    unit->setId(id);
    unit->setColor(color);
    unit->setRarity(rarity);
    unit->setMaxRarity(6);
    unit->setLevel(level);
    unit->setLevelMax(80);
    unit->setHp(12345);
    unit->setHpPlusCount(plus);
    unit->setPlusLimit(150);
    unit->setBugMax(60);
    unit->setTypeName("Balanced");
    unit->setCount(5);
    for (const char* buff : {"hpBuffByPotential", "attackBuffByPotential"}) unit->setValue(buff, 0);
    return unit;
}

engine::Vector<UnitModel*> gallery::makeUnits(int count) {
    constexpr UnitColor kColors[] = {UnitColor::Red, UnitColor::Green, UnitColor::Blue, UnitColor::Yellow};
    constexpr const char* kNames[] = {"Ember Fox", "Thicket Bear", "Brook Otter", "Spark Hare"};
    engine::Vector<UnitModel*> units;
    for (int i = 0; i < count; ++i) {
        // The remainders keep rarity within 2 to 6 and level within 1 to 80, the limits that
        // makeUnit sets. For i = 1: id 2, green, rarity 4, level 38, plus 50.
        UnitModel* unit = makeUnit(1 + i % 30, kColors[i % 4], 2 + i * 7 % 5, 1 + i * 37 % 80, i % 3 * 50);
        unit->setSeq(i);
        unit->setName(kNames[i % 4]);
        unit->setCost(4 + i % 9);
        units.pushBack(unit);
    }
    return units;
}

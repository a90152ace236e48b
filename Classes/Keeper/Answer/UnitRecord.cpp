#include "Classes/Keeper/Answer/UnitRecord.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Log.h"

#include <map>

using Quorvane::Fields;

namespace {

// As the master data describe them, by unit and level: lists name the same ones again and again. Null:
// unknown.
using Masters = std::map<std::pair<int, int>, engine::RefPtr<UnitModel>>;

UnitModel* makeUnit(int id, int level, Masters& known) {
    auto [found, isNew] = known.try_emplace({id, level});
    if (isNew) {
        const auto rows =
            UnitModel::selectMastersInternal(Quorvane::SQLiteManager::getInstance(), id, level, level, "");
        if (!rows.empty()) {
            found->second = UnitModel::create();
            UnitModel::copyValues(rows.front(), found->second);
            found->second->setCount(1);
        }
    }
    if (found->second) {
        UnitModel* unit = UnitModel::create();
        UnitModel::copyValues(*found->second, unit);
        return unit;
    }
    AssertMessage(false, __FILE__, __LINE__, "not found unit[%d] or level[%d]", id, level);
    engine::log(engine::LogPriority::warning, "answer", "no unit %d of level %d", id, level);
    return nullptr;
}

}  // namespace

void readFigures(const Fields& record, UnitModel* unit) {
    static constexpr struct {
        const char* name;
        void (UnitModel::*set)(int);
    } kFigures[] = {
        {"hp_plus", &UnitModel::setHpPlusCount},
        {"attack_plus", &UnitModel::setAttackPlusCount},
        {"defense_plus", &UnitModel::setDefensePlusCount},
        {"heal_plus", &UnitModel::setHealPlusCount},
        {"bug", &UnitModel::setBug},
        {"potential_points", &UnitModel::setPotentialPoint},
        {"potential_bug", &UnitModel::setPotentialBug},
    };
    for (const auto& figure : kFigures) (unit->*figure.set)(record.number(figure.name));
    unit->setPlusLimit(GiftItemModel::kPlusLimit + record.number("limit_plus"));
    // Some forms lack these: the unit's own stay.
    if (record.has("folder_unit_no")) unit->setSeq(record.number("folder_unit_no"));
    if (record.has("experience")) unit->setExperience(record.number("experience"));
    if (record.has("favorite_flg")) unit->setFavorite(record.flag("favorite_flg"));
    if (record.has("is_auto_stack")) unit->setAutoEnhanceEnabled(record.flag("is_auto_stack"));
    if (record.has("skill_level")) unit->setSkillLevel(record.number("skill_level"));
}

namespace {

// Each weapon takes the next place, whatever its "slot" says.
void readWeapons(const std::vector<Fields>& records, UnitModel* unit) {
    const auto& places = unit->getWeaponSlots();
    std::size_t next = 0;
    for (const Fields& record : records) {
        if (next == places.size()) return;
        WeaponModel* weapon = WeaponModel::createFromId(record.number("accessor_id"));
        if (!weapon) continue;
        // Results spell it in their own way.
        weapon->setExperience(record.number(record.has("exprience") ? "exprience" : "experience"));
        weapon->setProbability(record.real("probability_in_percent"));
        weapon->setSlot(record.number("slot"));
        places[next++]->setWeapon(weapon);
    }
}

}  // namespace

static UnitModel* readUnit(const Fields& record, bool withSkin, bool isOthers, Masters& known) {
    int level = record.number("level");
    for (const char* name : {"character_level", "unit_level"}) {
        if (record.has(name)) level = record.number(name);
    }
    UnitModel* unit = makeUnit(record.number("character_id"), level, known);
    if (!unit) return nullptr;
    if (withSkin) unit->setCurrentSkin(UnitSkinModel::createFromId(record.number("skin_id"), 0));
    readFigures(record, unit);
    if (isOthers) unit->setSeq(-1);  // before its slots are asked for, or they hold this player's weapons
    if (record.has("accessors")) readWeapons(record.list("accessors"), unit);
    return unit;
}

UnitModel* readUnit(const Fields& record, bool withSkin) {
    Masters none;
    return readUnit(record, withSkin, false, none);
}

UnitModel* readOthersUnit(const Fields& record, bool withSkin) {
    Masters none;
    return readUnit(record, withSkin, true, none);
}

engine::Vector<UnitModel*> readUnits(const std::vector<Fields>& records) {
    Masters known;
    engine::Vector<UnitModel*> units;
    for (const Fields& record : records) {
        if (UnitModel* unit = readUnit(record, false, false, known)) units.pushBack(unit);
    }
    return units;
}

UnitModel* readGrownUnit(const Fields& record, UnitModel* unit) {
    Masters none;
    UnitModel* grown = makeUnit(unit->getId(), record.number("level"), none);
    if (!grown) return nullptr;
    grown->setSeq(unit->getSeq());
    grown->setFavorite(unit->isFavorite());
    readFigures(record, grown);
    grown->setAutoEnhanceEnabled(unit->isAutoEnhanceEnabled() && grown->getBug() < grown->getBugMax());
    return grown;
}

engine::ValueMap writeUnit(UnitModel* unit) {
    engine::ValueVector weapons;
    for (WeaponModel* weapon : unit->getWeapons()) {
        int place = static_cast<int>(weapons.size()) + 1;
        weapons.push_back(engine::ValueMap{{"slot", place}, {"accessor_id", weapon->getWeaponId()}});
    }
    SkillModel* skill = unit->getSkill();
    return {{"folder_unit_no", unit->getSeq()},
            {"character_id", unit->getId()},
            {"level", unit->getLevel()},
            {"hp_plus", unit->getHpPlusCount()},
            {"attack_plus", unit->getAttackPlusCount()},
            {"defense_plus", unit->getDefensePlusCount()},
            {"heal_plus", unit->getHealPlusCount()},
            {"limit_plus", unit->getPlusLimit() - GiftItemModel::kPlusLimit},
            {"bug", unit->getBug()},
            {"potential_points", unit->getPotentialPoint()},
            {"potential_bug", unit->getPotentialBug()},
            {"skill_level", skill ? skill->getLevel() : 0},
            {"accessors", std::move(weapons)}};
}

/*
 * Reads the row of a lent unit and builds the unit from it. loadFromId copies the columns into a
 * status record; loadUnitFromId creates a unit from the record's character and level and then sets
 * skill level, plus values and bugs on it. The record serves only as a carrier there, and its
 * helpUnitLink isn't passed to the unit.
 */
#include "Classes/models/Unit/HelpUnitStatusModel.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

using Quorvane::SQLiteManager;

HelpUnitStatusModel* HelpUnitStatusModel::create() {
    return engine::make<HelpUnitStatusModel>();
}

std::vector<HelpUnitStatusModel::Row> HelpUnitStatusModel::selectValues(SQLiteManager* db,
                                                                        int helpUnitStatusId) {
    return db->getValuesForKeys(
        "SELECT help_unit_status_id, character_id, level, skill_level, limit_plus, hp_plus, attack_plus, "
        "defense_plus, heal_plus, bug, help_unit_link FROM mst.help_unit_status WHERE help_unit_status_id = "
        "?",
        {helpUnitStatusId});
}

HelpUnitStatusModel* HelpUnitStatusModel::loadFromId(int id) {
    HelpUnitStatusModel* status = create();
    const auto rows = selectValues(SQLiteManager::getInstance(), id);
    // An unknown id gives the fresh record, whose characterId of 0 then tells loadUnitFromId that
    // there is nothing to build.
    if (rows.empty()) return status;
    RowReader next(rows[0]);
    // The pointers stand in the order of the SELECT, so the first cell goes to the first field and
    // so on; a column changed there must change here too.
    for (int* field : {&status->helpUnitStatusId, &status->characterId, &status->level, &status->skillLevel,
                       &status->limitPlus, &status->hpPlus, &status->attackPlus, &status->defencePlus,
                       &status->healPlus, &status->bug, &status->helpUnitLink}) {
        *field = next.number();
    }
    return status;
}

UnitModel* HelpUnitStatusModel::loadUnitFromId(int id) {
    const HelpUnitStatusModel* status = loadFromId(id);
    UnitModel* unit =
        status->characterId > 0 ? UnitModel::createFromId(status->characterId, status->level) : nullptr;
    if (!unit) return nullptr;
    // A unit may have no skill; the stored skill level is then left out.
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(status->skillLevel);
    // The column holds only what goes beyond the common limit: 0 leaves kPlusLimit, 10 gives
    // kPlusLimit + 10.
    unit->setPlusLimit(GiftItemModel::kPlusLimit + status->limitPlus);
    unit->setHpPlusCount(status->hpPlus);
    unit->setAttackPlusCount(status->attackPlus);
    unit->setDefensePlusCount(status->defencePlus);
    unit->setHealPlusCount(status->healPlus);
    unit->setBug(status->bug);
    return unit;
}

#include "Classes/Keeper/Answer/UnitRecord.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Log.h"

// Stand-in: weapons and skins aren't read yet.
UnitModel* readUnit(const Quorvane::Fields& record, bool) {
    int id = record.number("character_id");
    int level = record.number(record.has("character_level") ? "character_level" : "level");
    UnitModel* unit = UnitModel::createFromId(id, level);
    if (!unit) {
        engine::log(engine::LogPriority::warning, "answer", "no unit %d of level %d", id, level);
        return nullptr;
    }
    if (record.has("folder_unit_no")) unit->setSeq(record.number("folder_unit_no"));
    unit->setHpPlusCount(record.number("hp_plus"));
    unit->setAttackPlusCount(record.number("attack_plus"));
    unit->setDefensePlusCount(record.number("defense_plus"));
    unit->setHealPlusCount(record.number("heal_plus"));
    unit->setPlusLimit(record.number("limit_plus") + GiftItemModel::kPlusLimit);
    unit->setBug(record.number("bug"));
    unit->setPotentialPoint(record.number("potential_points"));
    unit->setPotentialBug(record.number("potential_bug"));
    unit->setFavorite(record.flag("favorite_flg"));
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(record.number("skill_level"));
    return unit;
}

engine::ValueMap writeUnit(UnitModel* unit) {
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
            {"skill_level", skill ? skill->getLevel() : 0}};
}

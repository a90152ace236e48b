// Where a battle takes place, and whom the party meets there.
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Enemy/EnemySkillModel.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/FloorModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "platform/engine/base/Log.h"

#include <cmath>

namespace {

int draw(std::size_t count) {
    return RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(static_cast<int>(count));
}

// One for somebody in the party, else one for everybody; none where there are none. `place`: a stage or a
// floor.
template <class Place>
void addHint(Battle::Model* model, Place* place, const BattleInformationModel* battle) {
    std::vector<int> ids;
    for (const CoopUnitModel* fighter : battle->coopUnits) {
        ids.push_back(fighter->getUnitModel()->getBaseUnitId());
    }
    Vector<HintModel*> hints = place->getHints(ids);
    if (hints.empty()) hints = place->getHints();
    if (hints.empty()) return;
    const HintModel* hint = hints[static_cast<std::size_t>(draw(hints.size()))];
    model->SetValue("hint", hint->getHint());
    model->SetValue("hint_title", hint->getTitle());
    model->SetValue("hint_image", hint->getFilename());
    for (const CoopUnitModel* fighter : battle->coopUnits) {
        if (fighter->getUnitModel()->getBaseUnitId() != hint->getBaseCharacterId()) continue;
        model->SetValue("hint_character_id", fighter->getUnitModel()->getId());
        break;
    }
}

void describeStage(Battle::Model* area, const BattleInformationModel* battle) {
    const AreaModel* quest = battle->getArea();
    StageModel* stage = battle->getStage();
    area->SetValue("area_id", quest->getAreaId());
    area->SetValue("area_name", quest->getName());
    area->SetValue("stage_id", stage->getStageId());
    area->SetValue("stage_name", stage->getNameWithoutDifficulty());
    if (const auto* traversal = dynamic_cast<const TraversalAreaModel*>(quest))
        area->SetValue("traversal_schedule_id", traversal->getScheduleId());
    area->SetValue("difficulty_name", stage->getDifficultyName());
    area->SetValue("rank_exp", stage->getRankExperience());
    area->SetValue("background_id", stage->getBackgroundId());
    area->SetValue("bgm_id", stage->getBgmId());
    area->SetValue("boss_bgm_id", stage->getBossBgmId());
    area->SetValue("boss_last_bgm_id", stage->getBossLastBgmId());
    area->SetValue("continue_limit", stage->getContinueLimit());
    area->SetValue("options", quest->getOptions());
    area->SetValue("quest_type", static_cast<int>(quest->getType()));
    area->SetValue("stage_type", static_cast<int>(stage->getType()));
    area->SetValue("chat_type", static_cast<int>(stage->getChatType()));
    area->SetValue("tile_type", static_cast<int>(quest->getTileType()));
}

// Who it is: the enemy's first form, and each form itself.
void describeCharacter(Battle::Model* model, const EnemyStateModel* form) {
    model->SetValue("name", form->getName());
    model->SetValue("base_unit_id", form->getBaseCharacterId());
    model->SetValue("size", form->getSize());
    model->SetValue("attribute", static_cast<int>(form->getColor()));
    model->SetValue("rarity", form->getRarity());
    model->SetValue("tribe_main", form->getTribe());
    model->SetValue("tribe_main_name", form->getTribeName());
    model->SetValue("tribe_sub", form->getSubTribe());
    model->SetValue("tribe_sub_name", form->getSubTribeName());
    model->SetValue("type", form->getType());
    model->SetValue("type_name", form->getTypeName());
}

void describeFigures(Battle::Model* model, const EnemyStateModel* form) {
    const auto health =
        static_cast<long long>(std::ceil(static_cast<float>(form->getHp()) * form->getHpCoefficient()));
    model->SetValue("level", form->getLevel());
    model->SetValue("hp", health);
    model->SetValue("max_hp", health);
    model->SetValue("attack", static_cast<long long>(std::ceil(static_cast<float>(form->getAttack()) *
                                                               form->getAttackCoefficient())));
    model->SetValue("defense", static_cast<long long>(form->getDefense() + form->getDefenseCorrection()));
    // Not all of them act in the same turn.
    const int speed = form->getSpeed();
    int turn = speed;
    if (speed <= 1) {
        turn += draw(2);
    } else {
        const int first = draw(2), second = draw(2);
        turn -= first * second;
    }
    model->SetValue("turn", turn);
    model->SetValue("speed", speed);
}

// Many players fight the same one: it keeps the wounds that it has.
void takeOverBoss(Battle::Model* model, const BattleInformationModel* battle) {
    auto write = [model](long long health, long long maxHealth, long long attack, long long defense) {
        model->SetValue("hp", health);
        model->SetValue("max_hp", maxHealth);
        model->SetValue("attack", attack);
        model->SetValue("defense", defense);
    };
    const auto* stage = dynamic_cast<RaidStageModel*>(battle->getStage());
    if (const RaidModel* raid = stage ? stage->getRaidModel() : nullptr)
        write(raid->getCurrentHp(), raid->getMaxHp(), raid->getAttack(), raid->getDefense());
    if (const TotalWarModel* war = battle->getTotalWarModel())
        write(war->hp, war->maxHp, war->attack, war->defense);
}

void addSkill(Battle::Model* form, const EnemySkillModel* source) {
    auto* skill = static_cast<Battle::SkillModelBase*>(addPart(form, "EnemySkillModelBase"));
    skill->init(source->getEffectParameter().c_str());
    skill->SetValue("skill_name", source->getName());
    skill->SetValue("skill_comment", source->getDescription());
    skill->SetValue("skill_title", source->getTitle());
    skill->SetValue("skill_name_time", source->getNameTime());
    skill->SetValue("skill_description_time", source->getDescriptionTime());
    skill->SetValue("attention_type", static_cast<int>(source->getAttentionType()));
    skill->SetValue("invoke_skill_id", source->getId());
    skill->SetValue("invoke_rate", source->getInvokeRate());
    skill->SetValue("invoke_times", source->getInvokeTimes());
    skill->SetValue("invoke_priority", source->getInvokePriority());
    skill->SetValue("invoke_every_time_count", source->getInvokeEveryTimeCount());
    skill->SetValue("invoke_upper_hp_rate", source->getInvokeUpperHpRate());
    skill->SetValue("invoke_lower_hp_rate", source->getInvokeLowerHpRate());
    skill->SetValue("invoke_unit_skill_trigger", source->isInvokeUnitSkillTrigger() ? 1 : 0);
    skill->SetValue("invoke_first_time", source->isInvokeFirstTime() ? 1 : 0);
    skill->SetValue("invoke_first_target_id", source->getInvokeFirstTargetId());
    skill->SetValue("invoke_own_dead_target_id", source->getInvokeOwnDeadTargetId());
    skill->SetValue("invoke_anti_target_id", source->getInvokeAntiTarget());
    skill->SetValue("invoke_neighbor_dead_id", source->getInvokeNeighborDeadId());
    skill->SetValue("invoke_panel_break_count", source->isInvokePanelBreakCount() ? 1 : 0);
    skill->SetValue("invoke_panel_remain_count", source->isInvokePanelRemainCount() ? 1 : 0);
    skill->SetValue("invoke_panel_attribute", source->getInvokePanelAttribute());
    skill->SetValue("invoke_panel_type", source->getInvokePanelType());
    skill->SetValue("invoke_panel_status", source->getInvokePanelStatus());
    skill->SetValue("invoke_panel_count", source->getInvokePanelCount());
    skill->SetValue("invoke_upper_lock_panel_count", source->getInvokeUpperLockPanelCount());
    skill->SetValue("invoke_lower_lock_panel_count", source->getInvokeLowerLockPanelCount());
}

void addEgg(Battle::Model* enemy, const char* type, int id, EggColor color) {
    Battle::Model* drop = addPart(enemy, "DropModel");
    drop->SetValue("egg_id", id);
    drop->SetValue("egg_rare", static_cast<int>(color));
    drop->SetValue("egg_type", std::string(type));
}

// At most one egg, and always bits.
void addDrops(Battle::Model* enemy, const EnemyModel* source, const BattleInformationModel* battle,
              bool isLastFloor) {
    const QuestType type = battle->getArea()->getType();
    const bool isForWeapons =
        type == QuestType::Accessor || type == QuestType::DailyAccessor || type == QuestType::WeeklyAccessor;
    if (isForWeapons && battle->dropWeaponId > 0) {
        const WeaponModel* weapon = isLastFloor ? WeaponModel::createFromId(battle->dropWeaponId) : nullptr;
        if (weapon) addEgg(enemy, "weapon", battle->dropWeaponId, weapon->getEggColor());
    } else if (source->getDropUnitId() > 0) {
        if (const UnitModel* unit = UnitModel::createFromId(source->getDropUnitId()))
            addEgg(enemy, "unit", source->getDropUnitId(), unit->getEggColor());
    } else if (source->getDropItemId() > 0) {
        if (const ItemModel* item = ItemModel::createFromId(source->getDropItemId(), false))
            addEgg(enemy, "item", source->getDropItemId(), item->getEggColor());
    }
    addPart(enemy, "DropModel")->SetValue("bit", source->getDropBits());
}

void addForms(Battle::Model* enemy, const Vector<EnemyStateModel*>& forms,
              const BattleInformationModel* battle) {
    int number = 0;
    for (const EnemyStateModel* source : forms) {
        Battle::Model* form = makePart("EnemyStateDataModel");
        form->SetValue("state_no", number++);
        form->SetValue("state_unit_id", source->getId());
        describeCharacter(form, source);
        describeFigures(form, source);
        takeOverBoss(form, battle);
        for (const EnemySkillModel* skill : source->getSkills()) addSkill(form, skill);
        enemy->AddChild(form);
    }
}

}  // namespace

BattleMediator::BattleModel* BattleMediator::createAreaModel(BattleInformationModel* battle,
                                                             const Progress& progress) {
    auto tell = [&] {
        if (progress) progress();
    };
    Battle::Model* area = makePart("AreaModel");
    describeStage(area, battle);
    tell();
    addHint(area, battle->getStage(), battle);
    tell();
    addPart(area, "DropAggregateModel");
    const QuestType type = battle->getArea()->getType();
    const Vector<FloorModel*> places = battle->getStage()->getFloors();
    const std::size_t count = battle->floorEnemies.size();
    for (std::size_t i = 0; i < count; ++i) {
        Battle::Model* floor = addPart(area, "FloorModel");
        floor->SetValue("floor_index", static_cast<int>(i) + 1);
        if (i < places.size()) addHint(floor, places[i], battle);
        int index = 0;
        for (EnemyModel* source : battle->floorEnemies[i]) {
            const Vector<EnemyStateModel*>& forms = source->getSoulList();
            if (forms.empty()) {
                engine::log(engine::LogPriority::error, "battle", "An enemy on floor %zu is nobody", i + 1);
                continue;
            }
            Battle::Model* enemy = addPart(floor, "EnemyModel");
            enemy->SetValue("index", ++index);
            enemy->SetValue("unit_id", forms.front()->getId());
            enemy->SetValue("state_max", static_cast<int>(forms.size()));
            describeCharacter(enemy, forms.front());
            if (type == QuestType::Raid || type == QuestType::TotalWar)
                enemy->SetValue("gravity_damage_cut", 1);
            addForms(enemy, forms, battle);
            addDrops(enemy, source, battle, i + 1 == count);
            tell();
        }
        tell();
    }
    tell();
    return area;
}

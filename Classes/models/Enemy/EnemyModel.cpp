#include "Classes/models/Enemy/EnemyModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Log.h"

#include <map>

using Quorvane::Fields;
using Quorvane::SQLiteManager;

namespace {

// A form on its floor.
struct Placement {
    int characterId, level, speed;
    long long skillSetId;
    float hpCoefficient, attackCoefficient;
    int defenseCorrection;

    explicit Placement(RowReader& in)
        : characterId(in.number()),
          level(in.number()),
          speed(in.number()),
          skillSetId(in.bigNumber()),
          hpCoefficient(in.real()),
          attackCoefficient(in.real()),
          defenseCorrection(in.number()) {}

    EnemyStateModel* createForm() const {  // null when the master data lack it
        EnemyStateModel* form = EnemyStateModel::create(characterId, level);
        if (!form) return nullptr;
        form->setSpeed(speed);
        form->setSkills(EnemySkillModel::getSkills(skillSetId));
        form->setHpCoefficient(hpCoefficient);
        form->setAttackCoefficient(attackCoefficient);
        form->setDefenseCorrection(defenseCorrection);
        return form;
    }
};

}  // namespace

EnemyModel* EnemyModel::create() {
    auto* model = new EnemyModel;
    model->autorelease();
    return model;
}

EnemyModel* EnemyModel::create(int characterId) {
    EnemyModel* enemy = create();
    return enemy->selectValues(SQLiteManager::getInstance(), characterId, -1) ? enemy : nullptr;
}

EnemyModel* EnemyModel::create(const std::vector<CharacterAndLevel>& pairs) {
    EnemyModel* enemy = create();
    return enemy->load(pairs) ? enemy : nullptr;
}

UnitColor EnemyModel::toColor(const std::string& text) {
    return UnitModel::toColor(text);
}

// ---- By the master data ----

bool EnemyModel::load(const std::vector<CharacterAndLevel>& pairs) {
    return selectValues(SQLiteManager::getInstance(), pairs);
}

bool EnemyModel::selectValues(SQLiteManager* db, int characterId, int level) {
    const auto rows =
        EnemyStateModel::selectRows(db, "c.character_id = ? AND l.level >= ?", {characterId, level});
    if (rows.empty()) return false;
    forms.pushBack(EnemyStateModel::createFromRow(rows.front(), true));
    return true;
}

bool EnemyModel::selectValues(SQLiteManager* db, const std::vector<CharacterAndLevel>& pairs) {
    std::string conditions;
    engine::ValueVector values;
    for (const auto& [characterId, level] : pairs) {
        conditions += std::string(conditions.empty() ? "" : " OR ") + "(c.character_id = ? AND l.level = ?)";
        values.emplace_back(characterId);
        values.emplace_back(level);
    }
    const auto rows = EnemyStateModel::selectRows(db, conditions, values);
    if (rows.empty()) return false;
    std::map<CharacterAndLevel, const EnemyStateModel::Row*> byPair;
    for (const auto& row : rows) {
        RowReader in(row);
        const int characterId = in.number();
        byPair[{characterId, in.number()}] = &row;
    }
    // What the server says of the forms goes by their places, so each pair gets one.
    for (const CharacterAndLevel& pair : pairs) {
        const auto found = byPair.find(pair);
        forms.pushBack(
            EnemyStateModel::createFromRow(found == byPair.end() ? rows.front() : *found->second, true));
    }
    return true;
}

engine::Vector<EnemyModel*> EnemyModel::getEnemies(int questId, int stageId, int floorId) {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.character_id, a.level, a.speed, a.skill_set_id, a.hp_coefficient, a.attack_coefficient, "
        "a.defense_correction, coalesce(b.character_id, 0), coalesce(b.level, 0), coalesce(b.speed, 0), "
        "coalesce(b.skill_set_id, 0), coalesce(b.hp_coefficient, 0), coalesce(b.attack_coefficient, 0), "
        "coalesce(b.defense_correction, 0), a.fix_count, a.incidence, a.boss_flg, a.drop_unit_id, "
        "a.drop_unit_level, a.drop_unit_rare, a.drop_unit_rate, a.hp_plus, a.attack_plus, a.defense_plus, "
        "a.heal_plus, a.skill_level, a.bug, a.drop_item_id, a.drop_item_count, a.drop_item_rate "
        "FROM mst.enemy_habitats a LEFT JOIN mst.enemy_habitat_states b "
        "ON b.quest_id = a.quest_id AND b.stage_id = a.stage_id AND b.floor_id = a.floor_id "
        "AND b.seq_no = a.seq_no "
        "WHERE a.quest_id = ? AND a.stage_id = ? AND a.floor_id = ? "
        "ORDER BY a.character_id, a.level, b.state_no",
        {questId, stageId, floorId});
    auto formOf = [&](const char* table, const Placement& placement) {
        EnemyStateModel* form = placement.createForm();
        if (!form) {
            engine::log(engine::LogPriority::warning, "EnemyModel", "%s %d-%d-%d: no enemy %d of level %d",
                        table, questId, stageId, floorId, placement.characterId, placement.level);
        }
        return form;
    };

    engine::Vector<EnemyModel*> enemies;
    EnemyModel* enemy = nullptr;  // null also while that of the present rows has no first form
    CharacterAndLevel last{-1, -1};
    for (const auto& row : rows) {  // one for each further form
        RowReader in(row);
        const Placement own(in), further(in);
        if (last != CharacterAndLevel{own.characterId, own.level}) {
            last = {own.characterId, own.level};
            EnemyStateModel* form = formOf("enemy_habitats", own);
            enemy = form ? create() : nullptr;
            if (enemy) {
                enemies.pushBack(enemy);
                enemy->forms.pushBack(form);
                enemy->readHabitat(in);
            }
        }
        if (!enemy || further.characterId <= 0) continue;
        if (EnemyStateModel* form = formOf("enemy_habitat_states", further)) enemy->forms.pushBack(form);
    }
    return enemies;
}

void EnemyModel::readHabitat(RowReader& in) {
    fixCount = in.number();
    incidence = in.number();
    bossFlg = in.number();
    dropUnitId = in.number();
    dropUnitLevel = in.number();
    dropUnitRarity = in.number();
    dropUnitRate = in.real();
    dropUnitHpPlus = in.number();
    dropUnitAttackPlus = in.number();
    dropUnitDefensePlus = in.number();
    dropUnitHealPlus = in.number();
    dropUnitSkillLevel = in.number();
    dropUnitBug = in.number();
    dropItemId = in.number();
    dropItemCount = in.number();
    dropItemRate = in.real();
}

// ---- By the server ----

EnemyModel* EnemyModel::createWithJsonValue(const Fields& record) {
    EnemyModel* enemy = create();
    return enemy->loadFrom(record) ? enemy : nullptr;
}

bool EnemyModel::loadFrom(const Fields& record) {
    const std::vector<Fields> states = record.list("states");
    std::vector<CharacterAndLevel> pairs;
    for (const Fields& state : states)
        pairs.emplace_back(state.number("character_id"), state.number("level"));
    if (pairs.empty() || !load(pairs)) {
        engine::log(engine::LogPriority::warning, "EnemyModel", "no enemy %d of level %d",
                    pairs.empty() ? 0 : pairs[0].first, pairs.empty() ? 0 : pairs[0].second);
        return false;
    }
    dropBits = record.number("drop_bits");
    dropUnitId = record.number("drop_unit_id");
    dropUnitLevel = record.number("drop_unit_level");
    dropUnitRarity = record.number("drop_unit_rare");
    dropItemId = record.number("drop_item_id");
    for (std::size_t i = 0; i < forms.size(); ++i) {
        EnemyStateModel* form = forms[i];
        const Fields& state = states[i];
        form->setSpeed(state.number("speed"));
        if (state.has("hp_coefficient")) form->setHpCoefficient(state.real("hp_coefficient"));
        if (state.has("attack_coefficient")) form->setAttackCoefficient(state.real("attack_coefficient"));
        if (state.has("defense_correction")) form->setDefenseCorrection(state.number("defense_correction"));
        form->setSkills(EnemySkillModel::getSkills(state.bigNumber("skill_set_id")));
    }
    return true;
}

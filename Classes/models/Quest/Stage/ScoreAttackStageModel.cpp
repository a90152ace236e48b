/*
 * Adds to a plain stage what a scored one needs: the player's stored results and the conditions
 * under which units earn a bonus. Stage lists come from the queries of `StageModel` and pass
 * through `ofKind`, which keeps the scored ones. Results and bonuses are read by quest and stage
 * id at the first question and then held in the model, where an empty list counts as not yet read.
 * `insertResults` writes the rows that `selectResults` later turns back into objects, so both must
 * agree on the columns and on the party's JSON. A model that already holds results doesn't notice
 * a later insert or delete until `selectResults` finds rows again.
 */
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Json.h"

#include <cstdio>

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::Fields;
using Quorvane::SQLiteManager;

namespace {

// Those that are scored. With an area, they know it without keeping it alive.
Vector<ScoreAttackStageModel*> ofKind(const Vector<StageModel*>& stages, AreaModel* area = nullptr) {
    Vector<ScoreAttackStageModel*> scored;
    for (StageModel* stage : stages) {
        // Stages of another class give null here and are left out, so the list may be shorter than
        // the one given; the order stays.
        auto* found = dynamic_cast<ScoreAttackStageModel*>(stage);
        if (!found) continue;
        if (area) {
            // `area` is a counted reference and `fixedArea` a weak one. An area that holds these
            // stages would be kept alive by them in a circle if the first stayed set. `getArea`
            // asks the weak one first, so the stage still finds its area.
            found->setArea(nullptr);
            found->setFixedArea(area);
        }
        scored.pushBack(found);
    }
    return scored;
}

// Null for a unit that the master data lack.
UnitModel* readMember(const Fields& member) {
    UnitModel* unit =
        GiftItemModel::create("unit", member.number("character_id"), 1, member.number("level"),
                              member.number("hp_plus"), member.number("attack_plus"),
                              member.number("defense_plus"), member.number("heal_plus"),
                              member.number("limit_plus"), member.number("skill_level"), member.number("bug"),
                              member.number("potential_points"), member.number("potential_bug"))
            ->getUnit();
    // A null unit stays null, and its slot in the team is then set to null, so the members after
    // it keep their positions.
    if (unit) unit->setCurrentSkin(UnitSkinModel::createFromId(member.number("skin_id"), 0));
    return unit;
}

// The last one was the helper.
void readParty(const std::string& text, ScoreAttackResultModel* result) {
    Value party;
    engine::parseJson(text, party, engine::JsonNumbers::allDouble);
    const auto members = Fields(party).list();
    auto* team = TeamModel::create();
    // Written as `i + 1 < size` because the size is unsigned: `size - 1` would wrap round for an
    // empty party. Of five members, 0 to 3 go to the team's slots 0 to 3, and number 4 is left for
    // the helper.
    for (std::size_t i = 0; i + 1 < members.size(); ++i) {
        team->setUnit(static_cast<int>(i), readMember(members[i]));
    }
    // The team is set before the test for an empty party, so such a result has a team without
    // units and gets no helper here.
    result->setTeam(team);
    if (members.empty()) return;
    auto* owner = PlayerModel::create();
    // Of the helper's player just the id is known from the party; nothing else is filled in here.
    owner->setId(members.back().number("owner"));
    auto* helper = FriendModel::create();
    helper->setPlayer(owner);
    helper->setHelper(readMember(members.back()));
    result->setHelper(helper);
}

}  // namespace

ScoreAttackStageModel::ScoreAttackStageModel() = default;
ScoreAttackStageModel::~ScoreAttackStageModel() = default;

ScoreAttackStageModel* ScoreAttackStageModel::create() {
    auto* model = new ScoreAttackStageModel;
    model->autorelease();
    return model;
}

ScoreAttackStageModel* ScoreAttackStageModel::create(int questId, int stageId) {
    // Null both when there is no such stage and when it exists but isn't scored, since the cast
    // passes null on.
    return dynamic_cast<ScoreAttackStageModel*>(StageModel::create(questId, stageId, nullptr));
}

Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getStages(int questId) {
    return ofKind(StageModel::getStages(questId));
}

Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getStages(AreaModel* area) {
    return ofKind(StageModel::getStages(area), area);
}

Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getAvailableStages(int questId) {
    return ofKind(StageModel::getAvailableStages(questId));
}

Vector<ScoreAttackStageModel*> ScoreAttackStageModel::getAvailableStages(AreaModel* area) {
    return ofKind(StageModel::getAvailableStages(area), area);
}

// ---- The player's results ----

Vector<ScoreAttackResultModel*>& ScoreAttackStageModel::getResults() {
    if (results.empty()) selectResults(SQLiteManager::getInstance());
    // The reference is to the model's own list: a later `selectResults` that finds rows empties
    // and refills it.
    return results;
}

bool ScoreAttackStageModel::selectResults(SQLiteManager* db) {
    const auto rows = db->getValuesForKeys(
        "SELECT total_score, field_score, clear_bonus, unit_bonus, evaluation_id, party "
        "FROM usr.score_attack_quests WHERE quest_id = ? AND stage_id = ? ORDER BY score_attack_quest_no",
        {getAreaId(), getStageId()});
    // Leaves before the list is cleared, so without rows the results held so far stay as they are.
    if (rows.empty()) return false;
    results.clear();
    for (const Row& row : rows) {
        // Each read takes the next column, so the reads below must follow the order of the SELECT,
        // with the party last.
        RowReader next(row);
        auto* result = ScoreAttackResultModel::create();
        // The total is read with the wider reader, unlike the field score and the clear bonus.
        result->setScore(next.bigNumber());
        result->setFieldScore(next.number());
        result->setClearBonus(next.number());
        result->setUnitBonus(next.real());
        auto* mark = ScoreAttackEvaluationModel::createFromId(getAreaId(), getStageId(), next.number());
        // Without a matching evaluation the result keeps the one it was created with.
        if (mark) result->setEvaluation(mark->getEvaluation());
        readParty(next.text(), result);
        results.pushBack(result);
    }
    return true;
}

bool ScoreAttackStageModel::deleteAllResults() {
    // There is no condition: the results of all quests and stages go, not just those of one stage.
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.score_attack_quests");
}

bool ScoreAttackStageModel::insertResults(const engine::ValueVector& list) {
    ValueVector rows;
    // Counts through the whole list, not per stage. Two results of one stage and then one of
    // another get 1, 2 and 3; `selectResults` sorts by this number and so gets back the order of
    // the list within each stage.
    int number = 0;
    for (const Value& entry : list) {
        const Fields result(entry);
        char unitBonus[32];  // without the digits that a float doesn't have
        // `%g` keeps six significant digits: a float 1.2, which is about 1.2000000477 as a double,
        // is written as "1.2".
        std::snprintf(unitBonus, sizeof unitBonus, "%g", result.real("unit_bonus"));
        // The values must stand in the order of the column list below. A braced list is evaluated
        // from left to right, and `++number` runs once per entry.
        for (Value& value : ValueVector{result.number("quest_id"), result.number("stage_id"), ++number,
                                        result.number("total_score"), result.number("field_score"),
                                        result.number("clear_bonus"), unitBonus,
                                        result.number("evaluation_id"), result.text("party")}) {
            rows.push_back(std::move(value));
        }
    }
    // The values lie flat, one row after the other, and 9 is the number of columns that make a
    // row: two results give 18 values.
    return replaceRows(
        "usr.score_attack_quests (quest_id, stage_id, score_attack_quest_no, total_score, "
        "field_score, clear_bonus, unit_bonus, evaluation_id, party)",
        9, rows);
}

// ---- Which units raise the score ----

std::vector<ScoreAttackStageModel::Bonus> ScoreAttackStageModel::getBonuses() {
    // A stage without bonuses asks the database again at each call, since an empty list looks like
    // an unread one. The caller gets a copy.
    if (bonuses.empty()) selectBonuses(SQLiteManager::getInstance());
    return bonuses;
}

bool ScoreAttackStageModel::selectBonuses(SQLiteManager* db) {
    // Cleared before the query, unlike the results: when no rows come, the old bonuses are gone
    // and the answer is still true.
    bonuses.clear();
    // The dates are read but not filtered by, so bonuses outside their period are in the list,
    // too; whoever uses them has to compare the dates.
    for (const Row& row : db->getValuesForKeys(
             "SELECT bonus_type, condition, operator, param, start_date, end_date "
             "FROM mst.score_attack_unit_bonus_conditions WHERE quest_id = ? AND stage_id = ? "
             "ORDER BY score_attack_unit_bonus_condition_id",
             {getAreaId(), getStageId()})) {
        RowReader next(row);
        Bonus bonus;
        bonus.target = Bonus::toTarget(next.text());
        bonus.condition = next.text();
        bonus.conditionOperator = next.text();
        bonus.param = next.real();
        bonus.startDate = next.date(DateTime::unlimited());
        bonus.endDate = next.date(DateTime::unlimited());
        bonuses.push_back(bonus);
    }
    return true;
}

ScoreAttackStageModel::Bonus::Target ScoreAttackStageModel::Bonus::toTarget(const std::string& text) {
    static constexpr Word<Target> kTargets[] = {
        {"type", Target::Type},      {"tribe", Target::Tribe},     {"cost", Target::Cost},
        {"color", Target::Color},    {"ability", Target::Ability}, {"bug", Target::Bug},
        {"base_id", Target::BaseId},
    };
    // A word that isn't in the table counts as `Type`; no error is told.
    return valueOfWord(kTargets, text, Target::Type);
}

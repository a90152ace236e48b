// What the player should know of a stage before it begins, and what opens it.
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Quest/Stage/RecommendStageData.h"
#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

// Answers what a stage's master data says about it: texts, rules, gimmicks, boss information and
// hints to show beforehand, the stages that follow it, the price of opening it, and the stage
// recommended now. The SQL in these methods runs through one helper with bound values, and columns
// are read in the order of the SELECT. Rules, gimmicks, boss text and hints stay in the stage once
// found; bonus texts, next stages and costs are queried again on each call.
std::vector<StageModel::Row> select(const char* sql, const ValueVector& values) {
    return SQLiteManager::getInstance()->getValuesForKeys(sql, values);
}

std::string language() {
    return Quorvane::Internal::DeviceWrapper::getLanguage();
}

// The queries compare this text with the start and end columns, so its format has to sort the way
// the dates in the tables do.
std::string now() {
    return DateTime::now(true).toString();
}

// A polygon cost is first held against the player's own balance, and any cost that is not met
// there against the item owned under the same code. Exactly enough counts as enough; an item the
// player doesn't own can't pay.
bool canPay(const ItemModel* cost) {
    if (cost->getCode() == "polygon" && My::player()->getPolygon() >= cost->getCount()) return true;
    const ItemModel* owned = My::itemOf(cost->getCode());
    return owned && owned->getCount() >= cost->getCount();
}

}  // namespace

std::vector<std::string> StageModel::getBonusTexts() {
    std::vector<std::string> texts;
    // A balloon without a stage_id holds for the whole quest, and an open start or end date sets
    // no limit on that side. ?4 is bound once and used for both ends.
    for (const Row& row : select("SELECT message FROM mst.quest_balloons_i18n WHERE language = ?1 "
                                 "AND quest_id = ?2 AND (stage_id = ?3 OR stage_id IS NULL) "
                                 "AND (start_date <= ?4 OR start_date IS NULL) "
                                 "AND (end_date >= ?4 OR end_date IS NULL) ORDER BY quest_balloon_id",
                                 {language(), areaId, stageId, now()})) {
        texts.push_back(row[0]);
    }
    return texts;
}

std::vector<std::string> StageModel::getRules() {
    if (ruleGroupId < 0) return {};
    // An empty result is not remembered, so a group without usable rows is queried again on the
    // next call. The inner joins also drop a rule that has no text in the current language.
    if (!rules.empty()) return rules;
    for (const Row& row :
         select("SELECT c.detail FROM mst.stage_rule_groups a "
                "JOIN mst.stage_rules b ON a.stage_rule_id = b.stage_rule_id AND b.is_deleted != 1 "
                "JOIN mst.stage_rules_i18n c ON b.stage_rule_id = c.stage_rule_id AND c.language = ? "
                "WHERE a.stage_rule_group_id = ? AND a.is_deleted != 1 ORDER BY a.stage_rule_id",
                {language(), ruleGroupId})) {
        rules.push_back(row[0]);
    }
    return rules;
}

Vector<GimmickModel*> StageModel::getGimmicks() {
    if (gimmickGroupId < 0) return {};
    // The returned list is a copy, but it holds the same GimmickModel objects as the stage's own
    // list.
    if (!gimmicks.empty()) return gimmicks;
    for (const Row& row :
         select("SELECT a.stage_gimmick_id, b.type, a.importance FROM mst.stage_gimmick_groups a "
                "JOIN mst.stage_gimmicks b ON a.stage_gimmick_id = b.stage_gimmick_id AND b.is_deleted != 1 "
                "WHERE a.stage_gimmick_group_id = ? AND a.is_deleted != 1 ORDER BY a.stage_gimmick_id",
                {gimmickGroupId})) {
        RowReader next(row);
        auto* gimmick = GimmickModel::create();
        gimmick->setGimmickId(next.number());
        gimmick->setGimmickType(toGimmickType(next.text()));
        gimmick->setGimmickImportance(toGimmickImportance(next.text()));
        gimmicks.pushBack(gimmick);
    }
    return gimmicks;
}

std::string StageModel::getBossInformation() {
    if (bossInfoId < 0) return "";
    if (bossInformation.empty()) {
        const auto rows = select(
            "SELECT detail FROM mst.stage_boss_information_i18n "
            "WHERE stage_boss_information_id = ? AND language = ?",
            {bossInfoId, language()});
        // Should several rows match, the last one counts; with none the text stays empty and the
        // next call asks again.
        if (!rows.empty()) bossInformation = rows.back()[0];
    }
    return bossInformation;
}

bool StageModel::shouldShowBossInformation() {
    return bossInfoId < 0 || !getBossInformation().empty();
}

bool StageModel::selectHints(SQLiteManager* db) {
    return HintModel::selectValues(db, "complete", areaId, stageId, 0, hints);
}

Vector<HintModel*> StageModel::getHints() {
    return getHints({0});
}

Vector<HintModel*> StageModel::getHints(const std::vector<int>& baseCharacterIds) {
    // The whole set is loaded once and narrowed for each call, so asking for other characters
    // needs no second read.
    if (hints.empty()) selectHints(SQLiteManager::getInstance());
    return HintModel::hintsFor(baseCharacterIds, hints);
}

// ---- What opens it, and what it opens ----

Vector<StageModel*> StageModel::getNextStages() {
    Vector<StageModel*> stages;
    for (const Row& row :
         select("SELECT quest_id, stage_id FROM mst.stages WHERE valid_flg >= 3 AND is_deleted != 1 "
                "AND prev_quest_id = ? AND prev_stage_id = ? ORDER BY quest_id, stage_id",
                {areaId, stageId})) {
        RowReader next(row);
        // Read before the call below, because C++ doesn't fix the order in which arguments are
        // evaluated and the two numbers could otherwise be swapped.
        const int questId = next.number();
        StageModel* stage = create(questId, next.number(), questId == areaId ? area.get() : nullptr);
        if (stage) stages.pushBack(stage);
    }
    return stages;
}

// Free means that no pay row lacks the free schedule mark, so a stage without any pay rows is free
// too.
bool StageModel::isFreeUnlockable() const {
    return select(
               "SELECT 1 FROM mst.stage_pays WHERE quest_id = ? AND stage_id = ? "
               "AND is_unlock_free_schedule != 1 LIMIT 1",
               {areaId, stageId})
        .empty();
}

Vector<ItemModel*> StageModel::getUnlockCosts() {
    Vector<ItemModel*> costs;
    for (const Row& row : select("SELECT pay_type, pay_cost FROM mst.stage_pays "
                                 "WHERE quest_id = ? AND stage_id = ? ORDER BY priority DESC",
                                 {areaId, stageId})) {
        RowReader next(row);
        const std::string& code = next.text();
        ItemModel* cost = ItemModel::createFromCode(code, false);
        // A code that yields no item still becomes a cost with that code, so the price isn't lost
        // and canPay can look it up.
        if (!cost) {
            cost = ItemModel::create();
            cost->setCode(code);
        }
        cost->setCount(next.number());
        costs.pushBack(cost);
    }
    return costs;
}

// Takes the costs from the highest priority down and returns the first the player can pay. With 5
// polygon ahead of 1 ticket, a player holding 3 polygon and 1 ticket gets the ticket; holding
// neither, the polygon cost. Null means there is no cost at all.
ItemModel* StageModel::getPriorUnlockCost() {
    const auto costs = getUnlockCosts();
    if (costs.empty()) return nullptr;
    for (ItemModel* cost : costs) {
        if (canPay(cost)) return cost;
    }
    return costs.front();
}

// ---- The one to be played now ----

StageModel::RecommendStageData* StageModel::RecommendStageData::create() {
    auto* data = new RecommendStageData;
    data->autorelease();
    return data;
}

StageModel::RecommendStageData* StageModel::getRecommendStageData() {
    // Of several running entries the latest started wins, then the higher id: with starts on day 1
    // and day 5, day 6 gives the second. Only that one is tried, so if its stage can't be created
    // the result is null.
    const auto rows = select(
        "SELECT quest_id, stage_id, start_date, end_date FROM mst.recommend_stages "
        "WHERE start_date <= ?1 AND end_date >= ?1 AND is_deleted != 1 "
        "ORDER BY start_date DESC, recommend_stage_id DESC LIMIT 1",
        {now()});
    if (rows.empty()) return nullptr;
    RowReader next(rows[0]);
    const int questId = next.number();
    StageModel* stage = create(questId, next.number(), nullptr);
    if (!stage) return nullptr;
    auto* data = RecommendStageData::create();
    data->setStage(stage);
    data->setStartDate(next.date(DateTime::unlimited()));
    data->setEndDate(next.date(DateTime::unlimited()));
    return data;
}

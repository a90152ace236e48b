/*
 * Looks up the marks of a quest or of one of its stages in the master data, with their texts in
 * the player's language. The public methods pass a condition and its values to ofQuest or ofStage,
 * which name the table and leave the query to select. It answers the best mark first, and firstOf
 * relies on that order to turn a list into a single mark or null.
 */
#include "Classes/models/Ranking/StageEvaluationModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

namespace {

// The best first. The condition uses ?2 and so on.
template <class Model>
engine::Vector<Model*> select(const std::string& table, const std::string& condition, ValueVector values) {
    // The language becomes ?1 and moves the caller's values up by one: {questId, score} are ?2 and
    // ?3. The vector is a copy, so the caller's own keeps its positions.
    values.insert(values.begin(), Quorvane::Internal::DeviceWrapper::getLanguage());
    engine::Vector<Model*> found;
    // The left join keeps a mark that has no text in this language; its texts are then empty.
    for (const auto& cells : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT a.quest_id, a.score, coalesce(b.evaluation, ''), coalesce(b.animation_file_name, '') "
             "FROM " +
                 table + " a LEFT JOIN " + table +
                 "_i18n b ON a.evaluation_id = b.evaluation_id AND b.language = ?1 WHERE a.quest_id = ?2 "
                 "AND " +
                 condition + " ORDER BY a.score DESC",
             values)) {
        // The reader is given no column, so these calls must stay in the order of the SELECT.
        RowReader row(cells);
        Model* model = Model::create();
        model->setQuestId(row.number());
        model->setScore(row.bigNumber());
        model->setEvaluation(row.text());
        model->setAnimationFilename(row.text());
        found.pushBack(model);
    }
    return found;
}

// The front has the highest score of those found. With marks at 0, 5000 and 9000, a score of 7000
// finds the first two and gets the one at 5000.
template <class Model>
Model* firstOf(const engine::Vector<Model*>& found) {
    return found.empty() ? nullptr : engine::pooled(engine::RefPtr<Model>(found.front()));
}

engine::Vector<StageEvaluationModel*> ofQuest(const std::string& condition, const ValueVector& values) {
    return select<StageEvaluationModel>("mst.ranking_stage_evaluations", condition, values);
}

engine::Vector<ScoreAttackEvaluationModel*> ofStage(const std::string& condition, const ValueVector& values) {
    // The stage takes ?3, so the conditions of the callers go on with ?4.
    auto found = select<ScoreAttackEvaluationModel>("mst.score_attack_stage_evaluations",
                                                    "a.stage_id = ?3 AND " + condition, values);
    // The query doesn't return the stage; it's the second value that each caller passes, after the
    // quest.
    for (ScoreAttackEvaluationModel* model : found) model->setStageId(values[1].asInt());
    return found;
}

}  // namespace

StageEvaluationModel* StageEvaluationModel::create() {
    auto* model = new StageEvaluationModel;
    model->autorelease();
    return model;
}

StageEvaluationModel* StageEvaluationModel::create(int questId, long long score) {
    return firstOf(ofQuest("a.score <= ?3", {questId, score}));
}

StageEvaluationModel* StageEvaluationModel::createFromId(int questId, int evaluationId) {
    return firstOf(ofQuest("a.evaluation_id = ?3", {questId, evaluationId}));
}

engine::Vector<StageEvaluationModel*> StageEvaluationModel::getEvaluations(int questId) {
    // The condition "1" is true for every row, so the quest alone decides.
    return ofQuest("1", {questId});
}

ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::create() {
    auto* model = new ScoreAttackEvaluationModel;
    model->autorelease();
    return model;
}

ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::create(int questId, int stageId, long long score) {
    return firstOf(ofStage("a.score <= ?4", {questId, stageId, score}));
}

ScoreAttackEvaluationModel* ScoreAttackEvaluationModel::createFromId(int questId, int stageId,
                                                                     int evaluationId) {
    return firstOf(ofStage("a.evaluation_id = ?4", {questId, stageId, evaluationId}));
}

engine::Vector<ScoreAttackEvaluationModel*> ScoreAttackEvaluationModel::getEvaluations(int questId,
                                                                                       int stageId) {
    return ofStage("1", {questId, stageId});
}

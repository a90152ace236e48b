/*
 * Declares the scored kind of stage, which inherits the record, limits and drops of `StageModel`
 * and adds two lists of its own: results and unit bonuses. Both getters fill their list from the
 * database while it is empty, and the `select` methods read it anew.
 */
#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

class ScoreAttackResultModel;

// A stage whose battles are scored.
class ScoreAttackStageModel : public StageModel {
public:
    // Which units raise the score.
    struct Bonus {
        enum class Target { Type, Tribe, Cost, Color, Ability, Bug, BaseId };
        static Target toTarget(const std::string& text);

        Target target;
        std::string condition, conditionOperator;
        Quorvane::DateTime startDate, endDate;
        float param;
    };

    static ScoreAttackStageModel* create();
    static ScoreAttackStageModel* create(int questId, int stageId);
    static engine::Vector<ScoreAttackStageModel*> getStages(int questId);
    static engine::Vector<ScoreAttackStageModel*> getStages(AreaModel* area);
    static engine::Vector<ScoreAttackStageModel*> getAvailableStages(int questId);
    static engine::Vector<ScoreAttackStageModel*> getAvailableStages(AreaModel* area);

    // The player's best runs, as the server last told.
    engine::Vector<ScoreAttackResultModel*>& getResults();
    bool selectResults(Quorvane::SQLiteManager* db);
    static bool deleteAllResults();
    static bool insertResults(const engine::ValueVector& list);

    std::vector<Bonus> getBonuses();
    // A list that isn't empty keeps `getBonuses` from reading the table; an empty one makes it
    // read at the next call.
    void setBonuses(const std::vector<Bonus>& list) { bonuses = list; }
    bool selectBonuses(Quorvane::SQLiteManager* db);

protected:
    // Protected, so that outside code gets its objects from `create`, which hands them to the
    // autorelease pool.
    ScoreAttackStageModel();
    ~ScoreAttackStageModel() override;

private:
    engine::Vector<ScoreAttackResultModel*> results;
    std::vector<Bonus> bonuses;
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A mark for a score, as "SSS", and the score that it takes.
class StageEvaluationModel : public Quorvane::ModelBase {
public:
    static StageEvaluationModel* create();
    // Of a ranked quest: the mark that the score reaches, or that with the id. Null when there is none.
    static StageEvaluationModel* create(int questId, long long score);
    static StageEvaluationModel* createFromId(int questId, int evaluationId);
    static engine::Vector<StageEvaluationModel*> getEvaluations(int questId);  // the best first

    int getQuestId() const { return questId; }
    void setQuestId(int value) { questId = value; }
    long long getScore() const { return score; }
    void setScore(long long value) { score = value; }
    const std::string& getEvaluation() const { return evaluation; }
    void setEvaluation(const std::string& text) { evaluation = text; }
    const std::string& getAnimationFilename() const { return animationFilename; }
    void setAnimationFilename(const std::string& text) { animationFilename = text; }

private:
    int questId = 0;
    long long score = 0;
    std::string evaluation, animationFilename;
};

// The same of a stage whose battles are scored.
class ScoreAttackEvaluationModel : public StageEvaluationModel {
public:
    static ScoreAttackEvaluationModel* create();
    static ScoreAttackEvaluationModel* create(int questId, int stageId, long long score);
    static ScoreAttackEvaluationModel* createFromId(int questId, int stageId, int evaluationId);
    static engine::Vector<ScoreAttackEvaluationModel*> getEvaluations(int questId, int stageId);

    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }

private:
    int stageId = 0;
};

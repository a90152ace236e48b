#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

// A board of a traversal event. Its stages are the board's cells, of the kind TraversalStageModel.
class TraversalAreaModel : public EventAreaModel {
public:
    // The length of its sides: 3, 4, 5.
    enum class TraversalLineType { Three, Four, Five };

    static TraversalAreaModel* create();
    // Null when the schedule has no such board.
    static TraversalAreaModel* create(int scheduleId, int areaId);
    // The boards of a difficulty, the smallest first. A negative number stands for all.
    static engine::Vector<TraversalAreaModel*> getAreas(int scheduleId, int difficultyId);

    static TraversalLineType toLineType(const std::string& text);
    // Rows that AreaModel::createInstance reads beside its own; what is negative isn't asked for.
    static std::vector<Row> selectValuesTraversal(Quorvane::SQLiteManager* db, int scheduleId,
                                                  int difficultyId, int questId);
    // Such a row; an empty one stands for the first of the quest. False when there is none.
    bool takeBoard(const Row& row);

    engine::Vector<StageModel*>& getStages() override;  // row by row
    std::set<int> getUsedUnits();                       // folder numbers

    TraversalLineType getTraversalLineType() const { return lineType; }
    void setTraversalLineType(TraversalLineType value) { lineType = value; }
    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }
    int getChallengeEnergy() const { return challengeEnergy; }
    void setChallengeEnergy(int value) { challengeEnergy = value; }
    int getResetEnergy() const { return resetEnergy; }
    void setResetEnergy(int value) { resetEnergy = value; }
    int getTraversalDifficultyId() const { return difficultyId; }
    void setTraversalDifficultyId(int value) { difficultyId = value; }
    int getTraversalBoardGroupId() const { return boardGroupId; }
    void setTraversalBoardGroupId(int value) { boardGroupId = value; }
    int getTraversalRewardGroupId() const { return rewardGroupId; }
    void setTraversalRewardGroupId(int value) { rewardGroupId = value; }
    int getCompleteLine() const { return completeLine; }
    void setCompleteLine(int value) { completeLine = value; }
    int getMaxCompleteLine() const { return maxCompleteLine; }
    void setMaxCompleteLine(int value) { maxCompleteLine = value; }
    bool getInProgress() const { return inProgress; }
    void setInProgress(bool value) { inProgress = value; }

private:
    TraversalLineType lineType = TraversalLineType::Three;
    int scheduleId = 0, challengeEnergy = 0, resetEnergy = 0, difficultyId = 0, boardGroupId = 0;
    int rewardGroupId = 0, completeLine = 0, maxCompleteLine = 0;
    bool inProgress = false;
};

#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

class TraversalAreaModel;

// A cell of a traversal board. It plays the stage of another quest, its reference.
class TraversalStageModel : public StageModel {
public:
    static TraversalStageModel* create();
    static TraversalStageModel* create(int scheduleId, int questId, int stageId);
    using StageModel::getStages;
    static engine::Vector<StageModel*> getStages(TraversalAreaModel* area);

    // Rows that the first `convertTraversalStage` reads; a negative stage id asks for the whole board.
    static std::vector<Row> selectReferenceValues(Quorvane::SQLiteManager* db, int scheduleId, int questId,
                                                  int stageId);
    static TraversalStageModel* convertTraversalStage(const Row& row, int scheduleId, int questId);
    static TraversalStageModel* convertTraversalStage(StageModel* stage);

    AreaModel* getArea() override;
    bool isAvailable() override;
    bool replaceValues(Quorvane::SQLiteManager* db) override;
    std::set<int> getUsedUnits();  // folder numbers: they can't come again

    int getPositionX() const { return positionX; }
    void setPositionX(int value) { positionX = value; }
    int getPositionY() const { return positionY; }
    void setPositionY(int value) { positionY = value; }
    int getReferenceAreaId() const { return referenceAreaId; }
    void setReferenceAreaId(int value) { referenceAreaId = value; }
    int getReferenceStageId() const { return referenceStageId; }
    void setReferenceStageId(int value) { referenceStageId = value; }
    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }

protected:
    std::pair<int, int> getPlayedStage() const override { return {referenceAreaId, referenceStageId}; }

private:
    int positionX = 0, positionY = 0, referenceAreaId = 0, referenceStageId = 0, scheduleId = 0;
};

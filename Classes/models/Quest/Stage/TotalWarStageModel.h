#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

class TotalWarModel;

// The battle against an enemy of a total war.
class TotalWarStageModel : public StageModel {
public:
    static TotalWarStageModel* create();
    static TotalWarStageModel* create(int questId, int stageId);  // null for a stage of another kind
    static TotalWarStageModel* create(TotalWarModel* totalWar);

    bool isAvailable() override { return true; }
    TotalWarModel* getTotalWarModel() const { return totalWar; }
    void setTotalWarModel(TotalWarModel* model);

protected:
    TotalWarStageModel();
    ~TotalWarStageModel() override;

private:
    engine::RefPtr<TotalWarModel> totalWar;
};

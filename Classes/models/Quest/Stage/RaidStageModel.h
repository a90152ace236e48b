#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

class RaidModel;

// The battle against a raid's boss.
class RaidStageModel : public StageModel {
public:
    static RaidStageModel* create();
    static RaidStageModel* create(int questId, int stageId);  // null for a stage of another kind
    static RaidStageModel* create(RaidModel* raid);

    RaidModel* getRaidModel() const { return raid; }
    void setRaidModel(RaidModel* model);

protected:
    RaidStageModel();
    ~RaidStageModel() override;

private:
    engine::RefPtr<RaidModel> raid;
};

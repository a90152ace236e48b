/*
 * Pairs a recommended stage with its period and holds a reference to the stage for as long as it
 * lives.
 */
#pragma once

#include "Classes/models/Quest/Stage/StageModel.h"

// The stage that the home screen recommends, and from when to when.
class StageModel::RecommendStageData : public engine::Ref {
public:
    static RecommendStageData* create();

    StageModel* getStage() const { return stage; }
    void setStage(StageModel* model) { stage = model; }
    Quorvane::DateTime getStartDate() const { return startDate; }
    void setStartDate(const Quorvane::DateTime& date) { startDate = date; }
    Quorvane::DateTime getEndDate() const { return endDate; }
    void setEndDate(const Quorvane::DateTime& date) { endDate = date; }

private:
    engine::RefPtr<StageModel> stage;
    // The end copies the start, so it must be declared after it; until the setters are called the
    // period has no length.
    Quorvane::DateTime startDate = Quorvane::DateTime::now(true), endDate = startDate;
};

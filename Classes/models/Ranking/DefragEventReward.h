#pragma once

#include "Classes/models/Gift/GiftItemModel.h"

// A reward on the gauge of an event, and how many points are missing.
class DefragEventReward : public Quorvane::ModelBase {
public:
    int order = 0, gauge = 0;
    long long remainingPoints = 0;
    engine::RefPtr<GiftItemModel> item;
    bool isShortGoal = false;
};

#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Network/Fields.h"

// A reward as answers describe it. Null, and a line in the log, for what the master data lack.
// `prefix`: some answers call them "gift_type", "gift_value" and "gift_count".
GiftItemModel* readReward(const Quorvane::Fields& record, const std::string& prefix = "");
// What it says of the reward beside its type.
GiftItemModel::Numbers readRewardNumbers(const Quorvane::Fields& record, const std::string& prefix = "");

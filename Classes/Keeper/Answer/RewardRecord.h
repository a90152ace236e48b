#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Network/Fields.h"

// A reward as answers describe it. Null, and a line in the log, for what the master data lack.
GiftItemModel* readReward(const Quorvane::Fields& record);

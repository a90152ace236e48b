#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Value.h"

// What reports tell of a battle's models.

engine::ValueMap describeUnit(const Battle::Model* unit);
engine::ValueMap describeStatistic(const Battle::Model* statistic);

#pragma once

#include "platform/engine/Names.h"

// In the middle of a place for a unit: what is wrong with it, as `TotalWarUnionUnitModel::isValid` tells it.
// 1: a character stands twice; 2: somebody is missing; 3: both. 0 takes the mark off.
void setInvalidMark(Node* place, int fault);

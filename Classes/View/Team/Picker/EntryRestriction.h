#pragma once

#include "platform/engine/Names.h"

#include <functional>

class StageModel;
class UnitModel;

// Shows who may not enter the stage, and whom it lets in.
void showEntryRestriction(const Vector<UnitModel*>& refused, StageModel* stage,
                          std::function<void()> then = nullptr);

#pragma once

#include <functional>

class StageModel;

// Before a stage is opened with a key: what that costs, and whether the player wants it. `agreed` runs with a
// yes, and at once where it costs nothing. Who can't pay is told what he lacks.
// `offersFree`: some stages may be opened for nothing now and then.
void askForUnlock(StageModel* stage, const std::function<void()>& agreed, bool offersFree = true);

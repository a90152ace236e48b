#pragma once

#include <functional>

class AreaModel;
class DialogLayer;
class StageModel;

// Before a stage is opened with a key: what that costs, and whether the player wants it. `agreed` runs with a
// yes, and at once where it costs nothing. Who can't pay is told what he lacks.
// `offersFree`: some stages may be opened for nothing now and then.
// The question; null when there is nothing to ask.
DialogLayer* askForUnlock(StageModel* stage, const std::function<void()>& agreed, bool offersFree = true);

// Whether the player can pay it, or need not, and may open it today. Else he is told why not; with his OK
// `told` runs. `closesRoom`: he is a room's host, and without the stage there is no room.
bool canUnlock(StageModel* stage, const std::function<void()>& told, bool closesRoom = false);
void tellWhatUnlocks(StageModel* stage, const std::function<void()>& told = nullptr, bool closesRoom = false);

// Whether the player wants to spend one of the few plays that the stage has left. `agreed` runs with a yes;
// who has none left is told when there will be more.
void askForChallenge(const StageModel* stage, AreaModel* area, const std::function<void()>& agreed);

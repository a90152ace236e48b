#pragma once

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

class AreaModel;
class StageModel;

// Shows what awaits the player on a stage, or the quest's page. Empty where there is nothing to tell.
std::function<void()> stageInfo(AreaModel* area, StageModel* stage);

// A small button, "info", that does so. It goes beside a caption. Null where there is nothing to tell.
Drelm::Framework::UI::UILayer* stageInfoButton(AreaModel* area, StageModel* stage);

#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}

class AreaModel;
class StageModel;

// A small button, "info", that shows what awaits the player on a stage, or the quest's page. It goes beside a
// caption. Null where there is nothing to tell.
Drelm::Framework::UI::UILayer* stageInfoButton(AreaModel* area, StageModel* stage);

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The board holds more panels, or fewer, while this unit is in front.
class ChangePanelMaxStatusNode : public StatusNodeBase {
public:
    ChangePanelMaxStatusNode() : StatusNodeBase("ChangePanelMaxStatusNode") {}

    int getAppearanceRatio() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The board hides its colours while this unit is in front.
class DarkPanelStatusNode : public StatusNodeBase {
public:
    DarkPanelStatusNode() : StatusNodeBase("DarkPanelStatusNode") {}
};

}  // namespace Battle

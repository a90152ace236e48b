#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the party: keeps skills from changing how often a colour comes.
class InvalidateChangePanelRatioStatusNode : public StatusNodeBase {
public:
    InvalidateChangePanelRatioStatusNode() : StatusNodeBase("Inv.Ch.PanelRatioStatusNode") {}

    BlockAttribute getAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Lifts the seal of one colour for the unit.
class InvalidateDisPanelStatusNode : public StatusNodeBase {
public:
    InvalidateDisPanelStatusNode() : StatusNodeBase("InvalidateDisPanelStatusNode") {}

    BlockAttribute getTargetType() const { return BlockUtility::getBlockAttribute(text("block_type")); }
    bool isTargetBlock(BlockAttribute attribute) const { return getTargetType() == attribute; }
};

}  // namespace Battle

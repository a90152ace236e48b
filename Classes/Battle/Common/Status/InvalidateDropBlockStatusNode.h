#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the board: keeps skills from dropping one kind of panel.
class InvalidateDropBlockStatusNode : public StatusNodeBase {
public:
    InvalidateDropBlockStatusNode() : StatusNodeBase("Inv.DropBlockStatusNode") {}

    BlockType getBlockType() const { return BlockUtility::getBlockType(text("block_type")); }
    BlockAttribute getAttribute() const {
        return BlockUtility::getBlockAttribute(text("color"));
    }  // None: any
};

}  // namespace Battle

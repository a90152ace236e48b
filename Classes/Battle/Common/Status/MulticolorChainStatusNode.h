#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Lets chains take in panels besides those of their own colour.
class MulticolorChainStatusNode : public StatusNodeBase {
public:
    MulticolorChainStatusNode() : StatusNodeBase("MulticolorChainStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    BlockAttribute getStartingBlockAttribute() const {
        return BlockUtility::getBlockAttribute(text("option"));
    }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    std::string getBlockStatus() const { return text("status"); }  // "dis", "dark", "protect", "enhance"
};

}  // namespace Battle

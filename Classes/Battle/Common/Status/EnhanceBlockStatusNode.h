#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Panels of one kind and colour count for more, or less.
class EnhanceBlockStatusNode : public StatusNodeBase {
public:
    EnhanceBlockStatusNode() : StatusNodeBase("EnhanceBlockStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    float getEnhanceBlockValue() const { return real("val"); }
};

}  // namespace Battle

/*
 * Marks a kind and colour of panel that is not to be dropped, and counts as a debuff. Its type
 * name is shortened too.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the board: keeps skills from dropping one kind of panel.
class InvalidateDropBlockStatusNode : public StatusNodeBase {
public:
    InvalidateDropBlockStatusNode() : StatusNodeBase("Inv.DropBlockStatusNode") { statusType = Debuff; }

    BlockType getBlockType() const { return BlockUtility::getBlockType(text("block_type")); }
    BlockAttribute getAttribute() const {
        return BlockUtility::getBlockAttribute(text("color"));
    }  // None: any
    // Compares the two filters as they are: one without a colour isn't equal to a red one,
    // although it covers red.
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<InvalidateDropBlockStatusNode*>(other);
        return same && same->getBlockType() == getBlockType() && same->getAttribute() == getAttribute();
    }
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle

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
    bool equals(StatusNodeBase* other) const override;             // the newer one takes its place
    std::string getIconName() const override { return "ico_Panelchain.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(
            getStartingBlockAttribute() != BlockAttribute::None ? "ACCELERATOR_CHAIN" : "MULTICOLOR_CHAIN",
            showTurns, showCount);
    }
};

}  // namespace Battle

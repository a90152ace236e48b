/*
 * Blocks the making of panels that match one word, "block_type", which is read both as a kind and
 * as a colour. isTargetBlock holds the whole rule; equals applies it to another status of this
 * class, so the same test that stops a panel also decides which older statuses are covered.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Skills of its owner can't make panels of one kind, or of any.
class InvalidateChangeBlockStatusNode : public StatusNodeBase {
public:
    InvalidateChangeBlockStatusNode() : StatusNodeBase("InvalidateChangeBlockStatusNode") {
        statusType = Debuff;
    }

    // Normal for a word that names a colour.
    BlockType getTargetType() const {
        return BlockUtility::getBlockType(text("block_type"), text("block_type"));
    }
    BlockAttribute getTargetAttribute() const { return BlockUtility::getBlockAttribute(text("block_type")); }
    // The colour counts only for Normal panels. A target of Normal and Red matches a red Normal
    // panel but not a blue one, while a target of Fever matches Fever in any colour.
    bool isTargetBlock(BlockType type, BlockAttribute attribute) const {
        const BlockType target = getTargetType();
        const BlockAttribute color = getTargetAttribute();
        // Neither a kind nor a colour was named: everything is blocked.
        if (target == BlockType::None && color == BlockAttribute::None) return true;
        return type == target && (type != BlockType::Normal || attribute == color);
    }
    // Older ones that it covers go.
    void checkOverrideStatus(NodeBase* target, bool) override {
        // The caller's flag is ignored, so the check runs as an override each time.
        StatusNodeBase::checkOverrideStatus(target, true);
    }
    // Not symmetric: a status that blocks everything equals one for red, but the one for red does
    // not equal it.
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<InvalidateChangeBlockStatusNode*>(other);
        return same && isTargetBlock(same->getTargetType(), same->getTargetAttribute());
    }
    std::string getIconName() const override { return "ico_InvalidChangePanel.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(
            "INVALIDATE_PANEL_CHANGE",
            BlockUtility::getBlockTypeText(getTargetType(), getTargetAttribute(), "BlockType"), showTurns,
            showCount);
    }
};

}  // namespace Battle

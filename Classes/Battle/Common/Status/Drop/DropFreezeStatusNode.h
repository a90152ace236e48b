/*
 * Tells which new panels come frozen, how likely that is and for how long a count. A kind and a
 * colour narrow the choice, and either may be left out. The description makes the same
 * distinction, so a new way of choosing panels has to be added in both isTarget and
 * getDescription.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

#include <algorithm>

namespace Battle {

// On the board: some new panels come frozen.
class DropFreezeStatusNode : public StatusNodeBase {
public:
    DropFreezeStatusNode() : StatusNodeBase("DropFreezeStatusNode") { statusType = Debuff; }

    BlockType getBlockType() const { return BlockUtility::getBlockType(text("block_type")); }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    // The kind is tested first, and a missing kind lets every panel through to the colour test.
    // For Jammer the colour is ignored. With no kind and Red, a red panel of whatever kind is a
    // target.
    bool isTarget(BlockType type, BlockAttribute attribute) const {
        BlockType own = getBlockType();
        bool matches = own == BlockType::None || isMeantBy(type, own);
        if (!matches || own == BlockType::Jammer) return matches;
        BlockAttribute color = getBlockAttribute();
        return color == BlockAttribute::None || color == attribute;
    }
    float getSelectRate() const { return real("rate"); }
    // A negative count is read as 0.
    int getFrozenCount() const { return std::max(0, number("count")); }
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<DropFreezeStatusNode*>(other);
        return same && same->getBlockType() == getBlockType() &&
               same->getBlockAttribute() == getBlockAttribute();
    }
    std::string getIconName() const override { return "ico_DropFreeze.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        const bool isOfKind = getBlockType() != BlockType::None;
        if (!isOfKind && getBlockAttribute() == BlockAttribute::None) {
            return getDescriptionWithKey("DROP_FREEZE_ALL", std::string(), showTurns, showCount);
        }
        // With only a colour given, the panel's name is built as a Normal one of that colour,
        // under the "all" key.
        const BlockType type = isOfKind ? getBlockType() : BlockType::Normal;
        return getDescriptionWithKey(isOfKind ? "DROP_FREEZE" : "DROP_FREEZE_ALL",
                                     BlockUtility::getBlockTypeText(type, getBlockAttribute(), "BlockType"),
                                     showTurns, showCount);
    }
};

}  // namespace Battle

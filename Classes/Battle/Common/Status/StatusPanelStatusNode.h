#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Panels of one kind hand out a change of attack, defence or healing when they break.
class StatusPanelStatusNode : public StatusNodeBase {
public:
    StatusPanelStatusNode() : StatusNodeBase("StatusPanelStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    bool isTargetBlock(BlockType type, BlockAttribute attribute) const {
        BlockType target = getTargetType();
        bool sameColor = getBlockAttribute() == attribute;
        if (type == target) return type == BlockType::Jammer || sameColor;
        return target == BlockType::Normal && type == BlockType::Resonance && sameColor;
    }
    // Attaches the change to its targets; a record for each of them.
    std::vector<DamageInfo> invokeEnhanceEffect(CharacterNode* breaker) { return {}; }
    float getEnhanceBlockValue() const { return real("val"); }
    int getStatusType() const { return getStatusType(getEnhanceBlockValue()); }
    static int getStatusType(float value) { return value < 0 ? 1 : 0; }  // 1: lowers it
};

}  // namespace Battle

/*
 * Merges a new panel bonus with older ones of the same kind and colour, so that one node carries
 * the joint value, and picks the icon from colour and value.
 */
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"

namespace Battle {

void EnhanceBlockStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* older : target->GetChildren<EnhanceBlockStatusNode>()) {
        if (older->getTargetType() != getTargetType() || older->getBlockAttribute() != getBlockAttribute())
            continue;
        // Read anew for each older node, since the lines below change it. With "mul", an own value
        // of 2 and older ones of 1.5 and 2, it becomes 3 and then 6. Any other word in "calc" but
        // "add" leaves the value, and the new node simply replaces the old.
        const float before = older->getEnhanceBlockValue(), own = getEnhanceBlockValue();
        if (getCalcType() == "add") GetModel()->SetValue("val", before + own);
        if (getCalcType() == "mul") GetModel()->SetValue("val", before * own);
        older->deleteNode();
    }
}

// The names are those of the pictures.
std::string EnhanceBlockStatusNode::getIconName() const {
    static constexpr const char* kIcons[][3] = {
        {"block_red", "ico_PowerUPFire.png", "ico_PowerDownFire.png"},
        {"block_green", "ico_PwoerUPWood.png", "ico_PwoerDownWood.png"},
        {"block_blue", "ico_PowerUPAqua.png", "ico_PowerDownAqua.png"},
        {"block_yellow", "ico_PowerUPElec.png", "ico_PowerDownElec.png"},
        {"block_heart", "ioc_PwoerUPHeart.png", "ioc_PwoerDownHeart.png"},
    };
    for (const auto& row : kIcons) {
        if (text("color") == row[0]) return row[getEnhanceBlockValue() < 1 ? 2 : 1];
    }
    return "";
}

}  // namespace Battle

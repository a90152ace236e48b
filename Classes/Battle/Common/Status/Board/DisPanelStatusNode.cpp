/*
 * Settles how a new colour seal treats older ones and picks its icon and text by colour. The base
 * class's check runs first for seals of this same kind; a seal on Heal then also removes the first
 * DisHeartStatusNode, unless an ability gave it.
 */
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"

#include "Classes/Battle/Common/Status/Board/DisHeartStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

void DisPanelStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    StatusNodeBase::checkOverrideStatus(target, override);
    // Only Heal has a second kind of seal, so other colours are done here.
    if (!override || getTargetAttribute() != BlockAttribute::Heal) return;
    const auto hearts = target->GetChildren<DisHeartStatusNode>();
    if (!hearts.empty() && !hearts[0]->isAbility()) hearts[0]->deleteNode();
}

std::string DisPanelStatusNode::getIconName() const {
    switch (getTargetAttribute()) {
        case BlockAttribute::Green:
            return "ico_WoodInvalid.png";
        case BlockAttribute::Blue:
            return "ico_AquaInvalid.png";
        case BlockAttribute::Yellow:
            return "ico_ElecInvalid.png";
        case BlockAttribute::Heal:
            return "ico_HeartInvalid.png";
        // Red has no case of its own and comes here, along with any unexpected value.
        default:
            return "ico_FireInvalid.png";
    }
}

std::string DisPanelStatusNode::getDescription(bool showTurns, bool showCount) {
    return getDescriptionWithKey(
        "DISPANEL", BlockUtility::getBlockTypeText(BlockType::Normal, getTargetAttribute(), "BlockType"),
        showTurns, showCount);
}

}  // namespace Battle

/*
 * Chooses the icon and the text for a changed colour rate. Both take the direction from
 * getStatusType and the colour from getAttribute.
 */
#include "Classes/Battle/Common/Status/Drop/ChangePanelRatioStatusNode.h"

#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

std::string ChangePanelRatioStatusNode::getIconName() const {
    // Stands for Red, and also for None, since neither is tested below.
    const char* color = "Fire";
    if (getAttribute() == BlockAttribute::Green) color = "Wood";
    if (getAttribute() == BlockAttribute::Blue) color = "Aqua";
    if (getAttribute() == BlockAttribute::Yellow) color = "Elec";
    if (getAttribute() == BlockAttribute::Heal) color = "Heart";
    return std::string(getStatusType() == Debuff ? "ico_Decrease" : "ico_Increase") + color + ".png";
}

std::string ChangePanelRatioStatusNode::getDescription(bool showTurns, bool showCount) {
    // A rate of exactly 0 has its own text: 0.1 reads as "down", 0 as "zero".
    const char* key = getStatusType() != Debuff   ? "PANEL_RATIO_UP"
                      : getAppearanceRatio() != 0 ? "PANEL_RATIO_DOWN"
                                                  : "PANEL_RATIO_ZERO";
    return getDescriptionWithKey(
        key, BlockUtility::getBlockTypeText(BlockType::Normal, getAttribute(), "BlockType"), showTurns,
        showCount);
}

}  // namespace Battle

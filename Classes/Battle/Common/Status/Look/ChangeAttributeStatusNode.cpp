#include "Classes/Battle/Common/Status/Look/ChangeAttributeStatusNode.h"

#include "Classes/Battle/Common/Damage/CharacterUtility.h"

namespace Battle {

void ChangeAttributeStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* older : target->GetChildren<ChangeAttributeStatusNode>()) {
        if (equals(older)) older->deleteNodeImmediately();
    }
}

std::string ChangeAttributeStatusNode::getIconName() const {
    switch (getChangeAttribute()) {
        case BlockAttribute::Green:
            return "ico_ChangeAttribute_Green.png";
        case BlockAttribute::Blue:
            return "ico_ChangeAttribute_Blue.png";
        case BlockAttribute::Yellow:
            return "ico_ChangeAttribute_Yellow.png";
        default:
            return "ico_ChangeAttribute_Red.png";
    }
}

std::string ChangeAttributeStatusNode::getDescription(bool showTurns, bool showCount) {
    return getDescriptionWithKey("CHANGE_ATTRIBUTE", CharacterUtility::getUnitColorText(number("attribute")),
                                 showTurns, showCount);
}

}  // namespace Battle

/*
 * Keeps a seal on the bombs of one colour, read as a number from "attribute". The comparison with
 * other statuses and the description both go by that colour, while the icon is the same for all.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the board: bombs of one colour are sealed.
class DisBombStatusNode : public StatusNodeBase {
public:
    DisBombStatusNode() : StatusNodeBase("DisBombStatusNode") { statusType = Debuff; }

    BlockAttribute getTargetAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
    // Seals on different colours are not equal. Another kind of status, or null, fails the cast
    // and gives false.
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<DisBombStatusNode*>(other);
        return same && same->getTargetAttribute() == getTargetAttribute();
    }
    std::string getIconName() const override { return "ico_BomInvalid.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(
            "DISBOMB", BlockUtility::getBlockTypeText(BlockType::Normal, getTargetAttribute(), "BlockType"),
            showTurns, showCount);
    }
};

}  // namespace Battle

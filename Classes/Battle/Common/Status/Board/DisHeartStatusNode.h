/*
 * Marks healing panels as sealed, as a debuff with a fixed icon and text. It needs no colour of
 * its own, but its override check must also deal with DisPanelStatusNode, which can seal hearts
 * too.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the board: healing panels are sealed.
class DisHeartStatusNode : public StatusNodeBase {
public:
    DisHeartStatusNode() : StatusNodeBase("DisHeartStatusNode") { statusType = Debuff; }
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return "ico_HeartInvalid.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("DISHEART", showTurns, showCount);
    }
};

}  // namespace Battle

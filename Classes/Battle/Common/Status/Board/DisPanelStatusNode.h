#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// On the board: panels of one colour are sealed.
class DisPanelStatusNode : public StatusNodeBase {
public:
    DisPanelStatusNode() : StatusNodeBase("DisPanelStatusNode") { statusType = Debuff; }

    BlockAttribute getTargetAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
    void checkOverrideStatus(NodeBase* target,
                             bool override) override;  // a heart's seal may be of either kind
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<DisPanelStatusNode*>(other);
        return same && same->getTargetAttribute() == getTargetAttribute();
    }
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// More taps each turn, or fewer; in this turn, too.
class ExtraTapStatusNode : public EnhanceStatusNode {
public:
    explicit ExtraTapStatusNode(const char* type = "ExtraTapStatusNode") : EnhanceStatusNode(type) {}

    int getAdditionalTapCount() { return isConditionActive() ? static_cast<int>(real("val")) : 0; }

    using StatusNodeBase::addTo;
    bool addTo(NodeBase* target, bool override) override;
    void onInvokeAbility(NodeBase* owner, int count) override;
};

// From an enemy, outside the party's skills: this turn's taps are only cut down, to 3 and the change.
class EnemyExtraTapStatusNode : public ExtraTapStatusNode {
public:
    using ExtraTapStatusNode::addTo;
    bool addTo(NodeBase* target, bool override) override;
    void checkOverrideStatus(NodeBase* target, bool override) override;

private:
    bool isInSkill() const;
};

}  // namespace Battle

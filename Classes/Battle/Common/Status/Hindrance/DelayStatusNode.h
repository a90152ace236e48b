#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// An enemy acts only after so many turns, whatever its speed.
class DelayStatusNode : public EnhanceStatusNode {
public:
    explicit DelayStatusNode(const char* type = "DelayStatusNode") : EnhanceStatusNode(type) {}

    int getHurriedTurn() const { return static_cast<int>(real("val")); }
    static void deleteStatuses(NodeBase* owner) {
        for (auto* status : owner->GetChildren<DelayStatusNode>()) {
            if (!status->isAbility()) status->deleteNodeImmediately();
        }
    }

    int getStatusType() const override { return Debuff; }
    void checkOverrideStatus(NodeBase* target, bool override) override {
        if (override) deleteStatuses(target);
    }
    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("DELAY", showTurns, showCount);
    }
};

}  // namespace Battle

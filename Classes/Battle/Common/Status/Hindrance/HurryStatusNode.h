#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// An enemy acts again after so many turns, whatever its speed. A delay goes before it.
class HurryStatusNode : public EnhanceStatusNode {
public:
    explicit HurryStatusNode(const char* type = "HurryStatusNode") : EnhanceStatusNode(type) {}

    int getHurriedTurn() const { return static_cast<int>(real("val")); }
    static void deleteStatuses(NodeBase* owner) {
        for (auto* status : owner->GetChildren<HurryStatusNode>()) {
            if (!status->isAbility()) status->deleteNodeImmediately();
        }
    }

    std::string getIconName() const override { return "ico_Speed.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("HURRY", showTurns, showCount);
    }
};

}  // namespace Battle

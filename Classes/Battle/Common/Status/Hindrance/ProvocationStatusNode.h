#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <cmath>

namespace Battle {

// Draws the other side's attacks on single targets to its character.
class ProvocationStatusNode : public StatusNodeBase {
public:
    explicit ProvocationStatusNode(const char* type = "ProvocationStatusNode") : StatusNodeBase(type) {}

    float getRate() const { return std::trunc(real("rate") * 100.0f); }  // whole percent
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return "ico_Provocation.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("PROVOCATION", showTurns, showCount);
    }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Heals its character each turn: "rate" times "val", or by "option" times its maximum or its giver's healing.
class RegenerateStatusNode : public StatusNodeBase {
public:
    explicit RegenerateStatusNode(const char* type = "RegenerateStatusNode") : StatusNodeBase(type) {}

    virtual float getHealValue(CharacterNode* character);
    std::string getIconName() const override { return "ico_Regenerate.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("REGENERATE", showTurns, showCount);
    }
};

}  // namespace Battle

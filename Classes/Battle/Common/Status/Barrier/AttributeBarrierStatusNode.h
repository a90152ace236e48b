#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Weakens the hits of some attackers.
class AttributeBarrierStatusNode : public StatusNodeBase {
public:
    explicit AttributeBarrierStatusNode(const char* type = "AttributeBarrierStatusNode")
        : StatusNodeBase(type) {
        hidesDuplicateAbilityIcon = true;
    }

    // By colour; or by a list of colours, tribes and types, joined by "and", "or" or "not".
    bool isBarrierTarget(CharacterNode* attacker) const;
    static bool isListed(const std::string& list, CharacterNode* attacker);
    int getAttribute() const;  // 0: all colours
    float getReductionRate() const { return real("val"); }

    std::string getIconName() const override { return "ico_Guard.png"; }
    std::string getDescription(bool showTurns, bool showCount) override;
    bool shouldHideAbilityIcon(StatusNodeBase* other) override {
        return dynamic_cast<AttributeBarrierStatusNode*>(other) != nullptr;
    }
};

}  // namespace Battle

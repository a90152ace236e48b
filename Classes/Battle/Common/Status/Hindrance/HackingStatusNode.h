#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Somebody else holds the character: it does nothing of its own.
class HackingStatusNode : public StatusNodeBase {
public:
    explicit HackingStatusNode(const char* type = "HackingStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    std::string getIconName() const override { return "ico_Hack.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("HACKING", showTurns, showCount);
    }
};

}  // namespace Battle

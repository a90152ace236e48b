#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The character can't use its skill, and gains no skill points.
class HungupStatusNode : public StatusNodeBase {
public:
    explicit HungupStatusNode(const char* type = "HungupStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    std::string getIconName() const override { return "ico_Hungup.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("SKILLBIND", showTurns, showCount);
    }
};

}  // namespace Battle

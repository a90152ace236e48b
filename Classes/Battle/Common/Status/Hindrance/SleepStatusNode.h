#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The character sleeps: it neither attacks nor takes its turn.
class SleepStatusNode : public StatusNodeBase {
public:
    explicit SleepStatusNode(const char* type = "SleepStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    std::string getIconName() const override { return "ico_Sleep.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("SLEEP", showTurns, showCount);
    }
};

}  // namespace Battle

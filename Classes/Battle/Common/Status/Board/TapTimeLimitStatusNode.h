#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit must tap within a time.
class TapTimeLimitStatusNode : public StatusNodeBase {
public:
    explicit TapTimeLimitStatusNode(const char* type = "TapTimeLimitStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    std::string getIconName() const override { return "ico_Time.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("TIME_LIMIT", showTurns, showCount);
    }
    int getTimeLimit() const { return static_cast<int>(real("val")); }  // seconds
};

}  // namespace Battle

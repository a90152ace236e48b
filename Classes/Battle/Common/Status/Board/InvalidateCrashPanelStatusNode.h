/*
 * Holds the limit for sealing crash panels, read from the model's "count" at each call and not
 * kept in a field, so a change to the model takes effect at once.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Seals the unit's crash panels up to a strength.
class InvalidateCrashPanelStatusNode : public StatusNodeBase {
public:
    InvalidateCrashPanelStatusNode() : StatusNodeBase("InvalidateCrashPanelStatusNode") {
        statusType = Debuff;
    }

    int getCount() const { return number("count"); }
    std::string getIconName() const override { return "ico_InvalidCpanel.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("INVALIDATE_CPANEL", showTurns, showCount);
    }
};

}  // namespace Battle

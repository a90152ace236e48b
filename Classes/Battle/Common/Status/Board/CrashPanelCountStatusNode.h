#pragma once

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Sets how long a chain must be to leave a crash panel, and a special one.
class CrashPanelCountStatusNode : public StatusNodeBase {
public:
    CrashPanelCountStatusNode() : StatusNodeBase("CrashPanelCountStatusNode") {}

    int getCreateCount() const { return Arithmetic::truncate<int>(real("val")); }
    int getSpecialCount() const { return Arithmetic::truncate<int>(real("rate")); }
    // One at a time, whichever word it has
    bool equals(StatusNodeBase* other) const override {
        return dynamic_cast<CrashPanelCountStatusNode*>(other);
    }
    int getStatusType() const override {
        return getEffect() == "enhance_crash" ? Buff : getEffect() == "degrade_crash" ? Debuff : -1;
    }
    std::string getIconName() const override {
        return getStatusType() == Debuff ? "ico_CpanelLong.png" : "ico_CpanelShort.png";
    }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() != Buff ? "CRASH_EXTEND" : "CRASH_REDUCE", showTurns,
                                     showCount);
    }
};

}  // namespace Battle

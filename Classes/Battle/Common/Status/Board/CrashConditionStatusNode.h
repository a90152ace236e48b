/*
 * Reads the change in chain length as a whole number and lets its sign decide the rest. The icon
 * and the description ask getStatusType instead of the value, so a change to that rule reaches all
 * three.
 */
#pragma once

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Changes how long a chain must be to leave a crash panel.
class CrashConditionStatusNode : public StatusNodeBase {
public:
    CrashConditionStatusNode() : StatusNodeBase("CrashConditionStatusNode") {}

    int getChangedValue() const { return Arithmetic::truncate<int>(real("val")); }
    // A longer chain is a hindrance, so 2 is a debuff and -2 a buff; 0 falls in with the buffs.
    int getStatusType() const override { return getChangedValue() > 0 ? Debuff : Buff; }
    std::string getIconName() const override {
        return getStatusType() == Debuff ? "ico_CpanelLong.png" : "ico_CpanelShort.png";
    }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() == Debuff ? "CRASH_EXTEND" : "CRASH_REDUCE", showTurns,
                                     showCount);
    }
};

}  // namespace Battle

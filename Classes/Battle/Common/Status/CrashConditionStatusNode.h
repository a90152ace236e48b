#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Changes how long a chain must be to leave a crash panel.
class CrashConditionStatusNode : public StatusNodeBase {
public:
    CrashConditionStatusNode() : StatusNodeBase("CrashConditionStatusNode") {}

    int getChangedValue() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle

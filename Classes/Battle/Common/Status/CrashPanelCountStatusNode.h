#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Sets how long a chain must be to leave a crash panel, and a special one.
class CrashPanelCountStatusNode : public StatusNodeBase {
public:
    CrashPanelCountStatusNode() : StatusNodeBase("CrashPanelCountStatusNode") {}

    int getCreateCount() const { return static_cast<int>(real("val")); }
    int getSpecialCount() const { return static_cast<int>(real("rate")); }
};

}  // namespace Battle

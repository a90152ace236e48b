#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Seals the unit's crash panels up to a strength.
class InvalidateCrashPanelStatusNode : public StatusNodeBase {
public:
    InvalidateCrashPanelStatusNode() : StatusNodeBase("InvalidateCrashPanelStatusNode") {}

    int getCount() const { return number("count"); }
};

}  // namespace Battle

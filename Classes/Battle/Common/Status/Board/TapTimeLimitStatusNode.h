#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit must tap within a time.
class TapTimeLimitStatusNode : public StatusNodeBase {
public:
    explicit TapTimeLimitStatusNode(const char* type = "TapTimeLimitStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    int getTimeLimit() const { return static_cast<int>(real("val")); }  // seconds
};

}  // namespace Battle

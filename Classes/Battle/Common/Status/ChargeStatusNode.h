#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An enemy gathers strength, and uses no skill meanwhile.
class ChargeStatusNode : public StatusNodeBase {
public:
    explicit ChargeStatusNode(const char* type = "ChargeStatusNode") : StatusNodeBase(type) {}
};

}  // namespace Battle

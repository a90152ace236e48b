#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// An enemy gathers strength for its next attack, and uses no skill meanwhile.
class ChargeStatusNode : public EnhanceStatusNode {
public:
    explicit ChargeStatusNode(const char* type = "ChargeStatusNode") : EnhanceStatusNode(type) {}
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// "pursuit": names a colour and targets. Nothing acts on it.
class AdditionalAttackStatusNode : public StatusNodeBase {
public:
    AdditionalAttackStatusNode() : StatusNodeBase("AdditionalAttackStatusNode") {}

    std::string getColor() const { return text("color"); }
    std::string getTarget() const { return text("target"); }
};

}  // namespace Battle

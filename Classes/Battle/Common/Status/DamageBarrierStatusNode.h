#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Takes the hits on its unit until it breaks.
class DamageBarrierStatusNode : public StatusNodeBase {
public:
    explicit DamageBarrierStatusNode(const char* type = "DamageBarrierStatusNode") : StatusNodeBase(type) {}

    int getBarrierHP() const { return number("count"); }
    void setBarrierHP(int points) { GetModel()->SetValue("count", points); }
    int getIsBarrierBreak() const { return number("index"); }
    void setIsBarrierBreak(int broken) { GetModel()->SetValue("index", broken); }
    int getIsAlwaysActivation() const { return number("alwaysActivation"); }  // 1: whatever its condition
};

}  // namespace Battle

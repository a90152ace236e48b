#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Takes the hits on its unit until it breaks.
class DamageBarrierStatusNode : public StatusNodeBase {
public:
    explicit DamageBarrierStatusNode(const char* type = "DamageBarrierStatusNode") : StatusNodeBase(type) {}

    int getBarrierHP() const { return static_cast<int>(real("val")); }
    void setBarrierHP(int points) { GetModel()->SetValue("val", static_cast<float>(points)); }
    int getIsBarrierBreak() const { return isBroken; }
    void setIsBarrierBreak(int broken) { isBroken = broken; }
    int getIsAlwaysActivation() const { return number("alwaysActivation"); }  // 1: whatever its condition

private:
    int isBroken = 0;
};

}  // namespace Battle

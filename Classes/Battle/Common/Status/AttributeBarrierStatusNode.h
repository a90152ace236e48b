#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Weakens hits of some colours.
class AttributeBarrierStatusNode : public StatusNodeBase {
public:
    explicit AttributeBarrierStatusNode(const char* type = "AttributeBarrierStatusNode") : StatusNodeBase(type) {}

    virtual bool isBarrierTarget(CharacterNode* attacker) const { return false; }
    float getReductionRate() const { return real("val"); }
};

}  // namespace Battle

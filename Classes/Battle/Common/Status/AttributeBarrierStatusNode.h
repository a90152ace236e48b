#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Weakens the hits of some attackers.
class AttributeBarrierStatusNode : public StatusNodeBase {
public:
    explicit AttributeBarrierStatusNode(const char* type = "AttributeBarrierStatusNode")
        : StatusNodeBase(type) {}

    // By colour; or by a list of colours, tribes and types, joined by "and", "or" or "not".
    bool isBarrierTarget(CharacterNode* attacker) const;
    int getAttribute() const;  // 0: all colours
    float getReductionRate() const { return real("val"); }
};

}  // namespace Battle

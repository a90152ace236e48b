#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Raises or lowers one value of its character: "attack", "heal", "defense" or "hp", which getStatus names.
class EnhanceStatusNode : public StatusNodeBase {
public:
    explicit EnhanceStatusNode(const char* type = "EnhanceStatusNode") : StatusNodeBase(type) {}

    std::string getCalcType() const { return text("calc"); }     // "add" or "mul"
    virtual float getEnhanceVal() const { return real("val"); }  // points, or a share of the base value
    bool isKiller() const { return text("option") == "killer"; }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Draws the enemies' attacks.
class ProvocationStatusNode : public StatusNodeBase {
public:
    explicit ProvocationStatusNode(const char* type = "ProvocationStatusNode") : StatusNodeBase(type) {}

    float getRate() const { return real("rate"); }  // percent
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An enemy acts sooner.
class HurryStatusNode : public StatusNodeBase {
public:
    explicit HurryStatusNode(const char* type = "HurryStatusNode") : StatusNodeBase(type) {}

    int getHurriedTurn() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// More taps each turn, or fewer.
class ExtraTapStatusNode : public StatusNodeBase {
public:
    explicit ExtraTapStatusNode(const char* type = "ExtraTapStatusNode") : StatusNodeBase(type) {}

    int getAdditionalTapCount() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle

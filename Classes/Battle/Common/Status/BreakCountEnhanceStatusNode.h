#pragma once

#include "Classes/Battle/Common/Status/EnhanceStatusNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

namespace Battle {

// Grows with the panels that break.
class BreakCountEnhanceStatusNode : public EnhanceStatusNode {
public:
    explicit BreakCountEnhanceStatusNode(const char* type = "BreakCountEnhanceStatusNode")
        : EnhanceStatusNode(type) {}

    virtual void addBurstInfo(std::vector<BurstBlockInfo> records) {}
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <vector>

namespace Battle {

// Grows with the panels of some kinds and colours that break in a turn, by a table of counts.
class BreakCountEnhanceStatusNode : public EnhanceStatusNode {
public:
    explicit BreakCountEnhanceStatusNode(const char* type = "BreakCountEnhanceStatusNode")
        : EnhanceStatusNode(type) {}

    virtual void addBurstInfo(std::vector<BurstBlockInfo> records);  // of one tap
    void updateStatusTurn() override;
    float getEnhanceVal() const override;

private:
    int breakCount = 0;
};

}  // namespace Battle

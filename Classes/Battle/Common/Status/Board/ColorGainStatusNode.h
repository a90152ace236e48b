#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <algorithm>
#include <vector>

namespace Battle {

// On an enemy: it gains from panels of one colour that break.
class ColorGainStatusNode : public StatusNodeBase {
public:
    ColorGainStatusNode() : StatusNodeBase("ColorGainStatusNode") {}

    BlockAttribute getTargetColor() const { return BlockUtility::getBlockAttribute(text("color")); }

    // Takes what it gains from out of a tap's records, and counts it until the party rotates.
    void calcBreakCount(const std::vector<BurstBlockInfo>& records);
    std::vector<BurstBlockInfo> getBurstBlockInfo() const { return remaining; }  // the others
    int getBreakCount() const { return breakCount; }
    void resetBreakCount() { breakCount = 0; }
    float getHealValue() const { return std::max(0.0f, static_cast<float>(breakCount) * real("val")); }

    void Awake() override;
    void checkOverrideStatus(NodeBase* target, bool override) override;  // one for each colour
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("COLOR_GAIN", showTurns, showCount);
    }

private:
    std::vector<BurstBlockInfo> remaining;
    int breakCount = 0;
};

}  // namespace Battle

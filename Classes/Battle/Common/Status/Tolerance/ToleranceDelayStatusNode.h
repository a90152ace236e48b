#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Withstands what delays or hurries the turns of its character.
class ToleranceDelayStatusNode : public StatusNodeBase {
public:
    explicit ToleranceDelayStatusNode(const char* type = "ToleranceDelayStatusNode") : StatusNodeBase(type) {}

    std::string getToleranceEffect() const { return text("target"); }
    int getToleranceCount() const { return static_cast<int>(real("val")); }  // 0: used up; below: no limit
    void setToleranceCount(int count) { GetModel()->SetValue("val", static_cast<float>(count)); }
    bool isTargetStatus(NodeBase* status) const;

    void checkOverrideStatus(NodeBase* target, bool override) override;
    void updateTurn() override;
    std::string getIconName() const override { return "ico_tw_invalidate_freq.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("TOLERANCE_DELAY", showTurns, showCount);
    }
};

}  // namespace Battle

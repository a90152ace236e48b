#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Keeps abnormal states of one kind off its owner: so many times, or for its turns when the count is below 0.
// With "virus" also the harm of virus panels.
class ToleranceStatusNode : public StatusNodeBase {
public:
    ToleranceStatusNode() : StatusNodeBase("ToleranceStatusNode") {}

    std::string getToleranceEffect() const { return text("target"); }        // what: "virus", "poison" ...
    int getToleranceCount() const { return static_cast<int>(real("val")); }  // 0: used up; below: no limit
    void setToleranceCount(int count) { GetModel()->SetValue("val", static_cast<float>(count)); }
    bool isTargetStatus(NodeBase* status) const;

    void checkToleranceVirus();  // destroys the viruses that its owner has
    bool isInvalidateToleranceVirus() const;

    // Taps that broke virus panels
    int getTapCount() const { return number("count"); }
    void setTapCount(int count) { GetModel()->SetValue("count", count); }
    bool isValidToleranceVirusPanel() const;

    void checkOverrideStatus(NodeBase* target, bool override) override;
    void updateTurn() override;
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
};

}  // namespace Battle

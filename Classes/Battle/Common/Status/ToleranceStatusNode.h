#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Keeps something off its owner, so many times.
class ToleranceStatusNode : public StatusNodeBase {
public:
    ToleranceStatusNode() : StatusNodeBase("ToleranceStatusNode") {}

    std::string getToleranceEffect() const { return text("target"); }        // what: "virus", "poison" ...
    int getToleranceCount() const { return static_cast<int>(real("val")); }  // 0: used up; below: no limit
    void setToleranceCount(int count) { GetModel()->SetValue("val", static_cast<float>(count)); }
    int getTapCount() const { return number("count"); }
    void setTapCount(int count) { GetModel()->SetValue("count", count); }
    bool isValidToleranceVirusPanel() const {
        if (getToleranceEffect() != "virus") return false;
        return (getTurn() == -1 && getToleranceCount() == -1) || getTurn() > 0 ||
               getTapCount() < getToleranceCount();
    }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Withstands what changes the turns of its character.
class ToleranceDelayStatusNode : public StatusNodeBase {
public:
    explicit ToleranceDelayStatusNode(const char* type = "ToleranceDelayStatusNode") : StatusNodeBase(type) {}

    int getToleranceCount() const { return static_cast<int>(real("val")); }  // 0: used up; below: no limit
    void setToleranceCount(int count) { GetModel()->SetValue("val", static_cast<float>(count)); }
    bool isTargetStatus(NodeBase* status) const;
};

}  // namespace Battle

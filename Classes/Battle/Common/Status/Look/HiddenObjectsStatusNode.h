#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the party: hides a part of the battle screen while it lasts, or shows it again ("show_objects").
class HiddenObjectsStatusNode : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "HiddenObjectsStatusNode";
    HiddenObjectsStatusNode();
    ~HiddenObjectsStatusNode() override;

    std::string getTarget() const { return text("target"); }  // see HiddenObjectController
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override;
};

}  // namespace Battle

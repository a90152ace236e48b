#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An ability will change panels: once its conditions have come true, at the next turn's begin.
class ChangeBlockStatusNode : public StatusNodeBase {
public:
    ChangeBlockStatusNode() : StatusNodeBase("ChangeBlockStatusNode") { hidesDuplicateAbilityIcon = true; }

    void onInvokeAbility(NodeBase* owner, int count) override { GetModel()->SetValue("option", "on"); }
    void invoke() override;
    std::string getIconName() const override { return ""; }
    bool shouldHideAbilityIcon(StatusNodeBase* other) override {
        return dynamic_cast<ChangeBlockStatusNode*>(other);
    }
};

}  // namespace Battle

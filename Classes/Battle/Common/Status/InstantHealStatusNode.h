#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An ability heals the party at the moment when its conditions come true.
class InstantHealStatusNode : public StatusNodeBase {
public:
    InstantHealStatusNode() : StatusNodeBase("InstantHealStatusNode") {}

    virtual float getHealValue() const { return getValue(); }  // points, or with "ratio" a share
    bool checkConditionActive() override;
    bool actsByCount() const override { return true; }
    void onInvokeAbility(NodeBase* owner, int count) override;
    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("REGENERATE", showTurns, showCount);
    }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An ability will strike: once its conditions have come true, in the state that is kept for it.
class AttackSkillBaseStatusNode : public StatusNodeBase {
public:
    AttackSkillBaseStatusNode() : StatusNodeBase("AttackSkillBaseStatusNode") {
        hidesDuplicateAbilityIcon = true;
    }

    void OnAddToParent(NodeBase* newParent) override;
    bool actsByCount() const override { return true; }
    void onInvokeAbility(NodeBase* owner, int count) override;  // notes how often it will
    void invoke() override;
    void onEnemyAllDead();  // what it has noted is gone

    std::string getIconName() const override { return ""; }
    bool shouldHideAbilityIcon(StatusNodeBase* other) override {
        return dynamic_cast<AttackSkillBaseStatusNode*>(other);
    }
};

}  // namespace Battle

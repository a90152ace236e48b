#pragma once

#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"

namespace Battle {

// "counter_new": the party's unit "index" strikes back at those whom "counter_target" names, when the
// attacker is one of "invoke_condition".
class NewCounterStatusNode : public CounterStatusNodeBase {
public:
    explicit NewCounterStatusNode(const char* type = "NewCounterStatusNode") : CounterStatusNodeBase(type) {
        hidesDuplicateAbilityIcon = true;
    }

    void invokeCounter(CharacterNode* owner, CharacterNode* attacker) override;
    bool shouldHideAbilityIcon(StatusNodeBase* other) override {
        return dynamic_cast<NewCounterStatusNode*>(other);
    }

protected:
    DamageList getCounterDamages(CharacterNode* performer, CharacterNode* attacker) const;
};

}  // namespace Battle

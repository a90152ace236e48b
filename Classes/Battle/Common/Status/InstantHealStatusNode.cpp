#include "Classes/Battle/Common/Status/InstantHealStatusNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

bool InstantHealStatusNode::checkConditionActive() {
    const PartyNode* party = PartyNode::ofBattle();
    return party && party->isAlive() && StatusNodeBase::checkConditionActive();
}

void InstantHealStatusNode::onInvokeAbility(NodeBase* owner, int count) {
    PartyNode* party = PartyNode::ofBattle();
    if (!party || !party->isAlive()) return;

    const bool isOverHeal = text("option") == "over";
    double points = static_cast<double>(getHealValue());
    if (text("option") == "ratio") {
        long long figure = 0;
        if (auto* enemy = dynamic_cast<EnemyNode*>(owner)) figure = enemy->getMaxHp();
        if (auto* unit = dynamic_cast<UnitNode*>(owner)) figure = unit->getHeal();
        points = static_cast<double>(getHealValue() * static_cast<float>(figure));
    }
    const long long heal = std::max(0LL, Arithmetic::truncate(points));
    if (isOverHeal) {
        party->setOverHealed(Arithmetic::multiply(heal, count));
    } else {
        party->setHealHp(Arithmetic::multiply(heal, count));
    }
    for (int i = 0; i < count; ++i) {
        auto* message = new Message(MessageType::Heal);
        message->SetValue(MessageParameter::Heal, heal);
        message->SetValue(MessageParameter::Type, isOverHeal ? "overheal_party" : "heal_party");
        GetManager()->PostMessage(message);
    }
}

}  // namespace Battle

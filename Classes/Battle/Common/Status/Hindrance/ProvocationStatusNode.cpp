#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

// Only one unit provokes by a skill.
void ProvocationStatusNode::checkOverrideStatus(NodeBase*, bool override) {
    const PartyNode* party = override ? PartyNode::ofBattle() : nullptr;
    if (!party) return;
    for (UnitNode* unit : party->getUnitList()) {
        for (auto* older : unit->getStatusListByType<ProvocationStatusNode>(Skill)) older->deleteNode();
    }
}

}  // namespace Battle

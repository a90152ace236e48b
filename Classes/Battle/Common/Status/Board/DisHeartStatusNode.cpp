/*
 * Lets a new heart seal replace older ones, which may be of two kinds: each DisPanelStatusNode set
 * to Heal, and the first DisHeartStatusNode. Seals that come from abilities are kept.
 */
#include "Classes/Battle/Common/Status/Board/DisHeartStatusNode.h"

#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"

namespace Battle {

void DisHeartStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* panels : target->GetChildren<DisPanelStatusNode>()) {
        if (!panels->isAbility() && panels->getTargetAttribute() == BlockAttribute::Heal)
            panels->deleteNode();
    }
    const auto hearts = target->GetChildren<DisHeartStatusNode>();
    if (!hearts.empty() && !hearts[0]->isAbility()) hearts[0]->deleteNode();
}

}  // namespace Battle

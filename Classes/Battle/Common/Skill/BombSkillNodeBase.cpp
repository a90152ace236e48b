/*
 * Sets off the child effects of a crash or a fever. Both ways first sort the children, then call
 * those that implement the matching interface, and last add an invoke id.
 */
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

#include <algorithm>

namespace Battle {

void BombSkillNodeBase::invokeCrash(CharacterNode* performer, int panels) {
    setChildOrder(sortSkillOrder(children()));
    for (auto* effect : GetChildren<ICrashSkillNode>()) effect->invokeCrash(performer, panels);
    addInvokeId();
}

void BombSkillNodeBase::invokeFever(CharacterNode* performer, int panels, int players, int units) {
    setChildOrder(sortSkillOrder(children()));
    for (auto* effect : GetChildren<IFeverSkillNode>()) {
        effect->invokeFever(performer, panels, players, units);
    }
    addInvokeId();
}

std::vector<NodeBase*> BombSkillNodeBase::sortSkillOrder(std::vector<NodeBase*> nodes) const {
    // Stable, so each group keeps its own order: effect A, status S, effect B, status T become S,
    // T, A, B.
    std::stable_partition(nodes.begin(), nodes.end(), [](NodeBase* node) {
        return dynamic_cast<EnchantSkillNodeBase*>(node) != nullptr;
    });
    return nodes;
}

}  // namespace Battle

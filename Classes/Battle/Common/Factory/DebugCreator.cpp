/*
 * Registers the shared pairs first, then gives PartyModel and EnemyModel their debug nodes, where
 * ReleaseCreator pairs the same two models with PartyNode and EnemyNode.
 */
#include "Classes/Battle/Common/Factory/DebugCreator.h"

#include "Classes/Battle/Common/Enemy/DebugEnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyModel.h"
#include "Classes/Battle/Common/Factory/FactoryPair.h"
#include "Classes/Battle/Common/Unit/DebugPartyNode.h"
#include "Classes/Battle/Common/Unit/PartyModel.h"

namespace Battle {

void DebugCreator::initNodeFactories() {
    BaseCreator::initNodeFactories();
    addFactoryPair<PartyModel, DebugPartyNode>();
    addFactoryPair<EnemyModel, DebugEnemyNode>();
}

}  // namespace Battle

/*
 * Adds to the shared pairs of BaseCreator the two that depend on the creator: party and enemy
 * models get their ordinary nodes here.
 */
#include "Classes/Battle/Common/Factory/ReleaseCreator.h"

#include "Classes/Battle/Common/Enemy/EnemyModel.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Factory/FactoryPair.h"
#include "Classes/Battle/Common/Unit/PartyModel.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

void ReleaseCreator::initNodeFactories() {
    BaseCreator::initNodeFactories();
    addFactoryPair<PartyModel, PartyNode>();
    addFactoryPair<EnemyModel, EnemyNode>();
}

}  // namespace Battle

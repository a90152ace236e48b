/*
 * Keeps the one creator of the process, a ReleaseCreator until setCreator replaces it, and lets it
 * register the node factories once.
 */
#include "Classes/Battle/Common/Factory/BattleFactory.h"

#include "Classes/Battle/Common/Factory/ReleaseCreator.h"

namespace Battle {

BattleFactory* BattleFactory::instance = nullptr;

BattleFactory::BattleFactory() : creator(new ReleaseCreator) {}

BattleFactory* BattleFactory::getInstance() {
    if (!instance) instance = new BattleFactory;
    return instance;
}

void BattleFactory::setCreator(std::unique_ptr<BaseCreator> newCreator) {
    creator = std::move(newCreator);
}

void BattleFactory::initNodeFactories() {
    // The flag is raised before the creator runs, and a creator set later registers nothing.
    if (!std::exchange(nodeFactoriesRegistered, true)) creator->initNodeFactories();
}

}  // namespace Battle

#include "Classes/Battle/Common/Status/StatusConditionManager.h"

#include <algorithm>

namespace Battle {
namespace {

StatusConditionManager* instance = nullptr;

}  // namespace

StatusConditionManager* StatusConditionManager::getInstance() {
    if (!instance) instance = new StatusConditionManager;
    return instance;
}

void StatusConditionManager::destroy() {
    delete instance;
    instance = nullptr;
}

void StatusConditionManager::removeConditionNode(StatusConditionNodeBase* node) {
    auto entry = std::find(conditionNodes.begin(), conditionNodes.end(), node);
    if (entry != conditionNodes.end()) conditionNodes.erase(entry);
}

}  // namespace Battle

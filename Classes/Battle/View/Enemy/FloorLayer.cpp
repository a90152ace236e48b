#include "Classes/Battle/View/Enemy/FloorLayer.h"

#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

namespace Battle {

EnemyLayer* EnemyLayer::create(EnemyNode* enemy) {
    auto* layer = engine::make<EnemyLayer>();
    layer->enemyNode = enemy;
    layer->hpGauge = engine::make<EnemyHpGauge>();
    layer->addChild(layer->hpGauge);
    layer->setVisible(false);  // there is nothing to see yet
    return layer;
}

FloorLayer* FloorLayer::create(FloorNode* floor) {
    auto* layer = engine::make<FloorLayer>();
    layer->floorNode = floor;
    for (EnemyNode* enemy : floor->getEnemies()) {
        layer->enemyLayers.push_back(EnemyLayer::create(enemy));
        layer->addChild(layer->enemyLayers.back());
    }
    return layer;
}

bool FloorLayer::isAllHiddenLayer() const {
    return std::none_of(enemyLayers.begin(), enemyLayers.end(),
                        [](EnemyLayer* enemy) { return enemy->isVisible(); });
}

}  // namespace Battle

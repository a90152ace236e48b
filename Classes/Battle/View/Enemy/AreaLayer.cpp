#include "Classes/Battle/View/Enemy/AreaLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "platform/engine/base/Make.h"

namespace Battle {

AreaLayer* AreaLayer::create(AreaNode* area) {
    auto* layer = engine::make<AreaLayer>();
    layer->setContentSize(Size(640, 360));
    layer->areaNode = area;
    if (BattleManager* battle = BattleManager::getInstance()) {
        battle->GetState(StateId::AppearEnemy)
            ->SetDelegator(State::PhaseBegin, layer, &AreaLayer::beginAppearEnemy);
    }
    return layer;
}

void AreaLayer::beginAppearEnemy() {
    if (areaNode) setNextEnemy(areaNode->getCurrentFloor());
}

void AreaLayer::setNextEnemy(FloorNode* floor) {
    if (floorLayer) floorLayer->removeFromParent();
    floorLayer = floor ? FloorLayer::create(floor) : nullptr;
    if (floorLayer) addChild(floorLayer);
}

}  // namespace Battle

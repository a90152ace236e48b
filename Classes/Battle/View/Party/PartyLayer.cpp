#include "Classes/Battle/View/Party/PartyLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"

namespace Battle {

PartyLayer* PartyLayer::create(PartyNode* party) {
    auto* layer = engine::make<PartyLayer>();
    TouchEventDispatcher::getInstance()->addDelegate(BattleTouchEventId::Skip, layer,
                                                     &PartyLayer::onSkipButtonTapped);
    if (!party) return layer;
    for (UnitNode* unit : party->getUnitList()) {
        layer->unitLayers.push_back(UnitLayer::create(unit));
        layer->addChild(layer->unitLayers.back());
    }
    return layer;
}

void PartyLayer::adjustChildrenLayout() {
    float x = 5;
    for (UnitLayer* unit : unitLayers) {
        unit->setPosition(x, 0);
        x += unit->getContentSize().width + 10;
    }
}

void PartyLayer::onSkipButtonTapped(Ref*) {
    BattleManager* battle = BattleManager::getInstance();
    if (!battle || !battle->getCurrentState().isState(StateId::PlayerInput)) return;
    if (battle->isNextStateRequested()) return;
    setSkipButtonEnable(false);
    battle->PostMessage(new Message(MessageType::Skip));
    battle->goToNextState();
}

}  // namespace Battle

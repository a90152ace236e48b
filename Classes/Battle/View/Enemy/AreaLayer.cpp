/*
 * Shows the floor whose enemies are being fought and follows the battle by state callbacks. When
 * enemies are to appear, the current floor is taken from the area and its layer replaces the
 * former one. The end of a party attack or of a fever hides the particles behind the enemies.
 */
#include "Classes/Battle/View/Enemy/AreaLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/effect/ParticleSystem.h"

namespace Battle {
namespace {

constexpr float kWidth = 640, kHeight = 360;

}  // namespace

AreaLayer* AreaLayer::create(AreaNode* area) {
    return engine::make<AreaLayer>(area);
}

bool AreaLayer::init(AreaNode* area) {
    if (!Layer::init()) return false;
    setContentSize(Size(kWidth, kHeight));
    areaNode = area;
    // Added before any floor layer, so at equal depth it is drawn behind them. It may be null, and
    // each use checks for that.
    attackBackParticle = engine::ParticleSystem::create("asset/images/effect/pfx_AttackBack0103.plist");
    if (attackBackParticle) {
        attackBackParticle->setPosition(kWidth / 2, kHeight / 2);
        attackBackParticle->setVisible(false);
        addChild(attackBackParticle);
    }
    // Without a battle manager the layer still works, but floors then change only through direct
    // calls to `setNextEnemy`.
    if (BattleManager* battle = BattleManager::getInstance()) {
        auto on = [&](int state, State::PhaseType phase, void (AreaLayer::*handler)()) {
            battle->GetState(state)->SetDelegator(phase, this, handler);
        };
        on(StateId::AppearEnemy, State::PhaseBegin, &AreaLayer::beginAppearEnemy);
        on(StateId::PartyAttack, State::PhaseEnd, &AreaLayer::onEndPartyAttack);
        on(StateId::Fever, State::PhaseEnd, &AreaLayer::onEndPartyAttack);
    }
    return true;
}

void AreaLayer::beginAppearEnemy() {
    if (areaNode) setNextEnemy(areaNode->getCurrentFloor());
}

void AreaLayer::setNextEnemy(FloorNode* floor) {
    if (floorLayer) floorLayer->removeFromParent();
    // Assigned even when there is no floor, so that the member never points to the layer just
    // removed.
    floorLayer = floor ? FloorLayer::create(floor) : nullptr;
    if (floorLayer) addChild(floorLayer);
}

void AreaLayer::onEndPartyAttack() {
    if (attackBackParticle) attackBackParticle->setVisible(false);
}

}  // namespace Battle

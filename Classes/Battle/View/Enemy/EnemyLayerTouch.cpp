// A tap makes an enemy the party's target; a longer press shows what is known of it.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/event/Touch.h"

using engine::FadeTo;
using engine::ScaleTo;
using engine::Sequence;
using engine::Spawn;

namespace Battle {
namespace {

constexpr float kLongPress = 0.2f;
constexpr int kNoTarget = -1;

}  // namespace

// ---- The target's mark ----

void EnemyLayer::setTargetSprite(bool on) {
    if (!on) {
        if (isTargetCircleVisible()) hideSelectTarget();
        return;
    }
    if (!targetCircle) {
        targetCircle = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "asset/interface/ui/duv_TargetMarker.ccbi");
        if (!targetCircle) return;
        targetCircle->setVisible(false);
        targetCircle->playTimeline("Default Timeline");
        floorLayer->addChild(targetCircle, 3);
    }
    placeTargetCircle();
    showSelectTarget();
}

void EnemyLayer::placeTargetCircle() {
    if (targetCircle) targetCircle->setPosition(getPosition() + Vec2(getContentSize()) * 0.5f + Vec2(0, 20));
}

bool EnemyLayer::isTargetCircleVisible() const {
    return targetCircle && targetCircle->isVisible();
}

void EnemyLayer::showSelectTarget() {
    if (!targetCircle || (targetCircle->isVisible() && !targetCircleLeaves)) return;
    targetCircleLeaves = false;
    targetCircle->stopAllActions();
    Quorvane::AudioManager::getInstance()->playEffect("sse_009");
    targetCircle->setVisible(true);
    targetCircle->setScale(1);
    targetCircle->runAction(Sequence::create(
        ScaleTo::create(0.1f, 1.2f), Spawn::create(ScaleTo::create(0.1f, 1), FadeTo::create(0.1f, 255)),
        engine::Show::create(),
        engine::CallFunc::create([this] { targetCircle->playTimeline("Default Timeline"); })));
}

void EnemyLayer::hideSelectTarget() {
    if (!targetCircle) return;
    targetCircle->setScale(1);
    if (!targetCircle->isVisible() || targetCircleLeaves) return;
    targetCircleLeaves = true;
    targetCircle->stopAllActions();
    targetCircle->runAction(Sequence::create(ScaleTo::create(0.1f, 1.2f),
                                             Spawn::create(ScaleTo::create(0.1f, 1), FadeTo::create(0.1f, 0)),
                                             engine::Hide::create()));
}

// ---- Touches ----

bool EnemyLayer::isTochedLayer(Touch* touch) const {
    const Vec2 place = touch->getLocation() - convertToWorldSpace({});
    const Size size = getContentSize();
    return place.x >= 0 && place.x <= size.width * getScaleX() && place.y >= 0 &&
           place.y <= size.height * getScaleY();
}

bool EnemyLayer::onTouchBegan(Touch* touch, Event*) {
    if (!isAliveEnemy() || !isTochedLayer(touch)) return false;
    longTouchArmed = true;
    longTouchTime = 0;
    return true;
}

void EnemyLayer::onTouchMoved(Touch* touch, Event*) {
    if (!isAliveEnemy() || !isTochedLayer(touch)) longTouchArmed = false;
    if (auto* scene = BattleSceneBase::getInstance()) scene->scrollStatusLayers(touch->getDelta().y);
}

void EnemyLayer::onTouchEnded(Touch*, Event*) {
    bool isTap = isAliveEnemy() && longTouchArmed;
    longTouchArmed = false;
    if (!isTap || !BattleManager::getInstance()->getCurrentState().isRunning(StateId::PlayerInput)) {
        return hideEnemyStatus();
    }
    auto* scene = BattleSceneBase::getInstance();
    bool isAllowed = !BattleNode::getInstance()->isCooperative() || (scene && scene->isCurrentUnitMine());
    if (isAllowed) {
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Enemy, this,
                                                          engine::Value(touchId));
    }
}

void EnemyLayer::onTouchCancelled(Touch*, Event*) {
    longTouchArmed = false;
    hideEnemyStatus();
}

void EnemyLayer::onTouchEventReceived(Ref*, const engine::Value& value) {
    if (value.getType() != engine::Value::Type::integer || value.asInt() != touchId) return;
    BattleNode* battle = BattleNode::getInstance();
    battle->setTargetEnemyIndex(battle->getTargetEnemyIndex() == enemyIndex ? kNoTarget : enemyIndex);
    floorLayer->updateTargetCircle();
}

void EnemyLayer::updateLongTouched(float seconds) {
    longTouchTime = longTouchArmed ? longTouchTime + seconds : 0;
    if (longTouchTime > kLongPress) {
        showEnemyStatus();
        longTouchArmed = false;
        longTouchTime = 0;
    }
    if (isTouchEnabled() || isAliveEnemy()) return;
    longTouchArmed = false;
    longTouchTime = 0;
    hideEnemyStatus();
}

void EnemyLayer::showEnemyStatus() {
    auto* scene = BattleSceneBase::getInstance();
    if (!scene || std::exchange(statusShown, true)) return;
    scene->showEnemyStatusLayer(enemyNode, getWorldPos() + Vec2(0, getContentSize().height / 2));
}

void EnemyLayer::hideEnemyStatus() {
    auto* scene = BattleSceneBase::getInstance();
    if (std::exchange(statusShown, false) && scene) scene->closeEnemyStatusLayer();
}

}  // namespace Battle

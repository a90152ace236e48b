// How an enemy comes, goes, and becomes another.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Status/StatusEffectUpdater.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

#include <set>

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

constexpr int kCentredTag = 1000;  // layouts mark so what stays in the middle when the enemy's width changes
constexpr const char* kCharacters[] = {"character_back", "character_mid", "character_front"};

// How an egg lies there and flies, by its colour.
struct EggWay {
    // A colour outside the three sets below leaves lying null: such an egg starts no loop but can
    // still be collected by its flight.
    const char *lying, *flight;
    float seconds;  // for the player to see it
};
EggWay eggWay(int color) {
    // The sets share out the colours 0 to 20 without overlap. Colour 15, for example, is in the
    // last one, so its egg holds back the end of the death for 0.8 seconds, while colour 13 plays
    // the same timelines without a wait.
    static const std::set<int> plain{0, 6, 7, 10, 11, 12, 16, 17}, fine{1, 2, 13, 14, 18, 19},
        precious{3, 4, 5, 8, 9, 15, 20};
    constexpr const char *kLying = "LOOP_SILVER_GOLD_RAINBOW", *kFlight = "OBTAIN_SILVER_GOLD_RAINBOW";
    if (plain.count(color)) return {"LOOP_WHITE", "OBTAIN", 0};
    if (fine.count(color)) return {kLying, kFlight, 0};
    if (precious.count(color)) return {kLying, kFlight, 0.8f};
    return {nullptr, kFlight, 0};
}

// Empties the member before running what it held. A callback may therefore start the next
// animation and store a new callback there without losing it, and a second end of the same
// animation calls nothing.
void call(EnemyLayer::Done& done) {
    if (EnemyLayer::Done last = std::exchange(done, nullptr)) last();
}

}  // namespace

// ---- Coming ----

void EnemyLayer::startAppearAnimation(float delay, bool isBoss) {
    // Kept in a member because startAppear reads it after the delay, and again at a resurrection.
    bossAppear = isBoss;
    if (isAliveEnemy() || enemyNode->isDeadBodyState()) {
        runAction(Sequence::create(DelayTime::create(delay), CallFunc::create([this] {
                                       startAppear();
                                       // A dead body still on the floor goes through startAppear
                                       // for its layout and gauge, then is put straight into its
                                       // lying pose.
                                       if (!isAliveEnemy()) lieDown();
                                   })));
        return;
    }
    // The enemy was gone before this view came up, so the end state is set directly and
    // isFinishDeadAnimation is true at once. Only an egg it left is still shown.
    viewState = Gone;
    deadAnimationFinished = true;
    if (!enemyNode->isExistenceDrop() || !dropItemLayout) return;
    setDropEggSprite();
    playDropLoopAnimation();
    dropItemLayout->setVisible(true);
}

void EnemyLayer::startAppear() {
    if (enemyLayout) enemyLayout->setVisible(true);
    hpGauge->setVisible(true);
    play(bossAppear ? "APPEAR_BOSS" : "APPEAR");
}

void EnemyLayer::lieDown() {
    play(enemyNode->getDeadType() != EnemyNode::Destroyed ? "ESCAPE_DYING" : "DYING");
}

// Receives the ends of the enemy's own timelines and of the egg's DESTROY_WITH_ITEMDROP, told
// apart by name alone. A new timeline whose end matters needs its name here.
void EnemyLayer::onEndCCBIAnimation(const std::string& name) {
    if (name == "APPEAR" || name == "APPEAR_BOSS") {
        startSwaySlowly();
        hpGauge->setVisible(true);
    } else if (name == "DESTROY" || name == "ESCAPE") {
        enemyLayout->setVisible(false);
        // ESCAPE serves both a flight and a death whose type is not Destroyed, so the view state
        // decides which callback is due.
        if (viewState == Escaping) {
            endEscapeAnimation();
        } else if (!dropItemLayout || !dropItemLayout->isVisible()) {
            endDeadAnimation();  // else the egg ends it
        }
    } else if (name == "DESTROY_WITH_ITEMDROP") {
        playDropLoopAnimation();
    } else if (name == "DAMAGE") {
        // A hit that killed leaves the enemy lying until startDeadAnimation is called; a survivor
        // takes up its swaying again.
        isAliveEnemy() ? startSwaySlowly() : lieDown();
    }
}

// ---- Death and flight ----

void EnemyLayer::startDeadAnimation(Done done) {
    // For a living enemy, or one whose death has already ended, done is neither kept nor called.
    if (isAliveEnemy() || deadAnimationFinished) return;
    deadCallback = std::move(done);
    viewState = Dying;
    hideEnemyAttackAlertAnimation();
    // This can run the callback before it returns, when there is no timeline to wait for or the
    // egg needs no wait. The two calls after it then come later than the callback.
    showDeadAnimation();
    updateStatusIcon();
    hideEnemyStatus();
}

void EnemyLayer::showDeadAnimation() {
    endEnemyDamageAnimation();
    hpGauge->setVisible(false);
    stopSwaySlowly();
    const char* timeline = enemyNode->getDeadType() != EnemyNode::Destroyed ? "ESCAPE" : "DESTROY";
    // The timeline and the egg are settled before setSoulState changes the node, so they rest on
    // the state in which the enemy died.
    const bool isDropping = enemyNode->isExistenceDrop() && dropItemLayout;
    enemyNode->setSoulState();
    if (isDropping) {
        setDropEggSprite();
        dropItemLayout->setVisible(true);
        if (dropItemLayout->hasTimeline("DESTROY_WITH_ITEMDROP")) {
            dropItemLayout->playTimeline("DESTROY_WITH_ITEMDROP");
        } else {
            playDropLoopAnimation();
        }
    }
    if (enemyLayout && enemyLayout->hasTimeline(timeline)) {
        play(timeline);
    } else {
        if (enemyLayout) enemyLayout->setVisible(false);
        // With an egg, the egg's path ends the death, either here through playDropLoopAnimation or
        // when its drop timeline is over.
        if (!isDropping) endDeadAnimation();
    }
}

void EnemyLayer::endDeadAnimation() {
    // Flag and view state are set first, so a callback that asks isFinishDeadAnimation already
    // gets the final answer.
    deadAnimationFinished = true;
    viewState = Gone;
    call(deadCallback);
}

bool EnemyLayer::isFinishDeadAnimation() const {
    return !isAliveEnemy() && deadAnimationFinished;
}

void EnemyLayer::startEscapeAnimation(Done done) {
    // A second call during the flight is ignored together with its done; the first callback stays
    // in force.
    if (viewState == Escaping) return;
    escapeCallback = std::move(done);
    viewState = Escaping;
    hideEnemyAttackAlertAnimation();
    hpGauge->setStatusVisible(false);
    statusEffectUpdater->setEffectVisible(false);
    hideEnemyStatus();
    showEscapeAnimation();
}

void EnemyLayer::showEscapeAnimation() {
    endEnemyDamageAnimation();
    hpGauge->setVisible(false);
    enemyNode->setSoulState();
    // Without the timeline the flight ends at once, and the callback runs inside
    // startEscapeAnimation.
    enemyLayout && enemyLayout->hasTimeline("ESCAPE") ? play("ESCAPE") : endEscapeAnimation();
}

void EnemyLayer::endEscapeAnimation() {
    viewState = Gone;
    call(escapeCallback);
}

// ---- What it leaves ----

void EnemyLayer::setDropEggSprite() {
    if (auto* egg = dropItemLayout->GetUIComponentAtAll<engine::Sprite>("m_pDropItem")) {
        egg->setTexture(ImageStore::getEggImage(EggColor(enemyNode->getDropEggColor())));
    }
}

void EnemyLayer::playDropLoopAnimation() {
    const EggWay way = eggWay(enemyNode->getDropEggColor());
    dropItemLayout->stopAllActions();
    if (way.lying) dropItemLayout->playTimeline(way.lying);
    // The death ends once the egg lies there, not when it is collected. The wait runs on the
    // enemy, since stopAllActions above clears the actions of the egg's layout.
    if (way.seconds <= 0) return endDeadAnimation();
    runAction(
        Sequence::create(DelayTime::create(way.seconds), CallFunc::create([this] { endDeadAnimation(); })));
}

void EnemyLayer::onCollectDropItem(float seconds, Vec2 target) {
    if (!dropItemLayout || !dropItemLayout->isVisible()) return;
    dropItemLayout->playTimeline(eggWay(enemyNode->getDropEggColor()).flight);
    // The egg rests for 65% of the time and moves for 35%: with 2 seconds, 1.3 and then 0.7. The
    // move is relative, from the enemy's middle to the target. The captured pointer keeps the
    // enemy alive until the action is released.
    dropItemLayout->runAction(Sequence::create(
        DelayTime::create(0.65f * seconds), engine::MoveBy::create(0.35f * seconds, target - getWorldPos()),
        CallFunc::create([self = RefPtr<EnemyLayer>(this)] { self->endDropAnimation(); })));
}

void EnemyLayer::endDropAnimation() {
    // Being hidden also makes a further onCollectDropItem return early.
    dropItemLayout->setVisible(false);
}

// ---- Becoming another ----

void EnemyLayer::startChangeFormAnimation(Done done) {
    // The former look is read before the members are overwritten, because the gauge break shows it
    // until the change. A lent unit goes before the node's own.
    const int unit = formUnitId != -1 ? formUnitId : enemyNode->getUnitId(), skin = formSkinId;
    changeFormCallback = std::move(done);
    // Both at -1 tell changeCharacter to move the node itself to its next form.
    formUnitId = formSkinId = -1;
    startGaugeBreak(unit, skin, enemyNode->getCurrentGaugeIndex() == 0 ? "part1" : "part2");
}

void EnemyLayer::startChangeFormAnimation(Done done, int unitId, int skinId) {
    const int unit = formUnitId != -1 ? formUnitId : enemyNode->getUnitId(), skin = formSkinId;
    changeFormCallback = std::move(done);
    // Makes endChangeForm leave the two ids as they are, so the lent look outlasts the animation.
    keepFormIds = true;
    formUnitId = unitId;
    formSkinId = skinId;
    startGaugeBreak(unit, skin, "part1");
}

void EnemyLayer::startGaugeBreak(int formerUnit, int formerSkin, const char* timeline) {
    deadAnimationFinished = false;
    // Held until endChangeForm resets it, so every way out of the animation must get there.
    formHold = BattleManager::holdState();
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_GageBreak.ccbi");
    if (!layout || !layout->hasTimeline(timeline)) {
        // Without the layout or its timeline the change is made in one go, and done runs before
        // this returns.
        changeCharacter(nullptr);
        return endChangeForm();
    }
    if (enemyLayout) enemyLayout->setVisible(false);
    layout->setTimelineEndCallback([this, layout](const std::string&) {
        if (hasChangeFormState()) changeCharacter(layout);  // its layout has no such event
        endChangeForm();
    });
    layout->setRemoveByComplete(true);
    // Brings the layout's change_character event to OnEventCallback, which swaps the form in
    // mid-timeline.
    layout->AddDelegate(this);
    addChild(layout);
    if (engine::Sprite* picture = getPicture()) {  // its characters stand as the enemy's own layout has them
        layout->setPosition(enemyLayout->getPosition());
        layout->setScale(picture->getScale());
    }
    layout->setContentSize(getContentSize());
    for (const char* name : kCharacters) {
        auto* sprite = layout->GetUIComponentAtAll<engine::Sprite>(name);
        if (!sprite) continue;
        changeEnemyViewTotalWar(sprite);
        // A former skin, where there is one, takes precedence over the unit's image.
        formerSkin != -1 ? ImageStore::applySkinImage(sprite, formerSkin)
                         : ImageStore::applyUnitImage(sprite, formerUnit, false);
    }
    auto* scene = BattleSceneBase::getInstance();
    if (Node* battle = scene ? scene->getBattleLayer() : nullptr) {
        for (const char* name : {"flash_layer_back", "flash_layer"}) {
            Node* flash = layout->GetUIComponentAtAll(name);
            if (!flash) continue;
            flash->setContentSize(battle->getContentSize());
            // The layout sits in the enemy's space, so the battle layer's origin goes through
            // world coordinates into that of the flash's parent.
            flash->setPosition(flash->getParent()->convertToNodeSpace(battle->convertToWorldSpace({})));
        }
    }
    layout->playTimeline(timeline);
}

void EnemyLayer::OnEventCallback(Node* layer, const std::string& name) {
    auto* layout = dynamic_cast<UILayer*>(layer);
    if (name == "change_character" && layout) changeCharacter(layout);
}

void EnemyLayer::changeCharacter(UILayer* gaugeBreak) {
    // Read before changeForm below, which moves the node on.
    const int next = enemyNode->getAfterUnitId();
    if (gaugeBreak) {
        for (const char* name : kCharacters) {
            showPicture(gaugeBreak->GetUIComponentAtAll<engine::Sprite>(name), next, formSkinId);
        }
    }
    // A lent unit or skin changes only the look; the node keeps its form.
    if (formUnitId == -1 && formSkinId == -1) enemyNode->changeForm();
    // Gauge and size follow changeForm, so that they are taken from the new form.
    resetGaugeState();
    coordinateImageHeight();
    stopSwaySlowly();
    if (enemyLayout && gaugeBreak) enemyLayout->setVisible(false);
    if (gaugeBreak) {
        // The content size may have just changed, so the middle is taken anew: a width of 300 puts
        // it at 150.
        gaugeBreak->setPosition(Vec2(getContentSize()) * 0.5f);
        Node* centred = gaugeBreak->getParent()->getChildByTag(kCentredTag);
        if (centred) centred->setPositionX(getContentSize().width / 2);
    }
    // A new width also affects where the neighbours stand.
    floorLayer->arrangementEnemyLayers();
}

void EnemyLayer::endChangeForm() {
    showPicture(getPicture(), enemyNode->getUnitId(), formSkinId);
    if (enemyLayout) enemyLayout->setVisible(true);
    startSwaySlowly();
    // The callback runs while the battle is still held and before the ids are cleared, so it still
    // finds the lent look in place.
    call(changeFormCallback);
    if (!std::exchange(keepFormIds, false)) formUnitId = formSkinId = -1;
    formHold.reset();
}

void EnemyLayer::resurrection(std::function<void(EnemyLayer*)> done) {
    // An enemy that is still dead calls back at once, with nothing shown.
    if (!isAliveEnemy()) return done(this);
    deadAnimationFinished = false;
    viewState = Shown;
    resetGaugeState();
    startAppear();
    // The wait has a node of its own, so stopping the enemy's actions does not lose the callback.
    // As a child it goes when the enemy does, and it removes itself after 0.3 seconds.
    Node* timer = Node::create();
    addChild(timer);
    timer->runAction(Sequence::create(DelayTime::create(0.3f), CallFunc::create([this, done] { done(this); }),
                                      engine::RemoveSelf::create()));
}

}  // namespace Battle

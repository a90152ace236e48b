/*
 * Leads a row of enemies through the battle's states. init builds the layers of the floor's
 * enemies and registers handlers, which the state machine calls when a phase begins or ends or a
 * message comes. For deaths, escapes and changes of form, a handler lists the enemies concerned,
 * takes a hold from BattleManager and starts them shortly after one another. Their end callbacks
 * take them off the list again, and the one that empties it lets the sequence go on or drops the
 * hold, so that the battle can leave its state. The boss's music runs beside this, with a fade
 * driven by update.
 */
#include "Classes/Battle/View/Enemy/FloorLayer.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Scene/BattleMusic.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Unit/Skill/SkillEffects.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Quorvane::AudioManager;

namespace Battle {
namespace {

constexpr float kWidth = 640, kHeight = 280;
// An enemy's size is counted in columns of 640 / 60 = 10.67 units, so four enemies of size 15 or
// three of size 20 fill the row.
constexpr int kColumns = 60;
constexpr int kSmallEnemy = 15, kUsualEnemy = 20;
constexpr float kSmallEnemyHeight = 50;
constexpr float kBetweenEnemies = 0.018f;  // seconds

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

// Null without a battle scene; showNextDeadSkill then leaves out the texts and goes on with the
// death itself.
AnimationLayer* messages() {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    return scene ? scene->getAnimationLayer() : nullptr;
}

// Takes out every entry that is this enemy, so one listed twice is gone after a single call. Only
// pointers are compared, and an enemy that is not listed changes nothing.
template <class List>
void remove(List& list, Ref* enemy) {
    list.erase(std::remove_if(list.begin(), list.end(), [enemy](Ref* one) { return one == enemy; }),
               list.end());
}

}  // namespace

FloorLayer* FloorLayer::create(FloorNode* floor) {
    return engine::make<FloorLayer>(floor);
}

bool FloorLayer::init(FloorNode* floor) {
    if (!Layer::init()) return false;
    setContentSize(Size(kWidth, kHeight));
    floorNode = floor;
    registerBattleState();
    // Without an area the boss counts as a usual one.
    bool isRaidBoss = area() && area()->getQuestType() == AreaNode::Raid && floor->isBossFloor();
    int position = 0;
    for (EnemyNode* enemy : floor->getEnemies()) {
        auto* layer = EnemyLayer::create(enemy, position, this, isRaidBoss);
        if (!layer) continue;
        // The position grows only for layers that were made, so the ids have no gaps: the enemies
        // of floor 2 get 200, 201, 202. A hundred enemies or more would run into the ids of the
        // next floor.
        layer->setTouchId(floor->getIndex() * 100 + position++);
        enemyLayers.push_back(layer);
        addChild(layer);
    }
    // This needs the complete row, because the margin depends on the sum of all sizes.
    arrangementEnemyLayers();
    updateTargetCircle();
    startAppearing();
    // Armed once per floor; playing the last stand's music disarms it. It stays off when the area
    // has no such music or has already marked it as played.
    canPlayLastBattleMusic = area() && !area()->isPlayedReturnBossLastBattleBgm() && floor->isBossFloor() &&
                             BattleMusic::exists(area()->getBossLastBgm());
    return true;
}

void FloorLayer::registerBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    // Several states appear in more than one of the lists below: PartyAttack, for example, gets
    // both the damage and the death handler for its end.
    auto onEnd = [&](std::initializer_list<int> states, void (FloorLayer::*handler)()) {
        for (int state : states) battle->GetState(state)->SetDelegator(State::PhaseEnd, this, handler);
    };
    battle->GetState(StateId::PlayerInput)
        ->SetDelegatorM(State::PhaseMessage, this, &FloorLayer::onSelectEnemy);
    battle->GetState(StateId::EnemyDrop)->SetDelegator(State::PhaseBegin, this, &FloorLayer::onEnemyDrop);
    onEnd({StateId::PartyAttack, StateId::Skill, StateId::EnemyChangeFormSkill,
           StateId::TotalWarEnemyChangeFormSkill, StateId::EnemySkill, StateId::EnemyBadStatusDamage,
           StateId::FeverAttack, StateId::PuzzleEnd, StateId::FeverEnd, StateId::AbilitySkillDamage},
          &FloorLayer::onEnemyDamageUpdate);
    onEnd({StateId::PartyAttack, StateId::Skill, StateId::FeverAttack, StateId::EnemyDeadJudge,
           StateId::EnemyAllDeadJudge, StateId::TotalWarEnemyAllDeadJudge, StateId::EnemySkill},
          &FloorLayer::startEnemyDeadAnimations);
    battle->GetState(StateId::EnemyEscaped)
        ->SetDelegator(State::PhaseBegin, this, &FloorLayer::startEnemyEscapeAnimations);
    onEnd({StateId::EnemyDeadJudge, StateId::NeighborDeadEnemySkillJudge},
          &FloorLayer::startChangeFormAnimations);
    battle->GetState(StateId::EnemySkill)
        ->SetDelegatorM(State::PhaseMessageConsumed, this, &FloorLayer::startChangeFormSkill);
    onEnd({StateId::TotalWarEnemyActionChange}, &FloorLayer::startChangeFormAnimations);
    onEnd({StateId::DebugEnemyDamage}, &FloorLayer::onEnemyDamageUpdate);
}

void FloorLayer::after(float seconds, std::function<void()> action) {
    // The wait is an action of this layer and returns at once; what follows a call of after() runs
    // before the action does.
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds),
                                       engine::CallFunc::create(std::move(action))));
}

void FloorLayer::startEach(const Enemies& enemies, float delay, void (FloorLayer::*start)(EnemyLayer*)) {
    for (EnemyLayer* enemy : enemies) {
        // The enemy is captured as a pointer of its own, so the delayed start does not depend on
        // the list, which shrinks as animations end. With a first delay of 0.5 the starts come at
        // 0.5, 0.518 and 0.536 seconds.
        after(delay, [this, enemy, start] { (this->*start)(enemy); });
        delay += kBetweenEnemies;
    }
}

// ---- Standing side by side ----

void FloorLayer::startAppearing() {
    float delay = 0;
    for (EnemyLayer* enemy : enemyLayers) {
        enemy->startAppearAnimation(delay, floorNode->isBossFloor());
        delay += 0.05f;
    }
    // The wait does not depend on the number of enemies. They start 0.05 seconds apart, so a sixth
    // would only begin to appear as the battle goes on.
    after(0.25f, [] { BattleManager::getInstance()->goToNextState(); });
}

EnemyLayer* FloorLayer::getEnemyLayerAtIndex(int index) const {
    // Looks for the enemy's own index and not for the place in the list, since init may have
    // skipped an enemy.
    auto found = std::find_if(enemyLayers.begin(), enemyLayers.end(),
                              [index](EnemyLayer* enemy) { return enemy->getEnemyNodeIndex() == index; });
    return found == enemyLayers.end() ? nullptr : *found;
}

void FloorLayer::arrangementEnemyLayers() {
    long long all = 0, before = 0;
    for (EnemyLayer* enemy : enemyLayers) all += enemy->getSize();
    const float column = getContentSize().width / kColumns;
    // Half of the unused columns go to each side. Three enemies of size 15 use 45 of 60, which
    // leaves a margin of 15 * 10.67 / 2 = 80 and puts the centres at 160, 320 and 480. If the
    // sizes add up to more than 60, the margin is negative and the row sticks out equally on both
    // sides.
    const float margin = static_cast<float>(kColumns - all) * column * 0.5f;
    for (EnemyLayer* enemy : enemyLayers) {
        const int size = enemy->getSize();
        const float centre = margin + (static_cast<float>(before) + static_cast<float>(size) * 0.5f) * column;
        // The centre is turned into a left edge, because the layer may be wider or narrower than
        // its columns.
        enemy->setPosition(centre - enemy->getContentSize().width * 0.5f,
                           size == kSmallEnemy ? kSmallEnemyHeight : 0);
        enemy->adjustUiPos();
        before += size;
    }
}

void FloorLayer::updateTargetCircle() {
    int target = BattleNode::getInstance()->getTargetEnemyIndex();
    for (std::size_t i = 0; i < enemyLayers.size(); ++i) {
        // The target is compared with the place in the list, counted from 0, unlike the index in
        // getEnemyLayerAtIndex. A target outside the list clears all circles.
        enemyLayers[i]->setTargetSprite(static_cast<int>(i) == target);
    }
}

bool FloorLayer::isAllHiddenLayer() const {
    return std::none_of(enemyLayers.begin(), enemyLayers.end(),
                        [](EnemyLayer* enemy) { return enemy->isVisibleLayer(); });
}

void FloorLayer::addEffectLayer(EnemyLayer* enemy, Node* effect) {
    addEffectLayer(enemy, effect, SkillEffectPlace::EnemyMiddle);
}

void FloorLayer::addEffectLayer(EnemyLayer* enemy, Node* effect, SkillEffectPlace place) {
    // An effect with EnemyAsItStands keeps the position its maker gave it.
    if (place != SkillEffectPlace::EnemyAsItStands) {
        const int size = enemy->getSize();
        // The share of the enemy's height at which the effect stands. For the place Enemy it is
        // 0.6 for size 15, 0.55 for size 20 and 0.5 for other sizes; a small enemy 200 high gets
        // its effect 120 above its lower edge.
        float height = 0.5f;
        if (place == SkillEffectPlace::EnemyFeet) height = 0.15f;
        if (place == SkillEffectPlace::Enemy && size == kSmallEnemy) height = 0.6f;
        if (place == SkillEffectPlace::Enemy && size == kUsualEnemy) height = 0.55f;
        Size area = enemy->getContentSize();
        effect->setPosition(enemy->getPosition() + Vec2(area.width * 0.5f, area.height * height));
    }
    // The effect is a child of the floor and not of the enemy, hence the enemy's position in the
    // sum above. Order 1 draws it over the enemies.
    addChild(effect, 1);
}

void FloorLayer::onSelectEnemy(Message* message) {
    if (message->GetType() == MessageType::SelectTarget) updateTargetCircle();
}

// ---- Damage and drops ----

void FloorLayer::startDamageAnimation(float seconds) {
    for (EnemyLayer* enemy : enemyLayers) enemy->startDamageAnimation(seconds);
    // Damage may have brought the boss to its last stand, so each damage animation asks for the
    // music too.
    playBossLastBattleBgm();
}

void FloorLayer::onEnemyDamageUpdate() {
    bool isAnyHurt = std::any_of(enemyLayers.begin(), enemyLayers.end(),
                                 [](EnemyLayer* enemy) { return enemy->isExistDamage(); });
    // Even when nobody is hurt, the enemies are told and the battle waits a little, only for a
    // shorter time.
    float seconds = isAnyHurt ? 0.5f : 0.2f;
    startDamageAnimation(seconds);
    // The lambda owns the hold during the wait and gives it up by itself, not when the finished
    // action happens to be destroyed. It is mutable because reset changes the captured copy.
    after(seconds, [this, hold = BattleManager::holdState()]() mutable {
        hold.reset();
        playBossLastBattleBgm();
    });
}

void FloorLayer::onEnemyDrop() {
    constexpr float kFlight = 0.6f;
    auto* scene = BattleSceneBase::getInstance();
    BattleHeaderLayer* header = scene ? scene->getHeaderLayer() : nullptr;
    // This state moves on only through goToNextState, so each way out calls it once: here at once,
    // otherwise after the flight.
    if (!floorNode->isExistenceDrop() || !header) return BattleManager::getInstance()->goToNextState();
    for (EnemyLayer* enemy : enemyLayers) enemy->onCollectDropItem(kFlight, header->getHeaderEggWorldPos());
    // The label changes only when the items have arrived at the header.
    after(kFlight, [header] {
        header->updateDropLabel();
        header->animationHeaderLayer();
        BattleManager::getInstance()->goToNextState();
    });
}

// ---- Death. Enemies with a last skill show it one by one, after the others have gone. ----

void FloorLayer::startEnemyDeadAnimations() {
    if (deathHold) return;  // one sequence at a time: the battle waits for it, and comes back here
    for (EnemyLayer* enemy : enemyLayers) {
        if (enemy->isAliveEnemy() || enemy->isFinishDeadAnimation()) continue;
        (enemy->getEnemyNode()->canInvokeOwnDeadSkill() ? dyingWithSkill : dying).push_back(enemy);
    }
    // Without this, each later state end on a boss floor whose enemies are all dead would start
    // the fade again.
    if (dying.empty() && dyingWithSkill.empty()) return;
    deathHold = BattleManager::holdState();
    if (floorNode->isBossFloor() && floorNode->isEnemyAllDead()) startFadeBGM(0.5f);
    showDeadList();
}

void FloorLayer::showDeadList() {
    if (dying.empty()) return showNextDeadSkill();
    startEach(dying, 0.5f, &FloorLayer::startDying);
}

void FloorLayer::startDying(EnemyLayer* enemy) {
    // At least half a second has passed since the enemy was listed. If it lives again or is
    // already done, it is ticked off without an animation, or the list would never become empty.
    if (enemy->isAliveEnemy() || enemy->isFinishDeadAnimation()) return onDeadAnimationEnd(enemy);
    enemy->startDeadAnimation([this, enemy] { onDeadAnimationEnd(enemy); });
}

void FloorLayer::onDeadAnimationEnd(Ref* enemy) {
    remove(dying, enemy);
    if (dying.empty()) showNextDeadSkill();
}

void FloorLayer::showNextDeadSkill() {
    // The end of the whole sequence: nobody is left, and the battle may leave its state.
    if (dyingWithSkill.empty()) return deathHold.reset();
    EnemyLayer* enemy = dyingWithSkill.front();
    dyingWithSkill.erase(dyingWithSkill.begin());
    // The enemy moves to the other list, so that showDeadList plays its death after the texts and
    // the end of that leads back here. With A plain and B and C with skills, the order is A's
    // death, B's texts and death, then C's.
    dying.push_back(enemy);
    AnimationLayer* overlay = messages();
    if (!overlay) return showDeadList();
    auto show = [this, enemy, overlay] {
        overlay->showEnemySkillAnimation(
            enemy->getEnemyNode(), [this](EnemyLayer* shown, bool close) { onSkillNameEnd(shown, close); });
    };
    // After these states a skill's text may still be on screen, so its reading time and half a
    // second more go by first. The 2 below is the length of this list and must change with it.
    constexpr int kWithTextBefore[] = {StateId::EnemySkill, StateId::PartyDead};
    if (BattleManager::getInstance()->getCurrentState().isAnyState(kWithTextBefore, 2)) {
        after(overlay->getSkillDescriptionTime() + 0.5f, show);
    } else {
        show();
    }
}

void FloorLayer::onSkillNameEnd(EnemyLayer* enemy, bool close) {
    if (close && enemy) enemy->closeSkillName();
    // The death animation waits until the description is over as well.
    messages()->showEnemySkillDescription([this] { showDeadList(); });
}

// ---- Flight ----

void FloorLayer::startEnemyEscapeAnimations() {
    for (EnemyLayer* enemy : enemyLayers) {
        // Enemies that can't be seen have nothing to show, and the battle does not wait for them.
        if (enemy->isVisibleLayer()) escaping.push_back(enemy);
    }
    // Before the early return, so the music fades even if no enemy is left to flee.
    if (floorNode->isBossFloor()) startFadeBGM(0.5f);
    if (escaping.empty()) return;
    escapeHold = BattleManager::holdState();
    startEach(escaping, 0.5f, &FloorLayer::startEscaping);
}

void FloorLayer::startEscaping(EnemyLayer* enemy) {
    enemy->startEscapeAnimation([this, enemy] { onEscapeAnimationEnd(enemy); });
}

void FloorLayer::onEscapeAnimationEnd(Ref* enemy) {
    remove(escaping, enemy);
    if (escaping.empty()) escapeHold.reset();
}

// ---- New forms ----

void FloorLayer::startChangeFormAnimations() {
    for (EnemyLayer* enemy : enemyLayers) {
        if (enemy->hasChangeFormState()) changingForm.push_back(enemy);
    }
    if (changingForm.empty()) return;
    // Two states can start changes, and so can a skill's message; a hold that is already there
    // serves them all.
    if (!formHold) formHold = BattleManager::holdState();
    startEach(changingForm, 0, &FloorLayer::startChangingForm);
}

void FloorLayer::startChangingForm(EnemyLayer* enemy) {
    enemy->startChangeFormAnimation([this, enemy] { onChangeFormAnimationEnd(enemy); });
}

void FloorLayer::startChangeFormSkill(Message* message) {
    constexpr int kFormSkill = 26, kFormSkillOfTotalWar = 41;
    if (message->GetType() != kFormSkill && message->GetType() != kFormSkillOfTotalWar) return;
    // A crash panel's message has the same number.
    NodeBase* invoker = nodeIn(*message, MessageParameter::Invoker);
    if (!invoker || !message->GetParamaer("unit_id") || !message->GetParamaer("skin_id")) return;
    for (EnemyLayer* enemy : enemyLayers) {
        // The enemy is not put into changingForm. Its end callback finds nothing to remove and
        // drops the hold if no listed change is still under way.
        if (enemy->getEnemyNode() != invoker) continue;
        if (!formHold) formHold = BattleManager::holdState();
        enemy->startChangeFormAnimation([this, enemy] { onChangeFormAnimationEnd(enemy); },
                                        message->GetValue<int>("unit_id"), message->GetValue<int>("skin_id"));
    }
}

void FloorLayer::onChangeFormAnimationEnd(Ref* enemy) {
    remove(changingForm, enemy);
    if (changingForm.empty()) formHold.reset();
}

// ---- Music ----

void FloorLayer::startFadeBGM(float seconds) {
    // A fade under way is neither restarted nor given a new length: a request for 1 second during
    // one of 0.5 is ignored.
    if (fading) return;
    fading = true;
    fadeSeconds = seconds;
    fadeElapsed = 0;
    scheduleUpdate();
}

void FloorLayer::updateFadeBGM(float seconds) {
    if (!fading) return;
    fadeElapsed += seconds;
    if (fadeElapsed > fadeSeconds) return endFadeBGM();
    // Falls evenly from 1 to 0: after 0.25 of 1 second the fader is at 0.75.
    AudioManager::getInstance()->setBackgroundMusicFader((fadeSeconds - fadeElapsed) / fadeSeconds);
}

void FloorLayer::endFadeBGM() {
    fading = false;
    // The music is silent now but not stopped. Calling this without a fade under way does no harm,
    // which playBossLastBattleBgm relies on, as its fade may have ended by itself.
    AudioManager::getInstance()->setBackgroundMusicFader(0);
    unscheduleUpdate();
}

void FloorLayer::playBossLastBattleBgm() {
    if (!canPlayLastBattleMusic || !floorNode->canPlayBossLastBattleBGM()) return;
    // Cleared before the wait, so that damage during this second does not start the change again.
    canPlayLastBattleMusic = false;
    BattleMusic::stopStatusMusic();
    startFadeBGM(1);
    after(1, [this] {
        endFadeBGM();
        // The enemies may have died while the old music faded; then it stays silent.
        if (!floorNode->isEnemyAllDead()) BattleMusic::play(area()->getBossLastBgm());
    });
}

void FloorLayer::playBossBattleBgm() {
    bool isLastStand = canPlayLastBattleMusic && floorNode->canPlayBossLastBattleBGM();
    // The last stand's music starts here directly, so the faded change to it must not follow.
    if (isLastStand) canPlayLastBattleMusic = false;
    BattleMusic::play(isLastStand ? area()->getBossLastBgm() : area()->getBossBgm());
}

void FloorLayer::onContinuePlayBossBattleBgm() {
    // Arms the change again after a continue, this time without asking whether the music was
    // played before.
    canPlayLastBattleMusic = floorNode->isBossFloor() && BattleMusic::exists(area()->getBossLastBgm());
    playBossBattleBgm();
}

}  // namespace Battle

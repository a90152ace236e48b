// Enemies strike the party, throw hits back and answer them; then the units answer, too.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <set>

namespace Battle {
namespace {

// Seconds
constexpr float kBeforeAttack = 0.3f, kWindUp = 0.4f, kNextWindUp = 0.1f, kFlightTime = 0.1f,
                kBeforeHit = 1.0f / 15, kAfterHit = 0.25f;

constexpr const char* kReflectWall = "crash_panel_reduce04_unit02";

void playSound(const char* name) {
    Quorvane::AudioManager::getInstance()->playEffectFrameMax(name, 1);
}

}  // namespace

// ---- An attack ----

void BattleEffectLayer::onEnemyAttackEffect(Message* message) {
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    switch (message->GetType()) {
        case MessageType::SimpleEnemyAttack:
            return startEnemyAttackEffect(records,
                                          valueOr(*message, MessageParameter::Animation, std::string()));
        case MessageType::Counter:
            enemyCounterInfos.insert(enemyCounterInfos.end(), records.begin(), records.end());
            return;
        case MessageType::BarrierReflection:
            reflectAttackInfos.insert(reflectAttackInfos.end(), records.begin(), records.end());
            return;
        default:
            return;
    }
}

// One by one, or "parallel". What comes while an attack is shown joins it.
void BattleEffectLayer::startEnemyAttackEffect(const DamageList& records, const std::string& animation) {
    const bool isPlaying = !enemyAttackInfos.empty();
    enemyAttackInfos.insert(enemyAttackInfos.end(), records.begin(), records.end());
    if (isPlaying || records.empty()) return;
    const DamageInfo& first = records.front();
    const std::string intro = first.animationId;
    const bool isAtOnce = animation == "parallel", isSpread = isAtOnce && intro == "enemy_spread";
    const Hold held = holdThen([this] { endEnemyAttackEffect(); });
    if (!isAtOnce && !activeStatuses<ProvocationStatusNode>(first.target).empty())
        showAngryIconEffect(first.invoker);
    const auto start = [this, isAtOnce, isSpread, held] {
        if (isSpread) return startEnemyAttackSpreadEffect(held);
        isAtOnce ? startEnemyAttackEffectParallel(held)
                 : startEnemyAttackEffectSequential(enemyAttackInfos, true, held);
    };
    if (intro.empty() || isSpread || (isAtOnce && intro == "enemy_kamikaze"))
        return after(kBeforeAttack, start, held);
    EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer(intro);
    if (effect) effect->effectPlace = SkillEffectPlace::EnemyMiddle;  // on who strikes, whatever it is
    play(effect, first.invoker, {{"", start}}, held);
}

void BattleEffectLayer::startEnemyAttackEffectSequential(std::deque<DamageInfo>& list, bool isFirst,
                                                         Hold held) {
    if (list.empty()) return;
    const DamageInfo record = list.front();
    list.pop_front();
    const bool isLast = list.empty();
    EnemyLayer* enemy = layerOf(record.invoker);
    if (enemy && (isFirst || !isLast)) enemy->showAttackEffect();
    if (isFirst) playSound("sse_EnemyAttack_02");
    shootUnit(
        record, isFirst ? kWindUp : kNextWindUp,
        [this, &list, isLast, held] {
            isLast ? after(kAfterHit, nullptr, held) : startEnemyAttackEffectSequential(list, false, held);
        },
        held);
}

void BattleEffectLayer::startEnemyAttackEffectParallel(Hold held) {
    const auto records = std::exchange(enemyAttackInfos, {});
    for (std::size_t i = 0; i < records.size(); ++i) {
        const DamageInfo& record = records[i];
        if (EnemyLayer* enemy = layerOf(record.invoker)) enemy->showAttackEffect();
        shootUnit(
            record, kWindUp,
            [this, record, held, isLast = i + 1 == records.size()] {
                after(
                    kAfterHit,
                    [this, record, isLast] {
                        if (!isLast || record.animationId != "enemy_kamikaze") return;
                        play(EffectResourceManager::getInstance()->createEffectLayer(record.animationId),
                             record.invoker, {}, nullptr);
                    },
                    held);
            },
            held);
    }
}

// What flies from an enemy to a unit. `then` comes with the hit.
void BattleEffectLayer::shootUnit(const DamageInfo& record, float windUp, std::function<void()> then,
                                  Hold held) {
    EnemyLayer* enemy = layerOf(record.invoker);
    const UnitLayer* unit = struckPanel(record);
    auto* shot = enemy && unit
                     ? getPlayableEffect(
                           EffectResourceManager::getInstance()->getEnemyAttackEffectName(record.attribute))
                     : nullptr;
    if (shot) {
        shot->setPosition(convertToNodeSpace(enemy->getWorldPos()));
        shot->runAction(engine::Sequence::create(
            engine::DelayTime::create(windUp),
            engine::MoveTo::create(kFlightTime, convertToNodeSpace(unit->getWorldPos())),
            engine::DelayTime::create(kBeforeHit), engine::RemoveSelf::create()));
        addChild(shot);
    }
    after(
        windUp + kFlightTime + kBeforeHit,
        [this, record, then = std::move(then)] {
            if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenSmall();
            didHitEnemyAttackEffect(record);
            then();
        },
        std::move(held));
}

// Records without a unit are for the one whose turn it is.
UnitLayer* BattleEffectLayer::struckPanel(const DamageInfo& record) const {
    if (!party()) return nullptr;
    const int index = record.target ? record.target->getIndex() : 0;
    return index > 0 ? party()->getUnitLayerAtIndex(index) : party()->getCurrentUnitLayer();
}

bool BattleEffectLayer::didHitEnemyAttackEffect(const DamageInfo& record) {
    UnitLayer* unit = struckPanel(record);
    if (!unit) return false;
    DamageInfo hit = record;
    hit.target = unit->getUnitNode();
    if (hitBarrier(hit)) return false;
    emit("Battle/AttackPurple.plist", unit->getWorldPos());
    playSound("see_PartyDamage");
    unit->showDamageEffect(record.value, record.attribute);
    party()->previewDamageData(record.value, record.attribute);
    return true;
}

void BattleEffectLayer::endEnemyAttackEffect() {
    startPlayerCounterSkillEffect();
    startDamageTriggeredHealEffect();
}

// ---- One that spreads over the party ----

void BattleEffectLayer::startEnemyAttackSpreadEffect(Hold held) {
    auto* effects = EffectResourceManager::getInstance();
    if (enemyAttackInfos.empty()) return;
    if (EnemyLayer* enemy = layerOf(enemyAttackInfos.front().invoker)) enemy->showAttackEffect();
    play(effects->createEffectLayer("enemy_spread"), nullptr,
         {{"", [this, held] { playEnemyAttackSpreadDamageEffect(held); }}}, held);
}

// From panel to panel
void BattleEffectLayer::playEnemyAttackSpreadDamageEffect(Hold held) {
    constexpr float kBetweenUnits = 0.1f;
    DamageList records(enemyAttackInfos.begin(), enemyAttackInfos.end());
    enemyAttackInfos.clear();
    std::stable_sort(records.begin(), records.end(), [](const DamageInfo& a, const DamageInfo& b) {
        return viewIndexOf(a.target) < viewIndexOf(b.target);
    });
    float time = 0;
    for (const DamageInfo& record : records) {
        time += kBetweenUnits;
        after(
            time,
            [this, record, held] {
                play(EffectResourceManager::getInstance()->createEffectLayer("enemy_spread_unit01"),
                     record.target,
                     {{"DAMAGE",
                       [this, record] {
                           auto* scene = BattleSceneBase::getInstance();
                           if (didHitEnemyAttackEffect(record) && scene) scene->shakeScreenSmall();
                       }}},
                     held);
            },
            held);
    }
}

// ---- A unit's wall ----

bool BattleEffectLayer::hitBarrier(const DamageInfo& record) {
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(record.target);
    if (!barrier || barrier->getWallValue() == 0) return false;
    auto* message = new Message(MessageType::DamageBarrierHit);
    message->SetValue(MessageParameter::DamageInfos, DamageList{record});
    barrier->GetManager()->PostMessage(message);
    updateBarrier(record);
    return true;
}

// The wall shows the hit and what is left of it, or falls. One that won't rise again is gone then.
void BattleEffectLayer::updateBarrier(const DamageInfo& record) {
    static constexpr const char* kElements[] = {"None", "Fire", "Wood", "Aqua", "Elec"};
    static const engine::Color3B kLines[] = {
        {166, 166, 166}, {255, 38, 0}, {0, 180, 0}, {4, 50, 255}, {255, 185, 0}};
    DamageBarrierStatusNode* barrier = DamageBarrierStatusNode::of(record.target);
    if (!barrier) return;
    barrier->damaged(record.value);
    UnitLayer* panel = panelOf(record.target);
    auto* wall = panel ? panel->getDamageBarrier() : nullptr;
    if (!wall) return;
    wall->setVisible(true);
    auto* damage = wall->GetUIComponentAtAll<engine::Label>("txt_Damage");
    if (damage) damage->setString(std::to_string(record.value));
    if (barrier->getWallValue() == 0) {
        wall->setTimelineEndCallback([panel, wall, barrier](const std::string& timeline) {
            if (timeline != "break") return;
            wall->setVisible(false);
            for (auto* left : panel->getUnitNode()->GetChildren<DamageBarrierStatusNode>()) {
                if (left != barrier || left->getIsBarrierResurrection() != 0) continue;
                left->GetManager()->DestroyNodeNow(left);
                break;
            }
        });
        return wall->playTimeline("break");
    }
    if (record.attribute >= 0 && record.attribute < static_cast<int>(std::size(kLines))) {
        if (Node* line = wall->GetUIComponentAtAll("WallLine")) line->setColor(kLines[record.attribute]);
        if (damage) {
            damage->setBMFontFilePath(std::string("asset/images/font/fnt_Damage") +
                                      kElements[record.attribute] + ".fnt");
        }
    }
    if (auto* points = wall->GetUIComponentAtAll<engine::Label>("txt_WallHP")) {
        points->setString(std::to_string(barrier->getWallValue()));
    }
    wall->setTimelineEndCallback([wall](const std::string& timeline) {
        if (timeline == "hit") wall->playTimeline("wait");
    });
    wall->playTimeline("hit");
}

// ---- Enemies answer, and throw back ----

void BattleEffectLayer::startEnemyCounterSkillEffect() {
    if (enemyCounterInfos.empty()) return;
    const Hold held = holdThen([this] { endEnemyAnswer(); });
    after(
        0.4f,
        [this, held] {
            showCounterIconEffect(
                [this, held] { startEnemyAttackEffectSequential(enemyCounterInfos, true, held); }, held);
        },
        held);
}

// One for each enemy that answers; the first one's end leads on.
void BattleEffectLayer::showCounterIconEffect(std::function<void()> done, Hold held) {
    std::set<const CharacterNode*> shown;
    for (const DamageInfo& record : enemyCounterInfos) {
        if (!layerOf(record.invoker) || !shown.insert(record.invoker).second) continue;
        showAngryIconEffect(record.invoker, std::exchange(done, nullptr), held);
    }
    if (done) done();  // none of them is there any more
}

void BattleEffectLayer::showAngryIconEffect(const CharacterNode* enemy, std::function<void()> done,
                                            Hold held) {
    EnemyLayer* layer = layerOf(enemy);
    EffectLayer* icon =
        layer ? EffectResourceManager::getInstance()->createEffectLayer("counter_angry_effect") : nullptr;
    if (icon) {
        const Size size = layer->getContentSize();
        icon->setPosition(layer->getPosition() + Vec2(size.width * 0.9f, size.height * 0.8f));
        icon->effectPlace = SkillEffectPlace::EnemyAsItStands;
    }
    play(icon, enemy, {{"", std::move(done)}}, std::move(held));
}

// Enemy by enemy
void BattleEffectLayer::startEnemyReflectAttackEffect() {
    DamageList records = std::exchange(reflectAttackInfos, {});
    const auto isGone = [this](const DamageInfo& record) { return !layerOf(record.invoker); };
    records.erase(std::remove_if(records.begin(), records.end(), isGone), records.end());
    if (records.empty()) return;
    std::stable_sort(records.begin(), records.end(), [](const DamageInfo& a, const DamageInfo& b) {
        return a.invoker->getIndex() < b.invoker->getIndex();
    });
    reflectAttackGroups.assign(records.begin(), records.end());
    showEnemyReflectWallEffect(holdThen([this] { endEnemyAnswer(); }));
}

void BattleEffectLayer::showEnemyReflectWallEffect(Hold held) {
    if (reflectAttackGroups.empty()) return;
    EffectLayer* wall = EffectResourceManager::getInstance()->createEffectLayer(kReflectWall);
    play(wall, reflectAttackGroups.front().invoker,
         {{"", [this, held] { startEnemyReflectAttackEffectSequential(held); }}}, held);
}

void BattleEffectLayer::startEnemyReflectAttackEffectSequential(Hold held) {
    if (reflectAttackGroups.empty()) return;
    const DamageInfo record = reflectAttackGroups.front();
    reflectAttackGroups.pop_front();
    const bool isSameEnemy =
        !reflectAttackGroups.empty() && reflectAttackGroups.front().invoker == record.invoker;
    if (EnemyLayer* enemy = layerOf(record.invoker)) enemy->showAttackEffect();
    playSound("sse_EnemyAttack_02");
    shootUnit(
        record, kWindUp + kNextWindUp,
        [this, isSameEnemy, held] {
            if (isSameEnemy) return startEnemyReflectAttackEffectSequential(held);
            after(
                kAfterHit, [this, held] { showEnemyReflectWallEffect(held); }, held);
        },
        held);
}

void BattleEffectLayer::endEnemyAnswer() {
    if (!damageTriggeredHealEffects.empty()) return startDamageTriggeredHealEffect();
    if (party()) party()->onPartyDamageUpdate();
}

// ---- The units' answers ----

void BattleEffectLayer::startPlayerCounterSkillEffect() {
    DamageController* damages = BattleManager::getInstance()->getDamageController();
    for (DamageInfo& record : damages->getPlayerCounterDamageList()) {
        record.damageType = EnemyDamageLabel::SkillDamage;
        playerCounterInfos.push_back(record);
    }
    damages->clearPlayerCounterDamageList();
    if (playerCounterInfos.empty() || !enemyAttackInfos.empty() || isPlayerCounterRunning) return;
    nextPlayerCounterSkillEffect(BattleManager::holdState());
}

// Further answers may come while they are shown.
void BattleEffectLayer::nextPlayerCounterSkillEffect(Hold held) {
    isPlayerCounterRunning = !playerCounterInfos.empty();
    if (!isPlayerCounterRunning) return;
    const DamageInfo record = playerCounterInfos.front();
    playerCounterInfos.pop_front();
    play(EffectResourceManager::getInstance()->createEffectLayer(record.animationId), record.target,
         {{"DAMAGE", [this, record] { hitEnemy(record); }},
          {"NEXT", [this, held] { nextPlayerCounterSkillEffect(held); }},
          {"", [this, record] { updateStatusOf({record}); }}},
         held);
}

}  // namespace Battle

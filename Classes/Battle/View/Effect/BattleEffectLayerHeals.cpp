// Heals and losses on the gauges: the party's, and the enemies'.
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/TurnDamageStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"

#include <algorithm>
#include <cmath>

namespace Battle {
namespace {

constexpr float kNumberShown = 0.3f;  // seconds

bool isStateOf(std::initializer_list<int> states) {
    const auto now = BattleManager::getInstance()->getCurrentState();
    return std::any_of(states.begin(), states.end(), [&](int state) { return now.isState(state); });
}

// An enemy acts: what it does comes first.
bool isEnemyActing() {
    return isStateOf({StateId::EnemyAttack, StateId::EnemySkill, StateId::EnemyCounter,
                      StateId::EnemyChangeFormSkill, StateId::TotalWarEnemyChangeFormSkill});
}

}  // namespace

// ---- The party is healed ----

void BattleEffectLayer::onHeal(Message* message) {
    const int type = message->GetType();
    if (type != MessageType::AttackHeal && type != MessageType::Heal) return;
    const std::string kind = valueOr(*message, MessageParameter::Type, std::string());
    DamageInfo record;
    record.invoker = valueOr<UnitNode*>(*message, MessageParameter::Invoker, nullptr);
    record.value = valueOr(*message, MessageParameter::Heal, 0LL);
    record.animationId = valueOr(*message, MessageParameter::Animation, std::string());
    if (kind == "overheal_party") record.damageType = EffectData::kOverHeal;
    if (type == MessageType::AttackHeal) return showHeal(record);
    if (kind == "heal_enemy") return queue(EffectType::ENEMY_HEAL, *message);
    if (collectPuzzleSkill(EffectType::HEAL, *message, {record}, record.invoker)) return;
    if (isStateOf({StateId::PartyAttack, StateId::Skill, StateId::AdditionalHeal, StateId::FeverAttack}))
        return showAfterAttack({EffectType::HEAL, {record}}, 0);
    if (valueOr(*message, "damage_heal_type", std::string()) == "virus_compiler_heal")
        record.damageType = EffectData::kVirusHeal;
    onHealInstant(record);
}

// A skill that strikes and does something else as well tells of its blow last.
void BattleEffectLayer::showAfterAttack(const EffectData& entry, float delay) {
    constexpr float kNextFrame = 0.01f;
    after(std::max(delay, kNextFrame), [this, entry] {
        effectsAfterAttack.push_back(entry);
        if (attackSkillsToCome == 0) showEffectsAfterAttack();
    });
}

void BattleEffectLayer::showEffectsAfterAttack() {
    for (EffectData& entry : std::exchange(effectsAfterAttack, {})) addEffect(std::move(entry));
}

// Neither by a skill of the party nor by its attack
void BattleEffectLayer::onHealInstant(const DamageInfo& record) {
    constexpr float kBefore = 0.4f;
    EffectData entry{EffectType::HEAL, {record}};
    if (isEnemyActing()) {
        damageTriggeredHealEffects.push_back(std::move(entry));
        return;
    }
    const Hold held = BattleManager::holdState();
    after(
        kBefore,
        [this, entry, held] {
            if (party()) party()->onPartyDamageUpdateImmediately();
            addEffect(entry);
            after(kNumberShown, nullptr, held);
        },
        held);
}

void BattleEffectLayer::startDamageTriggeredHealEffect() {
    if (damageTriggeredHealEffects.empty()) return;
    if (party()) party()->onPartyDamageUpdateImmediately();
    for (EffectData& heal : std::exchange(damageTriggeredHealEffects, {})) addEffect(std::move(heal));
}

void BattleEffectLayer::onEnemySkillEnd() {
    constexpr float kLater = 0.05f;
    after(
        kLater,
        [this] {
            if (!damageTriggeredHealEffects.empty()) return startDamageTriggeredHealEffect();
            const bool isNewForm =
                isStateOf({StateId::EnemyChangeFormSkill, StateId::TotalWarEnemyChangeFormSkill});
            if (isNewForm && party()) party()->onPartyDamageUpdate();
        },
        BattleManager::holdState());
}

void BattleEffectLayer::showHealEffect(const EffectData& entry, Hold held) {
    if (entry.infos.empty()) return;
    const DamageInfo& heal = entry.infos.front();
    if (heal.damageType == EffectData::kVirusHeal) showVirusCompilerTargetEffect(held);
    if (heal.animationId == "over_heal_hesk") {  // it fills the enemies' side
        showEnemyGauges(false);
        held = holdThen([this, whole = std::move(held)] { showEnemyGauges(true); });
    }
    if (!playChain(
            heal.animationId, {heal}, [this, heal] { showHeal(heal); }, held))
        after(kNumberShown, nullptr, held);
}

void BattleEffectLayer::showHeal(const DamageInfo& heal) {
    if (heal.value <= 0 || !party()) return;
    const bool isOverHeal = heal.damageType == EffectData::kOverHeal;
    party()->setHealPoint(heal.value, isOverHeal);
    party()->showHealEffect(isOverHeal);
}

// Units whose virus heals them
void BattleEffectLayer::showVirusCompilerTargetEffect(Hold held) {
    if (!party()) return;
    for (UnitLayer* panel : party()->getUnitLayers()) {
        const UnitNode* unit = panel->getUnitNode();
        if (activeStatuses<VirusCompilerStatusNode>(unit).empty() ||
            activeStatuses<TurnDamageStatusNode>(unit).empty())
            continue;
        EffectLayer* effect = EffectResourceManager::getInstance()->createEffectLayer("virus_compiler_heal");
        play(effect, unit, {{"", [panel] { panel->updateStatus(); }}}, held);
        // The first panel is wide, with the unit's picture at the left.
        if (effect && viewIndexOf(unit) == 1) effect->setPosition(effect->getPosition() - Vec2(70, 0));
    }
}

// ---- The party loses hit points without an attack ----

void BattleEffectLayer::onPartyDamaged(Message* message) {
    if (message->GetType() != MessageType::PartyDamage) return;
    static const std::vector<std::string> kShown{"virus", "spend", "damage_panel", "poison", "field_damage"};
    const auto type = valueOr(*message, MessageParameter::DamageType, std::string());
    DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (records.empty() || std::find(kShown.begin(), kShown.end(), type) == kShown.end()) return;
    records.front().animationId = EffectResourceManager::getInstance()->getPartyDamageAnimationId(type);
    addEffect({EffectType::PARTY_HP_DAMAGE, std::move(records)});
}

void BattleEffectLayer::showPartyHPDamageEffect(const EffectData& entry, Hold held) {
    if (entry.infos.empty() || !party()) return;
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(entry.infos.front().animationId);
    if (effect) effect->effectPlace = SkillEffectPlace::HpGauge;
    play(effect, nullptr,
         {{"DAMAGE", [this, damage = entry.infos.front().value] { showDamageOfParty(damage); }}},
         std::move(held));
}

void BattleEffectLayer::showDamageOfParty(long long damage) {
    if (party()) party()->showDamage(damage, 0);
}

// A unit's skill has cost the party hit points.
void BattleEffectLayer::showPartySuicideSkillEffect(const EffectData& entry, Hold held) {
    DamageInfo sum;
    for (const DamageInfo& record : entry.infos) sum.value += record.value;
    showPartyHPDamageEffect({EffectType::PARTY_HP_DAMAGE, {sum}}, std::move(held));
}

void BattleEffectLayer::showPartyHPEffect(const EffectData& entry, Hold held) {
    if (entry.infos.empty()) return;
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(entry.infos.front().animationId);
    if (effect) effect->effectPlace = SkillEffectPlace::HpGauge;
    play(effect, nullptr, {}, std::move(held));
}

// A unit that is angry about lost hit points
void BattleEffectLayer::onUnitAngerHpEffect(Message* message) {
    if (message->GetType() != MessageType::KickBack) return;
    DamageInfo record;
    record.invoker = valueOr<CharacterNode*>(*message, MessageParameter::Invoker, nullptr);
    record.animationId =
        EffectResourceManager::getInstance()->getAngerHpEffectAnimationId(valueOr(*message, "attribute", 0));
    if (!collectPuzzleSkill(EffectType::PARTY_HP, *message, {record}, record.invoker))
        addEffect({EffectType::PARTY_HP, {record}});
}

// ---- Enemies are healed ----

void BattleEffectLayer::showEnemyHealEffect(const EffectData& entry, Hold held) {
    for (const DamageInfo& record : entry.infos) {
        EnemyLayer* enemy = layerOf(record.target);
        if (!enemy) continue;
        enemy->showHeal(record.value);
        play(EffectResourceManager::getInstance()->createEffectLayer(record.animationId), record.target, {},
             held);
    }
}

void BattleEffectLayer::onEnemyColorGain(Message* message) {
    constexpr float kAfterPuzzle = 0.3f;
    if (message->GetType() != MessageType::EnemyColorGain) return;
    const std::string type = valueOr(*message, MessageParameter::DamageType, std::string());
    const DamageList records = valueOr(*message, MessageParameter::DamageInfos, DamageList());
    if (type == "color_gain") {
        after(kAfterPuzzle, [this, records] { addEffect({EffectType::ENEMY_HEAL, records}); });
    } else if (type == "color_gain_fever") {
        addEffect({EffectType::ENEMY_HEAL, records});
    } else if (!records.empty()) {  // only put on
        addEffect({EffectType::ENEMY_COLOR_GAIN_INVOKE, records});
    }
}

// What the broken panels will bring
void BattleEffectLayer::startEnemyColorGainEffect() {
    if (!floor()) return;
    for (EnemyLayer* enemy : floor()->getEnemyLayers()) {
        float sum = 0;
        for (ColorGainStatusNode* gain : activeStatuses<ColorGainStatusNode>(enemy->getEnemyNode()))
            sum += gain->getHealValue();
        const int points = static_cast<int>(std::lround(sum));
        if (points > 0 && enemy->isAliveEnemy() && enemy->getEnemyNode()->getHp() > 0)
            enemy->updatePanelBreakHpPreview(points);
    }
}

}  // namespace Battle

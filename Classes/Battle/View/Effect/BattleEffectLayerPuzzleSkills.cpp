// What the units' crash skills do in the party's attack. It is collected as the attack begins, and shown unit
// by unit when the hits are over, each with its banner.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

constexpr float kBeforeHit = 0.6f;      // from a banner to what it announces, seconds
constexpr float kBetweenSkills = 0.5f;  // and after the last one's hit

bool isForAll(SkillEffectPlace place) {
    return place == SkillEffectPlace::Field || place == SkillEffectPlace::AllEnemies ||
           place == SkillEffectPlace::AllEnemiesLow || place == SkillEffectPlace::AllEnemiesBottom;
}

}  // namespace

// ---- Collecting ----

void BattleEffectLayer::onPartyAttackBegin() {
    constexpr int kCooperative = 1;
    isEnabledAutoSkip = BattleNode::getInstance()->getMode() == kCooperative ||
                        engine::SettingsStore::getBool("SKIP_ATTACK_ANIMATION", true);
    puzzleSkillEffects.clear();
    pendingCutinUnits.clear();
    cpDamages.clear();
    isDisplayStarted = isSkipStarted = false;
}

// False: it comes too late, or belongs to no unit's skill; then it is shown at once.
bool BattleEffectLayer::collectPuzzleSkill(EffectType type, const Message& message, const DamageList& records,
                                           CharacterNode* invoker) {
    if (isDisplayStarted || records.empty() || !dynamic_cast<UnitNode*>(invoker) ||
        !BattleManager::getInstance()->getCurrentState().isState(StateId::PartyAttack)) {
        return false;
    }
    // What a unit puts on itself reaches the enemies as a placeholder.
    DamageList shown;
    std::copy_if(records.begin(), records.end(), std::back_inserter(shown),
                 [](const DamageInfo& record) { return record.animationId != EffectData::kNoEffect; });
    puzzleSkillEffects.push_back({type, shown, valueOr(message, "invoke_id", -1LL), invoker});
    return true;
}

// The units whose panels have let off their skills, once each, however many panels there were.
void BattleEffectLayer::onInvokePuzzleSkill(Message* message) {
    using Invokers = std::vector<DamageController::CrashSkillUserInfo>;
    if (message->GetType() != MessageType::PartyAttackSequence) return;
    auto& units = pendingCutinUnits;
    for (const auto& invoker : message->GetValue<Invokers>(MessageParameter::InvokerList)) {
        if (invoker.unit->getBombSkillName().empty()) continue;  // it has none
        if (std::find(units.begin(), units.end(), invoker.unit) == units.end()) units.push_back(invoker.unit);
    }
}

// ---- When they are shown ----

// The hits are over. The player may want a unit's skill only once.
void BattleEffectLayer::startSmartDamageDisplay() {
    constexpr float kAfterHits = 0.4f;
    isDisplayStarted = true;
    completePuzzleSkills();
    if (isEnabledAutoSkip) startSmartDamageDisplaySkip();
    if (!puzzleSkillEffects.empty()) after(kAfterHits, [this] { showPuzzleSkill(); });
}

void BattleEffectLayer::startSmartDamageDisplaySkip() {
    if (!std::exchange(isSkipStarted, true)) combineSkillEffects();
}

// In the order of the units on the screen. A skill that has nothing to show still has its banner.
void BattleEffectLayer::completePuzzleSkills() {
    auto& effects = puzzleSkillEffects;
    for (CharacterNode* unit : pendingCutinUnits) {
        const bool isShown = std::any_of(effects.begin(), effects.end(),
                                         [unit](const EffectData& effect) { return effect.invoker == unit; });
        if (!isShown) effects.push_back({EffectType::PARTY_SKILL_ATTACK, {}, -1, unit});
    }
    std::stable_sort(effects.begin(), effects.end(), [](const EffectData& a, const EffectData& b) {
        return viewIndexOf(a.invoker) < viewIndexOf(b.invoker);
    });
}

// Further uses of a skill add to its first one, step by step.
void BattleEffectLayer::combineSkillEffects() {
    std::vector<EffectData> combined;
    std::map<std::tuple<CharacterNode*, long long, EffectType>, int> steps;          // of a use, by kind
    std::map<std::tuple<CharacterNode*, EffectType, int>, std::size_t> firstPlaces;  // of a unit's steps
    for (EffectData& effect : puzzleSkillEffects) {
        const int step = steps[{effect.invoker, effect.invokeId, effect.type}]++;
        const auto [place, isFirst] =
            firstPlaces.try_emplace({effect.invoker, effect.type, step}, combined.size());
        if (isFirst) {
            combined.push_back(std::move(effect));
            continue;
        }
        DamageList& records = combined[place->second].infos;
        for (const DamageInfo& record : effect.infos) {
            auto same = std::find_if(records.begin(), records.end(), [&](const DamageInfo& one) {
                return one.target == record.target && one.attribute == record.attribute;
            });
            if (same == records.end()) {
                records.push_back(record);
                continue;
            }
            same->value += record.value;
            same->hasExtraDamage |= record.hasExtraDamage;
            same->extraDamage += record.hasExtraDamage ? record.extraDamage : 0;
        }
    }
    puzzleSkillEffects = std::move(combined);
}

// ---- Showing them ----

// The next one, and half a second later the one after it
void BattleEffectLayer::showPuzzleSkill() {
    if (party()->isAttackSkipped()) startSmartDamageDisplaySkip();
    auto& effects = puzzleSkillEffects;
    if (effects.empty()) return;
    CharacterNode* invoker = effects.front().invoker;
    const auto end = std::find_if(effects.begin(), effects.end(), [&](const EffectData& effect) {
        return effect.invoker != invoker || effect.invokeId != effects.front().invokeId;
    });
    const std::vector<EffectData> shown(effects.begin(), end);
    effects.erase(effects.begin(), end);

    auto* scene = BattleSceneBase::getInstance();
    const auto pending = std::find(pendingCutinUnits.begin(), pendingCutinUnits.end(), invoker);
    if (pending != pendingCutinUnits.end() && scene && scene->getCutinLayer()) {
        pendingCutinUnits.erase(pending);
        scene->getCutinLayer()->startStandAloneCutinAnimation(dynamic_cast<UnitNode*>(invoker));
        lightAttackBack();
    }
    for (const EffectData& effect : shown) showPuzzleSkillEffect(effect);
    after(kBeforeHit + kBetweenSkills, nullptr);
    if (!effects.empty()) after(kBetweenSkills, [this] { showPuzzleSkill(); });
}

void BattleEffectLayer::showPuzzleSkillEffect(const EffectData& effect) {
    if (effect.infos.empty()) return;
    if (effect.type == EffectType::PARTY_SKILL_ATTACK) return playPuzzleSkillAttack(effect.infos);
    after(kBeforeHit, [this, effect] {
        // Beside the queue: the next unit's skill doesn't wait for it.
        (this->*showOf(effect.type))(effect, BattleManager::holdState());
    });
}

// It strikes when the banner has been read, however long its animation takes to come to it.
void BattleEffectLayer::playPuzzleSkillAttack(const DamageList& records) {
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(records.front().animationId);
    if (!effect) {
        for (const DamageInfo& record : records) shootEnemy(record, kBeforeHit - kFlight);
        return;
    }
    const float lead = std::clamp(effect->getEventFirstOcurrenceTime("DAMAGE"), 0.0f, kBeforeHit);
    after(kBeforeHit - lead, [this, records] { playAttackSkill(records, nullptr, holdBattle()); });
}

void BattleEffectLayer::setEffectPlace(EnemyLayer* enemy, Node* effect, SkillEffectPlace place) {
    if (!floor()) return;
    if (!isForAll(place)) {
        if (enemy) floor()->addEffectLayer(enemy, effect);
        return;
    }
    const Size field = floor()->getContentSize();
    float height = 0.5f;
    if (place == SkillEffectPlace::AllEnemiesLow) height = 0.2f;
    if (place == SkillEffectPlace::AllEnemiesBottom) height = 0;
    effect->setPosition(field.width * 0.5f, field.height * height);
    floor()->addChild(effect, 1);
}

}  // namespace Battle

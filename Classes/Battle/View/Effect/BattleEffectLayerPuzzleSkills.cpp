// What the units' crash skills do in the party's attack. It is collected as the attack begins, and shown unit
// by unit when the hits are over, each with its banner. PuzzleSkillTimetable says when.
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
#include "Classes/Battle/View/Effect/PuzzleSkillTimetable.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::UI::UILayer;

namespace Battle {
namespace {

constexpr float kOtherLead = 0.3f;  // from the start of what isn't an attack to its number, seconds
constexpr const char *kInFull = "smart_cp_damage_effects", *kInShort = "smart_cp_damage_effects_skip";

// An attack on single enemies has an effect for each; everything else shows all its records itself.
bool isTargetAll(const BattleEffectLayer::EffectData& effect) {
    return !effect.infos.empty() && (effect.type != BattleEffectLayer::EffectType::PARTY_SKILL_ATTACK ||
                                     isForAllEnemies(EffectResourceManager::getInstance()->getEffectPlace(
                                         effect.infos.front().animationId)));
}

}  // namespace

// ---- Collecting ----

bool BattleEffectLayer::isAutoSkipWanted() const {
    return BattleNode::getInstance()->isCooperative() ||
           engine::SettingsStore::getBool("SKIP_ATTACK_ANIMATION", true);
}

void BattleEffectLayer::onPartyAttackBegin() {
    isEnabledAutoSkip = wantsAutoSkip;
    puzzleSkillEffects.clear();
    pendingCutinUnits.clear();
    cpDamages.clear();
    startedEffectInvokeIds.clear();
    isDisplayStarted = isSkipStarted = false;
}

// False: it comes too late, or belongs to no unit's skill; then it is shown at once.
bool BattleEffectLayer::collectPuzzleSkill(EffectType type, const Message& message, const DamageList& records,
                                           CharacterNode* invoker) {
    if (isDisplayStarted || records.empty() || !dynamic_cast<UnitNode*>(invoker) ||
        !BattleManager::getInstance()->getCurrentState().isState(StateId::PartyAttack)) {
        return false;
    }
    puzzleSkillEffects.push_back({type, records, valueOr(message, "invoke_id", -1LL), invoker});
    return true;
}

// The units whose panels have let off their skills, once each, however many panels there were.
void BattleEffectLayer::onInvokePuzzleSkill(Message* message) {
    using Invokers = std::vector<DamageController::CrashSkillUserInfo>;
    if (message->GetType() != MessageType::PartyAttackSequence) return;
    auto* scene = BattleSceneBase::getInstance();
    if (scene && scene->getCutinLayer())
        scene->getCutinLayer()->setSkipCutinCallback(
            engine::whileAlive(this, [this] { combineSkillEffects(); }));
    auto& units = pendingCutinUnits;
    for (const auto& invoker : message->GetValue<Invokers>(MessageParameter::InvokerList)) {
        if (invoker.unit->getBombSkillName().empty()) continue;  // it has none
        if (std::find(units.begin(), units.end(), invoker.unit) == units.end()) units.push_back(invoker.unit);
    }
}

// ---- When they are shown ----

// The hits are over.
void BattleEffectLayer::startSmartDamageDisplay() {
    constexpr float kFirstBlow = 1;
    isDisplayStarted = true;
    completePuzzleSkills();
    if (isEnabledAutoSkip || party()->isAttackSkipped()) return startSmartDamageDisplaySkip();
    auto& effects = puzzleSkillEffects;
    for (auto effect = effects.begin(); effect != effects.end(); ++effect) {
        for (auto record = effect->infos.begin(); record != effect->infos.end(); ++record) {
            const auto isSame = [&](const DamageInfo& other) { return other.target == record->target; };
            record->isLastHit = std::none_of(record + 1, effect->infos.end(), isSame) &&
                                std::none_of(effect + 1, effects.end(), [&](const EffectData& other) {
                                    return other.invoker == effect->invoker &&
                                           std::any_of(other.infos.begin(), other.infos.end(), isSame);
                                });
        }
        if (isTargetAll(*effect)) {  // they react alike
            for (DamageInfo& record : effect->infos) record.isLastHit = effect->infos.front().isLastHit;
        }
    }
    showPuzzleSkills(kInFull, effects, PuzzleSkillTimetable::inFull(usesOf(effects), kFirstBlow));
}

// The player wants to see a unit's skill only once, or no longer waits: then what hasn't begun is shown so.
void BattleEffectLayer::startSmartDamageDisplaySkip() {
    if (std::exchange(isSkipStarted, true)) return;
    auto& effects = puzzleSkillEffects;
    const auto hasBegun = [this](const EffectData& effect) {
        return startedEffectInvokeIds.count(effect.invokeId);
    };
    effects.erase(std::remove_if(effects.begin(), effects.end(), hasBegun), effects.end());
    combineSkillEffects();
    for (EffectData& effect : effects) {
        DamageList& records = effect.infos;
        std::stable_sort(records.begin(), records.end(), [](const DamageInfo& a, const DamageInfo& b) {
            return (a.target ? a.target->getIndex() : 0) < (b.target ? b.target->getIndex() : 0);
        });
        for (std::size_t i = 0; i < records.size(); ++i)
            records[i].isLastHit = i + 1 == records.size() || records[i + 1].target != records[i].target;
    }
    showPuzzleSkills(kInShort, effects, PuzzleSkillTimetable::inShort(usesOf(effects)));
}

// In the order of the units on the screen. A skill that has nothing to show still has its banner.
void BattleEffectLayer::completePuzzleSkills() {
    auto& effects = puzzleSkillEffects;
    long long next = 1;
    for (const EffectData& effect : effects) next = std::max(next, effect.invokeId + 1);
    for (CharacterNode* unit : pendingCutinUnits) {
        const bool isShown = std::any_of(effects.begin(), effects.end(),
                                         [unit](const EffectData& effect) { return effect.invoker == unit; });
        if (!isShown) effects.push_back({EffectType::PARTY_SKILL_ATTACK, {}, next++, unit});
    }
    std::stable_sort(effects.begin(), effects.end(), [](const EffectData& a, const EffectData& b) {
        return viewIndexOf(a.invoker) < viewIndexOf(b.invoker);
    });
}

// Further uses of a skill add to its first one, step by step. What shows nothing is left out.
void BattleEffectLayer::combineSkillEffects() {
    std::vector<EffectData> combined;
    std::map<std::tuple<CharacterNode*, long long, EffectType>, int> steps;          // of a use, by kind
    std::map<std::tuple<CharacterNode*, EffectType, int>, std::size_t> firstPlaces;  // of a unit's steps
    for (EffectData& effect : puzzleSkillEffects) {
        DamageList& added = effect.infos;
        added.erase(std::remove_if(
                        added.begin(), added.end(),
                        [](const DamageInfo& record) { return record.animationId == EffectData::kNoEffect; }),
                    added.end());
        const int step = steps[{effect.invoker, effect.invokeId, effect.type}]++;
        const auto [place, isFirst] =
            firstPlaces.try_emplace({effect.invoker, effect.type, step}, combined.size());
        if (isFirst) {
            combined.push_back(std::move(effect));
            continue;
        }
        DamageList& records = combined[place->second].infos;
        for (const DamageInfo& record : added) {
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

std::vector<PuzzleSkillTimetable::Use> BattleEffectLayer::usesOf(const std::vector<EffectData>& effects) {
    std::map<std::string, float> leads;  // of attacks, by their animation
    const auto leadOf = [&](const std::string& id) {
        const auto [lead, isNew] = leads.try_emplace(id, kOtherLead);
        if (!isNew) return lead->second;
        const RefPtr<EffectLayer> measured = EffectResourceManager::getInstance()->createEffectLayer(id);
        if (measured) lead->second = std::max(0.0f, measured->getEventFirstOcurrenceTime("DAMAGE"));
        return lead->second;
    };
    std::vector<PuzzleSkillTimetable::Use> uses;
    for (const EffectData& effect : effects) {
        PuzzleSkillTimetable::Use use{effect.invokeId, effect.invoker, {}};
        if (!effect.infos.empty()) {
            const bool isAttack = effect.type == EffectType::PARTY_SKILL_ATTACK;
            use.leads.assign(isTargetAll(effect) ? 1 : effect.infos.size(),
                             isAttack ? leadOf(effect.infos.front().animationId) : kOtherLead);
        }
        uses.push_back(std::move(use));
    }
    return uses;
}

void BattleEffectLayer::showPuzzleSkills(const char* name, const std::vector<EffectData>& effects,
                                         const PuzzleSkillTimetable& times) {
    if (effects.empty()) return;
    const bool isInFull = name == kInFull;
    Node* node = Node::create();
    addChild(node, 0, name);
    const auto at = [node, held = holdBattle()](float time, std::function<void()> action) {
        node->runAction(engine::Sequence::create(
            engine::DelayTime::create(time),
            engine::CallFunc::create([held, action = std::move(action)] { action(); })));
    };
    for (const auto& step : times.banners) {
        at(step.start, [this, isInFull, effect = effects[step.use]] {
            auto* scene = BattleSceneBase::getInstance();
            if ((isInFull && !beginPuzzleSkill(effect.invokeId)) || !scene || !scene->getCutinLayer()) return;
            scene->getCutinLayer()->startStandAloneCutinAnimation(dynamic_cast<UnitNode*>(effect.invoker));
            lightAttackBack();
        });
    }
    for (const auto& step : times.effects) {
        at(step.start, [this, isInFull, effect = effects[step.use], record = step.effect] {
            if (!isInFull || beginPuzzleSkill(effect.invokeId)) showPuzzleSkillEffect(effect, record);
        });
    }
    at(times.end, [this, isInFull] {
        // Its last steps have come long ago.
        if (!isInFull) removeChildByName(kInFull);
        removeChildByName(isInFull ? kInFull : kInShort);
    });
}

// False: the player doesn't want to wait, and the short display takes this one over.
bool BattleEffectLayer::beginPuzzleSkill(long long invokeId) {
    if (party()->isAttackSkipped()) {
        startSmartDamageDisplaySkip();
        return startedEffectInvokeIds.count(invokeId) > 0;
    }
    startedEffectInvokeIds.insert(invokeId);
    return true;
}

void BattleEffectLayer::showPuzzleSkillEffect(const EffectData& effect, std::size_t record) {
    if (effect.type != EffectType::PARTY_SKILL_ATTACK) {
        // Beside the queue: the next unit's skill doesn't wait for it.
        return (this->*showOf(effect.type))(effect, BattleManager::holdState());
    }
    auto* table = EffectResourceManager::getInstance();
    const std::string& id = effect.infos.front().animationId;
    const DamageList records = isTargetAll(effect) ? effect.infos : DamageList{effect.infos[record]};
    EffectLayer* animation = table->createEffectLayer(id);
    if (!animation) {
        for (const DamageInfo& hit : records) shootEnemy(hit, kOtherLead - kFlight);
        return;
    }
    // Over the enemies, not in the middle of everything
    if (animation->effectPlace == SkillEffectPlace::Field)
        animation->effectPlace = SkillEffectPlace::AllEnemies;
    // The battle waits for the blow, not until the last spark has gone.
    play(
        animation, records.front().target,
        {{"DAMAGE", [this, records, isForAll = isTargetAll(effect),
                     held = holdBattle()] { isForAll ? hitAllEnemies(records) : hitEnemy(records.front()); }},
         {"", [this, records] { updateStatusOf(records); }}},
        nullptr);
}

void BattleEffectLayer::setEffectPlace(EnemyLayer* enemy, Node* effect, SkillEffectPlace place) {
    if (!floor()) return;
    if (!isForAllEnemies(place)) {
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

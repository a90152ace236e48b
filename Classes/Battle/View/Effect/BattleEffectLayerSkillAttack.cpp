// Units' skills strike: an animation over all enemies, or on one after the other; then the numbers.
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"

#include <algorithm>

namespace Battle {
namespace {

constexpr int kLateUnit = 3202;  // her numbers come a moment after the blow
constexpr float kLate = 1.0f / 6;

// They fill the field so much that the enemies' gauges are in the way.
bool hidesGauges(const std::string& id) {
    return id == "damage_red_wave" || id == "ferrowyn_explosion" || id == "quenbar_skill";
}

}  // namespace

// ---- One skill after the other ----

void BattleEffectLayer::startPlayerAttackSkillEffect(DamageList records, float delay) {
    constexpr float kBetweenSkills = 0.2f;
    if (records.empty()) return;
    if (records.front().animationId.empty()) return hitEnemies(records, delay);
    if (delay > 0) delay += kBetweenSkills * static_cast<float>(attackSkillsToCome);
    ++attackSkillsToCome;
    const auto add = [this, records = std::move(records)] {
        attackSkillEffects.push_back({EffectType::PARTY_SKILL_ATTACK, records});
        nextPlayerAttackSkillEffect();
    };
    delay > 0 ? after(delay, add) : add();
}

void BattleEffectLayer::nextPlayerAttackSkillEffect() {
    if (attackSkillEffects.empty() || isAttackSkillRunning || isAttackSkillEffectHeld) return;
    const EffectData entry = attackSkillEffects.front();
    attackSkillEffects.pop_front();
    isAttackSkillRunning = true;
    playAttackSkill(
        entry.infos,
        [this] {
            isAttackSkillRunning = false;
            if (--attackSkillsToCome == 0) showEffectsAfterAttack();
            nextPlayerAttackSkillEffect();
        },
        holdBattle());
}

// `next` comes at the last animation's "NEXT".
void BattleEffectLayer::playAttackSkill(const DamageList& records, std::function<void()> next, Hold held) {
    auto* effects = EffectResourceManager::getInstance();
    const std::string& id = records.front().animationId;
    if (!isForAllEnemies(effects->getEffectPlace(id))) {
        return playOneByOne(
            id, records, [this](const DamageInfo& record) { hitEnemy(record); }, std::move(next),
            std::move(held));
    }
    EffectLayer* effect = effects->createEffectLayer(id);
    if (!effect) {
        for (const DamageInfo& record : records) shootEnemy(record, 0);
        if (next) next();
        return;
    }
    effect->addEventHandler("EXPLOSION03", [](EffectLayer*) {
        if (auto* scene = BattleSceneBase::getInstance()) scene->shakeScreenLong();
    });
    if (hidesGauges(id)) showEnemyGauges(false);
    // Over the enemies, not in the middle of everything
    if (effect->effectPlace == SkillEffectPlace::Field) effect->effectPlace = SkillEffectPlace::AllEnemies;
    play(effect, nullptr,
         {{"DAMAGE",
           [this, records, isHidden = hidesGauges(id)] {
               if (isHidden) showEnemyGauges(true);
               const auto* invoker = records.front().invoker;
               if (!invoker || invoker->getUnitId() != kLateUnit) return hitAllEnemies(records);
               after(kLate, [this, records] { hitAllEnemies(records); });
           }},
          {"NEXT", std::move(next)}},
         std::move(held));
}

void BattleEffectLayer::playOneByOne(const std::string& id, DamageList records,
                                     std::function<void(const DamageInfo&)> hit, std::function<void()> next,
                                     Hold held) {
    if (records.empty()) {
        if (next) next();
        return;
    }
    const DamageInfo record = records.front();
    records.erase(records.begin());
    const auto goOn = [=] { playOneByOne(id, records, hit, next, held); };
    EffectLayer* effect =
        EffectResourceManager::getInstance()->createEffectLayer(id.empty() ? record.animationId : id);
    play(effect, record.target,
         {{"DAMAGE",
           [hit, record] {
               if (hit) hit(record);
           }},
          {"NEXT", goOn},
          {"", [this, record] { updateStatusOf({record}); }}},
         held);
}

void BattleEffectLayer::showPartySkillAttackEffect(const EffectData& entry, Hold held) {
    playOneByOne(
        "", entry.infos, [this](const DamageInfo& record) { hitEnemy(record); }, nullptr, std::move(held));
}

void BattleEffectLayer::showEnemyGauges(bool on) {
    if (!floor()) return;
    for (EnemyLayer* enemy : floor()->getEnemyLayers()) {
        if (EnemyHpGauge* gauge = enemy->getEnemyHpGauge()) gauge->setVisible(on && enemy->isAliveEnemy());
    }
}

}  // namespace Battle

// What an enemy suffers, as the player sees it.
#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Enemy/EnemyDamageLabel.h"
#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/PluralEnemyDamageLabel.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <algorithm>

namespace Battle {

void EnemyLayer::addDamageHpGauge(long long damage) {
    auto guts = enemyNode->GetChildren<GutsStatusNode>();
    const EnemyStateDataNode* form = enemyNode->getCurrentStateData();
    if (!guts.empty() && form) {
        const long long hp = hpGauge->getCurrentHp(), rest = std::max(hp - damage, 0LL);
        const long long kept = guts.front()->getApplyHP(rest, form->getMaxHp(), damage);
        if (kept != rest) damage = hp - kept;
    }
    hpGauge->addDamage(damage);
}

void EnemyLayer::setDamageAnimation(const DamageInfo& info) {
    setDamageAnimation(info, -1);
}

void EnemyLayer::setDamageAnimation(const DamageInfo& info, int reserved) {
    setDamageAnimation(info, reserved, info.value, false);
}

void EnemyLayer::setDamageAnimation(const DamageInfo& info, int reserved, long long shown, bool isExtra) {
    if (info.value <= 0 && canInvokeSkillReflect(info)) return;
    const bool isKiller = info.isAnti || hasActiveStatus<EnhanceStatusNode>(
                                             info.invoker, [](auto& status) { return status.isKiller(); });
    const int color = static_cast<int>(enemyNode->getAttribute());
    pluralDamageLabel->setVisible(true);
    pluralDamageLabel->addDamage(shown, info.invoker ? info.invoker->getIndex() : 0, info.damageType,
                                 info.attribute, info.isLastHit,
                                 CharacterUtility::getAttributeAffinity(info.attribute, color), isKiller,
                                 info.isKiller, reserved, isExtra);
    addDamageHpGauge(isExtra ? info.extraDamage : info.value);
    existDamage = true;
    auto* message = new Message(MessageType::EnemyDamage);
    message->SetValue(MessageParameter::DamageType, "normal");
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{info});
    BattleManager::getInstance()->PostMessage(message);
}

void EnemyLayer::setDamageNoLabelAnimation(const DamageInfo& info) {
    if (info.value < 1) return;
    addDamageHpGauge(info.value);
    existDamage = true;
}

void EnemyLayer::showVirusDamage(long long damage) {
    constexpr int kVirus = 4;
    startDamageEffect();
    if (damageLabel) {
        damageLabel->setVisible(true);
        damageLabel->addDamage(damage, 0, true, CharacterUtility::None, false, false, -1, kVirus, false);
    }
    addDamageHpGauge(damage);
    hpGauge->startDecreaseDamageAnimation(0.5f);
}

bool EnemyLayer::canInvokeSkillReflect(const DamageInfo& info) const {
    if (!BattleManager::getInstance()->getCurrentState().isState(StateId::Skill)) return false;
    auto barriers = enemyNode->GetChildren<AttackSkillBarrierBaseStatusNode>();
    return !barriers.empty() && barriers.front()->canReflect(info.invoker, info.attribute);
}

void EnemyLayer::startDamageAnimation(float seconds) {
    hpGauge->startDecreaseDamageAnimation(seconds);
    stopAllActions();
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds),
                                       engine::CallFunc::create([this] { endEnemyDamageAnimation(); })));
}

void EnemyLayer::endEnemyDamageAnimation() {
    clearDamageLabel();
    hpGauge->setHpData(enemyNode->getHp(), enemyNode->getMaxHp());
    hpGauge->updateGauge(0);
    hpGauge->updateHpPercent();
    existDamage = false;
}

void EnemyLayer::clearDamageLabel() {
    if (damageLabel) damageLabel->clear();
    pluralDamageLabel->clear();
}

void EnemyLayer::startHitEffect() {
    if (!enemyNode->isSoulEnemyLayer()) play("HIT");  // its death must come to its end
}

void EnemyLayer::startDamageEffect() {
    if (!enemyNode->isSoulEnemyLayer()) play("DAMAGE");
}

void EnemyLayer::showAttackEffect() {
    play("ATTACK");
}

void EnemyLayer::showHeal(long long points) {
    hpGauge->heal(points);
    if (damageLabel) damageLabel->heal(points);
}

void EnemyLayer::suddenDeath() {
    const long long all = enemyNode->getMaxHp();
    enemyNode->damaged(all, true);  // others have beaten it
    hpGauge->addDamage(all);
}

}  // namespace Battle

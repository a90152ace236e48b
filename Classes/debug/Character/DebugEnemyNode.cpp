/*
 * Extends the normal enemy with a fixed skill and with survival at 1 hit point. While
 * debugNormalSkill is null the usual choice of skills applies; otherwise that one skill is the
 * only candidate. The pointer is set by a repeated InitWithChildren or from outside, and follows
 * when the skill is replaced.
 */
#include "Classes/debug/Character/DebugEnemyNode.h"

#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/debug/DebugSetting.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void DebugEnemyNode::InitWithChildren() {
    // Only the first call runs the normal setup; each later one just picks the skill again.
    if (isInitialized) {
        debugNormalSkill = getDebugNormalSkill();
        return;
    }
    isInitialized = true;
    EnemyNode::InitWithChildren();
}

EnemySkillNodeBase* DebugEnemyNode::getDebugNormalSkill() const {
    const SkillList skills = getEnemySkills();
    for (EnemySkillNodeBase* skill : skills) {
        if (!skill->isInvokeTimesLimited() && !skill->isInvokeHpLimited() && !skill->isInvokeFirstTime())
            return skill;
    }
    if (skills.empty()) return nullptr;
    // Although the method is const, this changes the skill's model for good: with no skill free of
    // limits, the first one loses its own.
    Model* freed = skills.front()->GetModel();
    freed->SetValue("invoke_first_time", 0);
    for (const char* name : {"invoke_neighbor_dead_id", "invoke_times", "invoke_upper_hp_rate"}) {
        freed->SetValue(name, -1);
    }
    return skills.front();
}

void DebugEnemyNode::decideInvokeSkill() {
    if (!debugNormalSkill) return EnemyNode::decideInvokeSkill();
    // Cleared first, so that an enemy that can't act keeps no skill from an earlier decision.
    decidedSkill = nullptr;
    if (!isAlive() || !canUseSkill() || !debugNormalSkill->canInvokeSkill(this)) return;
    // Set before the message goes out, so that receivers find the decision already made.
    decidedSkill = debugNormalSkill;
    auto* message = new Message(MessageType::EnemyInvokeSkill);
    message->SetValue(MessageParameter::SkillUser, static_cast<EnemyNode*>(this));
    GetManager()->PostMessage(message);
}

void DebugEnemyNode::onSkillReplaced(SkillNodeBase* old, EnemySkillNodeBase* skill) {
    EnemyNode::onSkillReplaced(old, skill);
    // Without this the pointer would still name the replaced skill. A null replacement brings back
    // the usual choice.
    if (debugNormalSkill == old) debugNormalSkill = skill;
}

void DebugEnemyNode::damaged(long long damage, bool uncounted) {
    EnemyNode::damaged(damage, uncounted);
    if (isAlive() || !DebugSetting::getInstance()->loadFlagData("EnemyUndeadMode")) return;
    // The base class has already dealt with the blow, so the wait state and the turn subscriptions
    // are set up again along with the 1 hit point.
    setHp(1);
    setWaitState();
    subscribeTurnStates();
}

template <class T>
void DebugEnemyNode::setForSkills(const char* name, T value) {
    for (auto* skill : GetChildren<EnemySkillNodeBase>()) skill->GetModel()->SetValue(name, value);
}
// The header's setters use this template while its body is visible only here, so each value type
// they pass needs an instantiation or linking fails.
template void DebugEnemyNode::setForSkills(const char*, float);
template void DebugEnemyNode::setForSkills(const char*, int);

}  // namespace Battle

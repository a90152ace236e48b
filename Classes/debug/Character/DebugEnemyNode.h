#pragma once

#include "Classes/Battle/Common/Enemy/EnemyNode.h"

namespace Battle {

// An enemy of a battle that is being debugged. It can be told not to die ("EnemyUndeadMode") and, by waking
// it once more or by naming the skill, to use one skill whenever it can.
class DebugEnemyNode : public EnemyNode {
public:
    void InitWithChildren() override;
    void damaged(long long damage, bool uncounted) override;
    using EnemyNode::damaged;
    void decideInvokeSkill() override;
    void onSkillReplaced(SkillNodeBase* old, EnemySkillNodeBase* skill) override;

    SkillList getEnemySkills() const { return formSkills(); }
    // The first without limits; else the first of all, freed of them.
    EnemySkillNodeBase* getDebugNormalSkill() const;

    EnemySkillNodeBase* debugNormalSkill = nullptr;  // null: it chooses as usual

    // Of the skills that lie right below the enemy
    void setInvokeRate(float rate) { setForSkills("invoke_rate", rate); }
    void setInvokeTimes(int times) { setForSkills("invoke_times", times); }
    void setInvokeFirstTime(int value) { setForSkills("invoke_first_time", value); }

private:
    template <class T>
    void setForSkills(const char* name, T value);

    bool isInitialized = false;
};

}  // namespace Battle

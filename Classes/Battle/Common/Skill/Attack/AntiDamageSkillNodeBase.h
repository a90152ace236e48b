#pragma once

#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"

namespace Battle {

// A blow that is stronger against some, its killer targets: "val1" times the performer's attack, and "val2"
// times against all others. A leaf says who they are. Where one target is to be chosen, it is one of them.
class AntiDamageSkillNodeBase : public AttackSkillBaseNode {
public:
    using AttackSkillBaseNode::AttackSkillBaseNode;

    Targets onSearchAttackTarget(CharacterNode* performer) override;
    // Brings both strengths up to date. What these three answer isn't used.
    long long onCalcSkillAttackValue(CharacterNode* performer) override;
    long long onCrashAdjustAttackValue(long long value, int panels) override;
    long long onFeverAdjustAttackValue(long long value, int panels, int players, int units) override;
    void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack) override;

    virtual long long findEffectiveDamage(CharacterNode* performer) { return findDamage("val1", performer); }
    virtual long long findNormalDamage(CharacterNode* performer) { return findDamage("val2", performer); }
    virtual long long findDamage(std::string key, CharacterNode* performer);
    // Null when the word asks for others than one of the performer's opponents.
    virtual CharacterNode* getOneTarget(CharacterNode* performer, std::string target);
    virtual bool isKillerTarget(CharacterNode* target) = 0;

protected:
    int findAttackColor(CharacterNode* performer) const override;  // 0: nothing happens
    virtual void beforeBlow(const DamageList& records) {}

    // Schema and phrase of those that are strong against the value of one key. The phrase names it by `name`,
    // and the two strengths, in crash skills, by `grades`.
    static Parameters killerParameters(const char* key, std::vector<std::string> words);
    std::string describeKiller(SkillCategory category, const char* key,
                               std::string (*name)(const std::string&),
                               std::pair<std::string, std::string> (*grades)(float, float)) const;

private:
    long long effectiveDamage = 0, normalDamage = 0;
};

}  // namespace Battle

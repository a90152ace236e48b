#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include <functional>
#include <string>
#include <vector>

namespace Battle {

class DamageController;

// An effect that hurts: an enemy's the party, any other the enemies. It finds its targets, has the damage
// controller work out a record for each, applies these and shows them.
//
// Without overrides it is a blow at "target" in the colour of "color", else of the performer, as strong as
// the performer's attack times "val", against which defence helps. A leaf overrides what it does differently.
class AttackSkillBaseNode : public SkillFactorNode,
                            public ICrashSkillNode,
                            public IFeverSkillNode,
                            public IAbilitySkillNode {
public:
    using Targets = std::vector<CharacterNode*>;
    using DamageList = std::vector<DamageInfo>;
    // Asked for each target at the moment of its blow.
    using AttackFunction = std::function<long long(CharacterNode* attacker, CharacterNode* target)>;

    explicit AttackSkillBaseNode(const char* type) : SkillFactorNode(type) { isAttack = true; }

    void invoke(CharacterNode* performer) override;
    void invokeCrash(CharacterNode* performer, int panels) override;
    void invokeFever(CharacterNode* performer, int panels, int players, int units) override;
    // Doesn't strike yet: the performer gets a status that does, when the battle is ready for it.
    void invokeAbility(CharacterNode* performer) override;

    // The steps of a blow
    virtual Targets onSearchAttackTarget(CharacterNode* performer);
    virtual long long onCalcSkillAttackValue(CharacterNode* performer);
    virtual void onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction attack);
    virtual long long onCrashAdjustAttackValue(long long value, int panels);
    virtual long long onFeverAdjustAttackValue(long long value, int panels, int players, int units);

    // The block's; a unit has one for its colour and rarity.
    std::string getAnimationId(std::string usual) override;
    static int getSkillColor(const std::string& word);  // knows "pink", 5

    // After 0.2 seconds for an ability, and 0.3 with extra damage
    void playSkillEffectAnimation(CharacterNode* performer, DamageList& records, std::string target) override;
    void playSkillEffectAnimation(CharacterNode* performer, DamageList& records, std::string target,
                                  float delay);

protected:
    static DamageController& damageController();
    static int colorOf(const CharacterNode* performer);  // 0 without one
    virtual int findAttackColor(CharacterNode* performer) const;
    virtual bool strikesParty(CharacterNode* performer) const;
    // Whom "target" names, in all its words; see TargetingStrategy.
    Targets findCharacters(CharacterNode* performer, bool considerProvocation,
                           bool addDefeatedWhenEmpty) const;

    // The last steps: applies the records and shows them. A plain blow is what it is, whatever statuses say.
    void strike(CharacterNode* performer, DamageList records, bool isPlain = false);

private:
    void attack(CharacterNode* performer, const std::function<long long(long long)>& adjust);
};

}  // namespace Battle

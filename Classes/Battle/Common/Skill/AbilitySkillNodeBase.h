#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"
#include "Classes/models/Unit/Skill/SkillParserBase.h"

#include <vector>

namespace Battle {

class StatusConditionNodeBase;
class StatusNodeBase;

// A skill that works by itself while its conditions hold and, for some, while the turn's draw allows it. Its
// effects mostly put statuses on somebody once; these ask it whether they count.
//
// The conditions are children beside the effects. The first use makes them from the text.
class AbilitySkillNodeBase : public SkillNodeBase, public IAbilitySkillNode {
public:
    static constexpr const char* kTypeName = "AbilitySkillNodeBase";
    explicit AbilitySkillNodeBase(const char* type = kTypeName) : SkillNodeBase(type) {}
    ~AbilitySkillNodeBase() override;
    void Awake() override;

    void invokeAbility(CharacterNode* performer) override;
    virtual bool isConditionActive();  // also tells the display and the log of a change
    bool checkConditionActive() const;
    bool checkOldConditionActive() const { return wasActive; }  // at the last look; nobody calls it yet
    bool isSatisfiesProbability() const;
    bool isIgnoreAbilityLock() const;
    void updateProbability();              // a new draw for the next turn
    virtual void onDecreaseAbilityTurn();  // the conditions count their turns down

    void createConditionNodes(CharacterNode* performer);
    virtual StatusConditionNodeBase* createStatusConditionNode(CharacterNode* performer, Model* parentModel,
                                                               SkillParserBase::Block block);

    // Its statuses, which ask it whether they count
    void remember(StatusNodeBase* status) { statuses.push_back(status); }
    void forget(StatusNodeBase* status);
    std::vector<StatusNodeBase*> getStatuses() const { return statuses; }

    int getLevelupValue() const override { return 0; }
    int getWeaponId() const { return number("weapon_id"); }
    int getAbilityLevelupPatternId() const { return number("ability_levelup_pattern_id"); }
    int getLevel() const { return number("level"); }
    bool isBugmaxEffect() const { return number("bugmax_effect_id") >= 0; }
    bool isBugmaxEffectActive() const { return number("active_in_turn") == 1; }
    int getBugmaxEffectLevel() const { return number("bugmax_effect_level"); }

private:
    bool isLocked() const;
    bool isInState(int state) const;
    CharacterNode* findOwner() const;
    void noteChange(bool active);

    bool wasActive = false;
    std::vector<StatusNodeBase*> statuses;
};

}  // namespace Battle

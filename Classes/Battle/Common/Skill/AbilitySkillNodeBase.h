#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

namespace Battle {

// A skill that works by itself while its conditions hold.
class AbilitySkillNodeBase : public SkillNodeBase, public IAbilitySkillNode {
public:
    static constexpr const char* kTypeName = "AbilitySkillNodeBase";
    explicit AbilitySkillNodeBase(const char* type = kTypeName) : SkillNodeBase(type) {}

    void invokeAbility(CharacterNode* performer) override {}
    virtual bool isConditionActive() { return true; }
    virtual void onDecreaseAbilityTurn() {}
    int getLevelupValue() const override { return 0; }
    int getWeaponId() const { return number("weapon_id"); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Skill/SkillInvocation.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace Battle {

class SkillFactorNode;
enum class SkillCategory : int;

// A skill of a unit or an enemy. Its effects are its children, and the lines that are spoken with it.
class SkillNodeBase : public NodeBase, public ISkillNode {
public:
    virtual std::string getReplacedText(std::string text) const;  // speaks of the player and the leader
    void invoke(CharacterNode* performer) override;
    virtual std::string getSkillName() const { return getReplacedText(text("skill_name")); }
    virtual std::string getSkillComment() const { return getReplacedText(text("skill_comment")); }
    virtual int getSkillCost() const { return number("skill_cost"); }
    virtual int getLevelupValue() const { return number("skill_level_up_value"); }
    virtual std::vector<std::string> getAnimationIds() const;  // to be loaded beforehand
    virtual bool isWeaponAbility() const { return number("is_weapon_ability") != 0; }
    virtual bool isPotentialAbility() const { return number("is_potential_ability") == 1; }
    virtual bool isLeaderSkillAbility() const { return number("is_leader_skill_ability") == 1; }

    int getSkillindType() const { return number("skill_type"); }
    int getPriority() const { return number("priority"); }
    int getSkillIndex() const { return number("skill_index"); }

    // In which order the children act: the higher priority first. Without one, statuses come before the rest.
    virtual std::vector<NodeBase*> sortSkillOrder(std::vector<NodeBase*> nodes) const;

    // The messages of one use carry the same number.
    static std::int64_t invokeId;
    static void addInvokeId();

    // What the skill does, in Japanese: as a unit's, an enemy's and a crash skill, by SkillCategory. A kind
    // that it can't be has the error instead.
    std::vector<std::string> getDescription() const;

    // The steps; they throw such an error. Some effects are described together when they repeat.
    using EffectGroups = std::map<std::string, std::vector<SkillFactorNode*>>;  // by effect name
    std::string generateSkillDescription(const std::vector<SkillFactorNode*>& effects,
                                         SkillCategory category) const;
    EffectGroups getExceptionalSkills() const;
    std::map<std::string, std::string> getShortenedDescriptions(SkillCategory category) const;

protected:
    using NodeBase::NodeBase;
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    float real(const char* name) const { return GetModel()->GetValue<float>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }
};

}  // namespace Battle

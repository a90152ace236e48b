#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>
#include <vector>

namespace Battle {

class SkillModelBase;
class SkillNodeBase;

// Other skills in a running battle, each with its effects and lines. Whoever had the old one uses the new one
// from now on, also an enemy that has decided on it already. What the old one has begun is done to its end.

// A skill of a kind ("UnitSkillModelBase" …) from its text in the master data. The caller's until it is in a
// battle.
SkillModelBase* makeSkill(const char* kind, const std::string& text, const std::string& name,
                          const std::string& comment);

// Puts this skill in that one's place. Takes it over. Null if the old one has left the battle meanwhile:
// nothing changes then.
//
//     replaceSkill(skill, makeSkill(skill->GetModel()->GetType(), text, name, text));
SkillNodeBase* replaceSkill(SkillNodeBase* old, SkillModelBase* skill);

// Any number of skills in place of any number of others of this owner: a unit, or a form of an enemy.
std::vector<SkillNodeBase*> replaceSkills(NodeBase& owner, const std::vector<SkillNodeBase*>& old,
                                          const std::vector<SkillModelBase*>& skills);

// … of all that it has of a kind: replaceSkills<UnitSkillNodeBase>(unit, UnitWriter::makeSkills(…))
template <class Kind>
std::vector<SkillNodeBase*> replaceSkills(NodeBase& owner, const std::vector<SkillModelBase*>& skills) {
    const std::vector<Kind*> old = owner.GetChildren<Kind>();
    return replaceSkills(owner, std::vector<SkillNodeBase*>(old.begin(), old.end()), skills);
}

}  // namespace Battle

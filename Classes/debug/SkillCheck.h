#pragma once

#include <string>

namespace Battle {
class SkillNodeBase;
enum class SkillCategory : int;
}  // namespace Battle

// Finds skills whose texts lack something, have keys that nobody reads, or say what such a skill can't do.
// Reports are lines for the authors of skills, in the game's language; empty when all is well.
class SkillCheck {
public:
    static std::string checkSkill(const Battle::SkillNodeBase& skill, Battle::SkillCategory category);

    // In the battle that goes on
    static std::string checkParty();  // unit and crash skills
    static std::string checkQuest();  // of the enemies on all floors, in all their forms
};

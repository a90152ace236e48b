#pragma once

#include <string>
#include <vector>

namespace Battle {
class SkillNodeBase;
enum class SkillCategory : int;
}  // namespace Battle

// Finds skills whose texts lack something, have keys that nobody reads, or say what such a skill can't do.
// Reports are lines for the authors of skills, in the game's language; empty when all is well.
class SkillCheck {
public:
    struct Finding {
        enum Kind { Lacks, OutOfRange, UnknownKey, UnknownAnimation, Refused };
        Kind kind;
        std::string effect;
        std::string detail;      // the key or the animation; what refused the description, in Japanese
        std::string value = {};  // out of range
    };
    struct Skill {
        std::string owner;  // a unit's name, an enemy skill's number
        Battle::SkillCategory category;
        std::vector<Finding> findings;
    };

    static std::vector<Finding> findIn(const Battle::SkillNodeBase& skill, Battle::SkillCategory category);
    // In the battle that goes on; only skills of which there is something to say
    static std::vector<Skill> findInParty();  // unit and crash skills
    static std::vector<Skill> findInQuest();  // of the enemies on all floors, in all their forms

    static std::string checkSkill(const Battle::SkillNodeBase& skill, Battle::SkillCategory category);
    static std::string checkParty();
    static std::string checkQuest();
};

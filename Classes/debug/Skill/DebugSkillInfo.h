#pragma once

#include <string>
#include <vector>

namespace Battle {

enum class DebugSkillCategory { Attack, Heal, Enhance, Puzzle, Others, Text };

// A skill that a developer may give to somebody.
struct DebugSkillInfo {
    std::string name, skillText;
    DebugSkillCategory category = DebugSkillCategory::Others;
};

// What the editors offer, sorted by category. Stand-ins: some of each kind.
std::vector<DebugSkillInfo> enemySkillSamples();
std::vector<DebugSkillInfo> unitSkillSamples();

}  // namespace Battle

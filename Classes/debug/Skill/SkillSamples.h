#pragma once

#include <string>
#include <vector>

namespace Battle {

// Skills, effects and conditions to begin with: what developers give to units and enemies of a running
// battle. Each list shows all that the texts of its kind can say.
struct SkillSample {
    const char *name, *text;
};

enum class DebugSkillCategory { Attack, Heal, Enhance, Puzzle, Others, Text };

struct DebugSkillInfo {
    std::string name, skillText;
    DebugSkillCategory category = DebugSkillCategory::Others;
};

std::vector<DebugSkillInfo> enemySkillSamples();
std::vector<DebugSkillInfo> unitSkillSamples();
// One list for each category, in their order.
std::vector<DebugSkillInfo> inCategories(const std::vector<const std::vector<SkillSample>*>& lists);

const std::vector<SkillSample>& abilityEffectSamples();
const std::vector<SkillSample>& abilityConditionSamples();  // one is empty: always

}  // namespace Battle

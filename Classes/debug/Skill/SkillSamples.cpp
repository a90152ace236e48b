/*
 * Joins sample lists into one; a list's position gives the category, so an empty list must still
 * be passed to keep later ones in place.
 */
#include "Classes/debug/Skill/SkillSamples.h"

namespace Battle {

std::vector<DebugSkillInfo> inCategories(const std::vector<const std::vector<SkillSample>*>& lists) {
    std::vector<DebugSkillInfo> skills;
    int category = 0;
    for (const auto* list : lists) {
        for (const SkillSample& sample : *list)
            skills.push_back({sample.name, sample.text, static_cast<DebugSkillCategory>(category)});
        ++category;
    }
    return skills;
}

}  // namespace Battle

// The keys that all effects share which break panels.
#pragma once

#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"

namespace Battle::BreakParameters {

using SkillDescription::SelectableParameter;

// "block01" to "block04" and "ignore01" to "ignore04". The first may have words that the others can't.
inline void add(SkillDescription::Parameters& list, const std::vector<std::string>& first,
                const std::vector<std::string>& others, const std::vector<std::string>& ignored) {
    auto choice = [&](const char* key, bool required, const std::vector<std::string>& words) {
        list.push_back(std::make_unique<SelectableParameter>(key, required, words));
    };
    choice("block01", true, first);
    for (const char* key : {"block02", "block03", "block04"}) choice(key, false, others);
    for (const char* key : {"ignore01", "ignore02", "ignore03", "ignore04"}) choice(key, false, ignored);
}

inline std::vector<std::string> allKinds() {
    auto words = SkillParameterDefine::getBlockTypeParam(true);
    for (const auto& more :
         {SkillParameterDefine::getBlockColorParam(false), SkillParameterDefine::getNegaPosParam()}) {
        words.insert(words.end(), more.begin(), more.end());
    }
    return words;
}

}  // namespace Battle::BreakParameters

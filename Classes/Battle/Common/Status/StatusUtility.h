#pragma once

#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/models/Battle/RandomGenerator.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

namespace Battle {

class StatusNodeBase;

class StatusUtility {
public:
    // Whether a skill that speaks of an effect, and perhaps of a kind of it, means this status: "enhance",
    // "attack".
    static bool isMatchTargetEffect(StatusNodeBase* status, const std::string& effect,
                                    const std::string& kind);

    // A text of its model; empty without one.
    static std::string getParamStr(StatusNodeBase* status, const std::string& name);

    // Whom the end of "enemy_one", "enemy_all", "enemy_red" and the like names: one by chance, all, or those
    // of a colour, else of a type, a tribe or a second tribe.
    template <class Character>
    static std::vector<Character*> selectTargetFromString(const std::string& keyword,
                                                          const std::vector<Character*>& candidates) {
        static const char* const kColors[] = {"none", "red", "green", "blue", "yellow", "pink"};
        const std::string word = keyword.substr(keyword.find('_') + 1);  // all of it without a "_"
        if (candidates.empty() || word.empty()) return {};
        if (word == "all") return candidates;
        if (word == "one") {
            return {
                candidates[RandomGenerator::getInstance(RandomKey::Battle)->getRandom() % candidates.size()]};
        }
        std::vector<Character*> found;
        auto choose = [&](auto matches) {
            if (!found.empty()) return;
            std::copy_if(candidates.begin(), candidates.end(), std::back_inserter(found), matches);
        };
        choose([&](const Character* one) {
            const auto color = static_cast<std::size_t>(one->getAttribute());
            return color < std::size(kColors) && word == kColors[color];
        });
        choose([&](const Character* one) { return one->getType() == word; });
        choose([&](const Character* one) { return one->getTribeMainId() == word; });
        choose([&](const Character* one) { return one->getTribeSubId() == word; });
        return found;
    }
};

}  // namespace Battle

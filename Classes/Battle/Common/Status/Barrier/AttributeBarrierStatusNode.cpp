#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <iterator>

namespace Battle {

int AttributeBarrierStatusNode::getAttribute() const {
    return TargetingStrategy::toColor(text("color"));
}

bool AttributeBarrierStatusNode::isBarrierTarget(CharacterNode* attacker) const {
    if (!text("option").empty()) return isListed(text("option"), attacker);
    const int color = attacker ? static_cast<int>(attacker->getAttribute()) : 0;
    return text("color") == "all" || color == getAttribute();
}

bool AttributeBarrierStatusNode::isListed(const std::string& list, CharacterNode* attacker) {
    static const char* const kColors[] = {"none", "red", "green", "blue", "yellow", "pink"};
    std::vector<std::string> words = {kColors[0]};
    if (attacker) {
        const auto color = static_cast<std::size_t>(attacker->getAttribute());
        words = {color < std::size(kColors) ? kColors[color] : "", attacker->getTribeMainId(),
                 attacker->getTribeSubId(), attacker->getType()};
    }
    std::string logic = "or";
    int tokens = 0, matches = 0;
    for (const std::string& token : Quorvane::StringUtil::split(list, "/")) {
        if (token == "and" || token == "or" || token == "not") {
            logic = token;
            continue;
        }
        ++tokens;
        matches += std::any_of(std::begin(words), std::end(words), [&](const std::string& word) {
            return !word.empty() && token.find(word) != std::string::npos;
        });
    }
    if (logic == "and") return matches == tokens;
    return (matches > 0) == (logic == "or");
}

std::string AttributeBarrierStatusNode::getDescription(bool showTurns, bool showCount) {
    const int color = getAttribute();
    if (color == 0) return getDescriptionWithKey("REDUCTION_ALL", showTurns, showCount);
    return getDescriptionWithKey("REDUCTION", CharacterUtility::getUnitColorText(color), showTurns,
                                 showCount);
}

}  // namespace Battle

/*
 * Cuts the prefix off a condition's word and finds colours by their place in a table.
 */
#include "Classes/Battle/Common/Unit/AbilityUtility.h"

namespace Battle {

int AbilityUtility::getUnitColor(std::string text) {
    // The order sets the result: "unit_blue" leaves "blue", at place 2, which gives 3.
    const char* const colors[] = {"red", "green", "blue", "yellow", "pink"};
    std::string word = getType(std::move(text));
    for (int i = 0; i < 5; ++i) {
        if (word == colors[i]) return i + 1;
    }
    return 0;
}

std::string AbilityUtility::getType(std::string text) {
    return text.substr(text.find('_') + 1);  // npos + 1 is 0
}

std::string AbilityUtility::getTribe(std::string text) {
    return getType(std::move(text));
}

}  // namespace Battle

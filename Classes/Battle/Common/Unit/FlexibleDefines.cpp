/*
 * Turns a stored number of one digit into the word at that place in a fixed table, and passes
 * other text through.
 */
#include "Classes/Battle/Common/Unit/FlexibleDefines.h"

namespace {

// The word in the place that the text's only digit names, else the text.
template <std::size_t count>
const std::string& wordOf(const std::string (&words)[count], const std::string& text) {
    // "2" gives place 2, "dragon" among the tribes. Characters below '0' wrap to huge places, so
    // one comparison rejects them too.
    const auto place = text.size() == 1 ? static_cast<std::size_t>(text[0] - '0') : count;
    return place < count ? words[place] : text;
}

}  // namespace

const FlexibleDefines& FlexibleDefines::getInstance() {
    static const FlexibleDefines instance;
    return instance;
}

std::string FlexibleDefines::convertUnitTypeToNumber(const std::string& text) const {
    return wordOf(unitTypeTable, text);
}

std::string FlexibleDefines::convertUnitTribeToNumber(const std::string& text) const {
    return wordOf(unitTribeTable, text);
}

bool FlexibleDefines::isDefinedTribeNumber(const std::string& text) const {
    // wordOf returns the text itself only when no place fits, so comparing addresses is enough.
    // "0" counts as defined.
    return &wordOf(unitTribeTable, text) != &text;
}

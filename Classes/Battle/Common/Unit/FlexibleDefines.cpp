#include "Classes/Battle/Common/Unit/FlexibleDefines.h"

const FlexibleDefines& FlexibleDefines::getInstance() {
    static const FlexibleDefines instance;
    return instance;
}

std::string FlexibleDefines::convertUnitTypeToNumber(const std::string& text) const {
    auto entry = unitTypeTable.find(text);
    return entry == unitTypeTable.end() ? text : entry->second;
}

std::string FlexibleDefines::convertUnitTribeToNumber(const std::string& text) const {
    auto entry = unitTribeTable.find(text);
    return entry == unitTribeTable.end() ? text : entry->second;
}

bool FlexibleDefines::isDefinedTribeNumber(const std::string& text) const {
    return unitTribeTable.count(text) > 0;
}

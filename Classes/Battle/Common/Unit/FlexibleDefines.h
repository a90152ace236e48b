#pragma once

#include <string>

// Units are stored with numbers for their type and tribes, skills name them by words. Enemies come with the
// words.
class FlexibleDefines {
public:
    static const FlexibleDefines& getInstance();

    // The word for a stored number, despite the names. Any other text stays as it is.
    std::string convertUnitTypeToNumber(const std::string& text) const;
    std::string convertUnitTribeToNumber(const std::string& text) const;
    bool isDefinedTribeNumber(const std::string& text) const;  // nobody calls it yet

private:
    // By their numbers
    const std::string unitTypeTable[5] = {"", "attack", "balance", "hp", "heal"};
    const std::string unitTribeTable[7] = {"", "human", "dragon", "animal", "machine", "god", "other"};
};

#pragma once

#include <map>
#include <string>

// Units are stored with numbers for their type and tribes, skills name them by words. Enemies come with the
// words.
class FlexibleDefines {
public:
    static const FlexibleDefines& getInstance();

    // The word for a stored number, despite the names. Any other text stays as it is.
    std::string convertUnitTypeToNumber(const std::string& text) const;
    std::string convertUnitTribeToNumber(const std::string& text) const;
    bool isDefinedTribeNumber(const std::string& text) const;

private:
    using Table = std::map<std::string, std::string>;

    const Table unitTypeTable = {{"0", ""}, {"1", "attack"}, {"2", "balance"}, {"3", "hp"}, {"4", "heal"}};
    const Table unitTribeTable = {{"0", ""},        {"1", "human"}, {"2", "dragon"}, {"3", "animal"},
                                  {"4", "machine"}, {"5", "god"},   {"6", "other"}};
};

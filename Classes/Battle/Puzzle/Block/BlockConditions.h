#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <string>

// The board's rules and words, a nested class for each subject.
class BlockConditions {
public:
    class Types;
};

// Names of kinds and colours, as skill and status texts write them: to the letter.
class BlockConditions::Types {
public:
    static BlockType getTypeFromName(const std::string& name);  // None for a name it doesn't know
    static std::string getNameFromType(BlockType type);         // "normal" for a kind without a name
    static bool isBadStatusType(BlockType type);                // the obstacles
    static BlockAttribute getAttributeFromName(const std::string& name);
    static std::string getNameFromfAttribute(BlockAttribute attribute);  // to be shown
    static std::string getDescriptionBlockStatusNameFromStatus(const std::string& status);
};

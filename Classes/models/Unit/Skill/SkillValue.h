#pragma once

#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace Battle {

// A skill text as a tree, for those who only want to look into a skill; and a check of a text for its author.
// The grammar: SkillParserBase.
class SkillValue {
public:
    // Plain blocks become a vector of maps; values in brackets are such vectors again. A text in JSON becomes
    // a map, with a vector of blocks under "effects" and "conditions" and a string under all else.
    explicit SkillValue(const std::string& text);

    static engine::ValueVector parseSkill(const std::string& text);
    static engine::ValueMap parseAbility(const std::string& text);

    // Empty when the tree is of the other kind.
    engine::ValueMap asValueMap() const;
    engine::ValueVector asValueVector() const;

    // Add what they find to the errors. The tree stays as it is.
    void validate(const std::string& text);
    void validateBrackets(const std::string& text);
    std::vector<std::string> getErrors() const { return errors; }

    void print() const {}

private:
    engine::Value value;
    std::vector<std::string> errors;
};

}  // namespace Battle

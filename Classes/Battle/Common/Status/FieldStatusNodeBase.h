#pragma once

#include <string>

namespace Battle {

class CharacterNode;

// What the statuses of the field have besides their kind: each names on whom it acts.
class FieldStatusNodeBase {
public:
    virtual ~FieldStatusNodeBase() = default;
    virtual bool isTarget(CharacterNode* character) = 0;
    virtual std::string getFieldName() const { return ""; }
};

}  // namespace Battle

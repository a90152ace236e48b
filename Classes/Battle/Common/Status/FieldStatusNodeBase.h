#pragma once

#include <string>

namespace Drelm::Framework::Battle::Node {
class NodeBase;
}

namespace Battle {

class CharacterNode;
class StatusNodeBase;

// What the statuses of the field have besides their kind: each names on whom it acts.
class FieldStatusNodeBase {
public:
    virtual ~FieldStatusNodeBase() = default;
    virtual bool isTarget(CharacterNode* character) = 0;
    virtual std::string getFieldName() const { return ""; }

protected:
    // Each side has on the field only what its last skill has put there, whatever the kind.
    static void replaceOlder(const StatusNodeBase& newcomer,
                             const Drelm::Framework::Battle::Node::NodeBase& field);
};

}  // namespace Battle

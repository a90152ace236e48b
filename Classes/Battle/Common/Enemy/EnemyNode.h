#pragma once

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// An enemy. Its forms are its children.
class EnemyNode : public CharacterNode {
public:
    static constexpr const char* kTypeName = "EnemyNode";
    EnemyNode() : CharacterNode(kTypeName) {}
};

}  // namespace Battle

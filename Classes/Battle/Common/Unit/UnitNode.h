#pragma once

#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

// A unit of the party.
class UnitNode : public CharacterNode {
public:
    static constexpr const char* kTypeName = "UnitNode";
    UnitNode() : CharacterNode(kTypeName) {}
};

}  // namespace Battle

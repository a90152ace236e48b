#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

// Gives its character another colour.
class ChangeAttributeStatusNode : public StatusNodeBase {
public:
    explicit ChangeAttributeStatusNode(const char* type = "ChangeAttributeStatusNode")
        : StatusNodeBase(type) {}

    BlockAttribute getChangeAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
};

}  // namespace Battle

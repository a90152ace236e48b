#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

// On the board: bombs of one colour are sealed.
class DisBombStatusNode : public StatusNodeBase {
public:
    DisBombStatusNode() : StatusNodeBase("DisBombStatusNode") {}

    BlockAttribute getTargetAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
};

}  // namespace Battle

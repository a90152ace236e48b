#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

// On the board: panels of one colour are sealed.
class DisPanelStatusNode : public StatusNodeBase {
public:
    DisPanelStatusNode() : StatusNodeBase("DisPanelStatusNode") {}

    BlockAttribute getTargetAttribute() const { return static_cast<BlockAttribute>(number("attribute")); }
};

}  // namespace Battle

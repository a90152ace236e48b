#include "Classes/Battle/Common/Status/Board/MulticolorChainStatusNode.h"

#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

bool MulticolorChainStatusNode::equals(StatusNodeBase* other) const {
    auto* older = dynamic_cast<MulticolorChainStatusNode*>(other);
    if (!older) return false;
    if (older->getStartingBlockAttribute() != getStartingBlockAttribute()) return true;
    const BlockAttribute color = getBlockAttribute();
    const BlockType type = getTargetType();
    const std::string state = getBlockStatus();
    return (color != BlockAttribute::None && older->getBlockAttribute() == color) ||
           (type != BlockType::None && older->getTargetType() == type) ||
           (state != "normal" && older->getBlockStatus() == state);
}

}  // namespace Battle

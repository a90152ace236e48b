#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On an enemy: it gains from panels of one colour that break.
class ColorGainStatusNode : public StatusNodeBase {
public:
    ColorGainStatusNode() : StatusNodeBase("ColorGainStatusNode") {}

    BlockAttribute getTargetColor() const { return BlockUtility::getBlockAttribute(text("color")); }
};

}  // namespace Battle

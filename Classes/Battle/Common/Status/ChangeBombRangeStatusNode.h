#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Bombs reach farther, or less far.
class ChangeBombRangeStatusNode : public StatusNodeBase {
public:
    ChangeBombRangeStatusNode() : StatusNodeBase("ChangeBombRangeStatusNode") {}

    float getBombRate() const { return real("val"); }
};

}  // namespace Battle

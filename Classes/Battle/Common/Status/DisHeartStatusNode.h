#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the board: healing panels are sealed.
class DisHeartStatusNode : public StatusNodeBase {
public:
    DisHeartStatusNode() : StatusNodeBase("DisHeartStatusNode") {}
};

}  // namespace Battle

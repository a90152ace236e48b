#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The character can't use its skill.
class HungupStatusNode : public StatusNodeBase {
public:
    explicit HungupStatusNode(const char* type = "HungupStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }
};

}  // namespace Battle

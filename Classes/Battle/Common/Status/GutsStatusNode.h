#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Keeps its character alive through a hit that would end it.
class GutsStatusNode : public StatusNodeBase {
public:
    explicit GutsStatusNode(const char* type = "GutsStatusNode") : StatusNodeBase(type) {}

    virtual long long getApplyHP(long long hp, long long maxHp, long long damage) { return hp; }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Plays music of its own.
class PlayBgmStatusNode : public StatusNodeBase {
public:
    explicit PlayBgmStatusNode(const char* type = "PlayBgmStatusNode") : StatusNodeBase(type) {}

    virtual void stopPlay() {}
};

}  // namespace Battle

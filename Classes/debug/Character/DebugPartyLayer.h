#pragma once

#include "Classes/Battle/View/Party/PartyLayer.h"

namespace Battle {

// The party in the debug tools' battles.
class DebugPartyLayer : public PartyLayer {
protected:
    void setHpGauge() override;
};

}  // namespace Battle

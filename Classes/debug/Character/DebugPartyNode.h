#pragma once

#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

// The party of a battle that is being debugged: it can be told not to die ("PartyUndeadMode").
class DebugPartyNode : public PartyNode {
public:
    void damaged(long long points) override;
    void rateDamaged(float rate) override;

private:
    void keepAlive();
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/View/Party/PartyLayer.h"

namespace Battle {

// The party in the tutorial's battle: nothing can be skipped.
class TutorialPartyLayer : public PartyLayer {
public:
    bool init(PartyNode* party) override;
    void setSkipButtonEnable(bool) override { PartyLayer::setSkipButtonEnable(false); }

protected:
    void onStartPartyAttack() override {}
};

}  // namespace Battle

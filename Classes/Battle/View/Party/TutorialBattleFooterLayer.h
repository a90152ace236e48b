#pragma once

#include "Classes/Battle/View/Party/BattleFooterLayer.h"

namespace Battle {

// The footer of the guided battle: there is no fever yet.
class TutorialBattleFooterLayer : public BattleFooterLayer {
public:
    void OnTouchEnded(Touch* touch, Node* node) override;
    virtual void setFeverGaugeVisible(bool visible);
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/View/Effect/BattleEffectLayer.h"

namespace Battle {

// In the guided battle every attack is shown whole.
class TutorialBattleEffectLayer : public BattleEffectLayer {
protected:
    bool isAutoSkipWanted() const override { return false; }
};

}  // namespace Battle

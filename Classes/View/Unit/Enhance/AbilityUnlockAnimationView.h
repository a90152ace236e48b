#pragma once

#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

// Stand-in: nothing is shown. The grown unit's detail, on which each ability opens that it has just gained.
class UnitEnhanceView::AbilityUnlockAnimationView {
public:
    static Node* create(UnitModel*, UnitEnhanceKeeper*, int, int, int, int) { return nullptr; }
};

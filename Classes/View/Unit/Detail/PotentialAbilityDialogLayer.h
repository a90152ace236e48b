#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. What points of potential can unlock, and spending them.
class UnitDetailView::PotentialAbilityDialogLayer : public engine::Layer {
public:
    static PotentialAbilityDialogLayer* show(UnitDetailView* view, UnitModel* unit) { return nullptr; }
};

#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. The ways in which a unit grows.
class UnitDetailView::EnhanceDialogLayer : public engine::Layer {
public:
    static EnhanceDialogLayer* show(UnitDetailView* view, UnitModel* unit) { return nullptr; }
};

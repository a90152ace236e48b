#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. The player's units of the same line that can take points.
class UnitDetailView::DeepLogDialogLayer : public engine::Layer {
public:
    static DeepLogDialogLayer* show(UnitDetailView* view, UnitModel* unit) { return nullptr; }
};

#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. Whether a unit grows by itself. `closed` runs when the dialog has gone.
class UnitDetailView::AutoEnhanceSettingDialogLayer : public engine::Layer {
public:
    static AutoEnhanceSettingDialogLayer* show(UnitDetailView* view, UnitModel* unit,
                                               std::function<void()> closed) {
        return nullptr;
    }
};

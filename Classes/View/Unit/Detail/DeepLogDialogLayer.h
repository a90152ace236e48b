#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Whom the points of a unit's line can serve: all of the player's units that come from it.
class UnitDetailView::DeepLogDialogLayer : public LayoutDialog {
public:
    static DeepLogDialogLayer* show(UnitDetailView* view, UnitModel* unit);
    bool init(UnitModel* unit);
    void onEnter() override;

private:
    int baseUnitId = 0;
};

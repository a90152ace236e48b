#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. What the unit's awakenings take, a page each.
class UnitDetailView::MaterialsView : public engine::Layer {
public:
    static MaterialsView* create(UnitModel* unit, bool statusMax, bool rental, bool weaponResult) {
        return nullptr;
    }
};

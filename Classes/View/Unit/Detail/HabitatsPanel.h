#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: shows nothing. Where the unit is found. Layouts make it, too.
class UnitDetailView::HabitatsPanel : public engine::Node {
public:
    static HabitatsPanel* create(UnitModel* unit = nullptr) { return engine::make<HabitatsPanel>(); }
};

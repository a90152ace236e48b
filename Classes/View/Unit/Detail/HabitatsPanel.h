#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// A material of an awakening, and where it is found first. Layouts make it; `init` fills it, again for
// another.
class UnitDetailView::HabitatsPanel : public engine::Node {
public:
    static HabitatsPanel* create(UnitModel* unit = nullptr) { return engine::make<HabitatsPanel>(unit); }
    bool init(UnitModel* unit);
};

#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

// All about one unit.
class UnitDetailView {
public:
    // Where the unit is found.
    class HabitatsPanel : public engine::Node {
    public:
        static HabitatsPanel* create() { return engine::make<HabitatsPanel>(); }
    };
};

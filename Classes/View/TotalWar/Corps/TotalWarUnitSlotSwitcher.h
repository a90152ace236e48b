#pragma once

#include "Classes/View/Widget/Button/ChoiceSwitcher.h"
#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"
#include "platform/engine/base/Make.h"

// Chooses of which place the union units of a team tell what it lends them.
class TotalWarUnitSlotSwitcher : public ChoiceSwitcher {
public:
    using Slot = TotalWarUnionSlotType;

    static TotalWarUnitSlotSwitcher* create() { return engine::make<TotalWarUnitSlotSwitcher>(); }
    bool init() override;

    void setSlot(Slot slot);  // the main unit lends nothing: the skill in its place
    Slot getSlot() const { return static_cast<Slot>(getValue()); }
    static Slot load(const std::string& key);  // without an entry: the skill
};

#include "Classes/View/TotalWar/Corps/TotalWarUnitSlotSwitcher.h"

#include <algorithm>

using Slot = TotalWarUnionSlotType;

bool TotalWarUnitSlotSwitcher::init() {
    constexpr int kColumns = 1;
    std::vector<Choice> choices;
    int slot = static_cast<int>(Slot::SKILL);
    for (const char* node :
         {"slot_skill", "slot_crashSkil", "slot_ability1", "slot_ability2", "slot_ability3", "slot_ability4",
          "slot_ability5", "slot_ability6", "slot_other"})
        choices.push_back({node, slot++});
    if (!ChoiceSwitcher::init("View/TotalWar/TotalWar_TeamForm_SlotSwitcher.ccbi", choices, kColumns))
        return false;
    setSlot(Slot::SKILL);
    return true;
}

void TotalWarUnitSlotSwitcher::setSlot(Slot slot) {
    setValue(static_cast<int>(std::clamp(slot, Slot::SKILL, Slot::ACCESSOR)));
}

Slot TotalWarUnitSlotSwitcher::load(const std::string& key) {
    return static_cast<Slot>(ChoiceSwitcher::load(key, static_cast<int>(Slot::SKILL)));
}

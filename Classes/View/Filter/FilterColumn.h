#pragma once

#include "Classes/View/Filter/PanelColumn.h"
#include "Classes/models/Unit/FilterInfo.h"
#include "platform/engine/widget/EditBox.h"

#include <map>

class ToggleLabelButton;

// Which units a list shows, as the player sets it: each condition has its panel.
class FilterColumn : public PanelColumn, engine::EditBoxDelegate {
public:
    bool init(float width, const FilterInfo& filter, const Changed& changed);

    void read(FilterInfo& filter) const;  // the controls into the settings
    void reset();                         // nothing is asked for; tells nobody
    void closeKeyboard();

private:
    Node* createRarityPanel(const FilterInfo& filter);
    Node* createCostPanel(const FilterInfo& filter);
    Node* createWeaponEquipPanel(const FilterInfo& filter);
    Node* createLeaderSkillPanel(const FilterInfo& filter);
    void editBoxEditingDidEnd(engine::EditBox*) override { changed(); }

    Changed changed;
    BoxChoice<UnitColor> colors;  // without boxes where the list has one colour anyway
    BoxChoice<int> rarities;
    engine::EditBox *minCostBox = nullptr, *maxCostBox = nullptr;
    CheckBox *weaponHasSlotBox = nullptr, *weaponEquippedBox = nullptr;
    CheckBox *leaderSkillAvailableBox = nullptr, *leaderSkillUnavailableBox = nullptr;
    Toggles abilityButtons, typeButtons, tribeButtons;
};

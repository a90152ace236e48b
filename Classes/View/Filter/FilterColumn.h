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
    using Toggles = std::map<std::string, ToggleLabelButton*>;  // by their text
    // One box for all, and one for each value. All of them are meant where none is chosen.
    template <class Key>
    struct Choice {
        CheckBox* all = nullptr;
        std::map<Key, CheckBox*> single;

        void show(std::map<Key, bool> flags, Key allKey);
        void read(std::map<Key, bool>& flags, Key allKey) const;
        void setTaps(const Changed& changed);
    };

    Node* createColorPanel(const FilterInfo& filter);
    Node* createRarityPanel(const FilterInfo& filter);
    Node* createCostPanel(const FilterInfo& filter);
    Node* createWeaponEquipPanel(const FilterInfo& filter);
    Node* createLeaderSkillPanel(const FilterInfo& filter);
    Node* createTogglePanel(Toggles& toggles, const std::vector<std::string>& texts,
                            const std::vector<std::string>& chosen);
    engine::EditBox* makeCostBox(const char* placeholder, const std::string& text);
    void editBoxEditingDidEnd(engine::EditBox*) override { changed(); }

    Changed changed;
    Choice<UnitColor> colors;  // without boxes where the list has one colour anyway
    Choice<int> rarities;
    engine::EditBox *minCostBox = nullptr, *maxCostBox = nullptr;
    CheckBox *weaponHasSlotBox = nullptr, *weaponEquippedBox = nullptr;
    CheckBox *leaderSkillAvailableBox = nullptr, *leaderSkillUnavailableBox = nullptr;
    Toggles abilityButtons, typeButtons, tribeButtons;
};

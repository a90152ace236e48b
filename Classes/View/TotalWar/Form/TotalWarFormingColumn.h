#pragma once

#include "Classes/View/Filter/PanelColumn.h"
#include "Classes/models/TotalWar/TotalWarFilterOptions.h"

class TotalWarCommonCheckBox;
class TotalWarCommonToggleButton;

// How a corps is to be formed, in panels: one colour, abilities by their priority, types and tribes.
class TotalWarFormingColumn : public PanelColumn {
public:
    bool init(float width, const TotalWarFilterOptions& options, const Changed& changed);

    void read(TotalWarFilterOptions& options) const;  // without a colour the old one stays
    void reset();                                     // red, and nothing else; tells nobody

private:
    using Toggle = TotalWarCommonToggleButton;
    using Toggles = std::map<std::string, Toggle*>;  // by what they say

    Node* createColorPanel(UnitColor color);
    Node* createAbilityPanel(const std::vector<std::string>& chosen);
    Node* createNamePanel(Toggles& toggles, const std::vector<std::string>& names,
                          const std::vector<std::string>& chosen);
    static Toggle* createToggle(Toggles& toggles, const std::string& text, engine::Sprite* icon,
                                const std::vector<std::string>& chosen);
    void lightOnly(int color);
    void choose(Toggle* ability);

    Changed changed;
    std::vector<TotalWarCommonCheckBox*> colorBoxes;  // their tags are the colours
    Toggles abilityButtons, typeButtons, tribeButtons;
    std::vector<Toggle*> priorityOrder;  // abilities, as they were lit
};

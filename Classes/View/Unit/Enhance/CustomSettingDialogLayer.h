/*
 * Holds the player's lasting wishes for materials as a set of flags, with a dialog to change them.
 * getStored serves those who only need the flags, showDialog opens the toggles.
 */
#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"

#include <array>

// Which materials the player usually wants: set here once, then chosen with one tap.
class UnitEnhanceView::EnhanceDetailView::CustomSettingDialogLayer : public LayoutDialog {
public:
    struct Choice {
        bool half = false, full = false, attack = false, hp = false, heal = false, skill = false,
             rainbow = false;

        // The enhancement view asks this before it selects anything, and explains the setting
        // instead when no flag is on.
        bool isEmpty() const { return !(half || full || attack || hp || heal || skill || rainbow); }
    };
    static Choice getStored();

    static CustomSettingDialogLayer* showDialog(Node* owner);
    bool init() override;

private:
    struct Option;
    static const Option kOptions[7];

    void toggled(std::size_t option);
    void save() const;

    std::array<MaterialUnitPanel10::MaterialToggleButton*, 7> toggles{};  // as the options
};

#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Result/BattleResultWeaponView.h"

// The weapons are settled: the same battle again, with another party, or on to the lists.
class BattleResultWeaponView::RestartDialog : public LayoutDialog {
public:
    // Hears which button was tapped: "RetryNoChange", "RetryChange" or "NextButton". The dialog stays.
    using Chosen = std::function<void(const std::string& button)>;

    // It leaves and comes back with its owner.
    static RestartDialog* show(const Chosen& chosen, Node* owner);
    bool init(const Chosen& chosen);

protected:
    virtual void tapped(const std::string& button) { callback(button); }

    Chosen callback;

private:
    void backPressed() override { sayCannotBack(); }
};

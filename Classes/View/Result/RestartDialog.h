#pragma once

#include "Classes/View/Result/BattleResultWeaponView.h"

// The weapons are settled: the same battle again, with another party, or on to the lists.
class BattleResultWeaponView::RestartDialog : public engine::ColorLayer,
                                              public Drelm::Framework::UI::IUIInputDelegate {
public:
    // Hears which button was tapped: "RetryNoChange", "RetryChange" or "NextButton". The dialog stays.
    using Chosen = std::function<void(const std::string& button)>;

    // It leaves and comes back with its owner.
    static RestartDialog* show(const Chosen& chosen, Node* owner);
    bool init(const Chosen& chosen);
    void close();

    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    static RestartDialog* present(RestartDialog* dialog, Node* owner);

    UILayer* contentLayer = nullptr;
    Chosen callback;
};

#pragma once

#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

// Stand-in: what a screen that isn't built yet shows, its name, a kind word and a way back. Derived classes
// say their view id, after which the section "StandInView" names them, and take what the real screen will
// take.
class StandInView : public Quorvane::ViewBase, public Drelm::Framework::UI::IUIInputDelegate {
public:
    bool init() override;
    void onEnter() override;

private:
    void OnTouchEnded(Touch* touch, Node* node) override;
};

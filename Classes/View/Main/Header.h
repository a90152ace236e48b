#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// The bar above every screen: the player's name, rank, energy and currencies, and the ways to shop and energy. It
// redraws itself when the player's record says what has changed.
class Header : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // That of the newest main scene, null without one.
    static Header* getInstance();

    bool init() override;

    // It slides.
    void setVisible(bool visible) override;
    void setVisible(bool visible, bool animated);
    // What was last asked for, also while it slides.
    bool isVisible() const override { return wantsVisible; }
    // Under the cover its buttons do nothing.
    void setVisibleGrayout(bool visible);

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    bool wantsVisible = true;
};

#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// The bar below every screen: six tabs that lead to the game's places, a line of tips, and a way back.
class Footer : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    enum FooterButtons : int { Home, Quest, Unit, Shop, Gacha, ItemStore, None };

    static Footer* create();
    // That of the newest main scene, null without one.
    static Footer* getInstance();

    bool init() override;

    // It slides.
    void setVisible(bool visible) override;
    void setVisible(bool visible, bool animated);
    // What was last asked for, also while it slides.
    bool isVisible() const override { return wantsVisible; }

    void setActiveButton(FooterButtons button);  // the tab that is lit
    void resetActiveButtonAnimation() { setActiveButton(activeButton); }
    void setButtonEnabled(FooterButtons button, bool enabled);

    void setTips(const char* key);  // of the section "tips", or the text itself
    void setTipsDestination(const char* keyword);
    void setTipsButtonVisible(bool visible);
    void setBackButtonVisible(bool visible);
    // In place of going back; an empty one goes back again. Cleared when the screen leaves.
    void setBackButtonCallback(std::function<void()> callback);

    // Around overlays
    void stash();
    void popStashed();
    void clearStashed();

    void updateBadges();

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
    FooterButtons activeButton = Home;
    std::string tips, tipsDestination;
    std::function<void()> backCallback;
    bool wantsVisible = true;
};

#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

class Badge;
class EventUiModel;
namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UISpriteButton;
}
}  // namespace Drelm::Framework::UI
namespace Quorvane {
class MarqueeLabel;
}

// The bar below every screen: six tabs that lead to the game's places, a line of tips, and a way back.
class Footer : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    enum FooterButtons : int { Home, Quest, Unit, Shop, Gacha, ItemStore, None };

    static Footer* create();
    // That of the newest main scene, null without one.
    static Footer* getInstance();

    Footer();
    ~Footer() override;
    bool init() override;  // false without its layout
    void onEnter() override;
    void onExit() override;

    // It slides.
    void setVisible(bool visible) override;
    void setVisible(bool visible, bool animated);
    // What was last asked for, also while it slides.
    bool isVisible() const override { return wantsVisible; }

    void setActiveButton(FooterButtons button);                           // the tab that is lit
    void resetActiveButtonAnimation() { setActiveButton(activeButton); }  // nobody calls it yet
    // A tab that is off is grey, unless it is lit.
    void setButtonEnabled(FooterButtons button, bool enabled);

    // A key of the section "tips", or the text itself. Where there is something to see, the line or the
    // button beside it leads there, by a screen's keyword.
    void setTips(const char* key);
    void setTipsDestination(const char* keyword) { tipsDestination = keyword; }
    void setTipsButtonVisible(bool visible);
    void onMarqueeTapped(Ref* sender);
    void setBackButtonVisible(bool visible);
    // In place of going back; an empty one goes back again. Cleared when the screen leaves.
    void setBackButtonCallback(std::function<void()> callback) { backCallback = std::move(callback); }

    // Around overlays
    void stash();
    void popStashed();
    void clearStashed() {}

    // The tabs' titles in the dress of an event.
    void setCollaboUI(bool on, EventUiModel* model);
    // What waits behind the tabs. The last two are part of the first.
    void updateBadges();
    void setShopBadges();
    void setGachaBadges();

    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    Drelm::Framework::UI::UILayer* layout = nullptr;

private:
    // A button at the right end of the tips with what moves in and out with it
    struct Side {
        Drelm::Framework::UI::Component::UISpriteButton* button = nullptr;
        Node* group = nullptr;
        Vec2 rest;
    };
    struct Stashed {
        bool visible = false, tipsButton = false, backButton = false;
        std::string tips, tipsDestination;
        FooterButtons activeButton = Home;
        std::function<void()> backCallback;
    };
    bool findSide(Side& side, const char* button, const char* group);
    void setSideVisible(Side& side, bool visible);
    void showGreyTabs();
    bool addBadges();

    Badge *unitBadge = nullptr, *questBadge = nullptr, *linkGachaBadge = nullptr, *itemStoreBadge = nullptr;
    Drelm::Framework::UI::UILayer *shopBadge = nullptr, *gachaBadge = nullptr;
    Node* container = nullptr;  // slides; the footer itself stays
    Quorvane::MarqueeLabel *tipsLabel = nullptr, *shortTipsLabel = nullptr;  // the short one beside a button
    Side tipsSide, backSide;
    FooterButtons activeButton = Home;
    std::string tips, tipsDestination;
    std::function<void()> backCallback;
    Stashed stashed;
    RefPtr<EventUiModel> eventDress;
    bool isDressed = false, wantsVisible = true;
};

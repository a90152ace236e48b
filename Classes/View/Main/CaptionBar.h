#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

class Badge;
class GuidanceModel;
namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UISpriteButton;
}
}  // namespace Drelm::Framework::UI
namespace Quorvane {
class MarqueeLabel;
class MultiColorLabel;
}  // namespace Quorvane

// The strip below the header: where the player is, the way back on the left, and on the right a button of the
// screen's own, or a view of it beside the buttons for help and the next guide mission.
class CaptionBar : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Handler = void (Ref::*)(Ref* sender);

    // That of the newest main scene, null without one. Battles have bars of their own.
    static CaptionBar* getInstance();

    CaptionBar();
    ~CaptionBar() override;
    bool init() override;  // false without its layout

    void setVisible(bool visible) override { setVisible(visible, true, false); }
    // It slides. Raised: to where the header else is.
    void setVisible(bool visible, bool animated, bool raised);
    void setCaptionBarVisible(bool visible, bool raised);
    // What was last asked for, also while it slides.
    bool isVisible() const override { return wantsVisible; }

    // The marquee's width counts only for one.
    void setCaption(const std::string& text, bool marquee, float width);
    void setBackButtonVisible(bool visible);
    void setBackEnable(bool enabled);  // nobody calls it yet
    void setMultiButtonVisible(bool visible);
    void setMultiButtonText(const std::string& text);
    std::string getMultiButtonText() const;
    Drelm::Framework::UI::Component::UISpriteButton* getBackButton() const { return back.button; }
    void setBackButtonTouchPriority(int priority);
    void setMultiButtonTouchPriority(int priority);  // nobody calls it yet

    // A back button may have both, and leads back with neither; the other has one. They are cleared when the
    // screen leaves.
    void setBackButtonCallback(std::function<void()> callback) { backFunction = std::move(callback); }
    void setBackButtonCallback(Ref* target, Handler handler);
    void setMultiButtonCallback(std::function<void()> callback) { multiFunction = std::move(callback); }
    void setMultiButtonCallback(Ref* target, Handler handler);
    void clearCallbacks();

    // ---- On its right ----
    // A view of the screen's own, null for none. It leaves when the buttons beside it change, so set it after
    // them, in the same frame.
    void setCustomView(Node* view);
    Node* getCustomView() const { return customView; }
    void removeCustomView();  // at once
    Badge* getBadge() const { return badge; }
    // The help button, which opens these pages. The router sets it at each change of screens.
    void setHintButton(const Vector<GuidanceModel*>& hints);
    void hideHintButton();
    void setGuideMissionButtonVisible(bool visible);  // if there is a next one

    // Around overlays
    void stash();
    void popStashed();
    void clearStashed() { stashed.customView = nullptr; }

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    // A button with all that moves with it
    struct Side {
        Drelm::Framework::UI::Component::UISpriteButton* button = nullptr;
        Node* group = nullptr;
        Vec2 rest;
        float away = 0;  // from its rest to beside the screen
    };
    // A small layout with a button, in a node that slides in from the right edge
    struct Accessory {
        Node* container = nullptr;
        Drelm::Framework::UI::UILayer* layout = nullptr;
        const char* button = nullptr;
        float width = 0;
    };
    struct Stashed {
        bool visible = false, marquee = false, back = false, multi = false;
        float marqueeWidth = 0;
        std::string caption, multiText;
        std::function<void()> backFunction, multiFunction;
        RefPtr<Node> customView;
        Vector<GuidanceModel*> hints;
    };
    void slide(Side& side, bool visible) const;
    float height(bool raised) const;

    bool addAccessories();
    bool add(Accessory& accessory, const char* file, const char* button, const char* anchorName);
    void setUsable(const Accessory& accessory, bool usable);
    float besideGuide() const { return guideShown ? guide.width + 20 : 0; }
    void placeHint(float left);
    Vec2 customPlace() const;
    void attachCustomView();
    void settleCustomView();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Quorvane::MultiColorLabel *captionWithBack = nullptr, *captionWithoutBack = nullptr,
                              *multiLabel = nullptr;
    Quorvane::MarqueeLabel* marqueeLabel = nullptr;
    Vec2 restWithBack, restWithoutBack;
    std::string captionText;
    Side back, multi;
    std::function<void()> backFunction, multiFunction;
    std::function<void(Node*)> backHandler;
    bool isRaised = false, wantsVisible = true;

    Node* customAnchor = nullptr;
    Vec2 customRest;
    RefPtr<Node> customView;
    bool isCustomViewLeaving = false;  // it slides out
    Badge* badge = nullptr;
    Accessory hint, guide;
    bool guideShown = false;
    Vector<GuidanceModel*> hints;
    Stashed stashed;
};

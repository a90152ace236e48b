#pragma once

#include "Classes/models/Gacha/GachaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// One gacha: what may come, and the ways to draw it. Those stand in its contents view, of which there is one
// for each way to pay.
//
// A draw leads from the contents view's button to the `ConfirmView`, from there into a show, and back to
// where the same can be drawn again.
class GachaView : public Quorvane::ViewBase, public Quorvane::HierarchicalScene::Delegate {
public:
    // ---- Each in a header of its own ----
    class IGachaContentsView;
    class RareGachaView;  // for polygons and tickets
    class TutorialRareGachaView;
    class LinkGachaView;
    class PaidGachaView;  // some of its draws take purchased polygons
    class ConfirmView;    // with its variants
    class TutorialConfirmView;
    class PickupSelectGachaConfirmView;
    class PaidConfirmView;
    class PolygonShortageDialog;
    class HumptyGachaAnimationView;    // the show of draws for polygons and tickets
    class SingleGachaAnimationView;    // those of draws for links: one unit,
    class MultipleGachaAnimationView;  // and several

    // The function runs when the player first comes back to this screen.
    static GachaView* create(GachaModel* gacha, std::function<void()> completion);
    virtual bool init(GachaModel* gacha, std::function<void()> completion);

    std::string getViewId() const override { return "GachaView"; }
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel) override;
    bool overrideBack() override;

    GachaModel* getModel() const { return gacha; }
    IGachaContentsView* getContentsView() const { return contents; }

    // The music that belongs to a gacha. Without any, what plays goes on.
    static void playMusicOf(GachaModel& gacha);
    // In the caption bar of all its screens: what kind of draw it is.
    static std::string captionOf(const GachaModel::Element* element);
    // The player has chosen units, but not for good: who leaves chooses anew.
    bool hasOpenChoice() const;
    void askToLeave();

    // Off while a draw exchanges the screens: its music then goes on into the show.
    static inline bool restBGM = true;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    IGachaContentsView* makeContents();
    void showBars();
    void readButtons();
    void popIn();

    UILayer* base = nullptr;
    RefPtr<UILayer> detail, exchange;  // buttons in the caption bar
    RefPtr<Node> captionButtons;
    IGachaContentsView* contents = nullptr;
    RefPtr<GachaModel> gacha;
    std::function<void()> completion;
};

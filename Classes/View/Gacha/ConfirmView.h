#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/View/Gacha/GachaView.h"

class PaidGachaKeeper;

// The question between a draw's button and the draw. It is a screen of its own without a picture: so the
// player comes back to it after the show, as long as he can draw the same once more.
class GachaView::ConfirmView : public Quorvane::ViewBase,
                               public GachaKeeper::Delegate,
                               public Quorvane::HierarchicalScene::Delegate {
public:
    // A newcomer gets a `TutorialConfirmView`, and who has chosen units a `PickupSelectGachaConfirmView`.
    static ConfirmView* create(GachaView* view, GachaKeeper* keeper, GachaModel::Element* element);
    bool init(GachaView* view, GachaKeeper* keeper, GachaModel::Element* element);

    std::string getViewId() const override { return "ConfirmView"; }
    void onEnter() override;
    void nodeActivated(bool returned) override;

    void successDraw() override;  // AfterDraw.cpp
    void failDraw(int code) override;

protected:
    virtual void ask();  // by what the draw is paid with; takes the earlier question away
    virtual void drawRare();
    virtual void drawTicket();
    void drawLink();
    // What the player has agreed to.
    virtual void sendDraw();
    void draw(GachaModel::Element* wanted);

    // False when there is nothing to ask for: the player has been told why.
    bool canAsk();
    static void goBack();

    RefPtr<GachaView> gachaView;
    RefPtr<GachaKeeper> keeper;
    RefPtr<GachaModel::Element> element;
    std::shared_ptr<void> loading;

private:
    void leadOn();
    void tellShortage();
    void askTwoWays(const std::string& message, const std::string& yes);
    GachaModel::Element* largestLinkDraw() const;

    bool isTellingNews = false;
};

// The first egg: one button, and no way back.
class GachaView::TutorialConfirmView : public ConfirmView {
protected:
    void drawRare() override;
};

// The server has to know whom the player has chosen before it draws.
class GachaView::PickupSelectGachaConfirmView : public ConfirmView {
public:
    void successSetPickupSelectUnits() override;
    void failSetPickupSelectUnits(int code) override;

protected:
    void sendDraw() override;
};

// For purchased polygons alone.
class GachaView::PaidConfirmView : public ConfirmView {
public:
    static PaidConfirmView* create(GachaView* view, PaidGachaKeeper* keeper, GachaModel::Element* element);

protected:
    void ask() override { drawPaidRare(); }

private:
    void drawPaidRare();
};

#pragma once

#include "Classes/View/Gacha/GachaView.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"

#include <initializer_list>

namespace engine {
class Label;
}

// What the screen of a gacha shows of it: its picture, who comes more often, and a button for each way to
// draw. Derived classes choose these, and say where a tap leads.
class GachaView::IGachaContentsView : public engine::Layer {
public:
    void onEnter() override;

    Node* getContents() const { return contentsLayer->GetUIComponent("Contents"); }  // pops in
    // After a draw: costs, what is left of limited ones, and what the player can pay have changed.
    virtual void updateContents() = 0;
    // What the buttons drew when they were last made, from the left.
    const Vector<GachaModel::Element*>& getElementsOfButton() const { return offered; }

    static void initCampaignTextLabel(engine::Label* label, const GachaModel::Element* element);

protected:
    bool open(GachaView* view, const char* layoutFile);
    GachaModel& gacha() const { return *gachaView->getModel(); }

    // Into the layout's node of that name. A part that the button's layout lacks isn't shown.
    UILayer* addDrawButton(const char* place, GachaModel::Element* element, const char* layoutFile);
    void clearDrawButtons(std::initializer_list<const char*> places);
    virtual void drawTapped(GachaModel::Element* element) = 0;

    // Its name and picture; and whether somebody comes more often, for which there is another frame.
    void showTitle(bool hasUnits);
    // In a strip that scrolls; held, each shows all about itself.
    void showUnits(const Vector<UnitModel*>& units);

    UILayer* contentsLayer = nullptr;
    UILayer* lastDrawButton = nullptr;
    GachaView* gachaView = nullptr;  // our parent

private:
    void scrollUnits(bool toEnd);
    static void showCampaign(UILayer* button, const GachaModel::Element* element);
    static void showLimit(UILayer* button, const GachaModel::Element* element);
    static void showPrice(UILayer* button, const GachaModel::Element* element);

    Vector<GachaModel::Element*> offered;
};

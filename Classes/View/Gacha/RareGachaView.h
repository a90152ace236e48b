#pragma once

#include "Classes/View/Gacha/ContentsView.h"

class PurseBar;
class RareGachaKeeper;

// Draws for polygons and tickets.
class GachaView::RareGachaView : public IGachaContentsView {
public:
    // A newcomer's first draw has a `TutorialRareGachaView`.
    static RareGachaView* create(GachaView* view, RareGachaKeeper* keeper);
    bool init(GachaView* view, RareGachaKeeper* keeper);
    ~RareGachaView() override;

    void updateContents() override;

protected:
    void drawTapped(GachaModel::Element* element) override;

private:
    void addBeside(const char* place, GachaModel::Element* element);
    void addInTheMiddle(GachaModel::Element* element);
    void showMarks();
    void updatePurse();

    RefPtr<RareGachaKeeper> keeper;
    PurseBar* purse = nullptr;  // tickets that the player has
};

// There is nothing to tap but the draw.
class GachaView::TutorialRareGachaView : public RareGachaView {
public:
    void onEnter() override;
};

#pragma once

#include "Classes/View/Gacha/HumptyGachaAnimationView.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class UnitModel;

// Somebody who is new steps out of an egg, as large as the window. A tap leads on to all about him. It waits
// behind the flash until that has gone.
class GachaView::HumptyGachaAnimationView::UnitView : public GachaShow {
public:
    static UnitView* create(UnitModel* unit, const Notices& notices) {
        return engine::make<UnitView>(unit, notices);
    }
    bool init(UnitModel* unit, const Notices& notices);  // false without a layout for him

    void startAnimation();
    void skipAnimation();

    std::string getViewId() const override { return "GachaUnitView"; }
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void waitForTap();

    RefPtr<UnitModel> unit;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    ResponsiveUISpriteButton* skipButton = nullptr;
    bool canLeave = false;
};

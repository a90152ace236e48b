#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/View/Gacha/GachaView.h"
#include "platform/engine/base/Make.h"

// Stand-in: the eggs are open from the first, as thumbnails. Brings what the controller has just drawn; a tap
// leads back. With the last of it the notices go on that the draw has suspended.
class GachaView::HumptyGachaAnimationView : public Quorvane::ViewBase,
                                            public Quorvane::HierarchicalScene::Delegate {
public:
    static HumptyGachaAnimationView* create(GachaKeeper* keeper);
    virtual bool init(GachaKeeper* keeper);

    std::string getViewId() const override { return "HumptyGachaAnimationView"; }
    void nodeActivated(bool returned) override;
    bool canBack() override { return false; }
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    bool hasResumed = false;
};

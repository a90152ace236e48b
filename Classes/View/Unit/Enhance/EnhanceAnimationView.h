#pragma once

#include "Classes/View/Unit/BugMaxAnimationView.h"
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

// The unit takes up what was spent on it, over the whole window. A tap goes on to the end, another one
// leaves.
class UnitEnhanceView::EnhanceAnimationView : public Quorvane::ViewBase,
                                              public Quorvane::HierarchicalScene::Delegate {
public:
    // Null when its layouts are missing.
    static EnhanceAnimationView* create(UnitEnhanceKeeper* keeper);
    bool init(UnitEnhanceKeeper* keeper);

    std::string getViewId() const override { return "UnitEnhanceView::EnhanceAnimationView"; }
    void nodeActivated(bool returned) override;
    bool canBack() override { return false; }
    bool onTouchBegan(Touch*, Event*) override { return true; }
    void onTouchEnded(Touch*, Event*) override;

private:
    void showMaterials(const UnitEnhanceKeeper::Units& materials);
    void close();
    void leave();

    Drelm::Framework::UI::UILayer *base = nullptr, *grade = nullptr;
    bool isClosing = false;
};

// The unit has got all of its bugs.
class UnitEnhanceView::BugMaxAnimationView : public ::BugMaxAnimationView {
public:
    static BugMaxAnimationView* create(UnitModel* unit, std::function<void()> whenBack);
    std::string getViewId() const override { return "UnitEnhanceView::BugMaxAnimationView"; }
};

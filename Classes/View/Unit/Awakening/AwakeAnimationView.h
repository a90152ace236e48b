#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// A unit takes its new form. A tap then leads to it, and to what else the awakening has brought; who has had
// such a unit before needn't wait for the end.
class UnitAwakeningView::AwakeAnimationView : public Quorvane::ViewBase,
                                              public Quorvane::HierarchicalScene::Delegate {
public:
    // For an EX form: ExAwakeAnimationView.
    static AwakeAnimationView* create(UnitAwakeningKeeper* keeper);
    bool init(UnitAwakeningKeeper* keeper);

    std::string getViewId() const override { return "UnitAwakeningView::AwakeAnimationView"; }
    void nodeActivated(bool returned) override;
    bool canBack() override { return false; }
    bool onTouchBegan(Touch*, Event*) override { return true; }
    void onTouchEnded(Touch*, Event*) override;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    virtual const char* getBeforeCcbi() const { return "Anime/CCBELM_1201_Evolution.ccbi"; }
    virtual UILayer* createAfter(UnitModel* awaked) const;
    virtual void leave();

    RefPtr<UnitAwakeningKeeper> keeper;

private:
    void showMaterials(const UnitModel::Awakeness& way);
    void reveal();

    RefPtr<UnitModel> awaked;
    UILayer* layout = nullptr;  // the old form, then the new one
    bool isOver = false;
};

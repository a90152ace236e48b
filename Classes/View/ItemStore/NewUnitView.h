#pragma once

#include "Classes/View/ItemStore/ItemStoreView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

// Somebody who is new to the player arrives, as large as the window. A tap leads on to all about him; the
// function runs when the player is back from there.
class ItemStoreView::UnitView : public Quorvane::ViewBase, public Quorvane::HierarchicalScene::Delegate {
public:
    static UnitView* create(UnitModel* unit, std::function<void()> completion) {
        return engine::make<UnitView>(unit, std::move(completion));
    }
    bool init(UnitModel* unit, std::function<void()> completion);  // false without a layout for him

    std::string getViewId() const override { return "ItemStoreUnitView"; }
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    bool canBack() override { return false; }
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    RefPtr<UnitModel> unit;
    std::function<void()> completion;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    bool canLeave = false;
};

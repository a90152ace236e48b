#pragma once

#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/widget/TableView.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}
class BugmaxEffectModel;
class ResponsiveTableView;

// Which effects the player's units with all their bugs have brought.
class BugMaxEffectNoticeDialogLayer : public Quorvane::DialogLayerBase,
                                      public Drelm::Framework::UI::IUIInputDelegate,
                                      public engine::TableViewDataSource,
                                      public engine::TableViewDelegate {
public:
    class BugMaxEffectNoticeAnimationView;

    // One of the two functions runs: the player wants to see the list of effects, or doesn't. Whoever waits
    // for that is its owner.
    static BugMaxEffectNoticeDialogLayer* showDialog(const Vector<BugmaxEffectModel*>& effects,
                                                     std::function<void()> detail,
                                                     std::function<void()> closed, Node* owner = nullptr);
    BugMaxEffectNoticeDialogLayer();
    ~BugMaxEffectNoticeDialogLayer() override;
    bool init(const Vector<BugmaxEffectModel*>& effects);

    void OnTouchEnded(Touch* touch, Node* node) override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;

    Size cellSizeForTable(engine::TableView* table) override { return Size(500, 183); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}

private:
    bool init(Ref* receiver, Selector member) override { return DialogLayerBase::init(receiver, member); }
    void leave(const std::function<void()>& then);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Vector<BugmaxEffectModel*> effects;
    std::function<void()> detail, closed;
};

// The announcement before it, a screen of its own that a tap ends.
class BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView
    : public Quorvane::ViewBase,
      public Quorvane::HierarchicalScene::Delegate {
public:
    // The function runs when it has left.
    static BugMaxEffectNoticeAnimationView* create(std::function<void()> finished);
    bool init() override;

    std::string getViewId() const override {
        return "BugMaxEffectNoticeDialogLayer::BugMaxEffectNoticeAnimationView";
    }
    bool canBack() override { return false; }
    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override { return isOpen; }
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void leave();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::function<void()> finished;
    bool isOpen = false;
};

#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/widget/TableView.h"

#include <string>
#include <vector>

class DialogLayer;
class ItemModel;
class ResponsiveTableView;
namespace Quorvane {
class ScrollBar;
}

// The kinds of quests that keys open. While some may be opened for nothing, a notice stands above them.
class LockAreaCategoryView : public Quorvane::ViewBase,
                             public LockedContents,
                             public AreaListKeeper::Delegate,
                             protected engine::TableViewDataSource,
                             protected engine::TableViewDelegate {
public:
    class LockKeys;
    class LockKeysDialogLayer;

    static LockAreaCategoryView* create(AreaListKeeper* keeper);
    virtual bool init(AreaListKeeper* keeper);

    std::string getViewId() const override { return "LockAreaCategoryView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override {
        return UnlockContentsModel::Function::Lock;
    }
    void onEnter() override;
    void onExit() override;
    void successSelect() override;
    void failSelect(int code) override;

    // The bars of all screens of locked quests, with the player's keys.
    static void showLockBars();

protected:
    virtual bool hasNotice() const;

    std::vector<LockAreaModel::Category> categories;
    ResponsiveTableView* tableView = nullptr;

private:
    Size cellSizeForTable(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    static Vec2 scrollOffset;  // where the list was left, also by an earlier screen

    RefPtr<AreaListKeeper> keeper;
    Quorvane::ScrollBar* scrollBar = nullptr;
    bool noticeShown = false;  // counted once a load: it goes with the last free one
};

// In the caption bar: a button that shows the player's keys.
class LockAreaCategoryView::LockKeys : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static LockKeys* create();
    bool init() override;
    void OnTouchEnded(Touch* touch, Node* node) override;
};

// The player's keys; a tap on one tells what it is.
class LockAreaCategoryView::LockKeysDialogLayer {
public:
    class ThumbnailTableViewDelegate;

    static DialogLayer* showDialog(const Vector<ItemModel*>& keys);
};

// While the lesson about locked quests runs: its category comes first and can be chosen.
class TutorialLockAreaCategoryView : public LockAreaCategoryView {
public:
    bool init(AreaListKeeper* keeper) override;
    void onEnter() override;

protected:
    bool hasNotice() const override { return false; }

private:
    void showTutorial();
};

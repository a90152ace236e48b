#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/widget/TableView.h"

#include <functional>

class ResponsiveTableView;

// The gachas that are open now, one under the other. It asks for them once; what a draw changes about them
// shows when the player is back.
class GachaListView : public Quorvane::ViewBase,
                      public GachaKeeper::Delegate,
                      public Quorvane::HierarchicalScene::Delegate,
                      engine::TableViewDataSource,
                      engine::TableViewDelegate {
public:
    // The function runs when the player first comes back to this screen. While the lessons run, a
    // `TutorialGachaListView`.
    static GachaListView* create(std::function<void()> completion);
    virtual bool init(std::function<void()> completion);

    std::string getViewId() const override { return "GachaListView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    virtual Vector<GachaModel*> getModels() const;  // those shown
    void successInquire() override;
    void failInquire(int code) override;

protected:
    void inquire();
    virtual void showEmpty();
    virtual void tellFailure(int code);
    virtual void rowsEntered() {}

    ResponsiveTableView* table = nullptr;  // none before the list has come, nor for an empty one

private:
    void makeTable();
    void enterRows();
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<GachaKeeper> keeper;
    std::function<void()> completion;
    std::shared_ptr<void> loading;
};

// A newcomer's: there is one egg, and one thing to tap. He can't leave, so a list that doesn't come is asked
// for again.
class TutorialGachaListView : public GachaListView {
public:
    void nodeActivated(bool returned) override;
    Vector<GachaModel*> getModels() const override;

protected:
    void showEmpty() override;
    void tellFailure(int code) override;
    void rowsEntered() override;
};

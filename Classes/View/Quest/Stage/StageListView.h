#pragma once

#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Widget/List/RevolverScrollView.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>

class ItemModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// The stages of the chosen quest, on a wheel; whom one meets on the one in the middle stands above them. A
// tap on a stage that may be played leads on towards its battle.
//
// The files: StageListView.cpp the screen, StageSelection.cpp what a tap asks and where it leads,
// StageCells.cpp the rows.
//
// Stand-in: score attacks have no list of their own, the button bar is missing, and so are the forms for
// tutorials and suggestions.
class StageListView : public Quorvane::ViewBase,
                      public LockedContents,
                      public StageListKeeper::Delegate,
                      engine::TableViewDataSource,
                      public Drelm::Framework::UI::IUIInputDelegate,
                      public Quorvane::HierarchicalScene::Delegate,
                      public RevolverScrollView::RevolverScrollViewDalegate {
public:
    static StageListView* create(StageListKeeper* keeper) { return engine::make<StageListView>(keeper); }
    bool init(StageListKeeper* keeper);

    std::string getViewId() const override;
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void onCenterCellChanged(int index) override;

    void showOnInit() override;
    void successSelect() override;
    void failSelect(int code) override;

    // The feature that opens the stage's difficulty.
    static UnlockContentsModel::Function toFunction(const StageModel* stage);

private:
    void beginInitKeeper();
    void resetContents();
    void showDetail(StageModel* stage);
    void showPlace(StageModel* stage);

    Size cellSizeForTable(engine::TableView* table) override { return Size(580, 150); }
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    // ---- StageSelection.cpp ----
    // Each says why the stage can't be played, with a dialog, and then answers true.
    static bool isDifficultyLocked(StageModel* stage);
    static bool isClosed(StageModel* stage);
    static bool isNotReached(StageModel* stage);
    static bool isKeyMissing(StageModel* stage);
    static bool isUsedUp(StageModel* stage);
    void select(StageModel* stage);
    void recoverEnergy();

    // ---- StageCells.cpp ----
    void fillStage(Drelm::Framework::UI::UILayer* row, StageModel* stage, long index);

    RefPtr<StageListKeeper> keeper;
    Drelm::Framework::UI::UILayer* layoutLayer = nullptr;
    RevolverScrollView* stageTable = nullptr;
    Vector<StageModel*> rows;
    RefPtr<StageModel> selectedStage;  // handed to the controller last
    std::string shownUnitName;
    bool ready = false;
    std::shared_ptr<void> loading;
};

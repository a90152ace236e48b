#pragma once

#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Widget/List/RevolverScrollView.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>
#include <vector>

class Badge;
struct StageSigns;

// The stages of the chosen quest, on a wheel; whom one meets on the one in the middle stands above them. A
// tap on a stage that may be played leads on towards its battle. Those whose battles are scored have a list
// of their own, a plain one.
//
// The files: StageListView.cpp the screen, StageSelection.cpp what a tap asks and where it leads,
// StageCells.cpp the rows, StageButtons.cpp the buttons beside them, StageLessons.cpp the forms for lessons.
class StageListView : public Quorvane::ViewBase,
                      public LockedContents,
                      public StageListKeeper::Delegate,
                      public engine::TableViewDataSource,
                      public Drelm::Framework::UI::IUIInputDelegate,
                      public Quorvane::HierarchicalScene::Delegate,
                      public RevolverScrollView::RevolverScrollViewDalegate {
public:
    class BonusCell;
    class ScoreAttackBonusBalloon;

    StageListView();
    ~StageListView() override;
    static StageListView* create(StageListKeeper* keeper);
    virtual bool init(StageListKeeper* keeper);

    std::string getViewId() const override;
    UnlockContentsModel::Function getUnlockCriteria() const override;
    virtual QuestType getQuestType() const;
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

protected:
    virtual void sortStages();
    virtual void resetContents();
    virtual void actionTransit();
    long rowOfStage(int stageId) const;  // -1: it isn't listed

    // ---- StageLessons.cpp ----
    virtual void beginLesson() {}  // the rows are there, and the screen is on the stage
    void guideTo(long index);      // the only row that can be tapped then

    // ---- StageSelection.cpp ----
    // With a stage that nothing on this screen keeps closed.
    virtual void go(StageModel* stage);

    // ---- StageCells.cpp ----
    virtual engine::TableViewCell* tableCellAtIndexForNormalCell(engine::TableView* table, long index);
    virtual engine::TableViewCell* tableCellAtIndexForBonusCell(engine::TableView* table, long index);

    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<StageListKeeper> keeper;
    Drelm::Framework::UI::UILayer* layoutLayer = nullptr;
    RevolverScrollView* stageTable = nullptr;
    Vector<StageModel*> rows;  // the first may be a `BonusCell`
    StageType shownStageType = StageType::Normal;
    RefPtr<Drelm::Framework::UI::UILayer> scoreAttackHeader;  // where a quest has both kinds of stages
    bool ready = false;
    std::shared_ptr<void> loading;

private:
    void beginInitKeeper();
    void readSigns();
    void refreshRows();
    float addBonusRow();
    void focusOnPlayer();
    void showInfoButton();
    void showDetail(StageModel* stage);

    // ---- StageSelection.cpp ----
    // Each says why the stage can't be played, with a dialog, and then answers true.
    static bool isDifficultyLocked(StageModel* stage);
    static bool isClosed(StageModel* stage);
    static bool isNotReached(StageModel* stage);
    static bool isKeyMissing(StageModel* stage);
    static bool isUsedUp(StageModel* stage);
    void recoverEnergy();
    void attachDedicatedHelper(BattleInformationModel* battle);

    // ---- StageCells.cpp ----
    // A lock bursts, and touches wait for it.
    bool isOpening() const { return !opening.expired(); }
    void openDifficulty(Drelm::Framework::UI::UILayer* row, UnlockContentsModel::Function feature);

    // ---- StageButtons.cpp ----
    void initButtons();
    void showMissionCount();
    void openMissions();
    void openStore();
    void openDefragEvent();

    Size cellSizeForTable(engine::TableView* table) override { return Size(580, 150); }
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    std::vector<StageSigns> signs;  // by row
    Badge* missionBadge = nullptr;  // these two: where the quest has missions
    Drelm::Framework::UI::UILayer* missionLayer = nullptr;
    RefPtr<StageModel> selectedStage;  // handed to the controller last
    std::string shownUnitName;
    long chosenRow = -1;         // in the middle of the wheel
    long pendingUnlockRow = -1;  // whose difficulty has just opened
    std::weak_ptr<void> opening;
};

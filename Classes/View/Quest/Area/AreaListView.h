#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Quest/Area/QuestSigns.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <map>
#include <string>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

// The quests of one kind, and the way from them to their stages. What all such lists share is here; those of
// events, schedules and locks have classes of their own, and `create` chooses.
class AreaListView : public Quorvane::ViewBase,
                     public LockedContents,
                     public AreaListKeeper::Delegate,
                     protected engine::TableViewDataSource,
                     protected engine::TableViewDelegate,
                     public Drelm::Framework::UI::IUIInputDelegate,
                     public Quorvane::HierarchicalScene::Delegate {
public:
    using AreaListType = AreaListKeeper::AreaListType;

    static AreaListView* create(AreaListKeeper* keeper);
    virtual bool init(AreaListKeeper* keeper);

    std::string getViewId() const override { return "AreaListView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void showOnInit() override;
    void successSelect() override;
    void failSelect(int code) override;

    // The next screen, once the controller has let the player into a quest
    static void openStages(AreaListKeeper* keeper);
    // "Left: 3 d", in the largest unit
    static std::string getRemainingTimeString(Quorvane::TimeSpan span);
    // With the day of the week
    static std::string getPeriodText(const Quorvane::DateTime& date);
    static std::string toStringAreaListType(AreaListType type);

protected:
    // The first and the last thing that a list does when it is made
    bool begin(AreaListKeeper* keeper, const std::string& layout);
    void beginInitKeeper();
    void addTable(Size size);  // at "scrollViewAnchor"
    virtual void sortAreaList();
    virtual void actionTransit();
    // Where the list was left, by its kind; also by an earlier screen.
    void saveScrollOffset();
    void loadScrollOffset();
    void resetScrollOffset();
    // False, and a dialog says when it opens, for a quest that is there for some hours only.
    static bool isOpenNow(AreaModel* area);
    static void tell(const std::string& message);

    Size cellSizeForTable(engine::TableView* table) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<AreaListKeeper> keeper;
    QuestSignsList signs;
    Drelm::Framework::UI::UILayer* anchorLayer = nullptr;
    ResponsiveTableView* tableView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    bool ready = false;
    int unitFilterId = -1;

private:
    float topOffset() const;

    static std::map<std::string, Vec2> scrollOffsets;
};

// While the first lesson runs: one quest can be chosen.
class TutorialAreaListView : public AreaListView {
public:
    static TutorialAreaListView* create(AreaListKeeper* keeper) {
        return engine::make<TutorialAreaListView>(keeper);
    }

protected:
    void actionTransit() override;
};

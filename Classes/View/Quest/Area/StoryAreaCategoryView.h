#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Quest/Area/QuestSigns.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/widget/TableView.h"

#include <map>

class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}
namespace Quorvane {
class ScrollBar;
}

// Two tabs over one list: the normal quests, and the story's chapters from the newest to the first.
//
// The files: StoryAreaCategoryView.cpp the screen, StoryAreaCells.cpp its rows.
class StoryAreaCategoryView : public Quorvane::ViewBase,
                              public LockedContents,
                              public AreaListKeeper::Delegate,
                              engine::TableViewDataSource,
                              engine::TableViewDelegate,
                              public Drelm::Framework::UI::IUIInputDelegate {
public:
    static StoryAreaCategoryView* create(AreaListKeeper* keeper, bool storyFirst);
    bool init(AreaListKeeper* keeper, bool storyFirst);

    std::string getViewId() const override { return "StoryAreaCategoryView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override {
        return UnlockContentsModel::Function::Story;
    }
    void onEnter() override;
    void onExit() override;

    void showOnInit() override;
    void successSelect() override;
    void failSelect(int code) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    virtual void actionTransit();

    ResponsiveTableView* table = nullptr;
    RefPtr<AreaListKeeper> keeper;
    QuestSignsList signs;

private:
    using StoryChapter = AreaModel::StoryChapter;

    void readChapters();
    void showTab(int tab);
    void setStoryUI();
    void setNormalUI();
    void showBars();
    float topOffset() const;
    float offsetOfStory() const;

    Size cellSizeForTable(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void touchedStory(StoryChapter* chapter);
    void touchedNormal(AreaModel* area);

    // ---- StoryAreaCells.cpp ----
    engine::TableViewCell* tableCellStory(engine::TableView* table, long index);
    engine::TableViewCell* tableCellNormal(engine::TableView* table, long index);
    void showLocked(Drelm::Framework::UI::UILayer* banner, AreaModel* first) const;
    void playUnlock(Drelm::Framework::UI::UILayer* banner, long index);
    QuestStatus markOf(StoryChapter* chapter);
    static bool isComingSoon(StoryChapter* chapter);
    // The one that must be cleared before this quest opens; "" when there is none.
    std::string nameOfChapterBefore(AreaModel* first) const;

    static Vec2 scrollOffsetNormal;  // where the normal tab was left, also by an earlier screen

    Quorvane::ScrollBar* scrollBar = nullptr;
    Vector<StoryChapter*> chapters;
    // Of the chapters seen since the screen came up, so that scrolling asks nothing.
    std::map<int, QuestStatus> marks;
    Drelm::Framework::UI::UILayer* tabLayer = nullptr;
    int activeTab = 0;  // 1: the story
    bool ready = false;
};

// While the first lesson runs: one quest can be chosen.
class TutorialStoryAreaCategoryView : public StoryAreaCategoryView {
protected:
    void actionTransit() override;
};

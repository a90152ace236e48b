#pragma once

#include "Classes/View/Mission/MissionView.h"
#include "Classes/models/Mission/MissionLevels.h"

namespace engine {
class ProgressTimer;
}

// The missions that guide a newcomer, level by level. When all of a level are done its exam opens, and with
// that the next level.
class GuideMissionView : public MissionView {
public:
    // While the first mission is to be done, the form that leads to it.
    static GuideMissionView* create();
    virtual bool init();
    std::string getViewId() const override { return "GuideMissionView"; }
    void onEnter() override;
    void onExit() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successInquireMissions() override;
    void successReceive() override;
    void successCollectivelyReceive() override {}
    void failCollectivelyReceive(int code) override {}

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void choose(MissionModel* mission);  // as the one that is tapped, and taken up

    MissionLevels levels;
    Vector<MissionModel*> rows;  // the selected level's ordinary ones, received ones last
    int selectedLevel = 1;
    ResponsiveTableView* list = nullptr;

private:
    enum class AfterReload { Nothing, FillGauge, UnlockLevel };

    void makeList();
    void makeGauge();
    void makeTabs();
    void readLevels();

    void selectLevelTab(int level);
    void updateView();
    void showChallenged();
    void showExam();
    void showRewardGot(const char* timeline);
    void fillRow(UILayer* row, MissionModel* mission) const;
    std::string progressText() const;
    void tellLock(int level);
    void reload(AfterReload next);

    void receivedOrdinary();
    void receivedExam();
    void afterOrdinary();
    void gaugeChange(int received);
    void levelUnlockAnimation(int level);
    void lastUnlockAnimation();

    UILayer *layout = nullptr, *tabs = nullptr, *exam = nullptr;
    Quorvane::ScrollBar* bar = nullptr;
    engine::ProgressTimer* gauge = nullptr;
    int challengeLevel = 1;
    AfterReload afterReload = AfterReload::Nothing;
};

// Leads to the first mission and into it.
class TutorialGuideMissionView : public GuideMissionView {
public:
    class TutorialGuideMissionDetailDialog;

    static TutorialGuideMissionView* create() { return engine::make<TutorialGuideMissionView>(); }
    std::string getViewId() const override { return "TutorialGuideMissionView"; }
    void successInquireMissions() override;

protected:
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    bool isLeading = false;
};

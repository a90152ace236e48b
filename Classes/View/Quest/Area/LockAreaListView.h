#pragma once

#include "Classes/View/Quest/Area/AreaListView.h"

// The quests of one kind that keys open. While some may be opened for nothing, a notice stands above them.
class LockAreaListView : public AreaListView {
public:
    static LockAreaListView* create(AreaListKeeper* keeper, int unitFilterId);

    std::string getViewId() const override { return "LockAreaListView"; }
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void showOnInit() override;

protected:
    virtual bool hasFreeUnlockable() const;
    long rowOf(int areaId) const;  // -1: not listed

    long numberOfCellsInTableView(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    AreaModel* areaAt(long row) const;  // null for the notice
    void countNotice();

    long noticeRows = 0;  // counted once a load
};

// While the lesson about locked quests runs: its quest comes first and can be chosen.
class TutorialLockAreaListView : public LockAreaListView {
public:
    void nodeActivated(bool returned) override;

protected:
    void sortAreaList() override;
    bool hasFreeUnlockable() const override { return false; }
};

// The quest of that lesson; 0 when there is none.
int lockLessonQuest();

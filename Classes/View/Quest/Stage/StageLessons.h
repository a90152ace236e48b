#pragma once

#include "Classes/View/Quest/Stage/EventStageListView.h"

// The stage list while a lesson runs: it points at one stage, and only that one can be tapped.

// The very first quests.
class TutorialStageListView : public StageListView {
public:
    static TutorialStageListView* create(StageListKeeper* keeper) {
        return engine::make<TutorialStageListView>(keeper);
    }
    void successSelect() override;

protected:
    void beginLesson() override;
};

class TutorialWeaponEventStageListView : public EventStageListView {
public:
    static TutorialWeaponEventStageListView* create(StageListKeeper* keeper) {
        return engine::make<TutorialWeaponEventStageListView>(keeper);
    }

protected:
    void beginLesson() override { guideTo(0); }
};

// About quests that a key opens. First it says what they are.
class TutorialLockQuestEventStageListView : public EventStageListView {
public:
    static TutorialLockQuestEventStageListView* create(StageListKeeper* keeper) {
        return engine::make<TutorialLockQuestEventStageListView>(keeper);
    }

protected:
    void sortStages() override;
    void beginLesson() override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
};

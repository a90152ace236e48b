#pragma once

#include "Classes/models/Quest/Area/AreaModel.h"

// A quest that is there for a time: every kind but the lesson and the normal ones.
class EventAreaModel : public AreaModel {
public:
    static EventAreaModel* create();
    // Any kind but the plain one; null when the quest is none.
    static EventAreaModel* create(int areaId);

    static engine::Vector<EventAreaModel*> getAreas();
    static engine::Vector<EventAreaModel*> getAvailableAreas();
    static engine::Vector<EventAreaModel*> getPreviewAreas();
    static engine::Vector<EventAreaModel*> getRecentAreas();  // those that begin later; nobody calls it yet
    static engine::Vector<EventAreaModel*> getAvailableRaidEncounterAreas();
    static engine::Vector<EventAreaModel*> getAvailableTowerAreas();
    static EventAreaModel* getAvailableTowerArea();  // the first; null when there is none

    bool isVisible() override;
    bool shouldShowCountdown() override;
    bool shouldShowOnSchedule() override;
    bool canReserve() override;
    // When it opens next: within so many days. Weekly quests and those in time slots take a number of dates.
    virtual std::vector<Quorvane::DateTime> getRecentStartDates(int days);

    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }
    SortOrder getStageSortOrder() const { return stageSortOrder; }
    void setStageSortOrder(SortOrder value) { stageSortOrder = value; }
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }
    QuestDisplayGroup getDisplayGroup() const { return displayGroup; }
    void setDisplayGroup(QuestDisplayGroup value) { displayGroup = value; }
    QuestSeparateType getSeparateType() const { return separateType; }
    void setSeparateType(QuestSeparateType value) { separateType = value; }
    int getStoreId() const { return storeId; }  // -1: none
    void setStoreId(int value) { storeId = value; }

protected:
    EventAreaModel();

private:
    std::string imageFilename;
    SortOrder stageSortOrder = SortOrder::Descending;
    int priority = 0;
    QuestDisplayGroup displayGroup = QuestDisplayGroup::None;
    QuestSeparateType separateType = QuestSeparateType::Other;
    int storeId = -1;
};

// An event quest of the lesson: to the player a normal one.
class EventTutorialAreaModel : public EventAreaModel {
public:
    static EventTutorialAreaModel* create();

    QuestType getType() const override { return QuestType::Normal; }
};

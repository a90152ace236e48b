#pragma once

#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"

#include <functional>
#include <set>
#include <vector>

struct ListRow;

// The quests that are there for a time, with a picture each: of events, of the day, for growth, for weapons.
// Those of events and of the day stand in sections, with a tab for each. A second mode shows only what the
// player wants to be reminded of.
//
// The files: EventAreaListView.cpp the screen, EventAreaSections.cpp sections and tabs, EventAreaRows.cpp the
// quests, EventReminders.cpp the reminders.
class EventAreaListView : public AreaListView {
public:
    class Separator;

    // The unit, if any, narrows the list to where it is found.
    static EventAreaListView* create(AreaListKeeper* keeper, int unitFilterId);
    virtual bool init(AreaListKeeper* keeper, int unitFilterId);

    std::string getViewId() const override;
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void showOnInit() override;

protected:
    // In the caption bar: to what will come, or back to what is there
    void showButtons(bool isSchedule);
    void showDetail(Node* button);  // of the row that its tag names
    void updateCurrent();
    void refreshRows();
    bool isSchedule() const;  // of what will come

    long numberOfCellsInTableView(engine::TableView* table) override;
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    // ---- EventAreaRows.cpp ----
    virtual engine::TableViewCell* createAreaCell(engine::TableView* table, long index);

    // ---- EventReminders.cpp: in "notset", "next" and "repeat" ----
    void showReminder(Drelm::Framework::UI::UILayer* buttons, EventAreaModel* area);

    EventAreaModel* rowAt(long index) const { return rows[static_cast<std::size_t>(index)]; }
    std::string unitName() const;

    Vector<EventAreaModel*> rows;
    Vector<PushNotificationQuestScheduleModel*> questSchedules;
    RefPtr<Drelm::Framework::UI::UILayer> captionButtonView;

private:
    void listAreas();
    void sortAreaReserviList();
    bool isListed(EventAreaModel* area) const;
    void showMode(int mode);
    void choose(EventAreaModel* area);

    // ---- EventAreaSections.cpp ----
    void initSeparator();
    void showTabs(const std::vector<int>& sections);
    void showCurrentTab();
    void jumpTo(std::size_t section);
    engine::TableViewCell* createSeparatorCell(engine::TableView* table, long index);

    // ---- EventReminders.cpp ----
    void touchedReminder(Node* button);
    void setQuestPushSchedule(int questId, QuestPushStatus status);

    Drelm::Framework::UI::UILayer* tabLayer = nullptr;
    int reservationMode = 0;  // 1: only what the player wants to be reminded of
    RefPtr<UnitModel> unit;
    std::vector<Vec2> sectionOffsets;
    Size viewSize;  // with the tabs above it
};

// The heading of a section, among the quests.
class EventAreaListView::Separator : public EventAreaModel {
public:
    enum class Type { Collabo, Event, Daily, Enhance, Other };

    static Separator* create(Type type);

    Type separatorType = Type::Collabo;
};

// While the lesson about weapons runs: its quest can be chosen.
class TutorialEventAreaListView : public EventAreaListView {
public:
    static TutorialEventAreaListView* create(AreaListKeeper* keeper, int unitFilterId);

    void nodeActivated(bool returned) override;

protected:
    void sortAreaList() override;
};

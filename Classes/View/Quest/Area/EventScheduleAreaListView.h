/*
 * Declares the list of quests to come as a variant of EventAreaListView, overriding its caption,
 * order and quest rows while headings, tabs and reminders stay those of the base.
 */
#pragma once

#include "Classes/View/Quest/Area/EventAreaListView.h"

// What will come: to look at, and to be reminded of.
class EventScheduleAreaListView : public EventAreaListView {
public:
    static EventScheduleAreaListView* create(AreaListKeeper* keeper, int unitFilterId);

    std::string getViewId() const override { return "EventScheduleAreaListView"; }
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    void sortAreaList() override;
    engine::TableViewCell* createAreaCell(engine::TableView* table, long index) override;
    // Left empty so that a tap on a row opens nothing; the buttons on it are handled in
    // OnTouchEnded.
    void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}
};

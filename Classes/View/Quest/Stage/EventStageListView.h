#pragma once

#include "Classes/View/Quest/Stage/StageListView.h"

// The stages of an event.
//
// Stand-in: they look like any others, without the event above them.
class EventStageListView : public StageListView {
public:
    // The event, above its stages.
    class EventStageHeader : public engine::Layer {
    public:
        static EventStageHeader* create() { return engine::make<EventStageHeader>(); }
    };

    static EventStageListView* create(StageListKeeper* keeper) {
        return engine::make<EventStageListView>(keeper);
    }
    std::string getViewId() const override { return "EventStageListView"; }
};

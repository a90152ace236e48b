#pragma once

#include "Classes/View/Quest/Stage/StageListView.h"

// Stand-in: shows only its name. The stages of an event.
class EventStageListView : public StageListView {
public:
    // The event, above its stages.
    class EventStageHeader : public engine::Layer {
    public:
        static EventStageHeader* create() { return engine::make<EventStageHeader>(); }
    };

    static EventStageListView* create(StageListKeeper* keeper) { return engine::make<EventStageListView>(); }
    std::string getViewId() const override { return "EventStageListView"; }
};

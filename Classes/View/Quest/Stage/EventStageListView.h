#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// The stages of an event.
class EventStageListView {
public:
    // The event, above its stages.
    class EventStageHeader : public engine::Layer {
    public:
        static EventStageHeader* create() { return engine::make<EventStageHeader>(); }
    };
};

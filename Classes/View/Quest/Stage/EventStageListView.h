#pragma once

#include "Classes/View/Quest/Stage/StageListView.h"
#include "platform/engine/node/Layer.h"

// The stages of an event, or of a tower with its page of rewards.
class EventStageListView : public StageListView {
public:
    // An empty place in a layout, for the screen that shows it to fill.
    class EventStageHeader : public engine::Layer {
    public:
        static EventStageHeader* create() { return engine::make<EventStageHeader>(); }
    };

    static EventStageListView* create(StageListKeeper* keeper);

    std::string getViewId() const override;
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;
};

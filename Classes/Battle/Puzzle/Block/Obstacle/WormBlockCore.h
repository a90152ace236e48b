#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/CountDownBlockCore.h"

// Counts down as a time bomb does, also in the ice, and turns other panels into worms: that is the board's
// doing, which only tells this one to wriggle.
class WormBlockCore : public CountDownBlockCore {
public:
    using CountDownBlockCore::CountDownBlockCore;
    void onInvokeWorm() override;
    void endTimelineCallback(const std::string& name) override;

protected:
    UILayer* readPanelLayer() const override;
    engine::Sprite* createPicture() const override;
    const char* firstTimeline() const override { return "apper"; }
    const char* stoppedTimeline() const override { return "Disable"; }
    void updateTimeline() override;
};

#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/CountDownBlockCore.h"

// A bomb that takes a part of the party's health.
class TimeBombBlockCore : public CountDownBlockCore {
public:
    using CountDownBlockCore::CountDownBlockCore;
    void setBlockFrozen(bool on) override;

protected:
    UILayer* readPanelLayer() const override;
    engine::Sprite* createPicture() const override;
    const char* firstTimeline() const override { return "CountStop"; }
    const char* stoppedTimeline() const override { return "CountStop"; }
    bool isStoppedByIce() const override { return true; }
    void showClearing() override;
};

// Its damage doesn't depend on the party's health: the damage controller's business.
class FixTimeBombBlockCore : public TimeBombBlockCore {
public:
    using TimeBombBlockCore::TimeBombBlockCore;
};

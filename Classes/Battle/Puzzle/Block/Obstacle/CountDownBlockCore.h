#pragma once

#include "Classes/Battle/Puzzle/Block/Obstacle/ObstacleBlockCore.h"

#include <string>

namespace engine {
class Label;
}

// Panels that count down, a step a turn, and that the board sets off at 0. One that bursts before is
// defused. They begin to count once they lie on the visible board.
class CountDownBlockCore : public ObstacleBlockCore {
public:
    using ObstacleBlockCore::ObstacleBlockCore;
    bool init() override;
    void update(float seconds) override;
    void burst() override;
    bool isGimmick() override { return true; }
    bool canGimmickAction(int kind) override;
    void startGimmickAction(int kind) override;
    engine::Sprite* createBlockSprite() override;
    void initBlockSprite() override {}
    void addCrackSprite() override { crackSprite = addGlow(); }

    virtual void endTimelineCallback(const std::string& name);

protected:
    virtual UILayer* readPanelLayer() const = 0;
    virtual engine::Sprite* createPicture() const = 0;
    virtual const char* firstTimeline() const = 0;
    virtual const char* stoppedTimeline() const = 0;
    virtual bool isStoppedByIce() const { return false; }
    virtual void showClearing() {}
    virtual void updateTimeline();  // the look for the turns that are left

    int turnsLeft() const { return static_cast<int>(block->data.getCountDown()); }

    RefPtr<UILayer> panelLayer;  // null when its file is missing
    bool counting = false;       // a look is shown that reports each lap

private:
    bool isHalted() const;
    void writeCount();

    engine::Label* countLabel = nullptr;
    engine::Sprite* crackSprite = nullptr;  // a child
    bool countStopped = true;               // shows the stopped look
};

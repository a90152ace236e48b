#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// The debug menu's page of modes: how the battle runs, what it shows and which files tune it.
class ModeDebugLayer : public DebugLayer {
public:
    void nodeSetting() override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void didControlCallBack(Ref* sender, ControlEvent event, int tag) override;

private:
    void limitTaps(bool on, int tag);
    void reviveEnemies();
    void changeSpeed(float step);
};

#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// Plays any effect of a skill at once.
//
// Stand-in: only the way back is there.
class PlayerSkillEffectDebugLayer : public DebugLayer {
public:
    void nodeSetting() override { setLabelButton("もどる", {245, 20}, 1); }
    void didTapButtonCallBack(Ref* sender, int tag) override { returnMainDebugLayer(); }
};

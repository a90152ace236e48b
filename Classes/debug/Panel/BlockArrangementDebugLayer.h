#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// Changes the panels of the board, all or some.
//
// Stand-in: only the way back is there.
class BlockArrangementDebugLayer : public DebugLayer {
public:
    void nodeSetting() override { setLabelButton("もどる", {245, 20}, 1); }
    void didTapButtonCallBack(Ref* sender, int tag) override { returnMainDebugLayer(); }
};

#pragma once

#include "Classes/debug/Menu/DebugLayer.h"

// The board's debug page. First special panels at a tap, ice, and what is written on panels; then which
// colours fall, and how often.
class BlockArrangementDebugLayer : public DebugLayer {
public:
    void nodeSetting() override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void didControlCallBack(Ref* sender, ControlEvent event, int tag) override;

private:
    void nodeSettingPage0();
    void nodeSettingPage1();
    void turnTo(int newPage);
    void changeWeight(int tag);
    void openPositioning();

    int page = 0;
};

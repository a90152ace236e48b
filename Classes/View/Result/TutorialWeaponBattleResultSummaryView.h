#pragma once

#include "Classes/View/Result/BattleResultSummaryView.h"

// The result of the first weapon quest: tells that weapons wait to be put on, and points the way.
class TutorialWeaponBattleResultSummaryView : public BattleResultSummaryView {
public:
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    void showFinalNotices() override;
};

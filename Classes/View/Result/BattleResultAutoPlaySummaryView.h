#pragma once

#include "Classes/View/Result/BattleResultSummaryView.h"

// What all battles of a loop have brought together.
class BattleResultAutoPlaySummaryView : public BattleResultSummaryView,
                                        public BattleResultKeeper::BattleResultAutoPlaySummaryDelegate {
public:
    static BattleResultAutoPlaySummaryView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultAutoPlaySummaryView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultAutoPlaySummaryView"; }
    void showOnInit() override;  // the rewards are added up

protected:
    bool canRetry() const override;
    void makeRewards() override {}
    void requestContent() override { resultKeeper->initBattleResultAutoPlaySummary(); }
    void startAnimation() override;
    void updateCurrent() override;
    void skipExperience() override;
    bool offersRentedUnit() const override { return false; }  // that is for each battle's own summary
    void gotoNextView() override;

private:
    void countExperience();
    void showPointsOfLoop();
    void tellThatLoopIsOver();
};

#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Result/StepDriver.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UILayer.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class ProgressTimer;
}

// The gauges of a running event fill with the points of a battle: what there were points for, how they are
// added, and what each full gauge brings. A tap takes a short cut; at the end it closes.
class BattleResultDefragEventView : public LayoutDialog, public Drelm::Framework::UI::IUILayerDelegate {
public:
    // Over the screen, its owner. Null when it can't be shown, and then nobody calls back.
    static BattleResultDefragEventView* show(BattleResultKeeper* keeper, std::function<void()> onClose,
                                             Node* owner = nullptr);
    bool init(BattleResultKeeper* keeper, std::function<void()> onClose);

    void onEnterTransitionDidFinish() override;
    void onTouchEnded(Touch* touch, Event* event) override { onTapped(); }
    void OnEventCallback(Node* node, const std::string& name) override;

    const StepDriver& getSteps() const { return steps; }

private:
    void playEntrance() override {}
    void backPressed() override { onTapped(); }
    void makeGauge();
    void letUnitSpeak();
    void startAnimation();
    void playThenGoOn(const char* timeline);
    void showTitle();
    void showBonuses();
    void showRow(std::size_t number, const char* timeline);
    void hideRows();
    void addPoints();
    void showBalloon();
    void onTapped();
    void skipPoints();

    // A gauge is full.
    void startGetCcbi(bool isShortGoal, std::function<void()> done);
    bool removeEffects();
    void gaugeFilled();

    void updateCurrent();
    void updateNextReward();
    GiftItemModel* chooseNextReward() const;
    void showReward(GiftItemModel* reward, const std::string& prefix);
    long long valueOf(const std::vector<long long>& gauges) const;  // of the current one

    RefPtr<BattleResultKeeper> resultKeeper;
    std::function<void()> onClose;
    engine::ProgressTimer* gaugeBar = nullptr;
    StepDriver steps{this};
    std::vector<UILayer*> bonusItems;
    std::vector<RefPtr<UILayer>> effects;
    int currentGauge = 0, shortGoalGauge = 0, playedTimelines = 0;
    long long currentPoint = 0, addedPoint = 0;
};

#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Result/StepDriver.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class ProgressTimer;
}
namespace Quorvane {
class ScrollView;
}

// What a battle has brought: the figures count up, the rewards come as eggs and open one after another. A tap
// takes a short cut. Who gets somebody for the first time is introduced to them. At the end the player goes
// on or fights again.
//
// The files: BattleResultSummaryView.cpp the screen, SummaryReveal.cpp the steps in which it shows itself,
// SummaryRewards.cpp the eggs, SummaryRouting.cpp its buttons and where it leads, SummaryRetry.cpp the same
// battle again, GainedItem.cpp one reward.
class BattleResultSummaryView : public Quorvane::ViewBase,
                                public BattleResultKeeper::BattleResultSummaryDelegate,
                                public TeamPickerKeeper::Delegate,
                                public Quorvane::HierarchicalScene::Delegate,
                                public Drelm::Framework::UI::IUIInputDelegate {
public:
    class BattleQuestResultItem;
    class GainedItem;
    class TreasureDialog;
    class UnlockFunctionDialog;
    class WeaponNewGetDialog;

    BattleResultSummaryView();
    ~BattleResultSummaryView() override;
    static BattleResultSummaryView* create(BattleResultKeeper* keeper);
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultSummaryView"; }
    bool getAutoPlay() const { return autoPlay; }
    void setAutoPlay(bool value) { autoPlay = value; }  // the battle played itself: so does this

    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    bool overrideBack() override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* button) override;
    void showOnInit() override { startAnimation(); }
    void successPrepare() override;
    void approvedBattle() override;
    void battleAborted(int code) override;
    void successGoBattleDirect() override;
    void failGoBattleDirect(int code) override;

    const StepDriver& getSteps() const { return steps; }

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    // ---- SummaryReveal.cpp ----
    virtual void startAnimation();
    virtual void showFinalNotices();  // the last step

    UILayer* resultLayer = nullptr;

private:
    void showLeader();
    void makeGauge();
    void makeRewards();
    bool canRetry() const;
    void playByItself(bool on);

    void playThenGoOn(const std::string& timeline);
    void countBits();
    void countLinks();
    void countExperience();
    void startLvUpCcbi(std::function<void()> done);
    void tellRankUp();
    void showRewardCard();
    void showSuggestion();
    void showPoints();
    void showButtons();
    void showTreasure();
    void showUnlocked();
    void updateCurrent();
    void skipExperience();

    // ---- SummaryRewards.cpp ----
    void addReward(GiftItemModel* reward, int source, int playerIndex = 0);
    void addBonuses();
    void placeRewards();
    void showNextEgg();
    void showAllEggs();
    void openNextEgg();
    void introduce(GainedItem* first);
    void introduced();
    void openUntilFirstOne();

    // ---- SummaryRouting.cpp ----
    void gotoNextView();
    Node* nextResult();
    void openSuggestion();
    void showStopLoopButton();
    void updateTimer();
    void askToStopLoop();

    // ---- SummaryRetry.cpp ----
    bool checkRestart(const std::function<void()>& again);
    void goRestart();
    void changeParty();
    FriendModel* helperForRetry() const;

    RefPtr<BattleResultKeeper> resultKeeper;
    RefPtr<TeamPickerKeeper> teamPickerKeeper;
    UILayer *countDownLayer = nullptr, *rankUpLayer = nullptr;
    BattleQuestResultItem* circleItem = nullptr;
    engine::ProgressTimer* expGauge = nullptr;
    Quorvane::ScrollView* scrollView = nullptr;
    Node* scrollContainer = nullptr;
    Vector<GainedItem*> gainedItems;
    RefPtr<EventAreaModel> suggestedEventArea;
    bool autoPlay = false, showsRetry = false, leaves = false;
    std::shared_ptr<void> blocked, loading;

    StepDriver steps{this};
    int currentBit = 0, currentLink = 0, currentExp = 0;
    int currentRank = 0, currentRankExpMax = 0, currentRankExp = 0;
    std::size_t eggStartIndex = 0, eggDoneCount = 0;
    float stopLoopElapsed = 0;
};

// Light behind the party's leader.
class BattleResultSummaryView::BattleQuestResultItem : public engine::Layer {
public:
    static BattleQuestResultItem* create() { return engine::make<BattleQuestResultItem>(); }
    bool init() override;
    void restart();

private:
    Drelm::Framework::UI::UILayer* itemLayer = nullptr;
};

#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Result/BattleRetry.h"
#include "Classes/View/Result/LoopCountdown.h"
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
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

// What a battle has brought: the figures count up, the rewards come as eggs and open one after another. A tap
// takes a short cut. Who gets somebody for the first time is introduced to them. At the end the player goes
// on or fights again.
//
// The files: BattleResultSummaryView.cpp the screen, SummaryReveal.cpp the steps in which it shows itself,
// SummaryRewards.cpp the eggs, SummaryNotices.cpp what there is to tell at the end, SummaryRouting.cpp its
// buttons and where it leads, GainedItem.cpp one reward.
class BattleResultSummaryView : public Quorvane::ViewBase,
                                public BattleResultKeeper::BattleResultSummaryDelegate,
                                public Quorvane::HierarchicalScene::Delegate,
                                public Drelm::Framework::UI::IUIInputDelegate {
public:
    class BattleQuestResultItem;
    class GainedItem;
    class TreasureDialog;
    class DefragRewardDialog;
    class UnlockFunctionDialog;
    class WeaponNewGetDialog;

    BattleResultSummaryView();
    ~BattleResultSummaryView() override;
    static BattleResultSummaryView* create(BattleResultKeeper* keeper);
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultSummaryView"; }
    bool getAutoPlay() const { return autoPlay; }
    void setAutoPlay(bool value) { autoPlay = value; }  // the battle played itself: so does this
    // The battle was what a guide mission had asked for: the way leads there, and not into the battle again.
    void setGuideMissionCleared() {
        guideMissionCleared = true;
        showsRetry = false;
    }

    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    bool canBack() override { return steps.isOver() && !countdown.isRunning(); }
    bool overrideBack() override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* button) override;
    void showOnInit() override { startAnimation(); }

    const StepDriver& getSteps() const { return steps; }

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    bool init(BattleResultKeeper* keeper, const char* layout);
    virtual bool canRetry() const;
    virtual void makeRewards();
    virtual void requestContent() { resultKeeper->initBattleResultSummary(); }
    void playByItself(bool on);

    // ---- SummaryReveal.cpp ----
    virtual void startAnimation();
    virtual void updateCurrent();
    virtual void skipExperience();
    void begin(std::vector<StepDriver::Step> list);
    void playThenGoOn(const std::string& timeline);
    void countBits();
    void countLinks();
    static bool count(int& shown, int gained);  // a frame further; true when it has arrived

    // ---- SummaryRewards.cpp ----
    void addReward(GiftItemModel* reward, int source, int playerIndex = 0);
    void placeRewards(float lineHeight);
    void startShowEggCcbi();
    void startEggOpenCcbi();

    // ---- SummaryNotices.cpp ----
    void showPoints();
    void showEventPointsThen(const std::function<void()>& done);
    void showButtons();
    virtual void showFinalNotices();  // the last step
    virtual bool offersRentedUnit() const;

    // ---- SummaryRouting.cpp ----
    virtual void gotoNextView();

    RefPtr<BattleResultKeeper> resultKeeper;
    UILayer* resultLayer = nullptr;
    engine::ProgressTimer* expGauge = nullptr;
    bool autoPlay = false, showsRetry = false, leaves = false;
    bool guideMissionCleared = false;
    StepDriver steps{this};
    int gainedBit = 0, gainedLink = 0, gainedExp = 0;
    int currentBit = 0, currentLink = 0, currentExp = 0;  // as far as they are counted

private:
    std::vector<UnitModel*> getParty() const;  // with gaps; the helper comes last
    void showLeader();
    void makeGauge();
    void makeScrollView();

    void countExperience();
    void startLvUpCcbi(std::function<void()> done);
    void tellRankUp();
    void showRewardCard();

    void addBonuses();
    void showAllEggs();
    void introduce(GainedItem* first);
    void introduced();
    void openUntilFirstOne();

    void showSuggestion();
    void showTreasure();
    void showUnlocked();

    Node* nextResult();
    void openSuggestion();

    RefPtr<BattleRetry> retry;
    LoopCountdown countdown{this};
    UILayer* rankUpLayer = nullptr;
    BattleQuestResultItem* circleItem = nullptr;
    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Node* scrollContainer = nullptr;
    Vector<GainedItem*> gainedItems;
    RefPtr<EventAreaModel> suggestedEventArea;
    std::shared_ptr<void> blocked;
    bool isUnitShown = false;  // on a screen above, for the first time

    int currentRank = 0, currentRankExpMax = 0, currentRankExp = 0;
    std::size_t eggStartIndex = 0, eggDoneCount = 0;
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

#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Result/LoopCountdown.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>
#include <vector>

// The roll for the bonuses of a battle. At the top stands what the clear itself has earned; below it each
// player's leader shakes the eggs that his bugs, his logs and the party's formation may bring, and they burst
// one after another. A tap ends what runs. Then follows the summary.
//
// Its timelines say when something appears or bursts, by events.
class BattleResultBugBonusView : public Quorvane::ViewBase,
                                 public Quorvane::HierarchicalScene::Delegate,
                                 public Drelm::Framework::UI::IUILayerDelegate {
public:
    static BattleResultBugBonusView* create(BattleResultKeeper* keeper);
    bool init(BattleResultKeeper* keeper);

    std::string getViewId() const override { return "BattleResultBugBonusView"; }
    bool getAutoPlay() const { return autoPlay; }
    void setAutoPlay(bool value) { autoPlay = value; }  // the battle played itself: so does this

    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    bool canBack() override { return false; }
    void onTouchEnded(Touch* touch, Event* event) override { onTapped(); }
    void OnEventCallback(Node* node, const std::string& name) override;

    enum Phase { Waiting, Appearing, BugsAppearing, Opening, Next, Complete };
    Phase getPhase() const { return phase; }

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    virtual void onTapped();
    virtual void phaseBegun() {}

    UILayer* layer = nullptr;
    Phase phase = Waiting;

private:
    enum class Source { Bugs, Logs, Formation };
    struct Egg {
        UILayer* layer;
        std::string level;  // how its timelines' names end: the rarer it is, the more colourful
        bool isFull;
    };

    void showRows();
    static void showRow(UILayer* row, const BattleInformationModel::Gifts& gifts);
    void showPlayer(UILayer* panel, CoopPlayerModel* player);
    static void showFigures(UILayer* panel, UnitModel* leader);
    void addCells(UILayer* panel, UnitModel* leader, Source source, GiftItemModel* first,
                  GiftItemModel* second, bool hasSecond);
    void placeGroups(UILayer* panel, bool hasLogs, bool hasFormation);
    void begin(Phase next);
    void leave();

    RefPtr<BattleResultKeeper> keeper;
    std::vector<Egg> eggs;
    LoopCountdown countdown{this};
    bool autoPlay = false, hasRows = false, isCounting = false, leaves = false;
    std::shared_ptr<void> blocked;
};

// The roll in the lesson on weapons: an arrow shows the way on.
class TutorialBattleResultBugBonusView : public BattleResultBugBonusView {
protected:
    void onTapped() override;
    void phaseBegun() override;
};

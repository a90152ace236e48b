#pragma once

#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Raid/RaidSupplies.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

// What a battle has done to a raid's boss. If it still stands, the player can strike again; if it is beaten
// or has got away, he gets what it leaves.
class BattleResultRaidAttackView : public Quorvane::ViewBase,
                                   public RaidBossListKeeper::Delegate,
                                   public Quorvane::HierarchicalScene::Delegate {
public:
    // Null without a boss.
    static BattleResultRaidAttackView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultRaidAttackView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);
    std::string getViewId() const override { return "BattleResultRaidAttackView"; }
    void setAutoPlay(bool on) { autoPlay = on; }  // a loop goes on by itself
    void onEnter() override;
    bool canBack() override { return false; }

    void successCollect() override;
    void failCollect(int code) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showFigures();
    void showBoss();
    void addButtons();
    void showComplete();
    void nextSceneToBattle();
    void updateAttackBooster();

    RefPtr<BattleResultKeeper> result;
    RefPtr<RaidModel> boss;
    RefPtr<RaidBossListKeeper> rewards;
    RaidSupplies supplies{*this};
    UILayer* layout = nullptr;  // the part that tells how it went
    bool isOver = false, autoPlay = false, isComplete = false;
    std::shared_ptr<void> blocked, loading;
};

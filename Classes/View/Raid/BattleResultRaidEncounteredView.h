#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Raid/RaidSupplies.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

// A raid's boss that a battle elsewhere has called: who it is, and the ways to fight it.
class BattleResultRaidEncounteredView : public Quorvane::ViewBase,
                                        public Quorvane::HierarchicalScene::Delegate {
public:
    // Null without a boss.
    static BattleResultRaidEncounteredView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultRaidEncounteredView>(keeper);
    }
    bool init(BattleResultKeeper* keeper);
    std::string getViewId() const override { return "BattleResultRaidEncounteredView"; }
    void setAutoPlay(bool on) { autoPlay = on; }  // a loop fights it by itself
    void onEnter() override;
    void nodeActivated(bool returned) override;
    bool canBack() override { return false; }

private:
    void decorate();
    void showBoss();
    void addButtons();
    void nextSceneToBossView();
    void nextSceneToBattle();
    void goOn();

    RefPtr<BattleResultKeeper> result;
    RaidSupplies supplies{*this};
    Drelm::Framework::UI::UILayer* layout = nullptr;
    bool autoPlay = false, hasBegun = false;
    std::shared_ptr<void> blocked;
};

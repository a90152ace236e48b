#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

class ItemStoreModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// The ranking event: how long it runs, the player's mark, and the ways to its stages, table, rewards and
// store.
class RankingView : public Quorvane::ViewBase,
                    public LockedContents,
                    public AreaListKeeper::Delegate,
                    public Quorvane::HierarchicalScene::Delegate {
public:
    // Null when no ranking is in view.
    static RankingView* create(AreaListKeeper* keeper) { return engine::make<RankingView>(keeper); }
    bool init(AreaListKeeper* keeper);
    std::string getViewId() const override { return "RankingView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    // To the stages of the battle's ranking. In its last hour the player is warned first, in words of that
    // section.
    static void challenge(BattleInformationModel* battle, const char* section = "RankingView");

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showPeriod();
    void showMark();
    void addButtons();
    void tapChallenge();

    RefPtr<AreaListKeeper> keeper;
    RefPtr<RankingAreaModel> area;
    UILayer* layout = nullptr;
};

#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

class Badge;

// The top of the total war: how long it lasts, what the player has gained in it, and the ways to its enemies,
// to the corps, to the store and to the missions. Every later screen of the war goes by the quest that is
// chosen here.
class TotalWarTopView : public Quorvane::ViewBase,
                        public LockedContents,
                        public AreaListKeeper::Delegate,
                        public Quorvane::HierarchicalScene::Delegate {
public:
    static TotalWarTopView* create(AreaListKeeper* keeper) { return engine::make<TotalWarTopView>(keeper); }
    bool init(AreaListKeeper* keeper);
    std::string getViewId() const override { return "TotalWarTopView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void onExit() override;
    void update(float) override { updateRemainTime(); }
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void showOnInit() override;
    void failSelect(int code) override { refusal = code; }

    void updateTotalWarPoint();
    void updateDataChip();
    void updateRemainTime();

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showBanner();
    void addButtons();
    void setupShowUI();
    void updateBadge();
    void transitionEncounterList();
    void transitionTeamEdit();

    RefPtr<AreaListKeeper> keeper;
    RefPtr<TotalWarAreaModel> area;  // null when no war is in view
    int refusal = 0;                 // why the player may not take part
    UILayer* layout = nullptr;
    Badge* missionBadge = nullptr;
};

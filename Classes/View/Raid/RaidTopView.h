#pragma once

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

// The top of the raid: how long it lasts, what the player has gained, and the ways to its bosses, its
// rewards, the store and the quest where bosses are found.
class RaidTopView : public Quorvane::ViewBase,
                    public LockedContents,
                    public AreaListKeeper::Delegate,
                    public Quorvane::HierarchicalScene::Delegate {
public:
    // Null when no raid is in view.
    static RaidTopView* create(AreaListKeeper* keeper) { return engine::make<RaidTopView>(keeper); }
    bool init(AreaListKeeper* keeper);
    std::string getViewId() const override { return "RaidTopView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void nodeActivated(bool returned) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    // How long it is until then, and a day with its weekday, in words that pictures of letters can show.
    static std::string formBMFontTimeString(const Quorvane::DateTime& date);  // nobody calls it yet
    static std::string getDayOfWeekString(const Quorvane::DateTime& date);    // nobody calls it yet

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showBanner();
    void raiseButtons();
    void addButtons();
    void showState();
    void updateRemainTime();
    void arrangeRemainTimeLayout();
    void updateRaidPoint();
    void updateDataChip();              // and the comets
    BattleInformationModel* prepare();  // for the raid, whatever has been chosen since

    RefPtr<AreaListKeeper> keeper;
    RefPtr<RaidAreaModel> area;
    UILayer* layout = nullptr;
};

#pragma once

#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/View/Raid/RaidSupplies.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

class ResponsiveTableView;

// A raid's boss, who fights it with how much success, and the ways to fight it, to strengthen one's attacks
// and to call others.
class RaidBossView : public Quorvane::ViewBase,
                     public RaidBossKeeper::Delegate,
                     public engine::TableViewDataSource,
                     public engine::TableViewDelegate,
                     public Quorvane::HierarchicalScene::Delegate {
public:
    // Null when the battle's stage has no boss.
    static RaidBossView* create(RaidBossKeeper* keeper) { return engine::make<RaidBossView>(keeper); }
    bool init(RaidBossKeeper* keeper);
    std::string getViewId() const override { return "RaidBossView"; }
    void onEnter() override;
    void nodeDeactivated(bool) override { isShown = false; }
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void updateView();  // shows what the controller has
    void successBossShow() override;
    void failBossShow(int code) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(610, 180); }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(fighters.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* of, long index) override {
        return createRankingCell(of, index);
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    RaidModel* getBoss() const;
    void updateBoosterEnabled();
    void updateRescue();
    void attack();
    void callForHelp();
    engine::TableViewCell* createRankingCell(engine::TableView* table, long index);
    void fillRank(UILayer* row, int rank) const;
    void fillParty(UILayer* row, const RaidParticipationsModel& fighter);

    RefPtr<RaidBossKeeper> keeper;
    RaidSupplies supplies{*this};
    UILayer* layout = nullptr;
    ResponsiveTableView* table = nullptr;
    Vector<RaidParticipationsModel*> fighters;  // the table's own
    bool isShown = false;                       // from the beginning of the entrance
};

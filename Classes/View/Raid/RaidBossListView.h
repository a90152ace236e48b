#pragma once

#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/View/Raid/RaidSupplies.h"
#include "Classes/View/Router/LockedContents.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>

class ResponsiveTableView;

// The raid's bosses that the player can fight, and those that are gone, with what they have left.
class RaidBossListView : public Quorvane::ViewBase,
                         public LockedContents,
                         public RaidBossListKeeper::Delegate,
                         public engine::TableViewDataSource,
                         public engine::TableViewDelegate,
                         public Quorvane::HierarchicalScene::Delegate {
public:
    enum TabType { TAB_ACTIVE, TAB_CLOSED };

    static RaidBossListView* create(RaidBossListKeeper* keeper, TabType tabType) {
        return engine::make<RaidBossListView>(keeper, tabType);
    }
    bool init(RaidBossListKeeper* keeper, TabType tabType);
    std::string getViewId() const override { return "RaidBossListView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    TabType getTabType() const { return tabType; }
    void onEnter() override;
    void onExit() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void successHistory() override { keeper->bossList(); }
    void failHistory(int code) override;
    void successBossList() override;
    void failBossList(int code) override { failHistory(code); }
    void successCollect() override;
    void failCollect(int code) override { failHistory(code); }

    Size cellSizeForTable(engine::TableView*) override {
        return Size(580, shownTab == TAB_ACTIVE ? 200 : 160);
    }
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(shown.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void fitPrompt(float height);
    void startSendSequence();
    void changeTab(TabType next);
    void showTab();
    void updateView();
    void showZozorOdozgDialog();  // where bosses are found
    void hideZozorOdozgDialog();
    engine::TableViewCell* createBossCell(engine::TableView* table, long index);
    engine::TableViewCell* createFinishBossCell(engine::TableView* table, long index);
    void collect(RaidModel* boss);

    RefPtr<RaidBossListKeeper> keeper;
    RefPtr<AreaModel> area;  // the raid's
    RaidSupplies supplies{*this};
    RefPtr<UILayer> researchLayer;  // beside the caption
    UILayer* layout = nullptr;
    UILayer* usagiLayer = nullptr;  // where bosses are found, while there is none
    ResponsiveTableView* table = nullptr;
    TabType tabType = TAB_ACTIVE;
    // The table's own: they change only when it reads them anew.
    TabType shownTab = TAB_ACTIVE;
    Vector<RaidModel*> shown;
    bool isFirstCollection = false;
    std::shared_ptr<void> loading;
};

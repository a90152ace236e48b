#pragma once

#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <vector>

class ResponsiveTableView;

// What raid points bring: first what the player hasn't reached yet. Above it his points.
class RaidRewardListView : public Quorvane::ViewBase,
                           public RaidBossListKeeper::Delegate,
                           public engine::TableViewDataSource,
                           public engine::TableViewDelegate {
public:
    using Reward = RaidBossListKeeper::Reward;

    static RaidRewardListView* create(RaidBossListKeeper* keeper) {
        return engine::make<RaidRewardListView>(keeper);
    }
    bool init(RaidBossListKeeper* keeper);
    std::string getViewId() const override { return "RaidRewardListView"; }
    void onEnter() override;

    // In the order in which they are shown.
    static std::vector<Reward*> sorted(const Vector<Reward*>& rewards, long long points);

    void successRewardList() override;
    void failRewardList(int code) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(605, 145); }
    Size tableCellSizeForIndex(engine::TableView* of, long index) override {
        return index == 0 ? Size(582, 130) : cellSizeForTable(of);  // first the points
    }
    long numberOfCellsInTableView(engine::TableView*) override {
        return static_cast<long>(rewards.size()) + 1;
    }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell*) override {}

private:
    RefPtr<RaidBossListKeeper> keeper;
    ResponsiveTableView* table = nullptr;
    std::vector<RefPtr<Reward>> rewards;
    std::shared_ptr<void> loading;
};

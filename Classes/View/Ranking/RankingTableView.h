#pragma once

#include "Classes/Keeper/Ranking/RankingTableKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <vector>

class ResponsiveTableView;

// Who stands where in a ranking, among all and in the player's group: the best ten, and those around him. His
// own row shows the party that earned it.
class RankingTableView : public Quorvane::ViewBase,
                         public RankingTableKeeper::Delegate,
                         public engine::TableViewDataSource,
                         public engine::TableViewDelegate {
public:
    class TeamView;

    // A row without a ranker tells something: those around the player follow, he hasn't joined, nobody has.
    enum class Kind { Ranker, Separator, NotJoined, Nobody };
    struct Row {
        Kind kind = Kind::Ranker;
        RefPtr<RankingModel> ranker;
    };
    static std::vector<Row> rowsOf(const Vector<RankingModel*>& best, const Vector<RankingModel*>& around,
                                   bool isOpen);

    static RankingTableView* create(RankingTableKeeper* keeper) {
        return engine::make<RankingTableView>(keeper);
    }
    bool init(RankingTableKeeper* keeper);
    std::string getViewId() const override { return "RankingTableView"; }
    void onEnter() override;

    void successInquire() override;
    void failInquire(int code) override;

    Size cellSizeForTable(engine::TableView*) override { return Size(605, 140); }
    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView*) override { return static_cast<long>(shown.size()); }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void choose(bool all);
    void updateView();
    void showTab() const;
    void fillInvitation(UILayer* row, bool isNobody) const;
    static bool isOwn(const Row& row);

    RefPtr<RankingTableKeeper> keeper;
    RefPtr<UILayer> header;  // beside the caption
    ResponsiveTableView* table = nullptr;
    std::vector<Row> allRows, groupRows;
    std::vector<Row> shown;  // the table's own: it changes only when the table reads it anew
    bool showsAll = false;
    std::shared_ptr<void> loading;
};

// The party of an entry, to look at.
class RankingTableView::TeamView : public engine::Layer {
public:
    static TeamView* create(RankingModel* entry, BattleInformationModel* battle) {
        return engine::make<TeamView>(entry, battle);
    }
    bool init(RankingModel* entry, BattleInformationModel* battle);
    void onEnter() override;
};

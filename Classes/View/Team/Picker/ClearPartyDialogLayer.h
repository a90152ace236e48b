#pragma once

#include "Classes/Keeper/Quest/ClearPartyKeeper.h"
#include "Classes/View/Team/Formation/QuickTeamSelectLayer.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/View/List/ScrollBar.h"

#include <memory>
#include <set>
#include <vector>

// Ten parties with which others have cleared the stage; each can be copied into one of the player's teams.
class ClearPartyDialogLayer : public LayoutDialog,
                              public engine::TableViewDataSource,
                              public ClearPartyKeeper::Delegate {
public:
    class CopyTeamSelectDialogLayer;
    using Party = ClearPartyKeeper::ClearPartyModel;
    // The team's place in the list, and whom to put there: leader, second, third and helper, -1 for none.
    using Copied = std::function<void(int teamIndex, const std::vector<int>& unitIds)>;

    // `current`: the place of the team that the copy is offered to first. The dialog leaves and comes back
    // with its owner.
    static ClearPartyDialogLayer* showDialog(StageModel* stage, const Vector<TeamModel*>& teams, long current,
                                             const Copied& copied, Node* owner);
    ClearPartyDialogLayer();
    ~ClearPartyDialogLayer() override;
    bool init(StageModel* stage, const Vector<TeamModel*>& teams, long current, const Copied& copied);
    void onEnter() override;
    void onExit() override;
    void successInquireClearParty() override;
    void failInquireClearParty(int code) override;

    const Vector<Party*>& getShownParties() const { return shown; }

private:
    static constexpr std::size_t kShown = 10;

    void divideParties();
    void chooseRandomParties();
    void draw(Vector<Party*>& group, std::size_t most);
    void fillUp();
    Vector<Party*>& groupOf(const Party* party);
    void updateContent();
    void fillRow(UILayer* row, long index);
    void copyParty(long index);

    Size cellSizeForTable(engine::TableView* table) override { return Size(494, 195); }
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;

    RefPtr<StageModel> stage;
    RefPtr<ClearPartyKeeper> keeper;
    Vector<TeamModel*> teams;
    long currentTeam = 0;
    Copied copied;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    Vector<Party*> higher, equal, lower;  // by rank, those that weren't shown yet
    Vector<Party*> shown;
    std::set<int> ownedIds;
    std::shared_ptr<void> loading;
};

// Which of the player's teams a party takes the place of.
class ClearPartyDialogLayer::CopyTeamSelectDialogLayer : public QuickTeamSelectLayer {
public:
    static CopyTeamSelectDialogLayer* show(Party* party, const Vector<TeamModel*>& teams, long current,
                                           const Copied& copied, Node* owner);
    CopyTeamSelectDialogLayer();
    ~CopyTeamSelectDialogLayer() override;
    bool init(Party* party, const Vector<TeamModel*>& teams, long current, const Copied& copied);
    void onTouchEnded(Touch*, Event*) override {}

protected:
    void answer(int index) override;

private:
    void showParty();
    void choose(int index);

    RefPtr<Party> party;
    Copied copied;
    std::vector<UILayer*> cells;
    int chosen = 0;
};

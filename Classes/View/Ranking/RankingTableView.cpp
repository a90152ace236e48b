/*
 * Shows a ranking as a table with two tabs, all players or the player's group. init() builds the
 * table and the header and then asks the keeper; the answer is turned into two lists of rows, one
 * for each tab, and updateView() copies the chosen one into shown. The table's callbacks read
 * shown by index, so it is replaced only together with a reload. The header lives in the caption
 * bar, which is why it is handed over again whenever the screen enters.
 */
#include "Classes/View/Ranking/RankingTableView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Ranking/RankerRow.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Table = RankingTableView;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RankingTableView", key);
}

}  // namespace

// Puts at most ten of the best first, then a separator and those around the player. Twelve best
// and three around give 10 + 1 + 3 = 14 rows. If nobody is around and the ranking is open, the
// separator is followed by the hint that he hasn't joined; if it is closed, the best stand alone.
std::vector<Table::Row> Table::rowsOf(const Vector<RankingModel*>& best, const Vector<RankingModel*>& around,
                                      bool isOpen) {
    constexpr std::size_t kBest = 10;
    std::vector<Row> rows;
    for (std::size_t i = 0; i < std::min(best.size(), kBest); ++i) rows.push_back({Kind::Ranker, best[i]});
    const bool isMissing = isOpen && around.empty(), hasBest = !rows.empty();
    if (hasBest && (isMissing || !around.empty())) rows.push_back({Kind::Separator, nullptr});
    for (RankingModel* ranker : around) rows.push_back({Kind::Ranker, ranker});
    if (isMissing && hasBest) rows.push_back({Kind::NotJoined, nullptr});
    // Also covers an open ranking without entries: there the hint about joining is left out, and
    // this single row stands for both.
    if (rows.empty()) rows.push_back({Kind::Nobody, nullptr});
    return rows;
}

// Compares ids and not objects. A true result also means that the row has a ranker, which
// tableCellTouched() relies on.
bool Table::isOwn(const Row& row) {
    return row.ranker && row.ranker->getPlayer() && row.ranker->getPlayer()->getId() == My::player()->getId();
}

bool Table::init(RankingTableKeeper* given) {
    constexpr float kAbove = 20;
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    header = CCBManager::getInstance()->readFile<UILayer>("View/Ranking_Header.ccbi");
    if (!layout || !header) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kAbove, 0);
    table->setDelegate(this);
    placeList(place, table);
    // The header is no child of this view but goes to the caption bar, so its taps are tied to the
    // life of the view.
    header->whenTapped("GroupRankingButton", engine::whileAlive(this, [this] { choose(false); }));
    header->whenTapped("AllRankingButton", engine::whileAlive(this, [this] { choose(true); }));
    loading = LoadingLayer::hold(this);
    // Asked last, since the answer clears loading and fills the table.
    keeper->inquire(keeper->getBattleInformationModel()->getArea()->getAreaId());
    return true;
}

void Table::onEnter() {
    ViewBase::onEnter();
    showTab();
    // Timelines have stopped while the screen was away.
    header->playTimeline("Default Timeline");
    for (long index = 0; index < numberOfCellsInTableView(table); ++index) {
        // A row may have no content to play, so each is checked. Before the answer shown is empty,
        // and the loop does nothing.
        UILayer* row = contentOf(table, index);
        if (row && row->hasTimeline("Default Timeline")) row->playTimeline("Default Timeline");
    }
}

void Table::showTab() const {
    Bars{Footer::Quest, showsAll ? "RANKING_TABLE_ALL" : "RANKING_TABLE_GROUP",
         text(showsAll ? "CAPTION_ALL" : "CAPTION_GROUP")}
        .show();
    header->setShown("AllRanking", showsAll);
    header->setShown("GroupRanking", !showsAll);
    // Only the button of the other tab can be touched.
    for (const auto& [button, isOther] :
         {std::pair("AllRankingButton", !showsAll), {"GroupRankingButton", showsAll}}) {
        if (auto* tab = header->GetUIComponent<Drelm::Framework::UI::Component::UIInputComponent>(button))
            tab->setTouchEnabled(isOther);
    }
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(header);
}

void Table::successInquire() {
    loading = nullptr;
    const auto* area = dynamic_cast<RankingAreaModel*>(keeper->getBattleInformationModel()->getArea());
    // An area of another kind counts as ended, so nobody is told that he hasn't joined.
    const int state = area ? area->getState() : RankingAreaModel::Ended;
    const bool isOpen = state == RankingAreaModel::Preview || state == RankingAreaModel::Open;
    allRows = rowsOf(keeper->getTotalRankingTopRankers(), keeper->getTotalRankingMyself(), isOpen);
    groupRows = rowsOf(keeper->getGroupRankingTopRankers(), keeper->getGroupRankingMyself(), isOpen);
    updateView();
}

void Table::failInquire(int code) {
    giveUp(loading, code);
}

void Table::choose(bool all) {
    // Until the answer is there, no rows exist to change to, so taps are ignored.
    if (all == showsAll || loading) return;
    showsAll = all;
    // The rows are exchanged only after the old ones have left; until then shown still fits the
    // cells of the table.
    ResponsiveTableViewTransitions::transitOut(table, engine::whileAlive(this, [this] { updateView(); }));
}

void Table::updateView() {
    // A copy, so both lists stay whole for the next change of tabs.
    shown = showsAll ? allRows : groupRows;
    table->updateContents();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
    // The bars are shared with other screens. If the answer comes while this one isn't running,
    // onEnter() sets them later.
    if (isRunning()) showTab();
}

// ---- Rows ----

Size Table::tableCellSizeForIndex(engine::TableView* of, long index) {
    switch (shown[static_cast<std::size_t>(index)].kind) {
        case Kind::Separator:
            return Size(605, 120);
        case Kind::NotJoined:
            return Size(590, 252);
        case Kind::Nobody:
            // The only row fills the view except for 20, as much as init() leaves free above: a
            // view 800 high gives a row of 780.
            return Size(of->getViewSize().width, of->getViewSize().height - 20);
        default:
            return cellSizeForTable(of);
    }
}

engine::TableViewCell* Table::tableCellAtIndex(engine::TableView* of, long index) {
    const Row& row = shown[static_cast<std::size_t>(index)];
    if (row.kind == Kind::Separator) {
        const ListRow made = emptyRow(of, index);
        // The separator is just a sign and takes no touch.
        made.root->setEnabled(false);
        auto* sign = engine::Sprite::create(Quorvane::localizedPicture("12_Ranking/ico_Label_YourRank.png"));
        sign->setPosition(Vec2(made.root->getContentSize()) * 0.5f);
        made.root->addChild(sign);
        return made.cell;
    }
    const ListRow made = listRow(of, index,
                                 row.kind == Kind::Ranker      ? "View/Ranking_ListItem.ccbi"
                                 : row.kind == Kind::NotJoined ? "View/Ranking_NoJoinItem.ccbi"
                                                               : "View/Ranking_NoParticipant.ccbi");
    // Of all rows only the player's own can be opened; tableCellTouched() asks the same question
    // again.
    made.root->setEnabled(isOwn(row));
    if (row.kind != Kind::Ranker) {
        fillInvitation(made.content, row.kind == Kind::Nobody);
        return made.cell;
    }
    fillRanker(made.content, *row.ranker, showsAll ? RankerTable::All : RankerTable::Group);
    made.content->setShown("ViewParty", isOwn(row));
    return made.cell;
}

// Serves the row for a player who hasn't joined and the one for an empty ranking; only the latter
// has the two titles set at the end.
void Table::fillInvitation(UILayer* row, bool isNobody) const {
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    auto* area = dynamic_cast<RankingAreaModel*>(battle->getArea());
    if (!area) return;
    // Both must hold: with a needed rank of 20, a player of rank 15 sees "NoLicence" even while
    // the area is available.
    const bool canJoin = area->isAvailable() && My::player()->getRank() >= area->getNeedRank();
    row->setShown("NoLicence", !canJoin);
    row->setShown("challenge", canJoin);
    row->setText("need_rank", std::to_string(area->getNeedRank()));
    // The handler holds the battle by a counted reference and doesn't use the view.
    row->whenTapped("challenge", [battle = RefPtr<BattleInformationModel>(battle)] {
        RankingView::challenge(battle, "RankingTableView");
    });
    if (!isNobody) return;
    // An available area says that nobody takes part yet, any other that joining isn't possible.
    row->setShown("tit_NoParticipant", area->isAvailable());
    row->setShown("tit_NoJoin", !area->isAvailable());
}

void Table::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // The cell's index counts in shown, the same list the cell was made from.
    const Row& row = shown[static_cast<std::size_t>(cell->getIndex())];
    if (isOwn(row))
        DefaultTransition::pushTo(TeamView::create(row.ranker, keeper->getBattleInformationModel()), true);
}

/*
 * Shows the cells of a board with the party that cleared each of them. init registers this screen
 * as the keeper's delegate, builds an empty table and sends the request. successInquireClearParty
 * then turns the answer into rows and updates the table, while a failure goes to giveUp. The cells
 * are drawn from rows alone, so a change to the order or content belongs there.
 */
#include "Classes/View/Traversal/TraversalResultListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Traversal/CellFrame.h"
#include "Classes/View/Traversal/CellReset.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;

bool TraversalResultListView::init(TraversalKeeper* given, LineType shown) {
    constexpr float kAbove = 20;
    if (!ViewBase::init()) return false;
    keeper = given;
    line = shown;
    // Must come before the request below, whose answer goes to the keeper's delegate.
    keeper->setDelegate(this);
    auto* layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kAbove, 0);
    placeList(place, table);
    // Held until the answer: success lets go of it, failure hands it to giveUp.
    loading = LoadingLayer::hold(this);
    // Stays last, because the answer uses the table and resets loading; both have to exist by
    // then.
    keeper->inquireClearParty(keeper->getSelectedArea());
    return true;
}

void TraversalResultListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "TRAVERSAL_RESULT_LIST",
         Quorvane::Localized::textOf("TraversalResultListView", "CAPTION")}
        .show();
}

void TraversalResultListView::failInquireClearParty(int code) {
    giveUp(loading, code);
}

// From the board's last row up, the cleared ones first.
void TraversalResultListView::successInquireClearParty() {
    loading = nullptr;
    const Vector<StageModel*>& stages = keeper->getAreaOf(line)->getStages();
    // The side of the board comes from the enumerator's number: 0 gives 3 cells to a row, 1 gives
    // 4. Renumbering the line types would break this.
    const std::size_t side = static_cast<std::size_t>(line) + 3;
    rows.clear();
    // Nine stages with a side of 3 give the indices 6 to 8, then 3 to 5, then 0 to 2. The test
    // against side keeps the unsigned first from wrapping below zero.
    for (std::size_t first = stages.size(); first >= side; first -= side) {
        for (std::size_t i = first - side; i < first; ++i) {
            Row row{stages[i], {}};
            for (const auto& [stage, party] : keeper->getClearPartyInfoList()) {
                // The first party that isn't empty wins; later entries for the same stage are
                // ignored.
                if (stage == stages[i]->getStageId() && row.party.empty()) row.party = party;
            }
            rows.push_back(std::move(row));
        }
    }
    // The stable variant keeps the order from the last row up within both groups; a plain
    // partition could mix it.
    std::stable_partition(rows.begin(), rows.end(), [](const Row& row) { return !row.party.empty(); });
    table->updateContents();
}

engine::TableViewCell* TraversalResultListView::tableCellAtIndex(engine::TableView* of, long index) {
    // The index isn't checked: it has to be below the count given by numberOfCellsInTableView,
    // which reads the same rows.
    const Row& shown = rows[static_cast<std::size_t>(index)];
    const ListRow made = listRow(of, index, "View/Traversal_clearlist.ccbi");
    made.root->setEnabled(false);
    UILayer* row = made.content;
    // Both frames and the timeline are set in either case, so the result doesn't depend on what
    // the row showed before.
    row->setShown("frame_clear", !shown.party.empty());
    row->setShown("frame_not_clear", shown.party.empty());
    row->playTimeline(shown.party.empty() ? "Default Timeline" : "clear_no_anime");
    UILayer* boss = row->GetChildLayer("boss");
    auto* dweller = boss->GetUIComponent<Thumbnail>("thumbnail");
    dweller->set(CellReset::pictureOf(shown.stage));
    dweller->setBackWhite(true);
    showCellFrame(boss, line);
    // The layout counts from 1, the party from 0. A party of two passes nullptr for places 3 and
    // 4, which hides them; index 0 is the leader.
    for (std::size_t place = 0; place < 4; ++place)
        showMember(row, std::to_string(place + 1), place < shown.party.size() ? shown.party[place] : nullptr,
                   place == 0);
    return made.cell;
}

void TraversalResultListView::showMember(UILayer* row, const std::string& place, UnitModel* unit,
                                         bool isLeader) {
    // The parts are switched before the return below, so an empty place hides all three.
    row->setShown("unit_" + place, unit);
    row->setShown("bug_" + place, unit);
    row->setShown("potential_" + place, unit && !unit->getValidPotentials().empty());
    if (!unit) return;
    auto* thumbnail = row->GetUIComponent<Thumbnail>("unit_" + place);
    thumbnail->set(ThumbnailViewModel::create(unit));
    // The closure holds its own reference, so the unit outlives a rebuild of rows and can still be
    // opened by a tap.
    thumbnail->setTarget(nullptr, [held = RefPtr<UnitModel>(unit)](Quorvane::ThumbnailSprite*) {
        DefaultTransition::pushTo(UnitDetailView::create(held), true);
    });
    auto* bugs = row->GetUIComponent<BugIcon>("bug_" + place);
    isLeader ? bugs->show(unit) : bugs->showGray(unit);
    row->GetUIComponent<PotentialIcon>("potential_" + place)->show(unit);
}

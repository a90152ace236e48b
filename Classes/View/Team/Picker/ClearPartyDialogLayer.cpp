/*
 * Shows a random choice of parties that have cleared a stage and lets the player copy one into a
 * team. The keeper's answer is divided into three pools, by whether a party's segment is above,
 * equal to or below the keeper's own; draws take parties out of the pools, so each update brings
 * others until the pools run dry. The drawn parties are sorted and become the rows of the table,
 * or a notice replaces them if there are too few. A copy goes through a second dialog that picks
 * the team, and its answer reaches the caller's function when this dialog leaves.
 */
#include "Classes/View/Team/Picker/ClearPartyDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"

#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

// Both the file's name under View/ and the name of the node, by which updateContent finds the
// notice again.
constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

// Asked anew at each call, so the hint button goes by the player's rank at the time of the tap.
Vector<GuidanceModel*> guidances() {
    return GuidanceModel::createFromDisplayPlace("ClearPartyDialogLayer", My::player()->getRank());
}

}  // namespace

ClearPartyDialogLayer::ClearPartyDialogLayer() = default;
ClearPartyDialogLayer::~ClearPartyDialogLayer() = default;

ClearPartyDialogLayer* ClearPartyDialogLayer::showDialog(StageModel* stage, const Vector<TeamModel*>& teams,
                                                         long current, const Copied& copied, Node* owner) {
    auto* dialog = engine::make<ClearPartyDialogLayer>(stage, teams, current, copied);
    if (dialog) dialog->show(nullptr, owner);
    return dialog;
}

// The request goes out last: its answer fills the table and moves the scroll bar, and both must
// exist by then. Until it comes, shown is empty and the table has no rows.
bool ClearPartyDialogLayer::init(StageModel* chosen, const Vector<TeamModel*>& list, long current,
                                 const Copied& function) {
    constexpr float kMargin = 30;
    if (!open("View/Quest_clearparty_Dialog.ccbi")) return false;
    stage = chosen;
    teams = list;
    currentTeam = current;
    copied = function;
    layout->whenTapped("btn_close", [this] { leave(); });
    layout->whenTapped("btn_update", [this] {
        chooseRandomParties();
        updateContent();
    });
    layout->whenTapped("hint", [] { GuidanceDialogLayer::show(guidances(), false, 0); });
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, place->getContentSize(), nullptr, kMargin, kMargin);
    place->addChild(table);
    scrollBar = Quorvane::ScrollBar::create(table);
    scrollBar->setMargin(Vec2(-5, 15));
    place->addChild(scrollBar);
    // Taken once, when the dialog opens; fillRow looks up every unit of a row in it.
    for (const UnitModel* unit : My::folder()) ownedIds.insert(unit->getId());

    loading = LoadingLayer::hold(this);
    keeper = ClearPartyKeeper::create();
    keeper->setDelegate(this);
    keeper->inquireClearParty(stage);
    return true;
}

void ClearPartyDialogLayer::onEnter() {
    LayoutDialog::onEnter();
    const auto help = guidances();
    layout->setShown("hint", !help.empty());
    if (!help.empty()) GuidanceDialogLayer::show(help, true, 0);
}

void ClearPartyDialogLayer::onExit() {
    table->cancelScrolling();
    LayoutDialog::onExit();
}

void ClearPartyDialogLayer::successInquireClearParty() {
    loading = nullptr;
    // The order is fixed: the pools feed the draw, and the draw feeds the table.
    divideParties();
    chooseRandomParties();
    updateContent();
}

void ClearPartyDialogLayer::failInquireClearParty(int code) {
    giveUp(loading, code);
}

// ---- Which ten ----

Vector<ClearPartyDialogLayer::Party*>& ClearPartyDialogLayer::groupOf(const Party* party) {
    // A party of segment 7 is higher when the keeper's is 5, one of segment 5 equal, one of 4
    // lower. The pool itself is returned, so callers can add to it and erase from it.
    const int difference = party->getSegmentId() - keeper->getSegmentId();
    return difference > 0 ? higher : difference == 0 ? equal : lower;
}

void ClearPartyDialogLayer::divideParties() {
    for (Vector<Party*>* group : {&higher, &equal, &lower}) group->clear();
    // With fewer parties than a full list all pools stay empty. Then nothing can be drawn, shown
    // stays short and updateContent puts up the notice.
    if (keeper->getClearParties().size() < kShown) return;
    for (Party* party : keeper->getClearParties()) groupOf(party).pushBack(party);
}

// All of a group that has no more than one above that number.
void ClearPartyDialogLayer::draw(Vector<Party*>& group, std::size_t most) {
    // The limit never exceeds the size, so the remainder below never divides by 0. A pool of 3
    // asked for 4 gives all 3; a pool of 5 gives 4 and keeps one for the next update.
    if (group.size() <= most) most = group.size();
    for (std::size_t i = 0; i < most; ++i) {
        const std::size_t which = static_cast<std::size_t>(std::rand()) % group.size();
        shown.pushBack(group[which]);
        // Taken out at once, so a party can't be drawn twice before the pools are filled again.
        group.erase(which);
    }
}

void ClearPartyDialogLayer::chooseRandomParties() {
    shown.clear();
    if (higher.empty() && equal.empty() && lower.empty()) divideParties();
    // With 8 higher, 2 equal and 5 lower parties these draws give 4, 2 and 2; fillUp takes what is
    // still missing from the higher ones.
    draw(higher, 4);
    draw(equal, 4);
    draw(lower, 2);
    fillUp();
    // The score is negated to put the highest first; among equal scores fewer turns win. 900 in 3
    // turns stands before 900 in 5, and both before 700.
    engine::sortByKey(shown,
                      [](Party* party) { return std::make_pair(-party->getScore(), party->getClearTurn()); });
}

// The better ones first; when all have been seen, they begin anew, without those that are on display.
void ClearPartyDialogLayer::fillUp() {
    Vector<Party*> aside;
    bool isRenewed = false;
    while (shown.size() < kShown) {
        // Falls through to the lower pool even if that is empty, so an empty group here means that
        // all three are.
        Vector<Party*>* group = !higher.empty() ? &higher : !equal.empty() ? &equal : &lower;
        if (!group->empty()) {
            draw(*group, 1);
            continue;
        }
        // The pools are refilled once per call. If they run dry again there aren't enough parties,
        // and without this stop the loop would never end.
        if (std::exchange(isRenewed, true)) break;
        divideParties();
        // The refill brings back those already on display. They are taken out while the rest is
        // drawn, or one party could fill two rows.
        for (Party* party : shown) {
            const long before = static_cast<long>(groupOf(party).size());
            groupOf(party).eraseObject(party);
            // Only a pool that has shrunk really held the party; one that it didn't hold must not
            // gain it below.
            if (static_cast<long>(groupOf(party).size()) < before) aside.pushBack(party);
        }
    }
    // Back into the pools, so that the next update can draw them again.
    for (Party* party : aside) groupOf(party).pushBack(party);
}

// ---- The list ----

void ClearPartyDialogLayer::updateContent() {
    // Goes first in either case: an old notice would cover the new list, or a second one would lie
    // on top of it.
    removeChildByName(kNotice);
    if (shown.size() == kShown) {
        table->reloadData();
        scrollBar->resetPosition();
        ResponsiveTableViewTransitions::transit(table, nullptr);
        return;
    }
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    notice->setName(kNotice);
    notice->setScale(0.8f);
    notice->setText("NaviText", Quorvane::Localized::textOf("ClearPartyDialogLayer", "MESSAGE_NO_PARTY"));
    addChild(notice);
}

long ClearPartyDialogLayer::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(shown.size());
}

engine::TableViewCell* ClearPartyDialogLayer::tableCellAtIndex(engine::TableView* list, long index) {
    auto row = listRow(list, index, "View/Quest_clearparty_Dialog_item1.ccbi");
    row.root->setEnabled(false);
    fillRow(row.content, index);
    return row.cell;
}

void ClearPartyDialogLayer::fillRow(UILayer* row, long index) {
    const Party* party = shown[static_cast<std::size_t>(index)];
    // The row keeps its index, not the party, and copyParty looks it up in shown at the tap.
    // Whoever changes shown must therefore reload the table.
    row->whenTapped("btn_copy", [this, index] { copyParty(index); });
    // A finger there may scroll the list, too.
    row->GetUIComponent<Drelm::Framework::UI::Component::UINodeButton>("btn_copy")->setSwallowsTouches(false);
    row->setText("lab_clear_turn", std::to_string(party->getClearTurn()));
    row->setText("lab_bug_max", std::to_string(party->getBugMaxCount()));
    row->setShown("auto_on", party->isAutoPlay());
    row->setShown("auto_off", !party->isAutoPlay());
    // Place 0 is the leader, and these two labels are about that unit alone. If the place is empty
    // they are left as they are.
    if (const UnitModel* leader = party->getUnit(0)) {
        row->setText("lab_bug", std::to_string(leader->getBug()));
        row->setText("lab_potential_bug", std::to_string(leader->getPotentialBug()));
    }
    for (std::size_t place = 0; place < 4; ++place) {
        const std::string number = std::to_string(place + 1);
        UnitModel* unit = party->getUnit(place);
        // All four switches are set for an empty place, too, so nothing remains of a party that
        // the row showed before.
        row->setShown("thumb" + number, unit != nullptr);
        row->setShown("PotentialAbility" + number, unit != nullptr);
        row->setShown("bug" + number, unit != nullptr);
        row->setShown("empty" + number, !unit);
        if (!unit) continue;
        auto* model = ThumbnailViewModel::create(unit);
        // Compared by unit id, so the mark says that the player has such a unit, whatever its
        // level.
        if (ownedIds.count(unit->getId())) {
            auto* owned = engine::Sprite::create(
                Quorvane::localizedPicture("05_quest/clearparty_images/txt_possession.png"));
            owned->setPositionX(15);
            owned->setScale(1.3f);
            model->addMessage(owned);
        }
        auto* thumbnail = row->GetUIComponent<Thumbnail>("thumb" + number);
        thumbnail->set(model);
        // Holds the unit itself, so the tap doesn't depend on the party still being in shown.
        thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](Quorvane::ThumbnailSprite*) {
            DefaultTransition::pushTo(UnitDetailView::create(unit), true);
        });
        row->GetUIComponent<PotentialIcon>("PotentialAbility" + number)->show(unit);
        auto* bugs = row->GetUIComponent<BugIcon>("bug" + number);
        place == 0 ? bugs->show(unit) : bugs->showGray(unit);
    }
}

void ClearPartyDialogLayer::copyParty(long index) {
    // The function is copied into the callback of leave(), because this dialog and its member may
    // be gone when that runs. The caller may have passed none, hence the test.
    auto answered = engine::whileAlive(this, [this](int team, const std::vector<int>& unitIds) {
        leave([copied = copied, team, unitIds] {
            if (copied) copied(team, unitIds);
        });
    });
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    CopyTeamSelectDialogLayer::show(shown[static_cast<std::size_t>(index)], teams, currentTeam, answered,
                                    scene ? scene->getCurrentLayer() : nullptr);
}

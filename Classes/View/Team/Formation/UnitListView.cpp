/*
 * Lists the units that may take the place chosen on a team's page and reports the pick to the
 * keeper. The entries are prepared in makeEntries: units that can't be picked are disabled, and
 * headings are added if the battle's stage has bonus units. sort then keeps the groups together
 * whatever order the player chose. A pick runs through setEnterUnit, successSetEnterUnit and
 * commitChanges, and success closes the list. That chain needs this screen as the keeper's
 * delegate, so it takes the role in init and on each entry.
 */
#include "Classes/View/Team/Formation/UnitListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/FormationLessons.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/List/HeadingCell.h"
#include "Classes/View/Unit/List/RemoveCell.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::ISimpleThumbnail;
using Quorvane::Localized;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TeamFormationView", key);
}

}  // namespace

// Lessons have their own lists, tested in the same order as in TeamFormationView::create.
TeamFormationView::UnitListView* TeamFormationView::UnitListView::create(TeamFormationKeeper* keeper) {
    if (isFirstTeamLesson()) return engine::make<TutorialTeamFormationView::TutorialUnitListView>(keeper);
    if (isWeaponLesson()) return engine::make<TutorialWeaponTeamFormationView::TutorialUnitListView>(keeper);
    return engine::make<UnitListView>(keeper);
}

TeamFormationView::UnitListView::UnitListView() = default;
TeamFormationView::UnitListView::~UnitListView() = default;

// The layout must be read before initComponents and the grid, which both work on it.
// initComponents goes first, so a derived list can arrange the layout before the grid is built.
bool TeamFormationView::UnitListView::init(TeamFormationKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    tilingLayer = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling_tab.ccbi");
    if (!tilingLayer) return false;
    addChild(tilingLayer);
    initComponents();
    grid = UnitGrid::create(this, tilingLayer, getSettings());
    if (!grid) return false;
    addChild(grid);
    return true;
}

void TeamFormationView::UnitListView::initComponents() {
    tilingLayer->setShown("SubWindow", false);
}

void TeamFormationView::UnitListView::onEnter() {
    ViewBase::onEnter();
    // Repeats what init did, for the return from a screen above that may have taken the keeper's
    // answers.
    keeper->setDelegate(this);
    Bars{Footer::Unit, "TEAM_MEMBER_SELECT", text("LIST_CAPTION")}.show();
    grid->showButtons();
}

TeamModel* TeamFormationView::UnitListView::getSelectedTeam() const {
    const Vector<TeamModel*>& teams = My::teams();
    const auto team = std::find_if(teams.begin(), teams.end(), [this](const TeamModel* candidate) {
        // Despite its name, the keeper's index is compared with the team's seq, so it is no
        // position in the list. Null is returned if no team has it.
        return candidate->getSeq() == keeper->getSelectedTeamIndex();
    });
    return team == teams.end() ? nullptr : *team;
}

// ---- Who is in it ----

UnitGrid::Entries TeamFormationView::UnitListView::makeEntries() {
    Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
    initUnits(entries);
    addHeadings(entries);
    return entries;
}

void TeamFormationView::UnitListView::initUnits(Entries& entries) {
    TeamModel* team = getSelectedTeam();
    if (!team) return;
    const int place = keeper->getLeaveUnitIndex();
    UnitModel* leaving = team->getUnit(place);
    // What a newcomer may cost once the leaving unit has freed its share. With a limit of 100, a
    // team at 90 and a leaving unit of 20, the room is 30: cost 30 still fits, 31 doesn't. For an
    // empty place it would be 10.
    const int room = My::player()->getMaxCost() - team->getCost() + (leaving ? leaving->getCost() : 0);
    std::set<int> members;
    for (int i = 0; i < 3; ++i) {
        if (const UnitModel* member = team->getUnit(i)) members.insert(member->getSeq());
    }
    for (ISimpleThumbnail* cell : entries) {
        // The cast relies on the list holding nothing but units so far, so the cell that empties
        // the place is added after this loop.
        auto* entry = static_cast<ThumbnailViewModel*>(cell);
        const bool isMember = members.count(entry->getUnit()->getSeq()) > 0;
        // The leaving unit counts as a member too. A member is marked as in use even if it would
        // also be too dear.
        if (!isMember && entry->getUnit()->getCost() <= room) continue;
        // This is what thumbnailTapped checks; the grey is for the eye.
        entry->setEnabled(false);
        entry->setGrayout(true);
        isMember ? markInUse(entry) : markTooDear(entry);
    }
    // A team has a leader.
    if (place > 0 && leaving) entries.pushBack(RemoveCell::create());
}

// Compares base unit ids, so several of the player's units can match one entry of the stage.
bool TeamFormationView::UnitListView::isBonusUnit(const UnitModel* unit) const {
    return unit && bonusUnits.count(unit->getBaseUnitId()) > 0;
}

void TeamFormationView::UnitListView::addHeadings(Entries& entries) {
    const BattleInformationModel* battle = keeper->getBattleInfo();
    StageModel* stage = battle ? battle->getStage() : nullptr;
    bonusUnits = stage ? stage->getFormationBonusUnits() : std::set<int>();
    // Without a battle, a stage or bonus units the list stays undivided.
    if (bonusUnits.empty()) return;
    int rewarded = 0, others = 0;
    for (ISimpleThumbnail* entry : entries) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if (isBonusUnit(unit))
            ++rewarded;
        else if (unit && !unit->isMaterial())
            ++others;
    }
    const Size size(tilingLayer->GetUIComponent("TilingStage")->getContentSize().width, HeadingCell::kHeight);
    bonusHeading = HeadingCell::create(HeadingCell::Color::Orange, text("SEPARATOR_BONUS"), rewarded, size);
    otherHeading = HeadingCell::create(HeadingCell::Color::Blue, text("SEPARATOR_OTHER"), others, size);
    entries.pushBack(bonusHeading);
    entries.pushBack(otherHeading);
}

// The rewarded under their heading, then the others under theirs, after the cell that empties the place.
int TeamFormationView::UnitListView::groupOf(ISimpleThumbnail* entry) const {
    if (entry == bonusHeading) return 0;
    if (entry == otherHeading) return 2;
    const UnitModel* unit = UnitGrid::unitOf(entry);
    return !unit ? 3 : isBonusUnit(unit) ? 1 : 4;
}

void TeamFormationView::UnitListView::sort(Entries& shown, SortOrder order, bool ascending) {
    UnitGrid::Screen::sort(shown, order, ascending);
    // Grouping comes second; done first, the player's order would scatter the groups and their
    // headings again.
    engine::sortByKey(shown, [this](ISimpleThumbnail* entry) { return groupOf(entry); });
}

// ---- Taps ----

// The cell that empties the place has no unit.
void TeamFormationView::UnitListView::thumbnailTapped(int, ISimpleThumbnail* entry) {
    auto* tapped = dynamic_cast<ThumbnailViewModel*>(entry);
    // Disabled units are ignored. An entry that is no ThumbnailViewModel goes through, and a null
    // unit tells the keeper to empty the place.
    if (!tapped || tapped->isEnabled()) keeper->setEnterUnit(UnitGrid::unitOf(entry));
}

// Doesn't ask whether the entry is enabled, so details can be opened for greyed units too.
void TeamFormationView::UnitListView::thumbnailLongTapped(int, ISimpleThumbnail* entry) {
    if (UnitModel* unit = UnitGrid::unitOf(entry))
        DefaultTransition::pushTo(UnitDetailView::create(unit), true);
}

// The pick has been accepted but not yet carried out; committing is a second request with an
// answer of its own.
void TeamFormationView::UnitListView::successSetEnterUnit() {
    keeper->commitChanges();
}

// The page below redraws itself in its onEnter, where it asks the keeper whether its team has
// changed.
void TeamFormationView::UnitListView::successCommitChanges() {
    DefaultTransition::popToPrevious(true);
}

// The list stays open, so the player can pick somebody else.
void TeamFormationView::UnitListView::failCommitChanges(int code) {
    showFailure(code);
}

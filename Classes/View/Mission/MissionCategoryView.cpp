/*
 * Builds a table of mission pages with counts for each, and opens the page that is tapped. init
 * asks the keeper for the missions and holds the loading layer; the answer runs readEntries, which
 * fills `entries`, and the table then draws from that vector by index. The counts are copies taken
 * at that moment, so entering the screen again reads them anew. Rows and taps both index
 * `entries`, so whoever refills it must also refresh the table.
 */
#include "Classes/View/Mission/MissionCategoryView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/View/Mission/PanelMissionView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Mission/MissionLevels.h"
#include "Classes/models/Mission/PanelMissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::AudioManager;
using Quorvane::DateTime;
using Quorvane::Number;
using Category = MissionModel::Category;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("MissionView", key);
}

// Both ends belong to the span: a mission that begins or expires at this very moment still runs.
bool runsNow(const MissionModel* mission) {
    const DateTime now = DateTime::now(true);
    return mission->getBeginDate() <= now && now <= mission->getExpiredDate();
}

// `isOpen`: those of a closed level count only once they have been received.
void count(MissionCategoryView::Counts& counts, const MissionModel* mission, bool isOpen) {
    const MissionState state = mission->getStatus();
    // Each comparison adds 0 or 1. This one stands before the check for closed levels, because
    // isOver compares `received` with everything that is listed.
    counts.received += state == MissionState::Received;
    if (!isOpen) return;
    counts.fresh += state == MissionState::New;
    counts.waiting += state == MissionState::Completed;
    // Waiting ignores the dates, achieved does not. An open mission that is completed and running
    // adds to both; once received it leaves waiting and stays in achieved. One received and since
    // expired counts as received only, so a page can be over while its achieved number is below
    // the total.
    counts.achieved +=
        runsNow(mission) && (state == MissionState::Completed || state == MissionState::Received);
}

// Rank and dates include their limits, and a page without missions is left out. Guide and panel
// are refused here because readSpecialEntries makes their rows. `wanted` narrows the choice only
// when it is TotalWar; with another value this check lets the remaining types through.
bool isMeantForPlayer(Category* category, MissionCategoryType wanted) {
    const int rank = My::player()->getRank();
    const DateTime now = DateTime::now(true);
    const MissionCategoryType type = category->getType();
    return rank >= category->getMinRank() && rank <= category->getMaxRank() && category->getStart() <= now &&
           now <= category->getEnd() && !category->getMissions().empty() &&
           type != MissionCategoryType::Tutorial && type != MissionCategoryType::Guide &&
           type != MissionCategoryType::Panel && (wanted != MissionCategoryType::TotalWar || type == wanted);
}

}  // namespace

MissionCategoryView* MissionCategoryView::create(MissionCategoryType type) {
    MissionCategoryView* view = create();
    // Set only after create() has returned, so init still sees None. readEntries is what reads it,
    // and therefore must not run before this line.
    if (view) view->type = type;
    return view;
}

bool MissionCategoryView::init() {
    constexpr float kTopMargin = 20;
    if (!Layer::init()) return false;
    keeper = MissionKeeper::create();
    keeper->setDelegate(this);
    // Without the layout there is no place to measure the table by, so the view fails before it
    // has asked for anything.
    auto* anchor = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!anchor) return false;
    addChild(anchor);
    Node* place = anchor->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    scrollBar = placeList(place, table);
    // Held before the request goes out, so that the answer finds something to release: success
    // drops it, failure passes it to giveUp.
    loading = LoadingLayer::hold(this);
    keeper->inquireMissions();
    return true;
}

void MissionCategoryView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "MISSIONS", text("CAPTION")}.show();
    AudioManager::getInstance()->playCurrentBgm();
    // Before the first answer there is nothing to read, and successInquireMissions will fill the
    // table itself.
    if (!hasAnswer) return;
    readEntries();  // a screen above may have received some
    table->updateContents();
}

void MissionCategoryView::successInquireMissions() {
    loading = nullptr;
    hasAnswer = true;
    readEntries();
    table->reloadData();
    scrollBar->resetPosition();
}

void MissionCategoryView::failInquireMissions(int code) {
    giveUp(loading, code);
}

// ---- What there is ----

// Open ones first, by priority; guide and board lead their group.
void MissionCategoryView::readEntries() {
    entries = readSpecialEntries();
    // Marks where the sorted part begins. The guide's and the board's entries stand before it and
    // keep their places whatever their priority.
    const std::size_t special = entries.size();
    for (Category* category : Category::getCategories(-1, type)) {
        if (isMeantForPlayer(category, type)) entries.push_back(readPage(category));
    }
    // The negated priority puts the higher one first, and equal ones go by rising id. Priorities
    // 5, 9 and 9 with ids 1, 7 and 3 come out as ids 3, 7, 1.
    std::stable_sort(entries.begin() + static_cast<std::ptrdiff_t>(special), entries.end(),
                     [](const Entry& a, const Entry& b) {
                         auto keyOf = [](const Entry& entry) {
                             return std::make_pair(-entry.category->getPriority(), entry.category->getId());
                         };
                         return keyOf(a) < keyOf(b);
                     });
    // Runs over the whole list, special entries included, and has to be stable to keep the order
    // just made. An unfinished guide stays at the top, while a finished one moves down to lead the
    // finished pages.
    std::stable_partition(entries.begin(), entries.end(),
                          [](const Entry& entry) { return !entry.counts.isOver(); });
}

// All missions of an ordinary page count as open. `listed` is the number at hand and `total` the
// category's own figure, and the two may differ: isOver goes by the first, the row's text by the
// second.
MissionCategoryView::Entry MissionCategoryView::readPage(Category* category) {
    Entry entry;
    entry.category = category;
    for (const MissionModel* mission : category->getMissions()) count(entry.counts, mission, true);
    entry.counts.listed = static_cast<int>(category->getMissions().size());
    entry.counts.total = category->getTotalMissionCount();
    return entry;
}

std::vector<MissionCategoryView::Entry> MissionCategoryView::readSpecialEntries() {
    std::vector<Entry> special;
    const int played = My::player()->getCurrentGuideMissionCategoryId();
    if (!Category::createCategoriesFromType(MissionCategoryType::Guide).empty()) {
        for (const auto& [level, missions] : My::missions().ofGuideMissionsSortedByLevel()) {
            // A level is recognised by the category of its first mission, and only the one the
            // player is at becomes a row. If none matches, the list has no guide row.
            if (missions.empty() || missions[0]->getCategoryId() != played) continue;
            Entry entry{Entry::Guide, missions[0]->getCategory(), {}, level};
            for (const MissionModel* mission : missions) count(entry.counts, mission, true);
            // For the guide both numbers are the size of the level: with 8 missions, the eighth
            // one received makes the entry over.
            entry.counts.listed = entry.counts.total = static_cast<int>(missions.size());
            if (entry.category) special.push_back(entry);
            break;
        }
    }
    PanelMissionModel* panel = PanelMissionModel::getAvailablePanelMission();
    // Without a board the levels are built from an empty list, so that no null panel is asked.
    const MissionLevels levels(panel ? panel->getPanelMissionSortedByLevel() : Missions::Levels());
    MissionModel* last = levels.lastOf(levels.current());
    // The entry takes its category from this mission, and fillRow uses the category unchecked. So
    // there is no board row without one.
    if (!last || !last->getCategory()) return special;
    Entry entry{Entry::Panel, last->getCategory(), {}, 0};
    for (int level = 1; level <= levels.count(); ++level) {
        for (const MissionModel* mission : levels.of(level)) {
            const bool isLast = mission == levels.lastOf(level);
            // A level's last mission opens by a rule of its own, the others with their level.
            // Those still closed are listed all the same: with three levels of 9 missions and the
            // first fully received, the board stands at 9 of 27 and is not over.
            count(entry.counts, mission, isLast ? levels.isLastOpen(level) : levels.isOpen(level));
            ++entry.counts.listed;
        }
    }
    entry.counts.total = entry.counts.listed;
    special.push_back(entry);
    return special;
}

// ---- Rows ----

engine::TableViewCell* MissionCategoryView::tableCellAtIndex(engine::TableView* list, long index) {
    auto row = listRow(list, index, "View/MyPage_MissionItem.ccbi");
    const Entry& entry = entries[static_cast<std::size_t>(index)];
    // Guide rows are filled as ordinary ones first, then fillGuideRow hides or overwrites parts of
    // that. The other way round, the general texts would replace the guide's.
    fillRow(row.content, entry);
    if (entry.kind == Entry::Guide) fillGuideRow(row.content, entry);
    return row.cell;
}

void MissionCategoryView::fillRow(UILayer* row, const Entry& entry) const {
    const Counts& counts = entry.counts;
    Category* category = entry.category;
    row->setText("description", category->getTitle());  // the layout's names are crossed
    row->setText("title", category->getDescription());
    showPicture(row, category->getImageFilename());
    row->setText("total", Number::format(counts.achieved, counts.total, "%d/%d"));
    row->setShown("ico_total", !counts.isOver());
    row->setShown("ico_clear", counts.isOver());
    row->setShown("ico_guide", false);
    row->setShown("close", counts.isOver());
    row->setShown("new", counts.fresh > 0);
    Node* corner = row->GetUIComponent("badge_anchor");
    // Badges are added as children, so those of an earlier filling have to go first or they would
    // pile up.
    corner->removeAllChildren();
    // Measured against the category's total and not by isOver: the mark stays while fewer are
    // received than the category has in all.
    const bool isForBeginner =
        category->getType() == MissionCategoryType::Beginner && counts.received < counts.total;
    if (isForBeginner) {
        Node* place = Node::create();
        place->setScale(0.7f);  // as large as the other badges
        corner->addChild(place);
        BeginnerBadge::addTo(place, BeginnerBadge::TopRight);
    }
    // The exclamation mark is for missions completed but not yet received. Nothing that each row
    // needs may come after this return.
    if (counts.waiting == 0) return;
    Badge* badge = Badge::create();
    badge->showExclamation();
    badge->setName("badge");
    // Moved left to make room for the beginner badge, which hangs on the same corner.
    if (isForBeginner) badge->setPositionX(-44);
    corner->addChild(badge);
}

void MissionCategoryView::fillGuideRow(UILayer* row, const Entry& entry) {
    for (const char* name : {"ico_total", "ico_clear", "title"}) row->setShown(name, false);
    row->setShown("ico_guide", true);
    row->setText("guide_total", Number::format(entry.counts.achieved, entry.counts.total, "%d/%d"));
    row->setText("guide_level", Number::format(entry.level, "Lv.%d"));
    row->setText("description", text("GUIDE_MISSION_DESCRIPTION"));
    row->setText("next", text(entry.counts.isOver() ? "GUIDE_MISSION_ALL_COMPLETE" : "GUIDE_MISSION_NEXT"));
    // A finished level names no next mission: the marquee is then hidden, and the check below
    // leaves its text alone.
    MissionModel* next = entry.counts.isOver() ? nullptr : My::missions().nextGuideMission();
    row->setShown("marquee_title", next != nullptr);
    auto* line = row->GetUIComponent<Quorvane::MarqueeLabel>("marquee_title");
    if (!next || !line) return;
    line->setMarqueeMode(Quorvane::MarqueeMode::WhenOverflowing);
    line->setStringWithColor(next->getDescription(), 18, engine::Color3B(110, 114, 140));
}

// "../Units/", nine letters and a number stand for that unit's face.
void MissionCategoryView::showPicture(UILayer* row, const std::string& name) {
    constexpr const char* kUnits = "../Units/";
    // Nine characters of folder and nine letters make 18, where the number begins. In
    // "../Units/abcdefghi12.png" atoi starts at "12.png" and stops at the dot, which gives 12.
    constexpr std::size_t kNumber = 18;
    constexpr float kFace = 80;
    auto* icon = row->GetUIComponent<engine::Sprite>("icon");
    if (!icon) return;
    // A name of 18 characters or fewer has no room for a number, so it is taken as an ordinary
    // picture even if it begins with the folder.
    if (name.compare(0, 9, kUnits) != 0 || name.size() <= kNumber) {
        icon->setTexture(ImageStore::getImage(name));
        return;
    }
    icon->setTexture("03_mypage/mission/ico_mission_Special_base.png");
    auto* face = Quorvane::QuorSprite::create();
    face->setName("UnitThumb");
    // Scale and place depend on the picture's size, so they are set in the callback. A face 160
    // wide is scaled by 0.5 to reach 80; the lower limit of 1 keeps a width of zero from being
    // divided by.
    face->setTexture(
        ImageStore::getUnitThumbImage(std::atoi(name.c_str() + kNumber)),
        [face, icon] {
            face->setScale(kFace / std::max(1.0f, face->getContentSize().width));
            face->setPosition(Vec2(icon->getContentSize()) * 0.5f);
        },
        false);
    icon->addChild(face);
}

void MissionCategoryView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // The cell's index is the position in `entries`, the same one tableCellAtIndex filled it from.
    const Entry& entry = entries[static_cast<std::size_t>(cell->getIndex())];
    if (entry.kind == Entry::Guide) {
        DefaultTransition::pushTo(GuideMissionView::create(), true);
    } else if (entry.kind == Entry::Page) {
        // The board is looked up again at the tap and not kept in the entry, since it may have
        // closed while the list was on screen. In that case the dialog below says so.
        DefaultTransition::pushTo(MissionView::create(entry.category), true);
    } else if (PanelMissionModel* panel = PanelMissionModel::getAvailablePanelMission()) {
        DefaultTransition::pushTo(PanelMissionView::create(panel), true);
    } else {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("PanelMissionView", "PANEL_MISSION_CLOSED"),
                                  nullptr);
    }
}

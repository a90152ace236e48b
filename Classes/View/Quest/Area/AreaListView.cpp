/*
 * Shows a list of quests and leads from a tapped one to its stages. `create` picks the view for
 * the keeper's list type, `init` builds the table and starts the keeper, and `showOnInit` sorts
 * the areas, reads their signs and fills the rows. Until then `ready` keeps the table empty and
 * its place unsaved. Rows and taps find their area by index in `keeper->areas`, so a change of its
 * order needs a reload of the table. The place in each kind of list is kept in the static
 * `scrollOffsets`, which outlives the view.
 */
#include "Classes/View/Quest/Area/AreaListView.h"

#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Area/AreaRow.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Quest/Area/EventScheduleAreaListView.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Area/LockAreaListView.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using Quorvane::Localized;
using Feature = UnlockContentsModel::Function;

namespace {

// Far below any real offset, so `loadScrollOffset` raises it to whatever the top is at that time.
constexpr float kTop = -2147483648.0f;  // the list's, however long it has become
constexpr int kExam = 51;               // the first quest to be done

// By AreaListType: the name under which the place in the list is kept, and the feature that opens the list
constexpr std::pair<const char*, Feature> kKinds[] = {
    {"normal", Feature::Normal},   {"event", Feature::Event},
    {"lock", Feature::Lock},       {"ranking", Feature::Ranking},
    {"", Feature::Raid},           {"eventschedule", Feature::None},
    {"tower", Feature::Loop},      {"weapon", Feature::Accessor},
    {"story", Feature::Story},     {"daily", Feature::Daily},
    {"enhance", Feature::Enhance}, {"enhance", Feature::None},
    {"", Feature::Traversal},      {"", Feature::None}};

std::string text(const char* key) {
    return Localized::textOf("AreaListView", key);
}

}  // namespace

std::map<std::string, Vec2> AreaListView::scrollOffsets;

AreaListView* AreaListView::create(AreaListKeeper* keeper) {
    // Comes before the switch: during the tutorial, from version 4 on, the list type doesn't
    // matter.
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return TutorialAreaListView::create(keeper);
    switch (keeper->getAreaListType()) {
        case AreaListType::Event:
        case AreaListType::Weapon:
        case AreaListType::Enhance:
        case AreaListType::Daily:
            return EventAreaListView::create(keeper, -1);
        case AreaListType::Lock:
            return LockAreaListView::create(keeper, -1);
        default:
            return engine::make<AreaListView>(keeper);
    }
}

bool AreaListView::init(AreaListKeeper* given) {
    // Without its layout the view fails here, before `addTable` would reach into a null
    // `anchorLayer`.
    if (!begin(given, "View/ScrollViewAnchor.ccbi")) return false;
    addTable(fitBetweenMargins(anchorLayer->GetUIComponent("scrollViewAnchor")));
    // Last, because `showOnInit` needs the table and the scroll bar when the areas have come.
    beginInitKeeper();
    return true;
}

bool AreaListView::begin(AreaListKeeper* given, const std::string& layout) {
    if (!Layer::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    anchorLayer = CCBManager::getInstance()->readFile<UILayer>(layout);
    if (anchorLayer) addChild(anchorLayer);
    return anchorLayer != nullptr;
}

void AreaListView::addTable(Size size) {
    constexpr float kTopMargin = 20;
    tableView = ResponsiveTableView::create(this, size, nullptr, kTopMargin);
    tableView->setDelegate(this);
    scrollBar = placeList(anchorLayer->GetUIComponent("scrollViewAnchor"), tableView);
}

void AreaListView::beginInitKeeper() {
    whenQuestsAreThere(this, [this] { keeper->init(); });
}

void AreaListView::showOnInit() {
    // The order matters. Without `ready` the reload would count no rows, and the rows need the
    // sorted areas and their signs. The place is restored after the reload, since the top depends
    // on the new height of the content.
    ready = true;
    sortAreaList();
    signs.read(keeper->areas);
    tableView->reloadData();
    scrollBar->resetPosition();
    loadScrollOffset();
    actionTransit();
}

void AreaListView::actionTransit() {
    enterQuestRows(this, tableView);
}

Feature AreaListView::getUnlockCriteria() const {
    const auto kind = static_cast<std::size_t>(keeper->getAreaListType());
    // During the tutorial, and for a type beyond the table, no feature is asked for.
    const bool isKnown = My::player()->isTutorialCompleted() && kind < std::size(kKinds);
    return isKnown ? kKinds[kind].second : Feature::None;
}

void AreaListView::nodeActivated(bool) {
    Bars{Footer::Quest, "NORMAL_QUESTS", text("CAPTION_NORMAL")}.show();
}

void AreaListView::nodeDeactivated(bool) {
    // A view left before its areas have come has an empty table, whose offset would overwrite the
    // place kept from last time.
    if (ready) saveScrollOffset();
}

// ---- Order and place ----

void AreaListView::sortAreaList() {
    if (keeper->getAreaListType() == AreaListType::Normal) {
        engine::sortByKey(keeper->areas, [](AreaModel* area) {
            // Keys are compared from the left and false comes before true, so quest 51 leads until
            // it is cleared: 51, 60, 58. Afterwards it stands by its id like the others, the
            // highest id first.
            const bool isDue = area->getAreaId() == kExam && area->getStatus() != QuestStatus::Clear;
            return std::make_pair(!isDue, -area->getAreaId());
        });
        return;
    }
    // Closed hourly quests go last, and before them those that have reached their limit. Among the
    // rest a higher priority leads, as 5 and 3 become -5 and -3, and then a higher id. Closed
    // quests and those that are no events count as priority 0.
    engine::sortByKey(keeper->areas, [](AreaModel* area) {
        auto* event = dynamic_cast<EventAreaModel*>(area);
        const bool isClosed = area->getType() == QuestType::Guerilla && !area->isAvailable();
        return std::make_tuple(isClosed, area->isReachLimit(), event && !isClosed ? -event->getPriority() : 0,
                               -area->getAreaId());
    });
}

std::string AreaListView::toStringAreaListType(AreaListType type) {
    const auto kind = static_cast<std::size_t>(type);
    // Types with the same name share one kept place, as the two called "enhance" do.
    return kind < std::size(kKinds) ? kKinds[kind].first : "";
}

float AreaListView::topOffset() const {
    // The offset that puts the first row at the top of the view. A content of 900 in a view of 600
    // gives -300, and 0 shows the end of the list.
    return tableView->getViewSize().height - tableView->getContentSize().height;
}

void AreaListView::saveScrollOffset() {
    // The top is stored as `kTop`, not as its number, so that a list which has grown still opens
    // there. Saved as -300, it would be one row down once the content has grown from 900 to 1050
    // and the top is -450.
    const Vec2 offset = tableView->getContentOffset();
    scrollOffsets[toStringAreaListType(keeper->getAreaListType())] =
        offset.y == topOffset() ? Vec2(0, kTop) : offset;
}

void AreaListView::loadScrollOffset() {
    auto found = scrollOffsets.find(toStringAreaListType(keeper->getAreaListType()));
    const Vec2 offset = found == scrollOffsets.end() ? Vec2(0, kTop) : found->second;
    // The offset can't go beyond the top. If -450 was saved and the list is now shorter, with its
    // top at -300, it opens at -300. `kTop` is turned into a real offset in the same way.
    tableView->setContentOffset(Vec2(offset.x, std::max(offset.y, topOffset())));
}

void AreaListView::resetScrollOffset() {
    // Changes the kept place only. The table moves at the next `loadScrollOffset`, and a
    // `saveScrollOffset` before that writes over it.
    scrollOffsets[toStringAreaListType(keeper->getAreaListType())] = Vec2(0, kTop);
}

// ---- Taps ----

void AreaListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    AreaModel* area = keeper->areas[static_cast<std::size_t>(cell->getIndex())];
    // The stages aren't opened here but in `successSelect`, once the keeper has accepted the
    // choice.
    if (isOpenNow(area)) keeper->select(area);
}

bool AreaListView::isOpenNow(AreaModel* area) {
    // Only a `GuerillaAreaModel` can be turned away here, and then the player is told why. For any
    // other area the cast gives null and the tap goes through.
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    if (!hourly || hourly->isAvailable()) return true;
    tell(whyClosed(*hourly));
    return false;
}

void AreaListView::tell(const std::string& message) {
    DialogLayer::showOKDialog(message, nullptr);
}

void AreaListView::successSelect() {
    openStages(keeper);
}

void AreaListView::openStages(AreaListKeeper* keeper) {
    StageListKeeper* stages = StageListKeeper::create(keeper->getBattleInformationModel());
    auto* event = dynamic_cast<EventAreaModel*>(keeper->getSelectedArea());
    // An event without a picture opens the plain stage list, just like a quest that is no event.
    if (event && !event->getImageFilename().empty())
        DefaultTransition::pushTo(EventStageListView::create(stages), true);
    else
        DefaultTransition::pushTo(StageListView::create(stages), true);
}

void AreaListView::failSelect(int code) {
    showFailure(code);
}

// Between what is there now and what will come
void AreaListView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name != "event" && name != "event_schedule") return;
    static constexpr struct {
        AreaListType from, to;
        bool toSchedule;
    } kSwitches[] = {{AreaListType::EventSchedule, AreaListType::Event, false},
                     {AreaListType::Event, AreaListType::EventSchedule, true},
                     {AreaListType::EnhanceSchedule, AreaListType::Enhance, false},
                     {AreaListType::Enhance, AreaListType::EnhanceSchedule, true}};
    // The present list type decides where to go, not which of the two buttons was tapped. A type
    // that isn't in the `from` column leaves the screen as it is.
    for (const auto& change : kSwitches) {
        if (keeper->getAreaListType() != change.from) continue;
        // The other list gets a keeper of its own with the same battle information, so this
        // screen's keeper keeps its type. The unit filter is handed on as well, so it outlasts the
        // switch.
        AreaListKeeper* other = AreaListKeeper::create(keeper->getBattleInformationModel());
        other->setAreaListType(change.to);
        Node* screen = change.toSchedule ? EventScheduleAreaListView::create(other, unitFilterId)
                                         : EventAreaListView::create(other, unitFilterId);
        DefaultTransition::replaceTo(screen, true, false, false);
        return;
    }
}

// ---- Rows ----

Size AreaListView::cellSizeForTable(engine::TableView*) {
    return Size(500, 150);
}

long AreaListView::numberOfCellsInTableView(engine::TableView*) {
    // The table may ask before the areas have come; 0 keeps it from asking for rows.
    return ready ? static_cast<long>(keeper->areas.size()) : 0;
}

engine::TableViewCell* AreaListView::tableCellAtIndex(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Quest_EventItem_S.ccbi");
    AreaModel* area = keeper->areas[static_cast<std::size_t>(index)];
    const QuestSigns& seen = signs.of(area);
    fillAreaRow(row, area, seen);
    showLimitedBonuses(row.content, seen.hasBugMaxBonus, seen.hasLimitedBonus, seen.hasDefragBonus);
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    // An hourly quest that is closed now gets no remaining time.
    if (!hourly || hourly->isAvailable()) showRemaining(row.content, "remainingLbl", area, seen.bonusEnd);
    return row.cell;
}

std::string AreaListView::getRemainingTimeString(Quorvane::TimeSpan span) {
    return remainingText(span);
}

std::string AreaListView::getPeriodText(const DateTime& date) {
    return Formatter::toDay(date, "AreaListView", "EVENT_PERIOD_");
}

// ---- The first lesson ----

void TutorialAreaListView::actionTransit() {
    // The guided tap is set up in the transition's callback, because it points at a row of the
    // table.
    ResponsiveTableViewTransitions::transit(tableView, [this] {
        auto isExam = [](const AreaModel* area) { return area->getAreaId() == kExam; };
        const auto found = std::find_if(keeper->areas.begin(), keeper->areas.end(), isExam);
        // The sort decides where quest 51 stands, so its row is looked up: found at index 2, it is
        // row 2. Up to version 4, or if it isn't in the list, the tap points at the first row.
        const bool isListed = AreaModel::getTutorialVersion(true) > 4 && found != keeper->areas.end();
        GuidedTap::row(this, tableView, isListed ? found - keeper->areas.begin() : 0);
    });
}

/*
 * Lists the quests of one kind, or those with reminders, and handles the taps on them. init builds
 * the layout and then starts the keeper; showOnInit leads to updateCurrent, which renews areas,
 * rows, signs, table and scroll position in a fixed order. `reservationMode` is 0 for the keeper's
 * own list and 1 for reminders, and switching it runs updateCurrent again. Taps find their quest
 * by its position in `rows`, so the table has to be reloaded whenever `rows` changes. During the
 * weapon lesson a subclass puts the due quest first and points at it.
 */
#include "Classes/View/Quest/Area/EventAreaListView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <limits>
#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace {

constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

std::string text(const char* key) {
    return Localized::textOf("AreaListView", key);
}

int weaponLessonQuest() {
    // With -1 no quest of an ordinary id matches, so the rules about the lesson have no effect.
    return Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", -1);
}

// What a list shows on its bars
struct Captions {
    const char *view, *tips, *caption;
    float takenWidth;  // beside the caption, by the buttons there
};

Captions captionsOf(AreaListKeeper::AreaListType type) {
    using Type = AreaListKeeper::AreaListType;
    switch (type) {
        case Type::Weapon:
            return {"EventAreaListView::Accessor", "ACCESSOR_QUESTS", "CAPTION_WEAPON", 0};
        case Type::Daily:
            return {"EventAreaListView::Daily", "EVENT_QUESTS", "CAPTION_DAILY", 510};
        case Type::Enhance:
            return {"EventAreaListView::Enhance", "EVENT_QUESTS", "CAPTION_ENHANCE", 550};
        // The two schedule kinds end up here too, with the captions of events.
        default:
            return {"EventAreaListView", "EVENT_QUESTS", "CAPTION_EVENT", 550};
    }
}

}  // namespace

EventAreaListView* EventAreaListView::create(AreaListKeeper* keeper, int unitFilterId) {
    // The subclass makes its object directly and doesn't come back through this function, so there
    // is no endless call.
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return TutorialEventAreaListView::create(keeper, unitFilterId);
    return engine::make<EventAreaListView>(keeper, unitFilterId);
}

bool EventAreaListView::init(AreaListKeeper* given, int unitId) {
    unitFilterId = unitId;
    // A negative id means no filter; `unit` stays unset, and isListed then goes by mode and
    // reminders.
    if (unitId >= 0) unit = UnitModel::createFromId(unitId);
    questSchedules = PushNotificationQuestScheduleModel::getAllQuestSchedules();
    // isListed reads the state of these reminders, so they are brought up to date before the first
    // list is made.
    for (auto* reminder : questSchedules) reminder->updateSchedule();
    QuestReservationNotifier::subscribe(-1);

    // The lines below use anchorLayer at once, so a failed start must end here.
    if (!begin(given, "View/Quest_Event.ccbi")) return false;
    tabLayer = anchorLayer->GetChildLayer("tab");
    for (const char* tab : {"btn_left", "btn_center", "btn_right", "btn_left_2tab", "btn_right_2tab"}) {
        tabLayer->AddInputDelegate(tab, this);
    }
    // The size that comes out of fitting the anchor is also the size of the table.
    viewSize = fitBetweenMargins(anchorLayer->GetUIComponent("scrollViewAnchor"));
    addTable(viewSize);
    showTabs({});

    captionButtonView = CCBManager::getInstance()->readFile<UILayer>("View/Quest_Buttonitem.ccbi");
    if (!captionButtonView) return false;
    for (const char* button : {"event", "event_schedule", "btn_quest_all", "btn_quest_yoyaku"}) {
        captionButtonView->AddInputDelegate(button, this);
    }
    // Comes last because showOnInit needs the table, the scroll bar and the caption buttons to
    // exist.
    beginInitKeeper();
    return true;
}

std::string EventAreaListView::getViewId() const {
    return captionsOf(keeper->getAreaListType()).view;
}

bool EventAreaListView::isSchedule() const {
    const AreaListType type = keeper->getAreaListType();
    return type == AreaListType::EventSchedule || type == AreaListType::EnhanceSchedule;
}

std::string EventAreaListView::unitName() const {
    return unit ? unit->getName() : "";
}

void EventAreaListView::nodeActivated(bool returned) {
    const AreaListType type = keeper->getAreaListType();
    const Captions captions = captionsOf(type);
    const std::string tips =
        unit ? Quorvane::String::format(unitName(), Localized::textOf("tips", "EVENT_QUESTS_UNIT"))
             : captions.tips;
    // Beside the help button there is less room for the caption.
    const bool hasHelp = !GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank()).empty();
    // In a window 640 wide, the daily list leaves 640 - 510 = 130 for the caption.
    const float room = engine::Director::getInstance()->getWinSize().width - captions.takenWidth;
    // The room is passed only if there is help and buttons take width; the weapon list takes 0 and
    // so passes 0 even with help.
    Bars{Footer::Quest, tips, text(captions.caption), true, hasHelp && captions.takenWidth > 0 ? room : 0}
        .show();
    // Only the daily list turns this button on; nodeDeactivated turns it off for every kind, so it
    // doesn't stay on the next screen's bar.
    if (CaptionBar* bar = CaptionBar::getInstance(); bar && type == AreaListType::Daily)
        bar->setGuideMissionButtonVisible(true);
    if (type == AreaListType::Event || type == AreaListType::Enhance) showButtons(false);
    // The dialog is left out while the lesson runs, which guides the player by its own taps.
    if (type == AreaListType::Weapon &&
        TutorialModel::getRunningFunction() != TutorialModel::Function::Accessor) {
        GuidanceDialogLayer::show(
            GuidanceModel::createFromDisplayPlace("AccessorTutorial1", std::numeric_limits<short>::max()),
            true, 0);
    }
    // On the first showing the rows come from updateCurrent; only a return needs them drawn again.
    if (returned) refreshRows();
}

// A screen above may have changed what they show.
void EventAreaListView::refreshRows() {
    // Read before the cells are updated, so that they are drawn with the new signs. The rows and
    // the scroll position stay as they are.
    signs.read(keeper->areas);
    tableView->updateAllUsedCells();
}

void EventAreaListView::showButtons(bool isSchedule) {
    captionButtonView->setShown("normal", false);
    captionButtonView->setShown("ico_new", false);
    // The button shown leads to the other list: a schedule offers "event", and the open quests
    // offer "event_schedule".
    captionButtonView->setShown("event", isSchedule);
    captionButtonView->setShown("event_schedule", !isSchedule);
    captionButtonView->playTimeline(isSchedule ? "Event_quest" : "Event_Schedule");
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(captionButtonView);
}

void EventAreaListView::nodeDeactivated(bool pushedOver) {
    AreaListView::nodeDeactivated(pushedOver);
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setGuideMissionButtonVisible(false);
}

// ---- What is listed ----

void EventAreaListView::showOnInit() {
    ready = true;
    updateCurrent();
}

void EventAreaListView::updateCurrent() {
    // Here too the visible button is the way to the other mode: "btn_quest_all" shows among
    // reminders and sets mode 0.
    captionButtonView->setShown("btn_quest_all", reservationMode == 1);
    captionButtonView->setShown("btn_quest_yoyaku", reservationMode == 0);
    listAreas();
    rows.clear();
    for (AreaModel* area : keeper->areas) {
        auto* event = dynamic_cast<EventAreaModel*>(area);
        // Areas that aren't events give null in the cast and drop out, so `rows` can be shorter
        // than `keeper->areas`.
        if (event && isListed(event)) rows.pushBack(event);
    }
    signs.read(keeper->areas);
    // Separators take places among the rows, so they must be in before the table counts them.
    initSeparator();
    tableView->reloadData();
    // After the reload, because the offset applies to the new content; the scroll bar follows once
    // the table is in place.
    loadScrollOffset();
    scrollBar->resetPosition();
    actionTransit();

    // Removed at each update, or it would lie over a list that has filled again, or be added
    // twice. An empty reminder list gets no notice.
    removeChildByName(kNotice);
    if (reservationMode != 0 || !rows.empty()) return;
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    if (!notice) return;
    notice->setName(kNotice);
    notice->setText("NaviText", text("MESSAGE_NO_ITEM_EVENT"));
    addChild(notice);
}

void EventAreaListView::listAreas() {
    const AreaListType type = keeper->getAreaListType();
    // Cleared once here, since the reminder mode fills the list in two steps, first with open
    // quests and then with coming ones.
    keeper->areas.clear();
    if (reservationMode == 0) {
        isSchedule() ? keeper->initPreviewAreas() : keeper->initAreas();
        return sortAreaList();
    }
    // Reminders stand for what is open as well as for what will be.
    if (isSchedule())
        keeper->setAreaListType(type == AreaListType::EventSchedule ? AreaListType::Event
                                                                    : AreaListType::Enhance);
    // What the keeper loads depends on its kind, so a schedule is switched to its open counterpart
    // for this call: EventSchedule becomes Event.
    keeper->initAreas();
    // Put back before the previews are loaded; isSchedule and getViewId go by this kind as well.
    keeper->setAreaListType(type);
    keeper->initPreviewAreas();
    sortAreaReserviList();
}

// The earliest first. A weekly quest that is open now began a week before its next run.
void EventAreaListView::sortAreaReserviList() {
    engine::sortByKey(keeper->areas, [](AreaModel* area) {
        auto* event = dynamic_cast<EventAreaModel*>(area);
        DateTime start = area->getStart();
        if (auto* weekly = dynamic_cast<WeeklyAreaModel*>(area)) {
            start = weekly->getRecentStart();
            // An open weekly quest whose recent start reads the 15th counts from the 8th, and so
            // stands before one that starts on the 10th.
            if (weekly->isAvailable()) start = start.addDays(-7);
        }
        const bool isClosed = area->getType() == QuestType::Guerilla && !area->isAvailable();
        // Compared from left to right. At the same start, closed hourly quests go last, since
        // false sorts before true. Negated numbers put the higher first: priority 5 gives -5 and
        // precedes 2, and then the higher id wins.
        return std::make_tuple(start, isClosed, event && !isClosed ? -event->getPriority() : 0,
                               -area->getAreaId());
    });
}

bool EventAreaListView::isListed(EventAreaModel* area) const {
    constexpr int kFirstGuideQuest = 53, kLastGuideQuest = 57;
    const int id = area->getAreaId();
    // Applies in every mode, also when the list is filtered by a unit.
    if (id >= kFirstGuideQuest && id <= kLastGuideQuest) return false;
    if (id == weaponLessonQuest() && area->getStatus() == QuestStatus::Clear) return false;
    // With a unit, only its habitats decide; the return means that neither mode nor reminders are
    // looked at.
    if (unit) {
        const auto& habitats = unit->getHabitats();
        return std::any_of(habitats.begin(), habitats.end(),
                           [id](const StageModel* stage) { return stage->getAreaId() == id; });
    }
    // The weapon list has no selection by reminder and shows the same quests in both modes.
    if (reservationMode == 0 || keeper->getAreaListType() == AreaListType::Weapon) return true;
    return std::any_of(questSchedules.begin(), questSchedules.end(), [id](const auto* reminder) {
        return reminder->getQuestId() == id && (reminder->getQuestPushStatus() != QuestPushStatus::NotSet ||
                                                reminder->getQuestSession() == 1);
    });
}

// ---- Taps ----

void EventAreaListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    EventAreaModel* area = rowAt(cell->getIndex());
    // The separator test comes first, so isOpenNow gets real quests only. When that one says no,
    // it has already told the player.
    if (dynamic_cast<Separator*>(area) || !isOpenNow(area)) return;
    // Only a used-up limit is worth asking the server about, and only if the quests are due for an
    // update. Otherwise choose goes by the data at hand and reports the limit itself.
    if (!area->isReachLimit() || !QuestKeeper::shouldUpdate()) return choose(area);
    // Since the list came, a new day may have begun.
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, false);
    // The id is kept instead of the pointer, because updateCurrent makes the list anew and the old
    // area may be gone by then.
    whenQuestsAreThere(this, [this, id = area->getAreaId()] {
        const int code = BackgroundCommunicator::getInstance()->getLastErrorCodeForInquireQuests();
        if (code != 0) return showFailure(code);
        // updateCurrent loads the stored offset, so without this the list would jump to wherever
        // it was last stored.
        saveScrollOffset();
        updateCurrent();
        const auto isSame = [id](const EventAreaModel* one) { return one->getAreaId() == id; };
        const auto found = std::find_if(rows.begin(), rows.end(), isSame);
        // The quest may be missing from the new list; then the tap ends without a choice.
        if (found != rows.end()) choose(*found);
    });
}

void EventAreaListView::choose(EventAreaModel* area) {
    if (area->isReachLimit())
        return tell(
            Quorvane::String::format(toPlayersHour(area->getResetTime()), text("DAILY_LIMIT_REACHED")));
    // Reached only below the limit. A closed quest names its opening date if it has a countdown,
    // and otherwise the tap does nothing.
    if (area->isAvailable()) return keeper->select(area);
    if (area->shouldShowCountdown()) tell(area->getStart().toDisplayString(text("QUEST_OPEN_DATE_DIALOG")));
}

void EventAreaListView::OnTouchEnded(Touch* touch, Node* node) {
    AreaListView::OnTouchEnded(touch, node);
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "QuestInfo") showDetail(node);
    if (name == "btn_quest_all") showMode(0);
    if (name == "btn_quest_yoyaku") showMode(1);
    if (name == "notset" || name == "next" || name == "repeat") touchedReminder(node);
    if (name == "btn_left" || name == "btn_left_2tab") jumpTo(0);
    // With two tabs the right one is the second, so it shares number 1 with the centre one of
    // three.
    if (name == "btn_center" || name == "btn_right_2tab") jumpTo(1);
    if (name == "btn_right") jumpTo(2);
}

void EventAreaListView::showDetail(Node* button) {
    // The button's tag is the number of its row. An introduction goes before the web page, and
    // without either nothing opens.
    EventAreaModel* area = rowAt(button->getTag());
    if (!area->getIntroduction().empty())
        QuestDetailDialogLayer::showDialog(area, nullptr);
    else if (!area->getDetailPageUrl().empty())
        Quorvane::BrowserWrapper::showWebView(area->getDetailPageUrl());
}

void EventAreaListView::showMode(int mode) {
    reservationMode = mode;
    // The stored offset belongs to the list being left; updateCurrent would apply it to the new
    // one.
    resetScrollOffset();
    // The rows change in the callback, so the table moves out with the old ones still in it.
    ResponsiveTableViewTransitions::transitOut(tableView, [this] { updateCurrent(); });
}

// ---- The lesson about weapons ----

TutorialEventAreaListView* TutorialEventAreaListView::create(AreaListKeeper* keeper, int unitFilterId) {
    return engine::make<TutorialEventAreaListView>(keeper, unitFilterId);
}

void TutorialEventAreaListView::sortAreaList() {
    const int quest = weaponLessonQuest();
    engine::sortByKey(keeper->areas, [quest](AreaModel* area) {
        const bool isDue = area->getAreaId() == quest && area->getStatus() != QuestStatus::Clear;
        // The due quest gets false and comes first, the others follow by falling id: with 20 due
        // among 12, 20 and 30, the order is 20, 30, 12. Once it is cleared, the id alone decides.
        return std::make_pair(!isDue, -area->getAreaId());
    });
}

void TutorialEventAreaListView::nodeActivated(bool returned) {
    EventAreaListView::nodeActivated(returned);
    // The list is tested when the half second is over, not now, since it may be filled in between.
    // sortAreaList has put the due quest in front, hence row 0.
    runAction(engine::Sequence::create(engine::DelayTime::create(0.5f), engine::CallFunc::create([this] {
                                           if (!rows.empty()) GuidedTap::row(this, tableView, 0);
                                       })));
}

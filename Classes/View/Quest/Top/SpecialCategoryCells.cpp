// The pictures of the special quests.
#include "Classes/View/Quest/Area/AreaSigns.h"
#include "Classes/View/Quest/Top/SpecialAreaCategoryView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Category = SpecialAreaCategoryView::Category;
using Drelm::Framework::UI::UILayer;
using Feature = UnlockContentsModel::Function;
using Quorvane::DateTime;
using Quorvane::Localized;
using State = UnlockContentsModel::State;

namespace {

// What stands below a picture
enum class Line { Period, Text };

// Ties a quest type to its nodes, its feature and its texts, so that fill() can treat the kinds
// alike.
struct Kind {
    QuestType type;
    const char* name;  // its nodes begin with it
    // What stateOf asks for the lock, except for total war.
    Feature feature;
    Line line;
    const char* text;   // of those without a period
    bool hasOpen;       // nodes for "open" and "closed"
    const char* texts;  // section of the texts for what comes before and after; null for none
};

// A new kind needs an entry here, or its cell is left without nodes, times and lock. The name is
// the stem of the node names: "raid" leads to raid_node, raid_open, raid_close and raid_result.
constexpr Kind kKinds[] = {
    {QuestType::Raid, "raid", Feature::Raid, Line::Period, "", true, "RaidTopView"},
    {QuestType::Ranking, "ranking", Feature::Ranking, Line::Period, "", true, "RankingView"},
    {QuestType::TotalWar, "totalwar", Feature::TotalWar, Line::Period, "", true, nullptr},
    {QuestType::Loop, "tower", Feature::Loop, Line::Period, "", true, nullptr},
    {QuestType::Accessor, "accessor", Feature::Accessor, Line::Text, "WEAPON_BANNER_TEXT", true, nullptr},
    {QuestType::Lock, "lock", Feature::Lock, Line::Text, "LOCK_BANNER_TEXT", true, nullptr},
    {QuestType::Normal, "normal", Feature::Normal, Line::Text, "EXAM_BANNER_TEXT", false, nullptr},
    {QuestType::Traversal, "traversal", Feature::Traversal, Line::Period, "", true, nullptr},
    {QuestType::Event, "event", Feature::Event, Line::Period, "", false, nullptr}};

// Null for a type that isn't in the table: its cell is then not filled, and stateOf calls it
// unlocked.
const Kind* kindOf(QuestType type) {
    auto found = std::find_if(std::begin(kKinds), std::end(kKinds),
                              [=](const Kind& kind) { return kind.type == type; });
    return found == std::end(kKinds) ? nullptr : found;
}

std::string listText(const char* key) {
    return Localized::textOf("AreaListView", key);
}

std::string textOf(const Kind& kind) {
    const int count = My::player()->getCountOfFreeUnlockable();
    if (kind.type != QuestType::Lock) return listText(kind.text);
    // Only the Lock kind puts the count into its text. With a count of 0 another message takes its
    // place.
    return count > 0 ? Quorvane::Number::format(count, listText(kind.text)) : listText("LOCK_KEYS_MESSAGE");
}

// Before it begins, while results are being worked out, and when they are there
std::string phaseText(const Kind& kind, const AreaModel* area) {
    int state = 0;
    if (auto* raid = dynamic_cast<const RaidAreaModel*>(area)) state = raid->getState();
    // The state of a ranking is compared below with the constants of the raid, so both models must
    // number Preview and Calculating alike.
    if (auto* ranking = dynamic_cast<const RankingAreaModel*>(area)) state = ranking->getState();
    const std::string prefix = kind.type == QuestType::Raid ? "RAID_" : "RANKING_";
    const char* phase = state == RaidAreaModel::Preview       ? "PREVIEW_LABEL"
                        : state == RaidAreaModel::Calculating ? "CALCUATING_LABEL"
                                                              : "RESULT_LABEL";
    // A raid in Preview reads RAID_PREVIEW_LABEL from the section RaidTopView. The section must
    // not be null, which fill() checks before it calls.
    return Localized::textOf(kind.texts, prefix + phase);
}

void showPart(UILayer* layer, const std::string& name, bool on) {
    // Names that the layout doesn't have are passed over, so the same code can fill both layouts.
    if (layer->getOptionalComponent(name)) layer->setShown(name, on);
}

void showTime(UILayer* layer, const DateTime& end, QuestStatus status) {
    // An unlimited end leaves the label empty and hides the limit; "remaining" then keeps its old
    // text, unseen.
    const bool ends = end != DateTime::unlimited();
    layer->setText("time_label", ends ? Formatter::toPeriodEnd(end) : "");
    layer->setShown("limit", ends);
    if (ends) layer->setText("remaining", remainingText(end.getTimeSpan()));
    showStatus(layer, status);
}

void fill(UILayer* layer, const Category* row, const Kind& kind) {
    const std::string name = kind.name;
    // Compared by address, so `kind` must be the entry in the table itself. A copy would match
    // none, and all the nodes would be hidden.
    for (const Kind& other : kKinds) showPart(layer, std::string(other.name) + "_node", &other == &kind);
    // When neither holds, the row is waiting: the event is in sight but not open.
    const bool isOpen = row->getStatus() == Category::Open, isClosed = row->getStatus() == Category::Closed;
    layer->setShown("lock4", isClosed);
    // Hidden first in every case. setLockContents runs after this and shows the countdown again
    // where the feature is still locked.
    layer->setShown("unlock_countdown4", false);
    layer->setShown("statusIcon", false);
    layer->setShown("limit", false);
    if (kind.hasOpen) {
        // Total war has a layout of its own.
        const std::string prefix = kind.type == QuestType::TotalWar ? "" : name + "_";
        showPart(layer, prefix + "open", isOpen);
        // A waiting kind without texts looks closed. Waiting total war shows "close", while a
        // waiting raid shows neither open nor close, only raid_result.
        showPart(layer, prefix + "close", isClosed || (!isOpen && !kind.texts));
    }
    showPart(layer, name + "_result", !isOpen && !isClosed);

    AreaModel* area = row->getArea();
    if (kind.line == Line::Text) {
        layer->setText("time_label", textOf(kind));
        if (kind.type == QuestType::Normal && area) showStatus(layer, area->getStatus());
        // Kinds with a fixed text have no period, so nothing below concerns them.
        return;
    }
    if (isOpen && area) return showTime(layer, area->getEnd(), area->getStatus());
    // Rows of boards carry no area, so the end and the status are taken from the board.
    if (isOpen && row->getTraversal()) {
        return showTime(layer, row->getTraversal()->getEnd(),
                        static_cast<QuestStatus>(row->getTraversal()->getStatus()));
    }
    // Reached by closed and waiting rows, and by an open row that has neither area nor board.
    layer->setText("time_label", Localized::textOf("UnitAwakeningView", "HABITAT_DIALOG_MESSAGE_NEXT"));
    if (!isClosed && kind.texts) layer->setText(name + "_result", phaseText(kind, area));
}

}  // namespace

// The index is a place in the sorted list. The lock comes last because it hides parts that fill()
// may just have shown.
engine::TableViewCell* SpecialAreaCategoryView::tableCellAtIndex(engine::TableView* table, long index) {
    const Category* category = categories[static_cast<std::size_t>(index)];
    auto row =
        listRow(table, index,
                category->getType() == QuestType::TotalWar ? "View/Quest_SpecialItem_Banner_TotalWar.ccbi"
                                                           : "View/Quest_SpecialItem_Banner.ccbi");
    row.content->setPicture("banner", category->getBanner());
    if (const Kind* kind = kindOf(category->getType())) fill(row.content, category, *kind);
    if (category->getType() == QuestType::Event && category->getArea())
        row.content->setText("event_name", category->getArea()->getName());
    // A closed row keeps the plain lock from fill(). It gets no criteria and no animation, so a
    // pending unlock waits until there is something to enter.
    if (category->getStatus() != Category::Closed) setLockContents(row.content, category, index);
    return row.cell;
}

// ---- Locks ----

State SpecialAreaCategoryView::stateOf(const Category* row) const {
    // Asks the model anew instead of reading the lock state in the row, which was taken when the
    // list was made and would be out of date after an unlock.
    const Kind* kind = kindOf(row->getType());
    if (!kind) return State::Unlocked;
    return kind->type == QuestType::TotalWar ? totalWarLockState
                                             : UnlockContentsModel::getState(kind->feature);
}

void SpecialAreaCategoryView::setLockContents(UILayer* layer, const Category* row, long index) {
    const State state = stateOf(row);
    if (state == State::Unlocked) return layer->playTimeline("Default Timeline");
    layer->setShown("lock4", true);
    // fill() shows the limit and the status for an open event even if its feature is locked, so
    // they are taken back here.
    layer->setShown("limit", false);
    layer->setShown("statusIcon", false);
    layer->setShown("unlock_animation", false);
    // kindOf can't be null at this point: for an unknown type stateOf has answered Unlocked, and
    // the method has returned.
    if (UnlockContentsModel* feature = UnlockContentsModel::createFrom(kindOf(row->getType())->feature)) {
        layer->setText("unlock_countdown4", feature->getUnlockCriteriaText());
        outlineCaption(layer->GetUIComponent<engine::Label>("unlock_countdown4"), 24, {136, 127, 3, 255});
        layer->setShown("unlock_countdown4", true);
    }
    // A pending row first looks locked, criteria included, and then the lock bursts.
    if (state == State::Pending) startUnlockAnimation(layer, row, index);
}

// Once: then the player has been told. The list stands still meanwhile.
void SpecialAreaCategoryView::startUnlockAnimation(UILayer* layer, const Category* row, long index) {
    // The type is copied because the row is not kept until the timeline ends. The hold on touches
    // lasts as long as a copy of this closure does.
    auto done = [this, index, type = row->getType(), touches = TouchInterceptor::hold(this)] {
        if (UnlockContentsModel* feature = UnlockContentsModel::createFrom(kindOf(type)->feature)) {
            feature->setState(State::Unlocked);
            feature->save();
        }
        // Both this and the saved state must be set before the cell is updated. The update asks
        // stateOf again, and if it were still Pending the animation would start over.
        if (type == QuestType::TotalWar) totalWarLockState = State::Unlocked;
        tableView->updateCellAtIndex(index);
    };
    // Only on the stage do timelines run.
    auto play = [=] {
        tableView->cancelInertia();
        // Tied to the life of the view, since `done` uses its table and its lock state.
        Drelm::Framework::UI::playTimelineThen(layer, "unlockAnim", engine::whileAlive(this, done));
        layer->setShown("unlock_animation", true);
        layer->GetChildLayer("unlock_animation")->playTimeline("Default Timeline");
    };
    // The cell is still being built here and has not been handed to the table, so the start is
    // left to an action.
    layer->runAction(engine::CallFunc::create(play));
}

/*
 * Lists quests that are still to open, ordered by their start, with a banner, their term and the
 * buttons for reminders. Sections, tabs and the handling of reminders come from EventAreaListView;
 * this class replaces the caption, the order and the look of a quest's row. The rows themselves
 * take no taps, so what the player can do goes through the buttons on them: OnTouchEnded picks out
 * the one for details and hands the others to the base class.
 */
#include "Classes/View/Quest/Area/EventScheduleAreaListView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Area/DifficultyStrip.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace {

// A weekly quest is placed by its recent start, since it opens again and again; the others have a
// single one.
DateTime startOf(const AreaModel* area) {
    const auto* weekly = dynamic_cast<const WeeklyAreaModel*>(area);
    return weekly ? weekly->getRecentStart() : area->getStart();
}

}  // namespace

EventScheduleAreaListView* EventScheduleAreaListView::create(AreaListKeeper* keeper, int unitFilterId) {
    return engine::make<EventScheduleAreaListView>(keeper, unitFilterId);
}

void EventScheduleAreaListView::nodeActivated(bool returned) {
    // A negative id means that no unit narrows the list; 0 would count as a unit.
    const bool hasFilter = unitFilterId >= 0;
    const std::string tips =
        hasFilter ? Quorvane::String::format(unitName(), Localized::textOf("tips", "EVENT_SCHEDULE_UNIT"))
                  : "EVENT_SCHEDULE";
    Bars{Footer::Quest, tips, Localized::textOf("AreaListView", "CAPTION_EVENT_SCHEDULE")}.show();
    showButtons(true);
    const Vector<EventAreaModel*> open = EventAreaModel::getAvailableAreas();
    // The mark stands on the button back to the open quests, so it looks at those and not at the
    // ones listed here. One new quest is enough; with a unit as filter it stays hidden.
    captionButtonView->setShown("ico_new",
                                !hasFilter && std::any_of(open.begin(), open.end(), [](AreaModel* area) {
                                    return area->getStatus() == QuestStatus::New;
                                }));
    // Reloads just when the player comes back to this screen, as things may have changed
    // meanwhile.
    if (returned) refreshRows();
}

// The id settles the order of quests that start at the same moment, so they don't change places
// between two visits.
void EventScheduleAreaListView::sortAreaList() {
    engine::sortByKey(keeper->areas,
                      [](AreaModel* area) { return std::make_pair(startOf(area), area->getAreaId()); });
}

void EventScheduleAreaListView::OnTouchEnded(Touch* touch, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "QuestInfo_Schedule")
        return showDetail(node);
    EventAreaListView::OnTouchEnded(touch, node);
}

engine::TableViewCell* EventScheduleAreaListView::createAreaCell(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Quest_EventItem_Banner_lock.ccbi");
    // Disables the row as a whole; its buttons report through input delegates of their own.
    row.root->setEnabled(false);
    UILayer* banner = row.content;
    EventAreaModel* area = rowAt(index);
    banner->setText("titleLbl", area->getName());
    if (!area->getImageFilename().empty())
        banner->setPicture("banner", ImageStore::getImage(area->getImageFilename()));
    // The banner has signs for bonuses, limits and status that this list doesn't fill, so they are
    // hidden one by one.
    for (const char* name :
         {"limited_BagMaxBonus", "limit", "limited_time_Bonus", "limited_DefragBonus", "statusIcon"}) {
        banner->setShown(name, false);
    }
    showDifficulties(banner->GetChildLayer("difficulty"), area, signs.of(area).lockedLevels);
    showReminder(banner->GetChildLayer("reservation"), area);
    banner->setText("description", periodOf(*area, "EVENT_SCHEDULE_TERM"));
    banner->AddInputDelegate("QuestInfo_Schedule", this);
    // showDetail finds the quest by this index.
    banner->GetUIComponent("QuestInfo_Schedule")->setTag(static_cast<int>(index));
    banner->setShown("QuestInfo_Schedule",
                     !area->getDetailPageUrl().empty() || !area->getIntroduction().empty());
    return row.cell;
}

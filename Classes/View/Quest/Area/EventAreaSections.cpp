// The sections of the list, and the tabs that lead to them.
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Type = EventAreaListView::Separator::Type;

namespace {

constexpr float kWidth = 582;

// By Separator::Type: what heading and tab say
constexpr std::pair<const char*, const char*> kTexts[] = {
    {"EVENT_AREA_SEPARATOR_COLLABO", "EVENT_AREA_TAB_COLLABO"},
    {"EVENT_AREA_SEPARATOR_EVENT", "EVENT_AREA_TAB_EVENT"},
    {"EVENT_AREA_SEPARATOR_DAILY", "EVENT_AREA_TAB_DAILY"},
    {"EVENT_AREA_SEPARATOR_ENHANCE", "EVENT_AREA_TAB_ENHANCE"},
    {"EVENT_AREA_SEPARATOR_OTHER", "EVENT_AREA_TAB_OTHER"}};

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// The daily list knows two sections, so whatever isn't Enhance falls under Daily there, a Collabo
// quest too. In the other lists an Enhance quest falls under Other.
Type sectionOf(const EventAreaModel* area, bool isDaily) {
    const QuestSeparateType type = area->getSeparateType();
    if (isDaily) return type == QuestSeparateType::Enhance ? Type::Enhance : Type::Daily;
    if (type == QuestSeparateType::Collabo) return Type::Collabo;
    return type == QuestSeparateType::Event ? Type::Event : Type::Other;
}

}  // namespace

// A heading is itself an EventAreaModel, so it can stand in rows among the quests; a dynamic_cast
// tells the two apart.
EventAreaListView::Separator* EventAreaListView::Separator::create(Type type) {
    auto separator = RefPtr<Separator>::adopt(new Separator);
    separator->separatorType = type;
    return engine::pooled(separator);
}

// Regroups rows by section, puts a heading before each group and notes where it begins. It expects
// rows to hold quests without headings, for a heading already there would be sorted in like a
// quest. Lists of other types keep their rows as they are and get no tabs.
void EventAreaListView::initSeparator() {
    const AreaListType list = keeper->getAreaListType();
    const bool isDaily = list == AreaListType::Daily;
    std::vector<int> sections;
    sectionOffsets.clear();
    if (isDaily || list == AreaListType::Event || list == AreaListType::EventSchedule) {
        // Takes the quests out and leaves rows empty to be filled again. The vector keeps them
        // referenced meanwhile.
        const Vector<EventAreaModel*> areas = std::exchange(rows, {});
        float height = 0;
        // One pass for each type, so quests keep their order within a section, and a type without
        // quests gets no heading. The order here is also that of the tabs.
        for (Type type : {Type::Collabo, Type::Event, Type::Daily, Type::Enhance, Type::Other}) {
            bool isFirst = true;
            for (EventAreaModel* area : areas) {
                if (sectionOf(area, isDaily) != type) continue;
                if (std::exchange(isFirst, false)) {
                    sections.push_back(static_cast<int>(type));
                    // The offset is the height of what stands above. A first section with two
                    // quests takes 66 + 2 * 275 = 616, so the second begins at 616.
                    sectionOffsets.emplace_back(0, height);
                    rows.pushBack(Separator::create(type));
                    // The heading must be in rows before its height is asked for, because
                    // tableCellSizeForIndex looks the row up there.
                    height += tableCellSizeForIndex(tableView, static_cast<long>(rows.size()) - 1).height;
                }
                rows.pushBack(area);
                height += tableCellSizeForIndex(tableView, static_cast<long>(rows.size()) - 1).height;
            }
        }
    }
    showTabs(sections);
}

// One section needs no tab: the list takes their place.
void EventAreaListView::showTabs(const std::vector<int>& sections) {
    // Three rims are enough: the daily list has at most Daily and Enhance, the others at most
    // Collabo, Event and Other.
    static const engine::Color4B kRims[] = {{0, 161, 57, 255}, {255, 114, 0, 255}, {255, 80, 80, 255}};
    const bool hasThree = sections.size() > 2, hasTwo = sections.size() == 2;
    tabLayer->setShown("3tab", hasThree);
    tabLayer->setShown("2tab", hasTwo);
    // Starts from the size that leaves room for the tabs, not from the table's present one, so
    // repeated calls don't make the list grow further.
    Size size = viewSize;
    if (!hasThree && !hasTwo)
        size.height += anchorLayer->GetUIComponent("tabAnchor")->getContentSize().height;
    tableView->setViewSize(size);
    // Set before the early return, too; with fewer than two sections showCurrentTab does nothing.
    tableView->setScrolledCallback([this] { showCurrentTab(); });
    if (!hasThree && !hasTwo) return;

    const std::vector<const char*> labels =
        hasThree ? std::vector<const char*>{"label_left", "label_center", "label_right"}
                 : std::vector<const char*>{"label_left_2tab", "label_right_2tab"};
    for (std::size_t i = 0; i < labels.size(); ++i) {
        // The numbers in sections are Separator::Type values, which index kTexts; both must keep
        // the same order.
        tabLayer->setText(labels[i], textOf(kTexts[sections[i]].second));
        if (auto* label = tabLayer->GetUIComponentAtAll<engine::Label>(labels[i]))
            outlineCaption(label, 28, kRims[i], -2);
    }
}

// The one whose section has come to the top, or would if the list were longer.
void EventAreaListView::showCurrentTab() {
    if (sectionOffsets.size() < 2) return;
    // As far as the list can scroll. A section that begins below this can't reach the top.
    const float lowest = tableView->getContentSize().height - tableView->getViewSize().height;
    const float place = tableView->getGLContentOffset().y;
    std::size_t current = 0;
    for (std::size_t i = 1; i < sectionOffsets.size(); ++i) {
        // Offsets grow from section to section, so the last match is the current one. With
        // sections at 0 and 616, a content of 977 and a view of 700, the lowest place is 277, and
        // the second tab lights up from there instead of from 616.
        if (place >= std::min(sectionOffsets[i].y, lowest)) current = i;
    }
    const bool hasThree = sectionOffsets.size() > 2;
    const std::vector<const char*> marks =
        hasThree ? std::vector<const char*>{"tab_left", "tab_center", "tab_right"}
                 : std::vector<const char*>{"base_left_2tab", "base_right_2tab"};
    for (std::size_t i = 0; i < marks.size(); ++i) tabLayer->setShown(marks[i], i == current);
}

void EventAreaListView::jumpTo(std::size_t section) {
    // A tab without a section behind it does nothing.
    if (section >= sectionOffsets.size()) return;
    // Stops a list that still glides, or it would drift away from the place set next.
    tableView->cancelInertia();
    tableView->setGLContentOffset(sectionOffsets[section]);
}

// ---- Rows ----

long EventAreaListView::numberOfCellsInTableView(engine::TableView*) {
    // Headings count as rows, so an index here isn't the number of a quest.
    return static_cast<long>(rows.size());
}

// The first heading is 20 lower than the others, and createSeparatorCell moves its content to fit.
// initSeparator adds up these same heights, so a change here moves the tabs' targets along with
// the rows.
Size EventAreaListView::tableCellSizeForIndex(engine::TableView*, long index) {
    if (!dynamic_cast<Separator*>(rowAt(index))) return Size(kWidth, 275);
    return Size(kWidth, index == 0 ? 66 : 86);
}

// createAreaCell is virtual: a derived list draws its own quests and still shares the headings.
engine::TableViewCell* EventAreaListView::tableCellAtIndex(engine::TableView* table, long index) {
    return dynamic_cast<Separator*>(rowAt(index)) ? createSeparatorCell(table, index)
                                                  : createAreaCell(table, index);
}

engine::TableViewCell* EventAreaListView::createSeparatorCell(engine::TableView* table, long index) {
    const bool isDaily = keeper->getAreaListType() == AreaListType::Daily;
    auto row =
        listRow(table, index, isDaily ? "View/DailyArea_Separator.ccbi" : "View/EventArea_Separator.ccbi");
    // A heading is no quest and takes no taps.
    row.root->setEnabled(false);
    // The plain cast holds because tableCellAtIndex comes here just for rows it has found to be a
    // Separator.
    const auto type = static_cast<Separator*>(rowAt(index))->separatorType;
    row.content->setText("label", textOf(kTexts[static_cast<int>(type)].first));
    if (index == 0) row.content->GetUIComponent("root")->setPositionY(0);
    return row.cell;
}

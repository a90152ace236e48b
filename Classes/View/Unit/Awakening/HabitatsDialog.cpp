/*
 * Shows where a wanted unit can be found, in two dialogs: one with a single panel and no stage,
 * the other with a table of its habitats. Both draw through showHabitat and use a fresh unit with
 * the bugs asked for, beside the number owned. In the list a tap leads to the stage, to the
 * schedule or to a message, depending on the state of the quest.
 */
#include "Classes/View/Unit/Awakening/HabitatsDialog.h"

#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Quest/Area/EventScheduleAreaListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Habitat.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/PushNotificationQuestScheduleModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Dialog = UnitAwakeningView::HabitatsDialog;
using ListDialog = UnitAwakeningView::HabitatsListDialog;

namespace {

constexpr const char* kPanel = "View/Unit_Habitat.ccbi";

// Of its own, for it shows what is asked for, not what somebody has.
UnitModel* wanted(const UnitModel& unit, int bugs) {
    // Made anew from the id, so that setting the bugs leaves the caller's unit untouched. Null
    // when the id gives no unit, upon which both dialogs refuse to open.
    UnitModel* shown = UnitModel::createFromId(unit.getId());
    if (shown) shown->setBug(bugs);
    return shown;
}

// Also whether the player is told when the quest opens.
void showHabitat(UILayer* panel, UnitModel* unit, StageModel* stage, int owned) {
    fillHabitat(panel, unit, stage);
    ThumbnailViewModel* shown = ThumbnailViewModel::create(unit);
    shown->setEnabled(false);
    shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    markOwned(shown, owned);
    if (auto* thumbnail = panel->GetUIComponent<Thumbnail>("Unit_Thumb")) thumbnail->set(shown);
    // Without a stage there is no quest, so canRemind is false and both reservation marks are
    // hidden.
    AreaModel* quest = stage ? stage->getArea() : nullptr;
    const bool canRemind = quest && quest->canReserve();
    const auto* reminder =
        canRemind ? PushNotificationQuestScheduleModel::create(quest->getAreaId()) : nullptr;
    // A missing schedule model counts the same as a reminder that isn't set.
    const bool isOn = reminder && reminder->getQuestPushStatus() != QuestPushStatus::NotSet;
    // At most one of the two marks is visible. Both are set each time, so a panel that is filled
    // again doesn't keep the old one.
    panel->setShown("QuestReservation_ON", canRemind && isOn);
    panel->setShown("QuestReservation_OFF", canRemind && !isOn);
}

template <class T>
T* show(UnitModel* unit, int bugs, int owned) {
    auto* dialog = engine::make<T>(unit, bugs, owned);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogLayer::DialogType::OK);
    dialog->show();
    return dialog;
}

}  // namespace

Dialog* Dialog::showDialog(UnitModel* unit, int bugs, int owned) {
    // The leading colons are needed: inside the class, a plain show would find the dialog's own
    // method and hide the template above.
    return ::show<HabitatsDialog>(unit, bugs, owned);
}

bool Dialog::init(UnitModel* unit, int bugs, int owned) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    UnitModel* shown = wanted(*unit, bugs);
    auto* panel = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(kPanel);
    if (!shown || !panel) return false;
    const Size size(500, 130);
    // No stage is passed, so this dialog offers no reminder.
    showHabitat(panel, shown, nullptr, owned);
    panel->setPosition(size.width / 2, size.height / 2);
    Node* content = Node::create();
    content->setContentSize(size);
    content->addChild(panel);
    setContent(content);
    return true;
}

ListDialog* ListDialog::showDialog(UnitModel* unit, int bugs, int owned) {
    return ::show<HabitatsListDialog>(unit, bugs, owned);
}

bool ListDialog::init(UnitModel* material, int bugs, int count) {
    constexpr std::size_t kMostRows = 6;  // higher the dialog would leave the window
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    // unit and owned have to be set before the table is created, because its callbacks read both.
    unit = wanted(*material, bugs);
    owned = count;
    if (!unit) return false;
    // Called without a table, so cellSizeForTable must not use its argument.
    const Size row = cellSizeForTable(nullptr);
    // Four habitats give a table four rows high; nine give six rows, and the others are reached by
    // scrolling.
    const auto rows = static_cast<float>(std::min(unit->getHabitats().size(), kMostRows));
    const Size size(row.width, row.height * rows);
    auto* table = ResponsiveTableView::create(this, size);
    table->setDelegate(this);
    auto* bar = Quorvane::ScrollBar::create(table);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    Node* content = Node::create();
    content->setContentSize(size);
    content->addChild(bar);
    setContent(content);
    return true;
}

long ListDialog::numberOfCellsInTableView(engine::TableView*) {
    return static_cast<long>(unit->getHabitats().size());
}

engine::TableViewCell* ListDialog::tableCellAtIndex(engine::TableView* table, long index) {
    auto row = listRow(table, index, kPanel);
    // Each row shows the same unit and number owned; what differs is the stage.
    showHabitat(row.content, unit, unit->getHabitats()[static_cast<std::size_t>(index)], owned);
    // The stage, even if the unit has words for it.
    row.content->setShown("Free_Text", false);
    row.content->setShown("Quest_Name", true);
    row.content->setShown("Stage_Name", true);
    return row.cell;
}

void ListDialog::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // Held by references of their own, because close() may release the dialog and with it the unit
    // whose list they come from, while the transition still needs both.
    const RefPtr<StageModel> stage = unit->getHabitats()[static_cast<std::size_t>(cell->getIndex())];
    const RefPtr<AreaModel> quest = stage->getArea();
    const bool isOpen = quest && quest->isAvailable();
    // Goes to the stage if quest and stage are both open. A quest that isn't open leads to the
    // schedule if it is listed there. All else ends in the message, including an open quest with a
    // closed stage and a stage without a quest.
    if (isOpen && !stage->isStageClosed()) {
        close();
        DefaultTransition::transitTo(quest, stage);
    } else if (!isOpen && quest && quest->shouldShowOnSchedule()) {
        showSchedule(quest);
    } else {
        DialogLayer::showOKDialog(
            Quorvane::Localized::textOf("UnitAwakeningView", "HABITAT_DIALOG_MESSAGE_NEXT"), nullptr);
    }
}

void ListDialog::showSchedule(AreaModel* quest) {
    using ListType = AreaListKeeper::AreaListType;
    auto* keeper = AreaListKeeper::create(BattleInformationModel::create());
    // Reinforced quests have a schedule list of their own; the rest are looked up among the
    // events.
    keeper->setAreaListType(quest->getTileType() == QuestTileType::Reinforced ? ListType::EnhanceSchedule
                                                                              : ListType::EventSchedule);
    // Closes after a successful push alone, so if the schedule can't be opened the player still
    // has this list. The unit's id is read before that, while the dialog surely exists.
    if (DefaultTransition::pushTo(EventScheduleAreaListView::create(keeper, unit->getId()), true)) close();
}

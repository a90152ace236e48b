// The reminders of quests that will open: from none to the next opening, to all of them, and back.
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// By QuestPushStatus
constexpr const char* kButtons[] = {"notset", "next", "repeat"};

}  // namespace

// As it is stored, so nothing shows as set that couldn't be saved.
void EventAreaListView::showReminder(UILayer* buttons, EventAreaModel* area) {
    // A quest without a stored reminder counts as not set. Should several be stored for one quest,
    // the last one decides.
    QuestPushStatus status = QuestPushStatus::NotSet;
    for (const auto* reminder : questSchedules) {
        if (reminder->getQuestId() == area->getAreaId()) status = reminder->getQuestPushStatus();
    }
    for (const char* button : kButtons) {
        buttons->AddInputDelegate(button, this);
        // Here the tag is the quest's id, not the row's index as with the button for details.
        // touchedReminder takes it as such, so the two mustn't be mixed.
        buttons->GetUIComponent(button)->setTag(area->getAreaId());
        // One button shows at most, the one for the present state; a quest that can't be reserved
        // shows none. kButtons must follow the order of QuestPushStatus.
        buttons->setShown(button, area->canReserve() && button == kButtons[static_cast<int>(status)]);
    }
}

// The button's name tells the present state, so the next one follows without a look at what is
// stored: "notset" leads to Next, "next" to Repeat, and "repeat" back to NotSet.
void EventAreaListView::touchedReminder(Node* button) {
    const std::string name = UIInputComponent::nameOf(button);
    const int quest = button->getTag();
    const QuestPushStatus next = name == "notset" ? QuestPushStatus::Next
                                 : name == "next" ? QuestPushStatus::Repeat
                                                  : QuestPushStatus::NotSet;
    if (QuestReservationNotifier::isEnabled()) return setQuestPushSchedule(quest, next);
    // Quest and state are copied, as the answer comes later. Without a Yes nothing is stored and
    // the notifier stays off.
    auto answered = [=](auto*, auto answer) {
        if (answer != DialogLayer::Yes) return;
        QuestReservationNotifier::setEnabled(true);
        setQuestPushSchedule(quest, next);
    };
    DialogLayer::showYesNoDialog(
        Quorvane::Localized::textOf("AreaListView", "PUSH_NOTIFICATION_SCHEDULE_MESSAGE"),
        engine::whileAlive(this, answered));
}

// The old subscription goes before the state changes, and the new one is asked for after saving.
void EventAreaListView::setQuestPushSchedule(int questId, QuestPushStatus status) {
    QuestReservationNotifier::unsubscribe(questId);
    auto* reminder = PushNotificationQuestScheduleModel::create(questId);
    reminder->setQuestPushStatus(status);
    reminder->setUpdateDate(reminder->getRecentStartDate());
    // The list is read again just after a successful save. Otherwise the rows are redrawn below
    // from the reminders known before.
    if (reminder->save()) questSchedules = PushNotificationQuestScheduleModel::getAllQuestSchedules();
    QuestReservationNotifier::subscribe(questId);
    tableView->updateAllUsedCells();
}

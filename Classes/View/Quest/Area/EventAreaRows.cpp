// A quest that is there for a time: its picture, and what keeps it closed.
#include "Classes/View/Quest/Area/AreaBanner.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"

#include <limits>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::String;

namespace {

// Looks a text up by its key in the "AreaListView" group, the one group this part of the list
// takes its words from.
std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// ---- What keeps it closed ----

std::string hoursOf(GuerillaAreaModel* hourly) {
    // The next start, counted from now, is held against the moment the quest leaves the list. A
    // start exactly at that moment still counts as coming again; a later one gives the closing
    // text instead of hours.
    const bool comesAgain = hourly->getStart(DateTime::now(true)) <= hourly->getViewClose();
    return comesAgain ? nextHoursOf(*hourly) : text("GUERILLA_TERM_CLOSED");
}

// Finds the reason to show on the banner and writes it into one of two sets of parts, those ending
// in 4 or in 5. An empty reason hides both locks. It has to run after showRemaining, since it may
// hide "remaining" again.
void showLock(const ListRow& row, EventAreaModel* area, int needed, bool hasDetail) {
    UILayer* banner = row.content;
    // Beside the button for details there is less room.
    const std::string kind = hasDetail ? "4" : "5";
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    // The cast gives null for a quest without hours, so such a quest can't be out of hours.
    const bool isOutOfHours = hourly && !hourly->isAvailable();
    // The largest int means that no rank is needed. With 30 needed, rank 29 is too low and rank 30
    // is enough.
    const bool isRankTooLow = needed != std::numeric_limits<int>::max() && My::player()->getRank() < needed;
    // Set when neither rank nor hours explain the closure, so the period's text can't replace
    // either of them.
    const bool isOutOfPeriod = !isRankTooLow && !isOutOfHours && !area->isAvailable();

    // The last reason counts.
    std::string why;
    // Each line may overwrite the one before. A quest out of its hours that also needs a higher
    // rank shows the rank; one with a countdown shows its opening date, whatever came earlier.
    if (isOutOfHours) why = hoursOf(hourly);
    if (isRankTooLow) why = Quorvane::Number::format(needed, text("RANK_CONDITION"));
    if (isOutOfPeriod) why = periodOf(*area, "EVENT_QUEST_SCHEDULE_TERM");
    if (area->isReachLimit())
        why = String::format(toPlayersHour(area->getResetTime()), text("DAILY_LIMIT_RESET_TIME"));
    const bool counts = area->shouldShowCountdown();
    if (counts) why = area->getStart().toDisplayString(text("QUEST_OPEN_DATE"));

    banner->setShown("lock4", hasDetail && !why.empty());
    banner->setShown("lock5", !hasDetail && !why.empty());
    banner->setText("unlock_terms" + kind, why);
    banner->setShown("unlock_countdown" + kind, counts);
    if (counts) {
        // The label is filled and outlined just when it is on show.
        auto* label = banner->GetUIComponent<engine::Label>("unlock_countdown" + kind);
        label->setString(String::format(AreaListView::getRemainingTimeString(area->getStart().getTimeSpan()),
                                        text("QUEST_OPEN_COUNTDOWN")));
        outlineCaption(label, 28, {136, 127, 3, 255});
    }
    if (isOutOfHours || isOutOfPeriod) banner->setShown("remaining", false);
    // A quest outside its period takes no taps unless it counts down. One closed by rank, hours or
    // daily limit stays enabled, so a tap on it still arrives.
    row.root->setEnabled(!isOutOfPeriod || counts);
    if (isRankTooLow) hideOffers(banner);
}

}  // namespace

engine::TableViewCell* EventAreaListView::createAreaCell(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Quest_EventItem_Banner.ccbi");
    UILayer* banner = row.content;
    EventAreaModel* area = rowAt(index);
    const QuestSigns& seen = signs.of(area);
    fillAreaBanner(banner, area, seen);
    showRemaining(banner, "remaining", area, seen.bonusEnd);
    const bool hasDetail = !area->getDetailPageUrl().empty() || !area->getIntroduction().empty();
    banner->AddInputDelegate("QuestInfo", this);
    // The tag carries the row's index, by which showDetail finds the quest. It is set anew
    // whenever the cell is built.
    banner->GetUIComponent("QuestInfo")->setTag(static_cast<int>(index));
    banner->setShown("QuestInfo", hasDetail);
    showLock(row, area, seen.neededRank, hasDetail);
    // Read back from the banner and not worked out again, because both showRemaining and showLock
    // decide whether "remaining" shows. Moved above showLock, this would keep "limit" on show for
    // a quest out of its hours.
    banner->setShown("limit", banner->GetUIComponent("remaining")->isVisible());
    if (Quorvane::MyBase::application()->isTestPlayMode()) {
        banner->setText("description", area->getName());
        banner->setText("description_hide", area->getName());
    }
    return row.cell;
}

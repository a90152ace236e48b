// A quest that is there for a time: its picture, and what keeps it closed.
#include "Classes/View/Quest/Area/AreaSigns.h"
#include "Classes/View/Quest/Area/DifficultyStrip.h"
#include "Classes/View/Quest/Area/EventAreaListView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/OutlinedCaption.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <limits>
#include <map>

using Drelm::Framework::UI::UILayer;
using engine::Color3B;
using Quorvane::DateTime;
using Quorvane::String;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// ---- Who may be won there ----

struct Prize {
    std::string text;
    Color3B color;
};

std::vector<Prize> prizesOf(AreaModel* area) {
    static const std::map<UnitColor, Color3B> colors = {{UnitColor::Red, {255, 91, 59}},
                                                        {UnitColor::Green, {0, 238, 51}},
                                                        {UnitColor::Blue, {0, 238, 253}},
                                                        {UnitColor::Yellow, {255, 255, 0}}};
    std::vector<Prize> prizes;
    for (int id : area->getBossDropIds()) {
        UnitModel* unit = UnitModel::createFromId(id);
        if (!unit) continue;
        auto color = colors.find(unit->getColor());
        prizes.push_back(
            {Quorvane::Number::format(unit->getRarity(), text("DROP_UNIT_RARITY")) + " " + unit->getName(),
             color == colors.end() ? Color3B::white : color->second});
    }
    return prizes;
}

void showPrize(engine::Label* label, const Prize& prize) {
    constexpr float kWidth = 380;
    label->setDimensions(0, 0);
    label->setString(prize.text);
    ViewHelper::unitLabelShorten(label, kWidth);
    label->setColor(prize.color);
}

// One, or up to four in turn; more than that say nothing.
void showDescription(UILayer* banner, AreaModel* area) {
    constexpr std::size_t kMost = 4;
    auto* label = banner->GetUIComponent<engine::Label>("description");
    if (!label) return;
    std::vector<Prize> prizes = prizesOf(area);
    if (prizes.empty() || prizes.size() > kMost) return label->setString(area->getDescription());
    if (prizes.size() == 1) return showPrize(label, prizes[0]);
    label->setOpacity(0);
    label->setTag(0);
    auto next = [label, prizes = std::move(prizes)] {
        const int turn = label->getTag();
        showPrize(label, prizes[static_cast<std::size_t>(turn)]);
        label->setTag((turn + 1) % static_cast<int>(prizes.size()));
    };
    label->runAction(engine::RepeatForever::create(
        engine::Sequence::create(engine::CallFunc::create(next), engine::FadeIn::create(0.5f),
                                 engine::DelayTime::create(1), engine::FadeOut::create(0.5f))));
}

// ---- What keeps it closed ----

std::string hoursOf(GuerillaAreaModel* hourly) {
    const DateTime now = DateTime::now(true);
    if (hourly->getViewClose() < hourly->getStart(now)) return text("GUERILLA_TERM_CLOSED");
    return String::format(hourly->getStart(now).toString("%H:%M"), hourly->getEnd(now).toString("%H:%M"),
                          text("GUERILLA_TERM"));
}

std::string datesOf(AreaModel* area) {
    auto* weekly = dynamic_cast<WeeklyAreaModel*>(area);
    const DateTime start = weekly ? weekly->getRecentStart() : area->getStart();
    const DateTime end = weekly ? weekly->getRecentEnd() : area->getEnd();
    return String::format(AreaListView::getPeriodText(start), AreaListView::getPeriodText(end),
                          text("EVENT_QUEST_SCHEDULE_TERM"));
}

void showLock(const ListRow& row, EventAreaModel* area, bool hasDetail) {
    UILayer* banner = row.content;
    // Beside the button for details there is less room.
    const std::string kind = hasDetail ? "4" : "5";
    auto* hourly = dynamic_cast<GuerillaAreaModel*>(area);
    const bool isOutOfHours = hourly && !hourly->isAvailable();
    const int needed = neededRankOf(area);
    const bool isRankTooLow = needed != std::numeric_limits<int>::max() && My::player()->getRank() < needed;
    const bool isOutOfPeriod = !isRankTooLow && !isOutOfHours && !area->isAvailable();

    // The last reason counts.
    std::string why;
    if (isOutOfHours) why = hoursOf(hourly);
    if (isRankTooLow) why = Quorvane::Number::format(needed, text("RANK_CONDITION"));
    if (isOutOfPeriod) why = datesOf(area);
    if (area->isReachLimit()) why = String::format(area->getResetTime(), text("DAILY_LIMIT_RESET_TIME"));
    const bool counts = area->shouldShowCountdown();
    if (counts) why = area->getStart().toString(text("QUEST_OPEN_DATE"));

    banner->setShown("lock4", hasDetail && !why.empty());
    banner->setShown("lock5", !hasDetail && !why.empty());
    banner->setText("unlock_terms" + kind, why);
    banner->setShown("unlock_countdown" + kind, counts);
    if (counts) {
        auto* label = banner->GetUIComponent<engine::Label>("unlock_countdown" + kind);
        label->setString(String::format(AreaListView::getRemainingTimeString(area->getStart().getTimeSpan()),
                                        text("QUEST_OPEN_COUNTDOWN")));
        outlineCaption(label, 28, {136, 127, 3, 255});
    }
    if (isOutOfHours || isOutOfPeriod) banner->setShown("remaining", false);
    row.root->setEnabled(!isOutOfPeriod || counts);
    if (!isRankTooLow) return;
    banner->setShown("Beginner", false);
    banner->setShown("statusIcon", false);
    banner->GetUIComponent("bonusAnchor")->removeAllChildren();
}

}  // namespace

engine::TableViewCell* EventAreaListView::createAreaCell(engine::TableView* table, long index) {
    auto row = listRow(table, index, "View/Quest_EventItem_Banner.ccbi");
    UILayer* banner = row.content;
    EventAreaModel* area = rowAt(index);
    banner->setText("titleLbl", area->getName());
    if (!area->getImageFilename().empty())
        banner->setPicture("banner", ImageStore::getImage(area->getImageFilename()));
    banner->setShown("Beginner", isBeginner(My::player()->getRank()) && !area->getBeginnerBonuses().empty());
    showLimitedBonuses(banner, area);
    showDescription(banner, area);
    showDifficulties(banner->GetChildLayer("difficulty"), area);
    showBonuses(banner, area);
    showRemaining(banner, "remaining", area);
    showStatus(banner, area->getStatus());

    const QuestTarget target = area->getTarget();
    banner->setShown("frame", target == QuestTarget::Everyone);
    banner->setShown("frame_solo", target == QuestTarget::SingleOnly);
    banner->setShown("frame_multi", target == QuestTarget::MultiOnly || target == QuestTarget::PublicOnly);
    banner->setShown("frame_line", target == QuestTarget::LineOnly);

    const bool hasDetail = !area->getDetailPageUrl().empty() || !area->getIntroduction().empty();
    banner->AddInputDelegate("QuestInfo", this);
    banner->GetUIComponent("QuestInfo")->setTag(static_cast<int>(index));
    banner->setShown("QuestInfo", hasDetail);
    showLock(row, area, hasDetail);
    banner->setShown("limit", banner->GetUIComponent("remaining")->isVisible());
    if (Quorvane::MyBase::application()->isTestPlayMode()) {
        banner->setText("description", area->getName());
        banner->setText("description_hide", area->getName());
    }
    return row.cell;
}

// The special tile: which of the special quests are open, one after another.
#include "Classes/Keeper/Quest/QuestTiles.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/TimedActions.h"

#include <optional>

using Drelm::Framework::UI::UILayer;
using engine::DelayTime;
using engine::FadeIn;
using engine::FadeOut;
using Quorvane::DateTime;
using Feature = UnlockContentsModel::Function;

namespace {

// Pending counts as unlocked, so a feature shows on the tile even before the player has seen its
// lock burst.
bool isUnlocked(Feature feature) {
    return UnlockContentsModel::getState(feature) != UnlockContentsModel::State::Locked;
}

// Null when that is of another kind.
template <class Area>
Area* firstVisible(QuestType type) {
    for (AreaModel* area : My::questsOf(type)) {
        // The first visible area decides; later ones are not tried when the cast fails.
        if (area->isVisible()) return dynamic_cast<Area*>(area);
    }
    return nullptr;
}

// One kind of special quests that are there for a time. All nodes of it begin with its name.
struct Kind {
    // The name leads to the nodes on the tile, the icon is a node inside the badge, and the text
    // is a key in the section QuestView.
    const char *name, *icon, *text;
    std::optional<DateTime> end;  // none: not open
    Feature feature;
    bool isNew;
};

// Kinds that aren't open are returned as well, without an end, because showEntries has to hide
// their nodes. The order of the list is the order of the turns.
std::vector<Kind> kindsOfNow() {
    auto* ranking = firstVisible<RankingAreaModel>(QuestType::Ranking);
    auto* raid = firstVisible<RaidAreaModel>(QuestType::Raid);
    // For the tower and total war being visible is enough. Ranking and raid must also be in their
    // Open state, or they are dropped below.
    auto* tower = firstVisible<EventAreaModel>(QuestType::Loop);
    auto* war = firstVisible<TotalWarAreaModel>(QuestType::TotalWar);
    if (ranking && ranking->getState() != RankingAreaModel::Open) ranking = nullptr;
    if (raid && raid->getState() != RaidAreaModel::Open) raid = nullptr;
    // Only the first board gives the tile its end and its mark for something new, however many
    // there are.
    const Vector<TraversalModel*> boards = TraversalModel::getAvailableSchedule();

    auto endOf = [](auto* event) { return event ? std::optional(event->getEnd()) : std::nullopt; };
    auto isNew = [](const AreaModel* area) { return area && !area->isEntered(); };
    // Total war is passed as not new, so it never brings up the exclamation mark.
    return {{"ranking", "rank", "RANKING_OPEN", endOf(ranking), Feature::Ranking, isNew(ranking)},
            {"raid", "raid", "RAID_OPEN", endOf(raid), Feature::Raid, isNew(raid)},
            {"traversal", "traversal", "TRAVERSAL_OPEN", endOf(boards.empty() ? nullptr : boards[0]),
             Feature::Traversal, !boards.empty() && boards[0]->getIsNew()},
            {"tower", "tower", "TOWER_OPEN", endOf(tower), Feature::Loop, isNew(tower)},
            {"totalwar", "totalwar", "TOTALWAR_OPEN", endOf(war), Feature::TotalWar, false}};
}

// The first of the calendar's kinds that the player can enter.
std::string bannerOf(const std::vector<Kind>& kinds) {
    // A feature in the list needs an end as well as being unlocked. Others, such as Accessor, Lock
    // and Event, only need to be unlocked.
    auto isOpen = [&](Feature feature) {
        for (const Kind& kind : kinds) {
            if (kind.feature == feature) return kind.end && isUnlocked(feature);
        }
        return isUnlocked(feature);
    };
    // A type without an entry, such as TotalWar, is passed over and can't give the tile its
    // picture.
    static const std::map<QuestType, Feature> features = {
        {QuestType::Ranking, Feature::Ranking},     {QuestType::Raid, Feature::Raid},
        {QuestType::Traversal, Feature::Traversal}, {QuestType::Loop, Feature::Loop},
        {QuestType::Accessor, Feature::Accessor},   {QuestType::Lock, Feature::Lock},
        {QuestType::Event, Feature::Event},         {QuestType::LockEvent, Feature::Event}};
    for (const QuestKeeper::SpecialTileData* data : QuestKeeper::getSpecialTileData()) {
        auto found = features.find(data->getQuestType());
        if (found == features.end() || !isOpen(found->second)) continue;
        if (!data->getTileImage().empty()) return ImageStore::getImage(data->getTileImage());
        // The first kind that can be entered settles it even without a picture. If a closed raid
        // comes first and then an open board without an image, the tile gets the default, and what
        // follows is not asked.
        break;
    }
    return "05_quest/Quest_Top/QuestTop_special.png";
}

// A clock beside the icon of what ends soon.
void showEnd(UILayer* badge, Node* icon, const DateTime& end) {
    const DateTime now = DateTime::now(true);
    // The last day is also soon, so blue must leave it out. An end in 20 hours gives the red
    // clock, one in two days the blue, and one in four days none, with the icon back at 5.
    const bool isLastDay = end < now.addDays(1), isSoon = end < now.addDays(3);
    badge->setShown("timer_red", isLastDay);
    badge->setShown("timer_blue", isSoon && !isLastDay);
    icon->setPositionX(isSoon ? 20 : 5);
}

// Each in its turn of five seconds; alone it stays.
void takeTurns(const std::vector<Node*>& nodes, int turn, int count) {
    constexpr int kTag = 100;
    for (Node* node : nodes) {
        // The tile is updated again and again, and without this a second cycle would run beside
        // the first. The old one may stop in the middle of a fade, hence the full opacity after
        // it.
        node->stopActionByTag(kTag);
        node->setOpacity(255);
        if (count < 2) continue;
        // A cycle lasts 5 * count seconds for every entry, which keeps them in step. With 3
        // entries, turn 1 waits 5 seconds, takes 5 to fade in, stay and fade out, and waits 5
        // more: 15 in all.
        auto* cycle = engine::RepeatForever::create(
            engine::Sequence::create(FadeOut::create(0), DelayTime::create(5.0f * static_cast<float>(turn)),
                                     FadeIn::create(1), DelayTime::create(3), FadeOut::create(1),
                                     DelayTime::create(5.0f * static_cast<float>(count - 1 - turn))));
        cycle->setTag(kTag);
        node->runAction(cycle);
    }
}

void showEntries(UILayer* tile, const std::vector<Kind>& kinds) {
    // Only open kinds are counted, and only they use up a turn below, so there is no empty gap. If
    // just raid and tower are open, they have turns 0 and 1 of 2.
    const auto count = static_cast<int>(
        std::count_if(kinds.begin(), kinds.end(), [](const Kind& kind) { return kind.end.has_value(); }));
    int turn = 0;
    for (const Kind& kind : kinds) {
        const std::string name = kind.name;
        tile->setShown(name + "_node", kind.end.has_value());
        if (!kind.end) continue;
        UILayer* badge = tile->GetChildLayer(name + "_badge");
        // The badge holds the icons of all kinds, so the others must be hidden.
        for (const Kind& other : kinds) badge->setShown(other.icon, &other == &kind);
        tile->setText(name + "_label", Quorvane::Localized::textOf("QuestView", kind.text));
        Node* icon = badge->GetUIComponent(kind.icon);
        // This sets which clock is visible, while the turns change only the opacity. A hidden
        // clock therefore stays hidden when its turn comes.
        showEnd(badge, icon, *kind.end);
        takeTurns({tile->GetUIComponent(name + "_label"), icon, badge->GetUIComponent("timer_red"),
                   badge->GetUIComponent("timer_blue")},
                  turn++, count);
    }
}

}  // namespace

// Badges and banner are renewed on each call. Without entries, the nodes of the single kinds and
// their running cycles stay as they are.
void QuestView::updateSpecialButtons(bool withEntries) {
    UILayer* tile = tileLayer->GetChildLayer("Special");
    const std::vector<Kind> kinds = kindsOfNow();
    const float top = tile->getContentSize().height - 10;
    // Made on the first call and kept; later calls only change whether it is visible.
    if (!specialBadge) {
        specialBadge = Badge::create();
        specialBadge->setPosition(tile->getContentSize().width - 10, top);
        specialBadge->showExclamation();
        tile->addChild(specialBadge);
    }
    specialBadge->setVisible(std::any_of(kinds.begin(), kinds.end(), [](const Kind& kind) {
        return kind.end && kind.isNew && isUnlocked(kind.feature);
    }));

    if (!accessorDailyBadge) {
        accessorDailyBadge = Quorvane::QuorSprite::create("05_quest/accessor_daily_topbadge.png");
        accessorDailyBadge->setPosition(60, top);
        tile->addChild(accessorDailyBadge);
    }
    const Vector<AreaModel*> daily = My::questsOf(QuestType::DailyAccessor);
    // Shown while at least one daily quest is still below its limit. With no daily quests at all
    // it is hidden, as any_of is false for an empty list.
    accessorDailyBadge->setVisible(
        isUnlocked(Feature::Accessor) &&
        std::any_of(daily.begin(), daily.end(), [](AreaModel* area) { return !area->isReachLimit(); }));

    tile->GetChildLayer("bannerLayer")->setPicture("banner", bannerOf(kinds));
    if (withEntries) showEntries(tile, kinds);
}

// An event whose points fill gauges, and what the battle has added to them. In a loop the local store keeps
// where it began and what has come since, so that each result shows the whole way.
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Result/LoopStore.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventReward.h"

#include <algorithm>

using engine::Value;
using Quorvane::Fields;
using Information = BattleInformationModel;

namespace {

constexpr const char *kEvent = "DEFRAG_ID", *kStartPoint = "DEFRAG_START_POINT",
                     *kStartGauge = "DEFRAG_START_GAUGE", *kBonuses = "DEFRAG_BONUSES",
                     *kRewards = "DEFRAG_REWARDS", *kShortGoals = "DEFRAG_SHORT_GOAL";

bool isLoopOn() {
    return AutoPlayModel::getAutomaticallyLoop();
}

// The records that the loop has kept, then the new ones. `isKept`: which of these stay for the next battle.
template <class IsKept>
std::vector<Fields> addToStored(const char* key, const std::vector<Fields>& records, IsKept isKept) {
    // Stored records are read even when the loop is off, so a result after its last battle still
    // includes them.
    ValueMap stored = readStored(key);
    std::vector<Fields> all = Fields(stored).list();
    for (const Fields& record : records) {
        all.push_back(record);
        // A record that isn't kept is still part of this result, but the next battle won't find it
        // in the store.
        if (isLoopOn() && isKept(record)) appendStored(stored, record.raw());
    }
    if (isLoopOn()) writeStored(key, stored);
    return all;
}

}  // namespace

void BattleResultKeeper::analyzeDefragEventData(const Fields& data) {
    Information* battle = battleInformationModel;
    PlayerModel* player = My::player();
    battle->defragConditionPoints.clear();
    battle->defragRewards.clear();
    My::defragEventReward().clear();
    // Points and rewards of an earlier event are cleared before the lookup, so an unknown event
    // leaves none of them behind.
    player->setDefragEventScheduleId(-1);
    DefragEventModel* event = DefragEventModel::createFromId(data.number("defrag_ops_schedule_id"));
    if (!event) return;
    // So many gauges are full: the next one is being filled.
    const int last = event->getMaxGauge();
    // With 5 gauges, 0 full gives gauge 1, 3 full give 4, and 5 full stay at 5 instead of pointing
    // past the last.
    const auto gaugeAfter = [last](int full) { return std::min(full + 1, last); };
    startPoint = data.bigNumber("before_point");
    startGauge = gaugeAfter(data.number("before_achievement_gauge"));
    endPoint = data.bigNumber("after_point");
    endGauge = gaugeAfter(data.number("after_achievement_gauge"));
    // Must come after the start values are read, because it may replace them with those of the
    // loop's first battle, and before the check and the gauge list below, which work from them.
    rememberStart(event->getId());
    player->setDefragEventPoints(endPoint);
    player->setDefragEventGauge(endGauge);
    // The player already has the new points here. defragEventModel stays null, so the screens see
    // no event.
    if (startPoint >= event->getGaugeMaxPoint(last)) return;  // nothing was left to fill

    defragEventModel = event;
    // Starting in gauge 2 and ending in 4 gives three places in each list. The maximum guarantees
    // at least one place.
    for (int gauge = startGauge; gauge <= std::max(startGauge, endGauge); ++gauge) {
        gaugeMins.push_back(event->getGaugeStartPoint(gauge));
        gaugeMaxes.push_back(event->getGaugeMaxPoint(gauge));
    }
    readConditionPoints(data);
    readGaugeRewards(data);
}

// Of the loop's first battle, if there is a loop.
void BattleResultKeeper::rememberStart(int eventId) {
    // The event id doubles as the default, so an empty store counts as a match and only a
    // different stored event makes the old loop data go.
    if (TemporaryStoreModel::getIntegerForKey(kEvent, eventId) != eventId)
        DefragEventModel::deleteAutoPlayDefragResult();
    const bool isFirst = TemporaryStoreModel::getStringForKey(kEvent, "").empty();
    if (isFirst && isLoopOn()) {
        TemporaryStoreModel::setIntegerForKey(kEvent, eventId);
        TemporaryStoreModel::setLongForKey(kStartPoint, startPoint);
        TemporaryStoreModel::setIntegerForKey(kStartGauge, startGauge);
    } else {
        // The answer's own values are the defaults, so a battle outside a loop with nothing stored
        // keeps its own start.
        startPoint = TemporaryStoreModel::getLongForKey(kStartPoint, startPoint);
        startGauge = TemporaryStoreModel::getIntegerForKey(kStartGauge, startGauge);
    }
}

void BattleResultKeeper::readConditionPoints(const Fields& data) {
    std::vector<std::pair<std::string, long long>>& points = battleInformationModel->defragConditionPoints;
    ValueMap stored = readStored(kBonuses);
    // Sums left by a loop keep growing even if the loop has just been switched off, so its last
    // battle is added too.
    const bool isKept = isLoopOn() || !stored.empty();
    for (const auto& [condition, sum] : stored) points.emplace_back(condition, sum.asLong());
    for (const Fields& bonus : data.list("condition_points")) {
        const std::string condition = bonus.text("condition");
        // Conditions are merged only while sums are kept: 300 stored and 120 new become one entry
        // of 420. Otherwise each record gets its own entry, even when two name the same condition.
        const auto same = std::find_if(points.begin(), points.end(),
                                       [&](const auto& known) { return isKept && known.first == condition; });
        if (same == points.end())
            points.emplace_back(condition, bonus.bigNumber("point"));
        else
            same->second += bonus.bigNumber("point");
    }
    gainedPoint = 0;
    for (const auto& [condition, sum] : points) {
        // Runs over the stored sums as well, so in a loop this is the gain of all its battles,
        // matching the remembered start point.
        gainedPoint += sum;
        // `sum` already includes the stored part, so it replaces the old value; adding it would
        // count earlier battles twice.
        if (isKept) stored[condition] = sum;
    }
    if (isKept) writeStored(kBonuses, stored);
}

void BattleResultKeeper::readGaugeRewards(const Fields& data) {
    const auto always = [](const Fields&) { return true; };
    // Every reward is kept, so the rewards of a loop pile up under their gauges from battle to
    // battle.
    for (const Fields& record : addToStored(kRewards, data.list("rewards"), always)) {
        auto reward = RefPtr<Information::DefragGiftItemModel>::adopt(new Information::DefragGiftItemModel);
        reward->initItem(record.text("type"), readRewardNumbers(record));
        reward->isShortGoal = record.flag("is_short_goal");
        reward->rewardId = record.number("defrag_ops_reward_id");
        battleInformationModel->defragRewards[record.number("gauge")].pushBack(reward);
    }
    if (data.isMap("next_reward")) nextReward = readReward(data.part("next_reward"));
    // Goals up to the gauge now being filled are carried on. One further ahead is shown this time
    // only, and appears again only if a later answer lists it. This relies on endGauge having been
    // set by analyzeDefragEventData.
    const auto isReached = [this](const Fields& goal) { return goal.number("gauge") <= endGauge; };
    shortGoalRewards.clear();
    for (const Fields& record : addToStored(kShortGoals, data.list("short_goal_rewords"), isReached)) {
        if (GiftItemModel* reward = readReward(record))
            shortGoalRewards[record.number("gauge")].pushBack(reward);
    }
}

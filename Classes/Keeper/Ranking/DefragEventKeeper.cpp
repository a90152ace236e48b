#include "Classes/Keeper/Ranking/DefragEventKeeper.h"

#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <cstdlib>

void DefragEventKeeper::inquireRewardList() {
    auto tell = [this] {
        if (delegate) delegate->successRewardList();
    };
    if (!My::defragEventReward().empty() && My::player()->getDefragEventScheduleId() == event->getId()) {
        rewards = My::defragEventReward();
        return tell();
    }
    auto done = [this, tell](const Fields& answer) {
        readRewards(answer);
        tell();
    };
    ask("quest/defrag_reward_list", {{"defrag_ops_schedule_id", event->getId()}}, done, [this](int code) {
        if (delegate) delegate->failRewardList(code);
    });
}

void DefragEventKeeper::readRewards(const Fields& answer) {
    PlayerModel* player = My::player();
    player->setDefragEventScheduleId(event->getId());
    player->setDefragEventPoints(answer.bigNumber("point"));
    player->setDefragEventGauge(answer.number("achievement_gauge") + 1);
    rewards.clear();
    for (const Fields& gauge : answer.list("rewards")) {
        for (const auto& [name, record] : gauge.members("gauge_rewards")) {
            GiftItemModel* item = readReward(record);
            if (!item) continue;
            Reward* reward = engine::pooled(RefPtr<Reward>::adopt(new Reward));
            reward->order = std::atoi(name.c_str());
            reward->gauge = gauge.number("gauge");
            reward->remainingPoints = gauge.bigNumber("remaining_points");
            reward->item = item;
            reward->isShortGoal = record.flag("is_short_goal");
            rewards.pushBack(reward);
        }
    }
    engine::sortByKey(
        rewards, [](const Reward* reward) { return std::make_pair(!reward->isShortGoal, reward->order); });
    My::defragEventReward() = rewards;
}

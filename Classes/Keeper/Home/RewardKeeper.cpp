#include "Classes/Keeper/Home/RewardKeeper.h"

#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/SettingsStore.h"

void RewardKeeper::recieveScratchReward(int scratchId, int price) {
    auto done = [this, price](const Fields& answer) {
        My::player()->setBit(My::player()->getBit() - price);
        for (const auto& [name, record] : answer.members("scratch_gifts")) {
            if (!record.isMap()) continue;
            GiftItemModel* reward = readReward(record, "gift_");
            rewards.pushBack(reward ? reward : GiftItemModel::create());
        }
        if (const auto next = answer.date("scratch_next_receive_time")) {
            My::player()->getNextRewardAvailableTimes()[RewardAvailableType::Scratch] = *next;
            engine::SettingsStore::setInt(
                "REWARD_RECEIVE_INTERVAL_HOME",
                static_cast<int>(next->getTimeSpanIn(Quorvane::TimeUnits::Seconds)));
        }
        if (delegate) delegate->successReceiveReward();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failReceiveReward(code);
    };
    send("scratch/draw", {{"scratch_id", scratchId}}, done, failed);
}

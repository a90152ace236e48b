#include "Classes/Keeper/Raid/RaidBossListKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Raid/RaidCollection.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"

RaidBossListKeeper::RaidBossListKeeper(BattleInformationModel* information) : information(information) {
    if (auto* raid = dynamic_cast<RaidAreaModel*>(information->getArea())) raidId = raid->getRaidId();
}

void RaidBossListKeeper::inquire(const std::string& path, engine::ValueMap parameters,
                                 void (RaidBossListKeeper::*read)(const Fields&), void (Delegate::*done)(),
                                 void (Delegate::*failed)(int)) {
    auto answered = [this, read, done](const Fields& answer) {
        (this->*read)(answer);
        if (answer.has("raid_status")) PlayerTransformHelper::transformRaids(answer);
        if (Delegate* screen = delegate) (screen->*done)();
    };
    auto refused = [this, failed](int code) {
        if (Delegate* screen = delegate) (screen->*failed)(code);
    };
    send(path, std::move(parameters), answered, refused);
}

void RaidBossListKeeper::bossList() {
    inquire("raid/list", {}, &RaidBossListKeeper::readBosses, &Delegate::successBossList,
            &Delegate::failBossList);
}

void RaidBossListKeeper::history() {
    inquire("raid/history", {}, &RaidBossListKeeper::readHistory, &Delegate::successHistory,
            &Delegate::failHistory);
}

void RaidBossListKeeper::rewardList() {
    inquire("raid/reward_list", {{"raid_id", raidId}}, &RaidBossListKeeper::readRewards,
            &Delegate::successRewardList, &Delegate::failRewardList);
}

void RaidBossListKeeper::collect(RaidModel* raid) {
    collecting = raid;
    inquire("raid/collect", {{"raid_discovery_id", raid->getRaidDiscoveryId()}},
            &RaidBossListKeeper::readCollection, &Delegate::successCollect, &Delegate::failCollect);
}

Vector<RaidModel*> RaidBossListKeeper::readRaids(const Fields& list) const {
    Vector<RaidModel*> raids;
    for (const Fields& record : list.list()) raids.pushBack(readRaid(raidId, record));
    return raids;
}

void RaidBossListKeeper::readBosses(const Fields& answer) {
    active = readRaids(answer.part("list"));
}

void RaidBossListKeeper::readHistory(const Fields& answer) {
    closed = readRaids(answer.part("history"));
}

void RaidBossListKeeper::readRewards(const Fields& answer) {
    rewards.clear();
    for (const Fields& record : answer.list("total_point_reward_list")) {
        GiftItemModel* gift = readReward(record);
        if (!gift) continue;
        auto reward = RefPtr<Reward>::adopt(new Reward);
        reward->points = record.number("points");
        reward->giftItem = gift;
        rewards.pushBack(reward);
    }
}

void RaidBossListKeeper::readCollection(const Fields& answer) {
    collected = collectRaid(collecting, answer);
}

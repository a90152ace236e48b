#include "Classes/Keeper/Raid/RaidBossListKeeper.h"

#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Raid/RaidCollection.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"

RaidBossListKeeper::RaidBossListKeeper(BattleInformationModel* information) : information(information) {
    if (auto* raid = dynamic_cast<RaidAreaModel*>(information->getArea())) raidId = raid->getRaidId();
}

RaidBossListKeeper::Done RaidBossListKeeper::answered(void (RaidBossListKeeper::*read)(const Fields&),
                                                      void (Delegate::*done)()) {
    return [this, read, done](const Fields& answer) {
        (this->*read)(answer);
        if (answer.has("raid_status")) PlayerTransformHelper::transformRaids(answer);
        if (Delegate* screen = delegate) (screen->*done)();
    };
}

RaidBossListKeeper::Failed RaidBossListKeeper::refused(void (Delegate::*failed)(int)) {
    return [this, failed](int code) {
        if (Delegate* screen = delegate) (screen->*failed)(code);
    };
}

void RaidBossListKeeper::bossList() {
    ask("raid/list", {}, answered(&RaidBossListKeeper::readBosses, &Delegate::successBossList),
        refused(&Delegate::failBossList));
}

void RaidBossListKeeper::history() {
    ask("raid/history", {}, answered(&RaidBossListKeeper::readHistory, &Delegate::successHistory),
        refused(&Delegate::failHistory));
}

void RaidBossListKeeper::rewardList() {
    ask("raid/reward_list", {{"raid_id", raidId}},
        answered(&RaidBossListKeeper::readRewards, &Delegate::successRewardList),
        refused(&Delegate::failRewardList));
}

void RaidBossListKeeper::collect(RaidModel* raid) {
    collecting = raid;
    send("raid/collect", {{"raid_discovery_id", raid->getRaidDiscoveryId()}},
         answered(&RaidBossListKeeper::readCollection, &Delegate::successCollect),
         refused(&Delegate::failCollect));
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

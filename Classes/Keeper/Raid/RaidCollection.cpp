#include "Classes/Keeper/Raid/RaidCollection.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Raid/RaidCollectModel.h"
#include "Classes/models/Raid/RaidModel.h"

using Quorvane::Fields;
using AccessionBonus = RaidCollectModel::AccessionBonus;

namespace {

// An attack booster's extra is told apart.
long long sum(const Fields& share) {
    return share.bigNumber("boost") + share.bigNumber("normal");
}

void readShares(const Fields& answer, RaidCollectModel* model) {
    static constexpr struct {
        const char* name;
        void (RaidCollectModel::*set)(int);
    } kShares[] = {
        {"chips_mvp", &RaidCollectModel::setChipsMvp},
        {"chips_semi_mvp", &RaidCollectModel::setChipsSemiMvp},
        {"chips_discovery", &RaidCollectModel::setChipsDiscovery},
        {"chips_participation", &RaidCollectModel::setChipsParticipation},
        {"points_remaining_minutes", &RaidCollectModel::setPointsRemainingMinutes},
    };
    for (const auto& share : kShares) (model->*share.set)(static_cast<int>(sum(answer.part(share.name))));
    model->setPointsDamege(sum(answer.part("points_damage")));
    model->setPointsInviteBonus(answer.part("points_invite_bonus").number("points"));
}

void readFinder(const Fields& answer, const RaidModel* raid, RaidCollectModel* model) {
    if (answer.has("host_experience")) {
        model->setHostExperience(answer.number("host_experience"));
        StageModel* stage = StageModel::create(raid->getAreaId(), raid->getStageId(), nullptr);
        model->setShouldShowExperience(stage && stage->getRankExperience() > 0);
    }
    if (!answer.isMap("player")) return;
    const Fields after = answer.part("player").part("after");
    model->setStartRank(answer.part("player").part("before").number("rank"));
    model->setEndRank(after.number("rank"));
    PlayerModel* player = My::player();
    player->setRank(after.number("rank"));
    player->setRankExperience(after.number("exp"));
    player->setEnergy(after.number("current_stamina"));
}

void give(const ItemModel* item) {
    ItemModel* owned = My::itemOf(item->getCode());
    if (!owned) {
        owned = ItemModel::createFromId(item->getId(), false);
        My::items().pushBack(owned);
    }
    owned->setCount(owned->getCount() + item->getCount());
}

void readItems(const Fields& records, bool isGiven, Vector<ItemModel*>& items) {
    for (const Fields& record : records.list()) {
        ItemModel* item = ItemModel::createFromId(record.number("item_id"), false);
        if (!item) continue;
        item->setCount(record.number("item_count"));
        items.pushBack(item);
        if (isGiven) give(item);
    }
}

void readMilestones(const Fields& records, AccessionBonus::Kind kind, const char* threshold,
                    Vector<AccessionBonus*>& bonuses) {
    for (const Fields& record : records.list()) {
        AccessionBonus* bonus = AccessionBonus::create(kind, record.number(threshold));
        for (const Fields& gift : record.list("gifts")) bonus->rewardTitles.push_back(gift.text("title"));
        bonuses.pushBack(bonus);
    }
}

}  // namespace

RaidCollectModel* collectRaid(RaidModel* raid, const Fields& answer) {
    using Result = RaidCollectModel::BattleResultType;
    RaidCollectModel* model = RaidCollectModel::create();
    if (answer.has("links")) {
        const int links = answer.number("links");
        model->setLinks(links);
        model->setBattleResult(links != 0 ? Result::Lose : Result::Win);
        My::player()->addLink(links);
    }
    readShares(answer, model);
    model->setMy(raid->isMy());
    if (raid->isMy()) readFinder(answer, raid, model);
    if (!answer.has("rewards")) return model;

    const bool isFirstTime = !raid->isRewardFetched();
    raid->setRewardFetched(true);
    const Fields rewards = answer.part("rewards"), defeat = rewards.part("defeat");
    readItems(defeat.part("items_discovery"), isFirstTime, model->getItemsDiscovery());
    readItems(defeat.part("items_mvp"), isFirstTime, model->getItemsMvp());
    readItems(defeat.part("items_participation"), isFirstTime, model->getItemsParticipation());
    Vector<AccessionBonus*> bonuses;
    readMilestones(rewards.part("defeated_enemies"), AccessionBonus::DefeatedEnemies, "defeated_enemies",
                   bonuses);
    readMilestones(rewards.part("points"), AccessionBonus::Points, "points", bonuses);
    model->setAccessionBonus(bonuses);
    return model;
}

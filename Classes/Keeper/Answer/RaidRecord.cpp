#include "Classes/Keeper/Answer/RaidRecord.h"

#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::Fields;

namespace {

RaidModel::State stateOf(const Fields& record) {
    if (!record.flag("reward_collectable")) return RaidModel::State::Ongoing;
    return record.text("defeated_date").empty() ? RaidModel::State::Escaped : RaidModel::State::Defeated;
}

}  // namespace

RaidModel* readRaid(int raidId, const Fields& record) {
    const UnitColor color = UnitModel::toColor(record.text("color"));
    RaidModel* raid = RaidModel::createFromId(raidId, record.number("quest_id"), record.number("stage_id"),
                                              record.number("level"), color);
    raid->setUnitId(record.number("character_id"));
    raid->setColor(color);
    raid->setRaidDiscoveryId(record.number("raid_discovery_id"));
    raid->setHostId(record.number("player_id"));
    raid->setHostName(record.text("player_name"));
    raid->setCurrentHp(record.bigNumber("hp"));
    raid->setMaxHp(record.bigNumber("start_hp"));
    raid->setState(stateOf(record));
    if (auto date = record.date("open_until")) raid->setOpenUntil(*date);
    raid->setParticipants(record.number("participants"));
    raid->setFriend(record.flag("is_friend"));
    if (record.has("participation")) {
        const Fields own = record.part("participation");
        if (own.number("attacks") > 0 || raid->isMy()) raid->setJoin(true);
        raid->setChallenge(own.number("attacks"));
        raid->setBooster(own.flag("boost"));
        raid->setRewardFetched(own.flag("reward_fetched"));
        raid->setDealtDamage(own.bigNumber("dealt_damage"));
    }
    readNextCalls(record.part("help"), raid);
    return raid;
}

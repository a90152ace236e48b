#include "Classes/Battle/Mediator/BattleKeeper.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleStatistics.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>

using Battle::BattleNode;
using Quorvane::DateTime;

namespace {

constexpr const char* kReportedDamage = "RAID_REPORTED_DAMAGE";

DateTime fetchDate(const Quorvane::Fields& answer) {
    return answer.date("last_fetched_date").value_or(DateTime::now(true));
}

engine::ValueMap createStatistics() {
    const BattleNode* battle = BattleNode::getInstance();
    const Battle::Model* root = battle ? battle->GetModel() : nullptr;
    const Battle::Model* statistic = root ? partOf(root, "StatisticModel") : nullptr;
    if (!statistic) return {};
    engine::ValueMap statistics = describeStatistic(statistic);
    for (const char* other : {"autoplay_time", "autoplay_status", "battle_speed_2x"}) statistics.erase(other);
    engine::ValueVector party;
    for (const Battle::Model* unit : partsOf(partOf(root, "PartyModel"), "UnitModel")) {
        engine::ValueMap member = describeUnit(unit);
        for (const char* other : {"folder_unit_no", "skin_id"}) member.erase(other);
        party.push_back(std::move(member));
    }
    statistics["party"] = std::move(party);
    return statistics;
}

BattleKeeper::RaidEvent readEvent(const Quorvane::Fields& record) {
    BattleKeeper::RaidEvent event;
    event.helperCharacterId = record.number("helper_character_id");
    event.playerName = record.text("player_name");
    event.playerId = record.number("player_id");
    event.damage = record.bigNumber("damage");
    event.remainingHp = record.bigNumber("remaining_hp");
    event.time = record.number("time");
    event.participants = record.number("participants");
    if (record.has("type")) event.type = BattleKeeper::toRaidEventType(record.text("type"));
    return event;
}

// The boss is down already, whoever did it.
BattleKeeper::RaidEvent makeDefeat() {
    BattleKeeper::RaidEvent event;
    event.playerId = My::player()->getId();
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const auto units = party ? party->getUnitList() : std::vector<Battle::UnitNode*>();
    if (!units.empty()) event.helperCharacterId = units.front()->getUnitId();
    return event;
}

}  // namespace

int BattleKeeper::toRaidEventType(const std::string& text) {
    return text == "battle" ? 0 : text == "join" ? 1 : 2;
}

void BattleKeeper::sendRaidEvents(int discoveryId, int hostId, const DateTime& lastFetched) {
    auto done = [this](const Fields& answer) {
        std::vector<RaidEvent> events;
        if (answer.isMap("events")) {
            for (const auto& [name, list] : answer.members("events")) {
                for (const Fields& record : list.list()) events.push_back(readEvent(record));
            }
        }
        if (!delegate) return;
        if (BattleNode* battle = BattleNode::getInstance()) readNextCalls(answer.part("help"), battle);
        delegate->successRaidEvents(fetchDate(answer), events);
    };
    auto failed = [this](int code) {
        constexpr int kAlreadyOver = 3806;
        if (!delegate) return;
        if (code == kAlreadyOver) return delegate->successRaidEvents(DateTime::now(true), {makeDefeat()});
        delegate->failRaidEvents(code);
    };
    ask("raid/events",
        {{"raid_discovery_id", discoveryId},
         {"raid_host_id", hostId},
         {"last_fetched_date", lastFetched.toString()}},
        done, failed);
}

void BattleKeeper::sendRaidDamage(int discoveryId, int hostId, const DateTime& lastFetched, long long total) {
    const long long reported = TemporaryStoreModel::getLongForKey(kReportedDamage, 0);
    auto done = [this, total, reported](const Fields& answer) {
        TemporaryStoreModel::setLongForKey(kReportedDamage, std::max(total, reported));
        if (delegate) delegate->successSendRaidDamage(fetchDate(answer), {});
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failSendRaidDamage(code);
    };
    ask("raid/damage",
        {{"raid_discovery_id", discoveryId},
         {"raid_host_id", hostId},
         {"last_fetched_date", lastFetched.toString()},
         {"damage", std::max(0LL, total - reported)},
         {"total_damage", total},  // by it a turn counts once, also if its answer was lost
         {"statistics", createStatistics()}},
        done, failed);
}

void BattleKeeper::forgetReportedDamage() {
    TemporaryStoreModel::deleteFromDB(kReportedDamage);
}

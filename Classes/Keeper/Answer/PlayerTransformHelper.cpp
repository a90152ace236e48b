#include "Classes/Keeper/Answer/PlayerTransformHelper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::Fields;

namespace {

// The tickets that have recovered since the server counted them; the rest of the time goes on running.
void recoverTickets(PlayerModel* player, const DateTime& counted) {
    int elapsed = -static_cast<int>(counted.getTimeSpanIn(Quorvane::TimeUnits::Seconds));
    const int recovery = player->getRaidQuestTicketsRecoveryTime();
    if (recovery > 0 && elapsed > recovery) {
        const int tickets = player->getRaidQuestTickets(), most = player->getRaidQuestTicketsMax();
        if (tickets <= most) player->setRaidQuestTickets(std::min(tickets + elapsed / recovery, most));
        elapsed %= recovery;
    }
    player->setRaidQuestTicketTimerElapsed(elapsed);
}

}  // namespace

void PlayerTransformHelper::transformPolygons(const Fields& answer) {
    if (!answer.isMap("polygons")) return;
    const Fields polygons = answer.part("polygons");
    PlayerModel* player = My::player();
    player->setPolygonPurchased(polygons.number("polygon"));
    player->setPolygonAddition(polygons.number("polygon_addition"));
    player->setPolygonHandout(polygons.number("polygon_handout"));
    player->setPolygonReward(polygons.number("polygon_reward"));
}

void PlayerTransformHelper::transformEnergy(const Fields& answer, PlayerModel& player) {
    if (!answer.isMap("stamina")) return;
    const Fields energy = answer.part("stamina");
    player.setEnergy(energy.number("stamina"));
    player.setEnergyTimerMax(energy.number("recovery_speed_sec"));
    player.setEnergyTimerElapsed(energy.number("elapsed_time_sec"));
}

void PlayerTransformHelper::transformRaids(const Fields& answer) {
    if (!answer.has("raid_status")) return;
    const Fields status = answer.part("raid_status");
    PlayerModel* player = My::player();
    const engine::Vector<RaidAreaModel*> raids = RaidAreaModel::getAvailableAreas();
    if (!raids.empty())
        takeRaidLimits(*raids.front());
    else if (player->getRaidQuestTicketsRecoveryTime() == 0)
        player->setRaidQuestTicketsRecoveryTime(1);
    if (status.has("boosts")) player->setRaidAttackBoosters(status.number("boosts"));
    if (status.has("tickets")) player->setRaidQuestTickets(status.number("tickets"));
    if (auto counted = status.date("tickets_updated_at")) recoverTickets(player, *counted);
    if (status.has("points")) player->setRaidPoints(status.bigNumber("points"));
    if (status.has("chips")) player->setDataChips(status.number("chips"));
}

void PlayerTransformHelper::takeRaidLimits(const RaidAreaModel& raid) {
    PlayerModel* player = My::player();
    player->setRaidQuestTicketsMax(raid.getTicketsMax());
    player->setRaidQuestTicketsRecoveryTime(raid.getTicketRecoveryInSeconds());
    player->setRaidAttackBoostersMax(raid.getBoosterMax());
}

void PlayerTransformHelper::transformTotalWars(const Fields& answer) {
    const Fields status = answer.part("total_war_status");
    PlayerModel* player = My::player();
    if (status.has("boost_level")) player->setTotalWarBoostLevel(status.number("boost_level"));
    if (status.has("max_damage")) player->setTotalWarMaxDamage(status.bigNumber("max_damage"));
    if (status.has("points")) player->setTotalWarPoints(status.bigNumber("points"));
    if (status.has("chips")) player->setTotalWarDataChips(status.number("chips"));
    if (status.has("max_hp")) player->setTotalWarCorpsMaxHp(status.bigNumber("max_hp"));
}

void PlayerTransformHelper::transformBeginnersBonus(const Fields& answer) {
    if (answer.list("beginners_bonus_items").empty()) return;
    for (const char* picture : {"UnlockLockQuest.png", "UnlockRankingQuest.png"})
        My::player()->getInformationBanners().push_back({picture, true});
}

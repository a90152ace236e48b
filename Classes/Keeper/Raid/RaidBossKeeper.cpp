/*
 * Fetches the present state of a raid boss and builds the short ranking that its screen shows. The
 * answer updates the boss in the battle information, if there is one, and refills participations
 * and participantCount. The delegate is told after all of this is in place.
 */
#include "Classes/Keeper/Raid/RaidBossKeeper.h"

#include "Classes/Keeper/Answer/PartyRecord.h"
#include "Classes/Keeper/Answer/PlayerTransformHelper.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Team/TeamModel.h"

using Quorvane::Fields;

namespace {

// Null for somebody who hasn't fought yet.
RaidParticipationsModel* readParticipation(const Fields& record) {
    if (!record.has("party")) return nullptr;
    RaidParticipationsModel* participation = RaidParticipationsModel::create();
    participation->setAttacks(record.number("attacks"));
    participation->setScore(record.bigNumber("dealt_damage"));
    participation->setPlayer(readRanker(record));
    const Party party = readRankersParty(record);
    participation->setTeam(party.team);
    participation->setHelper(party.helper);
    return participation;
}

}  // namespace

void RaidBossKeeper::bossShow(int raidDiscoveryId, int raidHostId) {
    auto done = [this](const Fields& answer) {
        read(answer);
        if (delegate) delegate->successBossShow();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failBossShow(code);
    };
    ask("raid/show", {{"raid_discovery_id", raidDiscoveryId}, {"raid_host_id", raidHostId}}, done, failed);
}

void RaidBossKeeper::read(const Fields& answer) {
    // Without an information, a raid stage or a boss the ranking is still read; just the boss's
    // own values are skipped.
    auto* stage = information ? dynamic_cast<RaidStageModel*>(information->getStage()) : nullptr;
    RaidModel* boss = stage ? stage->getRaidModel() : nullptr;
    if (boss) boss->setCurrentHp(answer.bigNumber("hp"));

    const std::vector<Fields> records = answer.list("participations");
    // Counts those who have not fought yet too, so it can be larger than the number of ranked
    // players.
    participantCount = static_cast<int>(records.size());
    participations.clear();
    int rank = 1;
    RaidParticipationsModel* previous = nullptr;
    for (const Fields& record : records) {
        const bool isOwn = record.number("player_id") == My::player()->getId();
        if (RaidParticipationsModel* participation = readParticipation(record)) {
            // Equal scores share a rank and the next lower score gets the following number: 900,
            // 900, 500 give 1, 1, 2. This relies on the records coming with the highest score
            // first.
            if (previous && participation->getScore() < previous->getScore()) ++rank;
            participation->setRank(rank);
            previous = participation;
            // The player's own entry goes to the front whatever its rank. With rank 1 or 2 it is
            // also added at its place in the ranking, so it stands in the list twice.
            if (isOwn) participations.insert(0, participation);
            if (rank <= 2) participations.pushBack(participation);
        }
        // Outside the block above, so that attacks and booster are also set for a player who has
        // no party in the record yet.
        if (isOwn && boss) {
            boss->setChallenge(record.number("attacks"));
            boss->setBooster(record.flag("boost"));
        }
    }
    if (answer.has("raid_status")) PlayerTransformHelper::transformRaids(answer);
}

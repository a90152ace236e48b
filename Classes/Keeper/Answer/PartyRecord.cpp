#include "Classes/Keeper/Answer/PartyRecord.h"

#include "Classes/Keeper/Answer/FriendRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"

using Quorvane::Fields;

Party readParty(const std::vector<Fields>& records, int playerId) {
    constexpr int kMembers = 3;
    Party party{TeamModel::create(), nullptr};
    int place = 0;
    for (std::size_t i = 0; i < records.size(); ++i) {
        const bool isFourth = i == kMembers, isLast = i + 1 == records.size();
        const int owner = records[i].has("owner") ? records[i].number("owner") : isFourth ? 0 : playerId;
        // Only the signed-in player's skins are known here.
        const bool isMine = owner == My::player()->getId();
        UnitModel* unit = isMine ? readUnit(records[i], true) : readOthersUnit(records[i]);
        if (!unit) continue;
        const bool isLastOwn = isLast && !party.helper && records[i].has("owner");
        if (owner == playerId && !isLastOwn) {
            if (place < kMembers) party.team->setUnit(place++, unit);
            continue;
        }
        party.helper = FriendModel::create();
        party.helper->setPlayer(PlayerModel::create());
        party.helper->getPlayer()->setId(owner);
        party.helper->setHelper(unit);
    }
    return party;
}

PlayerModel* readRanker(const Fields& record) {
    PlayerModel* player = readFriend(record, HelperType::Helpmate)->getPlayer();
    player->setRank(record.number("rank"));
    return player;
}

Party readRankersParty(const Fields& record) {
    const int id = record.number("player_id");
    const std::vector<Fields> members = record.list("party");
    Party party = readParty(members, id);
    if (members.empty() && id == My::player()->getId()) party.team = My::currentTeam();
    return party;
}

RankingModel* readRanking(const Fields& record, const Party& party) {
    RankingModel* place = RankingModel::create();
    place->setRank(record.number("ranking"));
    place->setScore(record.bigNumber("score"));
    place->setPlayer(readRanker(record));
    place->setTeam(party.team);
    place->setHelper(party.helper);
    return place;
}

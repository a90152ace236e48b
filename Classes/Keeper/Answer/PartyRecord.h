#pragma once

#include "libs/Quorvane/Network/Fields.h"
#include "platform/engine/base/RefPtr.h"

class FriendModel;
class PlayerModel;
class RankingModel;
class TeamModel;

// Who fought together.
struct Party {
    engine::RefPtr<TeamModel> team;
    engine::RefPtr<FriendModel> helper;  // if there was one
};

// A party as answers describe it: another player's unit helps, else the last of them. Where no unit has an
// "owner", the fourth helps. What the master data lack is left out.
Party readParty(const std::vector<Quorvane::Fields>& records, int playerId);

// A player and his party as lists of the best describe them. Without a party the signed-in player has his
// current team.
PlayerModel* readRanker(const Quorvane::Fields& record);
Party readRankersParty(const Quorvane::Fields& record);
RankingModel* readRanking(const Quorvane::Fields& record, const Party& party);

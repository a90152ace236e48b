#include "Classes/Keeper/Ranking/RankingTableKeeper.h"

#include "Classes/Keeper/Answer/PartyRecord.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Team/TeamModel.h"

namespace {

Vector<RankingModel*> readPlaces(const std::vector<Quorvane::Fields>& records) {
    Vector<RankingModel*> places;
    for (const Quorvane::Fields& record : records)
        places.pushBack(readRanking(record, readRankersParty(record)));
    return places;
}

}  // namespace

void RankingTableKeeper::inquire(int questId) {
    auto done = [this](const Fields& answer) {
        const Fields all = answer.part("all"), group = answer.part("group");
        totalTop = readPlaces(all.list("top10"));
        totalMyself = readPlaces(all.list("periphery"));
        groupTop = readPlaces(group.list("top10"));
        groupMyself = readPlaces(group.list("periphery"));
        if (answer.has("ranking_data")) {
            const Fields own = answer.part("ranking_data");
            My::player()->setRankingInGroup(own.number("group_ranking"));
            My::player()->setRankingInTotal(own.number("total_ranking"));
            if (own.has("is_fixed")) RankingAreaModel::setRankingFixed(own.number("is_fixed") == 1);
        }
        if (delegate) delegate->successInquire();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failInquire(code);
    };
    ask("quest/ranking", {{"quest_id", questId}}, done, failed);
}

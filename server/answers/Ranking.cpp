// Rankings: the best, and those around the player.
#include "server/Scores.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

Json showTable(const Call& call, Field field, int quest) {
    constexpr int kBest = 10, kAround = 3;
    const Json table = tableOf(call, field, quest);
    const int own = placeIn(table, call.player.player_id);
    Json best = Json::List(), around = Json::List();
    for (const Json& entry : table.list()) {
        const int place = entry["ranking"].number();
        if (place <= kBest) best.add(entry);
        if (own > 0 && place >= own - kAround && place <= own + kAround) around.add(entry);
    }
    return {{"top10", best}, {"periphery", around}};
}

Json placesIn(const Call& call, int quest) {
    const int player = call.player.player_id;
    return {{"group_ranking", placeIn(tableOf(call, Field::Group, quest), player)},
            {"total_ranking", placeIn(tableOf(call, Field::All, quest), player)},
            {"ranking_title_id", 0},
            {"is_fixed", 0},
            {"score", bestScoreOf(call, quest)}};
}

Json listRankings(Call& call) {
    const int quest = call.asked["quest_id"].number();
    return {{"all", showTable(call, Field::All, quest)},
            {"group", showTable(call, Field::Group, quest)},
            {"ranking_data", placesIn(call, quest)}};
}

void tellPlaces(Call& call, Json& answer) {
    for (const Rows::Row& row : call.rows.all("ranking_expanded_quests"))
        answer["ranking_data"] = placesIn(call, row.number("quest_id"));
}

}  // namespace

void addRankingAnswers(Answers& answers) {
    answers["quest/ranking"] = listRankings;
    answers.also["quest/list"].push_back(tellPlaces);
}

}  // namespace world

// Rankings: the best, and those around the player.
#include "server/Scores.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

// Cuts two pieces out of one score table, the places up to 10 and those around the player, and
// joins them with the player's own honours and best score. listRankings does so for a quest by
// both Field::All and Field::Group, while tellResult adds just the player's result to the quest
// list.
Json showTable(const Call& call, Field field, int quest) {
    constexpr int kBest = 10, kAround = 3;
    const Json table = tableOf(call, field, quest);
    int own = 0;
    for (const Json& entry : table.list()) {
        if (entry["player_id"].number() == call.player.player_id) own = entry["ranking"].number();
    }
    Json best = Json::List(), around = Json::List();
    for (const Json& entry : table.list()) {
        const int place = entry["ranking"].number();
        if (place <= kBest) best.add(entry);
        // A player at place 12 sees 9 to 15, one at place 1 sees 1 to 4. Without a place own stays
        // 0, and the list stays empty.
        if (own > 0 && place >= own - kAround && place <= own + kAround) around.add(entry);
    }
    return {{"top10", best}, {"periphery", around}};
}

// The judges count for a day; then the places are fixed.
bool isCounted(const Call& call, int quest) {
    constexpr std::time_t kCounting = 86400;
    const Rows::Row race = call.rows.one("quest_schedules", {{"quest_id", quest}});
    // Should now stand in for the end date, the sum lies a day ahead and the places are not fixed.
    return call.now > race.date("end_date", call.now) + kCounting;
}

Json resultIn(const Call& call, int quest) {
    Json result = honoursOf(call, call.player);
    result["is_fixed"] = isCounted(call, quest) ? 1 : 0;
    result["score"] = bestScoreOf(call.player, quest);
    return result;
}

Json listRankings(Call& call) {
    const int quest = call.asked["quest_id"].number();
    return {{"all", showTable(call, Field::All, quest)},
            {"group", showTable(call, Field::Group, quest)},
            {"ranking_data", resultIn(call, quest)}};
}

void tellResult(Call& call, Json& answer) {
    for (const Rows::Row& row : call.rows.all("ranking_expanded_quests"))
        answer["ranking_data"] = resultIn(call, row.number("quest_id"));
}

}  // namespace

void addRankingAnswers(Answers& answers) {
    answers["quest/ranking"] = listRankings;
    answers.also["quest/list"].push_back(tellResult);
}

}  // namespace world

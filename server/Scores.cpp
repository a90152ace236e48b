/*
 * Judges the score of a finished battle and ranks players against each other. tellScore picks the
 * ways that apply, ranking or score attack stage, and both pass through judge, which keeps the
 * best score and turns newly reached marks into gifts. Ranking tables aren't stored: placesOf
 * works them out anew from the players' best scores and the made-up ones. The order therefore
 * matters in judgeRanking, which needs the place from before judge as well as the one after it.
 */
#include "server/Scores.h"

#include "server/Gauges.h"
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"

#include <algorithm>
#include <cmath>

namespace world {

namespace {

// Each mark pays once, into the gift box.
Json judge(Call& call, const std::string& contest, const std::vector<Rows::Row>& marks, std::int64_t score) {
    auto& scores = call.player.contests.bestScores;
    const auto known = scores.find(contest);
    // Somebody without a score starts at -1, so that a mark at 0 still lies ahead of him.
    const std::int64_t before = known == scores.end() ? -1 : known->second;
    // A score of 0 is never a best one and isn't stored.
    const bool isBest = score > std::max<std::int64_t>(before, 0);
    Json told{{"is_high_score", isBest}, {"gifts", Json::List()}, {"gifts_next", Json::List()}};
    if (isBest) scores[contest] = score;
    const std::int64_t reached = std::max(before, isBest ? score : -1);
    // Relies on marks that rise. With marks at 100, 200, 300 and 400, an earlier best of 100 and a
    // new score of 250, the first is skipped, 200 is paid, 300 is told as the next one and the
    // loop ends there.
    for (std::size_t i = 0; i < marks.size(); ++i) {
        const int needed = marks[i].number("score");
        if (needed <= before) continue;
        // The height is the mark's place among all marks, not among the new ones, so a mark brings
        // the same whichever battle reaches it.
        const Reward reward = rewardOf(call.rows, marks[i], static_cast<int>(i) + 1);
        Json json = record(reward, "gift_");
        json["evaluation_id"] = marks[i].number("evaluation_id");
        told[needed <= reached ? "gifts" : "gifts_next"].add(json);
        if (needed > reached) break;
        Gift gift;
        gift.title = "A new mark";
        gift.detail = "For your score";
        gift.reward = reward;
        addGift(call, gift);
    }
    return told;
}

// Each thing that is wanted counts once, whoever of the party has it.
double unitBonus(const Call& call, int quest, int stage) {
    double bonus = 0;
    for (const Rows::Row& wanted :
         call.rows.all("score_attack_unit_bonus_conditions", {{"quest_id", quest}, {"stage_id", stage}})) {
        // any_of stops at the first member that fits, so two members who meet the same condition
        // add its bonus once. Different conditions add up: 0.1 and 0.2 give 0.3.
        const std::vector<Json>& party = call.player.battle.party.list();
        const bool isMet = std::any_of(party.begin(), party.end(), [&](const Json& member) {
            return doesMatch(call, member["character_id"].number(), "character_" + wanted.text("bonus_type"),
                             wanted.text("operator"), wanted.text("condition"));
        });
        if (isMet && Rows::isOpen(wanted, call.now)) bonus += wanted.real("param");
    }
    return bonus;
}

// Puts the run before the first lower one, so among equals the older stays ahead. If 900, 700 and
// 500 are kept, a new 700 comes third and the 500 drops out.
void keepRun(Stage& stage, const Run& run) {
    constexpr std::size_t kKept = 3;
    auto& runs = stage.bestRuns;
    runs.insert(std::find_if(runs.begin(), runs.end(),
                             [&](const Run& other) { return other.total_score < run.total_score; }),
                run);
    if (runs.size() > kKept) runs.resize(kKept);
}

// A lost battle can still reach marks and set a best score; only the list of best runs is kept for
// victories.
Json judgeStage(Call& call, int quest, int stage, bool isWon) {
    const std::vector<Rows::Row> marks =
        marksOf(call.rows, "score_attack_stage_evaluations", {{"quest_id", quest}, {"stage_id", stage}});
    const std::int64_t points = call.asked["total_score"].bigNumber();
    Run run;
    run.field_score = call.asked["field_score"].bigNumber();
    // The game sends the total and the part won in the field, and the rest is the bonus for
    // clearing: 1000 in all with 800 from the field leaves 200.
    run.clear_bonus = points - run.field_score;
    run.unit_bonus = unitBonus(call, quest, stage);
    // The bonus is a share of the points, rounded up: 1001 points with 0.25 bring 250.25, so 251
    // are added, which makes 1252.
    run.total_score =
        points +
        static_cast<std::int64_t>(std::ceil(static_cast<float>(points) * static_cast<float>(run.unit_bonus)));
    run.party = call.asked["statistics"]["party"].text();
    for (const Rows::Row& mark : marks) {
        // The marks rise, so the last one that fits is the highest reached.
        if (mark.number("score") <= run.total_score) run.evaluation_id = mark.number("evaluation_id");
    }
    if (isWon) keepRun(stageOf(call.player, quest, stage), run);
    // The key holds quest and stage, while a ranking uses the quest alone, so both kinds can share
    // one map of best scores.
    Json told = judge(call, std::to_string(quest) + "-" + std::to_string(stage), marks, run.total_score);
    told["score"] = run.total_score;
    return told;
}

// The best first.
using Places = std::vector<std::pair<std::int64_t, const Player*>>;

// Whom nobody plays has a made up score, the higher his rank the better. Every other one is in the group.
Places placesOf(const Call& call, Field field, int quest) {
    constexpr std::int64_t kBest = 72000;
    std::vector<const Player*> people;
    Places places;
    for (const auto& [number, player] : call.world.players) {
        // Real scores are entered first. As the last sort is stable, they stand ahead of made-up
        // ones of the same height.
        if (const std::int64_t own = bestScoreOf(player, quest)) places.emplace_back(own, &player);
        if (number > 0 && number < kFirstPlayer) people.push_back(&player);
    }
    std::stable_sort(people.begin(), people.end(),
                     [](const Player* one, const Player* other) { return one->rank > other->rank; });
    const auto count = static_cast<std::int64_t>(people.size());
    for (std::int64_t i = 0; i < count; ++i) {
        const Player* person = people[static_cast<std::size_t>(i)];
        // The caller and whoever has a real score get no made-up one; the latter are in the list
        // already and would appear twice.
        const bool isPlayed = person->player_id == call.player.player_id || bestScoreOf(*person, quest) > 0;
        // The group takes every second person of the sorted list. With 20 people the highest rank
        // has 72000, the next 68400 and the last 3600; the group gets the 68400 but not the 72000.
        if (!isPlayed && (field == Field::All || i % 2 == 1))
            places.emplace_back(kBest * (count - i) / count, person);
    }
    std::stable_sort(places.begin(), places.end(),
                     [](const auto& one, const auto& other) { return one.first > other.first; });
    return places;
}

// Places count from 1, and 0 means that the player isn't in the list.
int placeIn(const Places& places, const Player& player) {
    const auto found = std::find_if(places.begin(), places.end(), [&](const auto& place) {
        return place.second->player_id == player.player_id;
    });
    return found == places.end() ? 0 : static_cast<int>(found - places.begin()) + 1;
}

// A battle that ends after the ranking comes too late. Whoever has risen passes the one who then follows.
Json judgeRanking(Call& call, int quest) {
    // Has to be found before judge stores the new score, or the old place would equal the new one.
    const int before = placeIn(placesOf(call, Field::Group, quest), call.player);
    const bool isLate = !Rows::isOpen(call.rows.one("quest_schedules", {{"quest_id", quest}}), call.now);
    Json told = judge(call, std::to_string(quest),
                      marksOf(call.rows, "ranking_stage_evaluations", {{"quest_id", quest}}),
                      isLate ? 0 : call.asked["total_score"].bigNumber());
    // Replaced only along with the best score, so the table shows the party that won it.
    if (told["is_high_score"].flag()) call.player.contests.bestParties[quest] = call.player.battle.party;
    const Json table = tableOf(call, Field::Group, quest);
    const int now = placeIn(placesOf(call, Field::Group, quest), call.player);
    told["is_timeout"] = isLate;
    told["old_ranking"] = before;
    told["new_ranking"] = now;
    told["ranking_list"] = Json::List();
    // Places count from 1 and the list from 0, so this index is the entry right behind the player:
    // at place 3 it is the fourth. The last one has nobody behind him, and the list stays empty.
    if (now > 0 && static_cast<std::size_t>(now) < table.list().size())
        told["ranking_list"].add(table.list()[static_cast<std::size_t>(now)]);
    told["transaction_id"] = std::to_string(call.player.battle.number);
    return told;
}

}  // namespace

// Both judge and judgeStage depend on this order, the first to stop early and the second to find
// the highest mark.
std::vector<Rows::Row> marksOf(const Rows& rows, const std::string& table, const Rows::Where& where) {
    std::vector<Rows::Row> marks = rows.all(table, where);
    std::sort(marks.begin(), marks.end(), [](const Rows::Row& one, const Rows::Row& other) {
        return one.number("score") < other.number("score");
    });
    return marks;
}

// A ranking has a store of its own, which takes points.
Reward rewardOf(const Rows& rows, const Rows::Row& mark, int height) {
    Reward reward;
    // Only the marks of stages have this column. The third mark of a stage brings 3000 bits, the
    // third of a ranking 15 of the item.
    if (mark.has("stage_id")) {
        reward.type = "bit";
        reward.value = 1000 * height;
    } else {
        reward.type = "item";
        reward.value = rows.one("items", {{"item_code", "point_ranking"}}).number("item_id");
        reward.count = 5 * height;
    }
    return reward;
}

// The two checks are independent, so a battle can bring both blocks, one of them or none.
void tellScore(Call& call, Json& answer, bool isWon) {
    const int quest = call.player.battle.quest_id, stage = call.player.battle.stage_id;
    if (call.rows.one("quests", {{"quest_id", quest}}).text("quest_type") == "ranking")
        answer["ranking_data"] = judgeRanking(call, quest);
    if (call.rows.one("stages", {{"quest_id", quest}, {"stage_id", stage}}).text("stage_type") ==
        "score_attack")
        answer["score_attack_data"] = judgeStage(call, quest, stage, isWon);
}

std::int64_t bestScoreOf(const Player& player, int quest) {
    const auto& scores = player.contests.bestScores;
    const auto found = scores.find(std::to_string(quest));
    return found == scores.end() ? 0 : found->second;
}

Json tableOf(const Call& call, Field field, int quest) {
    Json table = Json::List();
    for (const auto& [score, racer] : placesOf(call, field, quest)) {
        const auto& parties = racer->contests.bestParties;
        const auto party = parties.find(quest);
        Json entry = record(call, *racer);
        entry["rank"] = racer->rank;
        // Taken from the length so far, so equal scores still get different places.
        entry["ranking"] = static_cast<int>(table.list().size()) + 1;
        entry["score"] = score;
        // People with a made-up score have no stored party, so partyOf gets an empty value for
        // them.
        entry["party"] = partyOf(*racer, party == parties.end() ? Json() : party->second);
        table.add(entry);
    }
    return table;
}

Json honoursOf(const Call& call, const Player& player) {
    // The player asked about needn't be the caller. If he is somebody whom nobody plays, his
    // made-up score can give him a place.
    const int quest = call.rows.one("ranking_expanded_quests", {}).number("quest_id");
    const int place = placeIn(placesOf(call, Field::All, quest), player);
    int title = 0;
    for (const Rows::Row& row : call.rows.all("ranking_titles")) {
        // "Upper" is the better place and so the smaller number: a row from 1 to 10 covers the
        // places 1 to 10, both ends included.
        if (row.number("upper_ranking_point") <= place && place <= row.number("lower_ranking_point"))
            title = row.number("ranking_title_id");
    }
    return {{"group_ranking", placeIn(placesOf(call, Field::Group, quest), player)},
            {"total_ranking", place},
            {"ranking_title_id", title}};
}

}  // namespace world

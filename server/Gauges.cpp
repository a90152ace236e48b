#include "server/Gauges.h"

#include "server/Records.h"
#include "server/Rules.h"

#include <algorithm>
#include <cstdlib>
#include <set>

namespace world {

namespace {

struct GaugeReward {
    int number;
    bool isShortGoal;
    Reward reward;
};

// Bits from each gauge, and from every second one a polygon as a short goal.
std::vector<GaugeReward> rewardsOf(int gauge) {
    Reward bits;
    bits.type = "bit";
    bits.value = 1000 * gauge;
    std::vector<GaugeReward> rewards{{2 * gauge, false, bits}};
    if (gauge % 2 == 0) {
        Reward polygon;
        polygon.type = "polygon";
        polygon.value = 1;
        rewards.push_back({2 * gauge + 1, true, polygon});
    }
    return rewards;
}

std::vector<Rows::Row> gaugesOf(const Call& call, int schedule) {
    return call.rows.all("defrag_ops_gauges", {{"defrag_ops_schedule_id", schedule}});
}

int fullGauges(const std::vector<Rows::Row>& gauges, std::int64_t points) {
    return static_cast<int>(std::count_if(gauges.begin(), gauges.end(), [points](const Rows::Row& gauge) {
        return gauge.number("achievement_total_point") <= points;
    }));
}

Json recordOf(const GaugeReward& given, int gauge) {
    Json json = record(given.reward);
    json["gauge"] = gauge;
    json["defrag_ops_reward_id"] = given.number;
    json["is_short_goal"] = given.isShortGoal ? 1 : 0;
    return json;
}

bool canEarn(const Call& call, int quest) {
    static const std::set<std::string> others = {"tutorial",     "ranking",   "raid",
                                                 "raid_encount", "accessor",  "daily_accessor",
                                                 "traversal",    "total_war", "weekly_accessor"};
    const std::string type = call.rows.one("quests", {{"quest_id", quest}}).text("quest_type");
    return others.count(type) == 0 && call.player.tutorial_progress == tutorial::kCompleted;
}

// How often a condition is met: by the stage once, by each unit that fought. In a common battle
// everybody gathers with his own.
int timesMet(const Call& call, const Rows::Row& condition) {
    const Battle& battle = call.player.battle;
    const std::string what = condition.text("condition");
    const int wanted = condition.number("threshold");
    if (what == "quest_id") return battle.quest_id == wanted;
    if (what == "stage_difficulty_id")
        return call.rows.one("stages", {{"quest_id", battle.quest_id}, {"stage_id", battle.stage_id}})
                   .number("stage_difficulty_id") == wanted;
    int times = 0;
    for (const Json& member : battle.party.list()) {
        const int own = call.player.player_id;
        const bool isOwn = member["player_id"].number() == own || member["owner"].number() == own;
        if (battle.hostId != 0 && !isOwn) continue;
        times += doesMatch(call, member["character_id"].number(), what, condition.text("operator"),
                           condition.text("threshold"));
    }
    return times;
}

}  // namespace

bool doesMatch(const Call& call, int character, const std::string& what, const std::string& comparison,
               const std::string& wanted) {
    const Rows::Row looks = call.rows.one("characters", {{"character_id", character}}),
                    unit = call.rows.one("units", {{"character_id", character}});
    if (what == "character_color") return looks.text("color") == wanted;
    if (what == "character_type") return looks.text("character_type_id") == wanted;
    if (what == "character_base_character_id") return unit.text("base_character_id") == wanted;
    if (what == "character_tribe")
        return looks.text("character_main_tribe_id") == wanted ||
               looks.text("character_sub_tribe_id") == wanted;
    if (what != "character_cost") return false;
    const int cost = unit.number("cost"), limit = std::atoi(wanted.c_str());
    return comparison == ">=" ? cost >= limit : comparison == "<=" ? cost <= limit : cost == limit;
}

Json listGaugeRewards(Call& call) {
    const int schedule = call.asked["defrag_ops_schedule_id"].number();
    const std::int64_t points = call.player.contests.points[schedule];
    const std::vector<Rows::Row> rows = gaugesOf(call, schedule);
    Json gauges = Json::List();
    for (const Rows::Row& row : rows) {
        const int gauge = row.number("gauge");
        Json rewards = Json::Map();
        for (const GaugeReward& given : rewardsOf(gauge))
            rewards[std::to_string(given.number)] = recordOf(given, gauge);
        gauges.add(Json{
            {"gauge", gauge},
            {"remaining_points", std::max<std::int64_t>(row.number("achievement_total_point") - points, 0)},
            {"gauge_rewards", rewards}});
    }
    return {{"point", points}, {"achievement_gauge", fullGauges(rows, points)}, {"rewards", gauges}};
}

void tellGauges(Call& call, Json& answer) {
    if (!canEarn(call, call.player.battle.quest_id)) return;
    const std::vector<Rows::Row> schedules = call.rows.all("defrag_ops_schedules");
    const auto open = std::find_if(schedules.begin(), schedules.end(),
                                   [&](const Rows::Row& row) { return Rows::isOpen(row, call.now); });
    if (open == schedules.end()) return;
    const int schedule = open->number("defrag_ops_schedule_id");
    std::int64_t gained = 0;
    Json conditions = Json::List();
    for (const Rows::Row& row :
         call.rows.all("defrag_ops_point_conditions", {{"defrag_ops_schedule_id", schedule}})) {
        const int points = timesMet(call, row) * row.number("point");
        if (points == 0) continue;
        conditions.add(Json{{"condition", row.text("condition")}, {"point", points}});
        gained += points;
    }
    if (gained == 0) return;

    std::int64_t& points = call.player.contests.points[schedule];
    const std::vector<Rows::Row> gauges = gaugesOf(call, schedule);
    const int before = fullGauges(gauges, points), after = fullGauges(gauges, points + gained);
    Json told{{"defrag_ops_schedule_id", schedule},
              {"before_point", points},
              {"before_achievement_gauge", before},
              {"after_point", points + gained},
              {"after_achievement_gauge", after},
              {"condition_points", conditions},
              {"rewards", Json::List()},
              {"short_goal_rewords", Json::List()}};
    points += gained;
    const int last = static_cast<int>(gauges.size());
    for (int gauge = before + 1; gauge <= last; ++gauge) {
        for (const GaugeReward& given : rewardsOf(gauge)) {
            const Json json = recordOf(given, gauge);
            if (gauge <= after) told["rewards"].add(json);
            if (given.isShortGoal) told["short_goal_rewords"].add(json);
            if (gauge == after + 1 && !given.isShortGoal) told["next_reward"] = json;
            if (gauge > after) continue;
            Gift gift;
            gift.title = "A full gauge";
            gift.detail = "From the event";
            gift.reward = given.reward;
            addGift(call, gift);
        }
    }
    answer["defrag_ops_points"] = Json::List();
    answer["defrag_ops_points"].add(told);
}

}  // namespace world

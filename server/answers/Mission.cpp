#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kNothingToReceive = -9999;

// All that run now or wait for their reward, with how far the player has come.
Json listMissions(Call& call) {
    Json answer{{"normal", Json::Map()}, {"daily", Json::Map()}, {"weekly", Json::Map()}};
    for (const Offer& mission : missionsOf(call)) {
        const Mission& progress = *mission.progress;
        const char* id = mission.kind == "normal"  ? "mission_id"
                         : mission.kind == "daily" ? "daily_mission_id"
                                                   : "weekly_mission_id";
        answer[mission.kind]["all"].add(Json{{"mission_id", mission.master.number(id)},
                                             {"player_mission_id", mission.number},
                                             {"begin_date", dateText(mission.begin)},
                                             {"expired_date", dateText(mission.end)},
                                             {"receive_expired_date", dateText(mission.end)},
                                             {"checked_date", dateText(progress.checked_at)},
                                             {"completed_date", dateText(progress.completed_at)},
                                             {"received_date", dateText(progress.received_at)},
                                             {"conditions", progress.conditions},
                                             {"required_count", mission.required}});
    }
    return answer;
}

// Daily missions have a group of rewards.
std::vector<Reward> rewardsOf(const Call& call, const Offer& mission) {
    std::vector<std::string> ids{mission.master.text("achievement_id")};
    if (mission.kind == "daily") {
        ids.clear();
        for (const Rows::Row& row :
             call.rows.all("mission_achievement_groups",
                           {{"achievement_group_id", mission.master.text("achievement_group_id")}}))
            ids.push_back(row.text("achievement_id"));
    }
    std::vector<Reward> rewards;
    for (const std::string& id : ids) {
        for (const Rows::Row& row : call.rows.all("mission_achievement", {{"achievement_id", id}})) {
            Reward reward;
            fromJson(reward, row.json());
            reward.type = row.text("achievement_type");
            reward.value = row.number("achievement_value");
            reward.count = row.number("achievement_count");
            rewards.push_back(reward);
        }
    }
    return rewards;
}

void receive(Call& call, const Offer& mission, Gains& gains) {
    for (const Reward& reward : rewardsOf(call, mission)) gains.add(reward);
    mission.progress->received_at = call.now;
}

bool isWaiting(const Offer& mission) {
    return mission.progress->completed_at != 0 && mission.progress->received_at == 0;
}

// The mission that the game names by kind and number, or null.
const Offer* named(const Call& call, const std::vector<Offer>& missions) {
    const auto found = std::find_if(missions.begin(), missions.end(), [&](const Offer& mission) {
        return mission.kind == call.asked["type"].string() &&
               mission.number == call.asked["player_mission_id"].number();
    });
    return found == missions.end() ? nullptr : &*found;
}

Json receiveOne(Call& call) {
    const std::vector<Offer> missions = missionsOf(call);
    const Offer* mission = named(call, missions);
    if (!mission || !isWaiting(*mission)) return call.refuse(kNothingToReceive);
    Gains gains(call);
    receive(call, *mission, gains);
    count(call, "mission_receive_count", mission->master.text("mission_category_id"));
    Json answer = gains.block();
    answer["guide_mission_category_id"] = guideCategory(call);
    return answer;
}

Json receiveAll(Call& call) {
    Gains gains(call);
    Json received{{"normal", Json::List()}, {"daily", Json::List()}, {"weekly", Json::List()}};
    int rewards = 0;
    for (const Offer& mission : missionsOf(call)) {
        if (!isWaiting(mission) ||
            mission.master.number("mission_category_id") != call.asked["category_id"].number())
            continue;
        receive(call, mission, gains);
        received[mission.kind].add(mission.number);
        ++rewards;
    }
    if (rewards > 0) {
        count(call, "mission_receive_count", std::to_string(call.asked["category_id"].number()), rewards);
    }
    Json answer = gains.block();
    for (const char* kind : {"normal", "daily", "weekly"}) answer[kind] = received[kind];
    answer["is_folder_limit"] = false;
    answer["is_received_error"] = false;
    return answer;
}

Json check(Call& call) {
    const std::vector<Offer> missions = missionsOf(call);
    if (const Offer* mission = named(call, missions)) mission->progress->checked_at = call.now;
    return {};
}

// What only the game can notice. It is believed.
Json completeNamed(Call& call) {
    for (const Offer& mission : missionsOf(call)) {
        if (mission.kind != "normal" || mission.number != call.asked["mission_id"].number()) continue;
        mission.progress->conditions = mission.required;
        if (mission.progress->completed_at == 0) mission.progress->completed_at = call.now;
    }
    return {};
}

template <const char* criterion>
Json complete(Call& call) {
    count(call, criterion, call.asked["event_value"].string());
    return {};
}

constexpr char kReview[] = "review_completed", kFollow[] = "follow_completed",
               kInstall[] = "install_info_app_completed", kJoin[] = "join_community_completed",
               kOthers[] = "other_applications_mission_completed", kEvent[] = "client_events";

}  // namespace

void addMissionAnswers(Answers& answers) {
    answers["mission/list"] = listMissions;
    answers["mission/receive_achievement"] = receiveOne;
    answers["mission/bulk_receive_achievements"] = receiveAll;
    answers["mission/update_checked_date"] = check;
    answers["mission/complete_mission"] = completeNamed;
    answers["mission/review_completed"] = complete<kReview>;
    answers["mission/follow_completed"] = complete<kFollow>;
    answers["mission/install_info_app_completed"] = complete<kInstall>;
    answers["mission/join_community_completed"] = complete<kJoin>;
    answers["mission/other_applications_mission_completed"] = complete<kOthers>;
    answers["mission/client_request"] = complete<kEvent>;
}

}  // namespace world

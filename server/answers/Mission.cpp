#include "server/Dates.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

// All that run now or wait for their reward, with how far the player has come.
Json listMissions(Call& call) {
    Json missions = Json::List();
    for (const Rows::Row& row : call.rows.all("missions")) {
        const int number = row.number("mission_id");
        if (timeOf(row.text("begin_date")) > call.now || timeOf(row.text("expired_date")) < call.now)
            continue;
        const Mission& mission = call.player.missions[number];
        const Rows::Row criterion =
            call.rows.one("mission_achievement_criteria",
                          {{"achievement_criterion_id", row.text("achievement_criterion_id")}});
        missions.add(Json{{"mission_id", number},
                          {"player_mission_id", number},
                          {"begin_date", row.text("begin_date")},
                          {"expired_date", row.text("expired_date")},
                          {"receive_expired_date", row.text("expired_date")},
                          {"checked_date", dateText(mission.checked_at)},
                          {"completed_date", dateText(mission.completed_at)},
                          {"received_date", dateText(mission.received_at)},
                          {"conditions", mission.conditions},
                          {"required_count", criterion.number("achievement_criterion_count")}});
    }
    return {{"normal", Json{{"all", missions}}}, {"daily", Json::Map()}, {"weekly", Json::Map()}};
}

}  // namespace

void addMissionAnswers(Answers& answers) {
    answers["mission/list"] = listMissions;
}

}  // namespace world

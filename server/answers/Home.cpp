// What the home screen asks for.
#include "server/Dates.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

Json countBadges(Call& call) {
    return {{"gift_num", static_cast<int>(call.player.gifts.size())},
            {"new_friend_num", 0},
            {"friend_request_num", 0},
            {"raid_invite_num", 0}};
}

Json listBannersAndTips(Call& call) {
    Json banners = Json::List(), tips = Json::List();
    for (const Rows::Row& row : call.rows.all("home_banners")) {
        banners.add(Json{{"banner_url", row.text("banner_url")}, {"jump_to", row.text("jump_to")}});
    }
    for (const Rows::Row& row : call.rows.all("home_tips")) {
        tips.add(Json{{"message", row.text("message")}, {"jump_to", row.text("jump_to")}});
    }
    return {{"banners", banners},
            {"tips", tips},
            {"informations", Json::List()},
            {"purchase_bonuses", Json::List()}};
}

}  // namespace

void addHomeAnswers(Answers& answers) {
    answers["mypage/get_badge_list"] = countBadges;
    answers["mypage/get_banners_and_tips"] = listBannersAndTips;
}

}  // namespace world

// What the home screen asks for.
#include "server/Dates.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

Json countBadges(Call& call) {
    const auto gifts = std::count_if(call.player.gifts.begin(), call.player.gifts.end(),
                                     [&](const auto& gift) { return isWaiting(gift.second, call.now); });
    return {{"gift_num", static_cast<int>(gifts)}, {"raid_invite_num", 0}};
}

// Those that open by themselves: one every other day.
Json notices(const Call& call) {
    Json::List open;
    for (const Rows::Row& row : call.rows.all("home_notices")) {
        if (Rows::isOpen(row, call.now)) open.push_back(row.json());
    }
    const int logins = call.player.logins;
    if (isNewcomer(call.player) || logins % 2 == 0 || open.empty()) return Json::List();
    return Json::List{open[static_cast<std::size_t>(logins / 2) % open.size()]};
}

Json listBannersAndTips(Call& call) {
    Json banners = Json::List(), tips = Json::List();
    for (const Rows::Row& row : call.rows.all("home_banners")) {
        banners.add(Json{{"banner_url", row.text("banner_url")}, {"jump_to", row.text("jump_to")}});
    }
    for (const Rows::Row& row : call.rows.all("home_tips")) {
        tips.add(Json{{"message", row.text("message")}, {"jump_to", row.text("jump_to")}});
    }
    return {{"banners", banners}, {"tips", tips}, {"informations", notices(call)}};
}

}  // namespace

void addHomeAnswers(Answers& answers) {
    answers["mypage/get_badge_list"] = countBadges;
    answers["mypage/get_banners_and_tips"] = listBannersAndTips;
}

}  // namespace world

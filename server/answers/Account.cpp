// What players say about themselves: name, titles, profile, settings; and the end of an account.
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

constexpr int kError = -9999, kUnknownCode = 4000;

std::string trimmed(const std::string& text) {
    const auto first = text.find_first_not_of(' ');
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

// Without blanks around it, unless it holds a word that isn't allowed.
Json checkText(Call& call) {
    const std::string text = trimmed(call.asked["text"].string());
    if (text.empty()) return {{"result", false}, {"hit", ""}};
    for (const Rows::Row& word : call.rows.all("chat_ng_words")) {
        if (text.find(word.text("value")) != std::string::npos)
            return {{"result", false}, {"hit", word.text("value")}};
    }
    return {{"result", true}, {"text", text}};
}

Json rename(Call& call) {
    const std::string name = call.asked["player_name"].string();
    if (name.empty()) return call.refuse(kError);
    call.player.player_name = name;
    if (call.player.tutorial_progress == tutorial::kNameMissing)
        call.player.tutorial_progress = tutorial::kNamed;
    return {};
}

Json listTitles(Call& call) {
    return {{"titles", toJson(call.player.ownedTitles)}};
}

// Only what the player has; 0 is none.
Json setTitles(Call& call) {
    std::vector<int> titles;
    for (const Json& title : call.asked["titles"].list()) {
        if (title.number() != 0 && call.player.ownedTitles.count(title.number()) == 0)
            return call.refuse(kError);
        titles.push_back(title.number());
    }
    call.player.titles = titles;
    return {{"titles", toJson(titles)}};
}

Json profileOf(const Call& call, const Player& player) {
    const auto stages = call.rows.all("stages");
    const auto cleared = std::count_if(player.stages.begin(), player.stages.end(),
                                       [](const auto& stage) { return stage.second.completed == "clear"; });
    const Profile& profile = player.profile;
    return {{"bug_max_unit_count", static_cast<int>(player.bugmax_units.size())},
            {"unit_catalog_count", static_cast<int>(player.pictorial_book.size())},
            {"max_damage", profile.max_damage},
            {"daily_login_count", player.logins},
            {"friend_count", static_cast<int>(player.friends.friends.size())},
            {"max_friend_count", mostFriends(call, player)},
            {"clear_story_count", static_cast<int>(cleared)},
            {"all_story_count", static_cast<int>(stages.size())},
            {"favorite_character_id", profile.favorite_character_id},
            {"favorite_character_skin_id",
             profile.favorite_character_skin_id > 0 ? Json(profile.favorite_character_skin_id) : Json()},
            {"comment", profile.comment},
            {"display_settings", profile.display_settings}};
}

Json showProfile(Call& call) {
    return profileOf(call, call.player);
}

// People whom nobody plays hide nothing.
Json showOther(Call& call) {
    const auto other = call.world.players.find(call.asked["other_player_id"].number());
    if (other == call.world.players.end() || other->first == 0) return call.refuse(kError);
    Json profile = profileOf(call, other->second);
    if (other->first >= kFirstPlayer || profile["display_settings"].string() != "{}") return profile;
    Json all;
    for (const char* what : {"bugmax_units_count", "catalog_units_count", "max_damage", "story_progress",
                             "friends", "login_days"})
        all[std::string("is_show_") + what] = 1;
    profile["display_settings"] = all.text();
    return profile;
}

Json updateProfile(Call& call) {
    Profile& profile = call.player.profile;
    profile.favorite_character_id = call.asked["favorite_character_id"].number();
    profile.favorite_character_skin_id = call.asked["favorite_character_skin_id"].number();
    profile.comment = call.asked["comment"].string();
    return {};
}

Json updateDisplaySettings(Call& call) {
    call.player.profile.display_settings = call.asked["display_settings"].string();
    return {};
}

Json setAutoFavorites(Call& call) {
    return call.player.profile.auto_favorite_settings = call.asked["auto_favorite_settings"];
}

// Each code is good once for each player.
Json redeemCode(Call& call) {
    const std::string code = call.asked["promotion_code"].string();
    const Rows::Row prize = call.rows.one("promotion_codes", {{"code", code}});
    if (!prize || !call.player.profile.usedCodes.insert(code).second) return call.refuse(kUnknownCode);
    Gift gift;
    gift.title = prize.text("title");
    fromJson(gift.reward, prize.json());
    addGift(call, gift);
    return {};
}

// Whoever comes with that number again is a newcomer.
Json forgetPlayer(Call& call) {
    addPlayer(call.rows, call.world, call.player.player_id, call.now);
    return {};
}

Json enterForMove(Call&) {
    return {};
}

}  // namespace

void addAccountAnswers(Answers& answers) {
    answers["bantoken/check"] = checkText;
    answers["player/update_player_name"] = rename;
    answers["titles/list"] = listTitles;
    answers["titles/set"] = setTitles;
    answers["profile/get"] = showProfile;
    answers["profile/get_other"] = showOther;
    answers["profile/update_profile"] = updateProfile;
    answers["profile/update_display_settings"] = updateDisplaySettings;
    answers["unit/set_auto_favorite_settings"] = setAutoFavorites;
    answers["promotion/input_promotion_code"] = redeemCode;
    answers["auth/reset_account"] = forgetPlayer;
    answers["auth/set_prisoner_for_moving_ko_user"] = enterForMove;
}

}  // namespace world

// From the start of the game to a player who is logged in.
#include "server/Boards.h"
#include "server/Dates.h"
#include "server/Files.h"
#include "server/GameServer.h"
#include "server/Missions.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/Scores.h"
#include "server/TotalWars.h"
#include "server/Units.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <random>

namespace world {

namespace {

constexpr int kError = -9999, kWrongCode = 4000, kNoSuchAccount = 9901;

// A list comes only to who has another version of it.
Json listFor(const Call& call, const std::string& list, const std::string& version) {
    return call.asked[version].number() == call.files.listVersion(list) ? Json(Json::List())
                                                                        : call.files.list(list);
}

Json compareVersions(Call& call) {
    const std::string language = call.asked["header"]["language"].string();
    return {{"master_data_version", call.files.masterVersion(language)},
            {"localized_text_version", 1},
            {"foreground_dl_file_version", call.files.listVersion("fg")},
            {"background_dl_file_version", call.files.listVersion("bg")},
            {"tutorial_dl_file_version", 1},
            {"plist_dl_file_version", 1},
            {"font_dl_file_version", 1},
            {"mst", Json::List{Json{{"size_byte", call.files.masterSize(language)}}}},
            {"mst_diff", Json::List()},
            {"fg", listFor(call, "fg", "foreground_dl_file_version")},
            {"bg", listFor(call, "bg", "background_dl_file_version")},
            {"tl", Json::List()},
            {"plist", Json::List()},
            {"font", Json::List()},
            {"setting_id", 0},
            {"invitation_flg", true},
            {"promotion", true},
            {"customer_review", false},
            {"force_update", false},
            {"reward", false},
            {"allow_purchase_polygon", true},
            {"advertisings_conditions", false},
            {"high_resolution_last_modified", "2016-01-01 00:00:00"}};
}

Json listHighResolution(Call& call) {
    return {{"images_high_resolution", call.files.highResolutionList()}};
}

Json eventInformations(const Call& call) {
    Json list = Json::List();
    for (const Rows::Row& row : call.rows.all("event_informations")) list.add(row.json());
    return list;
}

Json createPlayer(Call& call) {
    Player& player = addPlayer(call.rows, call.world, call.world.nextPlayer, call.now);
    player.tutorial_progress = tutorial::kNotStarted;
    player.stages.erase("9-1");  // the first battle
    return {{"player_id", player.player_id}};
}

// ---- Ways to another device: a code with a passcode, or a sign-in ----

Json whoItIs(const Player& player) {
    return {
        {"player_id", player.player_id}, {"player_name", player.player_name}, {"player_rank", player.rank}};
}

// Friends know the code, too, so the passcode alone says who it is: nobody may try until he has it.
Json checkPasscode(Call& call) {
    constexpr int kMostTries = 10;
    const std::string code = call.asked["inheriting_code"].string();
    const auto found =
        std::find_if(call.world.players.begin(), call.world.players.end(),
                     [&](const auto& entry) { return entry.first != 0 && entry.second.friend_code == code; });
    if (found == call.world.players.end() || found->second.passcode.empty()) return call.refuse(kWrongCode);
    Player& player = found->second;
    if (player.passcode != call.asked["passcode"].string()) {
        if (++player.wrongPasscodes == kMostTries) player.passcode.clear();
        return call.refuseAndKeep(kWrongCode);
    }
    player.wrongPasscodes = 0;
    return whoItIs(player);
}

// It replaces the one before.
Json generatePasscode(Call& call) {
    constexpr int kDigits = 8;
    if (call.player.player_id == 0) return call.refuse(kError);
    std::random_device random;
    call.player.wrongPasscodes = 0;
    call.player.passcode.clear();
    for (int i = 0; i < kDigits; ++i) call.player.passcode += static_cast<char>('0' + random() % 10);
    return {{"inheriting_code", call.player.friend_code}, {"passcode", call.player.passcode}};
}

Json hasPasscode(Call& call) {
    return {{"is_generated", !call.player.passcode.empty()}};
}

// By the friend code alone anybody could come, and nobody has played this world elsewhere.
Json importAccount(Call& call) {
    return call.refuse(kWrongCode);
}

// Who reads the world's file can't sign in with what stands there. "" for no token, which is nobody's.
std::string markOf(const std::string& token) {
    return token.empty() ? "" : GameServer::sign(token, "sign-in");
}

Json findGoogleAccount(Call& call) {
    const std::string mark = markOf(call.asked["token"].string());
    for (const auto& [id, player] : call.world.players) {
        if (id != 0 && !mark.empty() && player.signIn == mark) return whoItIs(player);
    }
    return call.refuse(kNoSuchAccount);
}

// The game has asked the player first if it was another's.
Json bindGoogleAccount(Call& call) {
    const std::string mark = markOf(call.asked["token"].string());
    if (call.player.player_id == 0 || mark.empty()) return call.refuse(kError);
    for (auto& entry : call.world.players) {
        if (entry.second.signIn == mark) entry.second.signIn.clear();
    }
    call.player.signIn = mark;
    return {};
}

// A request, not yet the deed.
Json requestDeletion(Call& call) {
    call.player.deletion_requested_at = call.now;
    return {};
}

Json statusOf(const Call& call) {
    const Player& player = call.player;
    Json helpers;
    for (const char* color : {"free", "red", "blue", "green", "yellow"}) {
        const Unit* unit = lentUnit(call, player, color);
        helpers[color] = unit ? unit->folder_unit_no : 0;
    }
    Json status{{"rank", player.rank},
                {"experience", player.experience},
                {"bits", player.bits},
                {"links", player.links},
                {"folder_size", player.folder_size},
                {"friend_size", mostFriends(call, player)},
                {"current_deck_no", player.current_deck_no},
                {"daily_login_count", player.logins},
                {"tutorial_progress", player.tutorial_progress},
                {"bugmax_units_count", static_cast<int>(player.bugmax_units.size())},
                {"created_at", dateText(player.created_at)},
                {"guide_mission_category_id", guideCategory(call)},
                {"helpers_folder_unit_no", helpers},
                {"titles", toJson(player.titles)},
                {"boosts", player.boosts},
                {"tickets", player.tickets},
                {"scratch_next_receive_time",
                 nextScratch(player) == 0 ? Json() : Json(dateText(nextScratch(player)))}};
    const Json honours = honoursOf(call, player);
    for (const auto& honour : honours.map()) status[honour.first] = honour.second;
    return status;
}

Json decksOf(const Player& player) {
    Json::List decks;
    for (const Deck& deck : player.decks) {
        Json json{{"deck_no", deck.deck_no}, {"name", deck.name}};
        for (std::size_t i = 0; i < 3; ++i) {
            int member = i < deck.members.size() ? deck.members[i] : 0;
            json["folder_unit_no_" + std::to_string(i + 1)] = member > 0 ? Json(member) : Json();
        }
        decks.push_back(json);
    }
    return decks;
}

Json weaponsOf(const Player& player) {
    Json json{{"accessor_list", Json::List()},
              {"unlocks", unlockedSlots(player)},
              {"collections", toJson(player.collections)}};
    for (const Weapon& weapon : player.weapons) json["accessor_list"].add(record(weapon));
    return json;
}

Json logIn(Call& call) {
    Player& player = call.player;
    if (player.player_id == 0) return call.refuse(kError);
    const bool isNewDay = player.login_day != gameDay(call.now);
    giveBackOnceMore(call);
    Json bonuses = welcome(call);
    Json news{{"daily_limited_bonus_day", 0},
              {"daily_rainbow_bonuses", false},
              {"daily_calendar_bonuses", Json::Map()},
              {"helper_list", Json::List()}};
    if (isNewDay) tellCampaigns(call, news);
    Json folder = Json::List();
    for (const Unit& unit : player.units) folder.add(record(player, unit));
    return {{"player_name", player.player_name},
            {"inquiry_code", player.inquiry_code},
            {"is_already_invited", player.friends.wasInvited},
            {"player_status", Json{{"ghosts", player.ghosts},
                                   {"invitation_code", player.invitation_code},
                                   {"invite_count", player.friends.invited},
                                   {"friend_code", player.friend_code},
                                   {"polygons", polygons(player)},
                                   {"status", statusOf(call)}}},
            {"stamina", stamina(call)},
            {"next_update_schedule", Json()},
            {"units", Json{{"folder", folder},
                           {"deck", decksOf(player)},
                           {"pictorial_book", toJson(player.pictorial_book)},
                           {"bugmax_units", toJson(player.bugmax_units)}}},
            {"reinforced_material", toJson(player.reinforced_material)},
            {"quests", Json{{"traversals", boards(call)}}},
            {"accessors", weaponsOf(player)},
            {"daily_bonuses", bonuses},
            {"daily_limited_bonus_day", news["daily_limited_bonus_day"]},
            {"daily_rainbow_bonuses", news["daily_rainbow_bonuses"]},
            {"daily_calendar_bonuses", news["daily_calendar_bonuses"]},
            {"helper_list", news["helper_list"]},
            {"is_low_spec", 0},
            {"items", items(player)},
            {"gacha", Json::List()},
            {"event_informations", eventInformations(call)},
            {"auto_favorite_settings", player.profile.auto_favorite_settings},
            {"unlock_contents", unlockedContents(call)},
            {"force_tutorials", toJson(player.force_tutorials)},
            {"unit_skins", skins(call)}};
}

Json updateTutorialProgress(Call& call) {
    call.player.tutorial_progress = call.asked["tutorial_progress"].number();
    return {};
}

Json completeLesson(Call& call) {
    call.player.force_tutorials[call.asked["type"].string()] = true;
    return {};
}

Json noteLog(Call&) {
    return {};
}

}  // namespace

void addLoginAnswers(Answers& answers) {
    answers["auth/ver"] = compareVersions;
    answers["image/high_resolution_list"] = listHighResolution;
    answers["auth/auth_passcode"] = checkPasscode;
    answers["auth/generate_passcode"] = generatePasscode;
    answers["auth/is_generated_passcode"] = hasPasscode;
    answers["auth/import_account"] = importAccount;
    answers["auth/get_google_plus_id"] = findGoogleAccount;
    answers["auth/set_google_plus_id"] = bindGoogleAccount;
    answers["player/delete_request"] = requestDeletion;
    answers["player/create_player"] = createPlayer;
    answers["auth/login"] = logIn;
    answers["player/update_tutorial_progress"] = updateTutorialProgress;
    answers["tutorial/set_force_tutorial_status"] = completeLesson;
    answers["app/set_data_log"] = noteLog;
}

}  // namespace world

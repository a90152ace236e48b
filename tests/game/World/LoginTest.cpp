#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Text/Number.h"
#include "server/Files.h"
#include "server/Rows.h"
#include "server/Translation.h"
#include "tests/game/World/WorldFixture.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <regex>

namespace {

class WorldLoginTest : public WorldFixture {
protected:
    WorldLoginTest() { player = ask("player/create_player")["player_id"].number(); }
};

}  // namespace

TEST_F(WorldLoginTest, WhatAnAnswerSaidStillHoldsAtTheNextLogin) {
    Json first = ask("auth/login");
    EXPECT_EQ(first["units"]["folder"].list().size(), 3u);
    EXPECT_EQ(first["units"]["deck"].list().size(), 3u);
    EXPECT_EQ(first["stamina"]["stamina"].number(), 20);
    EXPECT_EQ(first["daily_bonuses"].list().size(), 1u);
    ask("player/update_tutorial_progress", {{"tutorial_progress", 6}});
    EXPECT_EQ(ask("shop/continue")["polygons"]["polygon_handout"].number(), 4);

    const int port = server->port();
    restart();
    EXPECT_EQ(server->port(), port);
    Json second = ask("auth/login");
    EXPECT_EQ(second["player_status"]["status"]["tutorial_progress"].number(), 6);
    EXPECT_EQ(second["player_status"]["polygons"]["polygon_handout"].number(), 4);
    EXPECT_EQ(second["player_status"]["status"]["links"].number(),
              first["player_status"]["status"]["links"].number());
    EXPECT_TRUE(second["daily_bonuses"].list().empty()) << "one bonus a day";
    EXPECT_NE(ask("player/create_player")["player_id"].number(), player);
}

TEST_F(WorldLoginTest, DaysBeginAtTwoInTheNight) {
    now = timeOf("2024-03-06 01:59:59");
    ask("auth/login");
    now = timeOf("2024-03-06 02:00:00");
    Json next = ask("auth/login");
    ASSERT_EQ(next["daily_bonuses"].list().size(), 1u);
    EXPECT_EQ(next["daily_bonuses"][0]["day"].number(), 2);
    EXPECT_EQ(next["player_status"]["status"]["daily_login_count"].number(), 2);
}

// A running game reads no balances when a new day comes, so all that it brings waits in the gift box.
TEST_F(WorldLoginTest, WhatADayBringsIsAGift) {
    const auto titles = [this] {
        std::vector<std::string> list;
        for (const Json& gift : ask("giftbox/unreceived_list").list()) list.push_back(gift["title"].string());
        return list;
    };
    ask("auth/login");
    EXPECT_THAT(titles(), testing::Contains("Day 1 in the valley"));
    server->change([this](World& world) {
        world.players.at(player).purchases.bought["com.morrowick.tessarune.MONTHLY_1"] = {
            1, world::gameDay(now)};
    });
    for (int i = 0; i < 2; ++i) {
        ask("auth/login");
        const auto all = titles();
        EXPECT_EQ(std::count(all.begin(), all.end(), "A Lamp a Day"), 1) << "one a day";
    }
    const Player before = me();
    server->change([this](World& world) { world.players[player].logins = 9; });
    now = timeOf("2024-03-11 12:00:00");  // a calendar begins, too
    ask("auth/login");
    EXPECT_THAT(titles(), testing::IsSupersetOf({"Day 10 in the valley", "Lantern Week, day 1",
                                                 "Ten Days of Tides, day 1", "For your help"}));
    EXPECT_EQ(me().bits, before.bits);
    EXPECT_EQ(me().links, before.links);

    now += 24 * 3600;
    EXPECT_EQ(ask("auth/login")["daily_limited_bonus_day"].number(), 2);
    now = timeOf("2024-04-08 12:00:00");
    const Json later = ask("auth/login");
    EXPECT_EQ(later["daily_limited_bonus_day"].number(), 3) << "a missed day costs no present";
    EXPECT_EQ(later["daily_calendar_bonuses"]["2"]["received_day"].number(), 1) << "again with each period";
    EXPECT_EQ(refusal("giftbox/receive_gift", {{"gift_no", "2"}}), 1101) << "it was there for thirty days";
}

// The game refuses a second one while the first runs.
TEST_F(WorldLoginTest, OnePackForEachDayIsOfferedAtATime) {
    const auto packs = [this] {
        int count = 0;
        for (const Json& offer : ask("auth/login")["campaign_products"]["goog"].list())
            count += offer.has("days");
        return count;
    };
    EXPECT_EQ(packs(), 2);
    const std::size_t products = ask("shop/purchase/list_products")["list"].list().size();
    const Json receipt{{"orderId", "1"}, {"productId", "com.morrowick.tessarune.MONTHLY_1"}};
    ask("shop/purchase/supply_polygon_goog", {{"purchase_data", receipt.text()}});
    EXPECT_EQ(packs(), 1);
    EXPECT_EQ(ask("shop/purchase/list_products")["list"].list().size(), products)
        << "tiles that were there before still lead to theirs";
    now += 30 * 86400;
    EXPECT_EQ(packs(), 2);
}

// Also who begins in the middle of a calendar. And home is soon free.
TEST_F(WorldLoginTest, WhoComesDailyGetsEachPresentThatHeIsShown) {
    const std::time_t begin = now = timeOf("2024-03-10 12:00:00");
    ask("auth/login");
    EXPECT_TRUE(ask("mypage/get_banners_and_tips")["informations"].list().empty());
    std::map<std::string, int> lastPresents;
    for (int day = 1; day < 40; ++day) {
        now = begin + day * 86400;
        const Json login = ask("auth/login");
        std::size_t greetings = 2;  // the day's bonus, and the week's
        EXPECT_EQ(login["daily_limited_bonus_day"].number(), (day - 1) % 7 + 1);
        for (const auto& [calendar, presents] : login["daily_calendar_bonuses"].map()) {
            ++greetings;
            const int got = presents["received_day"].number();
            EXPECT_EQ(got, lastPresents[calendar] % 10 + 1) << "calendar " << calendar;
            lastPresents[calendar] = got;
        }
        greetings += !login["helper_list"].list().empty();
        greetings += ask("mypage/get_banners_and_tips")["informations"].list().size();
        EXPECT_LE(greetings, day <= 7 ? 2u : 4u) << "day " << day;
    }
    EXPECT_EQ(lastPresents.size(), 2u);
}

TEST_F(WorldLoginTest, ARefusalChangesNothing) {
    for (int i = 0; i < 5; ++i) ask("shop/continue");
    EXPECT_EQ(refusal("shop/continue"), 9905);
    EXPECT_EQ(me().battle.continue_count, 5);
}

TEST_F(WorldLoginTest, UnitsComeOnPages) {
    player = 99;
    std::set<int> numbers;
    for (int page = 1; page <= 2; ++page) {
        Json answer = ask("unit/list", {{"page", page}});
        EXPECT_EQ(answer["pagination"]["total_page_count"].number(), 2);
        for (const Json& unit : answer["units"].list()) numbers.insert(unit["folder_unit_no"].number());
    }
    EXPECT_EQ(numbers.size(), 82u);
}

TEST_F(WorldLoginTest, WhatWasDoneBeforeAMissionCameCounts) {
    const auto waiting = [this] {
        std::vector<int> missions;
        for (const Json& mission : ask("mission/list")["normal"]["all"].list()) {
            const bool isWaiting =
                !mission["completed_date"].string().empty() && mission["received_date"].string().empty();
            if (isWaiting) missions.push_back(mission["mission_id"].number());
        }
        return missions;
    };
    constexpr int kRank2 = 12, kRank10 = 41, kClearTower = 26, kHighWater = 51, kCategories = 14;
    EXPECT_THAT(waiting(), testing::IsEmpty());
    player = 98;  // has what Mira has
    // It asked for more when the player did it.
    server->change([this](World& world) { world.players[player].missions["51"].conditions = 350000; });
    EXPECT_THAT(waiting(), testing::IsSupersetOf({kRank2, kRank10, kClearTower, kHighWater}));
    for (int category = 1; category <= kCategories; ++category)
        ask("mission/bulk_receive_achievements", {{"category_id", category}});
    EXPECT_THAT(waiting(), testing::Not(testing::Contains(testing::AnyOf(kRank2, kRank10, kClearTower))))
        << "they pay once";
}

TEST_F(WorldLoginTest, PeopleHaveUnitsThatTheGameKnows) {
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    for (const auto& [number, person] : server->getWorld().players) {
        for (const world::Unit& unit : person.units) {
            EXPECT_TRUE(rows.one("unit_levels", {{"character_id", unit.character_id}, {"level", unit.level}}))
                << person.player_name << ": " << unit.character_id << " of level " << unit.level;
            int bugs = 0;  // that its open potentials add
            const int group =
                rows.one("units", {{"character_id", unit.character_id}}).number("unit_potential_group_id");
            for (const auto& potential :
                 rows.all("unit_potential_groups", {{"unit_potential_group_id", group}})) {
                if (potential.number("unlock_points") <= unit.potential_points)
                    bugs += rows.one("abilities", {{"ability_id", potential.number("ability_id")}})
                                .number("potential_bug");
            }
            EXPECT_LE(unit.potential_bug, bugs) << person.player_name << ": " << unit.character_id;
        }
    }
}

TEST_F(WorldLoginTest, TheWorldStandsInAFileThatPeopleCanEdit) {
    const std::string path = folder.path() + "server/world.json";
    auto text = [&] {
        std::ifstream stream(path);
        return std::string{std::istreambuf_iterator<char>(stream), {}};
    };
    std::string edited = text();
    const std::size_t bits = edited.find("\"bits\":1000");
    ASSERT_NE(bits, std::string::npos);
    server.reset();
    folder.write("server/world.json", edited.replace(bits, 11, "\"bits\":7777"));
    restart();
    EXPECT_EQ(ask("auth/login")["player_status"]["status"]["bits"].number(), 7777);

    // An older file: fresh units had no bug, and the places of weapons were counted from 1.
    server->change([this](World& world) {
        Player& mine = world.players[player];
        mine.weapons = {{1, 1, 0, 1, 1}, {2, 2, 0, 1, 2}, {3, 3}};
        mine.units[0].bug = 0;
    });
    restart();
    EXPECT_EQ(me().units[0].bug, 1);
    EXPECT_EQ(me().weapons[0].slot, 0);
    EXPECT_EQ(me().weapons[1].slot, 1);

    // What can't be read is kept, and the game's number gets a fresh start.
    server.reset();
    folder.write("server/world.json", "{\"players\": ");
    restart();
    EXPECT_EQ(ask("auth/login")["player_status"]["status"]["bits"].number(), 1000);
    EXPECT_TRUE(std::filesystem::exists(path + ".unreadable"));
    EXPECT_GT(ask("player/create_player")["player_id"].number(), player);
    server.reset();
    std::filesystem::remove_all(path + ".unreadable");
    std::filesystem::remove(path);
    std::filesystem::create_directory(path);
    restart();
    EXPECT_TRUE(std::filesystem::is_directory(path + ".unreadable"));
}

// Any page can have a browser send such a request, which isn't asked first.
TEST_F(WorldLoginTest, NoWebPageAndNobodyElsePlaysInHisPlace) {
    const auto [index, key] = *Quorvane::NetworkManagerKeyHelper::keys().begin();
    const std::string value = "{\"player_id\":" + std::to_string(player) + "}";
    const Json envelope = Json::Map{{"index", index},
                                    {"key", GameServer::sign(GameServer::canonicalText(value), key)},
                                    {"value", Json::parse(value)}};
    const std::string body = envelope.text();
    const auto post = [&](const std::string& header) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(server->port()));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        const std::string request = "POST /player/status HTTP/1.1\r\nContent-Type: text/plain\r\n" + header +
                                    "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
        send(connection, request.data(), request.size(), MSG_NOSIGNAL);
        char status[13] = "";
        recv(connection, status, 12, MSG_WAITALL);
        close(connection);
        return std::string(status);
    };
    EXPECT_EQ(post(""), "HTTP/1.1 200");
    EXPECT_EQ(post("Origin: http://evil.example\r\n"), "HTTP/1.1 403");
    EXPECT_EQ(post("origin: null\r\n"), "HTTP/1.1 403");
    EXPECT_EQ(server->requests().size(), 1u);

    const auto rights = std::filesystem::status(folder.path() + "server").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_all) << "passcodes lie there";
}

TEST_F(WorldLoginTest, AnUnknownPathHoldsNobodyUp) {
    EXPECT_EQ(ask("nobody/knows").text(), "{}");
    EXPECT_THAT(server->unknownPaths(), testing::ElementsAre("nobody/knows"));
}

TEST_F(WorldLoginTest, SpeaksKoreanToWhomeverAsksInKorean) {
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    const world::Translation translation(rows);
    const struct {
        const char* table;
        std::vector<const char*> columns;
    } told[] = {{"home_tips", {"message"}},
                {"home_notices", {"message"}},
                {"calendars", {"title"}},
                {"promotion_codes", {"title"}},
                {"stores", {"name", "description"}},
                {"store_products", {"name"}},
                {"people_gifts", {"title", "detail", "message"}}};
    for (const auto& [table, columns] : told) {
        for (const auto& row : rows.all(table)) {
            for (const char* column : columns) {
                const std::string text = row.text(column);
                EXPECT_NE(translation.translate({{column, text}})[column].string(), text) << table;
            }
        }
    }

    // A player's own words stay as they are.
    server->change([](World& world) {
        world.players[99].player_name = "Whetstone";
        world.players[99].gifts.clear();
        world.players[99].gifts[1].title = "Thank you, day 25";
        world.players[99].gifts[2].title = "Written by hand";
    });
    player = 99;
    const Json korean{{"header", Json{{"language", "ko"}}}};
    const Json gifts = ask("giftbox/unreceived_list", korean);
    EXPECT_EQ(gifts[0]["title"].string(), "고마워요, 25일째");
    EXPECT_EQ(gifts[1]["title"].string(), "Written by hand");
    EXPECT_EQ(ask("quest/multi/invite_sns_matching", korean)["message"].string(),
              "Whetstone 님이 퀘스트 앞에서 기다립니다. 도와주러 오세요!");
    EXPECT_EQ(ask("giftbox/unreceived_list")[0]["title"].string(), "Thank you, day 25");
}

TEST_F(WorldLoginTest, NobodyGuessesHisWayIntoAnAccount) {
    const int owner = player;
    const Json code = ask("auth/generate_passcode");
    const auto tryIt = [&](const std::string& passcode) {
        return refusal("auth/auth_passcode",
                       {{"inheriting_code", code["inheriting_code"]}, {"passcode", passcode}});
    };
    player = 0;
    for (int i = 0; i < 9; ++i) EXPECT_EQ(tryIt("guess"), 4000);
    restart();
    EXPECT_EQ(tryIt(code["passcode"].string()), 0) << "a few slips don't matter";
    for (int i = 0; i < 10; ++i) EXPECT_EQ(tryIt(""), 4000);
    EXPECT_EQ(tryIt(code["passcode"].string()), 4000);
    EXPECT_EQ(refusal("auth/import_account", {{"friend_code", code["inheriting_code"]}}), 4000);
    player = owner;
    EXPECT_FALSE(ask("auth/is_generated_passcode")["is_generated"].flag());
}

TEST_F(WorldLoginTest, ASignInFindsWhomItIsBoundTo) {
    const Json wren{{"token", "wren's"}};
    const int first = player;
    EXPECT_EQ(refusal("auth/get_google_plus_id", wren), 9901);
    ask("auth/set_google_plus_id", wren);
    EXPECT_EQ(ask("auth/get_google_plus_id", wren)["player_id"].number(), first);
    for (const char* other : {"", "tam's"})
        EXPECT_EQ(refusal("auth/get_google_plus_id", {{"token", other}}), 9901) << other;
    EXPECT_NE(refusal("auth/set_google_plus_id", {{"token", ""}}), 0);

    player = ask("player/create_player")["player_id"].number();
    ask("auth/set_google_plus_id", wren);
    EXPECT_EQ(ask("auth/get_google_plus_id", wren)["player_id"].number(), player);
    EXPECT_EQ(server->getWorld().players.at(first).signIn, "");
    ask("auth/reset_account");
    EXPECT_EQ(refusal("auth/get_google_plus_id", wren), 9901);
}

// Each page that a setting, a row of the world or another page leads to.
TEST_F(WorldLoginTest, NoPageIsMissing) {
    using namespace Quorvane::BuildSettings;
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    world::Files files(folders().build, rows);
    std::vector<std::string> wanted{informationPage,  storePage,      itemStoreHelpPage,
                                    totalWarHelpPage, communityLink,  "help/FAQs.html",
                                    "help/88.html",   "help/91.html", "help/92.html"};
    for (const auto& row : rows.all("ranking_expanded_quests"))
        wanted.push_back(Quorvane::Number::format(row.number("quest_id"), rankingRewardPage));
    for (const char* table : {"external_contents_i18n", "event_informations", "home_notices"}) {
        for (const auto& row : rows.all(table)) wanted.push_back(row.text("url"));
    }
    player = 99;
    for (const Json& draw : ask("gacha/list")["gacha_list"].list()) wanted.push_back(draw["url"].string());
    const std::regex reference("(?:href|src)=\"([^\"]+)\"");
    for (const bool isKorean : {false, true}) {
        files.setKorean(isKorean);
        for (std::size_t i = 0; i < wanted.size(); ++i) {
            const std::string path = wanted[i].substr(0, wanted[i].find('?'));
            if (path.empty()) continue;
            const std::string body = files.deliver(path).body;
            EXPECT_NE(body, "") << path;
            if (path.find(".html") == std::string::npos) continue;
            for (std::sregex_iterator next(body.begin(), body.end(), reference), end; next != end; ++next) {
                const std::filesystem::path place = std::filesystem::path(path).parent_path() / next->str(1);
                if (std::count(wanted.begin(), wanted.end(), place.lexically_normal()) == 0)
                    wanted.push_back(place.lexically_normal());
            }
        }
    }
    files.setKorean(false);
    EXPECT_THAT(files.deliver("app/draw-2.html").body, testing::HasSubstr("2.4 %"))
        << "2 of 85 for Solstice Fox";
}

TEST_F(WorldLoginTest, PicturesAndPagesWithWordsHaveKoreanTwins) {
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    world::Files files(folders().build, rows);
    files.setListed(true);
    const std::string picture = "Others/title_lamps.png", page = "app/kiyaku.html";
    const std::string english = files.deliver("images/foreground/" + picture).body,
                      terms = files.deliver(page).body;
    files.setKorean(true);
    EXPECT_NE(files.deliver("images/foreground/" + picture).body, english);
    EXPECT_NE(files.deliver(page).body, terms);
    std::map<std::string, std::string> hashes;
    for (const Json& entry : files.list("fg").list()) hashes[entry["url"].string()] = entry["hash"].string();
    EXPECT_EQ(hashes[picture], files.deliver("images/foreground/" + picture + ".md5").body);
    EXPECT_EQ(hashes.count("Others/title_lamps_ko.png"), 0u);
}

#pragma once

// The secrets of a build, with the values for development. A release build replaces this file by its own; the
// content server must know the database key. Never write any of them to a log, an error report or a file.
namespace Quorvane::BuildSettings {

// 16 letters and digits: enciphers the three databases and the archives of master-data differences.
constexpr const char* databaseKey = "dev0Tessa1Rune2K";
// 16 characters: written into the main database and compared at every start.
constexpr const char* consistencyMarker = "tessarune-dev-01";
// 128 bits that encipher packed textures.
constexpr unsigned textureKey[4] = {0x1d5a70c3, 0x9be2468f, 0x3c07f1a4, 0xe86d92b5};

// Where requests go, with "/" at the end. "": nowhere, so that the desktop program brings its own server.
constexpr const char* serverAddress = "";
// Where pictures lie that no download list names. "": on the game server.
constexpr const char* contentAddress = "";
// Web pages outside the game, "" for none: where a new version is to be had, and who plays along.
constexpr const char* storeAddress = "";
constexpr const char* collaborationAddress = "";
constexpr const char* packageName = "com.morrowick.tessarune";
// Sign requests and answers, by the index that travels with them. The game server must know them.
constexpr struct {
    const char *index, *key;
} signingKeys[] = {{"A1", "Heron"},   {"A2", "Badger"},   {"A3", "Walrus"}, {"A4", "Lynx"},
                   {"B1", "Marten"},  {"B2", "Otter"},    {"B3", "Plover"}, {"B4", "Stoat"},
                   {"C1", "Curlew"},  {"C2", "Dormouse"}, {"C3", "Gannet"}, {"C4", "Ibex"},
                   {"D1", "Kestrel"}, {"D2", "Newt"},     {"D3", "Puffin"}, {"D4", "Tapir"}};
// Pages of the web. Those without a server in their address lie on the content server.
// What is new; and where the player gets the latest version.
constexpr const char* informationPage = "app/information.html";
constexpr const char* storePage = "app/store.html";
// How the exchange stores work.
constexpr const char* itemStoreHelpPage = "app/exchange.html";
// The same for the total war; its parts have names: "#battle_overkill".
constexpr const char* totalWarHelpPage = "app/total_war.html";
// What a ranking brings, by its quest.
constexpr const char* rankingRewardPage = "ranking_achievements/%d/index.html";
// Applications beside the game: one that shows its account in a social network, and a partner's.
constexpr const char* accountLink = "social://user?screen_name=tessarune";
constexpr const char* partnerLink = "pimsel://";
// 22 letters and digits, for the kit that counts installations.
constexpr const char* attributionKey = "dev0Tessa1Rune2Install";

// The analytics kit: nothing is sent in a build for development.
constexpr const char* analyticsApplicationId = "00000000000000000000000000000000";
constexpr const char* analyticsAddress = "https://localhost/analytics";
constexpr const char* timeServer = "localhost";

// Whose players meet in common battles.
constexpr const char* realtimeApplicationId = "00000000-0000-0000-0000-000000000000";

// Links that players follow: to where they meet, and to where friends get the game.
constexpr const char* communityLink = "app/community.html";
constexpr const char* installLink = "https://localhost/install";

}  // namespace Quorvane::BuildSettings

#pragma once

#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "server/Dates.h"
#include "server/WorldServer.h"
#include "tests/support/AppBox.h"
#include "tests/support/TempFolder.h"

#include <filesystem>
#include <memory>

using world::Json;
using world::Player;
using world::timeOf;
using world::World;

// The world behind the game without the game: asked directly, with a clock that stands until it is moved.
class WorldFixture : public testing::Test {
protected:
    WorldFixture() { restart(); }

    // As after a kill: only the file is left.
    void restart() {
        server.reset();
        server = std::make_unique<WorldServer>(Quorvane::NetworkManagerKeyHelper::keys(), folders());
        server->setClock([this] { return now; });
    }
    WorldServer::Folders folders() const {
        return {std::filesystem::path(AppBox::assetsFolder()).parent_path() / "", folder.path() + "server/"};
    }

    Json ask(const std::string& path, Json parameters = Json::Map()) {
        if (!parameters.has("player_id")) parameters["player_id"] = player;
        GameServer::Reply reply = server->ask(path, parameters);
        EXPECT_EQ(reply.code, 0) << path;
        return Json::parse(reply.value);
    }
    int refusal(const std::string& path, Json parameters = Json::Map()) {
        parameters["player_id"] = player;
        return server->ask(path, parameters).code;
    }

    // As the server knows the player.
    Player me() const { return server->getWorld().players.at(player); }

    TempFolder folder;
    std::time_t now = timeOf("2024-03-05 12:00:00");
    std::unique_ptr<WorldServer> server;
    int player = 0;
};

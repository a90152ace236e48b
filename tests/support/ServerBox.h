#pragma once

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "server/GameServer.h"
#include "tests/support/AppBox.h"

// An application in a box with a game server. The game's requests go there over HTTP and are answered 0.3 s
// of frame time later:
//
//     ServerBox app;
//     app.server.answer("giftbox/unreceived_list", R"({"gifts": []})");
//     keeper->loadGifts();
//     app.stepSeconds(1);
class ServerBox : public AppBox {
public:
    ServerBox() : server(buildKeys()) { Quorvane::NetworkManager::setServerAddress(server.address()); }

    GameServer server;

    static GameServer::Keys buildKeys() {
        GameServer::Keys keys;
        for (const auto& entry : Quorvane::BuildSettings::signingKeys) keys[entry.index] = entry.key;
        return keys;
    }
};

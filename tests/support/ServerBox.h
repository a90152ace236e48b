#pragma once

#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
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
    ServerBox() : server(Quorvane::NetworkManagerKeyHelper::keys()) {
        Quorvane::NetworkManager::setServerAddress(server.address());
    }

    GameServer server;
};

#include "Classes/Keeper/Coop/AppDataLogKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/TransferDataModel.h"

#include <utility>

using Quorvane::NetworkManager;

bool AppDataLogKeeper::isMultiDisconnected = false;

AppDataLogKeeper* AppDataLogKeeper::create() {
    auto* keeper = new AppDataLogKeeper;
    keeper->autorelease();
    return keeper;
}

void AppDataLogKeeper::sendLog(LogType type, const ValueMap& map, const Callback& newCallback) {
    callback = newCallback;
    ValueMap parameters{
        {"player_id", My::player()->getId()},
        {"type", type == MultiDisconnected ? "MULTI_DISCONNECTED" : ""},
        {"logging_data", map},
    };
    auto* request = NetworkManager::create();
    request->setTarget(this, &AppDataLogKeeper::successReceive, &AppDataLogKeeper::failureReceive);
    request->asyncConnection("app/set_data_log", parameters);
    isMultiDisconnected = false;
}

void AppDataLogKeeper::successReceive(Quorvane::TransferDataModel* answer) {
    failureReceive(answer->getCode());
}

void AppDataLogKeeper::failureReceive(int code) {
    // Out of the way first: the callback may send the next log.
    if (auto called = std::exchange(callback, nullptr)) called(code);
}

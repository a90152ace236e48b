/*
 * The callbacks through which a client reports to the game. Their bodies are empty, so a listener
 * overrides just those it needs. Client::apply changes the client's room, lobby and state before
 * it calls, so getters already show the new situation.
 */
#pragma once

#include "platform/kits/realtime/Types.h"

#include <string>
#include <vector>

namespace engine::realtime {

// Hears what the service says, always from inside Client::service. Any of these may call the client's
// operations or delete it.
class Listener {
public:
    virtual ~Listener() = default;

    // Comes before disconnectReturn, with the cause already set; connect is refused until that
    // second call.
    virtual void connectionErrorReturn(int code) {}
    // This call and the next two change nothing in the client: the session goes on.
    virtual void clientErrorReturn(int code) {}
    virtual void warningReturn(int code) {}
    virtual void serverErrorReturn(int code) {}

    // `allNumbers` includes the newcomer.
    virtual void joinRoomEventAction(int playerNumber, const std::vector<int>& allNumbers,
                                     const Player& player) {}
    virtual void leaveRoomEventAction(int playerNumber, bool isInactive) {}
    virtual void customEventAction(int playerNumber, int eventCode, const Hashtable& content) {}

    // Only kDone means connected.
    virtual void connectReturn(int code, const std::string& text) {}
    virtual void disconnectReturn() {}
    virtual void createRoomReturn(int localPlayerNumber, int code, const std::string& text) {}
    virtual void joinRoomReturn(int localPlayerNumber, int code, const std::string& text) {}
    virtual void leaveRoomReturn(int code, const std::string& text) {}
    virtual void joinLobbyReturn() {}
    virtual void leaveLobbyReturn() {}

    virtual void onRoomListUpdate() {}
    virtual void onLobbyStatsUpdate(const std::vector<LobbyStats>& lobbies) {}
    virtual void onAvailableRegions(const std::vector<std::string>& tokens,
                                    const std::vector<std::string>& servers) {}
};

}  // namespace engine::realtime

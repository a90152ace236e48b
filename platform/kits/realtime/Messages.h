#pragma once

#include "platform/kits/realtime/Types.h"

#include <string>
#include <vector>

// What clients and the service say to each other. Plain data, so that it can also travel between processes.
namespace engine::realtime {

struct Request {
    enum class Kind {
        selectRegion,
        joinLobby,
        leaveLobby,
        createRoom,
        joinRoom,
        leaveRoom,
        raiseEvent,
        setVisible,
        setOpen
    };

    Kind kind;
    std::string name;  // region, lobby or room
    bool flag = false;
    RoomOptions room;
    int eventCode = 0;
    Hashtable content;
    std::vector<int> targets;

    explicit Request(Kind kind, std::string name = "", bool flag = false)
        : kind(kind), name(std::move(name)), flag(flag) {}
};

struct Message {
    enum class Kind {
        regions,
        connected,
        joinedLobby,
        leftLobby,
        createdRoom,
        joinedRoom,
        leftRoom,
        playerJoined,
        playerLeft,
        event,
        roomList,
        lobbyStats,
        dropped,
        clientError,
        warning,
        serverError,
    };

    Kind kind;
    int code = kDone;
    std::string text;
    int number = 0;  // the player it is about, or the sender
    std::string room;
    std::vector<Player> players;  // everyone in the room, by rising number
    int eventCode = 0;
    Hashtable content;
    std::vector<std::string> regions;
    std::vector<RoomInfo> rooms;
    std::vector<LobbyStats> lobbies;

    explicit Message(Kind kind, int code = kDone, std::string text = "")
        : kind(kind), code(code), text(std::move(text)) {}
};

}  // namespace engine::realtime

#pragma once

#include "platform/kits/realtime/Hashtable.h"

#include <string>
#include <vector>

namespace engine::realtime {

// Codes that the game shows with their own text.
enum Code : int {
    kDone = 0,
    kNotReachable = 1023,
    kTimedOut = 1040,
    kDropped = 1041,    // by the service
    kRoomGone = 32764,  // or closed
    kRoomFull = 32765,
};

struct AuthenticationValues {};

struct Player {
    int number = 0;    // from 1, never used again in a room
    std::string name;  // the game's member record, some lines of text
    bool isMaster = false;
};

struct RoomOptions {
    bool isVisible = true, isOpen = true;
    int maxPlayers = 4;
    Hashtable properties;
    std::vector<std::string> lobbyVisibleKeys;  // the properties that the room list shows
    std::string lobbyName;                      // "": the creator's
};

struct RaiseEventOptions {
    int channel = 0;                 // all channels share one stream
    std::vector<int> targetPlayers;  // none: everyone else. Never the sender
};

struct RoomInfo {
    std::string name;
    int playerCount = 0, maxPlayers = 0;
    Hashtable properties;  // the lobby-visible ones
};

struct LobbyStats {
    std::string name;
    int peerCount = 0;  // without the players in rooms
    int roomCount = 0;
};

}  // namespace engine::realtime

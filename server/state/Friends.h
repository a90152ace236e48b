#pragma once

#include "server/Members.h"

#include <map>
#include <set>

namespace world {

struct Friendship {
    bool favorite_flg = false;
    bool isNew = true;       // until it has been listed
    int crossedRequest = 0;  // of the friend, who has meanwhile said yes to the player's own
    MEMBERS(favorite_flg, isNew, crossedRequest)
};

struct Friends {
    std::map<int, Friendship> friends;  // by player
    std::set<int> neighbours;           // who have come to ask by themselves
    bool wasInvited = false;
    int invited = 0;  // so many have entered this player's invitation code
    MEMBERS(friends, neighbours, wasInvited, invited)

    bool has(int player) const { return friends.count(player) != 0; }
};

struct FriendRequest {
    int from = 0, to = 0;  // players
    bool isNew = true;     // until it has been listed
    MEMBERS(from, to, isNew)
};

// The open ones of the whole world, by number.
struct FriendRequests {
    int last = 0;
    std::map<int, FriendRequest> open;
    MEMBERS(last, open)
};

}  // namespace world

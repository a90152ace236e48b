#pragma once

#include "server/Members.h"

#include <map>

namespace world {

struct Friendship {
    bool favorite_flg = false;
    MEMBERS(favorite_flg)
};

struct Friends {
    std::map<int, Friendship> friends;  // by player
    MEMBERS(friends)
};

}  // namespace world

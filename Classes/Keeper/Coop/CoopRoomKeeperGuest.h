#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

// For the players who come into somebody else's room.
// Stand-in: nobody can enter one.
class CoopRoomKeeperGuest : public CoopRoomKeeperBase {
public:
    using CoopRoomKeeperBase::CoopRoomKeeperBase;
};

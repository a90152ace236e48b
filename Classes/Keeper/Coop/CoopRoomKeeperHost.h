#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

// For the player who opens the room.
// Stand-in: nobody can come.
class CoopRoomKeeperHost : public CoopRoomKeeperBase {
public:
    using CoopRoomKeeperBase::CoopRoomKeeperBase;
};

#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

// For the player who opens the room. He says who is in it and in which order the units stand.
// Stand-in: nobody can come.
class CoopRoomKeeperHost : public CoopRoomKeeperBase {
public:
    using CoopRoomKeeperBase::CoopRoomKeeperBase;

    virtual void swapIndex(int a, int b) {}  // two places of the common party
    virtual void requestBattle() {}
    virtual void abortBattle() {}
    virtual void sendChatLog() {}  // the room's talk, to the server
};

#pragma once

#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

// For the players who come into somebody else's room.
// Stand-in: nobody can enter one.
class CoopRoomKeeperGuest : public CoopRoomKeeperBase {
public:
    using CoopRoomKeeperBase::CoopRoomKeeperBase;

    // The one who was chosen from the list of rooms.
    virtual CoopPlayerModel* getRoom() { return getBattleInformationModel()->getRoom(); }
    virtual CoopPlayerModel* getHostPlayer() { return getBattleInformationModel()->getHostModel(); }
    // The host has refused the player's new units, and he is choosing others: a battle waits for him.
    void setWaitingUnitChangeComp(bool value) { waitingUnitChangeComp = value; }
    bool isWaitingUnitChangeComp() const { return waitingUnitChangeComp; }

private:
    bool waitingUnitChangeComp = false;
};

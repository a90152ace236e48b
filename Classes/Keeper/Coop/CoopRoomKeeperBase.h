#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"

#include <functional>

// The room of a common battle, for one of its players.
// Stand-in: it knows its battle; nobody is connected, so that a change of units is told to nobody.
class CoopRoomKeeperBase : public engine::Ref {
public:
    enum CoopRoomState {
        StateNone = -1,
        StateInit = 0,
        StateConnecting = 3,
        StateConnected = 6,
        StateInRoom = 7,
        StateBattleRequested = 8,
        StateBattleApproved = 9,
        StateClosed = 11,
        StateError = 12
    };

    explicit CoopRoomKeeperBase(BattleInformationModel* battle) : battleInformation(battle) {}

    virtual CoopRoomState getRoomState() { return roomState; }
    void setRoomState(CoopRoomState state) { roomState = state; }
    virtual BattleInformationModel* getBattleInformationModel() { return battleInformation; }
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return battleInformation->getPlayMode(); }
    virtual engine::Vector<CoopPlayerModel*>& getPlayers() { return battleInformation->coopPlayers; }

    // ---- The player has changed his team ----

    virtual void initUnit() {}        // his record is made anew from the battle's team
    virtual void arrangeUnits() {}    // and the common party from all records
    virtual void sendUpdateUnit() {}  // the others learn it
    // Hears once whether the host has taken the change over.
    virtual void setUnitChangeCallback(std::function<void(bool)> callback) {
        unitChangeCallback = std::move(callback);
    }

protected:
    std::function<void(bool)> unitChangeCallback;

private:
    engine::RefPtr<BattleInformationModel> battleInformation;
    CoopRoomState roomState = StateNone;
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

class UnitModel;

// A unit of a common party, and whose it is.
class CoopUnitModel : public Quorvane::ModelBase {
public:
    static CoopUnitModel* create();

    UnitModel* getUnitModel() const { return unit; }
    void setUnitModel(UnitModel* model);
    const std::string& getPeerId() const { return peerId; }
    void setPeerId(const std::string& id) { peerId = id; }
    int getPlayerId() const { return playerId; }
    void setPlayerId(int value) { playerId = value; }
    const std::string& getPlayerName() const { return playerName; }
    void setPlayerName(const std::string& text) { playerName = text; }
    int getPlayerRank() const { return playerRank; }
    void setPlayerRank(int value) { playerRank = value; }
    int getPlayerNumber() const { return playerNumber; }  // in the room
    void setPlayerNumber(int value) { playerNumber = value; }
    int getOriginalIndex() const { return originalIndex; }  // before the host changed the order
    void setOriginalIndex(int value) { originalIndex = value; }

protected:
    CoopUnitModel();
    ~CoopUnitModel() override;

private:
    engine::RefPtr<UnitModel> unit;
    std::string peerId, playerName;
    int playerId = -1, playerRank = -1, playerNumber = -1, originalIndex = -1;
};

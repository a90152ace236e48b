#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"

// The rooms that are open to a guest.
// Stand-in: there are none.
class CoopRoomListKeeper : public engine::Ref {
public:
    explicit CoopRoomListKeeper(BattleInformationModel* battle) : battleInformation(battle) {}
    BattleInformationModel* getBattleInformationModel() const { return battleInformation; }

private:
    engine::RefPtr<BattleInformationModel> battleInformation;
};

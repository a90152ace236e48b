#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"

// The room of a common battle, for one of its players.
// Stand-in: it knows its battle; nobody is connected.
class CoopRoomKeeperBase : public engine::Ref {
public:
    explicit CoopRoomKeeperBase(BattleInformationModel* battle) : battleInformation(battle) {}
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return battleInformation->getPlayMode(); }
    BattleInformationModel* getBattleInformationModel() const { return battleInformation; }

private:
    engine::RefPtr<BattleInformationModel> battleInformation;
};

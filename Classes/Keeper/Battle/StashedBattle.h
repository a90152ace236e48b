#pragma once

class BattleInformationModel;

// The backup of a battle that a controller is about to ask for. Controllers don't know what a battle is made
// of: Classes/Battle/Mediator/BattleMediator.cpp does it.
namespace StashedBattle {
constexpr int kDeviceFull = -9998;  // why a start is refused

bool write(BattleInformationModel* information);  // see BattleMediator::stashBattleData
void remove();
}  // namespace StashedBattle

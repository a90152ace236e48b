#pragma once

class BattleInformationModel;
class CoopPlayerModel;

// The player with the battle's team, as the others shall know him. A guest who looks for a room has no quest.
CoopPlayerModel* makeOwnRecord(const BattleInformationModel& battle);

#pragma once

#include <map>
#include <string>

class BattleInformationModel;
class CoopPlayerModel;

// Whom a host lets into his room: what he has chosen beside the caption, and keeps for the next time.
class RoomFilter {
public:
    // What guests read in the lobby, and compare with their leader.
    static std::map<std::string, std::string> searchProperties(const BattleInformationModel& battle);
    static float battleSpeed();
    // The host's record says whether there is talk and speed.
    static void writeSwitches(const BattleInformationModel& battle, CoopPlayerModel* host);
};

#pragma once

#include "platform/engine/base/Vector.h"

#include <set>
#include <string>
#include <vector>

class GiftItemModel;
class MissionModel;
namespace Quorvane {
class SQLiteManager;
}

// How one kind of missions stands in the tables: the missions themselves in the master data, the player's
// progress in the cache. Daily and weekly ones are on offer while a schedule of one of their groups runs.
class MissionTable {
public:
    static const MissionTable& normal();
    static const MissionTable& daily();
    static const MissionTable& weekly();

    // The player's, by the number of his record. Null when there is none, or, of a periodic mission, when its
    // period isn't one of its schedules.
    MissionModel* findRecord(int playerMissionId) const;
    // As it stands in the master data.
    MissionModel* findMission(int missionId) const;
    // The player's, and all with his progress in them; of one category, or with a negative id of all.
    engine::Vector<MissionModel*> records(int categoryId) const;
    engine::Vector<MissionModel*> missions(int categoryId) const;

    bool save(Quorvane::SQLiteManager* db, MissionModel* mission) const;
    // Deletes the records that aren't to be kept.
    void cleanup(const std::set<int>& keep) const;

    // Each a kind, ten numbers and, of a daily mission, the group of rewards.
    std::vector<std::vector<std::string>> rewardsOf(int missionId) const;

private:
    enum class Source { Records, Missions, MissionsAlone };

    const char* type;        // the word for the kind
    const char* prefix;      // of its tables and columns
    const char* isInPeriod;  // whether a record `p` belongs to a schedule `g`; null for missions without any
    const char* isValid;     // of a mission `m`
    MissionModel* (*create)();

    MissionTable(const char* type, const char* prefix, const char* isInPeriod, const char* isValid,
                 MissionModel* (*create)())
        : type(type), prefix(prefix), isInPeriod(isInPeriod), isValid(isValid), create(create) {}
    std::string idColumn() const { return std::string(prefix) + "mission_id"; }
    std::string records() const { return "usr.player_" + std::string(prefix) + "missions"; }
    engine::Vector<MissionModel*> select(Source source, const std::string& condition, int id) const;
};

/*
 * Describes one raid boss in three layers: the boss itself, its discovery by some player, and the
 * signed-in player's part in it. `selectValues` fills only the first layer, from the master data;
 * the other two come through setters. `isMy` links them by comparing the finder's id with that of
 * the signed-in player. The player, team and helper are held by reference-counting pointers and
 * handed out as plain ones.
 */
#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

namespace Quorvane {
// Forward declarations are enough for the pointers and parameters below. The code that needs the
// full types, such as the setters that assign the references, stands in the source file.
class SQLiteManager;
}
class FriendModel;
class PlayerModel;
class TeamModel;

// A raid's boss that some player has found, and how the signed-in player stands to it.
class RaidModel : public Quorvane::ModelBase {
public:
    // The values are set explicitly and skip 1, so they don't run on from None.
    enum class State { None = 0, Defeated = 2, Escaped = 3, Ongoing = 4 };

    static RaidModel* create();
    // As the master data describe it; never null.
    static RaidModel* createFromId(int raidId, int questId, int stageId, int level, UnitColor color);
    // Returns false and changes nothing if no boss fits all five keys. On success it overwrites
    // the boss's fields and leaves those of the discovery and of the player alone.
    virtual bool selectValues(Quorvane::SQLiteManager* db, int raidId, int questId, int stageId, int level,
                              UnitColor color);

    // ---- The boss ----

    int getRaidId() const { return raidId; }
    void setRaidId(int value) { raidId = value; }
    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }
    int getTurn() const { return turn; }  // how many a battle lasts
    void setTurn(int value) { turn = value; }
    int getUnitId() const { return unitId; }
    void setUnitId(int value) { unitId = value; }
    int getLevel() const { return level; }
    void setLevel(int value) { level = value; }
    UnitColor getColor() const { return color; }
    void setColor(UnitColor value) { color = value; }
    const std::string& getRaidName() const { return raidName; }
    void setRaidName(const std::string& text) { raidName = text; }
    long long getMaxHp() const { return maxHp; }
    void setMaxHp(long long value) { maxHp = value; }
    long long getAttack() const { return attack; }
    void setAttack(long long value) { attack = value; }
    long long getDefense() const { return defense; }
    void setDefense(long long value) { defense = value; }
    int getParticipantsMax() const { return participantsMax; }
    void setParticipantsMax(int value) { participantsMax = value; }

    // ---- Who found it, and how it is ----

    int getRaidDiscoveryId() const { return raidDiscoveryId; }
    void setRaidDiscoveryId(int value) { raidDiscoveryId = value; }
    int getHostId() const { return hostId; }  // the finder
    void setHostId(int value) { hostId = value; }
    // Tells whether the signed-in player is the finder, so the host id has to be set first.
    bool isMy() const;
    const std::string& getHostName() const { return hostName; }
    void setHostName(const std::string& text) { hostName = text; }
    bool isFriend() const { return friendly; }
    void setFriend(bool value) { friendly = value; }
    // Not derived from the maximum: it stays 0 after `selectValues` until it is set.
    long long getCurrentHp() const { return currentHp; }
    void setCurrentHp(long long value) { currentHp = value; }
    State getState() const { return state; }
    void setState(State value) { state = value; }
    Quorvane::DateTime getOpenUntil() const { return openUntil; }
    void setOpenUntil(const Quorvane::DateTime& date) { openUntil = date; }
    int getParticipants() const { return participants; }
    void setParticipants(int value) { participants = value; }

    // ---- The player ----

    bool isJoin() const { return join; }
    void setJoin(bool value) { join = value; }
    int getChallenge() const { return challenge; }  // attacks
    void setChallenge(int value) { challenge = value; }
    bool isBooster() const { return booster; }
    void setBooster(bool value) { booster = value; }
    bool isRewardFetched() const { return rewardFetched; }
    void setRewardFetched(bool value) { rewardFetched = value; }
    long long getDealtDamage() const { return dealtDamage; }
    void setDealtDamage(long long value) { dealtDamage = value; }
    // When others may be called for help again.
    Quorvane::DateTime getNextHelpAll() const { return nextHelpAll; }
    void setNextHelpAll(const Quorvane::DateTime& date) { nextHelpAll = date; }
    Quorvane::DateTime getNextHelpFriend() const { return nextHelpFriend; }
    void setNextHelpFriend(const Quorvane::DateTime& date) { nextHelpFriend = date; }
    Quorvane::DateTime getNextHelpSns() const { return nextHelpSns; }
    void setNextHelpSns(const Quorvane::DateTime& date) { nextHelpSns = date; }

    // Null until set. The model keeps its own reference, so the plain pointer is good only as long
    // as the model, or another owner, holds the object.
    PlayerModel* getPlayer() const { return player; }
    void setPlayer(PlayerModel* model);
    TeamModel* getTeam() const { return team; }
    void setTeam(TeamModel* model);
    FriendModel* getHelper() const { return helper; }
    void setHelper(FriendModel* model);

protected:
    // Protected, so that objects come from `create`, which hands them to the autorelease pool.
    // They are shared by reference count and not deleted directly.
    RaidModel();
    ~RaidModel() override;

private:
    // Unit and level start at 1 and not at 0, and they keep that value when `createFromId` finds
    // no row.
    int raidId = 0, areaId = 0, stageId = 0, turn = 0, unitId = 1, level = 1;
    UnitColor color = UnitColor::Colorless;
    std::string raidName, hostName;
    // Hit points, attack, defense and damage are 64 bits wide, as they can pass the range of an
    // int.
    long long maxHp = 0, attack = 0, defense = 0, currentHp = 0, dealtDamage = 0;
    // The limit of 20 participants holds only until a loaded row or the setter replaces it.
    int participantsMax = 20, raidDiscoveryId = 0, hostId = 0, participants = 0, challenge = 0;
    bool friendly = false, join = false, booster = false, rewardFetched = false;
    State state = State::None;
    // The earliest date stands for a time that was not set: compared with now, it lies in the
    // past, so a call for help reads as allowed and the raid's open time as over.
    Quorvane::DateTime openUntil = Quorvane::DateTime::min(), nextHelpAll = Quorvane::DateTime::min();
    Quorvane::DateTime nextHelpFriend = Quorvane::DateTime::min(), nextHelpSns = Quorvane::DateTime::min();
    engine::RefPtr<PlayerModel> player;
    engine::RefPtr<TeamModel> team;
    engine::RefPtr<FriendModel> helper;
};

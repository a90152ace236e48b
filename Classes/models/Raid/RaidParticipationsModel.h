#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

class FriendModel;
class PlayerModel;
class TeamModel;

// Somebody who fights a raid's boss.
class RaidParticipationsModel : public Quorvane::ModelBase {
public:
    static RaidParticipationsModel* create();

    int getRank() const { return rank; }  // by the damage
    void setRank(int value) { rank = value; }
    long long getScore() const { return score; }  // the damage
    void setScore(long long value) { score = value; }
    int getAttacks() const { return attacks; }
    void setAttacks(int value) { attacks = value; }
    PlayerModel* getPlayer() const { return player; }
    void setPlayer(PlayerModel* model);
    TeamModel* getTeam() const { return team; }
    void setTeam(TeamModel* model);
    FriendModel* getHelper() const { return helper; }  // with the borrowed unit
    void setHelper(FriendModel* model);

protected:
    RaidParticipationsModel();
    ~RaidParticipationsModel() override;

private:
    int rank = 0, attacks = 0;
    long long score = 0;
    engine::RefPtr<PlayerModel> player;
    engine::RefPtr<TeamModel> team;
    engine::RefPtr<FriendModel> helper;
};

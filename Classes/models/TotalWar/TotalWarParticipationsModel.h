#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

class FriendModel;
class PlayerModel;
class TeamModel;

// How somebody has fought against an enemy of a total war, and with whom.
class TotalWarParticipationsModel : public Quorvane::ModelBase {
public:
    static TotalWarParticipationsModel* create();

    int getRank() const { return rank; }
    void setRank(int value) { rank = value; }
    long long getScore() const { return score; }
    void setScore(long long value) { score = value; }
    int getAttacks() const { return attacks; }
    void setAttacks(int value) { attacks = value; }
    PlayerModel* getPlayer() const { return player; }
    void setPlayer(PlayerModel* model);
    TeamModel* getTeam() const { return team; }
    void setTeam(TeamModel* model);
    FriendModel* getHelper() const { return helper; }
    void setHelper(FriendModel* model);

protected:
    TotalWarParticipationsModel();
    ~TotalWarParticipationsModel() override;

private:
    int rank = 0, attacks = 0;
    long long score = 0;
    engine::RefPtr<PlayerModel> player;
    engine::RefPtr<TeamModel> team;
    engine::RefPtr<FriendModel> helper;
};

/*
 * Holds one place in a ranking with its score and the player, team and helper behind it. A new
 * model has zeros and null pointers until the setters fill it, so readers must expect null.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

class FriendModel;
class PlayerModel;
class TeamModel;

// A place in a ranking.
class RankingModel : public Quorvane::ModelBase {
public:
    static RankingModel* create();

    int getRank() const { return rank; }
    void setRank(int value) { rank = value; }
    long long getScore() const { return score; }
    void setScore(long long value) { score = value; }
    PlayerModel* getPlayer() const { return player; }
    void setPlayer(PlayerModel* model);
    TeamModel* getTeam() const { return team; }
    void setTeam(TeamModel* model);
    FriendModel* getHelper() const { return helper; }  // with the borrowed unit
    void setHelper(FriendModel* model);

protected:
    // Protected, so that outside code goes through create while subclasses can still be built.
    RankingModel();
    ~RankingModel() override;

private:
    int rank = 0;
    long long score = 0;
    // These three share ownership; the getters hand out plain pointers without it.
    engine::RefPtr<PlayerModel> player;
    engine::RefPtr<TeamModel> team;
    engine::RefPtr<FriendModel> helper;
};

#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <limits>
#include <set>
#include <string>

class AreaModel;
class BattleInformationModel;
class TeamModel;
class UnitModel;

// Edits the player's teams, each change at once in his list and on the device, and tells the server of all
// that were changed.
class TeamFormationKeeper : public Quorvane::KeeperBase {
public:
    // Editing reports before it returns, saving later. The only code of its own is 1000: a team costs more
    // than the player's rank allows.
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void successGetTeams() {}
        virtual void failGetTeams(int code) {}
        virtual void successSetLeaveUnit() {}
        virtual void failSetLeaveUnit(int code) {}
        virtual void successSetEnterUnit() {}
        virtual void failSetEnterUnit(int code) {}
        virtual void successCommitChanges() {}
        virtual void failCommitChanges(int code) {}
        virtual void successSetReshuffleTeam() {}
        virtual void failSetReshuffleTeam(int code) {}
        virtual void successReshuffle() {}
        virtual void failReshuffle(int code) {}
        virtual void successSwap() {}
        virtual void failSwap(int code) {}
        virtual void successSaveToServer() {}
        virtual void failSaveToServer(int code) {}
    };

    // By which conditions the game puts a team together. A weight of 0: it doesn't matter. Made on the main
    // thread.
    struct RecommendOptions {
        bool useRed = false, useBlue = false, useGreen = false, useYellow = false;
        bool fourthRed = false, fourthBlue = false, fourthGreen = false, fourthYellow = false;
        bool preferBugMax = false, preferPotentialBugMax = false;
        bool useFormationBonus = false, useDefragBonus = false;
        int protectBreakWeight = 0, damagePanelBreakWeight = 0, jammerBreakWeight = 0, antiHackingWeight = 0,
            antiVirusWeight = 0, poisonBreakWeight = 0, wormBreakWeight = 0;
        int minCost = -1, maxCost = std::numeric_limits<int>::max();
        int excludedUnitSeq = -1, areaId = -1, stageId = -1, scheduleId = -1;
        bool fourMembers = false;  // the fourth helps, and is of one of the colours for it
        int maxTeamCost = getMaxTeamCost();
    };

    // A new team that is nobody's yet. Reads the player's units from the tables: made for other threads.
    static TeamModel* getRecommended(const RecommendOptions& options);
    static TeamModel* getRecommended(engine::Vector<UnitModel*> units, const RecommendOptions& options);
    // Ten at most, the best first, nobody twice.
    static engine::Vector<UnitModel*> getRecommendedUnits(const RecommendOptions& options);
    static engine::Vector<UnitModel*> getRecommendedUnits(engine::Vector<UnitModel*> units,
                                                          const RecommendOptions& options);

    static TeamFormationKeeper* create(Delegate* delegate, BattleInformationModel* battle);
    ~TeamFormationKeeper() override;
    void setDelegate(Delegate* screen) { delegate = screen; }
    void setBattleInfo(BattleInformationModel* battle);
    BattleInformationModel* getBattleInfo() const { return battleInfo; }
    AreaModel* getSelectedArea() const;  // null without a battle
    long getSelectedTeamIndex() const { return selectedTeamIndex; }
    int getLeaveUnitIndex() const { return leaveUnitIndex; }
    UnitModel* getEnterUnit() const { return enterUnit; }
    bool isChanged(long teamIndex) const { return changedTeams.count(teamIndex) > 0; }

    // Teams go by their deck numbers, members from the leader's 0 to 2.
    void getTeams();
    void setLeaveUnit(long teamIndex, int member);
    void setEnterUnit(UnitModel* unit);
    void commitChanges();  // the one enters in the other's place
    void setReshuffleTeam(long teamIndex);
    void reshuffle(TeamModel* source);
    void reshuffle(long teamIndex, TeamModel* source);
    void swap(long teamIndex, int first, int second);
    void changePartyName(TeamModel* team);  // it has its new name already
    void saveToServer(long teamIndex);      // that team is the current one then
    void saveInPassing(long teamIndex);     // reports nothing

private:
    TeamFormationKeeper();
    static int getMaxTeamCost();  // of the player's rank
    TeamModel* selectTeam(long teamIndex);
    void keep(TeamModel* team);
    engine::ValueMap describeChanges(long currentTeam) const;  // empty without any

    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<BattleInformationModel> battleInfo;
    long initialTeamIndex = -1, selectedTeamIndex = 0;
    int leaveUnitIndex = 0;
    engine::RefPtr<UnitModel> enterUnit;
    std::set<long> changedTeams;
};

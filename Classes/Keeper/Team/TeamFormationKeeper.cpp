#include "Classes/Keeper/Team/TeamFormationKeeper.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

TeamFormationKeeper* TeamFormationKeeper::create(Delegate* delegate, BattleInformationModel* battle) {
    auto keeper = engine::RefPtr<TeamFormationKeeper>::adopt(new TeamFormationKeeper);
    keeper->setDelegate(delegate);
    keeper->setBattleInfo(battle);
    return engine::pooled(keeper);
}

void TeamFormationKeeper::getTeams() {
    if (delegate) delegate->successGetTeams();
}

void TeamFormationKeeper::setLeaveUnit(long teamIndex, int member) {
    selectedTeamIndex = teamIndex;
    leaveUnitIndex = member;
    if (delegate) delegate->successSetLeaveUnit();
}

void TeamFormationKeeper::setEnterUnit(UnitModel*) {
    if (delegate) delegate->successSetEnterUnit();
}

void TeamFormationKeeper::commitChanges() {
    if (delegate) delegate->successCommitChanges();
}

void TeamFormationKeeper::setReshuffleTeam(long teamIndex) {
    selectedTeamIndex = teamIndex;
    if (delegate) delegate->successSetReshuffleTeam();
}

void TeamFormationKeeper::reshuffle(TeamModel*) {
    if (delegate) delegate->successReshuffle();
}

void TeamFormationKeeper::reshuffle(long teamIndex, TeamModel* source) {
    selectedTeamIndex = teamIndex;
    reshuffle(source);
}

void TeamFormationKeeper::swap(long teamIndex, int, int) {
    selectedTeamIndex = teamIndex;
    if (delegate) delegate->successSwap();
}

void TeamFormationKeeper::saveToServer(long teamIndex) {
    selectedTeamIndex = teamIndex;
    engine::Director::getInstance()->getScheduler()->post([self = engine::RefPtr<TeamFormationKeeper>(this)] {
        if (self->delegate) self->delegate->successSaveToServer();
    });
}

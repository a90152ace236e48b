#include "Classes/Keeper/Team/TeamPickerKeeper.h"

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "platform/engine/base/Make.h"

TeamPickerKeeper* TeamPickerKeeper::create(BattleInformationModel* information) {
    return engine::make<TeamPickerKeeper>(information);
}

bool TeamPickerKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void TeamPickerKeeper::init() {
    teams = TeamModel::getAllTeams();
    if (!getSelectedTeam() && !teams.empty()) select(teams.front());
    if (delegate) delegate->showOnInit();
}

void TeamPickerKeeper::loadLastSelectedMembers(long) {
    answerDone(delegate, &Delegate::successLoadLastSelectedMembers);
}

void TeamPickerKeeper::copyClearParty(long, const std::vector<int>&) {
    answerDone(delegate, &Delegate::successCopyClearParty);
}

void TeamPickerKeeper::changePartyName(TeamModel*) {
    answerDone(delegate, &Delegate::successChangePartyName);
}

void TeamPickerKeeper::requestSoloPrepare() {
    answerDone(delegate, &Delegate::successPrepare);
}

void TeamPickerKeeper::requestSoloStart() {
    answerDone(delegate, &Delegate::approvedBattle);
}

void TeamPickerKeeper::requestMultiPhoton() {
    answerDone(delegate, &Delegate::successPhotonRequest);
}

void TeamPickerKeeper::requestMultiInvite() {
    answerDone(delegate, &Delegate::successInviteRequest);
}

void TeamPickerKeeper::goBattleDirect(int, int, int, int) {
    answerDone(delegate, &Delegate::successGoBattleDirect);
}

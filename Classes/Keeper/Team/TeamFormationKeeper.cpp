#include "Classes/Keeper/Team/TeamFormationKeeper.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"

namespace {

constexpr int kTooDear = 1000;

TeamModel* teamOf(long deckNumber) {
    for (TeamModel* team : My::teams()) {
        if (team->getSeq() == deckNumber) return team;
    }
    return nullptr;
}

int costOf(const UnitModel* unit) {
    return unit ? unit->getCost() : 0;
}

void exchange(TeamModel* team, int first, int second) {
    engine::RefPtr<UnitModel> unit = team->getUnit(first);
    team->setUnit(first, team->getUnit(second));
    team->setUnit(second, unit);
}

engine::ValueMap describe(TeamModel* team) {
    engine::ValueVector members;
    for (int place = 0; place < 3; ++place) {
        if (const UnitModel* unit = team->getUnit(place)) members.push_back(unit->getSeq());
    }
    return {{"deck_no", team->getSeq()},
            {"name", team->getName()},
            {"members", std::move(members)},
            {"weapon_sets", engine::ValueVector()}};
}

}  // namespace

TeamFormationKeeper::TeamFormationKeeper() {
    TeamModel::beginEdit();
    if (const TeamModel* current = My::currentTeam()) initialTeamIndex = current->getSeq();
}

TeamFormationKeeper::~TeamFormationKeeper() {
    TeamModel::endEdit();
}

TeamFormationKeeper* TeamFormationKeeper::create(Delegate* delegate, BattleInformationModel* battle) {
    auto keeper = engine::RefPtr<TeamFormationKeeper>::adopt(new TeamFormationKeeper);
    keeper->setDelegate(delegate);
    keeper->setBattleInfo(battle);
    return engine::pooled(keeper);
}

void TeamFormationKeeper::setBattleInfo(BattleInformationModel* battle) {
    battleInfo = battle;
}

AreaModel* TeamFormationKeeper::getSelectedArea() const {
    return battleInfo ? battleInfo->getArea() : nullptr;
}

// Whatever comes of the change: the player looks at this team.
TeamModel* TeamFormationKeeper::selectTeam(long teamIndex) {
    selectedTeamIndex = teamIndex;
    TeamModel* team = teamOf(teamIndex);
    if (team) My::player()->setCurrentTeamSeq(team->getSeq());
    return team;
}

void TeamFormationKeeper::keep(TeamModel* team) {
    team->save();
    changedTeams.insert(team->getSeq());
}

void TeamFormationKeeper::getTeams() {
    My::teams() = TeamModel::getAllTeams();
    if (delegate) delegate->successGetTeams();
}

void TeamFormationKeeper::setLeaveUnit(long teamIndex, int member) {
    selectedTeamIndex = teamIndex;
    leaveUnitIndex = member;
    if (delegate) delegate->successSetLeaveUnit();
}

void TeamFormationKeeper::setEnterUnit(UnitModel* unit) {
    enterUnit = unit;
    if (delegate) delegate->successSetEnterUnit();
}

void TeamFormationKeeper::commitChanges() {
    TeamModel* team = selectTeam(selectedTeamIndex);
    if (!team) return;
    const int cost = team->getCost() - costOf(team->getUnit(leaveUnitIndex)) + costOf(enterUnit);
    if (cost > My::player()->getMaxCost()) {
        if (delegate) delegate->failCommitChanges(kTooDear);
        return;
    }
    team->setUnit(leaveUnitIndex, enterUnit);
    if (!team->getSecond() && team->getThird()) exchange(team, 1, 2);
    keep(team);
    if (delegate) delegate->successCommitChanges();
}

void TeamFormationKeeper::setReshuffleTeam(long teamIndex) {
    selectedTeamIndex = teamIndex;
    if (delegate) delegate->successSetReshuffleTeam();
}

void TeamFormationKeeper::reshuffle(TeamModel* source) {
    TeamModel* team = selectTeam(selectedTeamIndex);
    if (!team) return;
    if (source->getCost() > My::player()->getMaxCost()) {
        if (delegate) delegate->failReshuffle(kTooDear);
        return;
    }
    for (int place = 0; place < 3; ++place) team->setUnit(place, source->getUnit(place));
    keep(team);
    if (delegate) delegate->successReshuffle();
}

void TeamFormationKeeper::reshuffle(long teamIndex, TeamModel* source) {
    selectedTeamIndex = teamIndex;
    reshuffle(source);
}

// Those who are there close up to the front.
void TeamFormationKeeper::swap(long teamIndex, int first, int second) {
    TeamModel* team = selectTeam(teamIndex);
    if (!team) return;
    exchange(team, first, second);
    if (!team->getSecond()) exchange(team, 1, 2);
    if (!team->getLeader()) exchange(team, 0, 1);
    if (!team->getSecond()) exchange(team, 1, 2);
    keep(team);
    if (delegate) delegate->successSwap();
}

void TeamFormationKeeper::changePartyName(TeamModel* team) {
    selectedTeamIndex = team->getSeq();
    changedTeams.insert(selectedTeamIndex);
}

engine::ValueMap TeamFormationKeeper::describeChanges(long currentTeam) const {
    engine::ValueVector decks;
    for (const long index : changedTeams) {
        if (TeamModel* team = teamOf(index)) decks.push_back(describe(team));
    }
    if (decks.empty()) return {};
    return {{"current_deck_no", static_cast<int>(currentTeam)}, {"decks", std::move(decks)}};
}

// They stay marked: should this get lost, the end brings them again.
void TeamFormationKeeper::saveInPassing(long teamIndex) {
    engine::ValueMap changes = describeChanges(teamIndex);
    if (!changes.empty()) ask("unit/edit_deck", std::move(changes), nullptr, nullptr);
}

void TeamFormationKeeper::saveToServer(long teamIndex) {
    if (teamIndex != initialTeamIndex) changedTeams.insert(teamIndex);
    selectedTeamIndex = teamIndex;
    engine::ValueMap changes = describeChanges(teamIndex);
    if (changes.empty()) {
        if (delegate) delegate->successSaveToServer();
        return;
    }
    auto saved = [this](const Fields&) {
        My::player()->setCurrentTeamSeq(static_cast<int>(selectedTeamIndex));
        dispatchCustomEvent("NOTIFY_TEAM_CHANGED");
        if (delegate) delegate->successSaveToServer();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failSaveToServer(code);
    };
    ask("unit/edit_deck", std::move(changes), saved, failed);
}

#include "Classes/Keeper/Team/TeamPickerKeeper.h"

#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/Keeper/Team/MultiTasks.h"
#include "Classes/Keeper/Team/SoloPrepareTask.h"
#include "Classes/Keeper/Team/SoloStartTask.h"
#include "Classes/Keeper/Team/TutorialTeamPickerKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <tuple>

namespace {

constexpr int kNobodyLeft = 9999, kHelperInTeam = 2004;

UnitModel* lentUnit(UnitColor color) {
    const auto& units = My::player()->getHelperUnitSeqs();
    auto found = units.find(color);
    return found == units.end() ? nullptr : UnitModel::createFromSeq(found->second);
}

// As it came, without what a battle has done to it.
UnitModel* copyOf(UnitModel* unit) {
    UnitModel* copy = unit ? UnitModel::createFromId(unit->getId(), unit->getLevel()) : nullptr;
    if (!copy) return nullptr;
    copy->setPlusLimit(unit->getPlusLimit());
    copy->setHpPlusCount(unit->getHpPlusCount());
    copy->setAttackPlusCount(unit->getAttackPlusCount());
    copy->setDefensePlusCount(unit->getDefensePlusCount());
    copy->setHealPlusCount(unit->getHealPlusCount());
    copy->setBug(unit->getBug());
    copy->setPotentialPoint(unit->getPotentialPoint());
    copy->setPotentialBug(unit->getPotentialBug());
    if (unit->getSkill() && copy->getSkill()) copy->getSkill()->setLevel(unit->getSkill()->getLevel());
    const auto &from = unit->getWeaponSlots(), &to = copy->getWeaponSlots();
    for (std::size_t i = 0; i < std::min(from.size(), to.size()); ++i) to[i]->setWeapon(from[i]->getWeapon());
    return copy;
}

bool isBetter(UnitModel* unit, UnitModel* other) {
    const auto worth = [](UnitModel* of) {
        const float score = of->getHpTotal() * 0.2f + of->getAttackTotal() * 0.6f + of->getHealTotal() * 0.7f;
        return std::make_tuple(of->getLevel(), of->getCost(), score, -of->getSeq());
    };
    return worth(unit) > worth(other);
}

}  // namespace

TeamPickerKeeper* TeamPickerKeeper::create(BattleInformationModel* information) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::LockQuest)
        return TutorialTeamPickerKeeper::create(information);
    return engine::make<TeamPickerKeeper>(information);
}

TeamPickerKeeper::~TeamPickerKeeper() {
    executor->cancel();
}

bool TeamPickerKeeper::init(BattleInformationModel* given) {
    information = given;
    return true;
}

void TeamPickerKeeper::init() {
    teams = TeamModel::getAllTeams();
    TeamModel* current = My::currentTeam();
    for (TeamModel* team : teams) {
        if (!current || team->getSeq() != current->getSeq()) continue;
        select(team);
        break;
    }
    if (FriendModel* chosen = information->getHelper()) {
        const UnitColor color = chosen->getSelectedColorForHelper();
        const bool isOwn = chosen->getPlayer()->getId() == My::player()->getId();
        chosen->setHelper(color, isOwn ? lentUnit(color) : copyOf(chosen->getHelper(color)));
    }
    setHelper(information->getHelper());
    if (delegate) delegate->showOnInit();
}

void TeamPickerKeeper::setHelper(FriendModel* model) {
    helper = model && model->getHelper() ? model : nullptr;
}

bool TeamPickerKeeper::isHelperInTeam() const {
    TeamModel* team = getSelectedTeam();
    if (!helper || !team) return false;
    for (int place = 0; place < 3; ++place) {
        UnitModel* member = team->getUnit(place);
        if (member && member->getSeq() == helper->getHelper()->getSeq()) return true;
    }
    return false;
}

bool TeamPickerKeeper::isPasswordValid(const std::string& password) {
    return password.size() == 4 && password.find_first_not_of("0123456789") == std::string::npos;
}

bool TeamPickerKeeper::hasLastSelectedMembers() const {
    return LastSelectedMembers::of(getSelectedStage()).has_value();
}

void TeamPickerKeeper::loadLastSelectedMembers(long index) {
    const auto last = LastSelectedMembers::of(getSelectedStage());
    bool isPlaced = false;
    if (last) {
        const auto unit = [](int seq) { return UnitModel::createFromSeq(seq); };
        isPlaced =
            place(index, {unit(last->leader), unit(last->second), unit(last->third)}, unit(last->helper));
    }
    if (!delegate) return;
    if (isPlaced)
        delegate->successLoadLastSelectedMembers();
    else
        delegate->failLoadLastSelectedMembers(kNobodyLeft);
}

void TeamPickerKeeper::copyClearParty(long index, const std::vector<int>& unitIds) {
    std::vector<UnitModel*> chosen;
    for (int id : unitIds) {
        UnitModel* best = nullptr;
        for (UnitModel* unit : My::folder()) {
            if (unit->getId() != id || unit->isMaterial()) continue;
            if (std::find(chosen.begin(), chosen.end(), unit) != chosen.end()) continue;
            if (!best || isBetter(unit, best)) best = unit;
        }
        chosen.push_back(best);
    }
    const bool isPlaced = chosen.size() >= 4 && place(index, {chosen[0], chosen[1], chosen[2]}, chosen[3]);
    if (!delegate) return;
    if (isPlaced)
        delegate->successCopyClearParty();
    else
        delegate->failCopyClearParty(kNobodyLeft);
}

// Those who are there close up to the front. False, and nothing has changed, without any.
bool TeamPickerKeeper::place(long index, const std::vector<UnitModel*>& members, UnitModel* ownHelper) {
    if (index < 0 || index >= static_cast<long>(teams.size())) return false;
    TeamModel* team = TeamModel::create();
    team->setSeq(My::player()->getCurrentTeamSeq());
    team->setName(teams[index]->getName());
    int next = 0;
    for (UnitModel* unit : members) {
        if (unit) team->setUnit(next++, unit);
    }
    if (next == 0) return false;
    teams.replace(index, team);
    select(team);
    // Where three fight, nobody helps.
    if (ownHelper && !getSelectedArea()->isThreeMembers()) {
        FriendModel* own = FriendModel::create();
        own->setPlayer(My::player());
        own->setHelper(ownHelper);
        setHelper(own);
    }
    return true;
}

void TeamPickerKeeper::changePartyName(TeamModel* team) {
    engine::ValueVector members;
    for (int place = 0; place < 3; ++place) {
        if (UnitModel* unit = team->getUnit(place)) members.push_back(unit->getSeq());
    }
    engine::ValueMap deck{{"deck_no", team->getSeq()},
                          {"name", team->getName()},
                          {"members", std::move(members)},
                          {"weapon_sets", engine::ValueVector()}};
    auto done = [this](const Fields&) {
        if (delegate) delegate->successChangePartyName();
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failChangePartyName(code);
    };
    ask("unit/edit_deck",
        {{"current_deck_no", team->getSeq()}, {"decks", engine::ValueVector{std::move(deck)}}}, done, failed);
}

void TeamPickerKeeper::requestSoloPrepare() {
    if (prepared) return;
    executor->continueWith(SoloPrepareTask::create(this))->run();
}

void TeamPickerKeeper::requestSoloStart() {
    if (isHelperInTeam()) {
        if (delegate) delegate->battleAborted(kHelperInTeam);
        return;
    }
    information->setHelper(helper);
    if (!executor->isRunning() && !prepared) executor->continueWith(SoloPrepareTask::create(this));
    executor->continueWith(SoloStartTask::create(this))->run();
}

void TeamPickerKeeper::requestMultiPhoton() {
    executor->continueWith(MultiPhotonTask::create(this))->run();
}

void TeamPickerKeeper::requestMultiInvite() {
    if (!executor->isRunning()) executor->continueWith(MultiPhotonTask::create(this));
    executor->continueWith(MultiInviteTask::create(this))->run();
}

void TeamPickerKeeper::goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId) {
    auto done = [self = RefPtr<TeamPickerKeeper>(this)] {
        if (self->delegate) self->delegate->successGoBattleDirect();
    };
    auto failed = [self = RefPtr<TeamPickerKeeper>(this)](int code) {
        if (self->delegate) self->delegate->failGoBattleDirect(code);
    };
    DirectBattle::request(information, {questId, stageId, previousQuestId, previousStageId}, done, failed);
}

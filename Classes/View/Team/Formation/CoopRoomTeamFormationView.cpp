#include "Classes/View/Team/Formation/CoopRoomTeamFormationView.h"

#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Coop/RoomTabs.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/ReshuffleListView.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

namespace {

template <class List>
class InRoom : public List {
public:
    void onEnter() override {
        List::onEnter();
        setRoomTabsOpen(false);
    }
    void onExit() override {
        setRoomTabsOpen(true);
        List::onExit();
    }
};

}  // namespace

class CoopRoomTeamFormationView::CoopRoomUnitListView : public InRoom<TeamFormationView::UnitListView> {};
class CoopRoomTeamFormationView::CoopRoomReshuffleListView
    : public InRoom<TeamFormationView::ReshuffleListView> {};

CoopRoomTeamFormationView* CoopRoomTeamFormationView::create(CoopRoomKeeperBase* room) {
    return engine::make<CoopRoomTeamFormationView>(room);
}

CoopRoomTeamFormationView::CoopRoomTeamFormationView() = default;

// Where the whole scene goes, as into a battle, nobody asks before.
CoopRoomTeamFormationView::~CoopRoomTeamFormationView() {
    if (restoreOnExit) putTeamsBack();
}

bool CoopRoomTeamFormationView::init(CoopRoomKeeperBase* room) {
    roomKeeper = room;
    teamSeqAtEntry = My::player()->getCurrentTeamSeq();
    savedTeams = TeamModel::getAllTeams();
    if (!TeamFormationView::init(nullptr)) return false;
    baseLayer->setShown("RecommendMember", false);
    return true;
}

void CoopRoomTeamFormationView::onEnter() {
    TeamFormationView::onEnter();
    auto leave = engine::whileAlive(this, [this] { tryUnitChange(); });
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setBackButtonCallback(leave);
    if (Footer* footer = Footer::getInstance()) footer->setBackButtonCallback(leave);
    setRoomTabsOpen(false);
}

void CoopRoomTeamFormationView::onExit() {
    setRoomTabsOpen(true);
    TeamFormationView::onExit();
}

void CoopRoomTeamFormationView::showCaption() {
    BattleInformationModel* battle = roomKeeper->getBattleInformationModel();
    CaptionBar* bar = CaptionBar::getInstance();
    if (bar) bar->setCustomView(stageInfoButton(battle->getArea(), battle->getStage()));
}

void CoopRoomTeamFormationView::successSetLeaveUnit() {
    DefaultTransition::pushTo(engine::make<CoopRoomUnitListView>(keeper), true);
}

void CoopRoomTeamFormationView::successSetReshuffleTeam() {
    DefaultTransition::pushTo(engine::make<CoopRoomReshuffleListView>(keeper), true);
}

// ---- May this team go? ----

bool CoopRoomTeamFormationView::canStart() {
    TeamModel* team = getShownTeam();
    if (!team->getLeader()) {
        DialogLayer::showOKDialog(Quorvane::Localized::textOf("TeamPickerView", "ERROR_EMPTY_PARTY"),
                                  nullptr);
        return false;
    }
    StageModel* stage = roomKeeper->getBattleInformationModel()->getStage();
    Vector<UnitModel*> refused;
    for (int place = 0; stage && place < 3; ++place) {
        UnitModel* unit = team->getUnit(place);
        if (unit && !stage->canEntry(unit)) refused.pushBack(unit);
    }
    if (!refused.empty()) showEntryRestriction(refused, stage);
    return refused.empty();
}

bool CoopRoomTeamFormationView::canUnitChange() {
    restoreOnExit = true;
    const auto state = roomKeeper->getRoomState();
    if (state == CoopRoomKeeperBase::StateBattleRequested || state == CoopRoomKeeperBase::StateBattleApproved)
        return false;
    if (!canStart()) return false;
    if (auto* guest = dynamic_cast<CoopRoomKeeperGuest*>(roomKeeper.get()))
        guest->setWaitingUnitChangeComp(false);
    restoreOnExit = false;
    return true;
}

void CoopRoomTeamFormationView::apply() {
    My::player()->setCurrentTeamSeq(getShownTeam()->getSeq());
    roomKeeper->getBattleInformationModel()->setTeam(My::currentTeam());
    roomKeeper->initUnit();
}

// ---- Leaving ----

bool CoopRoomTeamFormationView::overrideBack() {
    tryUnitChange();
    return true;
}

// A guest waits for the host's word, unless the room is gone.
void CoopRoomTeamFormationView::tryUnitChange() {
    const bool isGuest = dynamic_cast<CoopRoomKeeperGuest*>(roomKeeper.get());
    const bool isRoomGone =
        roomKeeper->getRoomState() == CoopRoomKeeperBase::StateClosed || !roomKeeper->isConnected();
    if (isGuest && isRoomGone) {
        restoreOnExit = false;
        apply();
        DefaultTransition::popToPrevious(true);
        return;
    }
    if (!canUnitChange()) return;
    if (isGuest)
        roomKeeper->setUnitChangeCallback(
            engine::whileAlive(this, [this](bool isTaken) { unitChangeAnswered(isTaken); }));
    apply();
    if (isGuest || roomKeeper->getPlayers().size() > 1) roomKeeper->sendUpdateUnit();
    if (!isGuest) DefaultTransition::popToPrevious(true);
}

void CoopRoomTeamFormationView::unitChangeAnswered(bool isTaken) {
    if (isTaken) {
        // A link may have led away meanwhile.
        Quorvane::HierarchicalScene::whenStill(this, [] { DefaultTransition::popToPrevious(true); });
        return;
    }
    static_cast<CoopRoomKeeperGuest*>(roomKeeper.get())->setWaitingUnitChangeComp(true);
    restoreOnExit = true;
    putTeamsBack();
    successGetTeams();
    apply();
    roomKeeper->arrangeUnits();
}

void CoopRoomTeamFormationView::putTeamsBack() const {
    for (TeamModel* team : savedTeams) team->save();
    My::player()->setCurrentTeamSeq(teamSeqAtEntry);
    My::teams() = TeamModel::getAllTeams();
}

// The server gets what stays.
void CoopRoomTeamFormationView::removeFromStack(Node* removed, Node* next, engine::Action* go,
                                                engine::Action* stay) {
    if (restoreOnExit) {
        putTeamsBack();
        successGetTeams();
    }
    TeamFormationView::removeFromStack(removed, next, go, stay);
}

void CoopRoomTeamFormationView::successSaveToServer() {
    restoreOnExit = false;
    TeamFormationView::successSaveToServer();
}

/*
 * Builds the team picker and decides when its teams have to be read again. create() chooses a
 * lesson's subclass or the plain view, and init() joins keeper, layout, page ring and header.
 * onEnter() has the keeper load the teams on the first visit or when needsRefresh is up; otherwise
 * it keeps what is shown. showOnInit() then fills the ring, picks the page and sends the first
 * requests, so that Start has less to wait for. shownTeam() reads the ring's index, so it must not
 * be called before the ring is filled.
 */
#include "Classes/View/Team/Picker/TeamPickerView.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Team/Formation/TeamFormationView.h"
#include "Classes/View/Team/Picker/PickerLessons.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

TeamPickerView* TeamPickerView::create(TeamPickerKeeper* keeper) {
    // Comes before the running lesson: as long as the tutorial isn't completed, with a version
    // above 3, no other lesson gets its turn.
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return engine::make<TutorialTeamPickerView>(keeper);
    switch (TutorialModel::getRunningFunction()) {
        case TutorialModel::Function::LockQuest:
            return engine::make<TutorialLockQuestTeamPickerView>(keeper);
        case TutorialModel::Function::Accessor:
            return engine::make<TutorialWeaponTeamPickerView>(keeper);
        default:
            return engine::make<TeamPickerView>(keeper);
    }
}

TeamPickerView::TeamPickerView() = default;

TeamPickerView::~TeamPickerView() {
    // Both listeners capture a bare this and were added with a fixed priority, not bound to the
    // node, so they would still be called after the view is gone.
    getEventDispatcher()->removeListener(teamChangedListener);
    getEventDispatcher()->removeListener(unitStatusListener);
}

bool TeamPickerView::init(TeamPickerKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_Base.ccbi");
    if (!layout) return false;
    for (const char* button :
         {"btn_Start", "btn_ChangeMember", "btn_AutomaticallyLoop", "CarouselBack", "CarouselNext"}) {
        layout->AddInputDelegate(button, this);
    }
    constexpr int kLayoutOrder = 10;
    addChild(layout, kLayoutOrder);
    // Hidden until the team and the stage are known; onPageChanged() and showPortrait() decide
    // about them later.
    layout->setShown("DIsabled", false);
    layout->setShown("stage_unit", false);
    keepOffEdges(layout->GetChildLayer("stage_unit"), {"position_up_anchor"}, {});
    keepOffEdges(layout, {}, {"party_node", "Grp_Button"});
    // Starts without pages, because the teams haven't been read yet. showOnInit() sets the count.
    ring = PageRing::create(this, 0, 0);
    if (!ring) return false;
    layout->GetUIComponent("party_anchor")->addChild(ring);
    isSolo() ? initSoloHeader() : initRoomHeader();
    updateAutoButton();
    initDebugButton();
    // Only takes note. The teams are read again at the next onEnter(), so a change made elsewhere
    // doesn't disturb a screen in use.
    unitStatusListener = engine::CustomEventListener::create("UNIT_STATUS_CHANGED_EVENT",
                                                             [this](auto*) { needsRefresh = true; });
    getEventDispatcher()->addListener(unitStatusListener, -1);
    return true;
}

std::string TeamPickerView::getViewId() const {
    return isGuest() ? "TeamPickerViewMultiGuest" : "TeamPickerView";
}

UnlockContentsModel::Function TeamPickerView::getUnlockCriteria() const {
    return isGuest() ? UnlockContentsModel::Function::MultiJoin : criteriaOf(battle());
}

TeamModel* TeamPickerView::shownTeam() const {
    // Needs at least one team. With an empty list showOnInit() returns before anything asks for
    // the shown one.
    return keeper->getTeams()[static_cast<std::size_t>(ring->getIndex())];
}

// ---- On the stage ----

void TeamPickerView::onEnter() {
    ViewBase::onEnter();
    const bool isInvitation =
        !isSolo() && battle()->getInvitationMode() == BattleInformationModel::InvitationMode::Line;
    Bars{Footer::Quest, "SELECT_TEAMS",
         Localized::textOf("TeamPickerView", isInvitation ? "CAPTION_LINE" : "CAPTION")}
        .show();
    // Set at each entry, since footer and caption bar are shared with other screens that set
    // callbacks of their own.
    auto back = [this] { goBack(); };
    if (Footer* footer = MainScene::getFooter()) footer->setBackButtonCallback(back);
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setBackButtonCallback(back);
    updateLastSelectedMembers();
    showRoomSwitch();
    if (!isShown || !isSolo()) AutoPlayModel::resetAutomaticallyLoop();  // whoever chooses anew has left it
    // The first visit gets past this because isShown is still false. A return without any change
    // stops here, which also keeps a preset that isn't saved yet.
    if (isShown && !needsRefresh) return;
    // Lowered before reading, so that a change during the load raises it again and isn't lost.
    needsRefresh = false;
    readTeams();
}

// As they are saved.
void TeamPickerView::readTeams() {
    // What the keeper reads replaces the preset's team, so there is nothing left to ask about
    // saving.
    preset = Preset::None;
    keeper->init();
}

void TeamPickerView::goBack() {
    // Leaving is handed over as the action, so that a team that isn't saved can be asked about
    // before the screen goes.
    saveTeamAndDoAction([] { DefaultTransition::popToPrevious(true); }, "");
}

void TeamPickerView::nodeActivated(bool returned) {
    // On the first way in showOnInit() does this work, once there are teams to show. Here it is
    // repeated only for a return, when cost or picture may be out of date.
    if (!returned || keeper->getTeams().empty()) return;
    updateAutoButton();
    showPortrait();
}

void TeamPickerView::transitEnter(Node*, Node*, engine::Action* done) {
    popInTiles(this, layout, {"btn_ChangeMember", "btn_Start", "btn_AutomaticallyLoop"}, 0, done);
}

void TeamPickerView::showOnInit() {
    isShown = true;
    const Vector<TeamModel*>& teams = keeper->getTeams();
    if (teams.empty()) {
        DialogLayer::showOKDialog(Localized::textOf("TeamPickerView", "ERROR_EMPTY_PARTY"),
                                  [](auto*, auto) { DefaultTransition::popToPrevious(true); });
        return;
    }
    const auto selected = std::find(teams.begin(), teams.end(), keeper->getSelectedTeam());
    const long count = static_cast<long>(teams.size());
    // A selected team that isn't in the list opens the first page; the third of five opens index
    // 2. The ring has to be set before onPageChanged(), which reads the shown team from its index.
    ring->set(count, selected == teams.end() ? 0 : selected - teams.begin());
    onPageChanged();
    if (isSolo()) {
        keeper->requestSoloPrepare();
    } else {
        // Asked for ahead of Start. If Start is tapped before the answer is there, goTogether()
        // sees the running request and waits for it.
        requestRoom();
        if (isInviting()) keeper->requestMultiInvite();
    }
    if (!isGuest()) createGimmickButton();
    showPortrait();
}

void TeamPickerView::listenForTeamChanges() {
    // Can be called repeatedly: a second listener would read the teams twice for one change.
    if (teamChangedListener) return;
    teamChangedListener = engine::CustomEventListener::create("NOTIFY_TEAM_CHANGED", [this](auto*) {
        // On the stage the teams are read at once; away from it the next onEnter() does so. The
        // cast only gives both branches the type void.
        isRunning() ? readTeams() : static_cast<void>(needsRefresh = true);
    });
    getEventDispatcher()->addListener(teamChangedListener, -1);
}

bool TeamPickerView::comesFromHelpers() {
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    return scene && dynamic_cast<HelperListView*>(scene->getPreviousLayer());
}

void TeamPickerView::goBackToHelpers(BattleInformationModel* battle) {
    // If the list of helpers lies right below, going back is enough and keeps it as it was.
    // Otherwise a new list takes the picker's place instead of being stacked on top of it.
    if (comesFromHelpers()) {
        DefaultTransition::popToPrevious(true);
    } else {
        DefaultTransition::replaceTo(
            HelperSelectView::create(HelperSelectKeeper::create(battle), UnitColor::Colorless), true, false,
            false);
    }
}

void TeamPickerView::successChangePartyName() {
    loading = nullptr;
}

void TeamPickerView::failChangePartyName(int code) {
    giveUp(loading, code);
}

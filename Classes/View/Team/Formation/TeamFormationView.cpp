/*
 * Shows the player's teams as a ring of pages and carries requests between the buttons, the keeper
 * and the screens above. init asks the keeper for the teams, and the answer in successGetTeams
 * builds the ring. Requests to change members come back as calls on the keeper's delegate, which
 * open a list or redraw the shown page. The lists use the same keeper and make themselves its
 * delegate, so this screen has to take that role back before it expects answers. Leaving goes
 * through a save on the server, with the two possible endings handed to saving.
 */
#include "Classes/View/Team/Formation/TeamFormationView.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/FormationLessons.h"
#include "Classes/View/Team/Formation/RecommendEditDialogLayer.h"
#include "Classes/View/Team/Formation/ReshuffleListView.h"
#include "Classes/View/Team/Formation/TeamView.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Localized;

namespace {

constexpr const char* kContents = "PARTY_SLOT_CONTENTS";
// Must match the number of values in PartySlotContents, since it bounds the stored number and the
// step to the next one.
constexpr int kContentKinds = 3;

}  // namespace

// The forms for lessons come first and get no battle. They are returned before saveInBackground,
// so going to the background saves nothing for them.
TeamFormationView* TeamFormationView::create(BattleInformationModel* battle) {
    if (isFirstTeamLesson()) return engine::make<TutorialTeamFormationView>(nullptr);
    if (isWeaponLesson()) return engine::make<TutorialWeaponTeamFormationView>(nullptr);
    auto* screen = engine::make<TeamFormationView>(battle);
    if (screen) screen->saveInBackground();
    return screen;
}

TeamFormationView::TeamFormationView() = default;
// The listener was added with a priority instead of a node and its function holds this, so it is
// taken out by hand.
TeamFormationView::~TeamFormationView() {
    getEventDispatcher()->removeListener(background);
}

// The order matters: the keeper needs this as its delegate before getTeams, and successGetTeams
// has to run within that call. If no answer has come by then, or there are no teams, pages is
// still null and init fails.
bool TeamFormationView::init(BattleInformationModel* battle) {
    constexpr int kAbovePages = 10;
    if (!ViewBase::init()) return false;
    baseLayer = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Formation_Base.ccbi");
    if (!baseLayer) return false;
    addChild(baseLayer, kAbovePages);
    // pages is still null here, but it is read at the tap, after init has succeeded.
    baseLayer->whenTapped("CarouselBack", [this] { pages->movePrevious(); });
    baseLayer->whenTapped("CarouselNext", [this] { pages->moveNext(); });
    baseLayer->whenTapped("ChangeMember", [this] {
        if (TeamModel* team = getShownTeam()) keeper->setReshuffleTeam(team->getSeq());
    });
    baseLayer->whenTapped("RecommendMember", [this] { recommendMembers(); });
    baseLayer->whenTapped("DetailInfoChange", [this] { changeContents(); });
    keeper = TeamFormationKeeper::create(this, battle);
    keeper->getTeams();
    return pages != nullptr;
}

// ---- The pages ----

void TeamFormationView::successGetTeams() {
    teams = My::teams();
    if (teams.empty()) return;
    // A negative index, for a current team that isn't among them, becomes 0, the first page.
    const long index = std::max(teams.getIndex(My::currentTeam()), 0L);
    const long count = static_cast<long>(teams.size());
    // A later answer reuses the ring, so the pages aren't added twice.
    if (pages) return pages->set(count, index);
    pages = PageRing::create(this, count, index);
    addChild(pages);
}

Node* TeamFormationView::createPage() {
    return TeamView::create(this);
}

void TeamFormationView::fillPage(Node* page, long index) {
    static_cast<TeamView*>(page)->set(teams[static_cast<std::size_t>(index)]);
}

void TeamFormationView::onPageChanged() {
    Quorvane::AudioManager::getInstance()->playEffect("sse_037");
}

TeamFormationView::TeamView* TeamFormationView::getShownPage() const {
    return static_cast<TeamView*>(pages->getPage());
}

TeamModel* TeamFormationView::getShownTeam() const {
    return teams.empty() ? nullptr : teams[static_cast<std::size_t>(pages->getIndex())];
}

void TeamFormationView::moveTo(long index) {
    pages->moveTo(index);
}

void TeamFormationView::restPages() {
    // The ring may be missing in forms with a single team.
    if (pages) pages->rest();
}

// ---- On the stage ----

void TeamFormationView::onEnter() {
    ViewBase::onEnter();
    keeper->setDelegate(this);  // a list above has taken it
    Bars{Footer::Unit, "TEAM_FORMATIONS", Localized::textOf("TeamFormationView", "CAPTION")}.show();
    showCaption();
}

// Who helps others, and the way to choose another one.
void TeamFormationView::showCaption() {
    CaptionBar* bar = CaptionBar::getInstance();
    auto* helper = CCBManager::getInstance()->readFile<UILayer>("View/Unit_HelperUnitSelect.ccbi");
    if (!bar || !helper) return;
    const auto& seqs = My::player()->getHelperUnitSeqs();
    const auto seq = seqs.find(UnitColor::Colorless);
    // A missing entry and a unit that can't be made both end in null, which clears the thumbnail
    // below.
    UnitModel* unit = seq == seqs.end() ? nullptr : UnitModel::createFromSeq(seq->second);
    auto* thumbnail = helper->GetUIComponent<Thumbnail>("thumb");
    if (unit) {
        thumbnail->setAbilityIconAlwaysVisible(true);
        thumbnail->set(ThumbnailViewModel::create(unit));
        thumbnail->playAbilityIconAnimation();
    } else {
        thumbnail->clear();
    }
    // The button lives in the caption bar, not in this screen, so its function must do nothing
    // once the screen is gone.
    helper->whenTapped("button", engine::whileAlive(this, [this] { openHelpers(); }));
    bar->setCustomView(helper);
}

void TeamFormationView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    popInTiles(this, baseLayer, {"RecommendMember", "ChangeMember", "DetailInfoChange"}, 0, done);
}

// ---- Buttons ----

// What is proposed is nobody's yet: a team that costs too much leaves the player's as it was.
void TeamFormationView::recommendMembers() {
    // The team is looked up when the dialog answers, not when it opens. The keeper's reply arrives
    // in successReshuffle or failReshuffle.
    auto decided = [this](TeamModel* proposal) {
        if (TeamModel* team = getShownTeam()) keeper->reshuffle(team->getSeq(), proposal);
    };
    RecommendEditDialogLayer::showDialog(engine::whileAlive(this, decided), keeper->getBattleInfo(), false);
}

// A stored number outside 0 to 2 counts as Status, so the cast gives a declared value.
TeamFormationView::PartySlotContents TeamFormationView::getContents() {
    const int stored = engine::SettingsStore::getInt(kContents);
    return stored < 0 || stored >= kContentKinds ? Status : static_cast<PartySlotContents>(stored);
}

// Goes round: 0 gives 1, 1 gives 2, and 2 gives 3 % 3 = 0.
TeamFormationView::PartySlotContents TeamFormationView::getNextContents() {
    return static_cast<PartySlotContents>((getContents() + 1) % kContentKinds);
}

void TeamFormationView::changeContents() {
    // Stored before the event goes out, so that whoever reacts to it by calling getContents reads
    // the new choice.
    engine::SettingsStore::setInt(kContents, getNextContents());
    engine::SettingsStore::flush();
    getEventDispatcher()->dispatchCustomEvent("NOTIFY_PARTY_SLOT_CONTENTS_UPDATED");
}

// Opens the choice for Colorless, the same entry that showCaption displays. Coming back runs
// onEnter, which reads the helper again.
void TeamFormationView::openHelpers() {
    DefaultTransition::pushTo(
        HelperSelectView::create(HelperSelectKeeper::create(keeper->getBattleInfo()), UnitColor::Colorless),
        true);
}

// ---- What the controller answers ----

void TeamFormationView::successSetLeaveUnit() {
    DefaultTransition::pushTo(UnitListView::create(keeper), true);
}

void TeamFormationView::successSetReshuffleTeam() {
    DefaultTransition::pushTo(ReshuffleListView::create(keeper), true);
}

// Setting the same team again redraws its places and sums from the changed model.
void TeamFormationView::successReshuffle() {
    getShownPage()->set(getShownTeam());
}

void TeamFormationView::failReshuffle(int code) {
    showFailure(code);
}

// ---- Leaving ----

void TeamFormationView::removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) {
    TeamModel* team = getShownTeam();
    if (!team) return Quorvane::HierarchicalScene::Delegate::removeFromStack(removed, next, go, stay);
    saving.begin(this, go, stay);
    keeper->setDelegate(this);
    keeper->saveToServer(team->getSeq());
}

// The program may end there, and the next login brings the server's teams. Lists above don't matter.
void TeamFormationView::saveInBackground() {
    // The team is looked up each time the event comes, so it is the one shown at that moment.
    background = engine::CustomEventListener::create("NOTICE_APP_DID_ENTER_BACKGROUND", [this](auto*) {
        if (const TeamModel* team = getShownTeam()) keeper->saveInPassing(team->getSeq());
    });
    getEventDispatcher()->addListener(background, 1);
}

void TeamFormationView::successSaveToServer() {
    saving.saved();
}

// All changes are still marked: the next try sends them again.
void TeamFormationView::failSaveToServer(int code) {
    saving.failed(this, code);
}

/*
 * Lets the player set up a party of four for a board's stage and start the battle with it. The
 * member party is the shared state: the lists, the recommendation and the last members all write
 * into it, and page is given it again after each change. A start runs from the button through
 * startBattle, canStart and requestBattle to the picker, which answers with approvedBattle or
 * battleAborted. The loading layer is held between request and answer.
 */
#include "Classes/View/Traversal/TraversalTeamFormationView.h"

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Quest/Stage/StagePortrait.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/RecommendEditDialogLayer.h"
#include "Classes/View/Team/Picker/EntryRestriction.h"
#include "Classes/View/Team/Picker/StartRefusal.h"
#include "Classes/View/Traversal/TraversalLists.h"
#include "Classes/View/Traversal/TraversalTeamView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using engine::whileAlive;
using Quorvane::Localized;
using Party = TraversalTeamFormationView;

namespace {

// From this device; also when the cell's own stage was played elsewhere.
std::optional<LastSelectedMembers> lastMembersOf(StageModel* stage) {
    if (!stage) return std::nullopt;
    // A record for the stage itself takes precedence; only without one does a board's cell look up
    // the stage it refers to. Other kinds of stage have no second source.
    if (auto own = LastSelectedMembers::of(stage)) return own;
    const auto* cell = dynamic_cast<TraversalStageModel*>(stage);
    const RefPtr<StageModel> played =
        cell ? StageModel::create(cell->getReferenceAreaId(), cell->getReferenceStageId(), nullptr) : nullptr;
    return played ? LastSelectedMembers::of(played) : std::nullopt;
}

}  // namespace

Party* Party::create(BattleInformationModel* battle, TraversalKeeper* keeper) {
    return engine::make<TraversalTeamFormationView>(battle, keeper);
}

bool Party::init(BattleInformationModel* battle, TraversalKeeper* boards) {
    constexpr int kAboveParty = 10;
    if (!ViewBase::init()) return false;
    keeper = TeamFormationKeeper::create(this, nullptr);
    // Has to exist before getBoard is called below, which asks the picker for its selected area.
    picker = TeamPickerKeeper::create(battle);
    picker->setDelegate(this);
    traversalKeeper = boards;
    baseLayer = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_Traversal_Base.ccbi");
    // getBoard gives null when the selected area is no TraversalAreaModel. Failing here matters,
    // because later methods and the lists use the board without a check.
    if (!baseLayer || !getBoard()) return false;
    addChild(baseLayer, kAboveParty);
    // Opens the list that chooses the whole party; the node's name says something else.
    baseLayer->whenTapped("RecommendMember", [this] {
        DefaultTransition::pushTo(TraversalReshuffleListView::create(this), true);
    });
    // This button starts the battle, whatever its node is called.
    baseLayer->whenTapped("ChangeMember", [this] { startBattle(); });
    keepOffEdges(baseLayer->GetChildLayer("stage_unit"), {"position_up_anchor"}, {});
    keepOffEdges(baseLayer, {}, {"party_node", "Grp_Button"});
    const int id = getBoard()->getAreaId();
    party = TraversalTeamModel::create(id);
    // The board's id doubles as the team's seq, which ties one party to one board. Without a
    // stored team a new one gets that id, so party isn't null from here on.
    if (!party) {
        party = TraversalTeamModel::create();
        party->setSeq(id);
    }
    page = TraversalTeamView::create(this);
    if (!page) return false;
    baseLayer->GetUIComponent("party_anchor")->addChild(page);
    page->set(party);
    showStage();
    return true;
}

UnlockContentsModel::Function Party::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Traversal;
}

TraversalAreaModel* Party::getBoard() const {
    return dynamic_cast<TraversalAreaModel*>(picker->getSelectedArea());
}

void Party::showStage() {
    StageModel* stage = getStage();
    UILayer* portrait = baseLayer->GetChildLayer("stage_unit");
    baseLayer->setShown("stage_unit", stage);
    if (!stage) return;
    portrait->playTimeline("loop");
    const int dweller = stage->getThumbnailUnitId();
    // An id of 0 or less means that no unit is created, and the portrait is given nullptr.
    showStagePortrait(portrait, getBoard(), stage, dweller > 0 ? UnitModel::createFromId(dweller) : nullptr);
}

void Party::onEnter() {
    ViewBase::onEnter();
    // Set again on each return, because the lists opened from here are given the same keeper and
    // may have put themselves in this place.
    keeper->setDelegate(this);
    Bars{Footer::Quest, "TEAM_FORMATIONS", Localized::textOf("TeamFormationView", "CAPTION")}.show();
    showCaption();
    page->set(party);  // a list may have changed it
}

void Party::showCaption() {
    constexpr float kGap = 10;
    CaptionBar* bar = CaptionBar::getInstance();
    auto* buttons = CCBManager::getInstance()->readFile<UILayer>("View/Quest_PartySelect_hedder.ccbi");
    if (!bar || !buttons) return;
    // Asked anew each time the caption is built, so exactly one of the two buttons shows, fitting
    // the records as they are now.
    const bool hasLast = lastMembersOf(getStage()).has_value();
    buttons->setShown("btn_RecommendedMember", false);
    buttons->setShown("btn_LastPT_on", hasLast);
    buttons->setShown("btn_LastPT_none", !hasLast);
    // The buttons belong to the caption bar and not to this screen, so the handler is guarded
    // against the screen being gone. The one below captures nothing and needs no guard.
    buttons->whenTapped("btn_LastPT_on", whileAlive(this, [this] { loadLastSelectedMembers(); }));
    buttons->whenTapped("btn_LastPT_none", [] {
        DialogLayer::showOKDialog(Localized::textOf("TeamPickerView", "UNAVAILABLE_LAST_SELECTED_MEMBERS"),
                                  nullptr);
    });
    if (UILayer* info = stageInfoButton(getBoard(), getStage())) {
        const Node* right = buttons->GetUIComponent("btn_LastPT_on");
        // Puts the info button to the left: with the right one at 300 and 100 wide, 300 - 50 - 10
        // gives 240.
        info->setPosition(right->getPositionX() - right->getContentSize().width / 2 - kGap, 0);
        buttons->addChild(info);
    }
    bar->setCustomView(buttons);
}

// The server hears of the party when the battle begins.
void Party::removeFromStack(Node* removed, Node* next, engine::Action* go, engine::Action* stay) {
    Quorvane::HierarchicalScene::Delegate::removeFromStack(removed, next, go, stay);
}

// ---- Who goes ----

void Party::saveParty() {
    // Gathers first and writes afterwards, which closes gaps without changing the order: A, none,
    // C, none becomes A, C, none, none. Callers may thus fill or empty any place and leave the
    // tidying to this method.
    Vector<UnitModel*> members;
    for (int place = 0; place < kPlaces; ++place) {
        if (UnitModel* unit = party->getUnit(place)) members.pushBack(unit);
    }
    for (int place = 0; place < kPlaces; ++place) {
        const auto index = static_cast<std::size_t>(place);
        party->setUnit(place, index < members.size() ? members[index] : nullptr);
    }
    party->save();
}

void Party::recommendMembers() {
    auto decided = [this](TeamModel* proposal) {
        // Copies empty places too, so nobody from the old party remains beside the proposal. Gaps
        // in the proposal stay, as this doesn't go through saveParty.
        for (int place = 0; place < kPlaces; ++place) party->setUnit(place, proposal->getUnit(place));
        party->save();
        page->set(party);
    };
    RecommendEditDialogLayer::showDialog(whileAlive(this, decided), picker->getBattleInformationModel(),
                                         false);
}

// Those who have fought on this board rest.
void Party::loadLastSelectedMembers() {
    const auto last = lastMembersOf(getStage());
    // Without a record the party is left as it is.
    if (!last) return;
    const std::set<int> used = getBoard()->getUsedUnits();
    int place = 0;
    // The order of this list gives the places 0 to 3. A seq of 0 or less, or of a unit already
    // used on the board, leaves its place empty.
    for (int seq : {last->leader, last->second, last->third, last->helper})
        party->setUnit(place++, seq > 0 && used.count(seq) == 0 ? UnitModel::createFromSeq(seq) : nullptr);
    // Each step pulls the next unit forward. A, none, C, D becomes A, C, D, none. With none, none,
    // C, D the steps give none, C, D, none and at last C, none, D, none.
    for (int free : {0, 1, 2, 1, 0}) {  // where two rest, a place may stay free
        if (party->getUnit(free)) continue;
        // Holds the unit while it stands in neither place; emptying the old place first keeps it
        // from standing in two at once.
        const RefPtr<UnitModel> next = party->getUnit(free + 1);
        party->setUnit(free + 1, nullptr);
        party->setUnit(free, next);
    }
    party->save();
    // Touches are held back through the whole change: the page goes out, gets the new party while
    // away, comes in, and only then is the hold released.
    touches = TouchInterceptor::hold(this);
    auto shown = [this] {
        page->set(party);
        DefaultTransition::transitIn(page, whileAlive(this, [this] { touches = nullptr; }));
    };
    DefaultTransition::transitOut(page, whileAlive(this, shown));
}

// ---- The battle ----

bool Party::canStart() {
    if (downloadResourceRequired() || isOpenBattleFirst()) return false;
    Vector<UnitModel*> refused;
    for (int place = 0; place < kPlaces; ++place) {
        UnitModel* unit = party->getUnit(place);
        // One empty place ends the check at once, whereas units that may not enter are collected,
        // so the player sees them all together. Without a stage nobody is refused.
        if (!unit) {
            DialogLayer::showOKDialog(
                Localized::textOf("TraversalTeamFormationView", "ERROR_PARTY_MEMBER_SHORTAGE"), nullptr);
            return false;
        }
        if (getStage() && !getStage()->canEntry(unit)) refused.pushBack(unit);
    }
    if (!refused.empty()) showEntryRestriction(refused, getStage());
    return refused.empty();
}

// The same screen anew: on the way to it the router fetches what is missing.
bool Party::downloadResourceRequired() {
    // During the tutorial a pending update doesn't stop the player.
    if (!Quorvane::MyBase::application()->isResourceUpdateRequired() || !My::player()->isTutorialCompleted())
        return false;
    // The callback takes the battle and the keeper with it and not this screen, since replaceTo
    // puts a new screen in its place and needs both to build it.
    DialogLayer::showOKDialog(Localized::textOf("TeamPickerView", "WARNING_UPDATE_RESOURCE_REQUIRED"),
                              [battle = RefPtr<BattleInformationModel>(picker->getBattleInformationModel()),
                               boards = traversalKeeper](auto*, auto) {
                                  DefaultTransition::replaceTo(
                                      TraversalTeamFormationView::create(battle, boards), true, false, true);
                              });
    return true;
}

void Party::startBattle() {
    if (!canStart()) return;
    // The player acts as his own friend here: the fourth member of the party becomes the helper,
    // and both the battle information and the picker are told.
    FriendModel* own = FriendModel::create();
    own->setPlayer(My::player());
    own->setHelper(party->getFourth());
    picker->select(party);
    picker->getBattleInformationModel()->setHelper(own);
    picker->setHelper(own);
    requestBattle();
}

void Party::requestBattle() {
    // Also the way back in after an aborted start, which is why the loading layer is taken here
    // and not in startBattle; canStart isn't asked again then.
    loading = LoadingLayer::hold(this);
    picker->requestSoloStart();
}

void Party::approvedBattle() {
    // On success the loading layer is kept while the battle opens; only when that fails is the
    // screen given back to the player.
    if (!BattleMediator::gotoBattle(picker->getBattleInformationModel())) loading = nullptr;
}

void Party::battleAborted(int code) {
    loading = nullptr;
    // As long as the start is still open, the player is asked to try again and the refusal is
    // skipped. The guard covers an answer given after this screen has gone.
    if (picker->isStartOpen()) return askToStartAgain(whileAlive(this, [this] { requestBattle(); }));
    showStartRefusal(code);
}

#include "Classes/View/Coop/CoopRoomListView.h"

#include "Classes/View/Coop/CoopRoomSearchDialogLayer.h"
#include "Classes/View/Coop/RoomConnection.h"
#include "Classes/View/Dialog/AnimationDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Profile/Leaving.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using State = CoopRoomListKeeper::State;

namespace {

constexpr float kSearchSeconds = 2, kTopMargin = 20;

std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("CoopRoomListView", key);
}

bool isInvited(const CoopRoomListKeeper& keeper) {
    return keeper.getBattleInformationModel()->getInvitationMode() ==
           BattleInformationModel::InvitationMode::Line;
}

}  // namespace

bool CoopRoomListView::init(CoopRoomListKeeper* given) {
    if (!ViewBase::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_RoomList.ccbi");
    searching = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_Loding.ccbi");
    if (!layout || !searching) return false;
    addChild(layout);
    searching->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(searching, 1);
    keepOffEdges(layout, {}, {"searchBtn"});
    layout->whenTapped("searchBtn", [this] { roomListUpdated(); });
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    if (!place) return false;
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopMargin);
    table->setDelegate(this);
    placeList(place, table);
    keeper->init();
    scheduleUpdate();
    return true;
}

void CoopRoomListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "SELECT_ROOMS", text(isInvited(*keeper) ? "CAPTION_LINE" : "CAPTION")}.show();
    if (!isInvited(*keeper)) showQuestButton();
    if (std::exchange(wasHere, true)) keeper->refresh();
}

// ---- One quest or all ----

void CoopRoomListView::showQuestButton() {
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar) return;
    bar->setMultiButtonVisible(true);
    bar->setMultiButtonText(text(keeper->getSearchAreaId() == -1 ? "SEARCH_BUTTON" : "SEARCH_RESET_BUTTON"));
    bar->setMultiButtonCallback(whileAlive(this, [this] { chooseQuest(); }));
}

void CoopRoomListView::chooseQuest() {
    auto search = [this](int areaId) {
        keeper->setSearchAreaId(areaId);
        showQuestButton();
        roomListUpdated();
    };
    if (keeper->getSearchAreaId() != -1) return search(-1);
    CoopRoomSearchDialogLayer::showDialog(
        whileAlive(this, [search](AreaModel* area) { search(area->getAreaId()); }));
}

// ---- The connection ----

void CoopRoomListView::showOnInit() {
    // At the start the connection is somebody else's, left over from before.
    if (keeper->getRoomState() != State::ListStateInit && keeper->isConnected()) return;
    scrollToTop();
    keeper->startConnection();
}

void CoopRoomListView::update(float) {
    const State state = keeper->getRoomState();
    if (std::exchange(shownState, state) == state) return;
    showConnecting(state == State::ListStateRequestingFriends ? "REQUEST_FRIENDS_LIST"
                   : state == State::ListStateConnecting      ? "SERVER_CONNECT"
                   : state == State::ListStateLocating        ? "GPS_SEARCH"
                                                              : nullptr);
    showSearching(state == State::ListStateInit ||
                  (state >= State::ListStateLeavingLobby && state <= State::ListStateSearching));
    setSearchButtonEnabled(state == State::ListStateReady);
}

void CoopRoomListView::setSearchButtonEnabled(bool on) {
    layout->setShown("searchOff", !on);
    layout->setShown("searchBtn", on);
}

void CoopRoomListView::showConnecting(const char* key) {
    if (!key) {
        if (connecting) std::exchange(connecting, nullptr)->close();
    } else if (connecting) {
        connecting->setMessage(text(key));
    } else {
        connecting = makeRoomConnectionDialog(text(key));
    }
}

AnimationDialogLayer* CoopRoomListView::makeRoomConnectionDialog(const std::string& message) {
    return showRoomConnection(message, this, [this] {
        connecting = nullptr;
        leave();
    });
}

void CoopRoomListView::showSearching(bool on) {
    if (on && !searching->isVisible()) searching->playTimeline("Default Timeline");
    searching->setVisible(on);
}

// ---- The search ----

void CoopRoomListView::scrollToTop() {
    table->updateContents();
    table->setContentOffset(table->minContainerOffset(), false);
}

void CoopRoomListView::onConnected() {
    startSearch();
}

void CoopRoomListView::startSearch() {
    isSearching = true;
    scrollToTop();
    keeper->startRoomSearch(kSearchSeconds);
}

void CoopRoomListView::succesSearchRooms() {
    if (isSearching) roomListUpdated();
}

void CoopRoomListView::roomListUpdated() {
    keeper->refreshRoomList();
    isSearching = false;
    scrollToTop();
    ResponsiveTableViewTransitions::transit(table, nullptr);
    const bool isEmpty = keeper->getRooms().empty();
    layout->setShown("empty", isEmpty);
    const bool isWanted = isInvited(*keeper) || keeper->getBattleInformationModel()->getRoomPasswordEnabled();
    if (isEmpty && isWanted) DialogLayer::showOKDialog(text("NOT_FIND_MULTI_ROOM"), nullptr);
}

// ---- Failures ----

void CoopRoomListView::tellThen(const std::string& message, void (CoopRoomListView::*then)()) {
    loading = nullptr;
    if (told) return;
    told = DialogLayer::showOKDialog(message, whileAlive(this, [this, then](auto*, auto) {
                                         told = nullptr;
                                         (this->*then)();
                                     }));
}

void CoopRoomListView::fail(const std::string& message) {
    showConnecting(nullptr);
    tellThen(message, &CoopRoomListView::leave);
}

void CoopRoomListView::failSearchRooms() {
    fail(text("FAIL_SEARCH_ROOM"));
}

void CoopRoomListView::accidentallyDisconnected(long code) {
    const char* key = "ACCIDENTALLY_DISCONNECTED";
    if (code == 1023 || code == 1030 || code == 1042 || code == 1043) key = "CONNECTION_FAILED";
    if (code == 1040) key = "TIMEOUT_DISCONNECT";
    if (code == 1041) key = "TIMEOUT_DISCONNECT_SERVER";
    fail(text(key) + "\r\n[" + std::to_string(code) + "]");
}

void CoopRoomListView::failRetrieveLocation(Quorvane::GetLocationError error, const char* message) {
    using Error = Quorvane::GetLocationError;
    if (error == Error::Denied) return fail(text("GPS_DENIED"));
    if (error == Error::TimeOut) return fail(text("GPS_TIMEOUT"));
    std::string words = text(error == Error::Failed ? "GPS_FAILED" : "UNEXPECTED_ERROR");
    const std::size_t place = words.find("%s");
    if (place != std::string::npos) words.replace(place, 2, message);
    fail(words);
}

// ---- Away ----

void CoopRoomListView::leave() {
    unscheduleUpdate();
    Quorvane::HierarchicalScene::whenStill(this, [] { DefaultTransition::popToPrevious(true); });
}

void CoopRoomListView::nodeActivated(bool returned) {
    if (returned) table->updateAllUsedCells();
}

void CoopRoomListView::nodeDeactivated(bool pushedOver) {
    Quorvane::Internal::LocationWrapper::getInstance()->getLocationCancel();
    if (!pushedOver) keeper->forceDestroy();
}

void CoopRoomListView::removeFromStack(Node*, Node*, engine::Action* go, engine::Action* stay) {
    unscheduleUpdate();
    loading = LoadingLayer::hold(this);
    proceed = go;
    cancel = stay;
    if (keeper->isConnected()) return keeper->disconnect(true);
    keeper->forceDestroy();
    disconnected();
}

void CoopRoomListView::disconnected() {
    if (!proceed) return;
    loading = nullptr;
    leaveBy(proceed, cancel);
}

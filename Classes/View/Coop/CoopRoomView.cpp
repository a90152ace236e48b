#include "Classes/View/Coop/CoopRoomView.h"

#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Coop/ChatInput.h"
#include "Classes/View/Coop/RoomSlots.h"
#include "Classes/View/Coop/RoomTabs.h"
#include "Classes/View/Coop/StampWindow.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/CoopRoomTeamFormationView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::HierarchicalScene;
using Quorvane::Localized;
using Quorvane::MultiColorLabel;

CoopRoomView* CoopRoomView::create(CoopRoomKeeperBase* keeper) {
    return engine::make<CoopRoomView>(keeper);
}

CoopRoomView::~CoopRoomView() = default;

bool CoopRoomView::init(CoopRoomKeeperBase* room) {
    if (!ViewBase::init()) return false;
    keeper = room;
    keeper->setDelegate(this);
    layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Quest_Multilobby.ccbi");
    if (!layout) return false;
    addChild(layout);
    slots = RoomSlots::create(
        keeper, layout,
        {[this] { changeTeam(); }, [this](CoopPlayerModel* member) { sendFriendRequest(member); }});
    if (!slots) return false;
    addChild(slots);
    createChatInputView();
    createStampTabView();
    layout->whenTapped("startBtn", [this] { start(); });
    layout->whenTapped("cancelBtn", [this] { exitRoom(); });
    layout->whenTapped("chatBtn", [this] { openChatInputView(); });
    layout->whenTapped("stampBtn", [this] { openStampList(); });
    layout->setShown("startBtn", isHost());
    layout->setShown("wait_gestonly", !isHost());
    layout->setText("lbl_cost", std::to_string(keeper->getBattleInformationModel()->getStage()->getCost()));
    // After a battle the room is still there.
    if (keeper->getPlayers().empty() || !keeper->isConnected())
        keeper->init();
    else
        keeper->reconnect();
    auto* back = engine::CustomEventListener::create("NOTICE_APP_WILL_ENTER_FOREGROUND", [this](auto*) {
        if (keeper->getRoomState() != CoopRoomKeeperBase::StateInit) keeper->onCheckConnected();
    });
    getEventDispatcher()->addListener(back, this);
    return true;
}

// ---- Coming and going ----

void CoopRoomView::onEnter() {
    ViewBase::onEnter();
    if (std::exchange(teamChanged, false)) {
        if (auto* guest = dynamic_cast<CoopRoomKeeperGuest*>(keeper.get()))
            guest->setWaitingUnitChangeComp(false);
    }
    showBars();
    keeper->enterLobby();
    updatePlayers();
    const StageModel* stage = keeper->getBattleInformationModel()->getStage();
    if (!isHost() || !stage->isLocked()) return;
    LockAreaModel* area = LockAreaModel::create(stage->getAreaId());
    if (area && area->getUnlockLimit() >= 0 && area->getUnlockableCount() < 1)
        tellAndLeave(Localized::textOf("CoopRoomView", "ERROR_UNLOCK_COUNT_SHORTAGE"));
}

void CoopRoomView::onExit() {
    if (auto* host = dynamic_cast<CoopRoomKeeperHost*>(keeper.get())) host->sendChatLog();
    setRoomTabsOpen(true);
    closeChatInputView();  // a link may lead away from it, and the keyboard has gone
    ViewBase::onExit();
}

void CoopRoomView::showBars() {
    constexpr float kBeside = 290;
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    StageModel* stage = battle->getStage();
    Bars bars{Footer::Quest, "MEMBER_STANDBY",
              stage->getDifficultyName() + stage->getNameWithoutDifficulty()};
    bars.marqueeWidth = engine::Director::getInstance()->getWinSize().width - kBeside;
    bars.show();
    setRoomTabsOpen(false);
    if (CaptionBar* bar = CaptionBar::getInstance())
        bar->setCustomView(stageInfoButton(battle->getArea(), stage));
}

void CoopRoomView::transitEnter(Node*, Node*, engine::Action* done) {
    popInTiles(this, layout,
               {"slot1", "slot2", "slot3", "slot4", "cancelBtn", "chatBtn", "stampBtn", "startBtn"}, 0, done);
}

bool CoopRoomView::isUnderUnitDetail() {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    return scene && dynamic_cast<UnitDetailView*>(scene->getCurrentLayer());
}

void CoopRoomView::exitRoom() {
    if (removal) return;
    HierarchicalScene::whenStill(this, [] { DefaultTransition::popToPrevious(true); });
    if (isUnderUnitDetail()) DefaultTransition::popToPrevious(false);
}

// The screen stays until the others have heard of it.
void CoopRoomView::removeFromStack(Node*, Node*, engine::Action* proceed, engine::Action*) {
    loading = LoadingLayer::hold(this);
    removal = proceed;
    if (keeper->isConnected()) return keeper->disconnect(true);
    keeper->forceDestroy();
    disconnected();
}

void CoopRoomView::disconnected() {
    loading = nullptr;
    const RefPtr<engine::Action> goOn = std::exchange(removal, nullptr);
    if (goOn && HierarchicalScene::currentScene()) HierarchicalScene::currentScene()->runAction(goOn);
}

// ---- Who is there ----

void CoopRoomView::updatePlayers() {
    const auto& players = keeper->getPlayers();
    layout->setVisible(!players.empty());
    if (players.empty()) return;
    slots->update();
    const bool canTalk = players.front()->getEnableLobbyChat(),
               canStart = isHost() && keeper->isReadyToBattle();
    auto* chat = layout->GetUIComponent<Drelm::Framework::UI::Component::UISpriteButton>("chatBtn");
    chat->SetEnabled(canTalk);
    chat->setColor(canTalk ? engine::Color3B::white : engine::Color3B(128, 128, 128));
    layout->playTimeline(canStart ? "startOK" : "default");
    layout->setShown("start_closed", isHost() && !canStart);
}

void CoopRoomView::changeTeam() {
    const auto state = keeper->getRoomState();
    if (state == CoopRoomKeeperBase::StateBattleRequested || state == CoopRoomKeeperBase::StateBattleApproved)
        return;
    teamChanged = true;
    loading = LoadingLayer::hold(this);
    keeper->requestWaitingUnitFormation();
    if (isHost()) gotoUnitChange();  // a guest waits for the host
}

void CoopRoomView::gotoUnitChange() {
    loading = nullptr;
    DefaultTransition::pushTo(CoopRoomTeamFormationView::create(keeper), true);
}

void CoopRoomView::sendFriendRequest(CoopPlayerModel* member) {
    auto answered = [this, id = member->getPlayerId()](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return;
        friends = FriendSearchKeeper::create();
        friends->setDelegate(this);
        PlayerModel* player = PlayerModel::create();
        player->setId(id);
        FriendModel* entry = FriendModel::create();
        entry->setPlayer(player);
        loading = LoadingLayer::hold(this);
        friends->sendRequest(entry);
    };
    DialogLayer::showOKCancelDialog(MultiColorLabel::withoutMarkup(member->getPlayerName()) + "\n\n" +
                                        Localized::textOf("FriendSearchView", "REQUEST_CONFIRM"),
                                    whileAlive(this, answered), this);
}

// ---- Talk ----

void CoopRoomView::createChatInputView() {
    chatInputLayer = ChatInput::create([this](const std::string& text) { say(text); });
}

void CoopRoomView::openChatInputView() {
    chatInputLayer->open(this);
}

void CoopRoomView::closeChatInputView() {
    chatInputLayer->close();
}

void CoopRoomView::createStampTabView() {
    stampListLayer = StampWindow::create([this](const std::string& file) { sendStamp(file); });
}

void CoopRoomView::openStampList() {
    stampListLayer->open(this);
}

void CoopRoomView::closeStampList() {
    stampListLayer->close();
}

void CoopRoomView::say(const std::string& text) {
    slots->showMessage(slots->getMyIndex(), text);
    keeper->chat(text);
}

void CoopRoomView::receiveChat(int memberIndex, std::string text) {
    slots->showMessage(memberIndex, text);
}

void CoopRoomView::sendStamp(const std::string& file) {
    receiveStamp(slots->getMyIndex(), file);
    keeper->stamp(file);
}

void CoopRoomView::receiveStamp(int memberIndex, std::string stampId) {
    if (slots->showStamp(memberIndex, stampId)) stampListLayer->speak(stampId);
}

// What comes from outside the game, at any moment: in a battle, before the first screen, on the title, in a
// room.
#include "Classes/View/Router/Links.h"

#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/KeeperFor.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Coop/CoopRoomListView.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/MissionView.h"
#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/View/Router/QuestKeeperDelegate.h"
#include "Classes/View/Router/RaidRescueKeeperDelegate.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <utility>

using engine::Director;
using PlayMode = BattleInformationModel::PlayMode;
using Quorvane::HierarchicalScene;
using Quorvane::Localized;

namespace {

constexpr float kRetrySeconds = 0.5f;
constexpr int kFolderFull = 2003;

Battle::BattleSceneBase* runningBattle() {
    const Scene* scene = Director::getInstance()->getRunningScene();
    if (!scene) return nullptr;
    for (Node* child : scene->getChildren()) {
        if (auto* battle = dynamic_cast<Battle::BattleSceneBase*>(child)) return battle;
    }
    return nullptr;
}

void tell(const char* section, const char* key) {
    DialogLayer* dialog = DialogLayer::showOKDialog(Localized::textOf(section, key), nullptr);
    if (dialog && runningBattle()) dialog->setTag(Battle::BattleSceneBase::kWindowTag);
}

// Null while there is none to leave: also when another scene is about to come, or what was asked for before.
Node* currentScreen() {
    MainScene* scene = MainScene::currentScene();
    const bool isStill = scene && scene == Director::getInstance()->getRunningScene() &&
                         !scene->isChanging() && !DefaultTransition::isFetching();
    return isStill ? scene->getCurrentLayer() : nullptr;
}

// Also null while it waits for an answer, which the player would miss, or for his; and then until he has read
// what that says.
Node* screenToLeave() {
    static engine::WeakPtr<Node> waited;  // the screen on which a link has waited so
    Node* screen = currentScreen();
    if (LoadingLayer::isWaiting()) {
        waited = screen;
        return nullptr;
    }
    if (screen && screen == waited && MainScene::currentScene()->topDialog()) return nullptr;
    if (screen) waited = nullptr;
    return screen;
}

// Of two links of a kind the later one counts. `held` ends with the wait.
void tryLater(const std::string& key, const std::function<void()>& again,
              const std::shared_ptr<void>& held = nullptr) {
    auto* director = Director::getInstance();
    director->getScheduler()->schedule(
        director, key, [again, held](float) { again(); }, 0, 0, kRetrySeconds);
}

void stopWaiting(const std::string& key) {
    auto* director = Director::getInstance();
    director->getScheduler()->unschedule(director, key);
}

std::shared_ptr<void> blockTouches() {
    TouchInterceptor::beginIntercept();
    return std::shared_ptr<void>(nullptr, [](void*) { TouchInterceptor::endIntercept(); });
}

bool isPlayerKnown() {
    return My::player()->getId() != 0 && My::player()->isTutorialCompleted();
}

bool isInRoom(Node* screen, PlayMode mode) {
    auto* room = dynamic_cast<CoopRoomView*>(screen);
    return room && room->getKeeper() && room->getKeeper()->getSelectedPlayMode() == mode;
}

void storeCode(const std::string& type, const std::string& code) {
    auto* store = TemporaryStoreModel::create();
    store->setKey("RECEIVED_CODE_FROM_OTHER_APP");
    store->setValueFromMap({{"type", type}, {"code", code}});
    store->save();
}

// The room that the player has invited others to, or the place where what it lacks is chosen.
Node* makeHostScreen(BattleInformationModel* battle) {
    if (!battle->getArea() || !battle->getArea()->isAvailable())
        return AreaListView::create(AreaListKeeper::create(battle));
    if (!battle->getStage() || !battle->getStage()->isAvailable())
        return StageListView::create(StageListKeeper::create(battle));
    if (!battle->getTeam()) return TeamPickerView::create(TeamPickerKeeper::create(battle));
    return CoopRoomView::create(keeperFor<CoopRoomKeeperHost>(battle));
}

BattleInformationModel* invitedBattle(PlayMode mode, const std::string& friendCode) {
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setPlayMode(mode);
    battle->setInvitationMode(BattleInformationModel::InvitationMode::Line);
    battle->setRoomPassword(friendCode);
    battle->setRoomPasswordEnabled(true);
    return battle;
}

}  // namespace

void reserveLink(std::function<void()> follow) {
    auto goHome = [follow = std::move(follow)](Node* home) {
        PlayerModel* player = My::player();
        player->setShouldShowInformation(false);
        player->setShouldShowGuideMissionChallenge(false);
        player->setShouldShowRemindItemStore(false);
        HierarchicalScene* scene = HierarchicalScene::currentScene();
        if (scene->getCurrentLayer() == home)
            HierarchicalScene::whenStill(home, follow);
        else if (scene->getPreviousLayer() == home)
            scene->popLayer(false, follow);
        else
            scene->replaceLayer(home, false, false, follow);
    };
    DefaultTransition::reserve(goHome,
                               [](Node* screen) { return dynamic_cast<MyPageView*>(screen) != nullptr; });
}

// ---- An invitation to a co-op room: its host's friend code ----

void DefaultTransition::transitFromUrl(const std::string& token) {
    constexpr const char* kKey = "DefaultTransition::transitFromUrl";
    if (auto* battle = runningBattle()) return battle->showNotRoomChangeDialog();
    auto again = [token] { transitFromUrl(token); };
    Node* screen = screenToLeave();
    if (!screen) return tryLater(kKey, again, currentScreen() ? nullptr : blockTouches());
    stopWaiting(kKey);
    const std::string friendCode = Quorvane::String::fromBase64(token);
    if (friendCode.empty()) return tell("TitleView", "LINE_INCORRECT_URL");
    if (!isPlayerKnown()) return tell("TitleView", "LINE_URL_TUTORIAL_BACKUP");
    if (dynamic_cast<TitleView*>(screen)) return transitFromUrlAfterLogin(token);
    if (dynamic_cast<ConfirmResumeBattleView*>(screen)) return reserveLink(again);
    if (isInRoom(screen, PlayMode::Guest)) return tell("CoopRoomView", "NOT_ROOM_CHANGE");
    MainScene::currentScene()->closeForeignModals();
    if (dynamic_cast<CoopRoomListView*>(screen) || dynamic_cast<TeamPickerView*>(screen)) {
        popToPrevious(false, again);
        return;
    }
    auto enter = [friendCode](QuestKeeper*) {
        if (BattleInformationModel::m_bMultiDisabled)
            DialogLayer::showOKDialog(BattleInformationModel::m_strMultiDisabledMessage, nullptr);
        else if (friendCode == My::player()->getFriendCode())
            transitFromUrlAsHost(friendCode);
        else
            transitFromUrlAsGuest(friendCode);
    };
    QuestKeeperDelegate::getInstance()->inquire(
        enter, [again](int code) { code == kFolderFull ? offerFolderSpace(again) : showFailure(code); });
}

void DefaultTransition::transitFromUrlAsHost(const std::string& friendCode) {
    if (dynamic_cast<CoopRoomView*>(currentScreen())) return;
    BattleInformationModel* battle = invitedBattle(PlayMode::Host, friendCode);
    const auto* store = TemporaryStoreModel::create("SELECTED_QUEST");
    ValueMap chosen = store ? store->getValueAsMap() : ValueMap();
    const int questId = chosen["area_id"].asInt();
    battle->setArea(AreaModel::create(questId));
    battle->setStage(StageModel::create(questId, chosen["stage_id"].asInt(), battle->getArea()));
    battle->setTeam(TeamModel::create(chosen["team_seq"].asInt()));
    open(makeHostScreen(battle), {});
}

void DefaultTransition::transitFromUrlAsGuest(const std::string& friendCode) {
    if (isInRoom(currentScreen(), PlayMode::Host)) return tell("CoopRoomView", "NOT_ROOM_CHANGE");
    open(TeamPickerView::create(TeamPickerKeeper::create(invitedBattle(PlayMode::Guest, friendCode))), {});
}

// ---- A screen's keyword, from an event's web page ----

void DefaultTransition::transitFromEventPage(const std::string& keyword) {
    constexpr const char* kKey = "DefaultTransition::transitFromEventPage";
    if (auto* battle = runningBattle()) return battle->showNotRoomChangeDialog();
    auto again = [keyword] { transitFromEventPage(keyword); };
    Node* screen = screenToLeave();
    if (!screen) return tryLater(kKey, again);
    stopWaiting(kKey);
    if (!isPlayerKnown()) return tell("TitleView", "EVENT_PAGE_URL_TUTORIAL_BACKUP");
    if (dynamic_cast<TitleView*>(screen)) return transitFromEventPageAfterLogin(keyword);
    if (dynamic_cast<ConfirmResumeBattleView*>(screen)) return reserveLink(again);
    if (isInRoom(screen, PlayMode::Guest)) return tell("CoopRoomView", "NOT_ROOM_MOVE");
    MainScene::currentScene()->closeForeignModals();
    Quorvane::BrowserWrapper::closeWebView();
    transitTo(keyword);
}

// ---- A code that another application gives back: the missions send it on ----

void DefaultTransition::transitFromOtherApp(const std::string& type, const std::string& code) {
    constexpr const char* kKey = "DefaultTransition::transitFromOtherApp";
    if (type.empty() || code.empty()) return;
    if (runningBattle()) return storeCode(type, code);
    auto again = [type, code] { transitFromOtherApp(type, code); };
    Node* screen = screenToLeave();
    if (!screen) return tryLater(kKey, again);
    stopWaiting(kKey);
    storeCode(type, code);
    if (!My::player()->isTutorialCompleted())
        return tell("DefaultTransition", "TRANSIT_FROM_LOBI_IN_TUTORIAL");
    if (auto* title = dynamic_cast<TitleView*>(screen)) {
        reserveLink(again);
        return title->moveToNext();
    }
    transitTo(TransitViews::MissionCategory, {dynamic_cast<MissionView*>(screen) != nullptr});
}

// ---- A call for help against a raid's boss ----

void DefaultTransition::transitFromRaid(const std::string& hostCode, const std::string& discoveryCode) {
    constexpr const char* kKey = "DefaultTransition::transitFromRaid";
    if (runningBattle()) return tell("BattleScene", "NOT_RAID_CHANGE");
    auto again = [hostCode, discoveryCode] { transitFromRaid(hostCode, discoveryCode); };
    Node* screen = screenToLeave();
    if (!screen) return tryLater(kKey, again);
    stopWaiting(kKey);
    if (!isPlayerKnown()) return tell("TitleView", "RAID_URL_TUTORIAL_BACKUP");
    if (auto* title = dynamic_cast<TitleView*>(screen)) {
        reserveLink(again);
        return title->moveToNext();
    }
    if (dynamic_cast<ConfirmResumeBattleView*>(screen)) return reserveLink(again);
    if (RaidAreaModel::getAvailableAreas().empty()) return tell("RaidTopView", "RAID_CLOSED");
    MainScene::currentScene()->closeForeignModals();
    RaidRescueKeeperDelegate::getInstance()->inquire(
        nullptr, [](int refusal) { showFailure(refusal); }, discoveryCode, hostCode);
    if (!dynamic_cast<RaidTopView*>(screen)) transitTo(TransitViews::RaidBossList, DefaultTransition::kAlone);
}

/*
 * Brings several programs into one battle. A waiting scene starts the connection, joins the lobby,
 * and then makes a room as the host or connects to it as a guest, while update counts the room's
 * members in every frame. Once all seats are taken, takeSeats turns the peers into a sorted list
 * of players, and begin deals the units out by that list, seeds the random numbers and puts the
 * battle's scene in place of this one. Each program works this out for itself, so all of them need
 * the same model and the same count.
 */
#include "Classes/debug/BattleSeats.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleScenes.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr char kLobby[] = "seats";
constexpr int kFirstPlayer = 9000;  // the seats' numbers follow
constexpr float kBattleSpeed = 2;

// Each program is called after its seat, for they come in any order.
class WaitingScene : public engine::Scene, public Quorvane::RTC::RTCDelegate {
public:
    // Takes over the model and starts the connection. The information has to exist before the
    // first call of connection(), which looks the connection up by it.
    bool init(std::unique_ptr<Battle::Model> model, BattleSeat given) {
        if (!Scene::init()) return false;
        battle = std::move(model);
        seat = given;
        information = BattleInformationModel::create();
        information->setPlayMode(isHost() ? BattleInformationModel::PlayMode::Host
                                          : BattleInformationModel::PlayMode::Guest);
        information->setBattleSpeed(kBattleSpeed);
        // Made by the same sum as in takeSeats, so seat 2 is player 9002 both here and in the list
        // of players.
        My::player()->setId(kFirstPlayer + seat.number);
        connection()->init(this);
        scheduleUpdate();
        // The seat's number is sent along as text, and takeSeats reads such a number back from the
        // other peers' display names.
        return connection()->start(std::to_string(seat.number), "", static_cast<std::uint8_t>(seat.count),
                                   false, 0);
    }

    void update(float) override {
        const auto peers = connection()->getMemberFromCurrentJoinRoom();
        // The own peer counts too: with three seats, two members still wait.
        if (static_cast<int>(peers.size()) < seat.count) return;
        // The scene may begin only once, since begin gives the model away and leaves `battle`
        // null.
        unscheduleUpdate();
        takeSeats(peers);
        begin();
    }

private:
    bool isHost() const { return seat.number == 1; }
    RTC::Behavior* connection() const { return RTC::getRTC(information); }

    void takeSeats(std::vector<std::string> peers) {
        // The own seat is known here, so only the others' numbers are parsed from their names.
        const auto seatOf = [this](const std::string& peer) {
            return peer == connection()->getMyPeerId()
                       ? seat.number
                       : std::atoi(connection()->getDisplayName(peer).c_str());
        };
        // Whatever order the peers are listed in, sorting by seat gives one order to all programs,
        // with the host at index 0.
        std::sort(peers.begin(), peers.end(),
                  [&](const std::string& a, const std::string& b) { return seatOf(a) < seatOf(b); });
        for (const std::string& peer : peers) {
            CoopPlayerModel* player = CoopPlayerModel::create();
            player->setPeerId(peer);
            player->setPlayerId(kFirstPlayer + seatOf(peer));
            player->setPlayerName("Seat " + std::to_string(seatOf(peer)));
            // The list's size before the player is added, so the first gets 0 and the next 1. The
            // index has to be set before pushBack.
            player->setPlayerIndex(static_cast<int>(information->coopPlayers.size()));
            player->setReady(true);
            information->coopPlayers.pushBack(player);
            if (seatOf(peer) == seat.number) information->setMyOwnModel(player);
        }
    }

    void begin() {
        battle->SetValue("mode", 1);
        battle->SetValue("role", isHost() ? 0 : 1);
        std::size_t next = 0;
        for (Battle::Model* unit : partOf(battle.get(), "PartyModel")->children()) {
            // Other children of the party are passed over without using up a turn. With three
            // players and four units, the units go to seats 1, 2, 3 and 1.
            if (std::string(unit->GetType()) != "UnitModel") continue;
            const CoopPlayerModel* owner = information->coopPlayers[next++ % information->coopPlayers.size()];
            unit->SetValue("owner_peer_id", owner->getPeerId());
            unit->SetValue("owner_player_id", owner->getPlayerId());
            unit->SetValue("owner_player_name", owner->getPlayerName());
            unit->SetValue("owner_player_index", owner->getPlayerIndex());
        }
        // Base 0 lets the text's prefix choose the base, so "0x10" is 16 and "10" is ten. Text
        // without a number gives 0.
        const auto seed = std::strtoull(battle->GetValue<std::string>("random_seed").c_str(), nullptr, 0);
        RandomGenerator::initializeAll(seed);
        information->setRandomSeed(seed);
        // From here on the model is no longer owned by this scene, and `battle` is null.
        RefPtr<engine::Scene> scene =
            sceneFor(static_cast<Battle::BattleModel*>(battle.release()), information, nullptr);
        if (!scene) return engine::Director::getInstance()->end();
        auto* screen = static_cast<Battle::MultiBattleSceneBase*>(scene->getChildren().front());
        screen->loadResources(nullptr);
        engine::Director::getInstance()->replaceScene(scene);
        screen->setupRTC();
    }

    // The steps follow from one callback to the next: connected, in the lobby, then a room from
    // the host, which the guests enter when it is announced.
    void onConnection() override { connection()->joinLobby(kLobby); }
    void onJoinLobby() override {
        if (isHost()) connection()->createRoom({});
    }
    void onAvailable(std::string roomName) override {
        if (!isHost()) connection()->connectTo(roomName);
    }
    void onDataReceived(std::string, const char*, unsigned long) override {
    }  // the battle's start is repeated
    void onPeerDisconnected(std::string) override {}
    void onDisconnected() override { engine::Director::getInstance()->end(); }
    // Only logs. The scene stays and update goes on counting members, whereas a lost connection
    // ends the program.
    void onConnectionFailed(std::string, int code, std::string message) override {
        engine::log(engine::LogPriority::error, "seats", "The others can't be reached: %d %s", code,
                    message.c_str());
    }
    void onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) override {
        onConnectionFailed("", static_cast<int>(code), message);
    }

    std::unique_ptr<Battle::Model> battle;
    BattleSeat seat;
    RefPtr<BattleInformationModel> information;
};

}  // namespace

// What happens at the end is registered before the scene is made, because the waiting scene itself
// is never told of `left`.
engine::Scene* enterBattleTogether(std::unique_ptr<Battle::Model> battle, BattleSeat seat, BattleEnd left) {
    whenBattleEnds(std::move(left));
    openBattleStore();
    return engine::make<WaitingScene>(std::move(battle), seat);
}

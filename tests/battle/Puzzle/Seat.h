/*
 * Sets up one player's side of a shared battle without a network: a Seat owns the battle and the
 * board, and what it would send goes to a Recorder. The recorded messages, with the frame they
 * were sent in, can then be handed to a second Seat. Both seats start from the same seeds and
 * serial number, so differences between their boards come from play and messages. A Seat has to
 * get through begin() before it is added to a scene or stepped.
 */
#pragma once

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/ChatMultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/framework/Battle/Message.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

struct Sent {
    int frame;
    std::string message;
    bool isReliable;
};

// Writes down what is said, and when.
class Recorder : public Quorvane::RTC::IRTCBehavior {
public:
    bool start(std::string, std::string, std::uint8_t, bool, int) override { return true; }
    bool stop() override { return true; }
    void init(Quorvane::RTC::RTCDelegate*) override {}
    bool isDestroy() override { return false; }
    bool isConnected() override { return true; }
    std::vector<std::string> getMemberFromCurrentJoinRoom() override { return {"1", "2"}; }
    // The send mode is no argument but a member that the sender sets beforehand, so it is read
    // here, at the moment of sending. The bytes are copied because they are played back much
    // later.
    bool send(const char* data, unsigned length, std::uint8_t) override {
        const bool isReliable = sendMode == Quorvane::Constants::Realtime::Reliable;
        sent.push_back({frame, std::string(data, length), isReliable});
        return true;
    }
    // The receiver is dropped: a message to one player is recorded like a message to all.
    bool sendTo(std::string, const char* data, unsigned length, std::uint8_t channel) override {
        return send(data, length, channel);
    }

    // Not counted here: whoever runs the loop has to advance it, or each message is marked with
    // frame 0.
    int frame = 0;
    std::vector<Sent> sent;
};

// One seat of a common battle of a single unit, that of player "1".
class Seat : public Battle::ChatMultiBattleSceneBase {
public:
    // The recorder is kept by reference and has to outlive the seat.
    Seat(bool isOwner, Recorder& recorder) : isOwner(isOwner), recorder(recorder) {}

    bool begin() {
        if (!Layer::init()) return false;
        battleInformation = BattleInformationModel::create();
        battleInformation->setRandomSeed(77);
        for (const char* id : {"1", "2"}) {
            auto* player = CoopPlayerModel::create();
            player->setPeerId(id);
            player->setPlayerIndex(static_cast<int>(battleInformation->coopPlayers.size()));
            battleInformation->coopPlayers.pushBack(player);
        }
        battleInformation->setMyOwnModel(battleInformation->coopPlayers[isOwner ? 0 : 1]);
        // The serial number and the generators are shared by the whole process, so they are reset
        // before the board is made; otherwise a second seat would continue where the first stopped
        // and its panels would get other ids.
        BlockManager::serial = 0;
        RandomGenerator::initializeAll(7);
        My::player()->setTutorialProgress(0);
        battle = std::make_unique<Battle::BattleManager>(BoardStage::makeModel());
        battle->removeDelegateFromAllStates(Battle::BattleNode::getInstance());
        battle->ChangeState(Battle::StateId::PlayerInput);
        board = MultiPuzzleLayer::create();
        puzzleLayer = board;
        if (!board) return false;
        board->setTouchEnabled(true);
        addChild(board);
        auto* dispatcher = Battle::TouchEventDispatcher::getInstance();
        taps = Battle::MultiTouchEventTransponder::create();
        taps->registerWith(dispatcher);
        dispatcher->addDelegate(Battle::BattleTouchEventId::Enemy, this, &Seat::onEnemy);
        scheduleUpdate();
        return true;
    }
    void update(float seconds) override {
        // The battle goes first, so the board sees a change of state in the same frame.
        battle->Update(seconds);
        board->update(seconds);
    }
    bool isCurrentUnitMine() const override { return isOwner; }
    // Depends on the front of the player list, not on isOwner: a test can take the unit away from
    // a seat and it stays the host.
    bool isHost() const override {
        return battleInformation->coopPlayers.front() == battleInformation->getMyOwnModel();
    }
    RTC::Behavior* getConnection() const override { return &recorder; }

    // Some panels change, others break: each program's battle comes to it by itself.
    void useSkill() {
        battle->ChangeState(Battle::StateId::PlayerInput);
        auto* change = new Battle::Message(Battle::MessageType::ChangeBlock);
        change->SetValue("new_block_type", BlockType::Jammer);
        change->SetValue("count", 5);
        battle->PostMessage(change);
    }

    bool isOwner;  // of the current unit
    MultiPuzzleLayer* board = nullptr;
    std::vector<std::pair<int, std::uint64_t>> enemies;  // that were tapped, and where the board was

private:
    // Notes the board's event number instead of the frame, because a delayed seat sees the tap in
    // a later frame but must see it between the same events.
    void onEnemy(Ref*, const Value& enemy) { enemies.emplace_back(enemy.asInt(), board->getCurrentOpId()); }

    Recorder& recorder;
    RefPtr<Battle::MultiTouchEventTransponder> taps;
    std::unique_ptr<Battle::BattleManager> battle;
};

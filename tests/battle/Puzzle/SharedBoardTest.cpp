#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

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
    bool send(const char* data, unsigned length, std::uint8_t) override {
        const bool isReliable = sendMode == Quorvane::Constants::Realtime::Reliable;
        sent.push_back({frame, std::string(data, length), isReliable});
        return true;
    }
    bool sendTo(std::string, const char* data, unsigned length, std::uint8_t channel) override {
        return send(data, length, channel);
    }

    int frame = 0;
    std::vector<Sent> sent;
};

// One seat of a common battle of a single unit, that of player "1".
class Seat : public Battle::MultiBattleSceneBase {
public:
    Seat(bool isOwner, Recorder& recorder) : isOwner(isOwner), recorder(recorder) {}

    bool begin() {
        if (!Layer::init()) return false;
        battleInformation = BattleInformationModel::create();
        battleInformation->setRandomSeed(77);
        for (const char* id : {"1", "2"}) {
            auto* player = CoopPlayerModel::create();
            player->setPeerId(id);
            battleInformation->coopPlayers.pushBack(player);
        }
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
        battle->Update(seconds);
        board->update(seconds);
    }
    bool isCurrentUnitMine() const override { return isOwner; }
    bool isHost() const override { return isOwner; }
    RTC::Behavior* getConnection() const override { return &recorder; }

    // Some panels change, others break: each program's battle comes to it by itself.
    void useSkill() {
        battle->ChangeState(Battle::StateId::PlayerInput);
        auto* change = new Battle::Message(Battle::MessageType::ChangeBlock);
        change->SetValue("new_block_type", BlockType::Jammer);
        change->SetValue("count", 5);
        battle->PostMessage(change);
    }

    MultiPuzzleLayer* board = nullptr;
    std::vector<std::pair<int, std::uint64_t>> enemies;  // that were tapped, and where the board was

private:
    void onEnemy(Ref*, const Value& enemy) { enemies.emplace_back(enemy.asInt(), board->getCurrentOpId()); }

    const bool isOwner;
    Recorder& recorder;
    RefPtr<Battle::MultiTouchEventTransponder> taps;
    std::unique_ptr<Battle::BattleManager> battle;
};

std::string describe(const PuzzleLayer& board) {
    std::string text;
    for (const Battle::BlockData& panel : board.collectBlockData()) {
        char line[96];
        std::snprintf(line, sizeof line, "%d: %d/%d %.1f %.1f\n", panel.getSerialId(),
                      static_cast<int>(panel.getType()), static_cast<int>(panel.getAttribute()),
                      static_cast<double>(panel.x), static_cast<double>(panel.y));
        text += line;
    }
    return text;
}

class SharedBoardTest : public testing::TestWithParam<bool> {
protected:
    SharedBoardTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    // Panels fall in, one of them is held for a second and breaks its chain. Then a skill changes some, and
    // an enemy is tapped.
    static constexpr int kSkill = 700, kEnemy = 1000, kFrames = 60 * 20;

    std::string play(Recorder& recorder) {
        RefPtr<Seat> seat = RefPtr<Seat>::adopt(new Seat(true, recorder));
        EXPECT_TRUE(seat->begin());
        app.scene()->addChild(seat);
        seat->board->generateInitialBlocks();
        for (; recorder.frame < kFrames; ++recorder.frame) {
            const Block* panel = seat->board->getBlockManager()->findBlockById(20);
            if (recorder.frame == 300)
                engine::input::touchBegan(0, seat->board->convertToWorldSpace(panel->getPosition()));
            if (recorder.frame == 360) engine::input::touchEnded(0, {320, 100});
            if (recorder.frame == kSkill) seat->useSkill();
            if (recorder.frame == kEnemy)
                Battle::TouchEventDispatcher::getInstance()->triggerTouch(Battle::BattleTouchEventId::Enemy,
                                                                          nullptr, Value(101));
            app.step();
        }
        EXPECT_EQ(seat->enemies.size(), 1u);
        enemies = seat->enemies;
        std::string end = describe(*seat->board);
        seat->removeFromParent();
        return end;
    }
    std::string follow(const Recorder& others, bool losesFrames, int delay) {
        Recorder own;
        RefPtr<Seat> seat = RefPtr<Seat>::adopt(new Seat(false, own));
        EXPECT_TRUE(seat->begin());
        app.scene()->addChild(seat);
        seat->board->generateInitialBlocks();
        auto next = others.sent.begin();
        for (int frame = 0; frame < kFrames + 300; ++frame) {
            for (; next != others.sent.end() && next->frame + delay <= frame; ++next) {
                if (!losesFrames || next->isReliable)
                    static_cast<RTCMsgpackDelegate*>(seat.get())
                        ->onDataReceived("1", next->message.data(), next->message.size());
            }
            if (frame == kSkill + 2 * delay) seat->useSkill();
            app.step();
        }
        EXPECT_EQ(seat->enemies, enemies);
        std::string end = describe(*seat->board);
        seat->removeFromParent();
        return end;
    }

    std::vector<std::pair<int, std::uint64_t>> enemies;
    AppBox app;
};

}  // namespace

TEST_P(SharedBoardTest, BothBoardsEndAlike) {
    Recorder recorder;
    const std::string played = play(recorder);
    ASSERT_GT(BlockManager::serial, 46 + 4) << "the chain has burst";
    EXPECT_EQ(std::count(played.begin(), played.end(), ':'), 46);
    EXPECT_NE(played.find(": 4/0 "), std::string::npos) << "some are jammers now";
    EXPECT_EQ(follow(recorder, GetParam(), 6), played);
}
INSTANTIATE_TEST_SUITE_P(WithFramesOrWithout, SharedBoardTest, testing::Bool());

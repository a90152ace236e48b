#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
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

    MultiPuzzleLayer* board = nullptr;

private:
    const bool isOwner;
    Recorder& recorder;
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

    // Panels fall in, one of them is held for a second and breaks its chain, and all comes to rest.
    static constexpr int kFrames = 60 * 20;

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
            app.step();
        }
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
            app.step();
        }
        std::string end = describe(*seat->board);
        seat->removeFromParent();
        return end;
    }

    AppBox app;
};

}  // namespace

TEST_P(SharedBoardTest, BothBoardsEndAlike) {
    Recorder recorder;
    const std::string played = play(recorder);
    ASSERT_GT(BlockManager::serial, 46 + 4) << "the chain has burst";
    EXPECT_EQ(follow(recorder, GetParam(), 6), played);
}
INSTANTIATE_TEST_SUITE_P(WithFramesOrWithout, SharedBoardTest, testing::Bool());

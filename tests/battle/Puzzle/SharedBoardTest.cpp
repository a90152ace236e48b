/*
 * Plays a battle on one Seat, feeds its recorded messages to another and expects both boards to
 * end alike, even when unreliable messages are lost. The other tests need one Seat only and hand
 * it messages made by hand, to check the order of events, the request for a lost one, the change
 * of player and what happens when somebody leaves. Messages go in through onDataReceived, and the
 * event number of the board shows how far it has come. A Seat is removed from the scene at the end
 * of its test or run, as the next one uses the same singletons.
 */
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/battle/Puzzle/Seat.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

namespace {

// One line for each panel: serial number, type, attribute and place. Two boards are equal if their
// texts are. Places are rounded to one decimal, so tiny differences in the sums do not count, and
// each line has one colon, by which panels can be counted.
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
            // Looked up anew in each frame, since the panel may have burst in the meantime. It is
            // used only in frame 300, while it is still there.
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
        // Kept for follow(), which compares its own taps with these; play() therefore has to run
        // first.
        enemies = seat->enemies;
        std::string end = describe(*seat->board);
        seat->removeFromParent();
        return end;
    }
    // Runs the other side from the recorded messages. A message sent in frame 700 arrives in frame
    // 706 with a delay of 6; with losesFrames, the unreliable ones do not arrive at all.
    std::string follow(const Recorder& others, bool losesFrames, int delay) {
        Recorder own;
        RefPtr<Seat> seat = RefPtr<Seat>::adopt(new Seat(false, own));
        EXPECT_TRUE(seat->begin());
        app.scene()->addChild(seat);
        seat->board->generateInitialBlocks();
        auto next = others.sent.begin();
        // The 300 additional frames leave time for the last messages to arrive and for the board
        // to come to rest.
        for (int frame = 0; frame < kFrames + 300; ++frame) {
            for (; next != others.sent.end() && next->frame + delay <= frame; ++next) {
                if (!losesFrames || next->isReliable)
                    static_cast<RTCMsgpackDelegate*>(seat.get())
                        ->onDataReceived("1", next->message.data(), next->message.size());
            }
            // The skill starts in frame 712 with a delay of 6, after the player's messages of
            // frame 700 have come in at 706.
            if (frame == kSkill + 2 * delay) seat->useSkill();
            app.step();
        }
        EXPECT_EQ(seat->enemies, enemies);
        std::string end = describe(*seat->board);
        seat->removeFromParent();
        return end;
    }

    // As player "2", with a third one
    RefPtr<Seat> watch(Recorder& own) {
        RefPtr<Seat> seat = RefPtr<Seat>::adopt(new Seat(false, own));
        EXPECT_TRUE(seat->begin());
        app.scene()->addChild(seat);
        // Joins after begin(), behind "1" and "2", so the host and the own player stay the same.
        auto* third = CoopPlayerModel::create();
        third->setPeerId("3");
        seat->getBattleInformationModel()->coopPlayers.pushBack(third);
        return seat;
    }
    // Packs the value as a peer would and hands it in by the way a real message takes.
    template <class T>
    static void hear(Seat& seat, const char* from, RTCProtocol protocol, const T& value) {
        const std::string message = packRTCMessage(protocol, value);
        static_cast<RTCMsgpackDelegate&>(seat).onDataReceived(from, message.data(), message.size());
    }
    // An event without panels: it moves the event number of the board and nothing else that these
    // tests look at.
    static void hear(Seat& seat, const char* from, std::uint64_t event, std::uint32_t clock = 0) {
        PuzzleSnapshot said;
        said.opId = event;
        said.clock = clock;
        said.time = 0.5f;
        hear(seat, from, RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
    }

    std::vector<std::pair<int, std::uint64_t>> enemies;
    AppBox app;
};

}  // namespace

TEST_P(SharedBoardTest, BothBoardsEndAlike) {
    Recorder recorder;
    const std::string played = play(recorder);
    // The board holds 46 panels; a serial number above 50 means that more than four have been
    // dealt since.
    ASSERT_GT(BlockManager::serial, 46 + 4) << "the chain has burst";
    EXPECT_EQ(std::count(played.begin(), played.end(), ':'), 46);
    EXPECT_NE(played.find(": 4/0 "), std::string::npos) << "some are jammers now";
    // play() has to come before it, as it fills both the recorder and the list of taps.
    EXPECT_EQ(follow(recorder, GetParam(), 6), played);
}

// Who plays next has a clock of his own, which may show less.
TEST_F(SharedBoardTest, EventsOfSeveralPlayersAreTakenInTheirOrder) {
    Recorder own;
    const RefPtr<Seat> seat = watch(own);
    hear(*seat, "1", 1, 9'000'000);
    hear(*seat, "3", 2, 5);
    app.stepSeconds(3);
    EXPECT_EQ(seat->board->getCurrentOpId(), 2u);
    seat->removeFromParent();
}

// Else what has been played comes once more, behind what came after it.
TEST_F(SharedBoardTest, OneLostEventIsAskedForOnce) {
    Recorder own;
    const RefPtr<Seat> seat = watch(own);
    // Event 2 never comes, 4 and 5 arrive before 3. The board must ask a single time, though
    // several events show the gap, and then go on to 6 without it.
    for (const std::uint64_t event : {1, 4, 5, 3, 6}) hear(*seat, "1", event);
    app.stepSeconds(3);
    EXPECT_EQ(seat->board->getCurrentOpId(), 6u);
    EXPECT_EQ(own.sent.size(), 1u);
    seat->removeFromParent();
}

// The host has played on for somebody who has left, while the next player had begun: both have counted on.
TEST_F(SharedBoardTest, InHisTurnAPlayersOwnNumbersCount) {
    // The board has reached 7 by then. 3 lies behind that and 12 leaves a gap, yet either is taken
    // as it is, and nothing is asked for.
    for (const std::uint64_t first : {3, 12}) {
        SCOPED_TRACE(first);
        Recorder own;
        const RefPtr<Seat> seat = watch(own);
        for (std::uint64_t event = 1; event < 8; ++event) hear(*seat, "1", event);
        app.stepSeconds(3);
        seat->board->follow("3");
        hear(*seat, "3", first);
        app.stepSeconds(1);
        EXPECT_EQ(seat->board->getCurrentOpId(), first);
        EXPECT_TRUE(own.sent.empty());
        seat->removeFromParent();
    }
}

// The active player says when; a board that is behind may know it before. If he leaves, whoever plays on for
// him says it.
TEST_F(SharedBoardTest, AnArmedPanelThatALaserHitsGoesOff) {
    enum Word { AfterStrike, BeforeStrike, Never };
    for (const Word word : {AfterStrike, BeforeStrike, Never}) {
        SCOPED_TRACE(word);
        Recorder own;
        const RefPtr<Seat> seat = watch(own);
        Battle::BattleManager* battle = Battle::BattleManager::getInstance();
        auto* laser = new Battle::LaserStatusNode;
        // The model comes with bind(), so its values can be set only afterwards.
        laser->bind(battle,
                    Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("StatusModelBase"));
        laser->GetModel()->SetValue("option", std::string("horizontal"));
        laser->GetModel()->SetValue("val", 80.0f);
        battle->AddChildNow(Battle::PartyNode::ofBattle(), laser);

        PuzzleSnapshot said;
        Battle::BlockData& panel = said.blocks.emplace_back();
        panel.setSerialId(5);
        panel.setType(BlockType::Bomb);
        panel.setBlockValue(12);
        panel.x = panel.y = 100;
        said.opId = 1;
        // Copied once the panel and the number are filled in, so the licence names the same panel
        // and differs only in kind and number.
        PuzzleSnapshot license = said;
        license.kind = PuzzleSnapshot::BurstLicense;
        license.opId = 2;
        hear(*seat, "1", RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
        if (word == BeforeStrike) hear(*seat, "1", RTCProtocol::EventSnapshots, PuzzleSnapshots{license});
        battle->ChangeState(Battle::StateId::Laser);
        app.stepSeconds(1);
        hear(*seat, "1", RTCProtocol::LaserPoint, std::make_tuple(panel.x, panel.y, said.opId));
        // Searches again with each call, since a pointer kept over the steps could outlive its
        // panel.
        const auto findPanel = [&] { return seat->board->getBlockManager()->findBlockById(5); };
        // With the licence already there, the panel may be gone by now, so only the other two
        // cases can look at it. Five seconds show that it waits and does not go off by itself.
        if (word != BeforeStrike) {
            app.stepSeconds(5);
            ASSERT_TRUE(findPanel());
            EXPECT_EQ(findPanel()->getBlockType(), BlockType::RemainBurst) << "the laser has armed it";
        }
        if (word == AfterStrike) hear(*seat, "1", RTCProtocol::EventSnapshots, PuzzleSnapshots{license});
        if (word == Never) {
            // Nobody sends a licence here. The seat takes the unit over first, so that it is
            // already in charge when the message about the fallback is handled.
            seat->isOwner = true;
            battle->PostMessage(new Battle::Message(Battle::MessageType::PuzzleFallbackToSingle));
        }
        app.stepSeconds(8);
        EXPECT_FALSE(findPanel());
        seat->removeFromParent();
    }
}

// Else all would wait for him.
TEST_F(SharedBoardTest, TheHostEndsTheTurnOfWhoHasLeft) {
    Recorder own;
    RefPtr<Seat> seat = RefPtr<Seat>::adopt(new Seat(true, own));
    ASSERT_TRUE(seat->begin());
    app.scene()->addChild(seat);
    app.stepSeconds(1);
    // The turn belongs to "2" while the host hands over, then to the host himself. The host must
    // wait for "2" as long as he is in the list.
    Battle::PartyNode::currentUnit()->setOwnerPeerId("2");
    seat->isOwner = false;
    seat->board->sendHandOverSnapshot();
    Battle::PartyNode::currentUnit()->setOwnerPeerId("1");  // the next one is the host's
    seat->isOwner = true;
    Battle::BattleManager::getInstance()->ChangeState(Battle::StateId::InvokeMagnet);
    const std::uint64_t last = seat->board->getCurrentOpId();
    app.stepSeconds(1);
    EXPECT_EQ(seat->board->getCurrentOpId(), last) << "he is still there";
    // Takes out "2", the last in the list. A single frame must then be enough for the host to
    // count on.
    seat->getBattleInformationModel()->coopPlayers.popBack();
    app.step();
    EXPECT_GT(seat->board->getCurrentOpId(), last);
    seat->removeFromParent();
}
// True drops the unreliable messages, false delivers them all. Only the TEST_P runs twice; the
// TEST_F ones have no parameter and must not ask for one.
INSTANTIATE_TEST_SUITE_P(WithFramesOrWithout, SharedBoardTest, testing::Bool());

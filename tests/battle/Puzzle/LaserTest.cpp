#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::LaserStatusNode;
using Battle::MessageType::BlockBurstEnd;
namespace StateId = Battle::StateId;

namespace {
constexpr auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue;
}  // namespace

TEST(LaserTest, HitsALine) {
    BoardBox box;
    struct Case {
        const char* type;
        float angle;
        Vec2 point;
        bool expected;
    };
    for (const Case& shot : {Case{"horizontal", 0, {500, 239}, true},
                             {"horizontal", 0, {500, 241}, false},
                             {"horizontal", 360, {500, 240}, true},
                             {"vertical", 0, {139, 400}, true},
                             {"vertical", 0, {141, 400}, false},
                             {"cross", 0, {320, 10}, true},
                             {"cross", 0, {600, 241.5f}, true},
                             {"cross", 0, {500, 100}, false},
                             {"", 0, {100, 200}, false}}) {
        auto* laser = box.addStatus<LaserStatusNode>(box.party(), "option", shot.type, "val", 80.0f, "rate",
                                                     shot.angle, "x", 100.0f, "y", 200.0f);
        EXPECT_EQ(laser->hasHitLaser({100, 200}, shot.point), shot.expected)
            << shot.type << " " << shot.point.x << " " << shot.point.y;
    }
}

TEST(LaserTest, FiresOnceForEachStatus) {
    BoardBox box;
    const auto aim = [&](float x, float y) {
        box.addStatus<LaserStatusNode>(box.party(), "option", "horizontal", "val", 80.0f, "x", x, "y", y);
    };
    aim(320, 100);  // fires by itself
    aim(320, 0);    // the player fires it
    Block* hit = box.put(kRed, 200, 100);
    Block* ignored = box.put(kBlue, 300, 100);
    Block* magnet = box.put(BlockType::Magnet, kRed, 400, 100);
    Block* above = box.put(kRed, 200, 300);
    Block* low = box.put(kRed, 500, 30);  // beside the place that the status names
    auto* message = new Battle::Message(Battle::MessageType::InvokeLaser);
    message->SetValue("ignore_block_list",
                      std::vector<std::pair<BlockType, BlockAttribute>>{{BlockType::Normal, kBlue}});
    box.battle->PostMessage(message);
    box.battle->ChangeState(StateId::PrepareLaser);
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) == 1; }, 5));
    EXPECT_FALSE(hit->isOnBoard());
    for (Block* block : {ignored, magnet, above, low}) EXPECT_TRUE(block->isOnBoard());

    box.stepSeconds(3);
    ASSERT_TRUE(box.battle->getCurrentState().isRunning(StateId::Laser)) << "waits for the player";
    static_cast<Battle::UnitNode*>(box.unit())->setTapCount(0);  // it costs none
    box.touch(Vec2(320, 400));                                   // nothing is there to be hit
    box.release();
    box.stepSeconds(3);
    ASSERT_TRUE(box.battle->getCurrentState().isRunning(StateId::Laser)) << "he may aim again";
    box.touch(Vec2(320, 310));
    EXPECT_TRUE(
        box.stepUntil([&] { return box.battle->getCurrentState().isState(StateId::EnemyCounter); }, 5));
    EXPECT_EQ(box.count(BlockBurstEnd), 2);
    EXPECT_FALSE(above->isOnBoard()) << "where he aimed";
    EXPECT_TRUE(low->isOnBoard());
}

TEST(LaserTest, EndsWithoutAStatus) {
    BoardBox box;
    box.battle->ChangeState(StateId::PrepareLaser);
    EXPECT_TRUE(
        box.stepUntil([&] { return box.battle->getCurrentState().isState(StateId::EnemyCounter); }, 5));
}

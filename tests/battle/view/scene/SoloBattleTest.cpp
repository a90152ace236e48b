// What a battle of one player adds: it is saved and resumed, and a defeat needn't be the end.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/Database.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

class SoloBattleTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app->scene();
        My::player()->setTutorialProgress(0);
    }
    void TearDown() override {
        if (auto* battle = manager()) battle->stateBegins = nullptr;
        leave();
        BattleMediator::battleLeft = nullptr;
    }

    static BattleManager* manager() { return BattleManager::getInstance(); }
    static bool waitFor(int state) {
        return app->stepUntil([state] { return manager() && manager()->getCurrentState().isRunning(state); },
                              6000);
    }
    static void leave() {
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(60);
        finishSaving();
    }
    static void finishSaving() {
        for (int i = 0; i < 2; ++i) {  // another one may wait for the first
            app->waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); });
            app->step(40);
        }
    }

    void enter(const char* file) {
        std::string problem;
        auto battle = readBattleFile(AppBox::assetsFolder() + "/battles/" + file, problem);
        ASSERT_TRUE(battle) << problem;
        engine::Director::getInstance()->replaceScene(enterBattle(std::move(battle), [](auto&) {}));
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    }
    void record() {
        manager()->stateBegins = [this] {
            std::string line = manager()->getCurrentStateName() + ' ' +
                               std::to_string(PartyNode::ofBattle()->getCurrentHp());
            for (EnemyNode* enemy :
                 BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies()) {
                line += ' ' + std::to_string(enemy->getHp());
            }
            story.push_back(line);
        };
    }
    // The panel nearest to the middle of the board, once all of them rest.
    static bool tap() {
        auto isWaiting = [] {
            PuzzleLayer* board = PuzzleLayer::getCurrent();
            return manager()->getCurrentState().isRunning(StateId::PlayerInput) &&
                   !manager()->isNextStateRequested() && !board->isBurstRunning() &&
                   board->getBlockManager()->getReserveCount() == 0 &&
                   board->getBlockManager()->isAllBlocksStop();
        };
        if (!app->stepUntil(isWaiting, 6000)) return false;
        PuzzleLayer* board = PuzzleLayer::getCurrent();
        Block* nearest = nullptr;
        auto distance = [](Block* block) { return (block->getPosition() - Vec2(320, 200)).lengthSquared(); };
        for (auto& [id, block] : board->getBlockManager()->allBlocks()) {
            if (!nearest || distance(block) < distance(nearest)) nearest = block;
        }
        app->tap(board->convertToWorldSpace(nearest->getPosition()));
        return app->stepUntil([] { return !manager()->getCurrentState().isState(StateId::PlayerInput); }, 60);
    }

    std::vector<std::string> story;  // state, hit points of the party and of each enemy
};

TEST_F(SoloBattleTest, AResumedBattleGoesOnAsIfItHadNeverStopped) {
    constexpr int kTapsBefore = 4, kTapsAfter = 2;
    enter("three_floors.json");
    for (int i = 0; i < kTapsBefore; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    record();
    for (int i = 0; i < kTapsAfter; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    auto unbroken = std::exchange(story, {});
    leave();

    enter("three_floors.json");
    for (int i = 0; i < kTapsBefore; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    leave();
    ASSERT_EQ(manager(), nullptr);
    ASSERT_TRUE(BattleMediator::isValidStashedData());
    ASSERT_NE(BattleMediator::resumeBattle(BattleMediator::loadStashedBattleModel()), nullptr);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    record();
    for (int i = 0; i < kTapsAfter; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    auto [resumed, whole] = std::mismatch(story.begin(), story.end(), unbroken.begin(), unbroken.end());
    EXPECT_EQ(resumed == story.end() ? "" : *resumed, whole == unbroken.end() ? "" : *whole)
        << "in state " << resumed - story.begin() << " of " << unbroken.size();
}

}  // namespace

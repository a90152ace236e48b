// Whole battles on the real board.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/SampleBattle.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

class TestScene : public BattleSceneBase {
public:
    std::function<void()> neverEnds;
    bool hasFailed = false;

    void loadSkillEffectTexture() override {
        BattleSceneBase::loadSkillEffectTexture();
        if (isOneStuck) neverEnds = countLoad();
    }
    void onLoadingFailed() override {
        BattleSceneBase::onLoadingFailed();
        hasFailed = true;
    }
    void saveBackup() override {}
    bool isOneStuck = false;
};

class BattleSceneTest : public testing::Test {
protected:
    BattleSceneTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.scene();
        scene = RefPtr<TestScene>::adopt(new TestScene);
    }
    ~BattleSceneTest() override { scene->removeFromParent(); }

    void load(int turnLimit = 0) {
        SampleBattle models;
        models.area->SetValue("turn_limit", turnLimit);
        ASSERT_TRUE(scene->initBattleScene(models.root, false));
        scene->loadResources([this] { app.scene()->addChild(scene); });
    }
    bool waitFor(int state) {
        return app.stepUntil([&] { return scene->getBattleManager()->getCurrentState().isRunning(state); },
                             3000);
    }
    bool waitForPlayer() { return waitFor(StateId::PlayerInput); }
    void tapPanel() {
        PuzzleLayer* board = scene->getPuzzleLayer();
        app.stepUntil([&] { return !board->isWorldStepping(); }, 900);
        app.tap(board->getBlockManager()->allBlocks().begin()->second);
    }

    AppBox app;
    RefPtr<TestScene> scene;
};

TEST_F(BattleSceneTest, EveryTapLeadsToTheNext) {
    load();
    ASSERT_TRUE(waitForPlayer());
    for (int turn = 0; turn < 10; ++turn) {
        tapPanel();
        ASSERT_TRUE(app.stepUntil(
            [&] { return !scene->getBattleManager()->getCurrentState().isState(StateId::PlayerInput); }, 300))
            << turn;
        ASSERT_TRUE(waitForPlayer()) << turn << scene->getBattleManager()->getCurrentStateName();
    }
    EXPECT_EQ(scene->getBattleManager()->getRootModel()->GetValue<int>("total_turn"), 11);
}

TEST_F(BattleSceneTest, TheEnemyEscapesWhenTheTurnsAreUsedUp) {
    load(2);
    ASSERT_TRUE(waitForPlayer());
    tapPanel();
    app.step(5);
    ASSERT_TRUE(waitForPlayer());
    tapPanel();
    EXPECT_TRUE(waitFor(StateId::Exit));
}

TEST_F(BattleSceneTest, BattlesLeaveNothingBehind) {
    int nodes = 0;
    for (int i = 0; i < 4; ++i) {
        load();
        ASSERT_TRUE(waitForPlayer());
        tapPanel();
        app.step(30);
        scene->removeFromParent();
        scene = RefPtr<TestScene>::adopt(new TestScene);
        app.step(2);
        if (i == 0) nodes = Node::getLiveCount();
    }
    EXPECT_EQ(Node::getLiveCount(), nodes);
}

TEST_F(BattleSceneTest, ALoadThatNeverEndsIsGivenUp) {
    scene->isOneStuck = true;
    load();
    app.stepSeconds(62);
    EXPECT_TRUE(scene->hasFailed);
    EXPECT_NE(app.scene()->getChildByTag(DialogLayer::zOrder), nullptr) << "the player is told";
    EXPECT_EQ(scene->getParent(), nullptr);
    app.scene()->removeAllChildren();
    EXPECT_FALSE(LoadingLayer::isWaiting()) << "nobody answers any more";
    std::function<void()> late = scene->neverEnds;
    scene = RefPtr<TestScene>::adopt(new TestScene);
    late();
}

}  // namespace

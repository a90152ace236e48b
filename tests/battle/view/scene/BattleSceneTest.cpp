// Whole battles on the real board.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Launch/CCBIAutoLoader.h"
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
    void onLoadingFailed() override { hasFailed = true; }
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

    void load() {
        ASSERT_TRUE(scene->initBattleScene(SampleBattle().root, false));
        scene->loadResources([this] { app.scene()->addChild(scene); });
    }
    bool waitForPlayer() {
        return app.stepUntil(
            [&] { return scene->getBattleManager()->getCurrentState().isRunning(StateId::PlayerInput); },
            3000);
    }

    AppBox app;
    RefPtr<TestScene> scene;
};

TEST_F(BattleSceneTest, EveryTapLeadsToTheNext) {
    load();
    ASSERT_TRUE(waitForPlayer());
    PuzzleLayer* board = scene->getPuzzleLayer();
    for (int turn = 0; turn < 10; ++turn) {
        app.stepUntil([&] { return !board->isWorldStepping(); }, 900);
        app.tap(board->getBlockManager()->allBlocks().begin()->second);
        ASSERT_TRUE(app.stepUntil(
            [&] { return !scene->getBattleManager()->getCurrentState().isState(StateId::PlayerInput); }, 60))
            << turn;
        ASSERT_TRUE(waitForPlayer()) << turn << scene->getBattleManager()->getCurrentStateName();
    }
    EXPECT_EQ(scene->getBattleManager()->getRootModel()->GetValue<int>("total_turn"), 11);
}

TEST_F(BattleSceneTest, ALoadThatNeverEndsIsGivenUp) {
    scene->isOneStuck = true;
    load();
    app.stepSeconds(62);
    EXPECT_TRUE(scene->hasFailed);
    EXPECT_EQ(scene->getParent(), nullptr);
    std::function<void()> late = scene->neverEnds;
    scene = RefPtr<TestScene>::adopt(new TestScene);
    late();
}

}  // namespace

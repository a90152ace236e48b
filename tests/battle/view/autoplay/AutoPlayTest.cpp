/*
 * Plays real battles with the automatic player on, and asks its thinkers directly for their choice
 * of block or skill. The battle tests call start(), tie the shared AutoPlayLayer to the running
 * battle with begin(), step the app until a state or turn is reached, and release the layer with
 * battleEnd(). The thinker tests pass callbacks that only note the choice, so nothing is played by
 * asking.
 */
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/AutoPlay/Thinkers.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <algorithm>
#include <ctime>
#include <utility>

using namespace Battle;

namespace {

class AutoPlayTest : public RunningBattle<BattleSceneBase> {
protected:
    // Needs start() first, because it hands over the running battle and its scene. The status
    // decides what the player gets: 1 begins switched off, 2 is already on in the loop test, 0
    // leaves the layer without a parent, and with -1 the button does nothing.
    AutoPlayLayer* begin(int status) {
        auto* autoPlay = AutoPlayLayer::getInstance();
        autoPlay->battleStart(status, 1, 1, &battle(), scene->getPuzzleLayer(), scene, 850);
        return autoPlay;
    }
    int turn() { return BattleNode::getInstance()->getTotalTurn(); }
};

TEST_F(AutoPlayTest, TheBattlePlaysItselfWhileItIsOn) {
    start();
    AutoPlayLayer* autoPlay = begin(1);
    EXPECT_FALSE(autoPlay->isAuto());
    // Without automatic play, time alone must not end the turn.
    app.stepSeconds(5);
    EXPECT_EQ(turn(), 1);
    app.tap(AppBox::find(autoPlay, "btn_Autoplay"));
    ASSERT_TRUE(autoPlay->isAuto());
    Model* statistic = StatisticNode::getInstance()->GetModel();
    // Moves the start back by 100 seconds, so that the recorded time can be checked without
    // waiting for it.
    statistic->SetValue("play_time_in_time", std::time(nullptr) - 100);
    // The battle may be over before turn 3, which also shows that it was played.
    EXPECT_TRUE(app.stepUntil([&] { return turn() >= 3 || state() == StateId::Exit; }, 6000))
        << battle().getCurrentStateName();
    EXPECT_GE(statistic->GetValue<int>("autoplay_time_in_sec"), 100);

    app.tap(AppBox::find(autoPlay, "btn_Autoplay"));
    EXPECT_FALSE(autoPlay->isAuto());
    autoPlay->battleEnd();
}

TEST_F(AutoPlayTest, ALoopStandsStillWhileThePlayerIsAskedWhetherToEndIt) {
    AutoPlayModel::setAutomaticallyLoop(true);
    AutoPlayModel::setLoopTotalCount(5);
    AutoPlayModel::setLoopCount(2);
    start();
    AutoPlayLayer* autoPlay = begin(2);
    ASSERT_TRUE(autoPlay->isAuto());
    // No has to come first: it keeps the loop going, so that the question can be asked again,
    // while Yes ends it.
    for (const auto& [button, goesOn] : {std::pair(DialogLayer::No, true), {DialogLayer::Yes, false}}) {
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
        app.tap("AutoGrindButton");
        scene->getFooterLayer()->showAutoStopDialog();  // as the back key does: one question is enough
        EXPECT_FALSE(autoPlay->isAuto());
        answer(button);
        // One answer must clear the screen; a second dialog from the call above would still be
        // open here.
        EXPECT_EQ(dialog(), nullptr);
        EXPECT_EQ(autoPlay->isAuto(), goesOn);
        EXPECT_EQ(AutoPlayModel::getAutomaticallyLoop(), goesOn);
        EXPECT_EQ(AutoPlayModel::getLoopCount(), goesOn ? 2 : -1);
    }
    EXPECT_FALSE(AppBox::find(scene, "AutoGrindButton")->isVisible());
    autoPlay->battleEnd();
}

TEST_F(AutoPlayTest, LongBattlesDoNotGrow) {
    // Both sides get so much HP that neither falls before the last turn counted.
    models.area->children()[0]->children()[0]->children()[0]->SetValue("hp", 1'000'000'000LL);
    models.area->children()[0]->children()[0]->children()[0]->SetValue("max_hp", 1'000'000'000LL);
    models.unit->GetParent()->SetValue("hp", 1'000'000'000LL);
    models.unit->SetValue("max_hp", 1'000'000'000LL);
    start();
    begin(1)->setAuto(true);
    // The fewest nodes at the player's turns: crash panels have some more each time.
    auto fewestNodes = [this](int untilTurn) {
        int fewest = 1'000'000;
        while (turn() < untilTurn && waitFor(StateId::PlayerInput)) {
            fewest = std::min(fewest, engine::Node::getLiveCount());
            // Leaves the player's turn before waiting for the next, or the same turn would be
            // counted again.
            app.stepUntil([&] { return state() != StateId::PlayerInput; }, 600);
        }
        return fewest;
    };
    fewestNodes(6);  // the first attacks make the effects that all others use again
    // An attack seen late for the first time adds some once; what is never given back adds in each stretch.
    int nodes = fewestNodes(13), leastGrowth = 1'000'000;
    // Five stretches of seven turns each, ending at turns 20, 27, 34, 41 and 48.
    for (int untilTurn = 20; untilTurn <= 48; untilTurn += 7) {
        const int now = fewestNodes(untilTurn);
        // exchange() stores the new count and returns the one before. With 500, 530 and 531 nodes
        // the growths are 30 and 1, and the least, 1, is kept: a single jump is forgiven, a steady
        // rise isn't.
        leastGrowth = std::min(leastGrowth, now - std::exchange(nodes, now));
    }
    // If a battle stops early, the counts above mean nothing, so the last turn has to be reached.
    EXPECT_EQ(turn(), 48);
    // One node lost per turn would add 7 in every stretch.
    EXPECT_LT(leastGrowth, 7);
    AutoPlayLayer::getInstance()->battleEnd();
}

TEST_F(AutoPlayTest, FiresLasersThatWaitForThePlayer) {
    start();
    begin(1)->setAuto(true);
    auto* laser = new LaserStatusNode;
    Model* model = SampleBattle::add("StatusModelBase", nullptr);
    model->SetValue("option", std::string("horizontal"));  // and no place
    laser->bind(&battle(), model);
    battle().AddChildNow(PartyNode::ofBattle(), laser);
    battle().ChangeState(StateId::PrepareLaser);
    ASSERT_TRUE(waitFor(StateId::Laser));
    // The test itself taps nothing, so the automatic player has to get the battle past the laser.
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::EnemyCounter; }, 600));
    AutoPlayLayer::getInstance()->battleEnd();
}

TEST_F(AutoPlayTest, WhatNoTapReachesIsLeftAlone) {
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    // Blocks that still move could leave the place where the panel is about to be put.
    app.stepUntil([&] { return !board->isWorldStepping(); }, 900);
    Block* best = nullptr;
    thinker::LongChain longest(board->getBlockManager(), [&](Block* block) { best = block; });
    ASSERT_TRUE(longest.think());
    auto* status = new ChargePanelStatusNode;
    Model* model = SampleBattle::add("StatusModelBase", nullptr);
    model->SetValue("x", best->getPositionX());
    model->SetValue("y", best->getPositionY());
    model->SetValue("color", std::string("red"));
    model->SetValue("turn", 99);
    model->SetValue("val", 99.0f);
    status->bind(&battle(), model);
    battle().AddChildNow(BattleNode::getInstance()->getPuzzleNode(), status);
    board->updateChargePanels();
    ASSERT_TRUE(board->isUnderChargePanel(best->getPosition()));

    // The callback overwrites best at each think(), so the first choice is kept apart.
    const Block* covered = best;
    ASSERT_TRUE(longest.think());
    EXPECT_NE(best, covered);
    // Holds the block chosen just now; best changes again with the next think(), the set doesn't.
    // It has to outlive the thinker, which gets a pointer to it.
    const thinker::Refused refused = {best};
    thinker::LongChain second(
        board->getBlockManager(), [&](Block* block) { best = block; }, &refused);
    ASSERT_TRUE(second.think());
    EXPECT_EQ(refused.count(best), 0u);

    begin(1)->setAuto(true);
    EXPECT_TRUE(app.stepUntil([&] { return turn() >= 3 || state() == StateId::Exit; }, 20 * 60));
    AutoPlayLayer::getInstance()->battleEnd();
}

TEST_F(AutoPlayTest, NotEveryStageOffersIt) {
    start();
    AutoPlayLayer* autoPlay = begin(0);
    // With 0 the layer isn't put into the scene at all.
    EXPECT_EQ(autoPlay->getParent(), nullptr);
    begin(-1);
    app.tap(AppBox::find(autoPlay, "btn_Autoplay"));
    EXPECT_FALSE(autoPlay->isAuto());
    autoPlay->battleEnd();
}

TEST_F(AutoPlayTest, FullGaugesOfTheUnitInFrontComeFirst) {
    start();
    UnitNode* unit = PartyNode::currentUnit();
    unit->viewIndex = 1;
    int used = 0;
    thinker::Skill skill(BattleNode::getInstance(), [&](UnitNode*) { ++used; });
    models.unit->SetValue("max_skill_point", 5);
    // One point short of full, so no skill may be used.
    models.unit->SetValue("skill_point", 4);
    EXPECT_FALSE(skill.think());
    models.unit->SetValue("skill_point", 5);
    EXPECT_TRUE(skill.think());
    EXPECT_EQ(used, 1);
}

TEST_F(AutoPlayTest, ChainsThatHarmAreLeftToTheLast) {
    start();
    BlockManager* blocks = scene->getPuzzleLayer()->getBlockManager();
    app.stepUntil([&] { return !scene->getPuzzleLayer()->isWorldStepping(); }, 900);
    Block* tapped = nullptr;
    auto tap = [&](Block* block) { tapped = block; };
    thinker::LongChain careful(blocks, tap);
    thinker::Default last(blocks, tap);
    ASSERT_TRUE(careful.think());
    Block* longest = tapped;
    // With poison everywhere no chain is harmless: the careful thinker gives up, and the last one
    // still has to tap, or the turn would never end.
    for (auto& [id, block] : blocks->allBlocks()) block->data.setType(BlockType::Poison);
    tapped = nullptr;
    EXPECT_FALSE(careful.think());
    EXPECT_TRUE(last.think());
    // Nothing was stepped in between, so the same blocks must lead to the same choice as before.
    for (auto& [id, block] : blocks->allBlocks()) block->data.setType(BlockType::Normal);
    EXPECT_TRUE(careful.think());
    EXPECT_EQ(tapped, longest) << "looking doesn't change the board";
}

}  // namespace

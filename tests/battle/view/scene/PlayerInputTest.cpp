// The player's turn, the buttons around the board and what skills ask of the scene.
#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "server/GameServer.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

using PlayerInputTest = RunningBattle<BattleSceneBase>;

// Two of the five taps count as hacked, and beginPlayerInputState takes them off: 5 - 2 = 3. The
// battle then passes through InvokeSkill before the player is on, and the board must accept
// touches again.
TEST_F(PlayerInputTest, HackedTapsAreLostBeforeTheTurn) {
    models.unit->SetValue("max_tap_count", 5);
    models.unit->SetValue("current_tap_count", 5);
    start();
    PartyNode::currentUnit()->tapHackCount = 2;
    scene->beginPlayerInputState();
    EXPECT_EQ(PartyNode::currentUnit()->getCurrentTapCount(), 3);
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::InvokeSkill; }, 120));
    EXPECT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_TRUE(scene->getPuzzleLayer()->isTouchEnabled());
}

// Panels broken without a burst reach the enemy twice: with the end of the burst and again when
// the turn's panels are looked through. The same panel must not count a second time.
TEST_F(PlayerInputTest, EnemiesCountCrackedIceOnce) {
    start();
    EnemyNode* enemy = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
    EnemySkillNodeBase skill;
    // Made without a parent, so no tree of models owns it and the test has to.
    std::unique_ptr<Model> model(SampleBattle::add("EnemySkillModelBase", nullptr));
    model->SetValue("invoke_panel_status", std::string("freeze"));
    skill.bind(&battle(), model.get());
    // The enemy answers only yes or no, so the count is found by moving the threshold: yes at 1
    // and no at 2 means exactly one panel.
    auto hasSeen = [&](int panels) {
        model->SetValue("invoke_panel_count", panels);
        return enemy->checkInvokePanelBreakCount(&skill);
    };
    scene->getPuzzleLayer()->setBrokenBlockKinds({{BlockAttribute::Red, BlockType::Normal}});
    auto* burst = new Message(MessageType::BlockBurstEnd);
    // The list is empty, so the one panel counted can come only from the broken kinds set above.
    burst->SetValue("burst_infos", std::vector<BurstBlockInfo>());
    battle().PostMessage(burst);
    app.step(2);
    EXPECT_TRUE(hasSeen(1));
    scene->requestSkip();  // the turn's panels are looked through again
    ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 600));
    EXPECT_TRUE(hasSeen(1));
    EXPECT_FALSE(hasSeen(2));
}

// The panel is charged from the beginning, but the board lacks one piece. It has to hold back
// while the board might still fill, and fire once the time for that is over.
TEST_F(PlayerInputTest, AFullChargePanelFiresBeforeTheTurnButWaitsForTheBoard) {
    start();
    auto* panel = new ChargePanelStatusNode;
    Model* model = SampleBattle::add("StatusModelBase", nullptr);
    model->SetValue("val", 3.0f);
    model->SetValue("count", 4);
    panel->bind(&battle(), model);
    battle().AddChildNow(BattleNode::getInstance()->getPuzzleNode(), panel);
    PuzzleLayer* board = scene->getPuzzleLayer();
    // Starts from a full board, so that the panel removed next is the only one lacking.
    app.stepUntil([&] { return board->getBlockManager()->allBlocks().size() == 46; }, 600);

    // One panel is missing, and nobody brings it back: three seconds at most.
    board->getBlockManager()->removeBlock(board->getBlockManager()->allBlocks().begin()->second);
    bool wasInvoked = false;
    // Noted by callback, because the state may have come and gone within the frames stepped below.
    battle().stateBegins = [&] { wasInvoked = wasInvoked || state() == StateId::InvokeSkill; };
    scene->beginPlayerInputState();
    app.stepSeconds(2.5f);
    // A count of 4 against a val of 3 gives 1.33, which is more than full, and after 2.5 seconds
    // the panel has still not fired.
    EXPECT_EQ(panel->getChargedRate(), 4.0f / 3);
    app.stepSeconds(1);
    // 3.5 seconds have passed now, so the wait of three is over and the charge has been spent.
    EXPECT_EQ(panel->getChargedRate(), 0);
    EXPECT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_TRUE(wasInvoked);
    // The callback refers to a local variable and must not outlive it.
    battle().stateBegins = nullptr;
}

// The second call comes before a frame has run and must not use up another turn: the total goes up
// by one, not by two.
TEST_F(PlayerInputTest, ATurnCanBeSkipped) {
    start();
    int turn = BattleNode::getInstance()->getTotalTurn();
    scene->skipPlayerInput();
    scene->skipPlayerInput();
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::PuzzleEnd; }, 10));
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_EQ(BattleNode::getInstance()->getTotalTurn(), turn + 1);
}

TEST_F(PlayerInputTest, TheTurnsOfARaidFollowEachOther) {
    GameServer server(Quorvane::NetworkManagerKeyHelper::keys());
    Quorvane::NetworkManager::setServerAddress(server.address());
    // Both answers are in place before the battle starts, so that no request of the turn finds the
    // server without one. The battle stays in SendRaidDamage until the damage is answered.
    server.answer("raid/damage", "{}");
    server.answer("raid/events", R"({"events": []})");
    models.root->SetValue("system_message_check", 1);
    start();
    scene->skipPlayerInput();
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::SendRaidDamage; }, 3000));
    EXPECT_TRUE(waitFor(StateId::PlayerInput)) << "once its damage is answered";
}

// The first press opens the menu, the second closes the log that lies over it, and the third
// closes the menu itself.
TEST_F(PlayerInputTest, TheBackKeyClosesTheUppermostThingFirst) {
    start();
    // Lets two frames pass before it looks, so a window that was just opened or closed is really
    // there or gone.
    auto menu = [&] {
        app.step(2);
        return dynamic_cast<SettingLayer*>(scene->getChildByTag(BattleSceneBase::kWindowTag));
    };
    app.pressBack();
    ASSERT_NE(menu(), nullptr);
    scene->openMessageLogWindow();
    app.pressBack();
    EXPECT_NE(menu(), nullptr) << "only the log closes";
    app.pressBack();
    EXPECT_EQ(menu(), nullptr);
}

TEST_F(PlayerInputTest, TheSpeedButtonDoublesTheSpeedAndStoresIt) {
    auto speed = [] { return engine::Director::getInstance()->getScheduler()->getTimeScale(); };
    start();
    scene->onTapBattleSpeedButton(nullptr);
    EXPECT_EQ(speed(), 2);
    // With true the change is temporary and the stored 2 stays. The call after it sets 2 with
    // false, so that the next tap goes from 2 back to 1, in the scheduler and in the store.
    scene->setBattleSpeed(true, 1);
    EXPECT_EQ(engine::SettingsStore::getFloat("BATTLE_SPEED"), 2) << "temporary";
    scene->setBattleSpeed(false, 2);
    scene->onTapBattleSpeedButton(nullptr);
    EXPECT_EQ(speed(), 1);
    EXPECT_EQ(engine::SettingsStore::getFloat("BATTLE_SPEED"), 1);
}

// The fullest gauge stands at 30 and that of skill 1 at 10. Using skill 1 takes 10 from the 30,
// and the 20 that are left must be found in all four gauges and in skill_point.
TEST_F(PlayerInputTest, OneOfSeveralSkillsCostsOnlyItsOwnPoints) {
    models.unit->SetValue("is_skill_multiple", 1);
    models.unit->SetValue("skill_point_multiple_1", 10);
    models.unit->SetValue("skill_point_multiple_3", 30);
    models.unit->SetValue("invoke_skill_index", 1);
    models.unit->SetValue("max_skill_point", 30);
    for (int skill = 1; skill <= 4; ++skill) {
        models.unit->SetValue(("max_skill_point_multiple_" + std::to_string(skill)).c_str(), 30);
    }
    start();
    scene->ExecuteSkill(PartyNode::currentUnit());
    for (const char* gauge : {"skill_point_multiple_1", "skill_point_multiple_2", "skill_point_multiple_3",
                              "skill_point_multiple_4", "skill_point"}) {
        EXPECT_EQ(models.unit->GetValue<int>(gauge), 20) << gauge;
    }
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::InvokeSkill; }, 120));
}

TEST_F(PlayerInputTest, ATapOnAUnitAsksForItsSkill) {
    models.unit->SetValue("skill_point", 5);
    models.unit->SetValue("max_skill_point", 5);
    start();
    // Opens the dialog and presses one of its buttons. The dialog goes by the tag of the node it
    // is handed, so a bare node with that tag is enough. Afterwards the window must be gone,
    // whichever button it was.
    auto answer = [this](int button) {
        scene->showSkillDialog(PartyNode::currentUnit());
        auto* dialog = dynamic_cast<SkillDialogLayer*>(scene->getChildByTag(BattleSceneBase::kWindowTag));
        ASSERT_NE(dialog, nullptr);
        auto* node = engine::Node::create();
        node->setTag(button);
        dialog->OnTouchEnded(nullptr, node);
        app.step(2);
        EXPECT_EQ(scene->getChildByTag(BattleSceneBase::kWindowTag), nullptr);
    };
    answer(0);  // not now
    EXPECT_EQ(state(), StateId::PlayerInput);
    // The gauge was full at 5 of 5, and agreeing spends it all, while refusing left the player's
    // turn as it was.
    answer(1);
    EXPECT_EQ(models.unit->GetValue<int>("skill_point"), 0);
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::InvokeSkill; }, 120));
    EXPECT_TRUE(waitFor(StateId::PlayerInput));
}

// The tap has been made, but the state is held and Puzzle cannot begin yet. In this gap the battle
// still looks like the player's turn, and a dialog must not open.
TEST_F(PlayerInputTest, ASkillWaitsUntilTheTapBeforeItIsCounted) {
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    // The panels have to lie still, or the tap could miss the one it is aimed at.
    ASSERT_TRUE(app.stepUntil([&] { return !board->isWorldStepping(); }, 900));
    auto effect = BattleManager::holdState();
    app.tap(board->getBlockManager()->allBlocks().begin()->second);
    scene->showSkillDialog(PartyNode::currentUnit());
    EXPECT_EQ(dialog(), nullptr);
    // Dropping the handle releases the state, and the tap takes effect within ten frames.
    effect = nullptr;
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::Puzzle; }, 10));
}

// The dialog's request comes once while the first skill is still waiting and once while it is
// being invoked. Neither may ask for a further state, or the battle would go through the skill
// again.
TEST_F(PlayerInputTest, ADialogThatClosesInvokesNoSecondSkill) {
    start();
    UnitNode* unit = PartyNode::currentUnit();
    scene->ExecuteSkill(unit);  // by auto-play, while the player was reading
    scene->invokeSkillFromDialog(unit);
    ASSERT_TRUE(waitFor(StateId::InvokeSkill));
    scene->invokeSkillFromDialog(unit);
    EXPECT_FALSE(battle().isNextStateRequested());
    EXPECT_TRUE(waitFor(StateId::PlayerInput));
}

TEST_F(PlayerInputTest, FeverPanelsAreCountedByKind) {
    // For a fever panel the value carries its kind, which is why the enum is stored as a number.
    auto record = [](FeverBlockType kind, BlockAttribute color) {
        BurstBlockInfo info;
        info.unitIndex = 1;
        info.attribute = color;
        info.value = static_cast<float>(kind);
        return info;
    };
    FeverBurstInfo info;
    scene->makeFeverBurstInfo(info, {record(FeverBlockType::Bomb, BlockAttribute::Red)});
    scene->makeFeverBurstInfo(info, {record(FeverBlockType::Heal, BlockAttribute::Heal)});
    EXPECT_EQ(info.attackCount, 0);
    EXPECT_EQ(info.breakCounts[1][BlockAttribute::Heal], 1);
    EXPECT_EQ(info.breakCounts[1][BlockAttribute::Red], 0);
    scene->makeFeverBurstInfo(info, {record(FeverBlockType::Skill, BlockAttribute::Red),
                                     record(FeverBlockType::MiniSkill, BlockAttribute::Red)});
    // Two red panels broken together make one attack but two breaks. The bomb and the healing
    // panel before them had left the number of attacks at zero.
    EXPECT_EQ(info.attackCount, 1);
    EXPECT_EQ(info.breakCounts[1][BlockAttribute::Red], 2);
    EXPECT_EQ(info.skillPanelCounts[1], 1);
    EXPECT_EQ(info.miniSkillPanelCounts[1], 1);
}

TEST_F(PlayerInputTest, ThePartysDisplayGrowsWithTheScreen) {
    start();
    BattleLayer* layer = scene->getBattleLayer();
    // The party's part stays at 141 up to a height of 407 and at 161 from 543. Between them it
    // grows evenly: 475 is 68 of the 136 in between, half way, so 141 + 10 = 151.
    const float cases[][2] = {{300, 141}, {407, 141}, {475, 151}, {543, 161}, {600, 161}};
    for (const auto& [height, party] : cases) {
        layer->setContentSize(Size(640, height));
        EXPECT_FLOAT_EQ(layer->getPartyLayerHeight(), party) << height;
    }
}

TEST_F(PlayerInputTest, AFullerBoardShowsItsUpperPart) {
    start();
    using State = PuzzleLayerExpansionState;
    PuzzleLayer* board = scene->getPuzzleLayer();
    scene->setPuzzleLayerExpansionState(State::Expanding);
    scene->setPuzzleLayerExpansionState(State::Expanded);
    // Asking for the end while the board is still growing is ignored; the state changes by itself
    // between the ninth and the eleventh frame.
    EXPECT_EQ(scene->getPuzzleLayerExpansionState(), State::Expanding);
    app.step(9);
    EXPECT_EQ(scene->getPuzzleLayerExpansionState(), State::Expanding);
    app.step(2);
    EXPECT_EQ(scene->getPuzzleLayerExpansionState(), State::Expanded);
    // The expanded board gains 250 on top of its usual 483.
    EXPECT_EQ(board->getContentSize().height, 483 + 250);
    scene->setPuzzleLayerExpansionState(State::Expanding);
    // A board that is already expanded does not start to grow again. Only the button takes it
    // back.
    EXPECT_EQ(scene->getPuzzleLayerExpansionState(), State::Expanded);
    scene->onTapExpansionButton(nullptr);
    app.step(2);
    EXPECT_EQ(scene->getPuzzleLayerExpansionState(), State::Collapsed);
    EXPECT_EQ(board->getContentSize().height, 483);
}

}  // namespace

// A newcomer's first battle, played by a finger that only does what it's told.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/Puzzle/Block/TutorialBlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Scene/TutorialExamBattleScene.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/LessonFinger.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <numeric>
#include <set>

namespace {

using Battle::TutorialBattleNode;

// The fixture is itself the keeper's delegate: the answers to scan and crack both raise one
// counter, on which enter waits. After that playTo drives the lesson frame by frame and notes each
// step as it begins, while interrupt adds a 0 between two runs.
class GuidedBattleTest : public testing::Test, TitleKeeper::Delegate {
protected:
    // Lies outside the steps, which count from 1, so that playTo(kEnd) goes on until the battle
    // has been left.
    static constexpr int kEnd = -1;

    static void SetUpTestSuite() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn();
        app->scene();
    }
    static void TearDownTestSuite() { app.reset(); }

    // As the title does it, for somebody who has fought nowhere yet.
    void enter() {
        // The server and the player's own model have to agree on the progress, so it is set in
        // both. Without the stage's record the server takes him for somebody who hasn't fought
        // there.
        app->server.change([](world::World& world) {
            world::Player& newcomer = world.players[My::player()->getId()];
            newcomer.tutorial_progress = 1;
            newcomer.stages.erase("9-1");
        });
        My::player()->setTutorialProgress(1);
        bool hasQuests = false;
        // Home may still be asking for them.
        ASSERT_TRUE(app->waitUntil([&] {
            // There are two waits: the first repeats the question until it is accepted, the second
            // lasts until the answer has set hasQuests.
            return BackgroundCommunicator::getInstance()->inquireQuests([&] { hasQuests = true; }, nullptr,
                                                                        true);
        }));
        ASSERT_TRUE(app->waitUntil([&] { return hasQuests; }));
        // Both are held by RefPtr because the waits below run over many frames, through which they
        // have to live.
        const RefPtr<TitleKeeper> keeper = TitleKeeper::create();
        const RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
        battle->setArea(My::questsOf(QuestType::Tutorial).front());
        battle->setStage(battle->getArea()->getAvailableStages().front());
        battle->setTeam(My::currentTeam());
        keeper->setDelegate(this);
        keeper->scanForTutorial(battle);
        // The crack may follow only when the scan has been answered. The counter starts at 0 and
        // isn't reset, so enter works once in each test.
        ASSERT_TRUE(app->waitUntil([this] { return answers == 1; }));
        keeper->crackForTutorial(battle);
        ASSERT_TRUE(app->waitUntil([this] { return answers == 2; }));
        keeper->setDelegate(nullptr);
        ASSERT_NE(BattleMediator::gotoBattle(battle), nullptr);
    }
    // The program is gone, and comes back to the step that was saved.
    void interrupt(int saved) {
        // What counts is the step in the stash, which can lie behind the one being played: in step
        // 17 it is 16 that was saved.
        ASSERT_TRUE(app->waitUntil([saved] {
            const auto battle = BattleMediator::loadStashedBattleModel();
            return partOf(battle.get(), "TutorialBattleModel")->GetValue<int>("state") == saved;
        }));
        // An empty scene takes the battle's place, and after two frames nothing of the lesson may
        // be left. What is resumed then comes from the stash alone.
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(2);
        ASSERT_EQ(TutorialBattleNode::ofBattle(), nullptr);
        ASSERT_NE(BattleMediator::resumeBattle(BattleMediator::loadStashedBattleModel()), nullptr);
        steps.push_back(0);
    }
    // Until the step has begun, or the battle has been left.
    void playTo(int step) {
        constexpr int kFrames = 9000;
        for (int i = 0; i < kFrames; ++i) {
            const TutorialBattleNode* lesson = TutorialBattleNode::ofBattle();
            // Without a lesson the battle is over, unless no step has been noted yet or the last
            // entry is 0; then it is still being loaded.
            if (!lesson && !steps.empty() && steps.back() != 0) return;
            const int now = lesson ? lesson->getState() : 0;
            // A step is noted when it differs from the last entry. The 0 of an interruption lets
            // the same step be noted twice, as in 4, 0, 4.
            if (now != 0 && (steps.empty() || steps.back() != now)) steps.push_back(now);
            if (now == step) return;
            // Noted before the finger acts, since its tap may close the dialog.
            texts.insert(OnScreen::dialogText());
            finger.play();
            app->step();
        }
        FAIL() << "step " << steps.back() << " doesn't end: " << finger.whyNot();
    }
    // The cast holds only while the lesson's own battle is on screen; the exam below uses the
    // plain block manager.
    static TutorialBlockManager* board() {
        return static_cast<TutorialBlockManager*>(PuzzleLayer::getCurrent()->getBlockManager());
    }

    void successScan() override { ++answers; }
    void successCrack() override { ++answers; }

    static inline std::unique_ptr<WorldBox> app;
    LessonFinger finger;
    std::vector<int> steps;  // as they came; 0: an interruption
    std::set<std::string> texts;
    int answers = 0;
};

}  // namespace

TEST_F(GuidedBattleTest, EachStepHasItsPanels) {
    enter();
    playTo(4);
    ASSERT_EQ(board()->allBlocks().size(), 46u);
    // A wrong tap breaks nothing, and is answered.
    Block* wrong = board()->getBlocks(BlockAttribute::Green).front();
    app->tap(wrong);
    app->stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("Tap the panel under the arrow"));
    app->pressBack();  // is OK
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_EQ(board()->allBlocks().size(), 46u);

    const struct {
        int step;
        BlockAttribute color;
    } cases[] = {{13, BlockAttribute::Red},  {14, BlockAttribute::Blue}, {30, BlockAttribute::Blue},
                 {31, BlockAttribute::Blue}, {39, BlockAttribute::Heal}, {44, BlockAttribute::Heal}};
    while (!board()->allBlocks().empty()) board()->removeBlock(board()->allBlocks().begin()->second);
    // No heal panel is left and yellow is the most frequent. So steps 39 and 44 ask for a colour
    // that the board lacks, and blue is chosen with just two panels: the step decides, not the
    // count.
    const std::pair<BlockAttribute, int> left[] = {{BlockAttribute::Red, 3},
                                                   {BlockAttribute::Green, 2},
                                                   {BlockAttribute::Blue, 2},
                                                   {BlockAttribute::Yellow, 5}};
    for (const auto& [color, count] : left) {
        // Colours share their places, x = 50, 110, 170 and so on. That does no harm, as no frame
        // runs after this and nothing moves them apart.
        for (int i = 0; i < count; ++i) board()->generateBlock(60 * i + 50, 100, BlockType::Normal, color);
    }
    for (const auto& row : cases) {
        TutorialBattleNode::ofBattle()->setState(row.step);
        EXPECT_EQ(board()->chooseBlockAttribute(), row.color) << row.step;
    }
}

// Whatever happens on the way: the program is ended, the board lacks what the lesson is about, the party
// falls.
TEST_F(GuidedBattleTest, ANewcomerGetsThrough) {
    enter();
    std::vector<int> expected(TutorialBattleNode::kLastState);
    std::iota(expected.begin(), expected.end(), 1);
    // The list begins with 1, so position 28 holds step 29.
    expected.erase(expected.begin() + 28);  // an enemy lives on
    // Plays to the step, interrupts, and enters what that adds to the expected list. For 17
    // resumed at 16 the list becomes 16, 17, 0, 16, 17, 18. The range from resumed to step mustn't
    // contain 29, which the loop would put back in.
    auto interruptAt = [&](int step, int resumed) {
        playTo(step);
        interrupt(resumed);
        const auto place = std::find(expected.begin(), expected.end(), step) + 1;
        std::vector<int> again{0};
        for (int i = resumed; i <= step; ++i) again.push_back(i);
        expected.insert(place, again.begin(), again.end());
    };
    interruptAt(4, 4);
    playTo(15);
    // The lesson has to get on without its bombs. The type is plain data, so the panel's picture
    // is brought up to date separately.
    for (Block* panel : board()->getBlocks(BlockType::Bomb)) {
        panel->data.setType(BlockType::Normal);
        panel->updateAppearance();
    }
    interruptAt(17, 16);  // a turn begins anew
    interruptAt(25, 23);
    playTo(33);
    // With 1 health left the next hit fells the party in the middle of the lesson, which shows the
    // text that is looked for at the end.
    Battle::PartyNode::ofBattle()->setCurrentHp(1);
    playTo(42);
    EXPECT_FALSE(board()->getBlocks(BlockAttribute::Heal).empty());
    interruptAt(42, 42);
    interruptAt(49, 49);
    interruptAt(52, 52);  // the last dialog doesn't come again
    playTo(kEnd);
    EXPECT_EQ(steps, expected);
    EXPECT_THAT(texts, testing::Contains(testing::HasSubstr("Your team has fallen!")));
    EXPECT_EQ(My::player()->getTutorialProgress(), 20);
    // playTo returns as soon as the battle is gone, when the main scene may still be on its way.
    EXPECT_TRUE(app->waitUntil([] { return MainScene::currentScene() && !OnScreen::isChanging(); }));
    EXPECT_EQ(OnScreen::blockers(), "");
}

// After the lesson nobody helps: the board is an ordinary one, and who falls isn't offered to go on.
TEST_F(GuidedBattleTest, TheExamIsABattleWithoutSettings) {
    My::player()->setTutorialProgress(22);
    BattleMediator::gotoBattle(planBattle(1, 1));
    // In the first frames there is no board, so it is asked for before its blocks are counted; 46
    // of them fill it.
    ASSERT_TRUE(app->waitUntil([] {
        const PuzzleLayer* board = PuzzleLayer::getCurrent();
        return board && board->getBlockManager()->allBlocks().size() == 46 && OnScreen::blockers().empty();
    }));
    auto* exam = dynamic_cast<Battle::TutorialExamBattleScene*>(Battle::BattleSceneBase::getInstance());
    ASSERT_NE(exam, nullptr);
    EXPECT_TRUE(OnScreen::nodesNamed("SettingButton").empty());
    EXPECT_FALSE(Battle::SettingLayer::isAvailable());
    // Opened by hand, without a fall. "Give up" asks a second question, and "No" leads back to the
    // first, whose text was kept for comparing.
    exam->openSelectGameOverLayer();
    app->stepSeconds(1);
    const std::string question = OnScreen::dialogText();
    app->tapText("Give up");
    app->stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText(), question);
    app->tapText("No");
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), question);
    // Leaving the exam is what moves the progress on, from 22 to 24.
    exam->moveToMain();
    EXPECT_EQ(My::player()->getTutorialProgress(), 24);
}

// What a battle of one player adds: it is saved and resumed, and a defeat needn't be the end.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/SampleBattle.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/Database.h"
#include "tests/support/SentRequests.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <regex>

using namespace Battle;

namespace {

// The application lives on from test to test while battles come and go, so what a test leaves in
// the manager, the mediator or the player can reach the next one. Most tests enter a battle, steer
// it by its states and compare what was saved or recorded.
class SoloBattleTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app->scene();
        My::player()->setTutorialProgress(0);
    }
    void TearDown() override {
        // The callback may hold the fixture or a test's local variables. It has to go before
        // leave() runs further frames, in which states could still begin.
        if (auto* battle = manager()) battle->stateBegins = nullptr;
        leave();
        BattleMediator::battleLeft = nullptr;
    }

    static BattleManager* manager() { return BattleManager::getInstance(); }
    // Puts a story aside in each frame, so that it does not hold the battle up. A manager that is
    // null counts as not there yet, which lets this wait span the change from one battle to
    // another.
    static bool waitFor(int state) {
        auto isThere = [state] {
            layStoryAside();
            return manager() && manager()->getCurrentState().isRunning(state);
        };
        return app->stepUntil(isThere, 6000);
    }
    // Content as soon as the state is the current one, without asking that it be running. Unlike
    // waitFor it needs a battle that lasts through the whole wait.
    static bool waitToBegin(int state) {
        return app->stepUntil([state] { return manager()->getCurrentState().isState(state); }, 6000);
    }
    // An empty scene takes the battle's place, and the frames after it let the old one go. What it
    // still writes is finished on return, so the saved text can be read straight away.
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

    static void enter(const char* file) {
        std::string problem;
        auto battle = readBattleFile(AppBox::assetsFolder() + "/battles/" + file, problem);
        ASSERT_TRUE(battle) << problem;
        enter(std::move(battle));
    }
    // The battle takes the model over. A test that made it with SampleBattle keeps plain pointers
    // into it, which are good only as long as that model lives.
    static void enter(std::unique_ptr<Model> battle) {
        engine::Director::getInstance()->replaceScene(enterBattle(std::move(battle), [](auto&) {}));
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    }
    // All of the saved battle but the time
    static std::string saved() {
        // The expression runs up to the next closing brace, so what stands behind the time in the
        // same object goes too: {"a":1,"play_time":5,"b":2} becomes {"a":1,}. The result is for
        // comparing, not for reading back.
        static const std::regex time("\"play_time[^}]*");
        std::string text = TemporaryStoreModel::getStringForKey(BattleBackup::kBattleKey, "");
        return std::regex_replace(text, time, "");
    }
    // Writes one line whenever a state begins: its name, the party's points and those of each
    // enemy on the floor, so 100 against two enemies gives a name followed by 100 500 40. The
    // callback belongs to the present manager and has to be set again after a battle is resumed.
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
        // A tap must find the board at rest: no state change asked for, no burst under way, no
        // panel in reserve and none moving. Otherwise the panel nearest the middle would depend on
        // the moment, and two runs of the same battle would part.
        auto isWaiting = [] {
            layStoryAside();
            PuzzleLayer* board = PuzzleLayer::getCurrent();
            return manager()->getCurrentState().isRunning(StateId::PlayerInput) &&
                   !manager()->isNextStateRequested() && !board->isBurstRunning() &&
                   board->getBlockManager()->getReserveCount() == 0 &&
                   board->getBlockManager()->isAllBlocksStop();
        };
        if (!app->stepUntil(isWaiting, 6000)) return false;
        PuzzleLayer* board = PuzzleLayer::getCurrent();
        Block* nearest = nullptr;
        // Squared lengths are in the same order as the lengths themselves, so no root is needed.
        auto distance = [](Block* block) { return (block->getPosition() - Vec2(320, 200)).lengthSquared(); };
        for (auto& [id, block] : board->getBlockManager()->allBlocks()) {
            // Of two panels equally far away the first in the manager's order stays.
            if (!nearest || distance(block) < distance(nearest)) nearest = block;
        }
        // Positions are relative to the board, while a tap is given in the coordinates of the
        // screen.
        app->tap(board->convertToWorldSpace(nearest->getPosition()));
        // A tap has worked only when the battle leaves the player's input; if it doesn't within 60
        // frames, the answer is false.
        return app->stepUntil([] { return !manager()->getCurrentState().isState(StateId::PlayerInput); }, 60);
    }

    // With the skills that are charged
    static bool playTap() {
        // Returns false when the player is not on again in time, for instance because the battle
        // is over. The loops that call this use it as their end.
        if (!waitFor(StateId::PlayerInput)) return false;
        for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
            const Model* model = unit->GetModel();
            const int most = model->GetValue<int>("max_skill_point");
            // A maximum of zero means there is no skill to charge. Without that test such a unit
            // would count as charged, as 0 is not less than 0.
            if (most == 0 || model->GetValue<int>("skill_point") < most) continue;
            scene()->ExecuteSkill(unit);
            // The battle needs a few frames to leave the player's input; without them the wait
            // below could end before the skill has begun.
            app->step(5);
            if (!waitFor(StateId::PlayerInput)) return false;
        }
        return tap();
    }

    static SoloBattleScene* scene() { return static_cast<SoloBattleScene*>(BattleSceneBase::getInstance()); }
    // Takes the party's last points, sends the message and moves the battle on, then stays until
    // the question about the defeat can be answered. Callers go straight on with answer().
    static void kill(int message = MessageType::Skip) {
        PartyNode::ofBattle()->setCurrentHp(0);
        manager()->PostMessage(new Message(message));
        manager()->goToNextState();
        ASSERT_TRUE(waitFor(StateId::PartyDead));
        // The dialog comes some time after the state has begun.
        app->stepSeconds(3.1f);
    }
    // Presses a button of the last dialog directly in the running scene, which is the uppermost.
    // The three frames afterwards let the next dialog come up, so answers can follow each other
    // without a wait.
    static void answer(DialogLayer::ButtonID button) {
        DialogLayer* dialog = nullptr;
        for (engine::Node* child : engine::Director::getInstance()->getRunningScene()->getChildren()) {
            if (auto* found = dynamic_cast<DialogLayer*>(child)) dialog = found;
        }
        ASSERT_NE(dialog, nullptr);
        dialog->pushButtonToClose(button);
        app->step(3);
    }

    std::vector<std::string> story;  // state, hit points of the party and of each enemy
};

// Where they differ, with what stands around it.
void expectEqual(const std::string& before, const std::string& after) {
    // With both ends given, texts of different length are compared as well; the shorter one then
    // ends at the difference.
    auto [was, is] = std::mismatch(before.begin(), before.end(), after.begin(), after.end());
    auto place = static_cast<std::size_t>(was - before.begin());
    // Goes back 60 characters but not past the beginning: a difference at 200 shows the text from
    // 140, one at 20 shows it from 0. If the texts are equal, their last 60 characters are
    // compared.
    std::size_t from = place - std::min<std::size_t>(place, 60);
    EXPECT_EQ(before.substr(from, 120), after.substr(from, 120));
}

// The server has opened it, and it is paid for.
TEST_F(SoloBattleTest, ABattleWhoseFilesDontComeIsLoadedAgain) {
    struct Stuck : SoloBattleScene {
        // countLoad adds one more thing to wait for and gives the function that reports it done.
        // It is kept and not called, so the loading can't be completed.
        void loadSkillEffectTexture() override { neverEnds = countLoad(); }
        std::function<void()> neverEnds;
    };
    enter("skills.json");
    leave();
    BattleMediator::battleLeft = nullptr;
    auto stuck = RefPtr<Stuck>::adopt(new Stuck);
    // The stashed model is released to the scene, which has it from here on.
    ASSERT_TRUE(stuck->init(BattleMediator::loadStashedBattleModel().release()));
    stuck->loadResources([] { FAIL() << "it can't be complete"; });
    // Longer than the scene waits for its files, so the dialog that offers to load again is up by
    // now.
    app->stepSeconds(62);
    // The test lets go of its own reference first, so that it does not keep the stuck scene alive
    // while the battle is loaded anew.
    stuck = nullptr;
    answer(DialogLayer::OK);
    EXPECT_TRUE(waitFor(StateId::PlayerInput));
}

// Saves a battle, resumes it, leaves it at once and saves it again. Both texts have to be the same
// but for the time, so anything that is lost or changed on the way in or out shows.
TEST_F(SoloBattleTest, AResumedBattleStandsAsItWasSaved) {
    enter("skills.json");
    for (int i = 0; i < 8; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    leave();
    std::string before = saved();
    // The comparison says little about lasting statuses unless one has been saved.
    ASSERT_NE(before.find("StatusModelBase"), std::string::npos) << "nothing lasts";
    ASSERT_NE(BattleMediator::resumeBattle(BattleMediator::loadStashedBattleModel()), nullptr);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    leave();
    expectEqual(before, saved());
}

// The text saved after four turns is the mark to return to. Two more turns are played, the party
// dies in the third, and taking the turn back has to restore the saved battle, apart from the
// counter of such returns.
TEST_F(SoloBattleTest, ATurnThatIsTakenBackNeverHappened) {
    enter("skills.json");
    for (int i = 0; i < 4; ++i) ASSERT_TRUE(tap());
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    // Saving goes on in the background, so the mark may be read only when it has ended.
    finishSaving();
    std::string before = saved();
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(tap());
    // Waits for the state merely to begin, so that the points are gone before it has run.
    ASSERT_TRUE(waitToBegin(StateId::DecreaseStatusTurn));
    PartyNode::ofBattle()->setCurrentHp(0);
    manager()->getRootModel()->SetValue("force_gameover", 0);
    ASSERT_TRUE(waitFor(StateId::PartyDead));
    app->stepSeconds(3.1f);
    answer(DialogLayer::Button1);
    answer(DialogLayer::Yes);
    finishSaving();
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    leave();
    std::string after = saved();
    std::size_t count = after.find("turn_reset_count");
    ASSERT_NE(count, std::string::npos);
    // The counter is the one thing meant to differ. Its first digit must be 1 and is then set to
    // 0, so that the rest can be compared as a whole.
    std::size_t digit = after.find_first_of("0123456789", count);
    EXPECT_EQ(after[digit], '1');
    after[digit] = '0';
    expectEqual(before, after);
}

// Leads through the paid continue: refused once, answered with an error, then paid. After that
// come one that was already paid for and the case in which none is left. The limit falls from 2 to
// 1 to 0 on the way.
TEST_F(SoloBattleTest, APaidContinuePaysOutOnce) {
    SampleBattle models(1);
    models.unit->SetValue("max_hp", 3000LL);
    models.unit->SetValue("max_skill_point", 80);
    models.unit->SetValue("skill_point", 40);
    models.area->SetValue("continue_limit", 2);
    models.root->SetValue("fever_level", 3);
    models.root->SetValue("fever_gauge_level", 3);
    models.root->SetValue("fever_point", 4);
    My::player()->setPolygonPurchased(5);
    SentRequests requests;
    enter(std::unique_ptr<Model>(models.root));
    // A status for the continue to clear away, checked after the payment.
    auto* poison = new PoisonStatusNode;
    poison->bind(manager(), SampleBattle::add("StatusModelBase", nullptr));
    manager()->AddChildNow(PartyNode::ofBattle(), poison);
    scene()->onTapGiveupButton(nullptr);  // a question that goes unanswered holds no later turn
    kill(MessageType::ToPartyDead);

    answer(DialogLayer::Button2);
    answer(DialogLayer::No);
    // Refusing leads back to the first question without a word to the server.
    EXPECT_EQ(requests.count(), 0u) << "asked again";
    answer(DialogLayer::Button2);
    answer(DialogLayer::Yes);
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().path, "shop/continue");
    // An answer with an error code pays nothing out. It brings a notice, and after it the same
    // purchase can be confirmed again, which makes the second request.
    requests.last().answer(R"({"code": 2003, "value": {}})");
    answer(DialogLayer::OK);
    answer(DialogLayer::Yes);
    ASSERT_EQ(requests.count(), 2u);
    requests.last().answer(R"({"code": 0, "value": {"polygons": {"polygon": 4}}})");
    EXPECT_EQ(My::player()->getPolygon(), 4);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    // The party returns with its full 3000 points.
    EXPECT_EQ(PartyNode::ofBattle()->getCurrentHp(), 3000);
    EXPECT_TRUE(PartyNode::ofBattle()->GetChildren<PoisonStatusNode>().empty());
    EXPECT_EQ(models.area->GetValue<int>("continue_limit"), 1);
    EXPECT_EQ(models.root->children()[0]->GetValue<int>("continue_count"), 1);
    // The continue raises the fever by a level, from 3 to 4, empties its points and fills the
    // skill gauge from 40 to 80.
    EXPECT_EQ(models.root->GetValue<int>("fever_level"), 4);
    EXPECT_EQ(models.root->GetValue<int>("fever_gauge_level"), 4);
    EXPECT_EQ(models.root->GetValue<int>("fever_point"), 0);
    EXPECT_EQ(models.unit->GetValue<int>("skill_point"), 80);

    // One that was paid for before an interruption costs nothing more.
    models.root->SetValue("result", 2);
    kill();
    answer(DialogLayer::Button2);
    EXPECT_EQ(requests.count(), 2u);
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_EQ(models.area->GetValue<int>("continue_limit"), 0);
    EXPECT_EQ(models.root->GetValue<int>("result"), 0);

    kill();
    answer(DialogLayer::Button2);  // now it is giving up
    answer(DialogLayer::No);
    // The second button gives up for a limit of -1 as well, and the result becomes 4.
    models.area->SetValue("continue_limit", -1);
    answer(DialogLayer::Button2);
    answer(DialogLayer::Yes);
    EXPECT_EQ(models.root->GetValue<int>("result"), 4);
}

// Two dead ends: a saved turn that can't be read, and an answer that comes when the battle is
// gone. After the first the player must be able to choose again.
TEST_F(SoloBattleTest, WhatCannotBeDoneLeadsBackToTheQuestion) {
    SampleBattle models(1);
    My::player()->setPolygonPurchased(1);
    SentRequests requests;
    enter(std::unique_ptr<Model>(models.root));
    // A save still under way could otherwise write over the broken text stored below.
    finishSaving();
    kill();
    TemporaryStoreModel::setStringForKey(BattleBackup::kBattleKey, "{\"broken\":");
    answer(DialogLayer::Button1);
    answer(DialogLayer::Yes);
    finishSaving();
    answer(DialogLayer::Button2);
    answer(DialogLayer::Yes);
    // That the continue can be asked for shows that the question came back after the failed
    // return.
    ASSERT_EQ(requests.count(), 1u);
    // The scene goes while its request is open, so the answer must not reach for anything that
    // belonged to it.
    leave();
    requests.last().answer(R"({"code": 0, "value": {}})");  // too late
}

// By the back key, too: over a notice, while the store works, and at last out of it.
TEST_F(SoloBattleTest, TheStoreOverALostBattleLeadsBackToTheQuestion) {
    Quorvane::MyBase::application()->setPurchaseAllowed(true);
    SampleBattle models(1);
    // With nothing to pay with, the continue leads to a dialog whose first button opens the store.
    My::player()->setPolygonPurchased(0);
    SentRequests requests;
    enter(std::unique_ptr<Model>(models.root));
    kill();
    answer(DialogLayer::Button2);
    // Kept to compare at the end, when the last press of the back key must lead to this same
    // dialog.
    const std::string question = OnScreen::dialogText();
    answer(DialogLayer::Button1);
    ASSERT_TRUE(app->stepUntil([&] { return requests.count() == 1; }));
    const auto isStoreOpen = [] { return scene()->getChildByTag(BattleSceneBase::kWindowTag) != nullptr; };
    // While the request is open the back key changes nothing.
    app->pressBack();
    EXPECT_TRUE(isStoreOpen());
    // The failed request brings up a notice over the store. The next press closes that and leaves
    // the store open; the one after it closes the store.
    requests.last().fail(-1);
    app->step(5);
    EXPECT_NE(OnScreen::dialogText(), "");
    app->pressBack();
    app->step(5);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_TRUE(isStoreOpen());
    app->pressBack();
    app->step(5);
    EXPECT_FALSE(isStoreOpen());
    EXPECT_EQ(OnScreen::dialogText(), question);
}

TEST_F(SoloBattleTest, WhoLeavesTheApplicationReturnsToTheMenuAndMayTakeTheTurnBack) {
    SampleBattle models(1);
    enter(std::unique_ptr<Model>(models.root));
    finishSaving();
    // Changed after the last save, to be looked for in the stash once the application has gone to
    // the background.
    models.root->SetValue("target_enemy_index", 0);
    Quorvane::KeeperBase::dispatchCustomEvent("NOTICE_APP_DID_ENTER_BACKGROUND");
    app->step(2);
    EXPECT_NE(dynamic_cast<SettingLayer*>(scene()->getChildByTag(BattleSceneBase::kWindowTag)), nullptr);
    // Going to the background saves too, and the stash may be read only when that has ended.
    finishSaving();
    EXPECT_EQ(BattleMediator::loadStashedBattleModel()->GetValue<int>("target_enemy_index"), 0);

    app->step(20);
    app->tap("btn_SideBtn_Right");
    // Refusing leaves the menu open, so the same button can be tapped again.
    answer(DialogLayer::No);
    app->tap("btn_SideBtn_Right");
    engine::WeakPtr<SoloBattleScene> before(scene());  // a new scene may lie at its address
    answer(DialogLayer::Yes);
    finishSaving();
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_NE(scene(), before.get()) << "the turn begins again";
    // A lock left over from taking the turn back would keep the new battle from changing its
    // state.
    EXPECT_FALSE(manager()->isTransitionLocked());
}

// The bomb is released and waits to go off when the application leaves for the background. The
// battle must neither forget it nor stop there.
TEST_F(SoloBattleTest, AnArmedPanelGoesOffWhateverBecomesOfTheApplication) {
    enter("three_floors.json");
    PuzzleLayer* board = PuzzleLayer::getCurrent();
    ASSERT_TRUE(app->stepUntil([&] { return !board->isWorldStepping(); }));
    Block* bomb = board->findTouchedBlock({320, 100});
    bomb->data.setType(BlockType::Bomb);
    bomb->data.setBlockValue(12);
    bomb->updateAppearance();
    board->releaseTouchedBlock(bomb);
    ASSERT_TRUE(app->stepUntil([&] { return bomb->getCurrentState() == Block::BlockState::Waiting; }));
    app->stepSeconds(0.5f);
    Quorvane::KeeperBase::dispatchCustomEvent("NOTICE_APP_DID_ENTER_BACKGROUND");
    // Makes sure that the event came in the middle of the turn, or the wait below would prove
    // nothing.
    ASSERT_TRUE(manager()->getCurrentState().isState(StateId::Puzzle));
    EXPECT_TRUE(waitFor(StateId::PlayerInput)) << "for the next tap";
}

TEST_F(SoloBattleTest, TheTimeToTapIsRealTime) {
    SampleBattle models(1);
    models.root->SetValue("tap_time_limit", 5);
    enter(std::unique_ptr<Model>(models.root));
    scene()->setBattleSpeed(true, 2);
    // Starts the limit afresh at double speed, so the frames counted below cover the whole of it.
    scene()->stopTapTimeLimit();
    scene()->beginTapTimeLimit();
    auto* label = dynamic_cast<engine::Label*>(AppBox::find(scene(), "countDownLabel"));
    ASSERT_NE(label, nullptr);
    std::string shown;
    int frames = 0;
    while (!manager()->isNextStateRequested() && frames < 400) {
        app->step();
        ++frames;
        // A figure is added only when it differs from the last one, so a digit that stands for 60
        // frames appears once. This works because the numbers have one digit each.
        if (shown.empty() || shown.back() != label->getString()[0]) shown += label->getString();
    }
    // Five seconds at 60 frames are 300, and one more sees the end. If the limit followed the
    // doubled speed, it would be over after about 150.
    EXPECT_NEAR(frames, 301, 1);
    EXPECT_EQ(shown, "543210");
    // The application is shared by the tests, so the speed goes back to 1.
    scene()->setBattleSpeed(true, 1);
    EXPECT_TRUE(waitToBegin(StateId::PartyAttack));
}

// Plays each battle twice from the same start, once straight through and once interrupted, and
// records both. The two records must match state by state, so a random seed, a status or a gauge
// that isn't saved properly shows at the first line where it makes a difference.
TEST_F(SoloBattleTest, AResumedBattleGoesOnAsIfItHadNeverStopped) {
    const struct {
        const char* file;
        int tapsBefore;
        bool isAlwaysBroken;  // before each further turn, not only once
    } cases[] = {{"three_floors.json", 4, false}, {"three_floors.json", 2, true}, {"statuses.json", 6, false},
                 {"attacks.json", 6, false},      {"gauges.json", 6, false},      {"fields.json", 6, false}};
    // Leaves the battle and builds it again from the stash. The manager is a new one afterwards,
    // so a record has to be started again.
    auto interrupt = [] {
        leave();
        ASSERT_TRUE(BattleMediator::isValidStashedData());
        ASSERT_NE(BattleMediator::resumeBattle(BattleMediator::loadStashedBattleModel()), nullptr);
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    };
    for (const auto& c : cases) {
        std::vector<std::string> unbroken;
        for (bool isBroken : {false, true}) {
            enter(c.file);
            for (int i = 0; i < c.tapsBefore; ++i) ASSERT_TRUE(playTap()) << c.file;
            ASSERT_TRUE(waitFor(StateId::PlayerInput));
            const BlockManager* panels = PuzzleLayer::getCurrent()->getBlockManager();
            // While they settle, only their places are stored.
            ASSERT_TRUE(app->stepUntil(
                [&] { return panels->getReserveCount() == 0 && panels->isAllBlocksStop(); }, 1200));
            app->step(5);
            if (isBroken) interrupt();
            // Begins after the interruption in both runs, so that leaving and loading do not get
            // into the record.
            record();
            const int taps = c.isAlwaysBroken ? 16 : 6;
            for (int i = 0; i < taps && playTap(); ++i) {
                // Goes on to the next tap when this case is interrupted just once, when no turn
                // follows, or when the battle is over.
                if (!c.isAlwaysBroken || i == taps - 1 || !waitFor(StateId::PlayerInput)) continue;
                // Panels that still fall when the program is killed may land a hair beside their places.
                ASSERT_TRUE(app->stepUntil([] { return !PuzzleLayer::getCurrent()->isWorldStepping(); }));
                app->step(2);
                const UnitNode* unit = PartyNode::currentUnit();
                // The unbroken run makes the same waits and only skips the interruption, so that
                // both spend the same frames. With some taps of the turn already used, the stash
                // would still hold the turn's beginning.
                if (!isBroken || unit->getCurrentTapCount() < unit->getMaxTapCount())
                    continue;  // turns are saved
                // The old battle is on its way out, and the states it may still go through are no
                // part of the story.
                manager()->stateBegins = nullptr;
                interrupt();
                record();
            }
            manager()->stateBegins = nullptr;
            // Empties the story as well, so the second run starts with a clean record.
            if (!isBroken) unbroken = std::exchange(story, {});
            leave();
        }
        // Two short records would agree easily; more than 40 states make the match mean something.
        ASSERT_GT(unbroken.size(), 40u) << c.file;
        auto [resumed, whole] = std::mismatch(story.begin(), story.end(), unbroken.begin(), unbroken.end());
        // A record that ends early counts as an empty line, so a difference in length fails too,
        // and the end is not read.
        EXPECT_EQ(resumed == story.end() ? "" : *resumed, whole == unbroken.end() ? "" : *whole)
            << c.file << ": state " << resumed - story.begin() << " of " << unbroken.size();
        story.clear();
    }
}

TEST_F(SoloBattleTest, WhatAFeversTapsBreakStrikesAtItsEnd) {
    enter("three_floors.json");
    // Set before the fever begins, so that it is played at this level.
    BattleNode::getInstance()->setFeverLevel(20);
    auto enemyHp = [] {
        long long sum = 0;
        for (EnemyNode* enemy : BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies()) {
            sum += enemy->getHp();
        }
        return sum;
    };
    const long long before = enemyHp();
    BattleSceneBase::getInstance()->onTapFeverButton(nullptr);
    ASSERT_TRUE(waitFor(StateId::Fever));
    int taps = 0;
    while (manager()->getCurrentState().isState(StateId::Fever)) {
        // Fetched anew in each round, since the scene swaps its board when the fever begins and
        // ends.
        PuzzleLayer* board = BattleSceneBase::getInstance()->getPuzzleLayer();
        for (auto& [id, panel] : board->getBlockManager()->allBlocks()) {
            // Panels outside the board's visible area, such as those still falling in, can't be
            // tapped.
            if (!Rect(0, 0, 640, 483).containsPoint(panel->getPosition())) continue;
            app->tap(board->convertToWorldSpace(panel->getPosition()));
            ++taps;
            // One tap a round: it may remove panels from the very collection that is being gone
            // through.
            break;
        }
        app->step(5);
    }
    ASSERT_GT(taps, 10);
    ASSERT_TRUE(waitToBegin(StateId::EnemyCounter));  // before another floor, should all have died
    // Breaking panels takes no points by itself here; the sum is compared only after the fever's
    // attack.
    EXPECT_GT(before - enemyHp(), 100) << taps << " taps";
}

// What the summary will say is what the player has seen: the most panels, and no more damage than in the best
// turn.
TEST_F(SoloBattleTest, TheStatisticKnowsTheHighestNumbersShown) {
    enter("one_floor.json");
    const Model* statistic = StatisticNode::getInstance()->GetModel();
    long long mostPanels = 0, mostDamage = 0;
    // Walks through the whole tree below a node and keeps the highest number of each kind of
    // label. It calls itself, which is why it is a std::function with a name.
    const std::function<void(engine::Node*)> look = [&](engine::Node* node) {
        if (auto* label = dynamic_cast<engine::Label*>(node)) {
            std::string text = label->getString();
            // Without its commas 1,234 reads as 1234. A text that is no number gives 0 and leaves
            // the maximum alone.
            text.erase(std::remove(text.begin(), text.end(), ','), text.end());
            const long long number = std::atoll(text.c_str());
            if (label->getName() == "niceNumber") mostPanels = std::max(mostPanels, number);
            if (label->getName() == "damage") mostDamage = std::max(mostDamage, number);
        }
        for (engine::Node* child : node->getChildren()) look(child);
    };
    for (int turn = 0; turn < 6 && tap(); ++turn) {
        app->stepUntil(
            [&] {
                // Looks in the condition, and so in each frame, as a number may be on the screen
                // for a short time only.
                look(engine::Director::getInstance()->getRunningScene());
                return !manager() || manager()->getCurrentState().isRunning(StateId::PlayerInput);
            },
            3000);
        if (!manager()) break;
    }
    EXPECT_GT(mostDamage, 0);
    EXPECT_EQ(statistic->GetValue<int>("block_break_max"), mostPanels);
    // A label shows part of a turn's damage, so the best turn must reach at least the highest one,
    // while the number of panels has to be met exactly.
    EXPECT_GE(statistic->GetValue<long long>("attack_max_in_turn"), mostDamage);
}

}  // namespace

// The teams of a corps in a battle, from the start that the server approves to its report.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/TotalWar/TotalWarBattleScene.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarCorpsFormKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/ConfirmResumeBattleView.h"
#include "Classes/debug/SampleBattle.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/FullDevice.h"
#include "tests/support/WorldBox.h"

#include <algorithm>

using namespace Battle;

namespace {

using Slot = TotalWarUnionSlotType;

// All tests share one WorldBox with a player who is signed in and whose second corps is stored on
// the server. A test starts its battle with enter(), or with ask() if it needs the approved plan
// before the battle begins, and then goes from turn to turn with endTurn(). The helpers find the
// running battle through its singletons, so there can be one battle at a time, and battle() and
// scene() may be null once it has ended.
class TeamsTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn(99);
        TotalWarCorpsGetKeeper::create()->requestGetCorps();
        ASSERT_TRUE(app->waitUntil([] { return My::TotalWarCorpsList()->isCorpsReceived; }));
        TotalWarCorpsModel* second = My::TotalWarCorpsList()->getCorpsFromIndex(1);
        second->autoCorpsForm({});
        for (int number = 1; number <= 12; ++number) {  // who does nothing by himself
            // ALL ends the loop and is no slot to be emptied itself. The unit in MAIN stays,
            // because acting() recognises a union unit by it.
            for (Slot slot = Slot::ABILITY1; slot < Slot::ALL;
                 slot = static_cast<Slot>(static_cast<int>(slot) + 1))
                second->setUnionUnit(number, slot, nullptr);
        }
        second->recalcAssignStatus(12);
        // The mark goes by the number of the corps, not by its index: index 1 is corps number 2,
        // as the reports below show.
        TotalWarCorpsListModel::m_existsChange[second->corpsNo] = true;
        TotalWarCorpsFormKeeper::create(nullptr)->requestCorpsFormSave(My::TotalWarCorpsList());
        // A count of exactly 1 will do, as the WorldBox has been made just above and no test has
        // saved a corps yet.
        ASSERT_TRUE(app->waitUntil([] { return app->server.countOf("totalwar/save_corps") == 1; }));
    }
    static void TearDownTestSuite() { app.reset(); }

    // The world outlives a test, so the giants that an earlier battle has left to the player are
    // removed. Otherwise the next one could meet a giant that is already hurt.
    void SetUp() override {
        app->server.change([](world::World& world) { world.players[99].totalWar.giants.clear(); });
    }
    // As the player taps "attack"; what the server says to the start.
    static RefPtr<BattleInformationModel> ask(int corps, bool killMode, int& code) {
        // The answer stays -1 until the keeper calls one of the two methods, so a start without
        // any result can be told from an approved one, which gives 0.
        struct Listener : Ref, TotalWarBattleKeeper::Delegate {
            void successCrack() override { answer = 0; }
            void failCrack(int why) override { answer = why; }
            int answer = -1;
        };
        // The battle is fought by the corps that is selected at this moment, so the index is set
        // before the keeper asks for anything.
        My::TotalWarCorpsList()->currentCorpsIndex = corps;
        BattleInformationModel* battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(81));
        TotalWarStageModel* stage = TotalWarStageModel::create(81, 1);
        battle->setStage(stage);
        stage->setTotalWarModel(TotalWarModel::createFromId(1, 81, 1));
        battle->totalWarOverKillMode = killMode;
        // Takes over the reference that new has made instead of adding a second one. The listener
        // then lives until the end of the method and so through both requests.
        const RefPtr<Listener> screen = RefPtr<Listener>::adopt(new Listener);
        const RefPtr<TotalWarBattleKeeper> keeper = TotalWarBattleKeeper::create(battle);
        keeper->setDelegate(screen);
        const auto isAnswered = [&] { return keeper->getStatus() == Quorvane::KeeperState::Idle; };
        // The scan must be answered before the crack is sent, since it brings the enemies of the
        // floors. Both waits use the same test: the keeper is idle again.
        keeper->requestScan(false);
        EXPECT_TRUE(app->waitUntil(isAnswered));
        EXPECT_FALSE(battle->floorEnemies.empty());
        keeper->requestCrack(false, killMode);
        EXPECT_TRUE(app->waitUntil(isAnswered));
        code = screen->answer;
        return battle;
    }
    // Without an attack nobody feels the giant's blows.
    static void enter(int corps, long long attack = 0, bool killMode = false) {
        // The failed assertions in here end only this helper, not the test that has called it. A
        // test whose battle hasn't begun therefore still runs on into its next lines.
        int code = -1;
        const RefPtr<BattleInformationModel> battle = ask(corps, killMode, code);
        ASSERT_EQ(code, 0);
        // Changed after the server's approval and before the battle is built from the plan, so the
        // server's own value doesn't replace it.
        battle->getTotalWarModel()->attack = attack;
        ASSERT_TRUE(BattleMediator::gotoBattle(battle));
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    }
    static BattleManager* battle() { return BattleManager::getInstance(); }
    static TotalWarBattleScene* scene() {
        return dynamic_cast<TotalWarBattleScene*>(BattleSceneBase::getInstance());
    }
    // A battle that ends while this waits also stops the loop. The second look at battle() turns
    // that case into false, so true means that the state is running and the manager exists.
    static bool waitFor(int state) {
        return app->stepUntil([=] { return !battle() || battle()->getCurrentState().isRunning(state); },
                              6000) &&
               battle();
    }
    // Whose turn it is: the union unit's number in the corps, from 1 to 12.
    static int acting() {
        // Compares the sequence number of the unit on turn with the main unit of each union unit.
        // The result 0 is no valid number and means that the unit isn't in the corps.
        const int seq = PartyNode::currentUnit()->GetModel()->GetValue<int>("seq");
        TotalWarCorpsModel* corps = TotalWarBattleLogic::getCorps();
        for (int number = 1; number <= 12; ++number) {
            if (corps->getUnionUnitModelFromUninNo(number)->getUnitSeqNoFromSlotType(Slot::MAIN) == seq)
                return number;
        }
        return 0;
    }
    static int turn() { return BattleNode::getInstance()->getTotalTurn(); }
    static std::string teams() {
        return dynamic_cast<engine::Label*>(AppBox::find(scene(), "lblTeamNumber"))->getString();
    }
    // Ends the turn without a tap. False when the battle is over.
    static bool endTurn() {
        // The condition is tested again and again, and it also does the work. During the player's
        // input it asks for the skip, but not while a change of state is already requested, and it
        // is met at the next input with a higher turn. From turn 3, for example, it passes through
        // the enemy's actions until the input of turn 4. A scene that has gone ends the wait as
        // well, and then the result is false.
        const int before = turn();
        const auto isNext = [=] {
            // Has to come first, because the lines below use the manager without a check, and the
            // scene may have ended.
            if (!scene() || !scene()->isRunning()) return true;
            const bool isInput = battle()->getCurrentState().isRunning(StateId::PlayerInput);
            if (isInput && turn() == before && !battle()->isNextStateRequested()) scene()->requestSkip();
            return isInput && turn() > before;
        };
        EXPECT_TRUE(app->stepUntil(isNext, 20000));
        return scene() && scene()->isRunning();
    }
    // A blow that the team doesn't survive, as an enemy deals it at the end of a turn.
    static void fell() {
        // The HP must be zero before the judging state is asked for, or the judge would find a
        // living party. The call at the end leaves the player's input, which would otherwise wait
        // for a tap.
        PartyNode::ofBattle()->setCurrentHp(0);
        battle()->PostMessage(new Message(StateBase::getMessageCode(StateId::PartyDeadJudge)));
        battle()->goToNextState();
    }
    // Gives the owner a status of its own, be it the field or a unit. The tests use the pair to
    // see which of them outlives a change of teams.
    static PoisonStatusNode* poison(NodeBase* owner) {
        auto* status = new PoisonStatusNode;
        status->bind(battle(), SampleBattle::add("StatusModelBase", nullptr));
        battle()->AddChildNow(owner, status);
        return status;
    }
    // The last request of a battle's end.
    static GameServer::Request report() {
        // Goes from the newest request to the oldest, because the scan and the crack of a battle
        // begin with the same path as its report. Without any match the request is empty, and the
        // comparison of its path fails.
        const auto all = app->server.requests();
        for (auto request = all.rbegin(); request != all.rend(); ++request) {
            if (request->path.find("totalwar/quest") == 0) return *request;
        }
        return {};
    }

    static inline std::unique_ptr<WorldBox> app;
};

}  // namespace

TEST_F(TeamsTest, UnionUnitsTakeTurnsUntilTheGiantGoes) {
    enter(1);
    // The first turn is noted before the loop, as endTurn() speaks only of the turns that follow.
    // The twelfth call returns false, so both lists end with twelve entries.
    std::vector<int> acted{acting()};
    std::vector<std::string> shown{teams()};
    while (endTurn()) {
        acted.push_back(acting());
        shown.push_back(teams());
    }
    EXPECT_EQ(acted, (std::vector<int>{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}));
    ASSERT_EQ(shown.size(), 12u);
    // A team has four union units and the list counts from 0: entry 3 is the fourth turn, the last
    // of team 1, and entry 4 is the first turn of team 2.
    EXPECT_EQ(shown[3], "1 / 3");
    EXPECT_EQ(shown[4], "2 / 3");
    EXPECT_EQ(shown[11], "3 / 3");
    EXPECT_EQ(report().path, "totalwar/quest/abort");
    EXPECT_EQ(report().parameters["corps_no"].number(), 2);
}

// The place within the team is kept when a team falls. In turn 2 it is number 2 who acts, and
// after the fall it is 2 + 4 = 6, the second of the next team, while the turn is still 2. Number 5
// is passed over, and the following turn belongs to 7.
TEST_F(TeamsTest, ATeamThatFallsIsReplacedWithinItsTurn) {
    enter(1);
    // Counted for number 1 now and for number 6 after the change. Equal results show that the new
    // unit has neither lost such effects nor received them twice.
    const auto earned = [] {
        const auto all = PartyNode::currentUnit()->GetChildren<AbilitySkillNodeBase>();
        return std::count_if(all.begin(), all.end(), [](auto* one) { return one->isBugmaxEffect(); });
    };
    const auto earnedBefore = earned();
    EXPECT_GT(earnedBefore, 0);
    ASSERT_TRUE(endTurn());
    NodeBase* field = BattleNode::getInstance()->getFieldNode();
    poison(field);
    poison(PartyNode::currentUnit());
    fell();
    // A message of a status comes while the new panels fall.
    ASSERT_TRUE(waitFor(StateId::TotalWarEnemyActionChange));
    battle()->PostMessage(new Message(MessageType::PartyStatusChanged));
    // Waits only for the end of this state and then looks at its successor. Any other state would
    // mean that the message from the status has led the battle astray.
    ASSERT_TRUE(app->stepUntil(
        [] { return !battle()->getCurrentState().isState(StateId::TotalWarEnemyActionChange); }));
    EXPECT_EQ(battle()->getCurrentState().getStateId(), StateId::TotalWarEnemyAllDeadJudge);

    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_EQ(turn(), 2);
    EXPECT_EQ(acting(), 6);
    EXPECT_EQ(teams(), "2 / 3");
    EXPECT_EQ(earned(), earnedBefore);
    // The panel at index 1 shows the first of the new team, number 5, although number 6 is the one
    // to act.
    const int first =
        scene()->getPartyLayer()->getUnitLayerAtIndex(1)->getUnitNode()->GetModel()->GetValue<int>("seq");
    EXPECT_EQ(first,
              TotalWarBattleLogic::getCorps()->getUnionUnitModelFromUninNo(5)->getUnitSeqNoFromSlotType(
                  Slot::MAIN));
    // What lies on the field stays for the next team, but the poison of the fallen unit goes with
    // it. The new team also begins with full HP and all its taps.
    EXPECT_EQ(field->GetChildren<PoisonStatusNode>().size(), 1u);
    EXPECT_TRUE(PartyNode::currentUnit()->GetChildren<PoisonStatusNode>().empty());
    PartyNode* party = PartyNode::ofBattle();
    EXPECT_EQ(party->getCurrentHp(), party->getMaxHp());
    EXPECT_EQ(PartyNode::currentUnit()->getCurrentTapCount(), PartyNode::currentUnit()->getMaxTapCount());
    ASSERT_TRUE(endTurn());
    EXPECT_EQ(acting(), 7);
}

TEST_F(TeamsTest, EveryBlowCountsAlsoThoseOfTheTurnInWhichTheLastTeamFalls) {
    // With this attack a single blow of the giant fells a team, so the three teams fall one after
    // the other.
    enter(1, 1000000000);
    // Adds damage after the last team has fallen and before the report is sent. The 500 enter the
    // sum once, so this state isn't reached when another team can still step in.
    battle()->stateBegins = [] {
        if (battle()->getCurrentState().isState(StateId::PartyDead))
            StatisticNode::getInstance()->addTotalWarAddDamageInTurn(500);
    };
    std::vector<long long> blows{2000, 1000};
    ASSERT_TRUE(app->stepUntil(
        [&] {
            if (!scene() || !scene()->isRunning()) return true;
            if (!battle()->getCurrentState().isRunning(StateId::PlayerInput) ||
                battle()->isNextStateRequested())
                return false;
            // Deals one blow for each of the first two teams, taken from the end of the list. With
            // team index 0 and two blows left the sum is 2, and 1000 is dealt. It is 2 again with
            // index 1 and one blow left, and 2000 is dealt. Further turns of the same team give 1
            // and add nothing. The report then has 1000 + 2000 + 500 = 3500.
            if (!blows.empty() && TotalWarBattleLogic::getTeamIndex() + blows.size() == 2u) {
                StatisticNode::getInstance()->addTotalWarAddDamageInTurn(blows.back());
                blows.pop_back();
            }
            scene()->requestSkip();
            return false;
        },
        60000));
    EXPECT_EQ(report().path, "totalwar/quest/failure");
    EXPECT_EQ(report().parameters["damage"].number(), 3500);
    EXPECT_EQ(report().parameters["corps_no"].number(), 2);
    EXPECT_EQ(report().parameters["corps"].map().size(), 3u);
}

TEST_F(TeamsTest, AKilledBattleGoesOnWithItsCorps) {
    enter(1);
    while (turn() < 6) ASSERT_TRUE(endTurn());
    ASSERT_EQ(acting(), 6);
    app->stepSeconds(1);
    // No task of the battle is left on another thread when its scene is replaced, so the resumed
    // battle can't meet one that is still at work.
    ASSERT_TRUE(app->waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); }));

    // After a start nothing of this is known.
    engine::Director::getInstance()->replaceScene(engine::Scene::create());
    app->step(60);
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    // The corps is emptied and another one selected, so the resumed battle can't get its units
    // from memory. They have to come from what was kept of the battle.
    list->getCorpsFromIndex(1)->initialize();
    list->currentCorpsIndex = 0;
    engine::Director::getInstance()->runWithScene(MainScene::scene(ConfirmResumeBattleView::create()));
    app->tapText("Yes");
    // Must precede waitFor(), which gives up at once as long as there is no battle.
    ASSERT_TRUE(app->waitUntil([] { return scene() && scene()->isRunning(); }));
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_EQ(turn(), 6);
    EXPECT_EQ(teams(), "2 / 3");
    while (turn() < 9) ASSERT_TRUE(endTurn());
    EXPECT_EQ(acting(), 9);
    // Plays the remaining turns to the end, and the condition does all the work.
    while (endTurn()) {
    }
    EXPECT_EQ(report().path, "totalwar/quest/abort");
    EXPECT_EQ(report().parameters["corps_no"].number(), 2);
}

TEST_F(TeamsTest, AnApprovedStartIsKeptUntilItsBattle) {
    int code = -1;
    // The server's counts run through all tests of the suite, so only the difference to this value
    // says something.
    const auto cracks = app->server.countOf("totalwar/quest/crack");
    app->server.refuseOnce("totalwar/quest/crack", 2901);
    ask(1, false, code);
    EXPECT_EQ(code, 2901);
    EXPECT_FALSE(BattleMediator::hasStashedData());
    {
        // The device is full only within this block. The start fails there before a crack is sent:
        // the count below has grown by one, and that one is the refused request.
        const FullDevice full;
        ask(1, false, code);
    }
    EXPECT_EQ(code, -9998) << "the program couldn't find it again";
    EXPECT_EQ(app->server.countOf("totalwar/quest/crack"), cracks + 1);
    EXPECT_FALSE(BattleMediator::hasStashedData());
    ask(1, false, code);
    EXPECT_EQ(code, 0);
    ASSERT_TRUE(BattleMediator::isValidStashedData()) << "the program may be killed now";
    EXPECT_EQ(BattleMediator::getStashedBattleModel()->GetValue<int>("total_war_id"), 1);
    // This battle is never entered, so its record would stay behind for the tests that share the
    // app.
    BattleMediator::deleteStashedData();
}

TEST_F(TeamsTest, AGiantThatIsDownIsStruckOnUntilTheTurnsAreUsedUp) {
    enter(1, 0, true);
    // The giant is down before the first blow. In this mode the battle must neither end early nor
    // forget the victory: it lasts twelve turns and is reported as complete.
    BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies().front()->setHp(0);
    // Starts at 1 because the current turn has begun already. Eleven calls lead to a next turn,
    // and the twelfth ends the battle.
    int turns = 1;
    while (endTurn()) ++turns;
    EXPECT_EQ(turns, 12);
    EXPECT_EQ(report().path, "totalwar/quest/complete");
}

TEST_F(TeamsTest, ABeatenGiantHasLostAllItHad) {
    int code = -1;
    const RefPtr<BattleInformationModel> plan = ask(1, false, code);
    // Lowered between the approval and the battle, so that automatic play can win. The blow that
    // fells the giant may exceed what it has left, hence the comparison with at least 500.
    plan->getTotalWarModel()->hp = 500;
    ASSERT_TRUE(BattleMediator::gotoBattle(plan));
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    AutoPlayLayer::getInstance()->setAuto(true);
    ASSERT_TRUE(app->stepUntil([] { return !scene() || !scene()->isRunning(); }, 60000));
    EXPECT_EQ(report().path, "totalwar/quest/complete");
    EXPECT_GE(report().parameters["damage"].number(), 500);
}

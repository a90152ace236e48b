// The roads out of a battle, and raids.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"
#include "Classes/View/Raid/RescueRequestDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class BattleEndTest : public RunningBattle<BattleSceneBase> {
protected:
    BattleEndTest() {
        BattleMediator::battleLeft = [this](auto* model) {
            result = model->template GetValue<int>("result");
        };
    }
    ~BattleEndTest() override { BattleMediator::battleLeft = nullptr; }

    void sendTo(int message) {
        battle().PostMessage(new Message(message));
        battle().goToNextState();
    }
    // The card with the hint is read and closed.
    void readHint(const std::string& text) {
        app.step(20);
        TipsDialogLayer* card = nullptr;
        for (engine::Node* child : app.scene()->getChildren()) {
            if (auto* found = dynamic_cast<TipsDialogLayer*>(child)) card = found;
        }
        ASSERT_NE(card, nullptr);
        auto* label = dynamic_cast<Quorvane::MultiColorLabel*>(
            AppBox::find(card, "NaviTextAnchor")->getChildren().front());
        ASSERT_NE(label, nullptr);
        EXPECT_EQ(label->getString(), text);
        app.tap(AppBox::find(card, "btn_TutorialOK"));
        app.step(20);
        EXPECT_EQ(dialog(), nullptr);
    }
    bool waitForResult() {
        return app.stepUntil([&] { return result != -1; }, 1200);
    }
    int result = -1;  // of a battle that was left
};

TEST_F(BattleEndTest, GivingUpIsAskedFirst) {
    start();
    scene->onTapGiveupButton(nullptr);
    answer(DialogLayer::No);
    EXPECT_EQ(result, -1);
    scene->onTapSettingButton(nullptr);
    sendTo(MessageType::Skip);
    app.stepSeconds(3);
    EXPECT_EQ(state(), StateId::PartyAttack) << "the battle waits while its menu is open";
    app.tap("btn_SideBtn_Left");
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    sendTo(MessageType::Skip);
    ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::PlayerInput; }, 20));
    ASSERT_TRUE(waitFor(StateId::PlayerInput)) << "nothing holds the battle";
    scene->onTapSettingButton(nullptr);
    app.step(20);
    app.tap("giveupBtn");
    EXPECT_EQ(scene->getChildByTag(BattleSceneBase::kWindowTag), nullptr) << "the menu leaves";
    answer(DialogLayer::Yes);
    EXPECT_EQ(result, 5);
}

TEST_F(BattleEndTest, WhoFoundTheRaidBossIsAskedTwice) {
    models.area->SetValue("quest_type", 8);
    models.root->SetValue("raid_host_id", My::player()->getId());
    start();
    scene->onTapGiveupButton(nullptr);
    answer(DialogLayer::Yes);
    EXPECT_EQ(result, -1);
    answer(DialogLayer::Yes);
    EXPECT_EQ(result, 5);
}

TEST_F(BattleEndTest, EscapedEnemiesEndTheBattle) {
    start();
    sendTo(MessageType::ToEnemyEscaped);
    ASSERT_TRUE(waitForResult());
    EXPECT_EQ(result, 7);
}

TEST_F(BattleEndTest, AFloorsScoreStaysUntilItIsTapped) {
    start();
    for (int result : {StateId::FloorRankingResult, StateId::FloorScoreAttackResult}) {
        battle().ChangeState(result);
        ASSERT_TRUE(waitFor(result));
        app.tap(engine::Vec2(320, 600));
        app.stepSeconds(4);
        EXPECT_EQ(state(), result) << "the first tap came too early";
        auto* total = dynamic_cast<engine::Label*>(AppBox::find(scene, "lab_TotalScore"));
        ASSERT_NE(total, nullptr);
        EXPECT_EQ(total->getString(), "0");
        app.tap(engine::Vec2(320, 600));
        EXPECT_TRUE(app.stepUntil([&] { return state() != result; }, 60));
    }
}

TEST_F(BattleEndTest, AnOverkillEndsWithTheTurns) {
    models.area->SetValue("quest_type", 15);
    models.area->SetValue("turn_limit", 1);
    models.root->SetValue("total_war_over_kill_mode", 1);
    start();
    EnemyNode* enemy = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies().front();
    std::vector<int> posted;
    struct Listener : IStateDelegate {
        std::vector<int>& posted;
        explicit Listener(std::vector<int>& posted) : posted(posted) {}
        void hear(Message* message) { posted.push_back(message->GetType()); }
    } listener(posted);
    battle().GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, &listener, &Listener::hear);
    auto judge = [&] {
        posted.clear();
        scene->checkTurnLimit();
        battle().Update(0);
        return posted;
    };
    EXPECT_EQ(judge(), std::vector<int>()) << "there is a turn left";
    models.root->SetValue("total_turn", 2);
    EXPECT_EQ(judge(), std::vector<int>{MessageType::ToEnemyEscaped});
    enemy->setHp(0);
    EXPECT_EQ(judge(), std::vector<int>{MessageType::ToEnemyDeadJudge});
    EXPECT_TRUE(enemy->isDeadBodyState());
    battle().removeDelegateFromAllStates(&listener);
}

TEST_F(BattleEndTest, AHintIsReadBeforeTheBattleIsLeft) {
    models.area->SetValue("hint", std::string("Chains of one <font color=\"red\">colour</font> hit harder."));
    start();
    models.root->SetValue("result", 3);
    scene->beginBattleExit();
    app.step(30);
    EXPECT_EQ(result, -1);
    readHint("Chains of one colour hit harder.");
    EXPECT_EQ(result, 3);
}

TEST_F(BattleEndTest, ADefeatShowsTheFloorsHint) {
    models.area->children().front()->SetValue("hint", std::string("Look at the enemy's turns."));
    start();
    sendTo(MessageType::ToPartyDead);
    ASSERT_TRUE(waitFor(StateId::GameoverTips));
    app.step(60);
    EXPECT_EQ(state(), StateId::GameoverTips);
    readHint("Look at the enemy's turns.");
    EXPECT_TRUE(waitForResult());
}

TEST_F(BattleEndTest, TheLastRunOfARepeatedStageIsAnnouncedOnce) {
    AutoPlayModel::setAutomaticallyLoop(true);
    AutoPlayModel::setLoopTotalCount(3);
    AutoPlayModel::setLoopCount(3);
    start();
    sendTo(MessageType::ToPartyDead);
    ASSERT_TRUE(waitFor(StateId::GameoverTips));
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());
    answer(DialogLayer::OK);
    EXPECT_TRUE(waitForResult());
    EXPECT_EQ(state(), StateId::Exit);
}

// ---- Raids ----

class RaidKeeper : public BattleKeeper {
public:
    void sendRaidEvents(int, int, const Quorvane::DateTime&) override { ++requests; }
    void sendRaidDamage(int, int, const Quorvane::DateTime&, long long) override { ++damages; }
    int requests = 0, damages = 0;
};

class RaidScene : public BattleSceneBase {
public:
    RaidKeeper* useKeeper() {
        auto keeper = engine::RefPtr<RaidKeeper>::adopt(new RaidKeeper);
        keeper->setDelegate(this);
        raidKeeper = keeper;
        return keeper;
    }
};

class RaidTest : public RunningBattle<RaidScene> {
protected:
    RaidTest() {
        models.area->SetValue("quest_type", 8);
        models.root->SetValue("raid_host_id", My::player()->getId() + 1);
    }
    static BattleKeeper::RaidEvent attack(long long damage, long long left) {
        BattleKeeper::RaidEvent event;
        event.playerName = "Aki";
        event.playerId = -7;
        event.damage = damage;
        event.remainingHp = left;
        return event;
    }
    long long bossHp() {
        return BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemies().front()->getHp();
    }
};

TEST_F(RaidTest, OthersOnlyEverLowerTheBosssHitPoints) {
    start();
    scene->successRaidEvents(Quorvane::DateTime(), {attack(10, 90), attack(1, 95)});
    EXPECT_EQ(bossHp(), 90);
    scene->successRaidEvents(Quorvane::DateTime(), {attack(5, 99)});
    EXPECT_EQ(bossHp(), 90);
    EXPECT_EQ(state(), StateId::PlayerInput);
}

TEST_F(RaidTest, ThereIsOneQuestionAtATime) {
    start();
    RaidKeeper* keeper = scene->useKeeper();
    app.stepSeconds(4);
    EXPECT_EQ(keeper->requests, 0);
    app.stepSeconds(12);
    EXPECT_EQ(keeper->requests, 1) << "the answer is still due";
    scene->failRaidEvents(-1);
    app.stepSeconds(1);
    EXPECT_EQ(keeper->requests, 2);
    EXPECT_EQ(dialog(), nullptr) << "a lost connection is no news";
}

TEST_F(RaidTest, WhoGivesUpWhileItsDamageIsSentLeavesOnce) {
    start();
    RaidKeeper* keeper = scene->useKeeper();
    int timesLeft = 0;
    BattleMediator::battleLeft = [&](auto*) { ++timesLeft; };
    scene->skipPlayerInput();
    ASSERT_TRUE(waitFor(StateId::SendRaidDamage));
    scene->giveupBattle(nullptr);
    for (int i = 0; i < keeper->damages; ++i) scene->successSendRaidDamage(Quorvane::DateTime(), {});
    EXPECT_EQ(timesLeft, 1);
    BattleMediator::battleLeft = nullptr;
}

TEST_F(RaidTest, WhoFoundTheBossCanAskForHelp) {
    models.root->SetValue("raid_host_id", My::player()->getId());
    start();
    app.step(2);
    auto* button = dynamic_cast<Drelm::Framework::UI::Component::UISpriteButton*>(
        AppBox::find(scene, "CooperationButton"));
    ASSERT_NE(button, nullptr);
    EXPECT_TRUE(button->isVisible());
    EXPECT_TRUE(button->GetEnabled());

    const engine::WeakPtr<RescueRequestDialogLayer> request =
        RescueRequestDialogLayer::showDialogInBattle(1, nullptr);
    request->setTag(BattleSceneBase::kWindowTag);
    request->failHelp(-1);
    for (const bool isThere : {true, false}) {
        app.step(40);
        app.pressBack();
        app.step(40);
        EXPECT_EQ(request.get() != nullptr, isThere) << "the answer lies above it";
    }
    DefaultTransition::transitFromRaid("host", "boss");
    for (const bool isThere : {true, false}) {
        app.step(40);
        EXPECT_EQ(OnScreen::nodesShowing("can't join a raid during a battle").empty(), !isThere);
        if (isThere) app.pressBack();
    }
}

TEST_F(RaidTest, ADefeatedBossEndsThePlayersTurn) {
    start();
    BattleNode::getInstance()->setTargetEnemyIndex(0);  // as after a tap on it
    scene->successRaidEvents(Quorvane::DateTime(), {attack(100, 0)});
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::EnemyDeadJudge; }, 60));
    EXPECT_EQ(bossHp(), 0);
}

TEST_F(RaidTest, WhenTheTimeIsOverThePartyHasLost) {
    models.root->SetValue("open_until_time", std::string("2001-01-01 00:00:00"));
    ASSERT_TRUE(scene->initBattleScene(models.root, false));
    scene->loadResources([this] { app.scene()->addChild(scene); });
    EXPECT_TRUE(app.stepUntil([&] { return state() == StateId::PartyDead; }, 3000));
}

}  // namespace

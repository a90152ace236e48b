/*
 * Drives a running battle and a few stand-alone layers frame by frame, and checks what is shown,
 * how long it lasts and which state the battle is in afterwards. The battle tests change the
 * sample models, call start(), poke a layer or force a state, then step the app until the battle
 * answers. Where time matters they look twice, once while the effect is still under way and once
 * after it. The tutorial and log tests build their own layer and put it into the scene instead.
 * Sample values are set before start() where the battle needs them from its first frame.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Message/LogList.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

class AnimationLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    AnimationLayer* layer() { return scene->getAnimationLayer(); }
};

// Notes the type of what it hears in order of arrival, so a test can compare the whole list and
// catch a message that is doubled or out of place.
struct Listener : IStateDelegate {
    void hear(Message* message) { heard.push_back(message->GetType()); }
    std::vector<int> heard;
};

}  // namespace

TEST_F(AnimationLayerTest, AWarningOfABossEndsWithAMessage) {
    start();
    Listener listener;
    battle().GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, &listener, &Listener::hear);
    layer()->startAnimation(AnimationLayer::BOSS);
    // After a second the warning must still run; otherwise the wait below would also pass for an
    // animation that ended at once.
    app.stepSeconds(1);
    EXPECT_TRUE(layer()->isRunning(AnimationLayer::BOSS));
    ASSERT_TRUE(app.stepUntil([&] { return !layer()->isRunning(AnimationLayer::BOSS); }));
    // The end of the animation and the delivery of its message need not fall into the same frame,
    // hence two more frames before the list is compared.
    app.step(2);
    EXPECT_EQ(listener.heard, std::vector<int>{MessageType::BossStartAnimationEnd});
    EXPECT_EQ(state(), StateId::PlayerInput);
}

TEST_F(AnimationLayerTest, UnitsShowTheirSkillsOneAfterTheOther) {
    Model* skill = SampleBattle::add("UnitSkillModelBase", models.unit);
    skill->SetValue("skill_name", "Blaze");
    Model* line = SampleBattle::add("SkillSerifModel", skill);
    line->SetValue("serif", "Burn!");
    line->SetValue("frame", "giza");
    start();
    struct Row {
        const char* skill;
        int users, shown;
    };
    // An ordinary name is shown once per user, 3 for 3. The name charge_panel_execute_effect shows
    // nothing for its 2 users, and the last row has no user at all. In the latter two the battle
    // must still find its way out of InvokeSkill.
    for (const Row& row : {Row{"Blaze", 3, 3}, Row{"charge_panel_execute_effect", 2, 0}, Row{"", 0, 0}}) {
        SCOPED_TRACE(row.skill);
        skill->SetValue("skill_name", row.skill);
        for (int i = 0; i < row.users; ++i) {
            Message message(MessageType::InvokeSkill);
            // The same unit is queued again and again, so the layer must count the requests and
            // not the different units.
            message.SetValue<UnitNode*>(MessageParameter::SkillUser, PartyNode::currentUnit());
            layer()->addUnitSkillUser(&message);
        }
        battle().ChangeState(StateId::InvokeSkill);
        app.step(2);
        int shown = 0;
        // Just compared, not followed: the node it points to may have left the layer by the next
        // frame.
        const engine::Node* last = nullptr;
        // The limit of 600 frames turns a battle that hangs in InvokeSkill into a failed
        // expectation below instead of an endless loop.
        for (int frame = 0; frame < 600 && state() == StateId::InvokeSkill; ++frame) {
            engine::Node* cutIn = layer()->getChildren().back();
            auto text = [&](const char* name) {
                auto* label = dynamic_cast<engine::Label*>(AppBox::find(cutIn, name));
                return label ? label->getString() : "";
            };
            // A cut-in stays for many frames, so it counts only when the topmost child has changed
            // and has a skill name in it.
            if (cutIn != last && AppBox::find(cutIn, "m_pSkillName001")) {
                ++shown;
                EXPECT_EQ(text("m_pSkillName001"), row.skill);
                EXPECT_EQ(text("serif_ttf"), "Burn!");
            }
            last = cutIn;
            app.step();
        }
        EXPECT_EQ(shown, row.shown);
        EXPECT_NE(state(), StateId::InvokeSkill);
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
    }
}

TEST_F(AnimationLayerTest, MusicFollowsTheBattle) {
    models = SampleBattle(2);
    for (const char* music : {"bgm_id", "boss_bgm_id", "boss_last_bgm_id"}) models.area->SetValue(music, 1);
    start();
    auto music = [] { return Quorvane::AudioManager::getInstance()->getPlayingBGMName(); };
    // Looked up anew at each use, because the battle moves on to the boss floor halfway through
    // the test.
    auto floor = [&] { return scene->getBattleLayer()->getAreaLayer()->getFloorLayer(); };
    EXPECT_EQ(music(), "BGM/BattleNormal0001.cks");
    floor()->getEnemyLayers().front()->suddenDeath();
    battle().ChangeState(StateId::EnemyDeadJudge);
    ASSERT_TRUE(waitFor(StateId::BossFloorStart));
    ASSERT_TRUE(waitFor(StateId::PlayerInput));
    EXPECT_EQ(music(), "BGM/BattleBoss0001.cks");
    // 75 leaves the boss alive; the next test needs 25 more to finish it.
    floor()->getEnemyLayers().front()->getEnemyNode()->damaged(75, false);  // its last stand
    floor()->startDamageAnimation(0.2f);
    app.stepSeconds(0.5f);
    EXPECT_EQ(music(), "BGM/BattleBoss0001.cks");  // fades
    // Together 1.1 seconds after the blow: the old track is still named at 0.5 and the new one by
    // now.
    app.stepSeconds(0.6f);
    EXPECT_EQ(music(), "BGM/BattleBossLast0001.cks");
}

TEST_F(AnimationLayerTest, ABossThatDiesAtOnceHasNoLastStand) {
    for (const char* music : {"boss_bgm_id", "boss_last_bgm_id"}) models.area->SetValue(music, 1);
    start();
    FloorLayer* floor = scene->getBattleLayer()->getAreaLayer()->getFloorLayer();
    floor->getEnemyLayers().front()->getEnemyNode()->damaged(75, false);
    floor->startDamageAnimation(0.2f);
    app.stepSeconds(0.5f);
    // The second blow falls while the music is still changing. At 1.1 seconds, when the test above
    // has the last track, the boss track must still be the one playing.
    floor->getEnemyLayers().front()->getEnemyNode()->damaged(25, false);
    app.stepSeconds(0.6f);
    EXPECT_EQ(Quorvane::AudioManager::getInstance()->getPlayingBGMName(), "BGM/BattleBoss0001.cks");
}

TEST_F(AnimationLayerTest, TheTutorialLeavesTimeToRead) {
    start();
    // On in both passes, so that the tutorial progress alone makes the difference.
    engine::SettingsStore::setBool("AUTO_SKIP_MESSAGE", true);
    const int progress = My::player()->getTutorialProgress();
    for (bool isTutorial : {true, false}) {
        SCOPED_TRACE(isTutorial);
        My::player()->setTutorialProgress(isTutorial ? 1 : 0);
        AnimationLayer* layer = AnimationLayer::create();
        app.scene()->addChild(layer);
        bool isRead = false;
        layer->setEnemySkillDescription("Beware!");
        layer->showEnemySkillDescription([&] { isRead = true; });
        app.stepSeconds(0.5f);
        EXPECT_EQ(isRead, !isTutorial);
        // In the tutorial pass the callback is still waiting and refers to isRead, which ends with
        // this pass, so the layer has to go first.
        layer->removeFromParent();
    }
    // The player is reached through a static call and is not rebuilt by this test, so the old
    // progress is put back.
    My::player()->setTutorialProgress(progress);
}

// New lines come on top. Who looks at them goes on doing so; who has scrolled down keeps his place.
TEST_F(AnimationLayerTest, TheLogKeepsItsReadersPlace) {
    LogList* log = LogList::create(Size(640, 1136), 25, false);
    app.scene()->addChild(log);
    std::vector<LogList::Entry> lines(30, {"a line", ""});
    log->show(lines);
    Quorvane::ScrollView* view = nullptr;
    for (Node* child : log->getChildren().back()->getChildren()) {
        // The pointer is used again after further calls of show(), which therefore has to refill
        // this view and not replace it.
        if (auto* found = dynamic_cast<Quorvane::ScrollView*>(child)) view = found;
    }
    ASSERT_NE(view, nullptr);
    const auto addLine = [&] {
        lines.push_back({"news", ""});
        log->show(lines);
        return view->getContentOffset().y;
    };
    EXPECT_EQ(view->getGLContentOffset().y, 0);
    const float newest = view->getContentOffset().y;
    // A reader at the newest line has a GL offset of 0. The other offset depends on the length of
    // the list and must drop by more than 20 to keep the new line in sight.
    EXPECT_LT(addLine(), newest - 20) << "the top of a longer list";
    view->setGLContentOffset({0, 200});
    const float read = view->getContentOffset().y;
    // Away from the top this offset has to stay exactly as it was, or the text would slide under
    // the reader's eyes.
    EXPECT_EQ(addLine(), read);
}

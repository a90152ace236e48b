// How effects are played: whatever their files lack, the next one is shown and the battle goes on.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <gmock/gmock.h>

#include <functional>

using namespace Battle;
using testing::ElementsAre;

namespace {

TEST(EffectLayerTest, LayoutsAndMoviesAreHeardTheSameWay) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    const std::string files[] = {
        app.write("a.ccbi", R"({"class": "UILayer", "timelines": [{"name": "Default Timeline", "auto": true,
            "length": 1, "events": [[0.5, "DAMAGE"], [0.8, "DAMAGE"]]}]})"),
        app.write("a.lwf",
                  R"({"size": [4, 4], "fps": 10, "frames": 10, "events": [[5, "DAMAGE"], [8, "DAMAGE"]]})")};
    for (const std::string& file : files) {
        EffectLayer* effect = EffectLayer::create(file);
        ASSERT_NE(effect, nullptr) << file;
        std::vector<std::string> notes;
        effect->addEventHandler("DAMAGE", [&](EffectLayer*) { notes.push_back("first"); });
        effect->addEventHandler("DAMAGE", [&](EffectLayer*) { notes.push_back("second"); });
        effect->addTimelineEndHandler([&](EffectLayer*, const std::string&) { notes.push_back("end"); });
        effect->setRemoveByComplete(true);
        EXPECT_FLOAT_EQ(effect->getEventFirstOcurrenceTime("DAMAGE"), 0.5f) << file;
        EXPECT_EQ(effect->getEventFirstOcurrenceTime("NEXT"), -1) << file;
        app.scene()->addChild(effect);
        app.stepSeconds(1.2f);
        EXPECT_THAT(notes, ElementsAre("first", "second", "first", "second", "end")) << file;
        EXPECT_EQ(app.scene()->getChildrenCount(), 0) << file;
    }
    for (const char* file : {"", "a", "a.CCBI", "missing.ccbi", "missing.lwf"})
        EXPECT_EQ(EffectLayer::create(file), nullptr) << file;
}

class EffectQueueTest : public RunningBattle<BattleSceneBase> {
protected:
    using Layer = BattleEffectLayer;
    using Type = Layer::EffectType;

    EffectQueueTest() {
        auto paths = pathsBefore;
        paths.insert(paths.begin(), app.dataFolder());  // files of the test before those of the game
        engine::Files::setSearchPaths(paths);
    }
    ~EffectQueueTest() override { engine::Files::setSearchPaths(pathsBefore); }

    Layer& layer() { return *scene->getEffectLayer(); }
    void writeEffect(const std::string& id, const std::string& timeline) {
        app.write(EffectResourceManager::getInstance()->getSkillFileName(id),
                  R"({"class": "UILayer", "timelines": [{"name": "Default Timeline", "auto": true, )" +
                      timeline + "}]}");
    }
    static DamageInfo recordOf(CharacterNode* target, const std::string& id) {
        DamageInfo record;
        record.target = target;
        record.animationId = id;
        return record;
    }
    static CharacterNode* enemy() {
        return BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
    }

    const std::vector<std::string> pathsBefore = engine::Files::getSearchPaths();
};

TEST_F(EffectQueueTest, EntriesAreShownOneAfterTheOtherWhateverTheyLack) {
    start();
    ASSERT_TRUE(app.stepUntil([&] { return !layer().isEffectRunning(); }, 600));
    writeEffect("enemy_kamikaze", R"("length": 0.5)");                              // no events
    writeEffect("enemy_critical", R"("length": 0.5, "next": "Default Timeline")");  // no end
    layer().addEffect({Type::ENEMY_ENHANCE, {}});
    layer().addEffect({Type::ENEMY_ENHANCE, {recordOf(enemy(), "enemy_kamikaze")}});
    layer().addEffect({Type::ENEMY_ENHANCE, {recordOf(enemy(), "enemy_critical")}});
    layer().addEffect({Type::PARTY_STATUS, {}});
    EXPECT_TRUE(battle().isTransitionLocked());
    layer().startExplosionPoisonShot(Vec2(300, 300), 5);  // meanwhile, beside the queue
    app.stepSeconds(0.4f);
    EXPECT_TRUE(layer().isEffectRunning());
    EXPECT_TRUE(app.stepUntil([&] { return !layer().isEffectRunning(); }, 900));
    app.step(2);
    EXPECT_FALSE(battle().isTransitionLocked());
}

TEST_F(EffectQueueTest, WhatFollowsAnEffectHoldsTheBattleToo) {
    start();
    ASSERT_TRUE(app.stepUntil([&] { return !layer().isEffectRunning(); }, 600));
    writeEffect("enemy_resurrection", R"("length": 0.5, "events": [[0.2, "DAMAGE"], [0.3, "CONNECT"]])");
    writeEffect("enemy_resurrection_target", R"("length": 1)");
    int hits = 0;
    layer().playChain(
        "enemy_resurrection", {recordOf(enemy(), "")}, [&] { ++hits; }, BattleManager::holdState());
    app.stepSeconds(0.25f);
    EXPECT_EQ(hits, 1);
    app.stepSeconds(0.9f);
    EXPECT_TRUE(battle().isTransitionLocked());
    app.stepSeconds(0.3f);
    EXPECT_FALSE(battle().isTransitionLocked());
    EXPECT_EQ(hits, 1);
}

// ---- What acts of a battle show ----

class ActsTest : public EffectQueueTest {
protected:
    void start() {
        EffectQueueTest::start();
        ASSERT_TRUE(app.stepUntil([&] { return !battle().isTransitionLocked(); }, 600));
    }
    template <class Records>
    void post(int type, const Records& records, const char* animation = "") {
        auto* message = new Message(type);
        message->SetValue(MessageParameter::DamageInfos, records);
        message->SetValue(MessageParameter::Animation, std::string(animation));
        battle().PostMessage(message);
    }
    static DamageInfo hit(CharacterNode* from, CharacterNode* to, long long value) {
        DamageInfo record;
        record.invoker = from;
        record.target = to;
        record.value = value;
        return record;
    }
    // Seconds until the battle may go on
    float timeHeld() {
        int frames = 0;
        app.step(2);
        EXPECT_TRUE(app.stepUntil([&] { return ++frames && !battle().isTransitionLocked(); }, 900));
        return static_cast<float>(frames) / 60;
    }
};

TEST_F(ActsTest, AnEnemysBlowsFallOneAfterTheOther) {
    start();
    UnitNode* unit = PartyNode::currentUnit();
    using Records = std::vector<DamageInfo>;
    post(MessageType::SimpleEnemyAttack,
         Records{hit(enemy(), unit, 100), hit(enemy(), unit, 200), hit(enemy(), unit, 300)}, "sequential");
    EXPECT_NEAR(timeHeld(), 1.65f, 0.15f);
}

TEST_F(ActsTest, ASpreadAttackEndsHoweverOftenItHitsAUnitAndMeetsItsWall) {
    start();
    UnitNode* unit = PartyNode::currentUnit();
    auto* wall = new DamageBarrierStatusNode;
    Model* model = SampleBattle::add("StatusModelBase", nullptr);
    wall->bind(&battle(), model);
    wall->setWallValue(500);
    wall->setBarrierHP(500);
    model->SetValue("default_max_hp", 500.0f);
    battle().AddChildNow(unit, wall);
    app.step(2);
    std::vector<DamageInfo> records{hit(enemy(), unit, 200), hit(enemy(), unit, 100)};
    for (UnitNode* other : PartyNode::ofBattle()->getUnitList()) {
        if (other != unit) records.push_back(hit(enemy(), other, 40));
    }
    records.front().animationId = "enemy_spread";
    post(MessageType::SimpleEnemyAttack, records, "parallel");
    EXPECT_LT(timeHeld(), 4);
    EXPECT_EQ(wall->getWallValue(), 200);

    // What the wall takes doesn't shake the screen.
    records = {hit(enemy(), unit, 100)};
    records.front().animationId = "enemy_spread";
    post(MessageType::SimpleEnemyAttack, records, "parallel");
    app.step(2);
    EXPECT_TRUE(app.stepUntil(
        [&] {
            EXPECT_EQ(scene->getPosition(), engine::Vec2());
            return !battle().isTransitionLocked();
        },
        900));
    EXPECT_EQ(wall->getWallValue(), 100);
}

TEST_F(ActsTest, AFieldGoesFirstAndTheStrikeFollows) {
    start();
    using Records = std::vector<DamageInfo>;
    DamageInfo field = hit(PartyNode::currentUnit(), PartyNode::currentUnit(), 0);
    field.animationId = "ostrel_field";
    DamageInfo blow = hit(PartyNode::currentUnit(), enemy(), 70);
    blow.animationId = "damage_all_red03";
    post(MessageType::PlayAnimation, Records{field});
    post(MessageType::SkillEffectAnimation, Records{blow});
    const float both = timeHeld();
    EXPECT_GT(both, 1.5f);
    EXPECT_LT(both, 4);
}

TEST_F(ActsTest, ABlowIsSeenBeforeWhatItInfectsWith) {
    start();
    writeEffect("sp_boost_one02", R"("length": 1, "events": [[0.1, "CONNECT"]])");
    DamageInfo blow = hit(PartyNode::currentUnit(), enemy(), 70), infection = blow;
    blow.animationId = "damage_all_red03";
    infection.animationId = "sp_boost_one02";
    post(MessageType::DummyEnchantEffect, std::vector<DamageInfo>{infection});  // the skill tells of it first
    post(MessageType::SkillEffectAnimation, std::vector<DamageInfo>{blow});
    // Frames in which an effect has come
    std::vector<int> came;
    const std::function<int(engine::Node*)> countEffects = [&](engine::Node* node) {
        int count = dynamic_cast<EffectLayer*>(node) != nullptr;
        for (engine::Node* child : node->getChildren()) count += countEffects(child);
        return count;
    };
    for (int frame = 0, before = 0; frame < 120; ++frame) {
        app.step();
        const int now = countEffects(scene);
        if (now > before) came.push_back(frame);
        before = now;
    }
    ASSERT_EQ(came.size(), 2u);
    EXPECT_GT(came[1] - came[0], 30) << "it shows while the blow still falls";
}

TEST_F(ActsTest, TheUnitsAnswersAreSeenOnceEach) {
    start();
    DamageController* damages = battle().getDamageController();
    DamageInfo answer = hit(PartyNode::currentUnit(), enemy(), 30);
    answer.animationId = "damage_one_red01";
    damages->addPlayerCounterDamage({answer, answer});
    post(MessageType::SimpleEnemyAttack, std::vector<DamageInfo>{hit(enemy(), PartyNode::currentUnit(), 10)},
         "sequential");
    EXPECT_GT(timeHeld(), 2) << "the answers hold the battle, too";
    EXPECT_TRUE(damages->getPlayerCounterDamageList().empty());
}

TEST_F(ActsTest, UnitsAreStrengthenedOneAfterTheOtherAsTheyStand) {
    for (int index : {2, 3}) {
        Model* unit = SampleBattle::add("UnitModel", models.unit->GetParent());
        unit->SetValue("index", index);
        unit->SetValue("attribute", index);
        unit->SetValue("max_hp", 100LL);
    }
    start();
    writeEffect("sp_boost_one02", R"("length": 2, "events": [[0.3, "CONNECT"]])");
    std::vector<DamageInfo> records;
    std::vector<float> places;
    for (UnitLayer* panel : scene->getPartyLayer()->getUnitLayers()) {
        places.push_back(layer().convertToNodeSpace(panel->getWorldPos()).x);
        records.insert(records.begin(), recordOf(panel->getUnitNode(), "sp_boost_one02"));
    }
    ASSERT_GE(places.size(), 2u);
    layer().addEffect({Type::PARTY_ENHANCE, records});
    std::vector<float> shown;
    for (std::size_t i = 0; i < places.size(); ++i) {
        app.stepSeconds(0.2f);
        shown.clear();
        for (engine::Node* child : layer().getChildren()) {
            if (dynamic_cast<EffectLayer*>(child)) shown.push_back(child->getPositionX());
        }
        EXPECT_EQ(shown.size(), i + 1);
        app.stepSeconds(0.1f);
    }
    EXPECT_EQ(shown, places);
    EXPECT_LT(timeHeld(), 2.2f);
}

TEST_F(ActsTest, AnEffectThatNamesItselfAsTheNextEnds) {
    start();
    layer().addEffect({Type::PARTY_ENHANCE, {recordOf(PartyNode::currentUnit(), "enemy_spread_unit01")}});
    EXPECT_LT(timeHeld(), 5);
}

class PartyGaugeTest : public ActsTest {
protected:
    void start() {
        models.unit->SetValue("max_hp", 1000LL);
        ActsTest::start();
        PartyNode::ofBattle()->setCurrentHp(900);
        app.step(2);
        ASSERT_EQ(shownHp(), 900);
    }
    int shownHp() {
        return std::stoi(
            dynamic_cast<engine::Label*>(AppBox::find(scene->getPartyLayer(), "nowHP"))->getString());
    }
    void lose(const char* how, long long points) {
        PartyNode::ofBattle()->damaged(points);
        auto* message = new Message(MessageType::PartyDamage);
        message->SetValue(MessageParameter::DamageType, std::string(how));
        message->SetValue(MessageParameter::DamageInfos,
                          std::vector<DamageInfo>{hit(nullptr, nullptr, points)});
        battle().PostMessage(message);
    }
    void heal(long long points) {
        PartyNode::ofBattle()->setHealHp(points);
        auto* message = new Message(MessageType::Heal);
        message->SetValue(MessageParameter::Heal, points);
        battle().PostMessage(message);
    }
};

TEST_F(PartyGaugeTest, EachLossCountsOnceThoughThePartyHasLostAllAtOnce) {
    start();
    lose("poison", 200);
    lose("field_damage", 300);
    int least = 900;
    for (int frame = 0; frame < 300; ++frame) {
        app.step();
        least = std::min(least, shownHp());
    }
    EXPECT_EQ(least, 400);
    EXPECT_EQ(shownHp(), 400);
}

TEST_F(PartyGaugeTest, TheBattleGoesOnWhileItCounts) {
    start();
    lose("spend", 100);
    EXPECT_LT(timeHeld(), 0.1f);
    EXPECT_GT(shownHp(), 800);
    heal(50);
    EXPECT_NEAR(timeHeld(), 0.7f, 0.1f);
    EXPECT_LT(shownHp(), 850);
    app.stepSeconds(1);
    EXPECT_EQ(shownHp(), 850);
}

TEST_F(PartyGaugeTest, ItEndsAtWhatThePartyHasWhateverWasShown) {
    start();
    heal(50);
    PartyNode::ofBattle()->setCurrentHp(500);  // as an ability that shows nothing
    timeHeld();
    app.step(2);
    EXPECT_EQ(shownHp(), 500);
    app.stepSeconds(1);
    EXPECT_EQ(shownHp(), 500);
}

TEST(FeverShotsTest, TheyAddUpToTheAttack) {
    const struct {
        long long value;
        int count;
        std::vector<long long> shots;
    } rows[] = {{10, 4, {4, 2, 2, 2}}, {3, 5, {1, 1, 1}}, {0, 3, {}}, {5, 0, {}}};
    for (const auto& row : rows) {
        DamageInfo record;
        record.value = row.value;
        record.attackCount = row.count;
        std::vector<long long> values;
        int lasts = 0;
        for (const DamageInfo& shot : BattleEffectLayer::splitIntoShots(record)) {
            values.push_back(shot.value);
            lasts += shot.isLastHit;
        }
        EXPECT_EQ(values, row.shots);
        EXPECT_EQ(lasts, !row.shots.empty());
    }
}

}  // namespace

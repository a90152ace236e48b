// How effects are played: whatever their files lack, the next one is shown and the battle goes on.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Effect/EffectLayer.h"
#include "platform/engine/base/Files.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <gmock/gmock.h>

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

}  // namespace

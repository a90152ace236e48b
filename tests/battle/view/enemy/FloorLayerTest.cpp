/*
 * Checks how a floor places its enemies, where it puts effects and the target's mark, and in what
 * order the dead leave. Enemies are added to the models first and start() builds the scene from
 * them, so addEnemy belongs before it. Two counts are in use: the target index starts at 0, while
 * getEnemyLayerAtIndex takes the index given in the model, which starts at 1.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Unit/Skill/SkillEffects.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <algorithm>

using namespace Battle;

namespace {

class FloorLayerTest : public RunningBattle<BattleSceneBase> {
protected:
    // One enemy more for each size but the first; gives its form.
    Model* addEnemy(int size) {
        Model* floor = models.area->children().front();
        const int index = ++enemies;
        // The sample brings one enemy with one form, so the first call fills those in and later
        // calls add new models.
        Model* enemy = index == 1 ? floor->children().front() : SampleBattle::add("EnemyModel", floor);
        enemy->SetValue("index", index);
        Model* form =
            index == 1 ? enemy->children().front() : SampleBattle::add("EnemyStateDataModel", enemy);
        form->SetValue("hp", 100LL);
        form->SetValue("max_hp", 100LL);
        form->SetValue("turn", 9);
        form->SetValue("speed", 9);
        form->SetValue("size", size);
        return form;
    }
    FloorLayer* floor() { return scene->getBattleLayer()->getAreaLayer()->getFloorLayer(); }

    int enemies = 0;
};

struct Row {
    std::vector<int> sizes;
    std::vector<float> centres, heights, effects;  // the last as a share of the enemy's height
};

class FloorOrderTest : public FloorLayerTest, public testing::WithParamInterface<Row> {};

}  // namespace

TEST_P(FloorOrderTest, EnemiesStandSideBySide) {
    const Row& row = GetParam();
    for (int size : row.sizes) addEnemy(size);
    start();
    for (std::size_t i = 0; i < row.sizes.size(); ++i) {
        SCOPED_TRACE(i);
        EnemyLayer* enemy = floor()->getEnemyLayers().at(i);
        const Size size = enemy->getContentSize();
        // A layer's position is its left edge, so half the width leads to the centre.
        EXPECT_NEAR(enemy->getPosition().x + size.width / 2, row.centres[i], 0.01f);
        EXPECT_EQ(enemy->getPosition().y, row.heights[i]);
        engine::Node* effect = engine::Node::create();
        floor()->addEffectLayer(enemy, effect, SkillEffectPlace::Enemy);
        EXPECT_NEAR(effect->getPosition().x, row.centres[i], 0.01f);
        EXPECT_NEAR(effect->getPosition().y, row.heights[i] + size.height * row.effects[i], 0.01f);
    }
}

INSTANTIATE_TEST_SUITE_P(Sizes, FloorOrderTest,
                         testing::Values(Row{{20, 20}, {213.333f, 426.667f}, {0, 0}, {0.55f, 0.55f}},
                                         Row{{15, 30, 15}, {80, 320, 560}, {50, 0, 50}, {0.6f, 0.5f, 0.6f}},
                                         Row{{60}, {320}, {0}, {0.5f}},
                                         Row{{30, 30, 30}, {0, 320, 640}, {0, 0, 0}, {0.5f, 0.5f, 0.5f}}));

TEST_F(FloorLayerTest, TheTargetsMarkMovesWithItsEnemy) {
    addEnemy(20);
    addEnemy(20);
    start();
    BattleNode::getInstance()->setTargetEnemyIndex(1);
    floor()->updateTargetCircle();
    const auto& nodes = floor()->getChildren();
    auto mark =
        std::find_if(nodes.begin(), nodes.end(), [](Node* node) { return node->getLocalZOrder() == 3; });
    ASSERT_NE(mark, nodes.end());
    EXPECT_NEAR((*mark)->getPositionX(), 426.667f, 0.01f);

    EnemyLayer* other = floor()->getEnemyLayerAtIndex(1);  // becomes larger
    other->getEnemyNode()->getCurrentStateData()->GetModel()->SetValue("size", 30);
    // The layer takes up its new size before the floor arranges the row. The first enemy now needs
    // 320 and the second 213.333, so the row starts at 53.333 and the second centre is 53.333 +
    // 320 + 106.667 = 480.
    other->resetGaugeState();
    floor()->arrangementEnemyLayers();
    EXPECT_NEAR((*mark)->getPositionX(), 480, 0.01f);

    // The last target is 1, the layer with index 2. Fades cut short on the way must not leave the
    // mark half transparent or the first enemy's circle on show.
    for (int target : {0, 1, 0, 1}) {  // faster than a mark fades
        BattleNode::getInstance()->setTargetEnemyIndex(target);
        floor()->updateTargetCircle();
        app.step(3);
    }
    app.stepSeconds(1);
    EXPECT_FALSE(floor()->getEnemyLayerAtIndex(1)->isTargetCircleVisible());
    EXPECT_TRUE(floor()->getEnemyLayerAtIndex(2)->isTargetCircleVisible());
    EXPECT_EQ((*mark)->getOpacity(), 255);
}

TEST_F(FloorLayerTest, WhoHasALastSkillDiesAfterTheOthers) {
    Model* skill = SampleBattle::add("EnemySkillModelBase", addEnemy(20));
    skill->SetValue("invoke_own_dead_target_id", 0);
    skill->SetValue("skill_name", "Curse");
    addEnemy(20);
    addEnemy(20);
    start();
    EnemyLayer *cursing = floor()->getEnemyLayerAtIndex(1), *other = floor()->getEnemyLayerAtIndex(2);
    // Two die together and the third lives. The one without a last skill goes first, then the
    // skill's message is shown, and only after that does its owner leave, with the battle locked
    // until then.
    for (EnemyLayer* enemy : {cursing, other}) enemy->suddenDeath();
    battle().ChangeState(StateId::EnemyDeadJudge);
    ASSERT_TRUE(app.stepUntil([&] { return other->isFinishDeadAnimation(); }, 300));
    EXPECT_FALSE(cursing->getEnemyNode()->isSoulEnemyLayer());
    ASSERT_TRUE(app.stepUntil([&] { return scene->getAnimationLayer()->isMessageShowed(); }, 60));
    EXPECT_FALSE(cursing->getEnemyNode()->isSoulEnemyLayer());
    EXPECT_TRUE(battle().isTransitionLocked());
    ASSERT_TRUE(app.stepUntil([&] { return cursing->isFinishDeadAnimation(); }, 600));
    EXPECT_TRUE(app.stepUntil([&] { return !battle().isTransitionLocked(); }, 60));
    EXPECT_TRUE(floor()->getEnemyLayerAtIndex(3)->isVisibleLayer());
    EXPECT_FALSE(floor()->isAllHiddenLayer());
}

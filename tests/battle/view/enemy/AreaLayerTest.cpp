/*
 * Drives a whole running battle to check the area layer: how it swaps its floor, and when its glow
 * is on. Both tests start the battle and then watch the layer taken from the scene. The second
 * steps the app until a state or a look is reached, with a limit on the steps so that a failure
 * cannot hang.
 */
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "tests/battle/view/scene/RunningBattle.h"

using namespace Battle;

namespace {

using AreaLayerTest = RunningBattle<BattleSceneBase>;

TEST_F(AreaLayerTest, ShowsOneFloorAtATime) {
    start();
    AreaLayer* area = scene->getBattleLayer()->getAreaLayer();
    // This reference keeps the old floor alive once it has left the tree, so that its parent can
    // still be asked for.
    RefPtr<FloorLayer> first = area->getFloorLayer();
    const int children = area->getChildrenCount();
    area->beginAppearEnemy();
    EXPECT_EQ(first->getParent(), nullptr);
    EXPECT_EQ(area->getFloorLayer()->getParent(), area);
    EXPECT_EQ(area->getChildrenCount(), children);
}

TEST_F(AreaLayerTest, GlowsFromTheFirstCrashSkillUntilThePartyHasStruck) {
    SampleBattle::add("BombSkillModelBase", models.unit)->SetValue("skill_name", "Crash");
    start();
    AreaLayer* area = scene->getBattleLayer()->getAreaLayer();
    EXPECT_FALSE(area->getAttackBackParticle()->isVisible());
    scene->skipPlayerInput();
    ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 600));
    // Posted by hand with the current unit as the one invoker, so no puzzle has to be played to
    // get here.
    auto* message = new Message(MessageType::PartyAttackSequence);
    message->SetValue(MessageParameter::InvokerList,
                      std::vector<DamageController::CrashSkillUserInfo>{{PartyNode::currentUnit(), 1, 1}});
    battle().PostMessage(message);
    EXPECT_TRUE(app.stepUntil([&] { return area->getAttackBackParticle()->isVisible(); }, 90));
    // The check below means nothing before the party's attack is over, hence the ASSERT.
    ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::PartyAttack; }, 600));
    EXPECT_FALSE(area->getAttackBackParticle()->isVisible());
}

}  // namespace

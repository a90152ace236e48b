/*
 * Steps effects by hand with chosen time spans and checks when they start, end and call back. The
 * fixture is itself the listener of the callback effects, so the tests read the progress from its
 * counter and from the children of the target node. Time passes only through updates, made on the
 * manager, on an effect or by the frames of a scene.
 */
#include "libs/framework/Battle/DefaultScene.h"
#include "libs/framework/Battle/Effect/EffectManager.h"
#include "libs/framework/Battle/Effect/EffectNode.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/node/Scene.h"
#include "tests/battle/Framework/BattleMachine.h"
#include "tests/support/AppBox.h"

using namespace Drelm::Framework::Battle::Effect;

namespace {

class EffectTest : public testing::Test, public CallbackEffectListener {
protected:
    void OnEffectCallback(CallbackEffect*) override { ++calls; }

    AppBox app;
    RefPtr<Node> target = Node::create();
    EffectManager manager;
    int calls = 0;
};

}  // namespace

TEST_F(EffectTest, EffectsPlayInTurnAndTogether) {
    auto* both = new ConcurrentEffect;
    both->AddEffect(new DelayTimeEffect(1));
    both->AddEffect(new ParticleEffect("debug/fire.plist", {100, 0}, 2, 0.5f));
    auto* sequence = new SequentialEffect;
    sequence->AddEffect(new CallbackEffect(this));
    sequence->AddEffect(both);
    sequence->AddEffect(new CallbackEffect(this));
    sequence->AddEffect(new CallbackEffect(this));
    manager.StartEffect(sequence, target, {10, 20});
    // Starting alone calls nobody back. The first callback comes with the first update.
    EXPECT_EQ(calls, 0);
    manager.Update(0.5f);
    EXPECT_EQ(calls, 1);
    ASSERT_EQ(target->getChildrenCount(), 1);
    // The start position and the effect's own offset add up: 10 + 100 and 20 + 0.
    EXPECT_EQ(target->getChildren().at(0)->getPosition(), Vec2(110, 20));
    // This makes 1.5 seconds in all: the delay of 1 is over, but the particles still hold the
    // group and with it the rest of the sequence.
    manager.Update(1);
    EXPECT_EQ(calls, 1);
    manager.Update(0.5f);
    // The group ends at 2 seconds, and both callbacks behind it run in that same update.
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(target->getChildrenCount(), 0);
    app.step();
    EXPECT_EQ(target->getReferenceCount(), 1u) << "the manager lets its target go";
}

TEST_F(EffectTest, EmptyGroupsEndByThemselves) {
    SequentialEffect sequence;
    sequence.Start(target, {});
    EXPECT_FALSE(sequence.IsRunning());
    ConcurrentEffect group;
    group.Start(target, {});
    EXPECT_TRUE(group.IsRunning());
    // An empty group notices its end only in an update, though one without any time is enough,
    // while an empty sequence is over as soon as it starts.
    group.Update(0);
    EXPECT_FALSE(group.IsRunning());
}

TEST_F(EffectTest, ASceneRunsItsManager) {
    using namespace battletest;
    registerFighter();
    auto* machine = new Machine({{1, new DiaryState}}, new FighterModel("R"));
    machine->currentState = machine->GetState(1);
    RefPtr<DefaultScene> scene = new DefaultScene(machine);
    // The RefPtr holds its own reference, so the one from new is given back here.
    scene->release();
    ASSERT_TRUE(scene->init());
    app.scene()->addChild(scene);
    takeDiary();
    app.step(2);
    EXPECT_EQ(takeDiary(), "U U");
}

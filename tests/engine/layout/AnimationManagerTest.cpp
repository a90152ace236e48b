/*
 * Plays timelines from small JSON layouts, frame by frame, and checks what they do to the nodes
 * and report to the delegate. Most tests load a layout, start a timeline with run(), advance with
 * app.step() and then compare node properties with the notes that the TestLayer wrote. Keys at
 * time 0 take effect inside run(), while later keys and events need steps. A step is a sixtieth of
 * a second unless a length is given, and the first one after run() counts no time, so 7 steps play
 * 6/60 = 0.1 s.
 */
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/TimelineActions.h"
#include "platform/engine/runtime/Director.h"
#include "tests/engine/layout/LayoutFixture.h"

using engine::AnimationManager;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// "start" leads on to "loop", which follows itself; "still" sets one key; "once" ends.
const char* const kLayout = R"({"class": "TestLayer", "children": [
    {"class": "Node", "name": "flash", "opacity": 200, "pos": [10, 20]}, "Node other"],
  "timelines": [
    {"name": "start", "length": 0.4, "next": "loop",
     "keys": {"flash": {"opacity": [[0, 0], [0.2, 100]], "pos": [[0, ["50%", 0]], [0.4, ["50%+100", 50]]]}},
     "events": [[0.2, "DAMAGE"], [0.4, "LAST"]]},
    {"name": "loop", "length": 0.5, "next": "loop", "keys": {"flash": {"rotation": [[0, 0], [0.5, 360]]}}},
    {"name": "still", "length": 1, "keys": {"flash": {"opacity": [[0, 50]], "visible": [[0, false], [0.5, true]]}}},
    {"name": "once", "length": 0.1, "events": [[0.05, "A"], [0.05, "B"], [0.1, "C"]]},
    {"name": "empty"}]})";

}  // namespace

class AnimationManagerTest : public LayoutTest {
protected:
    // The pointers are borrowed: the scene keeps the layer alive, so a test that takes it out for
    // longer needs a reference of its own. flash is null if the layout names no such node.
    void load(const char* json = kLayout) {
        layer = show(json);
        manager = layer->manager;
        flash = (*layer)["flash"];
    }
    std::string runningName() const { return manager->running() ? manager->running()->name : ""; }

    TestLayer* layer = nullptr;
    AnimationManager* manager = nullptr;
    Node* flash = nullptr;
};

TEST_F(AnimationManagerTest, PlaysKeysEventsAndFollowUps) {
    load();
    EXPECT_EQ(manager->timelines().size(), 5u);
    // None of the five timelines is marked "auto", and -1 stands for that.
    EXPECT_EQ(manager->autoPlayId(), -1);
    // Unknown names and ids are passed over and leave nothing running.
    manager->run("nothing of that name");
    manager->run(99);
    EXPECT_EQ(manager->running(), nullptr);

    manager->run("start");
    EXPECT_EQ(flash->getOpacity(), 0);  // at once, inside the call
    // "50%" is taken from the parent size that read() passes, so x starts at half of 640.
    EXPECT_EQ(flash->getPosition(), Vec2(320, 0));
    // After 0.1 s opacity is halfway from 0 to 100, since its keys lie 0.2 s apart. Position needs
    // 0.4 s, so x has done a quarter of the way from 320 to 420, which is 345.
    app.step(7);  // the first step counts no time
    EXPECT_EQ(flash->getOpacity(), 50);
    EXPECT_NEAR(flash->getPosition().x, 345, 0.1f);
    EXPECT_THAT(layer->notes, IsEmpty());
    app.step(6);
    EXPECT_EQ(flash->getOpacity(), 100);
    flash->setOpacity(7);  // after its last key a property is left alone
    // This makes 25 steps, 24 of them counted: exactly the 0.4 s of "start". Its end and the start
    // of "loop" fall into the same step, and as "loop" has no keys for opacity or position, both
    // go back to what the file says, even over the 7 set above.
    app.step(12);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event DAMAGE", "event LAST", "end start"));
    EXPECT_EQ(manager->lastCompletedName(), "start");
    EXPECT_EQ(runningName(), "loop");
    EXPECT_EQ(flash->getOpacity(), 200);  // back to the file's value
    EXPECT_EQ(flash->getPosition(), Vec2(10, 20));

    // A follow-up loses no frame at its start, unlike run(): 15 steps are 0.25 s, half of a lap,
    // so 180 degrees.
    app.step(15);
    EXPECT_NEAR(flash->getRotation(), 180, 0.1f);
    app.step(15 + 30 * 9);  // ten laps of exactly half a second
    EXPECT_THAT(layer->takeNotes(), testing::AllOf(testing::SizeIs(10), testing::Each("end loop")));
}

TEST_F(AnimationManagerTest, WhatCallersSetAfterTheStartLasts) {
    load();
    manager->run("still");
    EXPECT_EQ(flash->getOpacity(), 50);
    EXPECT_FALSE(flash->isVisible());
    // run() has already written the keys at time 0 and they are not written again, so values set
    // after the call hold until a later key is due.
    flash->setOpacity(255);
    flash->setVisible(true);
    app.step(20);
    EXPECT_EQ(flash->getOpacity(), 255);
    EXPECT_TRUE(flash->isVisible());
    flash->setVisible(false);
    // 39 counted frames are 0.65 s, past the "visible" key at 0.5 s, which now overrides the
    // caller. After the first 20 steps, at about 0.32 s, it was not yet due.
    app.step(20);
    EXPECT_TRUE(flash->isVisible());
}

TEST_F(AnimationManagerTest, AReplacedTimelineNeverReportsAndLeavesOtherActionsAlone) {
    load();
    // This action belongs to the test and not to a timeline. Starting another timeline may stop
    // only what the manager itself put on the node, or released would stay false.
    bool released = false;
    flash->runAction(engine::Sequence::create(engine::DelayTime::create(0.3f),
                                              engine::CallFunc::create([&] { released = true; })));
    manager->run("start");
    app.step(10);
    // "start" is cut off at 0.15 s, before its first event at 0.2 s, so none of its notes may turn
    // up, nor its end. "once" has no keys, so flash goes back to 200.
    manager->run("once");
    EXPECT_EQ(flash->getOpacity(), 200);
    app.step(20);
    EXPECT_EQ(flash->getOpacity(), 200);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event A", "event B", "event C", "end once"));
    EXPECT_EQ(manager->running(), nullptr);
    EXPECT_TRUE(released);
}

TEST_F(AnimationManagerTest, LongFramesSkipNoEventAndLengthZeroEndsInTheNextStep) {
    load();
    manager->run("once");
    app.step(1);
    // One frame far longer than the 0.1 s of "once" still has to deliver the three events in file
    // order before the end.
    app.step(1, 5);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event A", "event B", "event C", "end once"));
    manager->run("empty");
    EXPECT_THAT(layer->notes, IsEmpty());
    // A timeline without a length doesn't end inside run(), so callers never get the end report
    // before the call returns.
    app.step();
    EXPECT_THAT(layer->takeNotes(), ElementsAre("end empty"));
    manager->run("loop");
    app.step();
    app.step(1, 60);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("end loop"));  // one lap a frame
}

TEST_F(AnimationManagerTest, HandlersMayPlayAnotherTimeline) {
    load();
    // The handler runs while the manager is still reporting. "A" and "B" share the time 0.05, so
    // starting "empty" at "A" has to drop "B" of the same step, as well as "C" and the end of
    // "once".
    layer->onNote = [&](const std::string& note) {
        if (note == "event A") manager->run("empty");
        if (note == "end start") manager->run("still");  // wins over the follow-up
    };
    manager->run("once");
    app.step(8);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event A", "end empty"));
    manager->run("start");
    app.step(26);
    EXPECT_EQ(runningName(), "still");
    EXPECT_FALSE(flash->isVisible());
}

TEST_F(AnimationManagerTest, ALayerMayRemoveItselfAtItsEnd) {
    // The three moments are an event with others still due, the last event, and the end report
    // itself; in each the manager must get through the loss of its root.
    for (const char* moment : {"event A", "event C", "end once"}) {
        load();
        layer->onNote = [&](const std::string& note) {
            if (note == moment) layer->removeFromParent();
        };
        std::vector<std::string> last;
        manager->run("once");
        // The layer's destructor detaches the manager. This reference keeps the manager alive
        // beyond that, so that its cleared pointers can be read.
        RefPtr<AnimationManager> held = manager;
        app.step(10);
        EXPECT_EQ(held->getRootNode(), nullptr) << moment;  // the layer is gone
        EXPECT_EQ(held->getDelegate(), nullptr);
    }
}

TEST_F(AnimationManagerTest, StoppingTheRootsActionsSilencesTheLayout) {
    load();
    manager->run("start");
    app.step(3);
    // The timeline's progress hangs on the root's actions, so stopping them ends it without an end
    // report.
    layer->stopAllActions();
    EXPECT_EQ(manager->running(), nullptr);
    app.step(60);
    EXPECT_THAT(layer->notes, IsEmpty());

    // The children's leftovers are cleared by the next start.
    manager->run("start");
    app.step(3);
    // flash is left partway through its fade, and its own actions are not stopped by this call.
    // The next run() has to clear them and restore 200.
    layer->stopAllActions();
    manager->run("empty");
    app.step(3);
    EXPECT_EQ(flash->getOpacity(), 200);

    layer->takeNotes();
    layer->onNote = [&](const std::string& note) {
        if (note != "event A") return;
        // "B" is due at the same time as "A" and must stay unsaid once the root has been stopped
        // in between.
        layer->stopAllActions();
        EXPECT_EQ(manager->running(), nullptr);
    };
    manager->run("once");
    app.step(60);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event A"));

    manager->run("start");  // one node's actions are only its own share
    app.step();
    flash->stopAllActions();
    flash->setOpacity(3);
    // 20 counted frames are 0.33 s: "DAMAGE" at 0.2 s still comes, because events don't depend on
    // flash's actions, and "LAST" at 0.4 s is not yet due.
    app.step(20);
    EXPECT_EQ(flash->getOpacity(), 3);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event DAMAGE"));
}

TEST_F(AnimationManagerTest, WaitsOutsideTheSceneAndPlaysAgainAfterwards) {
    load();
    layer->removeFromParent();
    // From here on this reference keeps the layer alive while it is outside the scene.
    RefPtr<Node> held = layer;
    app.scene()->addChild(layer);
    manager->run("once");
    layer->removeFromParent();  // effects are preloaded this way: no event, no end, nothing left
    app.step(30);
    EXPECT_THAT(layer->notes, IsEmpty());
    EXPECT_EQ(manager->running(), nullptr);
    // Started outside the scene, the timeline waits: the 30 steps don't count, and it plays from
    // its beginning once the layer is added.
    manager->run("once");  // "play, then add" is the usual order
    app.step(30);
    EXPECT_THAT(layer->notes, IsEmpty());
    app.scene()->addChild(layer);
    app.step(8);
    EXPECT_THAT(layer->takeNotes(), ElementsAre("event A", "event B", "event C", "end once"));
}

TEST_F(AnimationManagerTest, ValuesMoveBeforeEventsWhateverElseRunsOnTheRoot) {
    load();
    float at = 0;
    layer->runAction(engine::DelayTime::create(9));  // the root now comes first in the frame
    // At "LAST" x must already be 420, its value at 0.4 s, although the root's actions now run
    // before those of flash. The (1, 1) set at the end survives although "loop" puts flash back to
    // (10, 20), so that reset has to come before the end report.
    layer->onNote = [&](const std::string& note) {
        if (note == "event LAST") at = flash->getPosition().x;
        if (note == "end start") flash->setPosition(Vec2(1, 1));
    };
    manager->run("start");
    app.step(26);
    EXPECT_EQ(at, 420);
    EXPECT_EQ(flash->getPosition(), Vec2(1, 1));
}

TEST_F(AnimationManagerTest, AutoPlayRunsWithoutAnotherHolderAndDiesWithItsRoot) {
    RefPtr<Node> root = read(R"({"class": "Node", "children": [{"class": "Node", "name": "a"}], "timelines": [
        {"name": "x", "auto": true, "length": 1, "next": "x", "keys": {"a": {"opacity": [[0, 0], [1, 255]]},
         ".": {"scale": [[0, 1], [1, [3, 2]]]}}}]})");
    RefPtr<Node> child = root->getChildren()[0];
    // Dropping the reader takes away its hold on the manager, so the running timeline alone must
    // keep the manager alive. 31 steps are 0.5 s: opacity is 127.5, rounded to 128, and the root,
    // addressed as ".", has x scale 2, halfway from 1 to 3.
    reader = nullptr;
    app.scene()->addChild(root);
    app.step(31);
    EXPECT_EQ(child->getOpacity(), 128);
    EXPECT_FLOAT_EQ(root->getScaleX(), 2);
    root->removeFromParent();
    app.scene()->addChild(child);
    root = nullptr;
    app.step(10);
    EXPECT_EQ(child->getReferenceCount(), 2u);  // here and in the scene: no manager is left
}

TEST_F(AnimationManagerTest, SoundsAreWaitsAndSoundActions) {
    // The game replaces the whole action; a child layout asks the file's manager.
    struct Manager : AnimationManager {
        engine::TimedAction* soundAction(const engine::Channel& sounds) override {
            std::string text;
            for (const engine::Keyframe& key : sounds.keys) {
                text += Value(key.time).asString() + ":";
                for (const Value& part : key.value.asVector()) text += part.asString() + ",";
            }
            asked.push_back(text);
            return AnimationManager::soundAction(sounds);
        }
        std::vector<std::string> asked;
    };
    std::string path = app.write("sounds.ccbi", R"({"class": "TestLayer", "children": [{"class": "TestLayer",
        "name": "inner", "timelines": [{"name": "i", "auto": true, "sounds": [[0, "sse_001"]]}]}],
        "timelines": [{"name": "o", "auto": true, "sounds": [[0.5, "sse_010", 1.5, 0, 0.5], [0, "sse_002"]]}]})");
    auto own = RefPtr<Manager>::adopt(new Manager);
    // read() makes its reader and reads at once, but the manager has to be set before readFile, so
    // this test builds its own reader.
    auto fresh = RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader);
    fresh->setAnimationManager(own);
    Node* root = fresh->readFile(path, Size(640, 1136));
    EXPECT_EQ(fresh->animationManagers()->at(root), own);
    // Parts that the file leaves out arrive filled in as 1, 0, 1, and the keys arrive sorted by
    // time although the file lists 0.5 before 0. The inner layout's sounds are asked for first.
    EXPECT_THAT(own->asked, ElementsAre("0:sse_001,1,0,1,", "0:sse_002,1,0,1,0.5:sse_010,1.5,0,0.5,"));
    EXPECT_EQ(root->getNumberOfRunningActions(), 2);
    // show() was not used, so the layer has no manager to detach in its destructor, and the test
    // does it here.
    own->setRootNode(nullptr);
}

TEST_F(AnimationManagerTest, FramesAreAnimatedAndComeBack) {
    load(
        R"({"class": "TestLayer", "children": [{"class": "Sprite", "name": "flash", "frame": "00_common/ok.png"}],
        "timelines": [{"name": "a", "length": 0.2, "keys": {"flash": {"frame": [[0, "00_common/btn_back.png"],
            [0.1, "00_common/btn_close.png"]]}}}, {"name": "b"}]})");
    auto sprite = dynamic_cast<engine::Sprite*>(flash);
    // The three pictures differ in size, so the content size tells which one is shown.
    EXPECT_EQ(sprite->getContentSize(), Size(220, 72));
    manager->run("a");
    EXPECT_EQ(sprite->getContentSize(), Size(96, 64));
    app.step(8);
    EXPECT_EQ(sprite->getContentSize(), Size(64, 64));
    // "b" has no keys at all, yet starting it brings back the frame from the file.
    manager->run("b");
    EXPECT_EQ(sprite->getContentSize(), Size(220, 72));
}

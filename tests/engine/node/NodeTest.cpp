/*
 * Builds small node trees, moves them in and out of scenes and checks child order, life-cycle
 * hooks, timers, actions and cascading colours. Probe writes a line into the shared list notes for
 * each hook and for its destruction; taken hands the list over and empties it, so a check sees
 * only what happened since the last one. Functions stored in a Probe change the tree in the middle
 * of a hook, which is where the order of steps matters most. Time passes only through app.step and
 * app.stepUntil.
 */
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

using engine::Color3B;
using engine::Director;
using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> notes;

// Notes its hooks, and does what a test asks for inside them.
class Probe : public Node {
public:
    explicit Probe(const std::string& name) { setName(name); }
    // A line from here proves that the last reference is gone, not just that the node left its
    // parent.
    ~Probe() override { notes.push_back("gone " + getName()); }

    void onEnter() override {
        if (beforeEnter) beforeEnter();
        // The note follows the base call, in which the children enter, so children are listed
        // before their parent. A function in beforeEnter thus runs before any child has entered,
        // one in afterEnter when they all have.
        Node::onEnter();
        notes.push_back("enter " + getName());
        if (afterEnter) afterEnter();
    }
    void onEnterTransitionDidFinish() override {
        Node::onEnterTransitionDidFinish();
        notes.push_back("finish " + getName());
    }
    void onExit() override {
        // Noted before the base call, so a parent comes before its children here, the reverse of
        // entering.
        notes.push_back("exit " + getName());
        EXPECT_TRUE(isRunning() || !wasRunning) << "the subtree still runs before the base call";
        if (beforeExit) beforeExit();
        Node::onExit();
    }
    void cleanup() override {
        notes.push_back("cleanup " + getName());
        // The link to the parent may be cut only after the clean-up.
        EXPECT_NE(getParent(), nullptr);
        Node::cleanup();
    }

    std::function<void()> beforeEnter, afterEnter, beforeExit;
    // Set by a test once the node has entered; until then onExit doesn't insist on a running node.
    bool wasRunning = false;
};

RefPtr<Probe> probe(const std::string& name) {
    return RefPtr<Probe>::adopt(new Probe(name));
}

std::vector<std::string> taken() {
    return std::exchange(notes, {});
}

std::string childNames(Node* node) {
    std::string names;
    for (Node* child : node->getChildren()) names += child->getName();
    return names;
}

class NodeTest : public testing::Test {
protected:
    // Probes of an earlier test may be destroyed after its last check and leave lines behind.
    NodeTest() { notes.clear(); }

    AppBox app;
    Scene* scene = app.scene();
};

TEST_F(NodeTest, ChildrenAreKeptInDrawingOrder) {
    Node* root = Node::create();
    auto add = [&](const char* name, int z) {
        Node* child = Node::create();
        root->addChild(child, z, name);
        return child;
    };
    Node* a = add("a", 0);
    // The largest 32-bit int: comparing by subtraction would overflow against the -10 of c.
    add("b", 2147483647);
    Node* c = add("c", -10);
    add("d", 0);
    Node* e = add("e", 1);
    EXPECT_EQ(childNames(root), "cadeb");

    a->setLocalZOrder(0);
    EXPECT_EQ(childNames(root), "cdaeb") << "setting the z order puts a node last among equals";
    c->setLocalZOrder(1);
    // Moved to z order 1, c goes behind e, which was there first.
    EXPECT_EQ(childNames(root), "daecb");
    root->addChild(e, 0);
    EXPECT_EQ(childNames(root), "daecb") << "adding again does too";
    e->setGlobalZOrder(-1);
    // With -1 e comes before nodes whose local order is lower or equal, as global order is
    // compared first.
    EXPECT_EQ(childNames(root), "edacb") << "the global order comes first";

    e->setTag(7);
    c->setTag(7);
    // Both carry the tag, and the first in drawing order wins, which is e.
    EXPECT_EQ(root->getChildByTag(7), e);
    EXPECT_EQ(root->getChildByName("c"), c);
    EXPECT_EQ(root->getChildByName("x"), nullptr);
    c->removeFromParent();
    // Neither a node that isn't a child, nor null, nor an ancestor changes anything; the names and
    // the missing parent of root prove it below.
    root->removeChild(c);  // a stranger by now
    root->addChild(nullptr);
    a->addChild(root);  // would close a circle
    EXPECT_EQ(childNames(root), "edab");
    EXPECT_EQ(root->getParent(), nullptr);
}

TEST_F(NodeTest, HooksRunOncePerEntryInOrder) {
    RefPtr<Probe> parent = probe("parent"), first = probe("first"), second = probe("second");
    // Added in reverse, so that the expected lines show drawing order and not the order of adding.
    parent->addChild(second, 1);
    parent->addChild(first);
    EXPECT_THAT(taken(), IsEmpty());

    scene->addChild(parent);
    EXPECT_THAT(taken(), ElementsAre("enter first", "enter second", "enter parent", "finish first",
                                     "finish second", "finish parent"));
    EXPECT_TRUE(first->isRunning() && parent->isRunning());

    for (Probe* each : {parent.get(), first.get(), second.get()}) each->wasRunning = true;
    parent->removeFromParentAndCleanup(false);
    EXPECT_THAT(taken(), ElementsAre("exit parent", "exit first", "exit second"));
    EXPECT_FALSE(first->isRunning() || parent->isRunning());
    for (Probe* each : {parent.get(), first.get(), second.get()}) each->wasRunning = false;

    scene->addChild(parent);
    taken();
    parent->removeFromParent();
    // Clean-up is a second walk that starts when the whole subtree has left, not a step within
    // each exit.
    EXPECT_THAT(taken(), ElementsAre("exit parent", "exit first", "exit second", "cleanup parent",
                                     "cleanup first", "cleanup second"));
    EXPECT_EQ(parent->getParent(), nullptr);

    // From here on only the parent holds first, while second is still held by the test and
    // therefore leaves no "gone" line.
    first = nullptr;
    parent->removeAllChildren();
    // Both children are cleaned up before the first one is released. No exit is noted, as the
    // parent had left the scene already.
    EXPECT_THAT(taken(), ElementsAre("cleanup first", "cleanup second", "gone first"));
}

TEST_F(NodeTest, ChildrenAddedInHooksEnterExactlyOnce) {
    RefPtr<Probe> parent = probe("parent"), child = probe("child");
    RefPtr<Probe> early = probe("early"), late = probe("late"), sibling = probe("sibling"),
                  brief = probe("brief");
    parent->addChild(child);
    // The parent isn't running yet, so early has to wait for the walk over the children.
    parent->beforeEnter = [&] { parent->addChild(early); };
    // The parent runs by now, so late and brief enter at once; brief also leaves at once and gets
    // no finish call.
    parent->afterEnter = [&] {
        parent->addChild(late);
        parent->addChild(brief);
        brief->removeFromParentAndCleanup(false);
    };
    // Going in at -1 pushes child one place back in the list that is being walked. A walk by index
    // would meet child a second time.
    child->afterEnter = [&] { parent->addChild(sibling, -1); };
    scene->addChild(parent);
    EXPECT_THAT(taken(), ElementsAre("enter child", "enter sibling", "enter early", "enter parent",
                                     "enter late", "enter brief", "exit brief", "finish sibling",
                                     "finish child", "finish early", "finish late", "finish parent"));
}

TEST_F(NodeTest, HooksMayTakeNodesOutOfTheTree) {
    // A child's enter hook removes the whole parent; the others are then not entered, and nothing stays
    // running.
    RefPtr<Probe> parent = probe("parent"), child = probe("child"), other = probe("other");
    parent->addChild(child);
    parent->addChild(other);
    // The parent leaves while its own onEnter is still walking the children. The line "enter
    // parent" still follows, since the hook carries on after the base call, and other is never
    // entered.
    child->afterEnter = [&] { parent->removeFromParentAndCleanup(false); };
    scene->addChild(parent);
    EXPECT_THAT(taken(), ElementsAre("enter child", "exit parent", "exit child", "enter parent"));
    EXPECT_FALSE(parent->isRunning() || child->isRunning() || other->isRunning());

    // An exit hook that removes a sibling and drops the last reference to its own node.
    child->afterEnter = nullptr;
    scene->addChild(parent);
    taken();
    // The lambda sees child by reference and would find it null after the test lets go, so it gets
    // this copied pointer.
    Probe* last = child;
    child->beforeExit = [&, last] {
        other->removeFromParent();
        other = nullptr;
        // The node removes itself while its parent is already removing it. It still has to be
        // cleaned up just once and live until its own onExit, and the function stored in it, have
        // returned.
        last->removeFromParent();
    };
    child = nullptr;
    parent->removeChild(last);
    EXPECT_THAT(taken(), ElementsAre("exit child", "exit other", "cleanup other", "gone other",
                                     "cleanup child", "gone child"));
    EXPECT_TRUE(parent->getChildren().empty());
}

TEST_F(NodeTest, DuringAFadeTheFinishHookComesAtItsEnd) {
    Scene* next = engine::Scene::create();
    RefPtr<Probe> child = probe("child"), added = probe("added");
    next->addChild(child);
    Director::getInstance()->replaceScene(engine::FadeTransition::create(1, next));
    // Stops in the middle of the fade: the new scene runs, but its finish hook is still to come.
    app.stepUntil([&] { return child->isRunning(); });
    // A node that joins now enters at once, yet has to wait with the others for the finish hook.
    next->addChild(added);
    EXPECT_THAT(taken(), ElementsAre("enter child", "enter added"));
    app.step(60);
    EXPECT_THAT(taken(), ElementsAre("finish child", "finish added"));
}

TEST_F(NodeTest, WithoutCleanupActionsAndTimersFreeze) {
    RefPtr<Node> screen = Node::create();
    Node* part = Node::create();
    screen->addChild(part);
    int calls = 0, ticks = 0;
    // Both are set up outside a scene and must hold still until the node enters one.
    part->runAction(engine::Sequence::create(engine::DelayTime::create(0.5f),
                                             engine::CallFunc::create([&] { ++calls; })));
    part->schedule([&](float) { ++ticks; }, "tick");
    app.step(5, 0.1f);
    EXPECT_EQ(ticks, 0) << "waits for the scene";

    scene->addChild(screen);
    app.step(4, 0.1f);  // 0.3 s, as the first step counts no time
    EXPECT_EQ(ticks, 4);
    screen->removeFromParentAndCleanup(false);
    app.step(10, 0.1f);
    EXPECT_EQ(ticks, 4);
    scene->addChild(screen);
    // The action goes on from 0.3 s: this step brings it to 0.4, the next to 0.5, where the call
    // is due. Starting over after the return would leave calls at 0.
    app.step(1, 0.1f);
    EXPECT_EQ(calls, 0);
    app.step(1, 0.1f);
    EXPECT_EQ(calls, 1);

    // With clean-up they are gone for good, but the node stays usable, even without leaving the tree.
    part->runAction(engine::CallFunc::create([&] { ++calls; }));
    // Called on the parent, it has to reach the action and the timer of part.
    screen->cleanup();
    ticks = 0;
    part->runAction(engine::CallFunc::create([&] { calls += 10; }));
    app.step(3);
    // 1 from before plus 10 from the new action; 12 would mean that the cleaned-up action ran as
    // well.
    EXPECT_EQ(calls, 11);
    EXPECT_EQ(ticks, 0);
    EXPECT_FALSE(part->isScheduled("tick"));
}

TEST_F(NodeTest, PauseStopsThisNodeOnly) {
    Node *screen = Node::create(), *child = Node::create();
    scene->addChild(screen);
    screen->addChild(child);
    int screenTicks = 0, childTicks = 0, waiting = 0;
    screen->schedule([&](float) { ++screenTicks; }, "tick");
    child->schedule([&](float) { ++childTicks; }, "tick");
    screen->pause();
    screen->runAction(engine::CallFunc::create([&] { ++waiting; }));
    app.step(3);
    EXPECT_EQ(screenTicks, 0);
    EXPECT_EQ(childTicks, 3);
    EXPECT_EQ(waiting, 0);
    // A paused node still counts as running; only its timers and actions stand still.
    EXPECT_TRUE(screen->isRunning());
    screen->resume();
    app.step(2);
    EXPECT_EQ(screenTicks, 2);
    EXPECT_EQ(waiting, 1);

    // Entering the scene resumes, resuming outside of it does not run anything there.
    RefPtr<Node> kept(screen);
    screen->pause();
    screen->removeFromParentAndCleanup(false);
    screen->resume();
    app.step(2);
    EXPECT_EQ(screenTicks, 2);
    // Paused on purpose before it returns, so the two further ticks can only come from entering.
    screen->pause();
    scene->addChild(screen);
    app.step(2);
    EXPECT_EQ(screenTicks, 4);
}

TEST_F(NodeTest, ANodeOutsideEverySceneServesAsSchedulerTarget) {
    Node* helper = Node::create();
    int ticks = 0;
    // Goes to the scheduler directly, so this timer doesn't wait for a scene as one set through
    // the node does. Pausing and resuming the node still have to act on it.
    Director::getInstance()->getScheduler()->schedule(
        helper, "tick", [&](float) { ++ticks; }, 0, engine::Scheduler::forever, 0);
    // The helper has no parent, so this reference keeps it through the steps.
    RefPtr<Node> kept(helper);
    app.step(2);
    EXPECT_EQ(ticks, 2);
    helper->pause();
    app.step(2);
    EXPECT_EQ(ticks, 2);
    helper->resume();
    app.step(2);
    EXPECT_EQ(ticks, 4);
}

TEST_F(NodeTest, OpacityAndColourCascadeOnlyWhenAskedTo) {
    Node *grand = Node::create(), *parent = Node::create(), *child = Node::create();
    grand->addChild(parent);
    parent->addChild(child);
    grand->setOpacity(128);
    parent->setOpacity(128);
    parent->setColor(Color3B(255, 128, 0));
    child->setColor(Color3B(128, 255, 255));
    // The parent has 128 but doesn't cascade yet, so the child shows its own values.
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    EXPECT_EQ(child->getDisplayedColor(), Color3B(128, 255, 255));
    parent->setCascadeOpacityEnabled(true);
    parent->setCascadeColorEnabled(true);
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    // Channels multiply over 255: 128 * 255 / 255 = 128, 255 * 128 / 255 = 128 and 255 * 0 = 0.
    EXPECT_EQ(child->getDisplayedColor(), Color3B(128, 128, 0));
    grand->setCascadeOpacityEnabled(true);
    // The grandparent's 128 now comes in as well: 128 * 128 / 255 is about 64.
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    child->removeFromParent();
    // Without a parent the child's own opacity counts again, so the displayed value must be worked
    // out anew on removal.
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
}

}  // namespace

/*
 * Registers listeners at nodes or at fixed priorities, sends touches and custom events, and
 * compares the log that the listeners write with the expected order. A touch listener that returns
 * true when a touch begins holds that touch and hears its moves and its end; one that also
 * swallows keeps it from the listeners after it. Much of the rest is about changes made while an
 * event is being served: listeners and nodes that go, come or move. Touches reach the listeners
 * when the app steps, custom events inside the dispatching call.
 */
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

using engine::CustomEvent;
using engine::CustomEventListener;
using engine::EventDispatcher;
using engine::TouchListener;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The place does not matter: the nodes here are given no size, and their listeners are served all
// the same.
const Vec2 kAnywhere(320, 500);

class EventDispatcherTest : public testing::Test {
protected:
    // Must stay the first member, since the scene is taken from it and the listeners refer to what
    // it runs.
    AppBox app;
    Scene* scene = app.scene();
    EventDispatcher& dispatcher = *engine::Director::getInstance()->getEventDispatcher();
    std::vector<std::string> log;

    // Writes "name began" and so on; claims on request.
    TouchListener* probe(const std::string& name, bool claims = false, bool swallows = false) {
        TouchListener* listener = TouchListener::create();
        // Keeps its own copies of the name and the answer, because the listener outlives this
        // call. The answer decides whether moves and the end follow.
        listener->onTouchBegan = [this, name, claims](Touch*, Event*) {
            log.push_back(name + " began");
            return claims;
        };
        listener->onTouchMoved = [this, name](Touch*, Event*) { log.push_back(name + " moved"); };
        listener->onTouchEnded = [this, name](Touch*, Event*) { log.push_back(name + " ended"); };
        listener->onTouchCancelled = [this, name](Touch*, Event*) { log.push_back(name + " cancelled"); };
        listener->setSwallowTouches(swallows);
        return listener;
    }
    Node* addNode(Node* parent, int z = 0) {
        Node* node = Node::create();
        parent->addChild(node, z);
        return node;
    }
    // Empties the log as it hands it over, so the next check sees just what came after this one.
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }
};

}  // namespace

TEST_F(EventDispatcherTest, ServesFixedPrioritiesAroundTheTreeFromTheTop) {
    Node* panel = addNode(scene, 1);
    Node* below = addNode(panel, -1);
    Node* above = addNode(panel, 5);
    Node* twin = addNode(panel, 5);
    Node* dialog = addNode(scene, 0);
    // Added in a mixed order, so that the order of adding cannot explain the result. Negative
    // priorities come first, lowest number first, then the nodes from front to back, then the
    // positive ones. Equal fixed priorities, and listeners at the same node, keep the order in
    // which they were added.
    dispatcher.addListener(probe("late"), 1);
    dispatcher.addListener(probe("below"), below);
    dispatcher.addListener(probe("panel"), panel);
    dispatcher.addListener(probe("panel, second"), panel);
    dispatcher.addListener(probe("above"), above);
    dispatcher.addListener(probe("twin"), twin);
    dispatcher.addListener(probe("dialog"), dialog);
    dispatcher.addListener(probe("-1"), -1);
    dispatcher.addListener(probe("-100"), -100);
    dispatcher.addListener(probe("-100, second"), -100);
    app.tap(kAnywhere);
    // Among the nodes, "twin" was added after "above" at the same z and so lies in front of it.
    // "below" has a negative z and comes after its own parent, but still before "dialog", because
    // the whole panel is in front.
    EXPECT_THAT(takeLog(), ElementsAre("-100 began", "-100, second began", "-1 began", "twin began",
                                       "above began", "panel began", "panel, second began", "below began",
                                       "dialog began", "late began"));

    // A new z counts at once, with nothing drawn in between.
    dialog->setLocalZOrder(2);
    app.tap(kAnywhere);
    // Places 0 to 2 belong to the negative priorities, so 3 is the front node: z 2 now beats the
    // panel's 1.
    EXPECT_EQ(takeLog()[3], "dialog began");
}

// The order in which dialogs are served, some of which ask to be ahead of the screen.
TEST_F(EventDispatcherTest, NodesAreRaisedWithAllThatTheyContain) {
    Node *screen = addNode(scene, 9), *lower = addNode(scene), *upper = addNode(scene);
    dispatcher.addListener(probe("screen"), screen);
    dispatcher.addListener(probe("screen -100"), -100);
    dispatcher.addListener(probe("lower"), lower);
    dispatcher.addListener(probe("its box"), addNode(lower));
    dispatcher.addListener(probe("its list"), -601, addNode(lower));
    dispatcher.addListener(probe("upper"), upper);
    dispatcher.addListener(probe("its button"), -11, addNode(upper));
    dispatcher.addListener(probe("its switch"), addNode(upper));
    dispatcher.putOnTop(upper);
    dispatcher.putOnTop(lower);
    // The node raised last is served first, so this puts upper ahead of lower again.
    dispatcher.putOnTop(upper);
    // A negative number for a node that is already raised must not carry it past upper.
    dispatcher.setPriority(lower, -600);
    app.tap(kAnywhere);
    // A fixed priority inside a raised node counts within that node alone: -601 comes ahead of the
    // box and of lower, but after everything in upper. Both raised nodes come before the -100 of
    // the screen, although the screen has the highest z.
    EXPECT_THAT(takeLog(),
                ElementsAre("its button began", "its switch began", "upper began", "its list began",
                            "its box began", "lower began", "screen -100 began", "screen began"));

    upper->removeFromParent();
    // Zero ends the raising. The list keeps its own -601 and still leads, while the box and lower
    // fall back to their place in the tree, behind the screen with its z of 9.
    dispatcher.setPriority(lower, 0);
    app.tap(kAnywhere);
    EXPECT_THAT(takeLog(), ElementsAre("its list began", "screen -100 began", "screen began", "its box began",
                                       "lower began"));
}

TEST_F(EventDispatcherTest, SeveralListenersHoldOneTouchUntilOneSwallowsIt) {
    Node* list = addNode(scene);
    Node* button = addNode(list);
    dispatcher.addListener(probe("screen", true), scene);
    // With z -1 this node lies behind the scene's own listener and is served last, so its
    // swallowing takes the touch from nobody here.
    dispatcher.addListener(probe("page", true, true), addNode(scene, -1));
    dispatcher.addListener(probe("list", true), list);
    dispatcher.addListener(probe("button", true), button);
    dispatcher.addListener(probe("shy"), button);
    app.drag(kAnywhere, Vec2(0, 0), 1);
    // "shy" returned false and therefore hears neither the move nor the end.
    EXPECT_THAT(takeLog(),
                ElementsAre("button began", "shy began", "list began", "screen began", "page began",
                            "button moved", "list moved", "screen moved", "page moved", "button ended",
                            "list ended", "screen ended", "page ended"));

    // The blocking layer stops new touches; what must still work lies before it.
    engine::input::touchBegan(0, kAnywhere);
    // Delivers the beginning now, so that the touch has its four holders before the blocking
    // listener exists.
    app.step();
    log.clear();
    TouchListener* block = probe("block", true, true);
    dispatcher.addListener(block, -10000);
    dispatcher.addListener(probe("tutorial"), -10001);
    engine::input::touchMoved(0, Vec2(1, 1));
    app.step();
    // The four are button, list, screen and page. The new listener comes earlier in the order, but
    // did not hear this touch begin and cannot take it away.
    EXPECT_EQ(takeLog().size(), 4u) << "held touches still reach their holders";
    engine::input::touchEnded(0, kAnywhere);
    app.step();
    log.clear();
    app.tap(kAnywhere);
    // The tutorial is one step ahead of the block and claims nothing, so it hears no end.
    EXPECT_THAT(takeLog(), ElementsAre("tutorial began", "block began", "block ended"));
}

TEST_F(EventDispatcherTest, HiddenNodesTakePartButNotPausedDisabledOrAbsentOnes) {
    Node* hidden = addNode(scene);
    hidden->setVisible(false);
    Node* paused = addNode(scene);
    Node* itsChild = addNode(paused);
    // Held here because no parent keeps it while it is out of the scene.
    RefPtr<Node> absent = Node::create();
    TouchListener* disabled = probe("disabled");
    dispatcher.addListener(probe("hidden"), hidden);
    dispatcher.addListener(probe("paused"), paused);
    dispatcher.addListener(probe("child of paused"), itsChild);
    dispatcher.addListener(probe("absent"), absent);
    dispatcher.addListener(disabled, hidden);
    // Pausing a node silences its own listeners but not those of its children.
    paused->pause();
    disabled->setEnabled(false);
    app.tap(kAnywhere);
    EXPECT_THAT(takeLog(), ElementsAre("child of paused began", "hidden began"));

    // A modal layer registers once and is shown again and again.
    for (bool cleanup : {false, true}) {
        // The listener was added before the node was ever in a scene. The second pass shows that
        // it also outlives the first removal without being added again.
        scene->addChild(absent, 10);
        app.tap(kAnywhere);
        EXPECT_EQ(takeLog()[0], "absent began");
        scene->removeChild(absent, cleanup);
        app.tap(kAnywhere);
        EXPECT_EQ(takeLog()[0], "child of paused began");
    }
}

TEST_F(EventDispatcherTest, LeavingTheSceneDropsTheTouchWithoutACancel) {
    RefPtr<Node> dialog = addNode(scene);
    dispatcher.addListener(probe("dialog", true), dialog);
    engine::input::touchBegan(0, kAnywhere);
    app.step();
    dialog->removeFromParent();
    // Back in the scene before the next frame, yet the hold on the touch is gone: no move, end or
    // cancel may follow, although the listener itself is still registered.
    scene->addChild(dialog);
    engine::input::touchMoved(0, Vec2(1, 1));
    engine::input::touchEnded(0, Vec2(1, 1));
    app.step();
    EXPECT_THAT(takeLog(), ElementsAre("dialog began"));
}

// What every closing dialog does: it removes itself, and with it the last reference, and still works on.
TEST_F(EventDispatcherTest, ADialogClosesItselfInItsOwnHandler) {
    // Zero stands for a listener bound to the dialog itself, -3 for one at a fixed priority that
    // knows nothing of the node.
    for (int priority : {0, -3}) {
        // The destructor tells when the dialog dies, and size is there to be read after the
        // removal.
        struct Dialog : Node {
            bool* destroyed;
            int size = 7;
            ~Dialog() override { *destroyed = true; }
        };
        bool destroyed = false;
        auto* dialog = new Dialog();
        dialog->destroyed = &destroyed;
        scene->addChild(dialog);
        // Gives up the reference that came with new, so the scene holds the last one and removal
        // really ends the dialog.
        dialog->release();
        RefPtr<TouchListener> listener = TouchListener::create();
        listener->setSwallowTouches(true);
        listener->onTouchBegan = [](Touch*, Event*) { return true; };
        // The dialog is captured as a plain pointer: a counted reference here would keep it alive
        // and prove nothing.
        listener->onTouchEnded = [&, dialog](Touch*, Event*) {
            dispatcher.removeListener(listener);
            // Drops the last reference in the middle of the handler. The dispatcher has to keep
            // the node until the event is served, since the handler goes on using it.
            dialog->removeFromParent();
            EXPECT_FALSE(destroyed);
            EXPECT_EQ(dialog->size, 7);
        };
        if (priority) {
            dispatcher.addListener(listener, priority);
        } else {
            dispatcher.addListener(listener, dialog);
        }
        app.tap(kAnywhere);
        // Kept for the event, but no longer: by the end of the tap it must be gone.
        EXPECT_TRUE(destroyed);
    }
}

// A covered screen stands outside the scene, hears news at a fixed priority and drops one of its own rows.
TEST_F(EventDispatcherTest, NodesOutsideTheSceneAlsoLiveUntilTheEventIsServed) {
    RefPtr<Node> screen = Node::create();
    Node* row = addNode(screen);
    // Lets a frame pass, so that references which last just to a frame's end do not add to the
    // count below.
    app.step();
    RefPtr<CustomEventListener> listener = CustomEventListener::create("news", [&](CustomEvent*) {
        row->removeFromParent();
        // The parent has let go of the row, so the one reference left is what keeps it alive while
        // the event is served.
        EXPECT_EQ(row->getReferenceCount(), 1u);
    });
    dispatcher.addListener(listener, -1);
    dispatcher.dispatchCustomEvent("news");
    // The callback refers to variables of this test and must not stay registered beyond it.
    dispatcher.removeListener(listener);
}

TEST_F(EventDispatcherTest, AClosingHandlerStillSwallowsTheTouch) {
    Node* dialog = addNode(scene, 1);
    TouchListener* listener = probe("dialog", true, true);
    listener->onTouchBegan = [dialog](Touch*, Event*) {
        // The node goes before the handler returns, but its answer still counts: the touch is
        // swallowed and "below" hears nothing. The dialog hears no end either, having lost the
        // touch with its place in the scene.
        dialog->removeFromParent();
        return true;
    };
    dispatcher.addListener(listener, dialog);
    dispatcher.addListener(probe("below"), scene);
    app.tap(kAnywhere);
    EXPECT_THAT(takeLog(), IsEmpty());
}

TEST_F(EventDispatcherTest, ChangesDuringAnEventCountAtOnceForTheRemovedAndLaterForTheAdded) {
    // Held here because the handler removes and adds these while the dispatcher is at work, on
    // both taps.
    RefPtr<TouchListener> removed = probe("removed", true), added = probe("added"),
                          moved = probe("moved", true);
    TouchListener* first = probe("first", true);
    first->onTouchEnded = [&](Touch*, Event*) {
        dispatcher.removeListener(removed);
        dispatcher.addListener(added, 5);
        dispatcher.addListener(moved, -20);  // keeps its hold on the touch
    };
    dispatcher.addListener(first, -3);
    dispatcher.addListener(removed, -2);
    dispatcher.addListener(moved, -1);
    app.tap(kAnywhere);
    // "removed" had claimed the touch, but is taken off before its turn at the end. "added" comes
    // too late for this event, and "moved" is served once despite its second registration.
    EXPECT_THAT(takeLog(), ElementsAre("first began", "removed began", "moved began", "moved ended"));
    app.tap(kAnywhere);
    // The new order is -20, -3, 5. The handler of "first" runs again here, so adding what is
    // already registered must not double it.
    EXPECT_THAT(takeLog(), ElementsAre("moved began", "first began", "added began", "moved ended"));
}

TEST_F(EventDispatcherTest, CustomEventsNestAndReachEveryListenerOnce) {
    int value = 5;
    auto hear = [this](const std::string& name, const std::string& event) {
        return CustomEventListener::create(event, [this, name](CustomEvent* received) {
            log.push_back(name + " " + std::to_string(*static_cast<int*>(received->getUserData())));
        });
    };
    RefPtr<CustomEventListener> once = hear("once", "swipe::cancel");
    // Replaces the callback that hear() made; this one takes its own listener off while it is
    // running.
    once->callback = [&](CustomEvent*) {
        log.push_back("once");
        dispatcher.removeListener(once);
    };
    dispatcher.addListener(hear("node", "swipe::cancel"), scene);
    dispatcher.addListener(hear("other", "swipe::begin"), scene);
    dispatcher.addListener(hear("last", "swipe::cancel"), 1);
    dispatcher.addListener(once, -1);
    TouchListener* swipe = probe("swipe", true);
    swipe->onTouchMoved = [&](Touch*, Event*) {
        // The event is served before this call returns, so a pointer to a local variable is good
        // enough and "swipe moved" is written after the answers.
        dispatcher.dispatchCustomEvent("swipe::cancel", &value);
        log.push_back("swipe moved");
    };
    dispatcher.addListener(swipe, scene);
    app.drag(kAnywhere, Vec2(0, 0), 2);
    // Two moves send the event twice, and "once" hears just the first. "other" listens to a
    // different name and stays silent.
    EXPECT_THAT(takeLog(), ElementsAre("swipe began", "once", "node 5", "last 5", "swipe moved", "node 5",
                                       "last 5", "swipe moved", "swipe ended"));

    // While the dispatcher is disabled an event is dropped, not kept for later.
    dispatcher.setEnabled(false);
    dispatcher.dispatchCustomEvent("swipe::cancel", &value);
    dispatcher.setEnabled(true);
    EXPECT_THAT(takeLog(), IsEmpty());
}

TEST_F(EventDispatcherTest, RemovesWhatIsBoundToANodeButNotToItsChildren) {
    Node* child = addNode(scene);
    RefPtr<CustomEventListener> heard =
        CustomEventListener::create("news", [this](CustomEvent*) { log.push_back("news"); });
    dispatcher.addListener(heard, scene);
    dispatcher.addListener(probe("scene"), scene);
    dispatcher.addListener(probe("child"), child);
    // Takes away the touch listener alone: the custom listener at the same node stays, and so does
    // the child's.
    dispatcher.removeTouchListenersFor(scene);
    app.tap(kAnywhere);
    dispatcher.dispatchCustomEvent("news");
    EXPECT_THAT(takeLog(), ElementsAre("child began", "news"));
    dispatcher.removeListenersFor(scene);
    dispatcher.dispatchCustomEvent("news");
    EXPECT_THAT(takeLog(), IsEmpty());
    EXPECT_EQ(heard->getReferenceCount(), 1u) << "ours alone";
    // It is no longer registered, so this and the null below check that removing nothing does no
    // harm.
    dispatcher.removeListener(heard);
    dispatcher.removeListener(nullptr);
}

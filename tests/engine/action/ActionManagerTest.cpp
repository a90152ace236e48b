#include "platform/engine/action/ActionManager.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "tests/support/AppBox.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ActionManagerTest : public testing::Test {
protected:
    AppBox app;
    Scene* scene = app.scene();
    Node* node = addNode();
    std::vector<std::string> notes;

    Node* addNode() {
        Node* fresh = Node::create();
        scene->addChild(fresh);
        return fresh;
    }
    CallFunc* note(const std::string& text) {
        return CallFunc::create([this, text] { notes.push_back(text); });
    }
    CallFunc* call(std::function<void()> function) { return CallFunc::create(std::move(function)); }
    std::vector<std::string> notesOfNextFrame(float seconds = 0.1f) {
        notes.clear();
        app.step(1, seconds);
        return notes;
    }
};

TEST_F(ActionManagerTest, ActionsComeAfterPostedFunctionsAndBeforeTimers) {
    Scheduler* scheduler = node->getScheduler();
    node->schedule([&](float) { notes.push_back("timer"); }, "timer");
    node->runAction(RepeatForever::create(note("action")));
    scheduler->post([&] {
        notes.push_back("posted");
        node->runAction(note("started by a posted function"));
        EXPECT_THAT(notes, ElementsAre("posted")) << "runAction never runs anything itself";
    });
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("posted", "action", "started by a posted function", "timer"));

    // What an action starts waits for the next frame, on nodes whose turn is still to come as well.
    Node* later = addNode();
    later->runAction(note("later"));
    node->runAction(call([&] {
        node->runAction(note("same node"));
        later->runAction(note("later node"));
        addNode()->runAction(note("new node"));
    }));
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("action", "later", "timer"));
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("action", "same node", "later node", "new node", "timer"));
}

// Lists shrink by an action and are refilled by a timer of the same length: wherever both are started, the
// action must end in the same frame, where its turn comes first, or in an earlier one.
TEST_F(ActionManagerTest, AnActionEndsBeforeATimerOfItsLength) {
    struct Updated : Node {
        std::function<void()> function;
        void update(float) override {
            if (function) std::exchange(function, nullptr)();
        }
    };
    RefPtr<Updated> updated = RefPtr<Updated>::adopt(new Updated);
    scene->addChild(updated);
    updated->scheduleUpdate();

    using Function = std::function<void()>;
    const std::pair<const char*, std::function<void(Function)>> places[] = {
        {"between frames", [](Function start) { start(); }},
        {"in a posted function", [&](Function start) { node->getScheduler()->post(start); }},
        {"in an action", [&](Function start) { node->runAction(CallFunc::create(start)); }},
        {"in a timer", [&](Function start) { node->scheduleOnce([start](float) { start(); }, 0, "start"); }},
        {"in an update", [&](Function start) { updated->function = start; }},
    };
    enum Order { entersFirst, entersLast, builtLongBefore };
    for (const auto& [place, startThere] : places) {
        for (Order order : {entersFirst, entersLast, builtLongBefore}) {
            for (float length : {0.0f, 0.01f, 0.05f, 0.16f, 1.0f}) {
                int frame = 0, actionEnd = -1, timerEnd = -1;
                bool actionFirst = false;
                RefPtr<Node> fresh = RefPtr<Node>::adopt(new Node);
                auto fill = [&, length = length] {
                    fresh->scheduleOnce([&](float) { timerEnd = frame; }, length, "end");
                    fresh->runAction(Sequence::create(DelayTime::create(length), call([&] {
                                                          actionEnd = frame;
                                                          actionFirst = timerEnd < 0;
                                                      })));
                };
                if (order == builtLongBefore) fill();
                startThere([&, order = order] {
                    if (order != entersLast) scene->addChild(fresh);
                    if (order != builtLongBefore) fill();
                    if (order == entersLast) scene->addChild(fresh);
                });
                for (frame = 0; frame < 70 && (actionEnd < 0 || timerEnd < 0); ++frame) app.step();
                std::string what =
                    std::string(place) + ", order " + std::to_string(order) + ", " + std::to_string(length);
                EXPECT_TRUE(actionFirst)
                    << what << ": action in frame " << actionEnd << ", timer in " << timerEnd;
                EXPECT_GE(timerEnd, 0) << what;
                EXPECT_LE(timerEnd - actionEnd, 1) << what;
                fresh->removeFromParent();
            }
        }
    }
}

TEST_F(ActionManagerTest, ActionsWaitForTheSceneAndVanishWithTheirNode) {
    RefPtr<Node> outside = RefPtr<Node>::adopt(new Node);
    auto held = std::make_shared<int>();
    outside->runAction(
        Sequence::create(DelayTime::create(0.1f), call([&, held] { notes.push_back("waited"); })));
    EXPECT_THAT(notesOfNextFrame(5), IsEmpty());
    EXPECT_EQ(outside->getNumberOfRunningActions(), 1);
    scene->addChild(outside);
    EXPECT_THAT(notesOfNextFrame(5), IsEmpty()) << "the first step counts no time";
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("waited"));
    EXPECT_EQ(held.use_count(), 1) << "what a function holds is freed with its action";

    RefPtr<Node> unused = RefPtr<Node>::adopt(new Node);
    unused->runAction(call([held] { FAIL(); }));
    app.step();
    unused = nullptr;
    app.step();
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(ActionManagerTest, AStopFromInsideLetsInstantFollowersRun) {
    struct Case {
        const char* name;
        std::function<void(Node*)> stop;
    };
    const Case cases[] = {
        {"stops all", [](Node* n) { n->stopAllActions(); }},
        {"stops its tag", [](Node* n) { n->stopActionByTag(5); }},
        {"cleans up", [](Node* n) { n->cleanup(); }},
        {"removes and releases the node", [](Node* n) { n->removeFromParent(); }},
    };
    for (const Case& each : cases) {
        RefPtr<Node> target = RefPtr<Node>::adopt(new Node);
        Node* plain = target;
        scene->addChild(target);
        target = nullptr;
        notes.clear();
        Action* action = plain->runAction(Sequence::create(
            CallFunc::create(std::function<void(Node*)>(each.stop)), note("report"),
            CallFunc::create([this](Node* n) { notes.push_back(n ? "has its node" : "has no node"); }),
            Sequence::create(FadeTo::create(0, 9), note("nested")), DelayTime::create(0.1f), note("never")));
        action->setTag(5);
        app.step(5, 1);
        EXPECT_THAT(notes, ElementsAre("report", "has its node", "nested")) << each.name;
    }
}

TEST_F(ActionManagerTest, AStopFromInsideReachesTheOthersOfTheNode) {
    node->runAction(note("before"));
    node->runAction(call([&] {
            EXPECT_EQ(node->getNumberOfRunningActions(), 3)
                << "itself, the two behind it, not the one that has ended";
            node->stopAllActions();
            EXPECT_EQ(node->getNumberOfRunningActions(), 0);
            node->runAction(note("replacement"))->setTag(5);
        }))
        ->setTag(5);
    node->runAction(note("behind"));
    node->runAction(RepeatForever::create(note("endless")));
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("before"));
    EXPECT_EQ(node->getNumberOfRunningActions(), 1);
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("replacement"));
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);

    // The same for a repeat of no length, and for another node whose turn is still to come.
    Node* other = addNode();
    node->runAction(RepeatForever::create(call([&] {
        notes.push_back("round");
        node->stopAllActions();
        other->removeFromParent();
    })));
    other->runAction(note("other"));
    addNode()->runAction(note("unconcerned"));
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("round", "unconcerned"));
    EXPECT_THAT(notesOfNextFrame(), IsEmpty());
}

TEST_F(ActionManagerTest, NoActionRunsInTheUpdatesOfTheFrameInWhichTheLastEnded) {
    node->runAction(MoveTo::create(0.2f, Vec2(10, 0)));
    std::vector<int> counts;
    node->schedule([&](float) { counts.push_back(node->getNumberOfRunningActions()); }, "count");
    app.step(4, 0.1f);
    EXPECT_THAT(counts, ElementsAre(1, 1, 0, 0));
}

TEST_F(ActionManagerTest, ActionObjectsMayRunAgain) {
    RefPtr<CallFunc> again = note("again");
    node->runAction(again);
    node->runAction(again);
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("again", "again"));
    node->runAction(again);
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("again"));

    RefPtr<Action> move = MoveBy::create(0.2f, Vec2(10, 0));
    node->runAction(move);
    app.step(2, 0.1f);
    EXPECT_FLOAT_EQ(node->getPositionX(), 5);
    node->runAction(move);  // starts over from here
    EXPECT_EQ(node->getNumberOfRunningActions(), 1);
    app.step(3, 0.1f);
    EXPECT_FLOAT_EQ(node->getPositionX(), 15);

    // One that runs itself again from inside.
    int rounds = 0;
    RefPtr<Action> self;
    self = Sequence::create(call([&] {
                                if (++rounds < 3) node->runAction(self);
                            }),
                            DelayTime::create(0.1f));
    node->runAction(self);
    app.step(10, 0.1f);
    EXPECT_EQ(rounds, 3);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0);
}

// The game installs its own manager so, from inside an action.
TEST_F(ActionManagerTest, AnotherManagerTakesOverTheRunningActions) {
    struct Inspector : ActionManager {
        std::vector<std::string> seen;
        void update(float seconds) override {
            ActionManager::update(seconds);
            seen.clear();
            forEachTarget([&](Node* target, bool paused, const std::vector<Action*>& actions) {
                seen.push_back(target->getName() + (paused ? " paused " : " ") +
                               std::to_string(actions.size()));
            });
        }
    };
    RefPtr<Inspector> inspector = RefPtr<Inspector>::adopt(new Inspector);
    Node* other = addNode();
    other->setName("other");
    node->setName("node");
    RefPtr<Node> waiting = RefPtr<Node>::adopt(new Node);
    waiting->setName("waiting");
    waiting->runAction(note("waiting"));
    node->runAction(Sequence::create(DelayTime::create(0.1f), call([&] {
                                         Director::getInstance()->setActionManager(inspector);
                                         node->getScheduler()->scheduleUpdate(
                                             inspector.get(), Scheduler::prioritySystem, false);
                                     }),
                                     DelayTime::create(0.1f), note("goes on")));
    int steps = 0;
    other->runAction(RepeatForever::create(call([&] { ++steps; })));
    app.step(2, 0.1f);
    EXPECT_EQ(steps, 2);
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("goes on"));
    EXPECT_EQ(steps, 3);
    EXPECT_THAT(inspector->seen, ElementsAre("waiting paused 1", "other 1"));
    node->runAction(note("new"));
    scene->addChild(waiting);
    EXPECT_THAT(notesOfNextFrame(), ElementsAre("waiting", "new"));
    EXPECT_EQ(steps, 4);
}

}  // namespace

#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using engine::Action;
using engine::Director;
using Quorvane::HierarchicalScene;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> said;

class Screen : public Node, public HierarchicalScene::Delegate {
public:
    static Screen* create(const std::string& name) {
        auto* screen = engine::make<Screen>();
        screen->setName(name);
        return screen;
    }
    enum { goes, refuses, thinks, forgets } whenAsked = goes;
    RefPtr<Action> proceed, cancel;  // while it thinks
    Node* below = nullptr;           // when it came

    void onEnter() override {
        Node::onEnter();
        below = HierarchicalScene::currentScene()->getPreviousLayer();
    }
    void nodeActivated(bool returned) override { say(returned ? " back" : " active"); }
    void nodeDeactivated(bool pushedOver) override { say(pushedOver ? " covered" : " gone"); }
    void transitEnter(Node* from, Node* to, Action* done) override {
        say(" enters");
        Delegate::transitEnter(from, to, done);
    }
    void transitExit(Node* from, Node* to, Action* done) override {
        say(" exits");
        Delegate::transitExit(from, to, done);
    }
    void removeFromStack(Node* removed, Node* next, Action* yes, Action* no) override {
        say(" asked");
        if (whenAsked == goes) Delegate::removeFromStack(removed, next, yes, no);
        if (whenAsked == refuses) removed->runAction(no);
        if (whenAsked == thinks) proceed = yes, cancel = no;
    }

private:
    void say(const char* what) { said.push_back(getName() + what); }
};

class Stage : public HierarchicalScene {
protected:
    void onOverlayBegin() override { said.push_back("overlays begin"); }
    void onOverlayEnd(bool byLayerChange) override {
        said.push_back(byLayerChange ? "overlays dismissed" : "overlays end");
    }
};

class HierarchicalSceneTest : public testing::Test {
protected:
    AppBox app;
    Stage* stage = nullptr;
    Screen *a = Screen::create("A"), *b = Screen::create("B"), *c = Screen::create("C"),
           *d = Screen::create("D");
    const HierarchicalScene::Callback done = [] { said.push_back("done"); };

    HierarchicalSceneTest() {
        stage = engine::make<Stage>();
        Director::getInstance()->runWithScene(stage);
        for (Screen* layer : {a, b, c}) stage->pushLayer(layer, false, nullptr);
        d->retain();  // each test decides what becomes of it
        app.step();
        said.clear();
    }
    ~HierarchicalSceneTest() override { d->release(); }

    void finish() { app.stepSeconds(0.5f); }
    std::vector<std::string> heard() { return std::exchange(said, {}); }
    // What a touch in the middle reaches.
    bool isReachable() {
        bool touched = false;
        auto* listener = engine::TouchListener::create();
        listener->onTouchBegan = [&touched](Touch*, Event*) { return touched = true; };
        stage->getEventDispatcher()->addListener(listener, stage);
        app.tap(Vec2(320, 568));
        stage->getEventDispatcher()->removeListener(listener);
        return touched;
    }
};

}  // namespace

TEST_F(HierarchicalSceneTest, ChangesCallTheScreensInOrder) {
    stage->pushLayer(d, true, done);
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    stage->popLayer(true, [] { ADD_FAILURE() << "asked for during a change"; });
    finish();
    EXPECT_THAT(heard(), ElementsAre("C exits", "C covered", "D enters", "D active", "done"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_EQ(stage->getCurrentLayer(), d);
    EXPECT_EQ(stage->getPreviousLayer(), c);
    EXPECT_EQ(d->below, c);
    EXPECT_EQ(d->getScale(), 1);

    stage->popLayer(false, nullptr);
    finish();
    EXPECT_EQ(c->getScale(), 1);  // also without an entrance
    stage->pushLayer(d, true, nullptr);
    finish();
    heard();

    stage->popLayer(true, done);
    finish();
    EXPECT_THAT(heard(), ElementsAre("D exits", "D asked", "D gone", "C enters", "C back", "done"));

    stage->replaceLayer(d, true, true, done);
    finish();
    EXPECT_THAT(heard(), ElementsAre("C exits", "C asked", "B asked", "A asked", "C gone", "D enters",
                                     "D active", "done"));
    EXPECT_EQ(stage->getPreviousLayer(), nullptr);
    stage->popLayer(true, done);
    finish();
    EXPECT_THAT(heard(), IsEmpty());  // the last layer stays
}

TEST_F(HierarchicalSceneTest, AScreenMayRefuseToGo) {
    b->whenAsked = Screen::refuses;
    b->schedule([](float) { said.push_back("tick"); }, 0, "timer");
    stage->replaceLayer(d, true, true, done);
    finish();
    auto calls = heard();
    calls.erase(std::remove(calls.begin(), calls.end(), "tick"), calls.end());
    EXPECT_THAT(calls, ElementsAre("C exits", "C asked", "B asked", "C gone", "B enters", "B back", "done"));
    EXPECT_EQ(stage->getCurrentLayer(), b);
    EXPECT_EQ(stage->getPreviousLayer(), a);
    EXPECT_EQ(d->getReferenceCount(), 1u);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());

    // The one on display refuses: it goes on living.
    stage->replaceLayer(d, true, false, done);
    finish();
    EXPECT_EQ(stage->getCurrentLayer(), b);
    heard();
    app.step();
    EXPECT_THAT(heard(), ElementsAre("tick"));
}

TEST_F(HierarchicalSceneTest, OneAnswerCounts) {
    c->whenAsked = Screen::thinks;
    stage->popLayer(false, done);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());  // it may ask the player
    finish();
    EXPECT_THAT(heard(), ElementsAre("C asked"));
    c->runAction(c->proceed);
    c->runAction(c->cancel);
    finish();
    EXPECT_EQ(stage->getCurrentLayer(), b);
    EXPECT_THAT(heard(), ElementsAre("C gone", "B back", "done"));

    b->whenAsked = Screen::forgets;
    stage->popLayer(true, done);
    finish();
    EXPECT_THAT(heard(), ElementsAre("B exits", "B asked", "B gone", "B enters", "B back", "done"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(HierarchicalSceneTest, ACallbackMayAskForTheNextChange) {
    stage->popLayer(true, [&] { stage->pushLayer(d, false, done); });
    finish();
    EXPECT_EQ(stage->getCurrentLayer(), d);
    EXPECT_EQ(heard().back(), "done");
}

TEST_F(HierarchicalSceneTest, OverlaysLieOverTheLayer) {
    Screen* x = Screen::create("X");
    stage->pushOverlay(x, true, nullptr);
    finish();
    EXPECT_THAT(heard(), ElementsAre("overlays begin", "X enters", "X active"));
    EXPECT_FALSE(isReachable());
    stage->pushOverlay(Screen::create("Y"), false, nullptr);
    EXPECT_EQ(stage->getPreviousOverlay(), x);
    stage->popOverlay(true, nullptr);
    finish();
    heard();
    stage->popOverlay(true, done);
    finish();
    EXPECT_THAT(heard(), ElementsAre("X exits", "X asked", "X gone", "overlays end", "done"));
    EXPECT_TRUE(isReachable());
}

TEST_F(HierarchicalSceneTest, ALayerChangeDismissesTheOverlays) {
    for (bool animated : {true, false}) {
        for (const char* name : {"X", "Y"}) stage->pushOverlay(Screen::create(name), false, nullptr);
        finish();
        heard();
        stage->popLayer(animated, nullptr);
        finish();
        EXPECT_THAT(heard(), testing::Contains("overlays dismissed").Times(1));
        EXPECT_EQ(stage->getCurrentOverlay(), nullptr);
        EXPECT_TRUE(isReachable()) << animated;
    }
    // The next overlay doesn't go with them.
    stage->pushOverlay(Screen::create("X"), false, nullptr);
    stage->pushLayer(d, false, nullptr);
    Screen* y = Screen::create("Y");
    stage->pushOverlay(y, false, nullptr);
    finish();
    EXPECT_EQ(stage->getCurrentOverlay(), y);
    EXPECT_EQ(stage->getPreviousOverlay(), nullptr);
    EXPECT_FALSE(isReachable());
}

TEST_F(HierarchicalSceneTest, AChangeEndsWithItsScene) {
    EXPECT_EQ(HierarchicalScene::currentScene(), stage);
    stage->pushLayer(d, true, done);
    app.stepSeconds(0.1f);
    Director::getInstance()->replaceScene(engine::Scene::create());
    finish();
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_EQ(d->getReferenceCount(), 1u);
    EXPECT_EQ(HierarchicalScene::currentScene(), nullptr);
    EXPECT_THAT(heard(), ElementsAre("C exits"));
}

// Each battle ends in a new scene.
TEST_F(HierarchicalSceneTest, OldScenesLeaveNothingBehind) {
    struct Footer : Node {
        void tapped(Ref*) {}
    };
    auto change = [&] {
        auto* next = engine::make<Stage>();
        auto* footer = engine::make<Footer>();
        auto* tips = Quorvane::MarqueeLabel::create("A tip", 20);
        tips->setTarget(footer, static_cast<Quorvane::MarqueeLabel::Handler>(&Footer::tapped));
        footer->addChild(tips);
        next->addFloater(footer, 100);
        next->pushLayer(Screen::create("A"), false, nullptr);
        next->pushOverlay(Screen::create("X"), true, nullptr);
        Director::getInstance()->replaceScene(next);
        app.step(15);
        return Node::getLiveCount();
    };
    const int first = change();
    for (int i = 0; i < 10; ++i) EXPECT_EQ(change(), first);
}

TEST_F(HierarchicalSceneTest, FloatersStayThroughEveryChange) {
    stage->addFloater(d, 100);
    stage->popLayer(false, nullptr);
    finish();
    EXPECT_EQ(d->getParent(), stage);
    stage->removeFloater(d);
    EXPECT_EQ(d->getParent(), nullptr);
    EXPECT_THAT(stage->getFloaters(), IsEmpty());
    stage->addChild(d);
    stage->removeFloater(d);  // never was one
    EXPECT_EQ(d->getParent(), nullptr);
}

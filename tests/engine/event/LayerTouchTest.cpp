/*
 * Checks that a layer hears touches only while its switch is on and a touch mode has been chosen,
 * and that a listener removed from outside can be brought back. Two layers share one scene, and
 * the one added last lies on top and is offered a touch first. Each layer logs the calls it gets,
 * and takeLog empties the log so that the next expectation starts from nothing.
 */
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

using engine::Layer;
using engine::TouchMode;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Board : Layer {
    std::vector<std::string> log;

    bool onTouchBegan(Touch*, Event*) override {
        log.push_back("began");
        return true;
    }
    void onTouchMoved(Touch*, Event*) override { log.push_back("moved"); }
    void onTouchEnded(Touch*, Event*) override { log.push_back("ended"); }
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }
};

class LayerTouchTest : public testing::Test {
protected:
    AppBox app;
    // Members are set up in the order they are declared: add() uses app, so app has to come first,
    // and below has to come before board to lie under it.
    Board* below = add();
    Board* board = add();

    Board* add() {
        Scene* scene = app.scene();
        auto* layer = new Board;
        layer->init();
        layer->autorelease();
        scene->addChild(layer);
        return layer;
    }
    std::vector<std::string> tapBoard() {
        app.tap(Vec2(100, 100));
        return board->takeLog();
    }
};

}  // namespace

TEST_F(LayerTouchTest, TheSwitchAloneTakesNoTouches) {
    below->setTouchMode(TouchMode::oneByOne);
    below->setTouchEnabled(true);
    board->setTouchEnabled(true);
    EXPECT_TRUE(board->isTouchEnabled());
    EXPECT_THAT(tapBoard(), IsEmpty());
    EXPECT_THAT(below->takeLog(), ElementsAre("began", "ended"));

    board->setTouchMode(TouchMode::oneByOne);
    app.drag(Vec2(1, 1), Vec2(9, 9), 1);
    EXPECT_THAT(board->takeLog(), ElementsAre("began", "moved", "ended"));
    EXPECT_THAT(below->takeLog(), IsEmpty()) << "swallowed";
    board->setSwallowsTouches(false);
    // The result is dropped on purpose, but the call still empties board's log for the last check.
    tapBoard();
    EXPECT_THAT(below->takeLog(), ElementsAre("began", "ended"));
    board->setTouchEnabled(false);
    EXPECT_THAT(tapBoard(), IsEmpty());
}

TEST_F(LayerTouchTest, SwitchingOnAgainRevivesARemovedListener) {
    board->setTouchMode(TouchMode::oneByOne);
    board->setTouchEnabled(true);
    // The listener goes without setTouchEnabled(false), so the next setTouchEnabled(true) has to
    // register again although the switch was never turned off.
    board->getEventDispatcher()->removeListenersFor(board);
    EXPECT_THAT(tapBoard(), IsEmpty());
    board->setTouchEnabled(true);
    EXPECT_THAT(tapBoard(), ElementsAre("began", "ended"));
}

/*
 * Taps, resizes and draws layers in a boxed app and checks who gets a touch, which size a layer
 * takes and in what order it is painted. Touch tests count calls on two boards lying on top of
 * each other; the drawing test renders into a texture and compares its pixels as letters. The
 * small subclasses exist to watch or override virtual methods that the engine calls.
 */
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::ColorLayer;
using engine::Layer;
using engine::TouchMode;

namespace {

struct Board : Layer {
    int began = 0, ended = 0;
    // The count is at least 1 after the increment, so the answer is true and the board claims the
    // touch.
    bool onTouchBegan(Touch*, Event*) override { return ++began; }
    void onTouchEnded(Touch*, Event*) override { ++ended; }
};

// Boards share one z order, so the one added later lies on top and is asked first.
Board* addBoard(Scene* scene) {
    auto* board = new Board;
    board->init();
    board->autorelease();
    scene->addChild(board);
    return board;
}

// Thumbnails and auto-play only keep their state in the switch: by itself it must claim nothing.
TEST(LayerTest, TakesTouchesOnlyOneByOne) {
    AppBox app;
    Board *below = addBoard(app.scene()), *above = addBoard(app.scene());
    below->setTouchMode(TouchMode::oneByOne);
    below->setTouchEnabled(true);
    above->setTouchEnabled(true);
    // Only began is reset between taps; ended keeps adding up.
    auto tapped = [&] {
        below->began = above->began = 0;
        app.tap(Vec2(10, 10));
        return std::pair(below->began, above->began);
    };
    EXPECT_TRUE(above->isTouchEnabled());
    EXPECT_EQ(tapped(), std::pair(1, 0));
    // The mode is changed while touches are already switched on and has to take effect without
    // switching again.
    above->setTouchMode(TouchMode::oneByOne);
    EXPECT_EQ(tapped(), std::pair(0, 1)) << "it swallows from the start";
    above->setSwallowsTouches(false);
    EXPECT_EQ(tapped(), std::pair(1, 1));
    // The second and the third tap reached this board, and each also ended there.
    EXPECT_EQ(above->ended, 2);

    // Switching on again always leaves a live listener, and only one.
    above->getEventDispatcher()->removeListenersFor(above);
    EXPECT_EQ(tapped(), std::pair(1, 0));
    // The listener was removed behind the layer's back, so switching on can't rely on the layer's
    // own flag. A count of 1 after two calls shows that no second listener came along, and below's
    // 1 that swallowing stayed off.
    above->setTouchEnabled(true);
    above->setTouchEnabled(true);
    EXPECT_EQ(tapped(), std::pair(1, 1));
    above->setTouchEnabled(false);
    EXPECT_EQ(tapped(), std::pair(1, 0));
}

TEST(LayerTest, FillsTheWindowThroughTheVirtualSetter) {
    AppBox app(Size(640, 1000));
    struct Screen : Layer {
        Size told;
        // A call from the base constructor would not reach this override, so init has to be the
        // one that sets the size.
        void setContentSize(const Size& size) override { told = size, Layer::setContentSize(size); }
    };
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
    ASSERT_TRUE(screen->init());
    EXPECT_EQ(screen->told, Size(640, 1000));
    screen->setPosition(0, 0);
    EXPECT_EQ(screen->getBoundingBox(), Rect(0, 0, 640, 1000));

    auto* veil = ColorLayer::create(engine::Color4B(1, 2, 3, 204));
    // The fourth part of the colour becomes the opacity, the other three the colour.
    EXPECT_EQ(veil->getOpacity(), 204);
    EXPECT_EQ(veil->getColor(), engine::Color3B(1, 2, 3));
    EXPECT_EQ(veil->getContentSize(), Size(640, 1000));
}

TEST(LayerTest, DrawsBetweenItsChildren) {
    AppBox app;
    // Fading out, a balloon answers false while it is still on show.
    struct Balloon : ColorLayer {
        bool isVisible() const override { return false; }
    };
    RefPtr<Balloon> red = RefPtr<Balloon>::adopt(new Balloon);
    red->initWithColor(engine::Color4B::red, 3, 1);
    engine::Sprite* green = box(engine::Color3B::green, Rect(0, 0, 5, 1));
    engine::Sprite* blue = box(engine::Color3B::blue, Rect(1, 0, 1, 1));
    red->addChild(blue);
    red->addChild(green, -1);
    auto* picture = engine::RenderTexture::create(5, 1);
    auto drawn = [&] {
        picture->beginWithClear(0, 0, 0, 0);
        red->visit();
        picture->end();
        return sketch(*picture->newImage());
    };
    // Green lies below with 5 pixels, red covers the first 3 and blue the second one, which gives
    // RBRGG.
    EXPECT_EQ(drawn(), "RBRGG\n");
    blue->setVisible(false);
    // From z order 0 on a child is painted after its parent, so green now covers red.
    green->setLocalZOrder(0);
    EXPECT_EQ(drawn(), "GGGGG\n");
    red->setCascadeOpacityEnabled(true);
    // Opacity 0 has to take green away too, as it cascades by now.
    red->setOpacity(0);
    EXPECT_EQ(drawn(), ".....\n");
    red->setOpacity(255);
    red->setVisible(false);
    EXPECT_EQ(drawn(), ".....\n");
}

}  // namespace

/*
 * Checks the overlay that adds up running downloads: show adds a file with its size in bytes, hide
 * counts that file as done, and the text and bar follow from the two sums. The calls are static
 * and share one overlay, which closes shortly after the last file is done and starts from zero
 * when it is next needed.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "tests/support/AppBox.h"

namespace {

class ResourceDownloadingLayerTest : public testing::Test {
protected:
    ResourceDownloadingLayerTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    std::string text() {
        auto* label = dynamic_cast<engine::Label*>(AppBox::find(app.scene(), "progress_size"));
        return label ? label->getString() : "";
    }
    // Needs the overlay in the scene, because the node found is used directly.
    float bar() { return AppBox::find(app.scene(), "progress_bar")->getScaleX(); }

    AppBox app;
};

}  // namespace

TEST_F(ResourceDownloadingLayerTest, ShowsHowFarAllFilesAre) {
    using Overlay = ResourceDownloadingLayer;
    app.scene();
    Overlay::show("a", 500000);
    EXPECT_EQ(text(), "0.00MB/0.50MB");
    Overlay::show("b", 1500000);
    Overlay::hide("a");
    // A megabyte is 1,000,000 bytes here: 500,000 of 2,000,000 gives 0.50MB of 2.00MB and a bar at
    // 0.25.
    EXPECT_EQ(text(), "0.50MB/2.00MB");
    EXPECT_FLOAT_EQ(bar(), 0.25f);
    Overlay::hide("b");
    EXPECT_FLOAT_EQ(bar(), 1);
    app.step(3);
    Overlay::show("c", 1499000000);  // the next screen's picture: the same overlay goes on
    app.stepSeconds(0.5f);
    EXPECT_TRUE(Overlay::isShowing());
    Overlay::hide("unknown");
    // The unknown name changes nothing, and the earlier files still count: 2,000,000 +
    // 1,499,000,000 bytes make 1.50GB. Each of the two numbers picks its own unit.
    EXPECT_EQ(text(), "2.00MB/1.50GB");
    Overlay::hide("c");
    app.stepSeconds(0.2f);
    EXPECT_FALSE(Overlay::isShowing());

    Overlay::show("d", 1000000);
    EXPECT_EQ(text(), "0.00MB/1.00MB");
    // Clearing the scene takes the overlay away while "d" is still open, so the late hide has to
    // cope without one.
    app.scene()->removeAllChildren();
    EXPECT_FALSE(Overlay::isShowing());
    Overlay::hide("d");
}

TEST_F(ResourceDownloadingLayerTest, TakesEveryTouch) {
    int taps = 0;
    auto* below = engine::TouchListener::create();
    // Claims each touch that reaches it, so taps tells whether the overlay let one through.
    below->onTouchBegan = [&](Touch*, Event*) { return ++taps > 0; };
    app.scene()->getEventDispatcher()->addListener(below, app.scene());
    ResourceDownloadingLayer::show("a", 1);
    app.tap(Vec2(320, 500));
    EXPECT_EQ(taps, 0);
    ResourceDownloadingLayer::hide("a");
    app.stepSeconds(0.2f);
    app.tap(Vec2(320, 500));
    EXPECT_EQ(taps, 1);
}

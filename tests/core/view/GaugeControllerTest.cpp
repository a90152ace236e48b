/*
 * Drives a gauge over a plain node and compares the node's bounding box and scale after each rate.
 * The controller gets its node first, then a type, then rates, and shows a rate by scaling the
 * node along one axis.
 */
#include "Classes/View/Widget/GaugeController.h"
#include "platform/engine/node/Node.h"
#include "tests/support/AppBox.h"

#include <cmath>

namespace {

class GaugeControllerTest : public testing::Test {
protected:
    GaugeControllerTest() {
        bar->setContentSize(Size(100, 10));
        bar->setAnchorPoint(Vec2(0.5f, 0.5f));
        bar->setPosition(Vec2(200, 300));
    }

    AppBox app;
    Node* bar = Node::create();
    GaugeController gauge;
};

}  // namespace

TEST_F(GaugeControllerTest, GrowsFromItsEdgeAndStaysInPlace) {
    struct {
        GaugeController::GAUGE_TYPE type;
        Rect quarter;
    } const cases[] = {
        {GaugeController::KEEP_ANCHOR, {150, 298.75f, 100, 2.5f}},
        {GaugeController::FROM_BOTTOM, {150, 295, 100, 2.5f}},
        {GaugeController::FROM_TOP, {150, 302.5f, 100, 2.5f}},
        {GaugeController::FROM_LEFT, {150, 295, 25, 10}},
        {GaugeController::FROM_RIGHT, {225, 295, 25, 10}},
    };
    gauge.setControlNode(nullptr);
    gauge.setControlNode(bar);
    for (const auto& c : cases) {
        // From the second case on, the type changes while the bar is still at a quarter, yet at
        // full rate it must fill its old box again.
        gauge.setType(c.type);
        gauge.setRate(1);
        EXPECT_EQ(bar->getBoundingBox(), Rect(150, 295, 100, 10)) << c.type;
        gauge.setRate(0.25f);
        EXPECT_EQ(bar->getBoundingBox(), c.quarter) << c.type;
    }
}

TEST_F(GaugeControllerTest, RatesAreLimitedAndKeepTheScale) {
    bar->setScale(2);
    // The scale of 2 found here counts as full, so a rate of 0.25 gives 0.5, and rates outside 0
    // to 1 are held at the ends.
    gauge.setControlNode(bar);
    gauge.setType(GaugeController::FROM_LEFT);
    struct {
        float rate, scale;
    } const cases[] = {{-0.5f, 0}, {0.25f, 0.5f}, {1.5f, 2}, {NAN, 2}};
    for (const auto& c : cases) {
        gauge.setRate(c.rate);
        EXPECT_EQ(bar->getScaleX(), c.scale) << c.rate;
        EXPECT_EQ(bar->getScaleY(), 2) << c.rate;
    }
}

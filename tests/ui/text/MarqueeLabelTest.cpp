#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

using engine::ColorLayer;
using Quorvane::MarqueeLabel;
using Quorvane::MarqueeMode;

namespace {

class MarqueeLabelTest : public testing::Test {
protected:
    AppBox app;
    RefPtr<Node> strip = makeStrip(100);
    MarqueeLabel* marquee = MarqueeLabel::create(strip);

    MarqueeLabelTest() {
        marquee->setContentSize(Size(200, 40));
        marquee->setPosition(320, 568);
        app.scene()->addChild(marquee);
    }
    static Node* makeStrip(float width) {
        Node* node = Node::create();
        node->setContentSize(Size(width, 20));
        return node;
    }
    float x() const { return strip->getPositionX(); }
};

struct Listener : Ref {
    int taps = 0;
    void tapped(Ref*) { ++taps; }
    static MarqueeLabel::Handler handler() { return static_cast<MarqueeLabel::Handler>(&Listener::tapped); }
};

}  // namespace

TEST_F(MarqueeLabelTest, ScrollsWhatIsTooWide) {
    struct {
        const char* name;
        MarqueeMode mode;
        float width;
        bool scrolls;
    } cases[] = {
        {"short", MarqueeMode::WhenOverflowing, 100, false},
        {"exact", MarqueeMode::WhenOverflowing, 200, false},
        {"long", MarqueeMode::WhenOverflowing, 400, true},
        {"short, always", MarqueeMode::Always, 100, true},
        {"long, never", MarqueeMode::Never, 400, false},
    };
    for (const auto& c : cases) {
        marquee->setMarqueeMode(c.mode);
        marquee->setString(strip = makeStrip(c.width));
        EXPECT_EQ(x(), 200) << c.name;
        app.step();
        app.step(1, 1);
        EXPECT_EQ(x(), 0) << c.name;
        app.step(1, 1);
        app.step(1, 2);  // of 10 for the window's width
        EXPECT_NEAR(x(), c.scrolls ? -40 : 0, 0.1f) << c.name;
        if (!c.scrolls) continue;
        app.step(1, c.width / 200 * 10 - 2);
        app.step(1, 1);
        EXPECT_NEAR(x(), 0, 1) << c.name;  // in again
    }
    marquee->setContentSize(Size());  // nothing to see, and nothing to divide by
    app.step(2);
}

TEST_F(MarqueeLabelTest, ReportsTaps) {
    RefPtr<Listener> listener = RefPtr<Listener>::adopt(new Listener);
    marquee->setTarget(listener, Listener::handler());
    app.tap(Vec2(320 - 99, 568 + 19));
    EXPECT_EQ(listener->taps, 1);
    app.tap(Vec2(320 - 101, 568));
    EXPECT_EQ(listener->taps, 1);
    Node* wide = makeStrip(300);
    marquee->setBackground(wide);
    app.tap(Vec2(320 - 149, 568));
    EXPECT_EQ(listener->taps, 2);

    // The footer owns its marquee and hears of its taps.
    EXPECT_EQ(listener->getReferenceCount(), 1u);
    listener = nullptr;
    app.tap(Vec2(320, 568));
}

/*
 * Sends touches through the whole application to sliders, a scroll view and a menu, and checks
 * which control answers and what it reports. The fixture's receiver collects each value a slider
 * sends, and tests take the list after every stage. Touch positions are worked out from the sizes
 * given here and from nodes being centred on their positions, so changing a size or place changes
 * the expected values. Some tests remove or move the control in the middle, to see that its touch
 * handling goes or stays with it.
 */
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/Control.h"
#include "platform/engine/widget/Menu.h"
#include "platform/engine/widget/ScrollView.h"
#include "platform/engine/widget/Slider.h"
#include "tests/support/AppBox.h"

using engine::Control;
using engine::ControlEvent;
using engine::Menu;
using engine::MenuItem;
using engine::Slider;
using engine::Sprite;
using testing::ElementsAre;
namespace input = engine::input;

namespace {

struct Receiver : Ref {
    std::vector<float> values;
    bool selected = false;
    // Makes the handler set the slider it is being called by, as a slider with whole steps would.
    bool rounds = false;

    // Notes the selection at the time of the call, as it may differ once the touch is over.
    void changed(Ref* sender, ControlEvent) {
        auto* slider = static_cast<Slider*>(sender);
        values.push_back(slider->getValue());
        selected = slider->isSelected();
        if (rounds) slider->setValue(std::round(slider->getValue()));
    }
};

class ControlTest : public testing::Test {
protected:
    AppBox app;
    Scene* scene = app.scene();
    Receiver receiver;

    // A track of 200 x 10 and a thumb of 40 x 40, in the middle of the screen.
    Slider* makeSlider() {
        auto* slider = new Slider();
        Sprite* parts[] = {Sprite::create(), Sprite::create(), Sprite::create()};
        parts[0]->setTextureRect(Rect(0, 0, 200, 10));
        parts[1]->setTextureRect(Rect(0, 0, 200, 10));
        parts[2]->setTextureRect(Rect(0, 0, 40, 40));
        slider->initWithSprites(parts[0], parts[1], parts[2]);
        slider->autorelease();
        slider->setPosition(320, 500);
        slider->addTarget(&receiver, static_cast<engine::ControlHandler>(&Receiver::changed),
                          ControlEvent::valueChanged);
        scene->addChild(slider);
        return slider;
    }
    std::vector<float> takeValues() { return std::exchange(receiver.values, {}); }
};

}  // namespace

// Every setter reports, even if the value stays the same. The minimum of 2 lifts 0 to 2, and 50 is
// cut to 10. With the bounds crossed the minimum wins, giving 2; lowering it to 1 as well pulls
// the value down to 1.
TEST_F(ControlTest, SliderSettersAlwaysSendTheValue) {
    Slider* slider = makeSlider();
    slider->setValue(0);
    slider->setMaximumValue(10);
    slider->setMinimumValue(2);
    slider->setValue(50);
    slider->setMaximumValue(1);  // below the minimum
    EXPECT_THAT(takeValues(), ElementsAre(0, 0, 2, 10, 2));
    slider->setMinimumValue(1);
    EXPECT_THAT(takeValues(), ElementsAre(1)) << "equal bounds";
    slider->setMaximumValue(10);
    takeValues();
    receiver.rounds = true;
    slider->setValue(3.4f);
    // The handler sets 3 from inside the call for 3.4. Its inner call sets 3 once more, which must
    // not report again, or this would never end.
    EXPECT_THAT(takeValues(), ElementsAre(3.4f, 3));
}

TEST_F(ControlTest, SliderFollowsTheFingerAndLetsGoLast) {
    Slider* slider = makeSlider();
    // Beside the thumb and 5 above the track, but within the thumb's height: the slider takes it
    // and jumps there.
    input::touchBegan(0, Vec2(270, 510));
    app.step();
    // Once held, just x counts; the finger may wander far off upwards.
    input::touchMoved(0, Vec2(320, 900));
    app.step();
    EXPECT_THAT(takeValues(), ElementsAre(0.25f, 0.5f));
    input::touchMoved(0, Vec2(600, 500));
    input::touchEnded(0, Vec2(600, 500));
    app.step();
    // The move past the end gives 1 and the lifting repeats it. That last message is sent while
    // the slider is still selected.
    EXPECT_THAT(takeValues(), ElementsAre(1, 1));
    EXPECT_TRUE(receiver.selected);
    EXPECT_FALSE(slider->isSelected());
    slider->setEnabled(false);
    app.tap(slider);
    EXPECT_THAT(takeValues(), ElementsAre());
}

TEST_F(ControlTest, AFixedPriorityLiftsAControlAboveItsDialog) {
    Slider* slider = makeSlider();
    engine::TouchListener* dialog = engine::TouchListener::create();
    dialog->onTouchBegan = [](Touch*, Event*) { return true; };
    dialog->setSwallowTouches(true);
    // Lower priorities are asked first, so at -10 the dialog swallows the touch before the slider
    // sees it; -11 puts the slider in front.
    slider->getEventDispatcher()->addListener(dialog, -10);
    app.tap(slider);
    EXPECT_TRUE(takeValues().empty());
    slider->setFixedPriority(-11);
    app.tap(slider);
    EXPECT_FALSE(takeValues().empty());
    // Copied beforehand, as the slider may not exist after its removal.
    Vec2 place = slider->getPosition();
    slider->removeFromParent();
    app.tap(place);  // gone with its listener
    EXPECT_TRUE(takeValues().empty());
}

TEST_F(ControlTest, AScrollViewHidesWhatHasScrolledOut) {
    auto* view = engine::ScrollView::create(Size(400, 400));
    view->setContentSize(Size(400, 1000));
    scene->addChild(view);
    Slider* slider = makeSlider();
    // Keeps the slider alive while it has no parent. Moving it without cleanup leaves its touch
    // handling in working order.
    RefPtr<Node> keep = slider;
    slider->removeFromParentAndCleanup(false);
    view->getContainer()->addChild(slider);
    slider->setPosition(200, 500);
    app.tap(slider);
    EXPECT_TRUE(takeValues().empty());
    // At 500 the slider lay above the view's 400; shifted by -300 it shows at 200.
    view->setContentOffset(Vec2(0, -300));
    app.tap(slider);
    EXPECT_FALSE(takeValues().empty());
    view->setVisible(false);
    takeValues();
    app.tap(slider);
    EXPECT_TRUE(takeValues().empty());
}

// The first two items are 100 wide and centred at 100 and 150, so x 125 lies in both. Disabling
// the later one lets the touch fall through to the earlier.
TEST_F(ControlTest, AMenuCallsTheItemUnderTheFinger) {
    Menu* menu = Menu::create();
    std::vector<int> tags;
    auto add = [&](int tag, float x) {
        MenuItem* item =
            MenuItem::create([&tags](Ref* sender) { tags.push_back(static_cast<Node*>(sender)->getTag()); });
        item->setContentSize(Size(100, 100));
        item->setPosition(x, 500);
        item->setTag(tag);
        menu->addChild(item);
        return item;
    };
    add(1, 100);
    MenuItem* later = add(2, 150);
    MenuItem* last = add(3, 400);
    scene->addChild(menu);
    app.tap(Vec2(125, 500));
    EXPECT_THAT(tags, ElementsAre(2)) << "later items first";
    later->setEnabled(false);
    app.tap(Vec2(125, 500));
    EXPECT_THAT(tags, ElementsAre(2, 1));
    // The item reaches from y 450 to 550, so a finger lifted at 700 has left it and nothing is
    // called.
    app.drag(Vec2(400, 500), Vec2(400, 700));
    EXPECT_EQ(tags.size(), 2u) << "lifted elsewhere";
    // Removes the menu, and with it this item, from inside the item's own callback. The item has
    // to stay alive until the callback returns, since its tag is read afterwards.
    last->setCallback([&](Ref*) {
        menu->removeFromParent();
        tags.push_back(last->getTag());
    });
    app.tap(Vec2(400, 500));
    EXPECT_THAT(tags, ElementsAre(2, 1, 3));
    EXPECT_EQ(scene->getChildrenCount(), 0);
}

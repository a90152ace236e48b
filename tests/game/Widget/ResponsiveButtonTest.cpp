#include "Classes/View/Widget/Button/ResponsiveButton.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/game/Widget/ResponsiveBox.h"

namespace {

struct Screen : Drelm::Framework::UI::IUIInputDelegate {
    std::function<void()> tapped = [] {};
    int taps = 0;
    void OnTouchEnded(Touch*, Node*) override { ++taps, tapped(); }
};

// A button of 100 x 100 points about the middle of the screen.
class ResponsiveButtonTest : public ResponsiveBox {
protected:
    const Vec2 middle{320, 568};
    Screen screen;
    RefPtr<ResponsiveUINodeButton> button = ResponsiveUINodeButton::Create();

    void SetUp() override {
        ResponsiveBox::SetUp();
        button->setContentSize(Size(100, 100));
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        button->setPosition(middle);
        button->AddDelegate(&screen);
        scene->addChild(button);
    }
};

}  // namespace

TEST_F(ResponsiveButtonTest, ATapGlowsAndSounds) {
    struct Case {
        const char* name;
        std::function<void()> prepare;
        Vec2 end;
        int taps, sound;
    } cases[] = {
        {"a tap", [] {}, {0, 0}, 1, tap},
        {"of the other type", [this] { button->setType(ButtonType::Cancel); }, {0, 0}, 1, otherTap},
        {"still on it", [this] { button->setType(ButtonType::Decide); }, {40, 0}, 1, tap},
        {"a swipe", [] {}, {-60, 0}, 0, silence},
        {"its handler keeps it silent",
         [this] { screen.tapped = [this] { button->cancelAction(); }; },
         {0, 0},
         1,
         silence},
        {"its handler removes it",
         [this] { screen.tapped = [this] { button->removeFromParent(); }; },
         {0, 0},
         1,
         tap},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        c.prepare();
        press(middle);
        ASSERT_NE(glowOf(button), nullptr);
        EXPECT_EQ(glowOf(button)->getContentSize(), Size(100, 100));
        letGo(middle + c.end);
        EXPECT_EQ(std::exchange(screen.taps, 0), c.taps);
        EXPECT_EQ(heard(), c.sound);
        app.stepSeconds(0.4f);
        EXPECT_EQ(glowOf(button), nullptr) << "it fades within half a second";
    }
}

TEST_F(ResponsiveButtonTest, ADisabledButtonIsQuiet) {
    button->SetEnabled(false);
    press(middle);
    EXPECT_EQ(glowOf(button), nullptr);
    button->SetEnabled(true);
    letGo(middle);
    EXPECT_EQ(heard(), silence);
}

TEST_F(ResponsiveButtonTest, AChosenOneGlowsUntilAnotherIsChosen) {
    button->setHighlight(true);
    app.tap(middle);
    Quorvane::GestureCancel::send();  // the back key
    app.stepSeconds(1);
    ASSERT_NE(glowOf(button), nullptr);
    EXPECT_GT(glowOf(button)->getOpacity(), 100);
    RefPtr<Node> kept = button;
    button->removeFromParentAndCleanup(false);
    scene->addChild(button);
    EXPECT_NE(glowOf(button), nullptr) << "on a screen that comes back";
    button->setHighlight(false);
    EXPECT_EQ(glowOf(button), nullptr);
    // Chosen by the tap itself, while the glow of the press fades.
    screen.tapped = [this] { button->setHighlight(true); };
    app.tap(middle);
    app.stepSeconds(1);
    ASSERT_NE(glowOf(button), nullptr);
    EXPECT_GT(glowOf(button)->getOpacity(), 100);
}

TEST_F(ResponsiveButtonTest, ThePictureIsTakenOnceUntilTheLookChanges) {
    auto pictureOfPress = [this] {
        press(middle);
        RefPtr<engine::Texture> picture = glowOf(button)->getTexture();
        letGo(middle);
        app.stepSeconds(1);
        return picture;
    };
    auto first = pictureOfPress();
    EXPECT_EQ(pictureOfPress(), first);
    button->clearHighlightCache();
    EXPECT_NE(pictureOfPress(), first);
    // One whose look moves is followed.
    button->setAlwaysUpdateHighlight(true);
    press(middle);
    RefPtr<engine::Texture> atFirst = glowOf(button)->getTexture();
    app.stepSeconds(0.1f);
    EXPECT_NE(glowOf(button)->getTexture(), atFirst);
}

TEST_F(ResponsiveButtonTest, AFingerThatScrollsTapsNothing) {
    auto* panel = engine::ScrollView::create(Size(640, 400));
    panel->setDirection(engine::ScrollDirection::vertical);
    panel->setContentSize(Size(640, 1000));
    panel->setPosition(0, 368);
    scene->addChild(panel);
    RefPtr<Node> moved = button;
    button->removeFromParentAndCleanup(false);
    panel->getContainer()->addChild(button);
    button->setPosition(panel->getContainer()->convertToNodeSpace(middle));
    button->setSwallowsTouches(false);
    press(middle);
    for (float y : {10.0f, 20.0f, 30.0f}) moveTo(middle + Vec2(0, y));
    letGo(middle + Vec2(0, 30));
    EXPECT_EQ(screen.taps, 0);
    EXPECT_EQ(heard(), silence);
    app.stepSeconds(1);
    app.tap(button->convertToWorldSpace(Vec2(50, 50)));
    EXPECT_EQ(screen.taps, 1);
}

TEST_F(ResponsiveButtonTest, AButtonMadeInCodeRespondsToo) {
    auto* made = ResponsiveButton::create();
    made->setContentSize(Size(80, 40));
    made->setPosition(320, 200);
    int taps = 0;
    made->setTarget([&] { ++taps; });
    scene->addChild(made);
    press(Vec2(320, 200));
    EXPECT_NE(glowOf(made), nullptr);
    letGo(Vec2(320, 200));
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(heard(), tap);
}

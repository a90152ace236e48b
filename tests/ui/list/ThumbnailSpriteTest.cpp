/*
 * Presses a thumbnail of 100 x 100 points for different times and distances and checks whether it
 * reports a tap, a hold or nothing. The fixture's owner receives the thumbnail's tag and writes it
 * to the shared log; some tests replace it by a plain function. Others take the thumbnail out of
 * the scene in the middle of a press, put it into a scroll view or cover it with a second one, to
 * see who gets the touch.
 */
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/Quorvane/View/List/ThumbnailSprite.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/ui/list/Cells.h"

using Quorvane::ThumbnailSprite;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Owner : Ref {
    std::vector<std::string>* log = nullptr;
    void tapped(int tag) { log->push_back("tap " + std::to_string(tag)); }
    void held(int tag) { log->push_back("hold " + std::to_string(tag)); }
};

// 100 x 100 points around (320, 568).
class ThumbnailSpriteTest : public ListTestBase {
protected:
    const Vec2 middle{320, 568};
    RefPtr<Owner> owner = RefPtr<Owner>::adopt(new Owner);
    RefPtr<ThumbnailSprite> thumbnail = ThumbnailSprite::create(100, 100);

    ThumbnailSpriteTest() {
        owner->log = &log;
        thumbnail->setTag(7);
        // The position is the lower left corner, so the box reaches 50 points from the middle to
        // each side.
        thumbnail->setPosition(middle - Vec2(50, 50));
        thumbnail->setTarget(owner.get(), &Owner::tapped, &Owner::held);
        scene->addChild(thumbnail);
    }
};

}  // namespace

TEST_F(ThumbnailSpriteTest, IsTappedOrHeld) {
    // A hold comes between 0.3 and 0.6 seconds, while the finger is still down, and letting go
    // then adds no tap. A stray of 25 points rules out the hold, but the finger is still inside
    // the box and its release taps.
    struct Case {
        const char* name;
        float seconds;
        Vec2 moved;
        std::vector<std::string> heard;
    } cases[] = {
        {"short", 0.3f, {}, {"tap 7"}},
        {"long", 0.6f, {}, {"hold 7"}},
        {"strays a little", 0.6f, {15, -15}, {"hold 7"}},
        {"strays far", 0.6f, {0, 25}, {"tap 7"}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        press(middle);
        moveTo(middle + each.moved);
        app.stepSeconds(each.seconds);
        letGo(middle + each.moved);
        EXPECT_EQ(take(), each.heard);
    }
    app.tap(middle + Vec2(60, 0));
    EXPECT_THAT(take(), IsEmpty());

    thumbnail->setTarget([this](ThumbnailSprite*) { log.push_back("called"); }, nullptr);
    app.tap(middle);
    // Without a function for holds a long press does nothing; it doesn't turn into a tap.
    press(middle, 0.6f);
    letGo(middle);
    EXPECT_THAT(take(), ElementsAre("called"));
}

TEST_F(ThumbnailSpriteTest, GivesUpWhenCancelledOrCovered) {
    press(middle, 0.1f);
    Quorvane::GestureCancel::send();
    letGo(middle);
    EXPECT_THAT(take(), IsEmpty());
    app.tap(middle);
    EXPECT_THAT(take(), ElementsAre("tap 7"));

    // Runs once in scene order and once with a fixed priority, whose listener doesn't depend on
    // the scene by itself.
    for (int priority : {0, -501}) {
        thumbnail->setFixedPriority(priority);
        press(middle, 0.2f);
        thumbnail->removeFromParentAndCleanup(false);
        // Long enough for a hold, had its timer gone on. The tap that follows must not be heard
        // either while the thumbnail is out of the scene.
        app.stepSeconds(2);
        app.tap(middle);
        scene->addChild(thumbnail);
        // Coming back must not resume the old press, neither as a hold now nor as a tap on
        // release.
        app.stepSeconds(2);
        letGo(middle);
        EXPECT_THAT(take(), IsEmpty()) << priority;
        app.tap(middle);
        EXPECT_THAT(take(), ElementsAre("tap 7")) << priority;
    }
}

TEST_F(ThumbnailSpriteTest, AScrollIsNoTap) {
    auto* view = engine::ScrollView::create(Size(640, 1136));
    view->setContentSize(Size(640, 3000));
    scene->addChild(view);
    // The fixture's RefPtr keeps the thumbnail alive between its two parents.
    thumbnail->removeFromParentAndCleanup(false);
    view->getContainer()->addChild(thumbnail);
    app.drag(middle, middle + Vec2(0, 40));
    EXPECT_THAT(take(), IsEmpty());
    // The glide must be over before the tap, which then goes to wherever the thumbnail has come to
    // stand.
    app.stepSeconds(3);
    app.tap(thumbnail);
    EXPECT_THAT(take(), ElementsAre("tap 7"));
}

TEST_F(ThumbnailSpriteTest, SwallowsOnlyWhenAsked) {
    auto* above = ThumbnailSprite::create(100, 100);
    above->setPosition(thumbnail->getPosition());
    above->setTarget([this](ThumbnailSprite*) { log.push_back("above"); }, nullptr);
    scene->addChild(above);
    app.tap(middle);
    // The later sibling hears the touch first and, by default, passes it on.
    EXPECT_THAT(take(), ElementsAre("above", "tap 7"));
    above->setSwallowsTouches(true);
    app.tap(middle);
    EXPECT_THAT(take(), ElementsAre("above"));
    thumbnail->setFixedPriority(-501);
    app.tap(middle);
    // With a fixed priority the thumbnail comes first and keeps the tap to itself, though it was
    // never told to swallow.
    EXPECT_THAT(take(), ElementsAre("tap 7"));
}

TEST_F(ThumbnailSpriteTest, FillsItsBoxWithThePicture) {
    auto imageRect = [&] { return thumbnail->getChildren().front()->getBoundingBox(); };
    thumbnail->setImageFromFile("00_common/noimage_cutin.png");  // 640 x 200
    EXPECT_EQ(imageRect(), Rect(0, 0, 100, 100));
    // A picture that can't be shown leaves an empty image; the previous one must not stay.
    thumbnail->setImageFromFile("00_common/none.png");
    EXPECT_EQ(imageRect().size, Size());
    thumbnail->setImageFromFile("00_common/noimage.png");
    EXPECT_EQ(imageRect(), Rect(0, 0, 100, 100));
}

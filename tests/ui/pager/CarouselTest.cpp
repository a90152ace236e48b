/*
 * Turns a ring of items with simulated fingers and calls, and checks their places, the chosen
 * index and the reports to the owner. Each card remembers the node it created, and through that
 * node's parent the tests reach the carousel's item and its angle, where 0 is the front. A finger
 * turns the ring by 0.4 degrees a point; once released, the ring goes on frame by frame until an
 * item stands at the front. Turns started by a call also block touches until they end, and several
 * tests watch that this block is lifted again.
 */
#include "libs/Quorvane/View/Pager/Carousel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "tests/ui/list/Cells.h"

using Quorvane::Carousel;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Card : Carousel::CarouselDataSource {
    Node* node = nullptr;
    Node* createItem() override {
        node = Node::create();
        node->setContentSize(Size(100, 100));
        return node;
    }
    // Works only once the carousel has called createItem() and put the node into an item of its
    // own; the cast in angle() relies on that parent.
    Node* item() const { return node->getParent(); }
    int angle() const { return static_cast<Carousel::CarouselItem*>(item())->getAngle(); }
};

// A ring that fills the screen of 640 x 1136; its front is at (320, 468).
class CarouselTest : public ListTestBase {
protected:
    const Vec2 middle{320, 568}, front{320, 468};
    Vector<Carousel::CarouselDataSource*> cards;
    Carousel* ring = nullptr;

    struct Owner : Ref {
        std::vector<std::string>* log;
        void tapped(int index) { log->push_back("tap " + std::to_string(index)); }
        void held(int index) { log->push_back("hold " + std::to_string(index)); }
        void starts(bool left) { log->push_back(left ? "starts left" : "starts right"); }
        void ends(bool) { log->push_back("ends"); }
    } owner;

    // The vector holds the only reference to each card after the release, so the cards live as
    // long as the fixture.
    void make(int count) {
        owner.log = &log;
        for (int i = 0; i < count; ++i) {
            auto* card = new Card;
            cards.pushBack(card);
            card->release();
        }
        ring = Carousel::create(cards);
        ring->setPosition(middle);
        ring->setTapTarget(&owner, &Owner::tapped, &Owner::held);
        ring->setScrollTarget(&owner, &Owner::starts, &Owner::ends);
        scene->addChild(ring);
    }
    Card* card(std::size_t index) { return static_cast<Card*>(cards[index]); }
    // Two moves, then a second to settle.
    void swipe(Vec2 from, float way) {
        press(from);
        moveTo(from + Vec2(way / 2, 0));
        moveTo(from + Vec2(way, 0));
        letGo(from + Vec2(way, 0));
        app.stepSeconds(1);
    }
};

}  // namespace

TEST_F(CarouselTest, ItemsStandOnARing) {
    make(4);
    // The ring is 200 points wide and 100 high to each side of its middle. The scale goes from 1.5
    // at the front to 0.5 at the back, and the items at the sides get the mean of both ends: 1 in
    // scale and (255 + 63) / 2 = 159 in opacity.
    struct Case {
        std::size_t index;
        Vec2 place;  // from the middle
        float scale;
        int opacity;
    } cases[] = {
        {0, {0, -100}, 1.5f, 255}, {1, {200, 0}, 1, 159}, {2, {0, 100}, 0.5f, 63}, {3, {-200, 0}, 1, 159}};
    for (const Case& each : cases) {
        Node* item = card(each.index)->item();
        EXPECT_LT(item->convertToWorldSpaceAR(Vec2()).distance(middle + each.place), 0.01f) << each.index;
        EXPECT_NEAR(item->getScale(), each.scale, 1e-4) << each.index;
        EXPECT_NEAR(card(each.index)->node->getOpacity(), each.opacity, 1) << each.index;
    }
    EXPECT_GT(card(0)->item()->getLocalZOrder(), card(1)->item()->getLocalZOrder());
    ring->setSelectedIndex(2);
    EXPECT_EQ(ring->getSelectedIndex(), 2);
    EXPECT_EQ(card(2)->angle(), 0);
    // An index outside the ring is ignored and the selection stays.
    ring->setSelectedIndex(7);
    EXPECT_EQ(ring->getSelectedIndex(), 2);
}

TEST_F(CarouselTest, SwipesChooseItems) {
    make(4);
    // Sixty points are 24 degrees, less than half the way to the next item at 90, but enough to
    // choose it.
    swipe(front, -60);
    EXPECT_EQ(ring->getSelectedIndex(), 1);
    EXPECT_THAT(take(), ElementsAre("starts left", "ends"));
    EXPECT_EQ(card(1)->angle(), 0);
    swipe(front, 60);
    EXPECT_EQ(ring->getSelectedIndex(), 0);
    // 250 points are 100 degrees: the item that has come to the front stays there.
    swipe(front, -250);
    EXPECT_EQ(ring->getSelectedIndex(), 1);
    // Above the middle the far side follows the finger.
    swipe(middle + Vec2(0, 100), -250);
    EXPECT_EQ(ring->getSelectedIndex(), 0);
}

TEST_F(CarouselTest, SettlesByAFifthOfTheWay) {
    make(4);
    press(front);
    moveTo(front + Vec2(20, 0));
    EXPECT_EQ(card(0)->angle(), 8);
    // Sent directly, so that the frames can be counted from the release.
    engine::input::touchEnded(0, front + Vec2(20, 0));
    std::vector<int> angles;
    for (int i = 0; i < 8; ++i) {
        app.step();
        angles.push_back(card(0)->angle());
    }
    // Each frame leaves four fifths of the angle and drops the fraction: 8 becomes 6.4 and so 6,
    // then 4.8 and so 4. Dropping it is what brings the ring to exactly 0.
    EXPECT_THAT(angles, ElementsAre(6, 4, 3, 2, 1, 0, 0, 0));
}

TEST_F(CarouselTest, TapsAndHoldsNameTheItem) {
    make(4);
    app.tap(front);
    app.tap(middle + Vec2(200, 0));
    // No item stands there, so this tap isn't reported.
    app.tap(middle + Vec2(0, 300));
    EXPECT_THAT(take(), ElementsAre("tap 0", "tap 1"));
    press(front, 1.1f);
    moveTo(front + Vec2(200, 0));
    EXPECT_EQ(card(0)->angle(), 0) << "a held ring doesn't turn";
    letGo(front + Vec2(200, 0));
    // The movement after the hold is still reported as a start and an end, though the ring hasn't
    // turned.
    EXPECT_THAT(take(), ElementsAre("hold 0", "starts right", "ends"));

    press(front, 0.2f);
    RefPtr<Carousel> held = ring;
    ring->removeFromParentAndCleanup(false);
    // Neither the time out of the scene nor the time after the return may complete the hold, and
    // the release must not count as a tap.
    app.stepSeconds(2);
    scene->addChild(ring);
    app.stepSeconds(2);
    letGo(front);
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(CarouselTest, AFingerCatchesTheTurningRing) {
    make(4);
    press(front);
    moveTo(front - Vec2(60, 0));
    engine::input::touchEnded(0, front - Vec2(60, 0));
    // Item 1 stands at 90 - 24 = 66 degrees on release, and after three frames enough of the way
    // must be left to catch it.
    app.step(3);
    const int caught = card(1)->angle();
    EXPECT_GT(caught, 20);
    press(front);
    app.stepSeconds(0.2f);
    // The finger alone stops the ring, without having moved. After that, 5 points turn it by 2
    // degrees, and the release lets it settle as usual.
    EXPECT_EQ(card(1)->angle(), caught);
    moveTo(front + Vec2(5, 0));
    EXPECT_EQ(card(1)->angle(), caught + 2);
    letGo(front + Vec2(5, 0));
    app.stepSeconds(1);
    EXPECT_EQ(card(1)->angle(), 0);
    EXPECT_EQ(take().back(), "ends");
}

TEST_F(CarouselTest, BringsAnItemToTheFrontBehindOneBlock) {
    make(5);
    auto say = [this](const char* what) { return [=] { log.push_back(what); }; };
    // The second 1 asks for the item that is already in front: it still blocks at first, ends and
    // calls back like a real turn.
    for (int index : {3, 1, 1}) {
        ring->bringToFront(index, say("there"));
        EXPECT_TRUE(TouchInterceptor::isIntercepted());
        app.stepSeconds(2);
        EXPECT_EQ(ring->getSelectedIndex(), index);
        EXPECT_EQ(card(static_cast<std::size_t>(index))->angle(), 0);
        EXPECT_FALSE(TouchInterceptor::isIntercepted());
        EXPECT_THAT(take(), ElementsAre("ends", "there"));
    }
    ring->bringToFront(2, say("first"));
    app.step(2);
    ring->bringToFront(4, say("second"));
    app.stepSeconds(2);
    // A second call during the turn doesn't lose the first one's callback. Both run in the order
    // of the calls, the end is reported once, and no block is left over.
    EXPECT_THAT(take(), ElementsAre("ends", "first", "second"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());

    // An index outside the ring neither blocks nor calls back, now or later.
    ring->bringToFront(9, say("never"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    ring->bringToFront(0, say("left"));
    // Leaving the scene in mid-turn lifts the block and still runs the callback, but reports no
    // end. The scene may have held the last reference, so the ring isn't used after this.
    ring->removeFromParent();
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_THAT(take(), ElementsAre("left"));
}

TEST_F(CarouselTest, OneThatIsTurnedBeforeItIsShownBlocksNobody) {
    make(5);
    RefPtr<Carousel> kept = ring;
    ring->removeFromParent();
    // Outside the scene no frames would finish the turn, so a block set now could stay for good.
    // The turn waits and completes once the ring is shown.
    ring->bringToFront(3, [this] { log.push_back("there"); });
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    scene->addChild(ring);
    app.stepSeconds(2);
    EXPECT_EQ(ring->getSelectedIndex(), 3);
    EXPECT_THAT(take(), ElementsAre("ends", "there"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(CarouselTest, NothingHappensWithoutItems) {
    make(0);
    // An empty ring has no selection, and calls, swipes and taps on it must leave the log empty.
    EXPECT_EQ(ring->getSelectedIndex(), -1);
    ring->setSelectedIndex(0);
    ring->bringToFront(0);
    swipe(front, -200);
    app.tap(front);
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(CarouselTest, ATouchTakenTwiceTurnsItOnce) {
    make(4);
    ring->setFixedPriority(-100);
    press(front);
    moveTo(front + Vec2(50, 0));
    // Fifty points make 20 degrees. A ring that also listened in its old place would have turned
    // by 40.
    EXPECT_EQ(card(0)->angle(), 20);
    letGo(front + Vec2(50, 0));
}

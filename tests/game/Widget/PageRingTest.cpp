/*
 * Tests a ring of pages by swiping it and reading which pages lie where. The fixture is the ring's
 * screen itself: it names each page after its index, counts turns and refusals, and can forbid
 * turning. Pages lie 640 apart, and after the last index the first one follows.
 */
#include "Classes/View/Widget/List/PageRing.h"
#include "platform/engine/event/Input.h"
#include "tests/game/Main/MainStage.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using testing::ElementsAre;

namespace {

class PageRingTest : public MainStage, public PageRing::Screen {
protected:
    Node* createPage() override { return Node::create(); }
    void fillPage(Node* page, long index) override { page->setName(std::to_string(index)); }
    void onPageChanged() override { ++changes; }
    bool canTurn() override { return isFree; }
    void turnRefused() override { ++refusals; }

    void open(long count, long index) {
        Node* screen = MainScene::currentScene()->getCurrentLayer();
        screen->removeAllChildren();
        ring = PageRing::create(this, count, index);
        screen->addChild(ring);
        changes = 0;
    }
    // What lies from left to right.
    std::vector<std::string> shown() {
        // Twenty frames let a glide come to rest before positions are compared. Three pages are
        // expected at -640, 0 and 640, a single one at 0.
        app.step(20);
        std::vector<std::string> names;
        float x = ring->getPages().size() == 1 ? 0 : -640;
        for (Node* page : ring->getPages()) {
            names.push_back(page->getPositionX() == x ? page->getName() : "out of place");
            x += 640;
        }
        return names;
    }
    void swipe(float way) { app.drag({320, 500}, {320 + way, 500}); }

    PageRing* ring = nullptr;
    int changes = 0, refusals = 0;
    bool isFree = true;
};

}  // namespace

TEST_F(PageRingTest, PagesTurnUnderTheFinger) {
    open(4, 0);
    EXPECT_THAT(shown(), ElementsAre("3", "0", "1"));
    // 99 is too short a way and the page falls back; 100 turns it. A swipe to the right leads to
    // the page before: from 0 to 3, as the ring closes. Then -100 leads back to 0 and moveNext()
    // on to 1: three changes.
    swipe(99);
    swipe(-99);
    EXPECT_THAT(shown(), ElementsAre("3", "0", "1"));
    EXPECT_EQ(changes, 0);
    swipe(100);
    EXPECT_THAT(shown(), ElementsAre("2", "3", "0"));
    swipe(-100);
    ring->moveNext();  // while the page still glides
    EXPECT_THAT(shown(), ElementsAre("0", "1", "2"));
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(ring->getIndex(), 1);

    isFree = false;
    swipe(-200);
    EXPECT_THAT(shown(), ElementsAre("0", "1", "2"));
    EXPECT_EQ(refusals, 1);
}

TEST_F(PageRingTest, FewThingsAndStrangeOnes) {
    // An index of -1 acts as a place between the last and the first: back gives 3, forward 0.
    const struct {
        const char* name;
        long count, index;
        std::vector<std::string> start, before, after;
    } cases[] = {
        {"two: both neighbours are the other", 2, 0, {"1", "0", "1"}, {"0", "1", "0"}, {"0", "1", "0"}},
        {"one stays", 1, 0, {"0"}, {"0"}, {"0"}},
        {"one that isn't among them", 4, -1, {"3", "-1", "0"}, {"2", "3", "0"}, {"3", "0", "1"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        open(c.count, c.index);
        EXPECT_EQ(shown(), c.start);
        swipe(150);
        EXPECT_EQ(shown(), c.before);
        open(c.count, c.index);
        swipe(-150);
        EXPECT_EQ(shown(), c.after);
    }
    open(1, 0);
    // From one page to three and back; the pages no longer needed must also leave the ring's
    // children, hence the count at the end.
    ring->set(3, 2);  // others have come
    EXPECT_THAT(shown(), ElementsAre("1", "2", "0"));
    ring->set(1, 0);  // and have gone
    swipe(-150);
    EXPECT_THAT(shown(), ElementsAre("0"));
    EXPECT_EQ(ring->getChildrenCount(), 1);
}

TEST_F(PageRingTest, WhoeverDragsAUnitOrLeavesFindsThePagesInPlace) {
    open(3, 1);
    using namespace engine::input;
    auto at = [](float x) { return Vec2(x, 500); };
    touchBegan(0, at(300));
    touchMoved(0, at(340));
    app.step();
    // rest() ends the drag although the finger is still down: the move to 600 would be far enough
    // for a turn, yet nothing follows.
    ring->rest();
    touchMoved(0, at(600));
    EXPECT_THAT(shown(), ElementsAre("0", "1", "2"));
    touchEnded(0, at(600));
    EXPECT_THAT(shown(), ElementsAre("0", "1", "2"));

    touchBegan(0, at(300));
    touchMoved(0, at(340));
    app.step();
    RefPtr<Node> screen = ring->getParent();
    // Holds the ring between its removal and its return, as the fixture's plain pointer doesn't
    // own it. The finger lifts while the ring is off the stage.
    RefPtr<PageRing> kept = ring;
    ring->removeFromParentAndCleanup(false);
    touchEnded(0, at(600));
    app.step();
    screen->addChild(ring);
    EXPECT_THAT(shown(), ElementsAre("0", "1", "2"));
}

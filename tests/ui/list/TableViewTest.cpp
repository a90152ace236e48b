/*
 * Checks how a table view turns touches into presses, taps and scrolls, and where its rows stand
 * after jumps, reloads and changes of their number. The list and its delegate write what they hear
 * into one shared log, which take() hands over for comparison, so the order of events is tested
 * along with the events. The number, size and reuse of rows are changed through the fixture's data
 * source; the list notices only when it is reloaded or updated. Ten rows make 1000 points in a
 * view of 400, so offsets run from 0 to 600.
 */
#include "libs/Quorvane/View/List/TableView.h"
#include "tests/ui/list/Cells.h"

using engine::ScrollDirection;
using engine::TableViewCell;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::string nameOf(TableViewCell* cell) {
    return std::to_string(cell->getIndex());
}

// Tells what happens to its rows.
struct List : Quorvane::TableView {
    std::vector<std::string>* log = nullptr;
    using Quorvane::TableView::headerOffset;
    void _beforeTableCellHighlight(TableView*, TableViewCell* cell) override {
        log->push_back("press " + nameOf(cell));
    }
    void _beforeTableCellUnhighlight(TableView*, TableViewCell* cell, bool cancelled) override {
        log->push_back(cancelled ? "cancelled" : "released " + nameOf(cell));
    }
};

// Ten rows of 100 points in a view 400 high at the bottom of the screen; row 0 reaches from 300 to 400.
class ListTest : public ListTestBase, public engine::TableViewDelegate {
protected:
    Cells rows{10, Size(600, 100)};

    // The scene is the list's only owner when this returns. A test that takes the list out of the
    // scene and goes on using it must hold a RefPtr.
    List* make(float topMargin = 0, float bottomMargin = 0) {
        auto* list = new List;
        list->log = &log;
        list->setVerticalFillOrder(engine::FillOrder::topDown);
        EXPECT_TRUE(list->init(&rows, Size(600, 400), nullptr, topMargin, bottomMargin));
        list->setDelegate(this);
        scene->addChild(list);
        list->release();
        return list;
    }
    void tableCellTouched(engine::TableView*, TableViewCell* cell) override {
        log.push_back("tap " + nameOf(cell));
    }
};

}  // namespace

TEST_F(ListTest, AFingerEitherTapsOrScrolls) {
    // A press becomes a drag somewhere between 9 and 12 points along the list's direction; from
    // then on it is cancelled for good, even if the finger returns. Moving 50 points across the
    // direction still taps, unless the finger leaves the list, which ends at x = 600. Rows that
    // all fit cancel the press too, though nothing scrolls.
    struct Case {
        const char* name;
        long rows;
        std::vector<Vec2> path;
        std::vector<std::string> heard;
        bool scrolls;
    } cases[] = {
        {"tap", 10, {{300, 350}, {300, 350}}, {"press 0", "released 0", "tap 0"}, false},
        {"nine points", 10, {{300, 350}, {300, 359}}, {"press 0", "released 0", "tap 0"}, false},
        {"a drag", 10, {{300, 250}, {300, 262}, {300, 300}}, {"press 1", "cancelled"}, true},
        {"a drag and back", 10, {{300, 250}, {300, 290}, {300, 250}}, {"press 1", "cancelled"}, false},
        {"across a list that scrolls",
         10,
         {{300, 250}, {350, 250}},
         {"press 1", "released 1", "tap 1"},
         false},
        {"all rows fit", 3, {{300, 250}, {300, 260}}, {"press 1", "cancelled"}, false},
        {"let go beside the list", 10, {{590, 250}, {610, 250}}, {"press 1", "cancelled"}, false},
        {"below the last row", 3, {{300, 50}, {300, 50}}, {}, false},
        {"outside", 10, {{300, 500}, {300, 350}}, {}, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        rows.count = each.rows;
        RefPtr<List> list = make();
        press(each.path.front());
        for (Vec2 point : each.path) moveTo(point);
        // Read while the finger is down, before any glide can change the offset.
        EXPECT_EQ(list->getGLContentOffset().y > 0.5f, each.scrolls);
        letGo(each.path.back());
        EXPECT_EQ(take(), each.heard);
        list->removeFromParent();
    }
}

TEST_F(ListTest, AReloadEndsThePressAndARefreshKeepsIt) {
    List* list = make();
    press(Vec2(300, 350));
    // The row keeps its node here, so the press goes on without a further event.
    list->updateAllUsedCells();
    letGo(Vec2(300, 350));
    EXPECT_THAT(take(), ElementsAre("press 0", "released 0", "tap 0"));

    rows.reuses = false;  // the row gets another node
    press(Vec2(300, 350));
    list->updateAllUsedCells();
    letGo(Vec2(300, 350));
    // The press moves over to the new node: the old one is cancelled, the new one is pressed, and
    // the tap still counts.
    EXPECT_THAT(take(), ElementsAre("press 0", "cancelled", "press 0", "released 0", "tap 0"));
    rows.reuses = true;

    for (auto change : {&List::reloadData, &List::updateContents}) {
        press(Vec2(300, 350));
        (list->*change)();
        letGo(Vec2(300, 350));
        EXPECT_THAT(take(), ElementsAre("press 0", "cancelled"));
    }
    press(Vec2(300, 350));
    list->scrollTo(5);
    letGo(Vec2(300, 350));
    EXPECT_THAT(take(), ElementsAre("press 0", "cancelled")) << "its node shows another row by now";
}

TEST_F(ListTest, APressEndsWithItsScreen) {
    RefPtr<List> list = make();
    press(Vec2(300, 350));
    // Leaving the scene cancels the press at once. Letting go after the return must bring neither
    // a release nor a tap.
    list->removeFromParentAndCleanup(false);
    EXPECT_THAT(take(), ElementsAre("press 0", "cancelled"));
    scene->addChild(list);
    letGo(Vec2(300, 350));
    EXPECT_THAT(take(), IsEmpty());

    // Hidden during the press, the list doesn't wait for that finger for ever.
    press(Vec2(300, 350));
    list->setVisible(false);
    letGo(Vec2(300, 350));
    list->setVisible(true);
    // What hiding does to the press is left open; the log is only emptied.
    take();
    // A list still holding on to the old touch would not follow this new one.
    app.drag(Vec2(300, 100), Vec2(300, 300));
    EXPECT_GT(list->getGLContentOffset().y, 100);
}

TEST_F(ListTest, ASecondFingerTakesThePressAway) {
    List* list = make();
    // Without this the second finger would not be delivered. The setting belongs to the input and
    // not to the list, so it is switched off again afterwards.
    engine::input::setMultipleTouchEnabled(true);
    press(Vec2(300, 350));
    engine::input::touchBegan(1, Vec2(300, 50));
    app.step();
    engine::input::touchEnded(1, Vec2(300, 50));
    letGo(Vec2(300, 350));
    engine::input::setMultipleTouchEnabled(false);
    // The row is released and not cancelled, but no tap follows.
    EXPECT_THAT(take(), ElementsAre("press 0", "released 0"));
    app.tap(Vec2(300, 350));
    EXPECT_THAT(take(), ElementsAre("press 0", "released 0", "tap 0"));
    EXPECT_EQ(list->getGLContentOffset(), Vec2());
}

TEST_F(ListTest, OffsetsCountFromTheTop) {
    List* list = make(30, 50);
    // The margins count as content: 30 + 10 * 100 + 50 = 1080, which leaves offsets from 0 to 1080
    // - 400 = 680.
    EXPECT_EQ(list->getContentSize(), Size(600, 1080));
    EXPECT_EQ(list->getGLContentOffset(), Vec2());
    EXPECT_EQ(shown(list), "0-3");
    app.tap(Vec2(300, 380));
    EXPECT_THAT(take(), IsEmpty()) << "the margin is no row";

    struct Case {
        long index;
        float offset;
        const char* rows;
    } cases[] = {{2, 230, "2-5"}, {0, 30, "0-3"}, {9, 680, "6-9"}, {-1, 680, "6-9"}, {10, 680, "6-9"}};
    for (const Case& each : cases) {
        list->scrollTo(each.index);
        EXPECT_EQ(list->getGLContentOffset(), Vec2(0, each.offset)) << each.index;
        EXPECT_EQ(shown(list), each.rows) << each.index;
    }
    // A vertical list drops the sideways part of an offset.
    list->setGLContentOffset(Vec2(50, 1e6f));
    EXPECT_EQ(list->getGLContentOffset(), Vec2(0, 680));
    list->setGLContentOffset(Vec2(0, -10));
    EXPECT_EQ(list->getGLContentOffset(), Vec2());
    EXPECT_EQ(shown(list), "0-3");

    list->headerOffset = 400;  // nothing but a search box in view
    list->reloadData();
    EXPECT_EQ(shown(list), "none");
}

TEST_F(ListTest, NewContentsStayInPlaceWithoutGaps) {
    List* list = make();
    // An update keeps the distance to the end, not to the top. At 250 of 1000 points, 350 are left
    // below the view; with 1200 points the same 350 give 1200 - 400 - 350 = 450. If the rows fit
    // before or after the change, the list stands at its top.
    struct Case {
        const char* name;
        long before, after;
        float offset, expected;
    } cases[] = {
        {"the same", 10, 10, 250, 250},
        {"grown", 10, 12, 250, 450},
        {"shrunk to less than a view", 10, 2, 600, 0},
        {"shrunk", 10, 8, 600, 400},
        {"grown from a list that fitted", 2, 10, 0, 0},
        {"from nothing", 0, 10, 0, 0},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        rows.count = each.before;
        list->reloadData();
        list->setGLContentOffset(Vec2(0, each.offset));
        rows.count = each.after;
        list->updateContents();
        EXPECT_EQ(list->getGLContentOffset(), Vec2(0, each.expected));
    }

    rows.count = 10;
    rows.size = Size(100, 400);
    // The new direction lays out the rows at once, without a reload: six of 100 points fill the
    // width of 600.
    list->setDirection(ScrollDirection::horizontal);
    EXPECT_EQ(shown(list), "0-5");
    list->scrollTo(3);
    EXPECT_EQ(list->getContentOffset(), Vec2(-300, 0));
    // Four rows are 400 points wide and fit into 600, so the offset returns to the start.
    rows.count = 4;
    list->updateContents();
    EXPECT_EQ(list->getContentOffset(), Vec2());
}

TEST_F(ListTest, AGlideCanBeStoppedOrAbandoned) {
    List* list = make();
    int scrolls = 0;
    list->setScrolledCallback([&] { ++scrolls; });
    auto fling = [&] {
        press(Vec2(300, 100));
        for (float y : {120.0f, 150.0f, 180.0f}) moveTo(Vec2(300, y));
    };
    fling();
    // Sent directly, so that exactly two frames pass before the glide is stopped.
    engine::input::touchEnded(0, Vec2(300, 180));
    app.step(2);
    EXPECT_GT(scrolls, 3);
    list->cancelInertia();
    Vec2 stopped = list->getContentOffset();
    app.stepSeconds(0.5f);
    EXPECT_EQ(list->getContentOffset(), stopped);

    list->scrollTo(0);
    fling();
    stopped = list->getContentOffset();
    // The list behaves as if the finger had been lifted: it glides on but not past its end at 0,
    // and ignores the finger's later moves.
    list->cancelScrolling();  // the finger is still down
    app.stepSeconds(3);
    EXPECT_GT(list->getContentOffset().y, stopped.y);
    EXPECT_LE(list->getContentOffset().y, 0);
    stopped = list->getContentOffset();
    moveTo(Vec2(300, 300));
    EXPECT_EQ(list->getContentOffset(), stopped);
    letGo(Vec2(300, 300));

    rows.count = 0;
    list->reloadData();
    scrolls = 0;
    list->setGLContentOffset(Vec2());
    EXPECT_EQ(scrolls, 0) << "nothing scrolls without rows";
}

TEST_F(ListTest, AFixedPriorityCountsATouchOnce) {
    List* list = make();
    list->setFixedPriority(-20);
    list->setFixedPriority(-10);
    press(Vec2(300, 100));
    moveTo(Vec2(300, 120));
    moveTo(Vec2(300, 170));
    // The first move only starts the drag, the second adds its 50 points. A list listening twice
    // after the change of priority would have moved by 100.
    EXPECT_EQ(list->getGLContentOffset(), Vec2(0, 50));
    letGo(Vec2(300, 170));
    take();

    list->scrollTo(0);
    Node* cover = engine::Layer::create();
    auto* layer = static_cast<engine::Layer*>(cover);
    layer->setTouchMode(engine::TouchMode::oneByOne);
    layer->setTouchEnabled(true);
    scene->addChild(cover);
    app.tap(Vec2(300, 350));
    EXPECT_THAT(take(), ElementsAre("press 0", "released 0", "tap 0"));
    // Unlike a second negative priority, 0 puts the list back into scene order, behind the cover.
    list->setFixedPriority(0);
    app.tap(Vec2(300, 350));
    EXPECT_THAT(take(), IsEmpty());
}

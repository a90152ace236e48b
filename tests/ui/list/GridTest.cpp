/*
 * Checks the table that flows its cells into rows or columns, and the thumbnail table with its
 * pictures. The fixtures are the delegates: each event becomes a line in the log, and take()
 * returns and clears them, so the order of events is tested too. Sizes and offsets are chosen so
 * that the rows in view can be worked out by hand. Two offsets are in use: the GL one is zero at
 * the top of the content, the other one at its end.
 */
#include "libs/Quorvane/View/List/CCMultiColumnTableView.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"
#include "libs/Quorvane/View/List/ThumbnailSprite.h"
#include "tests/ui/list/Cells.h"

using engine::ScrollDirection;
using engine::TableViewCell;
using Quorvane::CCMultiColumnTableView;
using Quorvane::ISimpleThumbnail;
using Quorvane::SimpleThumbnailTableView;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Grid : CCMultiColumnTableView {
    using CCMultiColumnTableView::centerRows;
};

class GridTest : public ListTestBase, public Quorvane::CCMultiColumnTableViewDelegate {
protected:
    // Does nothing unless a test replaces it, so the tap handler can call it without asking.
    std::function<void()> onTapped = [] {};

    // Row centring and fill order are set before init(), so the first layout already uses them.
    // The scene takes its own reference, and release() gives up the one from new; the returned
    // pointer is good only while the grid stays in the scene.
    Grid* make(Cells& cells, Size view, bool centred = false) {
        auto* grid = new Grid;
        grid->centerRows = centred;
        grid->setVerticalFillOrder(engine::FillOrder::topDown);
        EXPECT_TRUE(grid->init(&cells, view, nullptr, 0, 0));
        grid->setDelegate(this);
        scene->addChild(grid);
        grid->release();
        return grid;
    }
    void say(const std::string& what, TableViewCell* cell) {
        log.push_back(what + " " + std::to_string(cell->getIndex()));
    }
    void tableCellTouched(engine::TableView*, TableViewCell* cell) override { say("touched", cell); }
    void tableCellUnhighlight(engine::TableView*, TableViewCell* cell) override { say("released", cell); }
    void tableCellTapped(CCMultiColumnTableView*, TableViewCell* cell) override {
        say("tapped", cell);
        onTapped();
    }
    void tableCellLongTapped(CCMultiColumnTableView*, TableViewCell* cell) override { say("held", cell); }
};

}  // namespace

// Five cells of 100 fit across 500 and four rows into 400, so 20 of the 25 cells exist. At the
// other end the first row is gone and the last one has come.
TEST_F(GridTest, ExactlyTheRowsInViewExist) {
    Cells cells(25, Size(100, 100));
    Grid* grid = make(cells, Size(500, 400));
    EXPECT_EQ(shown(grid), "0-19");
    grid->setContentOffset(Vec2());
    EXPECT_EQ(shown(grid), "5-24");

    // Rows of different heights, in views a little higher or lower, at every offset.
    std::vector<Size> sizes;
    // Three cells fit across 320, which makes 14 rows. Six of them hold a cell of 130 and are that
    // high, the other eight are 90, so the content is 1500 high.
    for (int i = 0; i < 40; ++i) sizes.push_back(Size(100, i % 7 == 3 ? 130 : 90));
    Cells uneven(sizes);
    for (float height : {360.0f, 399.0f, 401.0f, 950.0f}) {
        for (bool centred : {false, true}) {
            Grid* table = make(uneven, Size(320, height), centred);
            // Steps of 7 don't divide the row heights, so the edges of the view fall at many
            // different places within a row. For the view of 360 the last possible offset is 1500
            // - 360 = 1140.
            for (float y = 0; y <= std::max(table->getContentSize().height - height, 0.0f); y += 7) {
                table->setGLContentOffset(Vec2(0, y));
                float rowTop = 0;
                for (long i = 0, row = 0; i < 40; i += 3, ++row) {
                    float rowHeight = 0;
                    for (long j = i; j < std::min(i + 3, 40L); ++j)
                        rowHeight = std::max(rowHeight, sizes[static_cast<std::size_t>(j)].height);
                    // Both comparisons are strict: a row that only touches the edge of the view
                    // isn't in it and must have no cell.
                    const bool isInView = rowTop < y + height && rowTop + rowHeight > y;
                    ASSERT_EQ(table->cellAtIndex(i) != nullptr, isInView)
                        << "row " << row << " at " << y << " in " << height;
                    rowTop += rowHeight;
                }
            }
            table->removeFromParent();
        }
    }
}

// A cell starts a new row when it no longer fits, but 160 and 160 still fill 320 exactly. A cell
// wider than the view gets a row to itself, and the content stays 320 wide. Centring works row by
// row: three cells leave 20 and start at 10, a single one starts at 110.
TEST_F(GridTest, CellsFlowIntoRows) {
    struct Case {
        const char* name;
        std::vector<Size> sizes;
        bool centred;
        Size content;
        std::vector<Vec2> places;  // from the top left
    } cases[] = {
        {"three in a row",
         std::vector<Size>(4, Size(100, 100)),
         false,
         Size(320, 200),
         {{0, 0}, {100, 0}, {200, 0}, {0, 100}}},
        {"centred",
         std::vector<Size>(4, Size(100, 100)),
         true,
         Size(320, 200),
         {{10, 0}, {110, 0}, {210, 0}, {110, 100}}},
        {"exactly as wide",
         {Size(160, 50), Size(160, 50), Size(1, 50)},
         false,
         Size(320, 100),
         {{0, 0}, {160, 0}, {0, 50}}},
        {"wider than the view", {Size(400, 50), Size(100, 50)}, false, Size(320, 100), {{0, 0}, {0, 50}}},
        {"under the highest",
         {Size(200, 50), Size(100, 80), Size(300, 30)},
         false,
         Size(320, 110),
         {{0, 0}, {200, 0}, {0, 80}}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        Cells cells(each.sizes);
        Grid* grid = make(cells, Size(320, 400), each.centred);
        EXPECT_EQ(grid->getContentSize(), each.content);
        for (std::size_t i = 0; i < each.places.size(); ++i) {
            // The table lists places from the top, but positions count from the bottom. In the
            // last case the content is 110 high, so the cell of 80 in the first row lies at 30 and
            // its neighbour of 50 at 60; both end at the same upper edge.
            const float y = each.content.height - each.places[i].y - each.sizes[i].height;
            EXPECT_EQ(grid->cellAtIndex(static_cast<long>(i))->getPosition(), Vec2(each.places[i].x, y)) << i;
        }
        grid->removeFromParent();
    }

    Cells cells(10, Size(100, 100));
    Grid* grid = make(cells, Size(320, 250));
    // Now the cells fill columns: 250 holds two of them, so ten make five columns and a width of
    // 500. The view of 320 reaches into the fourth column, hence 0-7. Cell 3 is the lower one in
    // the second column, at 250 - 200 = 50.
    grid->setDirection(ScrollDirection::horizontal);
    EXPECT_EQ(grid->getContentSize(), Size(500, 250));
    EXPECT_EQ(shown(grid), "0-7");
    EXPECT_EQ(grid->cellAtIndex(3)->getPosition(), Vec2(100, 50)) << "the second in its column";
}

// A reload keeps the offset as far as the new content allows. 50 cells are 1000 high and can be
// scrolled by 600; 30 cells are 600 high, which leaves 200, and a single row leaves nothing. The
// empty table must also fill again from its top.
TEST_F(GridTest, AReloadKeepsThePlaceWithinTheContent) {
    Cells cells(50, Size(100, 100));
    Grid* grid = make(cells, Size(500, 400));
    EXPECT_EQ(grid->getGLContentOffset(), Vec2());
    grid->setGLContentOffset(Vec2(0, 600));
    cells.count = 30;
    grid->reloadData();
    EXPECT_EQ(grid->getGLContentOffset(), Vec2(0, 200));
    cells.count = 5;
    grid->reloadData();
    EXPECT_EQ(grid->getGLContentOffset(), Vec2());
    cells.count = 50;
    grid->reloadData();
    EXPECT_EQ(grid->getGLContentOffset(), Vec2()) << "what fitted stays at its top";
    cells.count = 0;
    grid->reloadData();
    EXPECT_EQ(grid->getContentSize(), Size());
    EXPECT_EQ(shown(grid), "none");
    cells.count = 50;
    grid->reloadData();
    EXPECT_EQ(shown(grid), "0-19");
}

TEST_F(GridTest, APressIsATapALongTapOrAScroll) {
    Cells cells(50, Size(100, 100));
    Grid* grid = make(cells, Size(500, 400));
    // Lies in the top row, 150 from the left, so it hits the second cell, index 1.
    const Vec2 second(150, 350);
    press(second, 0.3f);
    letGo(second);
    EXPECT_THAT(take(), ElementsAre("tapped 1", "released 1", "touched 1"));
    // The long tap is reported while the finger is still down, somewhere between 0.3 and 0.6
    // seconds. Letting go afterwards must not count as a tap as well.
    press(second, 0.6f);
    EXPECT_THAT(take(), ElementsAre("released 1", "touched 1", "held 1"));
    letGo(second);
    EXPECT_THAT(take(), IsEmpty());
    press(second, 0.3f);
    // Moving by 30 makes the press a scroll: the cell is released at once, and neither the time
    // that follows nor the release brings a tap or a long tap.
    moveTo(second + Vec2(0, 30));
    app.stepSeconds(0.5f);
    letGo(second + Vec2(0, 30));
    EXPECT_THAT(take(), ElementsAre("released 1"));

    // Two presses within half a second: the first one's time isn't the second one's.
    grid->setGLContentOffset(Vec2());
    press(second, 0.2f);
    grid->reloadData();
    // The touch is ended directly and not through letGo(), whose 0.7 seconds would use up the
    // first press's time. This way the second press, held for 0.4 seconds, passes the moment at
    // which the first would have become a long tap, and nothing may be logged.
    engine::input::touchEnded(0, second);
    app.step();
    take();
    press(second, 0.4f);
    EXPECT_THAT(take(), IsEmpty());
    letGo(second);
    EXPECT_THAT(take(), ElementsAre("tapped 1", "released 1", "touched 1"));

    // The handler of a tap reloads or closes the grid.
    onTapped = [&] { grid->reloadData(); };
    app.tap(second);
    EXPECT_THAT(take(), ElementsAre("tapped 1", "released 1", "touched 1"));
    // The grid leaves the scene in the middle of its own tap. The cell is still released, but the
    // touch that normally follows isn't reported any more.
    onTapped = [&] { grid->removeFromParent(); };
    app.tap(second);
    EXPECT_THAT(take(), ElementsAre("tapped 1", "released 1"));
}

// ---- Thumbnails ----

namespace {

// Shows either the table's own thumbnail or, with isPlain off, a wide node made here. The node's
// name lets a test tell which of the two a cell holds.
struct Picture : ISimpleThumbnail {
    std::string file = "00_common/noimage.png";
    bool isPlain = true;
    std::string getFileName() const override { return file; }
    bool useDefaultThumbnail() const override { return isPlain; }
    Node* createExtraCell() override {
        Node* node = Node::create();
        node->setName("own");
        return node;
    }
    Size getExtraCellSize() const override { return Size(400, 50); }
};

class ThumbnailTableTest : public ListTestBase, public Quorvane::SimpleThumbnailTableViewDelegate {
protected:
    Vector<ISimpleThumbnail*> pictures;

    // The list keeps a reference of its own, so after release() it alone owns the picture. The
    // returned pointer is good while the picture stays in the list.
    Picture* add() {
        auto* picture = new Picture;
        pictures.pushBack(picture);
        picture->release();
        return picture;
    }
    void thumbnailTapped(int index, ISimpleThumbnail*) override {
        log.push_back("tapped " + std::to_string(index));
    }
    void thumbnailLongTapped(int index, ISimpleThumbnail*) override {
        log.push_back("held " + std::to_string(index));
    }
};

}  // namespace

// Cell 4 is 400 wide, so no cell of 120 fits beside it in 480. The rows are 0-3, 4, 5-8 and 9-12,
// and the last of them is only partly in view. Margins of 6 and 4 on both sides turn 120 by 120
// into 108 by 112.
TEST_F(ThumbnailTableTest, ShowsPicturesAndNodesOfTheirOwn) {
    for (int i = 0; i < 40; ++i) add()->isPlain = i != 4;
    auto* table = SimpleThumbnailTableView::create(pictures, Size(480, 360), Size(120, 120), 4, 6, 4, 6);
    scene->addChild(table);
    EXPECT_EQ(shown(table), "0-12");
    Node* first = table->cellAtIndex(0)->getChildByTag(100);
    EXPECT_EQ(first->getContentSize(), Size(108, 112));
    EXPECT_EQ(first->getBoundingBox().origin, Vec2(6, 4));
    EXPECT_EQ(table->cellAtIndex(4)->getChildByTag(100)->getName(), "own");

    // The two kinds change places, so a cell used again must drop its old content. The single
    // child in cell 5 shows that nothing was left beneath the new node.
    static_cast<Picture*>(pictures[4])->isPlain = true;
    static_cast<Picture*>(pictures[5])->isPlain = false;
    table->reloadData();
    EXPECT_NE(dynamic_cast<Quorvane::ThumbnailSprite*>(table->cellAtIndex(4)->getChildByTag(100)), nullptr);
    EXPECT_EQ(table->cellAtIndex(5)->getChildByTag(100)->getName(), "own");
    EXPECT_EQ(table->cellAtIndex(5)->getChildrenCount(), 1);

    // The caller's list is shorter before the table knows of it.
    while (pictures.size() > 15) pictures.erase(15);
    // The table still counts 40 pictures while the list holds 15, so scrolling can ask for an
    // index that no longer exists. After the reload the last three rows, 6-9, 10-13 and 14, fill
    // the height of 360.
    app.drag(Vec2(200, 50), Vec2(200, 350));
    app.stepSeconds(1);
    table->reloadData();
    EXPECT_EQ(shown(table), "6-14");
}

// The three points hit cells 0, 1 and 2 in the top row. The first tap comes before there is a
// delegate and is lost. Picture 1 is disabled, so neither its tap nor its long press is reported.
TEST_F(ThumbnailTableTest, TapsReachTheDelegateOfEnabledOnes) {
    for (int i = 0; i < 4; ++i) add();
    pictures[1]->setTouchEnabled(false);
    auto* table = SimpleThumbnailTableView::create(pictures, Size(480, 360), Size(120, 120));
    scene->addChild(table);
    app.tap(Vec2(60, 300));
    table->setDelegate(this);
    app.tap(Vec2(60, 300));
    app.tap(Vec2(180, 300));
    press(Vec2(300, 300), 0.6f);
    letGo(Vec2(300, 300));
    press(Vec2(180, 300), 0.6f);
    letGo(Vec2(180, 300));
    EXPECT_THAT(log, ElementsAre("tapped 0", "held 2"));
}

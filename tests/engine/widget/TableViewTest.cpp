/*
 * Checks which cells a table keeps on show for its offset and how it gets and gives them back. The
 * data source reports sizes and a count and hands out a cell, taken from the table's store of
 * unused ones or newly made and counted. Tests move the offset or reload, then list the rows that
 * have a cell and compare them with the rows that the sizes put inside the window of 400 points.
 */
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/TableView.h"
#include "tests/support/AppBox.h"

using engine::FillOrder;
using engine::ScrollDirection;
using engine::TableView;
using engine::TableViewCell;

namespace {

// Rows of 100 points, every third one of 150.
struct Rows : engine::TableViewDataSource {
    long count = 50;
    bool reuses = true;
    int made = 0;

    Size tableCellSizeForIndex(TableView*, long index) override {
        // The width stays at 100, so the uneven heights matter just when the table scrolls
        // vertically.
        return Size(100, index % 3 == 2 ? 150 : 100);
    }
    TableViewCell* tableCellAtIndex(TableView* table, long index) override {
        // With reuse switched off the cells in the table's store are never asked for, which lets a
        // test see whether they pile up there.
        TableViewCell* cell = reuses ? table->dequeueCell() : nullptr;
        if (cell) return cell;
        ++made;
        return TableViewCell::create();
    }
    long numberOfCellsInTableView(TableView*) override { return count; }
};

class TableViewTest : public testing::Test {
protected:
    AppBox app;
    Scene* scene = app.scene();
    Rows rows;

    TableView* make(FillOrder order = FillOrder::topDown) {
        TableView* table = TableView::create(&rows, Size(400, 400));
        table->setVerticalFillOrder(order);
        scene->addChild(table);
        return table;
    }
    // "3 4 5" for the rows on show.
    static std::string shown(TableView* table) {
        std::string list;
        // Goes up to the largest count used by the tests. A row out of sight has no cell and is
        // skipped; one that has a cell must also hang in the container.
        for (long i = 0; i < 200; ++i) {
            if (TableViewCell* cell = table->cellAtIndex(i)) {
                EXPECT_EQ(cell->getParent(), table->getContainer());
                list += (list.empty() ? "" : " ") + std::to_string(i);
            }
        }
        return list;
    }
};

}  // namespace

TEST_F(TableViewTest, ShowsTheRowsInSightFromTheTop) {
    TableView* table = TableView::create(&rows, Size(400, 400));
    EXPECT_EQ(shown(table), "46 47 48 49") << "bottom up: the last rows stand at the top";
    table->setVerticalFillOrder(FillOrder::topDown);
    // Rows 0 to 2 take 100 + 100 + 150 = 350 points, so row 3 is seen in part and row 4, from 450
    // on, not at all.
    EXPECT_EQ(shown(table), "0 1 2 3");
    float height = table->getContentSize().height;
    EXPECT_EQ(height, 50 * 100 + 16 * 50);
    EXPECT_EQ(table->getContentOffset(), Vec2(0, 400 - height));
    // A cell is placed by its lower edge, measured from the bottom of the content: 350 points
    // below the top.
    EXPECT_EQ(table->cellAtIndex(2)->getPosition(), Vec2(0, height - 350));
    EXPECT_EQ(table->cellAtIndex(4), nullptr);

    table->setContentOffset(Vec2(0, 0));
    EXPECT_EQ(shown(table), "46 47 48 49");
    table->setContentOffset(Vec2(0, 150));  // pulled beyond the end
    EXPECT_EQ(shown(table), "47 48 49");
    // Scrolled down by 120, the window shows 120 to 520 from the top. Row 0 ended at 100 and is
    // gone, row 4 begins at 450.
    table->setContentOffset(Vec2(0, 400 - height + 120));
    EXPECT_EQ(shown(table), "1 2 3 4");
    // Far more rows than this have been on show by now, so the cells must have been used again.
    EXPECT_LE(rows.made, 9);

    table->setDirection(ScrollDirection::horizontal);
    EXPECT_EQ(table->getContentOffset(), Vec2());
    EXPECT_EQ(table->getContentSize(), Size(5000, 400));
    // Each column is 100 wide, so column 4 begins exactly at the window's edge and gets no cell.
    EXPECT_EQ(shown(table), "0 1 2 3");
    EXPECT_EQ(table->cellAtIndex(3)->getPosition().x, 300);
}

TEST_F(TableViewTest, FreezingAListKeepsItsPlace) {
    TableView* table = make();
    table->setContentOffset(Vec2(0, -1000));
    std::string before = shown(table);
    // Turning to no direction must neither lay the rows out anew nor go back to the start, as the
    // change to horizontal does.
    table->setDirection(ScrollDirection::none);
    app.drag(Vec2(200, 100), Vec2(200, 300));
    table->setDirection(ScrollDirection::vertical);
    EXPECT_EQ(table->getContentOffset(), Vec2(0, -1000));
    EXPECT_EQ(shown(table), before);
}

TEST_F(TableViewTest, ReloadsAtTheStartWithItsRowsInPlace) {
    TableView* table = make();
    table->setContentOffset(Vec2(0, -1000));
    rows.count = 2;
    table->reloadData();
    EXPECT_EQ(shown(table), "0 1");
    // Two rows are 200 points high and stand at the top of the window: 400 - 200 = 200. The old
    // offset of -1000 must not survive.
    EXPECT_EQ(table->getContentOffset(), Vec2(0, 200));
    rows.count = 0;
    table->reloadData();
    EXPECT_EQ(shown(table), "");
    EXPECT_EQ(table->getContentSize(), Size());
    table->setDataSource(nullptr);
    // Without a data source there is nobody to ask for a count, and the reload has to cope with
    // that.
    table->reloadData();
}

TEST_F(TableViewTest, ARefreshedRowGetsItsOwnCellBack) {
    TableView* table = make();
    for (long i = 0; i < 4; ++i) {
        TableViewCell* cell = table->cellAtIndex(i);
        // The old cell has to be in the store before the data source is asked, so that it gets the
        // same one back and no row changes its cell.
        table->updateCellAtIndex(i);
        EXPECT_EQ(table->cellAtIndex(i), cell);
    }
    TableViewCell* first = table->cellAtIndex(0);
    table->reloadData();
    EXPECT_EQ(table->cellAtIndex(0), first);
    // Row 30 is out of sight: the refresh must not bring up a cell for it.
    table->updateCellAtIndex(30);
    EXPECT_EQ(shown(table), "0 1 2 3");
}

TEST_F(TableViewTest, CellsNobodyReusesDoNotPileUp) {
    rows.reuses = false;
    rows.count = 200;
    TableView* table = make();
    RefPtr<TableViewCell> first = table->cellAtIndex(0);
    // Steps of 100 are shorter than the window, so each of the 200 rows comes into sight on the
    // way down.
    for (float y = table->getContentOffset().y; y < 0; y += 100) table->setContentOffset(Vec2(0, y));
    app.step(2);
    // After two frames just the reference of this test is left; a table that still stored the
    // unused cell would make it two.
    EXPECT_EQ(first->getReferenceCount(), 1u);
    EXPECT_GT(rows.made, 190);
}

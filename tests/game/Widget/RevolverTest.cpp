#include "Classes/View/Widget/List/RevolverScrollView.h"
#include "tests/game/Widget/ResponsiveBox.h"

using testing::ElementsAre;

namespace {

// A wheel of 640 x 502 points whose middle is at 251, that of its rows 24 below it.
class RevolverTest : public ResponsiveBox,
                     public engine::TableViewDataSource,
                     public RevolverScrollView::RevolverScrollViewDalegate {
protected:
    static constexpr float kCenter = 251 - 24;
    long count = 10;
    float height = 150;
    std::vector<long> taps;
    std::vector<int> centers;
    RevolverScrollView* wheel = nullptr;

    void SetUp() override {
        ResponsiveBox::SetUp();
        wheel = RevolverScrollView::create(this, Size(640, 502), nullptr, 200, 200);
        wheel->setDelegate(this);
        scene->addChild(wheel);
    }
    // Puts the middle of a row into the middle of the wheel.
    void center(long index) {
        wheel->setGLContentOffset(
            Vec2(0, 200 + height * (static_cast<float>(index) + 0.5f) - (502 - kCenter)));
    }
    Size cellSizeForTable(engine::TableView*) override { return Size(600, height); }
    long numberOfCellsInTableView(engine::TableView*) override { return count; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        auto* rows = dynamic_cast<ResponsiveRows*>(table);
        engine::TableViewCell* cell = table->dequeueCell();
        if (!cell) cell = engine::TableViewCell::create();
        if (!rows->updateResponsiveRoot(cell, index)) rows->createResponsiveRoot(cell, index);
        return cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        taps.push_back(cell->getIndex());
    }
    void onCenterCellChanged(int index) override { centers.push_back(index); }
};

}  // namespace

TEST_F(RevolverTest, ItGivesTheRowOneTaps) {
    for (auto [below, row] : {std::pair(0.0f, 2L), {120.0f, 3L}, {180.0f, 4L}}) {
        center(2);
        app.step();
        app.tap(Vec2(320, kCenter - below));
        ASSERT_FALSE(taps.empty()) << below;
        EXPECT_EQ(taps.back(), row) << below;
        app.stepSeconds(0.5f);
    }
    // Between two rows that are drawn lower than they stand apart there is nothing to tap.
    center(2);
    wheel->setDrawnHeight(80);
    taps.clear();
    app.tap(Vec2(320, kCenter - 48));
    EXPECT_THAT(taps, ElementsAre());
    wheel->setDrawnHeight(0);
    app.tap(Vec2(320, kCenter - 180));
    app.stepSeconds(0.5f);

    // The tapped row comes to its place, and is still there on a screen that comes back.
    const float place = wheel->getGLContentOffset().y;
    EXPECT_NEAR(place, 4 * height, 1);
    RefPtr<Node> kept = wheel;
    wheel->setGLContentOffset(Vec2());
    wheel->removeFromParentAndCleanup(false);
    scene->addChild(wheel);
    EXPECT_NEAR(wheel->getGLContentOffset().y, place, 1);
    count = 2;
    wheel->reloadData();
    wheel->removeFromParentAndCleanup(false);  // asks for no row that has gone
}

TEST_F(RevolverTest, RowsShrinkAndCloseUp) {
    height = 80 * 3.14159265f;  // 60 degrees
    wheel->reloadData();
    center(3);
    auto middleOf = [&](long index) {
        engine::TableViewCell* cell = wheel->cellAtIndex(index);
        return cell->convertToWorldSpace(Vec2(300, height / 2)).y - kCenter;
    };
    EXPECT_NEAR(wheel->cellAtIndex(3)->getScale(), 1, 0.001f);
    EXPECT_NEAR(middleOf(3), 0, 0.1f);
    EXPECT_NEAR(wheel->cellAtIndex(4)->getScale(), 0.75f, 0.001f);
    EXPECT_NEAR(middleOf(4), -138.56f, 0.1f);
    wheel->updateAllUsedCells();
    EXPECT_NEAR(middleOf(4), -138.56f, 0.1f) << "filled anew, it stays";
    EXPECT_GT(wheel->cellAtIndex(3)->getLocalZOrder(), wheel->cellAtIndex(2)->getLocalZOrder());

    wheel->setIsRevolver(false);
    center(3);
    EXPECT_EQ(wheel->cellAtIndex(3)->getScale(), 1);
}

TEST_F(RevolverTest, TheMiddleRowIsToldOnceAndAgainAfterAReload) {
    centers.clear();
    for (long index : {1L, 2L, 2L, 1L}) center(index);
    EXPECT_THAT(centers, ElementsAre(1, 2, 1));
    centers.clear();
    wheel->reloadData();
    center(1);
    ASSERT_FALSE(centers.empty());
    EXPECT_EQ(centers.back(), 1);
}

TEST_F(RevolverTest, AFlingEndsWithARowInItsPlace) {
    center(2);
    press(Vec2(320, 200));
    for (float y : {220.0f, 250.0f, 290.0f}) moveTo(Vec2(320, y));
    letGo(Vec2(320, 290));
    app.stepSeconds(2);
    const float rest = wheel->getGLContentOffset().y;
    EXPECT_GT(rest, 2 * height);
    EXPECT_NEAR(rest / height, std::round(rest / height), 0.01f);
    EXPECT_EQ(centers.back(), static_cast<int>(std::round(rest / height)));

    // There it still is on a screen that comes back.
    RefPtr<Node> kept = wheel;
    wheel->removeFromParentAndCleanup(false);
    scene->addChild(wheel);
    EXPECT_NEAR(wheel->getGLContentOffset().y, rest, 1);
}

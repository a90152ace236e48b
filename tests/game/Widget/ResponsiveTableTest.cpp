#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveMultiColumnTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Widget/ResponsiveBox.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Transitions = ResponsiveTableViewTransitions;

namespace {

// Rows from one layout, 400 points wide and 50 high.
struct Rows : engine::TableViewDataSource, engine::TableViewDelegate {
    std::string layout;
    long count = 10;
    std::vector<long> taps;
    bool isFirstQuiet = false;

    Size cellSizeForTable(engine::TableView*) override { return Size(400, 50); }
    long numberOfCellsInTableView(engine::TableView*) override { return count; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        auto row = listRow(table, index, layout);
        row.content->setText("title", std::to_string(index));
        if (index == 3) row.content->setText("note", "third");
        if (index == 0 && isFirstQuiet) row.root->setEnabled(false);
        return row.cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        taps.push_back(cell->getIndex());
    }
};

class ResponsiveTableTest : public ResponsiveBox {
protected:
    Rows rows;

    void SetUp() override {
        ResponsiveBox::SetUp();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        rows.layout = app.write("row.ccbi", R"({"class": "UILayer", "size": [0, 0], "children": [
            {"class": "Label", "name": "title", "fontSize": 20}, {"class": "Label", "name": "note", "fontSize": 20}]})");
    }
    // 640 x 500 from the lower edge; row 0 is at 450 to 500.
    ResponsiveTableView* makeList(float height = 500) {
        auto* list = ResponsiveTableView::create(&rows, Size(640, height));
        list->setDelegate(&rows);
        scene->addChild(list);
        return list;
    }
    static ResponsiveRootNode* rootOf(engine::TableView* list, long index) {
        return list->cellAtIndex(index)->getChildByTag<ResponsiveRootNode*>(ResponsiveRootNode::kTag);
    }
    static std::string textOf(engine::TableView* list, long index, const char* name) {
        auto* content =
            dynamic_cast<Drelm::Framework::UI::UILayer*>(rootOf(list, index)->getChildren().front());
        return content->GetUIComponent<engine::Label>(name)->getString();
    }
    static std::vector<float> scales(engine::TableView* list) {
        std::vector<float> found;
        for (ResponsiveRootNode* root : Transitions::getCells(dynamic_cast<Quorvane::TableView*>(list)))
            found.push_back(root->getScale());
        return found;
    }
};

}  // namespace

TEST_F(ResponsiveTableTest, ARowAnswersAPress) {
    ResponsiveTableView* list = makeList();
    press(Vec2(320, 475));
    EXPECT_NE(glowOf(rootOf(list, 0)), nullptr);
    letGo(Vec2(320, 475));
    EXPECT_EQ(heard(), tap);
    EXPECT_THAT(rows.taps, ElementsAre(0));
    app.tap(Vec2(100, 475));
    EXPECT_THAT(rows.taps, ElementsAre(0)) << "beside a row nothing is pressed";

    press(Vec2(320, 425));
    Quorvane::GestureCancel::send();
    app.step();
    EXPECT_EQ(glowOf(rootOf(list, 1)), nullptr);
    letGo(Vec2(320, 425));
    EXPECT_THAT(rows.taps, ElementsAre(0));

    rows.isFirstQuiet = true;
    list->updateContents();
    app.tap(Vec2(320, 475));
    EXPECT_THAT(rows.taps, ElementsAre(0, 0)) << "a quiet row still tells of its taps";
    EXPECT_EQ(heard(), silence);
}

TEST_F(ResponsiveTableTest, RowsShowNothingOfEachOther) {
    rows.count = 100;
    ResponsiveTableView* list = makeList(200);
    EXPECT_EQ(textOf(list, 3, "note"), "third");
    press(Vec2(320, 30));
    for (int y = 30; y < 430; y += 50) moveTo(Vec2(320, static_cast<float>(y)));
    letGo(Vec2(320, 430));
    EXPECT_EQ(heard(), scrolling) << "once a touch";
    for (ResponsiveRootNode* root : Transitions::getCells(list)) {
        const long index = root->getParent()->getTag();
        EXPECT_GT(index, 3);
        EXPECT_EQ(textOf(list, index, "title"), std::to_string(index));
        EXPECT_EQ(textOf(list, index, "note"), "");
    }
}

TEST_F(ResponsiveTableTest, ARefreshDuringAPressLeavesNoOldGlow) {
    ResponsiveTableView* list = makeList();
    press(Vec2(320, 475));
    list->updateAllUsedCells();
    EXPECT_EQ(glowOf(rootOf(list, 0)), nullptr);
    letGo(Vec2(320, 475));
    EXPECT_THAT(rows.taps, ElementsAre(0));
}

TEST_F(ResponsiveTableTest, ListsComeInAndGiveTouchesBack) {
    std::vector<std::string> told;
    float time = 0;
    auto tell = [&](const char* name) {
        return [&, name] {
            told.push_back(name + std::string(" ") + std::to_string(static_cast<int>(time * 100 + 0.5f)));
        };
    };
    auto goOnTo = [&](float end) {
        for (; time < end - 0.001f; time += 0.01f) app.step(1, 0.01f);
    };
    ResponsiveTableView *first = makeList(), *second = makeList();
    Transitions::transit(first, tell("first"));
    EXPECT_EQ(rootOf(first, 9)->getScale(), 0);
    goOnTo(0.1f);
    Transitions::transit(second, tell("second"));
    goOnTo(0.2f);
    first->updateAllUsedCells();
    goOnTo(0.65f);
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    EXPECT_THAT(told, IsEmpty());
    goOnTo(0.9f);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_THAT(told[0], testing::AnyOf("first 66", "first 65", "first 67"));
    EXPECT_THAT(told[1], testing::AnyOf("second 76", "second 75", "second 77"));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    for (auto* list : {first, second}) {
        for (long i = 0; i < 10; ++i) EXPECT_EQ(rootOf(list, i)->getScale(), 1);
    }

    told.clear();
    Transitions::transit(first, tell("dead"));
    Transitions::transitOut(second, tell("silenced"));
    Transitions::cancelCallback(scene);
    goOnTo(1.0f);
    first->removeFromParent();
    goOnTo(1.1f);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_NEAR(second->getScale(), 0, 0.01f);
    Transitions::transit(second, tell("back"));
    EXPECT_EQ(second->getScale(), 1);
    goOnTo(2);
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].substr(0, 4), "back");

    rows.count = 0;
    second->reloadData();
    told.clear();
    Transitions::transit(second, tell("empty"));
    EXPECT_EQ(told.size(), 1u);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(ResponsiveTableTest, GridsRespondToo) {
    auto* grid = ResponsiveMultiColumnTableView::create(&rows, Size(640, 500));
    grid->setDelegate(&rows);
    scene->addChild(grid);
    press(Vec2(320, 475));
    EXPECT_NE(glowOf(rootOf(grid, 0)), nullptr) << "rows stand in the middle";
    app.stepSeconds(0.7f);
    letGo(Vec2(320, 475));
    EXPECT_THAT(rows.taps, ElementsAre(0)) << "it knows no long press";
    EXPECT_EQ(heard(), tap);
    grid->removeFromParent();

    struct Picture : Quorvane::ISimpleThumbnail {
        std::string getFileName() const override { return "debug/hero_1.png"; }
    };
    struct Listener : Quorvane::SimpleThumbnailTableViewDelegate {
        std::vector<int> heard;
        void thumbnailTapped(int index, Quorvane::ISimpleThumbnail*) override { heard.push_back(index); }
        void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail*) override { heard.push_back(-index); }
    } listener;
    Quorvane::SimpleThumbnailTableView::Thumbnails pictures;
    for (int i = 0; i < 9; ++i) pictures.pushBack(RefPtr<Picture>::adopt(new Picture));
    auto* thumbnails =
        ResponsiveThumbnailTableView::create(pictures, Size(640, 500), Size(100, 100), 5, 5, 5, 5);
    thumbnails->setDelegate(&listener);
    scene->addChild(thumbnails);
    press(Vec2(150, 450));
    EXPECT_NE(glowOf(rootOf(thumbnails, 1)), nullptr);
    EXPECT_TRUE(rootOf(thumbnails, 1)->getChildByTag(101)->isVisible());
    letGo(Vec2(150, 450));
    EXPECT_EQ(heard(), tap);
    press(Vec2(250, 450));
    app.stepSeconds(0.6f);
    letGo(Vec2(250, 450));
    EXPECT_THAT(listener.heard, ElementsAre(1, -2));
    EXPECT_FALSE(rootOf(thumbnails, 2)->getChildByTag(101)->isVisible());
}

/*
 * Checks that a guided tap lets through one button or row and gives everything back afterwards,
 * and that the dimming around a target follows it. The fixture is itself the delegate of both
 * buttons and of the list, and records each tap by name in one vector. A test sets a target, taps
 * other places as well, and reads from the vector what got through. Targets that vanish matter as
 * much as those that are tapped, since a block left behind would lock the player out.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveThumbnailTableView.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two buttons above each other, and a list of ten rows below them.
class GuidedTapTest : public testing::Test,
                      public Drelm::Framework::UI::IUIInputDelegate,
                      public engine::TableViewDataSource,
                      public engine::TableViewDelegate {
protected:
    AppBox app;
    std::string rowLayout;
    std::vector<std::string> taps;
    long rows = 10;
    UILayer* screen = nullptr;
    ResponsiveTableView* list = nullptr;

    void SetUp() override {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        // The row layout is an empty layer. The list just needs something to load for each cell.
        rowLayout = app.write("row.ccbi", R"({"class": "UILayer", "size": [0, 0]})");
        Scene* scene = app.scene();
        screen = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            app.write("screen.ccbi",
                      R"({"class": "UILayer", "size": ["100%", "100%"], "children": [
                {"class": "UINodeButton", "name": "first", "size": [100, 100], "pos": [100, 900]},
                {"class": "UINodeButton", "name": "second", "size": [100, 100], "pos": [100, 700]}]})"));
        screen->AddInputDelegate("first", this);
        screen->AddInputDelegate("second", this);
        // The list lies at the lower edge and is 200 high. With rows of 50 it shows four at a
        // time, and row 0 has its centre at 200 - 25 = 175.
        list = ResponsiveTableView::create(this, Size(640, 200));
        list->setDelegate(this);
        screen->addChild(list);
        scene->addChild(screen);
    }
    // The buttons and the list call back into the fixture, so they leave the scene before it is
    // destroyed.
    void TearDown() override { app.scene()->removeAllChildren(); }

    // Taps the first button, the second and the topmost visible row, in that order. The record is
    // cleared first, so the result holds this round alone.
    std::vector<std::string> tapEverything() {
        taps.clear();
        app.tap(Vec2(150, 950));
        app.tap(Vec2(150, 750));
        app.tap(Vec2(320, 175));
        return taps;
    }
    void OnTouchEnded(Touch*, Node* node) override { taps.push_back(UIInputComponent::nameOf(node)); }
    Size cellSizeForTable(engine::TableView*) override { return Size(640, 50); }
    long numberOfCellsInTableView(engine::TableView*) override { return rows; }
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        return listRow(table, index, rowLayout).cell;
    }
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override {
        taps.push_back("row " + std::to_string(cell->getIndex()));
    }
};

}  // namespace

TEST_F(GuidedTapTest, OneButtonAloneCanBeTapped) {
    EXPECT_THAT(tapEverything(), ElementsAre("first", "second", "row 0"));
    taps.clear();
    // The finger goes down on the first button before the guide starts and is lifted after it.
    // That touch must not count as a tap, though it began when everything was free.
    engine::input::touchBegan(0, Vec2(150, 950));
    app.step();
    ASSERT_TRUE(GuidedTap::button(screen, screen, "second"));
    engine::input::touchEnded(0, Vec2(150, 950));
    app.step();
    EXPECT_THAT(taps, IsEmpty()) << "of a finger that lay elsewhere before";
    // Neither tap gets through and neither ends the guide: in the round that follows, "first" is
    // still missing.
    app.tap(Vec2(150, 950));
    app.tap(Vec2(320, 175));
    // The tap on the second button ends the guide in the middle of the round, so the row after it
    // is free again.
    EXPECT_THAT(tapEverything(), ElementsAre("second", "row 0")) << "with that tap all is given back";
    EXPECT_THAT(tapEverything(), ElementsAre("first", "second", "row 0"));
}

TEST_F(GuidedTapTest, OneRowAloneCanBeTapped) {
    ASSERT_TRUE(GuidedTap::row(screen, list, 7));
    app.drag(Vec2(320, 20), Vec2(320, 190));
    taps.clear();
    app.tap(Vec2(150, 950));
    // The taps are 50 apart, the height of a row, so the target is found wherever it lies in the
    // visible part. Rows tapped before it are blocked. Those after it may count, hence the look at
    // the first entry alone.
    for (float y = 175; y > 0; y -= 50) app.tap(Vec2(320, y));
    ASSERT_FALSE(taps.empty());
    EXPECT_EQ(taps.front(), "row 7");
    EXPECT_EQ(tapEverything().front(), "first");
    app.drag(Vec2(320, 20), Vec2(320, 190));
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

TEST_F(GuidedTapTest, AHeldPictureOfAGridIsATapMeanwhile) {
    struct Hears : Quorvane::SimpleThumbnailTableViewDelegate {
        void thumbnailTapped(int index, Quorvane::ISimpleThumbnail*) override {
            heard += "tap " + std::to_string(index) + " ";
            // Rebuilds the cells while the tap is still being handled, so the guide must cope with
            // its target being replaced at that moment.
            grid->reloadData();  // as screens do that mark what is chosen
        }
        void thumbnailLongTapped(int, Quorvane::ISimpleThumbnail*) override { heard += "held "; }
        ResponsiveThumbnailTableView* grid = nullptr;
        std::string heard;
    } hears;
    struct Picture : Quorvane::ISimpleThumbnail {
        std::string getFileName() const override { return "00_common/ico_Star.png"; }
    };
    Quorvane::SimpleThumbnailTableView::Thumbnails pictures;
    for (int i = 0; i < 30; ++i) pictures.pushBack(RefPtr<Picture>::adopt(new Picture));
    // Five pictures of 128 fit into 640, and two lines of 100 into 200. Picture 12 is therefore in
    // the third line, 12 / 5 = 2, and out of sight at first.
    auto* grid = ResponsiveThumbnailTableView::create(pictures, Size(640, 200), Size(128, 100));
    grid->setPosition(0, 400);
    grid->setDelegate(&hears);
    hears.grid = grid;
    screen->addChild(grid);
    // A full second of pressing, which normally counts as a long tap.
    auto hold = [this](Vec2 point) {
        engine::input::touchBegan(0, point);
        app.stepSeconds(1);
        engine::input::touchEnded(0, point);
        app.step();
    };
    ASSERT_TRUE(GuidedTap::row(screen, grid, 12));
    app.drag(Vec2(320, 420), Vec2(320, 590));
    // Tries the ten visible places, the upper line first, until one is heard. The others are
    // blocked, so the first thing heard must be the target.
    for (int place = 0; place < 10 && hears.heard.empty(); ++place)
        hold(Vec2(64.0f + 128.0f * static_cast<float>(place % 5), place < 5 ? 550.0f : 450.0f));
    EXPECT_EQ(hears.heard, "tap 12 ");
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << "after the tap all is free";
    // With the guide over, the same long press is reported as held again.
    hold(Vec2(64, 550));
    EXPECT_EQ(hears.heard, "tap 12 held ");
}

TEST_F(GuidedTapTest, NothingIsBlockedWithoutATarget) {
    // Each of these returns false and blocks nothing: an unknown name, a row just past the last
    // index 9, and a button that is hidden.
    EXPECT_FALSE(GuidedTap::button(screen, screen, "third"));
    EXPECT_FALSE(GuidedTap::row(screen, list, 10));
    screen->setShown("second", false);
    EXPECT_FALSE(GuidedTap::button(screen, screen, "second"));
    EXPECT_THAT(tapEverything(), ElementsAre("first", "row 0"));

    ASSERT_TRUE(GuidedTap::button(screen, screen, "first"));
    screen->setShown("first", false);  // a target that goes for good
    // The guide does not end in the same frame but is given a few seconds to notice that its
    // target is gone.
    app.stepSeconds(3);
    EXPECT_THAT(tapEverything(), ElementsAre("row 0"));

    ASSERT_TRUE(GuidedTap::row(screen, list, 0));
    rows = 0;
    list->reloadData();
    app.stepSeconds(3);
    EXPECT_FALSE(TouchInterceptor::isIntercepted()) << "a row that has gone";

    screen->setShown("first", true);
    ASSERT_TRUE(GuidedTap::button(screen, screen, "first"));
    rows = 10;
    list->reloadData();
    // Keeps the screen alive while it has no parent. Without this reference, removing it could
    // destroy it before it is added again.
    RefPtr<Node> kept = screen;
    screen->removeFromParentAndCleanup(false);
    app.scene()->addChild(screen);
    // The second button is still hidden. The first is either free or the target, and its tap frees
    // the row, so both must arrive after the screen was taken out and put back.
    EXPECT_THAT(tapEverything(), ElementsAre("first", "row 0"));
}

TEST_F(GuidedTapTest, TheDimmingShowsOneTargetAndGoesWithIt) {
    Node *first = screen->GetUIComponent("first"), *second = screen->GetUIComponent("second");
    using Where = TutorialGrayoutLayer::Direction;
    const int children = app.scene()->getChildrenCount();
    TutorialGrayoutLayer::show(first, Where::Above, 0);
    EXPECT_FALSE(first->isVisible()) << "its picture lies above the dimming";
    // The first button is hidden by the dimming and not by the screen, so it still counts as a
    // target, unlike one hidden with setShown().
    ASSERT_TRUE(GuidedTap::button(screen, screen, "first"));
    EXPECT_EQ(tapEverything().front(), "first");
    // A new target takes over the same dimming: the first button gets its own picture back, and
    // the scene has one more child, not two. Here the target itself stays visible.
    TutorialGrayoutLayer::showTarget(second, Size(100, 100), Where::Below, -40);
    EXPECT_TRUE(first->isVisible());
    EXPECT_TRUE(second->isVisible());
    EXPECT_EQ(app.scene()->getChildrenCount(), children + 1);
    // Once the target leaves the scene, the dimming removes itself within a moment, without a call
    // to hide().
    second->removeFromParent();
    app.stepSeconds(0.2f);
    EXPECT_EQ(app.scene()->getChildrenCount(), children);
    TutorialGrayoutLayer::hide();

    // A dialog's button has its arrow above that dialog.
    screen->setLocalZOrder(Quorvane::DialogLayerBase::zOrder);
    TutorialGrayoutLayer::showTarget(first, Size(100, 100), Where::Below, 0);
    app.step();
    EXPECT_NE(app.scene()->getChildren().back(), screen);
    TutorialGrayoutLayer::hide();
    screen->setLocalZOrder(0);

    // A screen that lies below another one dims nothing until it comes up.
    RefPtr<Node> below = engine::Layer::create(), target = Node::create();
    below->addChild(target);
    TutorialGrayoutLayer::showTarget(target, Size(100, 100), Where::Above, 0);
    // Taken now, while the dimming is the last child. Once the lower screen is added, that need no
    // longer be so.
    const Node* dimming = app.scene()->getChildren().back();
    EXPECT_FALSE(dimming->isVisible());
    app.scene()->addChild(below);
    app.stepSeconds(0.2f);
    EXPECT_TRUE(dimming->isVisible());
    TutorialGrayoutLayer::hide();
}

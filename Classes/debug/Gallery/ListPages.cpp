// Scroll views, lists and grids.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "libs/Quorvane/View/ISimpleThumbnail.h"
#include "libs/Quorvane/View/List/CCMultiColumnTableView.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/List/SelectBox.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <cmath>
#include <cstdio>

using engine::FillOrder;
using engine::TableViewCell;
using Quorvane::CCMultiColumnTableView;
using Quorvane::ScrollBar;
using Quorvane::ScrollBarVisibility;
using Say = GalleryPage::Say;

namespace {

std::string numbered(const char* text, long number) {
    return text + std::to_string(number);
}

// ---- A list ----

class ListPage : public Node, engine::TableViewDataSource, engine::TableViewDelegate {
public:
    bool init(const Say& reported) {
        say = reported;
        list = Quorvane::TableView::create(this, Size(560, 840), nullptr, 20, 40);
        list->setVerticalFillOrder(FillOrder::topDown);
        list->setDelegate(this);
        ScrollBar* bar = ScrollBar::create(list);
        bar->setPosition(30, 180);
        addChild(bar);
        addChild(gallery::makeButton("Top", Vec2(120, 120), [=] { list->setGLContentOffset(Vec2(), true); }));
        // Rows are counted from 0 here and from 1 in their texts.
        addChild(gallery::makeButton("Row 500", Vec2(320, 120), [=] { list->scrollTo(499); }));
        addChild(gallery::makeButton("Refresh", Vec2(520, 120), [=] {
            // Raised before the cells are refreshed, because tableCellAtIndex reads it. Rows out
            // of sight pick up the new number when they are next filled.
            ++version;
            list->updateAllUsedCells();
        }));
        return true;
    }

private:
    Size tableCellSizeForIndex(engine::TableView*, long index) override {
        // Every tenth row is higher: index 9, the one that says "Row 10", has 140 points, its
        // neighbours 90.
        return Size(560, index % 10 == 9 ? 140 : 90);
    }
    long numberOfCellsInTableView(engine::TableView*) override { return 1000; }
    TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        // Asks the method that the table asks too, so that plate and cell agree in size.
        const Size size = tableCellSizeForIndex(table, index);
        // A cell that is no longer needed comes back from the table, or null if there is none;
        // then a new one is made.
        TableViewCell* cell = table->dequeueCell();
        if (!cell) cell = TableViewCell::create();
        // A used cell still bears the plate of another row, so it is emptied before the new one
        // goes in.
        cell->removeAllChildren();
        // Nothing is added until the first refresh; after the second, the first row reads "Row 1,
        // refreshed 2".
        const std::string refreshed = version ? numbered(", refreshed ", version) : "";
        Node* plate = gallery::makePlate(numbered("Row ", index + 1) + refreshed,
                                         Size(size.width, size.height - 6), static_cast<std::size_t>(index));
        plate->setPosition(Vec2(size) / 2);
        cell->addChild(plate);
        return cell;
    }
    void tableCellHighlight(engine::TableView*, TableViewCell* cell) override {
        // The plate is the only child and so the front one. A highlight dims it to 150 of 255.
        cell->getChildren().front()->setOpacity(150);
    }
    void tableCellUnhighlight(engine::TableView*, TableViewCell* cell) override {
        cell->getChildren().front()->setOpacity(255);
    }
    void tableCellTouched(engine::TableView*, TableViewCell* cell) override {
        say(numbered("Tapped row ", cell->getIndex() + 1));
    }

    Say say;
    Quorvane::TableView* list = nullptr;
    int version = 0;
};

GalleryPage list("List", [](const Say& say) { return engine::make<ListPage>(say); });

// ---- Grids ----

class GridPage : public Node, engine::TableViewDataSource, Quorvane::CCMultiColumnTableViewDelegate {
public:
    bool init(const Say& reported) {
        say = reported;
        // The subclass serves to set centerRows in its constructor, before init runs.
        struct Grid : CCMultiColumnTableView {
            Grid() { centerRows = true; }
        };
        // adopt takes over the reference that new brings, so none is left over.
        auto grid = RefPtr<Grid>::adopt(new Grid);
        grid->setVerticalFillOrder(FillOrder::topDown);
        grid->init(this, Size(580, 900), nullptr, 10, 10);
        grid->setDelegate(this);
        ScrollBar* bar = ScrollBar::create(grid);
        bar->setVerticalScrollBarVisibility(ScrollBarVisibility::Auto);
        bar->setPosition(20, 100);
        addChild(bar);
        return true;
    }

private:
    // Four kinds of widths, in rows of one height.
    Size tableCellSizeForIndex(engine::TableView*, long index) override {
        // The remainder for indexes 0, 1, 2 and 3 is 0, 3, 2 and 1, which gives widths of 90, 210,
        // 170 and 130; then it starts again. The height is the same for all, so the rows stay
        // even.
        return Size(90 + static_cast<float>(index * 7 % 4) * 40, 110);
    }
    long numberOfCellsInTableView(engine::TableView*) override { return 500; }
    TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override {
        const Size size = tableCellSizeForIndex(table, index);
        TableViewCell* cell = table->dequeueCell();
        if (!cell) cell = TableViewCell::create();
        cell->removeAllChildren();
        // 8 points less each way leave a gap around the plate, which sits in the middle of its
        // cell.
        Node* plate =
            gallery::makePlate(std::to_string(index + 1), size - Size(8, 8), static_cast<std::size_t>(index));
        plate->setPosition(Vec2(size) / 2);
        cell->addChild(plate);
        return cell;
    }
    void tableCellHighlight(engine::TableView*, TableViewCell* cell) override {
        cell->getChildren().front()->setScale(0.93f);
    }
    void tableCellUnhighlight(engine::TableView*, TableViewCell* cell) override {
        cell->getChildren().front()->setScale(1);
    }
    // Empty, as the two methods below tell a tap from a long hold and report it.
    void tableCellTouched(engine::TableView*, TableViewCell*) override {}
    void tableCellTapped(CCMultiColumnTableView*, TableViewCell* cell) override {
        say(numbered("Tapped ", cell->getIndex() + 1));
    }
    void tableCellLongTapped(CCMultiColumnTableView*, TableViewCell* cell) override {
        say(numbered("Held ", cell->getIndex() + 1));
    }

    Say say;
};

GalleryPage grid("Grid", [](const Say& say) { return engine::make<GridPage>(say); });

// Supplies no more than a file name, made from the number when it is asked for.
struct Portrait : Quorvane::ISimpleThumbnail {
    explicit Portrait(int number) : number(number) {}
    std::string getFileName() const override {
        // Four digits with leading zeros: number 7 gives "Units/UnitThumb0007.png", 23 characters
        // and the closing zero, which fit in 32.
        char name[32];
        std::snprintf(name, sizeof name, "Units/UnitThumb%04d.png", number);
        return name;
    }
    int number;
};

class ThumbnailPage : public Node, Quorvane::SimpleThumbnailTableViewDelegate {
public:
    bool init(const Say& reported) {
        say = reported;
        for (int i = 0; i < 300; ++i) {
            // Sixty pictures fill 300 places: i = 59 gives number 60, i = 60 begins again with 1.
            auto portrait = RefPtr<Portrait>::adopt(new Portrait(i % 60 + 1));
            portraits.pushBack(portrait);
        }
        auto* table = Quorvane::SimpleThumbnailTableView::create(portraits, Size(600, 940), Size(120, 120), 6,
                                                                 6, 6, 6, nullptr, 10, 10);
        table->setDelegate(this);
        ScrollBar* bar = ScrollBar::create(table);
        bar->setPosition(10, 80);
        addChild(bar);
        return true;
    }

private:
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail*) override {
        // The index is the place in the list, not the picture's number: the 61st thumbnail shows
        // picture 1 and reports 61.
        say(numbered("Tapped unit ", index + 1));
    }
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail*) override {
        say(numbered("Held unit ", index + 1));
    }

    Say say;
    Quorvane::SimpleThumbnailTableView::Thumbnails portraits;
};

GalleryPage thumbnails("Thumbnails", [](const Say& say) { return engine::make<ThumbnailPage>(say); });

// ---- Scroll views ----

// A picture to be pushed about, between bars that stay, above a text of its own height.
GalleryPage scrollViews("Scroll views", [](const Say& say) {
    Node* page = Node::create();
    Node* picture = engine::Sprite::create("00_common/bg.png");
    // Larger than the window of 520 x 400 in both directions, so there is something to scroll each
    // way.
    picture->setContentSize(Size(640, 1136));
    auto* both = Quorvane::ScrollView::create(Size(520, 400), picture);
    both->setScrolledCallback([=] {
        const Vec2 offset = both->getGLContentOffset();
        // The offset is that of the picture, whose x falls as the view moves right; it is negated
        // so that both numbers grow away from the top left. An offset of (-30, 45) reads "30, 45".
        say(numbered("From the top left: ", std::lround(-offset.x)) + numbered(", ", std::lround(offset.y)));
    });
    both->setGLContentOffset(Vec2());
    ScrollBar* bars = ScrollBar::create(both);
    bars->setVerticalScrollBarVisibility(ScrollBarVisibility::Always);
    bars->setHorizontalScrollBarVisibility(ScrollBarVisibility::Always);
    bars->setPosition(50, 600);
    page->addChild(bars);

    std::string lines;
    for (int i = 1; i <= 40; ++i)
        lines += numbered("Line ", i) + " of a text that is longer than its window\n";
    engine::Label* text = engine::Label::createWithSystemFont(lines, "", 24);
    auto* reader = Quorvane::ScrollView::create(Size(520, 420), text);
    // Scrolls up and down alone; the height comes from the 40 lines.
    reader->setDirection(engine::ScrollDirection::vertical);
    reader->setGLContentOffset(Vec2());
    ScrollBar* bar = ScrollBar::create(reader);
    bar->setPosition(50, 110);
    page->addChild(bar);
    return page;
});

// ---- Choices ----

GalleryPage choices("Choices", [](const Say& say) {
    Node* page = Node::create();
    Node* plate = gallery::makePlate("", Size(400, 420), 0);
    // The plate's own colour gives way to a light grey, the ground on which the box stands.
    plate->setColor(engine::Color3B(235, 235, 240));
    plate->setPosition(320, 600);
    page->addChild(plate);
    auto* box = Quorvane::SelectBox::create(
        {"Newest first", "Oldest first", "Strongest first", "By element", "By name"},
        [say](const std::string& text) { say("Chosen: " + text); });
    box->setPosition(320, 600);
    // Added after the plate at the same place, so the box lies on it.
    page->addChild(box);
    return page;
});

}  // namespace

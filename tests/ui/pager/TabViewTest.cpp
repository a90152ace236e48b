#include "libs/Quorvane/View/Pager/TabView.h"
#include "platform/engine/node/Node.h"
#include "tests/ui/list/Cells.h"

using Quorvane::TabView;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Pages of 400 x 300 around (320, 568).
class TabViewTest : public ListTestBase {
protected:
    const Vec2 middle{320, 568};

    static Vector<Node*> makePages(int count) {
        Vector<Node*> pages;
        for (int i = 0; i < count; ++i) pages.pushBack(Node::create());
        return pages;
    }
    TabView* make(int count, bool loop) {
        Node* base = Node::create();
        base->setContentSize(Size(400, 300));
        TabView* tabs = TabView::create(base, makePages(count), loop);
        tabs->setPosition(middle);
        tabs->setIndexChanged([this](int index) { log.push_back(std::to_string(index)); });
        scene->addChild(tabs);
        return tabs;
    }
    void swipe(float x) {
        app.drag(middle, middle + Vec2(x, 0));
        app.stepSeconds(1);
    }
    // The page that is seen, from where the pages stand.
    std::string seen(TabView* tabs) {
        Vector<Node*> pages = tabs->getPages();
        for (std::size_t i = 0; i < pages.size(); ++i) {
            if (pages[i]->convertToWorldSpace(Vec2()).distance(middle) < 1) return std::to_string(i);
        }
        return "none";
    }
};

}  // namespace

TEST_F(TabViewTest, SwipesLeadToTheNeighbours) {
    struct Case {
        const char* name;
        int pages;
        bool loop;
        int from;
        float way;
        std::vector<std::string> changes;
        const char* seen;
    } cases[] = {
        {"too short", 3, false, 1, -80, {}, "1"},    {"on", 3, false, 1, -150, {"2"}, "2"},
        {"back", 3, false, 1, 150, {"0"}, "0"},      {"beyond the end", 3, false, 2, -150, {}, "2"},
        {"around", 3, true, 2, -150, {"0"}, "0"},    {"around the other way", 3, true, 0, 150, {"2"}, "2"},
        {"two pages", 2, true, 1, -150, {"0"}, "0"}, {"one page", 1, true, 0, -150, {}, "0"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        TabView* tabs = make(each.pages, each.loop);
        tabs->setIndex(each.from);
        take();
        swipe(each.way);
        EXPECT_EQ(take(), each.changes);
        EXPECT_EQ(seen(tabs), each.seen);
        tabs->removeFromParent();
    }
}

TEST_F(TabViewTest, TheWrappedPageIsThereDuringTheSwipe) {
    TabView* tabs = make(3, true);
    press(middle);
    moveTo(middle + Vec2(200, 0));
    auto place = [&](std::size_t page) { return tabs->getPages()[page]->convertToWorldSpace(Vec2()).x; };
    EXPECT_EQ(place(2), middle.x - 200);
    EXPECT_EQ(place(0), middle.x + 200);
    letGo(middle + Vec2(200, 0));
    EXPECT_EQ(seen(tabs), "2");

    // A second finger catches the row while it slides around the end.
    press(middle);
    moveTo(middle - Vec2(200, 0));
    engine::input::touchEnded(0, middle - Vec2(200, 0));
    app.step();
    const float before = place(0);
    press(middle);
    EXPECT_EQ(place(0), before);
    moveTo(middle + Vec2(10, 0));
    EXPECT_EQ(place(0), before + 10);
    letGo(middle + Vec2(10, 0));
    EXPECT_EQ(seen(tabs), "0");
}

TEST_F(TabViewTest, TakesNewPagesAndSurvivesNone) {
    TabView* tabs = make(3, false);
    tabs->setIndex(5);
    tabs->setIndex(2);
    tabs->setIndex(2);
    EXPECT_THAT(take(), ElementsAre("2"));
    tabs->resetPages(makePages(2));
    EXPECT_THAT(take(), ElementsAre("0"));
    EXPECT_EQ(seen(tabs), "0");

    tabs->resetPages({});
    EXPECT_EQ(tabs->getIndex(), -1);
    tabs->setIndexInDuration(1);
    swipe(-150);
    EXPECT_THAT(take(), IsEmpty());

    tabs->resetPages(makePages(2));
    tabs->setContentsArea(Rect(0, 0, 400, 100));
    swipe(-150);
    EXPECT_THAT(take(), IsEmpty()) << "above the area";
    app.drag(middle - Vec2(0, 100), middle - Vec2(150, 100));
    EXPECT_THAT(take(), ElementsAre("1"));
}

/*
 * Tests UnitGrid through a small screen that mixes headings, a remove cell and units. The grid
 * gets its entries from the screen and has the screen sort them; shown() then turns the result
 * into a short string that a test can compare before and after a change. The tests cover the
 * rebuild after an event, the filters of the two sides and the switcher between figures.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/List/HeadingCell.h"
#include "Classes/View/Unit/List/RemoveCell.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <string>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::ISimpleThumbnail;

namespace {

bool isFox(ISimpleThumbnail* entry) {
    UnitModel* unit = UnitGrid::unitOf(entry);
    return unit && unit->getName().find("Fox") != std::string::npos;
}

// Foxes first, each group under a heading; at the front of the others a way to choose nobody.
class FoxesFirst : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    bool init() override {
        if (!ViewBase::init()) return false;
        auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling_tab.ccbi");
        addChild(layout);
        grid = UnitGrid::create(this, layout, {});
        addChild(grid);
        return true;
    }
    std::string getViewId() const override { return "FoxesFirst"; }
    void onEnter() override {
        ViewBase::onEnter();
        grid->showButtons();
    }
    // Gives the cells in no useful order: headings and the remove cell go to the end, and sort()
    // moves them to their places. The counter lets a test tell whether the grid has asked again.
    UnitGrid::Entries makeEntries() override {
        ++made;
        UnitGrid::Entries entries = UnitGrid::entriesOf(UnitModel::getUnitsInFolder());
        if (isPlain) return entries;
        // Both counts are taken before the headings join the entries, else these would count as
        // others. With 55 units, 15 of them foxes, the headings get 15 and 40.
        const int foxes = static_cast<int>(std::count_if(entries.begin(), entries.end(), isFox));
        const int others = static_cast<int>(entries.size()) - foxes;
        const Size row(640, HeadingCell::kHeight);
        entries.pushBack(HeadingCell::create(HeadingCell::Color::Blue, "Others", others, row));
        entries.pushBack(HeadingCell::create(HeadingCell::Color::Orange, "Foxes", foxes, row));
        entries.pushBack(RemoveCell::create());
        return entries;
    }
    // Sorts twice: first by the order asked for, then by group. The second pass has to leave
    // entries with equal keys as they stand, or the order by cost among the foxes would be lost.
    // Keys: Foxes heading 0, foxes 1, Others heading 2, remove cell 3, other units 4.
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override {
        UnitGrid::Screen::sort(shown, order, ascending);
        engine::sortByKey(shown, [](ISimpleThumbnail* entry) {
            if (auto* heading = dynamic_cast<HeadingCell*>(entry))
                return heading->getText() == "Foxes" ? 0 : 2;
            return isFox(entry) ? 1 : dynamic_cast<RemoveCell*>(entry) ? 3 : 4;
        });
    }
    void thumbnailTapped(int, ISimpleThumbnail* entry) override {
        tapped = UnitGrid::unitOf(entry) ? UnitGrid::unitOf(entry)->getName() : "nobody";
    }
    void thumbnailLongTapped(int, ISimpleThumbnail*) override {}

    UnitGrid* grid = nullptr;
    int made = 0;
    bool isPlain = false;  // units alone
    std::string tapped;
};

class UnitGridTest : public testing::Test {
protected:
    // The loader is set up and the player signed in before the scene starts, since the screen
    // reads a layout and the player's units as it comes up.
    UnitGridTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        screen = engine::make<FoxesFirst>();
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
    }
    // "H15 F x15 H R U x40": headings with their counts, the way to choose nobody, and units.
    std::string shown() const {
        std::string text;
        int count = 0;
        char last = 0;
        // A run of units is written only when the kind changes, so close() must come before last
        // takes the new kind. Headings and the remove cell share kind 0 and write themselves at
        // once; count stays 0 for them, and close() adds nothing. Each part ends in a space, the
        // last one too, which the patterns in the tests expect.
        auto close = [&] {
            if (count > 0) text += std::string(1, last) + " x" + std::to_string(count) + " ";
            count = 0;
        };
        for (ISimpleThumbnail* entry : screen->grid->getShown()) {
            const char kind = isFox(entry) ? 'F' : UnitGrid::unitOf(entry) ? 'U' : 0;
            if (kind != last) close();
            last = kind;
            if (auto* heading = dynamic_cast<HeadingCell*>(entry))
                text += "H" + std::to_string(heading->getCount()) + " ";
            else if (kind == 0)
                text += "R ";
            else
                ++count;
        }
        close();
        return text;
    }
    std::vector<int> foxCosts() const {
        std::vector<int> all;
        for (ISimpleThumbnail* entry : screen->grid->getShown()) {
            if (isFox(entry)) all.push_back(UnitGrid::unitOf(entry)->getCost());
        }
        return all;
    }

    // Declared before screen and so destroyed after it: the screen is let go while the world still
    // stands.
    WorldBox app;
    RefPtr<FoxesFirst> screen;
};

}  // namespace

TEST_F(UnitGridTest, GroupsKeepTheirOrderAndTheListItsPlace) {
    UnitGrid* grid = screen->grid;
    const std::string before = shown();
    EXPECT_THAT(before, testing::MatchesRegex("H15 F x15 H[0-9]+ R U x[0-9]+ ")) << before;
    const std::vector<int> costs = foxCosts();
    EXPECT_TRUE(std::is_sorted(costs.rbegin(), costs.rend())) << "the dearest first";

    // A unit changes in its detail.
    grid->getTable()->setGLContentOffset(Vec2(0, 500));
    app.step();
    const Vec2 place = grid->getTable()->getGLContentOffset();
    Node* stage = screen->getParent();
    // Removed without cleanup and kept alive by the fixture's RefPtr. The event arrives while the
    // screen is off the stage, so made stays at 1; the entries are fetched anew only once it is
    // back, and the list must then stand at the same place.
    stage->removeChild(screen, false);
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("UNIT_STATUS_CHANGED_EVENT");
    EXPECT_EQ(screen->made, 1);
    stage->addChild(screen);
    app.stepSeconds(1);
    EXPECT_EQ(screen->made, 2);
    EXPECT_EQ(shown(), before);
    EXPECT_EQ(grid->getTable()->getGLContentOffset(), place);

    // All come back after a search: from the first one on.
    FilterInfo filter;
    filter.searchText = "Fox";
    filter.save("FOLDER_FILTER_INFO");
    grid->updateContents();
    grid->getTable()->setGLContentOffset(Vec2());
    FilterInfo().save("FOLDER_FILTER_INFO");
    grid->updateContents();
    EXPECT_EQ(shown(), before);
    EXPECT_EQ(grid->getTable()->getGLContentOffset(), Vec2());
}

// On both sides of the list's switcher, which stands near the right edge.
TEST_F(UnitGridTest, EachFigureCanBeChosen) {
    for (const char* figure : {"status_hp", "status_ability", "status_level"}) {
        app.tap("switcher_button");
        app.stepSeconds(0.5f);
        app.tap(figure);
        app.stepSeconds(0.5f);
        EXPECT_EQ(OnScreen::nodesNamed(figure).size(), 1u) << "the one that is left of thirteen";
    }
}

TEST_F(UnitGridTest, EachSideHasItsFilterAndSaysThatNobodyFits) {
    // A material that doesn't lie in its stack.
    const std::string petal = std::to_string(UnitModel::getUnitsInMaterialFolder().front()->getId());
    ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec("INSERT INTO usr.folders VALUES (900, " + petal +
                                                             ", 1, 0, 1, 0, 0, 0, 0, 99, 1, 0, 0, 0, 0)"));
    screen->grid->reload();
    const std::string units = shown();
    // Without headings and remove cell each entry on the materials' side is a unit, so unitOf can
    // be used below without a null check.
    screen->isPlain = true;
    screen->grid->reload();
    app.tap("button_right");
    const std::string materials = shown();
    EXPECT_THAT(materials, testing::MatchesRegex("U x[0-9]+ "));
    for (ISimpleThumbnail* entry : screen->grid->getShown())
        EXPECT_TRUE(UnitGrid::unitOf(entry)->isMaterial());

    FilterInfo filter;
    filter.searchText = "nobody is called so";
    filter.save("MATERIAL_FILTER_INFO");
    // The filter was saved under the materials' key, so this side empties while the units' side
    // still shows its own.
    screen->grid->updateContents();
    EXPECT_EQ(shown(), "");
    EXPECT_FALSE(OnScreen::nodesNamed("NaviText").empty());
    app.tap("button_left");
    EXPECT_NE(shown(), "");
    EXPECT_TRUE(OnScreen::nodesNamed("NaviText").empty());
    FilterInfo().save("MATERIAL_FILTER_INFO");
    app.tap("button_right");
    EXPECT_EQ(shown(), materials);
    screen->isPlain = false;
    screen->grid->reload();
    // A heading would have a lower key than the remove cell, 0 or 2 against 3, so R at the very
    // front proves there is none.
    EXPECT_EQ(shown().substr(0, 2), "R ") << "headings belong to the units' side";
    app.tap("button_left");
    EXPECT_EQ(shown(), units);
}

/*
 * Checks what the unit lists show and in which order, by opening the real screens as a signed-in
 * player and reading the grid they contain. A test opens a screen by its type, gets the UnitGrid
 * among its children, and turns the entries shown into a plain list of one property, which
 * standard algorithms can then check for order or count. The label with the number of units is
 * read by its node name and compared with that list or with the database. The folder depends on a
 * stored sort order, which has to be saved before the screen is created.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Folder/DictionaryView.h"
#include "Classes/View/Unit/Folder/FolderView.h"
#include "Classes/View/Unit/Folder/MaterialFolderView.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

namespace {

// As Mira, who has everything.
class FolderViewTest : public testing::Test {
protected:
    FolderViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    // Makes the screen the running scene, lets two seconds pass for it to fill, and gives the
    // first UnitGrid among its direct children, or null if there is none.
    template <class Screen>
    UnitGrid* open() {
        auto* screen = Screen::create();
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
        for (Node* child : screen->getChildren()) {
            if (auto* grid = dynamic_cast<UnitGrid*>(child)) return grid;
        }
        return nullptr;
    }
    // Takes a getter as a pointer to member and calls it on the unit of each entry, in the order
    // of the grid: with &UnitModel::getBug the result is the bugs from the first unit to the last.
    template <class Value>
    static std::vector<Value> shown(UnitGrid* grid, Value (UnitModel::*value)() const) {
        std::vector<Value> values;
        for (Quorvane::ISimpleThumbnail* entry : grid->getShown())
            values.push_back((UnitGrid::unitOf(entry)->*value)());
        return values;
    }
    // The "?" for a missing node or one that isn't a label can't equal a number, so the comparison
    // fails with a readable message instead of a crash.
    static std::string text(const char* name) {
        const auto found = OnScreen::nodesNamed(name);
        auto* label = found.empty() ? nullptr : dynamic_cast<engine::Label*>(found.front());
        return label ? label->getString() : "?";
    }

    WorldBox app;
};

}  // namespace

TEST_F(FolderViewTest, ListsOfUnitsAgreeAndTheCatalogueHasItsOwnOrder) {
    SortInfo sort;
    sort.selected = SortOrder::Bug;
    sort.ascending = false;
    sort.save("FOLDER_SORT_ORDER");
    const auto bugs = shown(open<FolderView>(), &UnitModel::getBug);
    // A list of none or one would count as sorted whatever the screen did.
    ASSERT_GT(bugs.size(), 10u);
    // Read backwards the values have to rise, so 5, 3, 3, 1 passes; the next check rules out that
    // they are all equal.
    EXPECT_TRUE(std::is_sorted(bugs.rbegin(), bugs.rend()));
    EXPECT_GT(bugs.front(), bugs.back());
    EXPECT_EQ(text("lab_UnitCount"), std::to_string(UnitModel::getUnitsInFolder().size()));
    // Its detail opens, and the way back leads here.
    app.tap(open<FolderView>()->getTable()->thumbnailAtIndex(3));
    EXPECT_TRUE(app.reaches("UnitDetailView"));

    UnitGrid* catalogue = open<DictionaryView>();
    // The order by bugs saved above is still stored, yet the catalogue goes by id.
    const auto ids = shown(catalogue, &UnitModel::getId);
    EXPECT_TRUE(std::is_sorted(ids.begin(), ids.end()));
    const auto known = shown(catalogue, &UnitModel::isCaptured);
    // The label counts those the player has caught, not all that are listed.
    EXPECT_EQ(text("lab_UnitCount"), std::to_string(std::count(known.begin(), known.end(), true)));
    // The place of the first unit not yet caught. If there were none it would equal the size, and
    // the assertion stops the test before that is used as an index.
    const auto stranger = std::find(known.begin(), known.end(), false) - known.begin();
    ASSERT_LT(stranger, static_cast<long>(known.size()));
    catalogue->getTable()->scrollTo(stranger);
    app.step();
    app.tap(catalogue->getTable()->thumbnailAtIndex(stranger));
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "DictionaryView") << "nobody can look at whom he hasn't met";
}

TEST_F(FolderViewTest, MaterialsStandByTheirUse) {
    UnitGrid* materials = open<MaterialFolderView>();
    // Both buttons refill the same grid, so the pointer taken once serves for both rounds.
    for (const char* side : {"button_left", "button_right"}) {
        SCOPED_TRACE(side);
        app.tap(side);
        app.stepSeconds(1);
        const auto uses = shown(materials, side == std::string("button_left") ? &UnitModel::isEnhanceMaterial
                                                                              : &UnitModel::isAwakeMaterial);
        // With an empty list the count of misfits below would be zero and prove nothing.
        EXPECT_FALSE(uses.empty());
        EXPECT_EQ(std::count(uses.begin(), uses.end(), false), 0);
        const auto colors = shown(materials, &UnitModel::getColor);
        EXPECT_TRUE(std::is_sorted(colors.begin(), colors.end()));
    }
}

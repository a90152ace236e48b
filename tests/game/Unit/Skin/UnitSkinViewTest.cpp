/*
 * Checks the order of units on the skin screen and in the dictionary of those who can use a
 * certain item, before and after a skin is released. The master tables are cut down to known skins
 * first, since the screens read them when they open. The release runs through a second keeper
 * while another screen lies on top, so the first one has to notice the change when the player
 * comes back. What the grid shows is boiled down to pairs of line and state, which makes the order
 * easy to compare.
 */
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Skin/UnitSkinDictionaryView.h"
#include "Classes/View/Unit/Skin/UnitSkinView.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <map>

using Quorvane::ISimpleThumbnail;
using testing::ElementsAre;
using testing::Pair;

namespace {

constexpr int kLantern = 8;  // Mira has three

// Built before the tests run, as both stand outside of functions; each gives a screen's name
// together with a lambda that makes that screen.
const KnownScreen skins("UnitSkinView", [] { return UnitSkinView::create(UnitSkinKeeper::create()); });
const KnownScreen dictionary("UnitSkinDictionaryView", [] {
    return UnitSkinView::UnitSkinDictionaryView::create(UnitSkinKeeper::create(), kLantern);
});

// The units on top, by their lines in the order in which these begin: what is grey counts as 2, who shines as
// 0.
std::vector<std::pair<int, int>> linesOnTop() {
    std::vector<std::pair<int, int>> lines;
    for (Node* child : MainScene::currentScene()->getCurrentLayer()->getChildren()) {
        const auto* grid = dynamic_cast<UnitGrid*>(child);
        if (!grid) continue;
        for (ISimpleThumbnail* cell : grid->getShown()) {
            const auto* entry = static_cast<ThumbnailViewModel*>(cell);
            // Shining is asked first, so an entry that is both shining and grey counts as 0.
            const std::pair line(UnitGrid::unitOf(cell)->getBaseUnitId(), entry->isHighlight() ? 0
                                                                          : entry->isGrayout() ? 2
                                                                                               : 1);
            if (lines.empty() || lines.back() != line) lines.push_back(line);
        }
    }
    return lines;
}

}  // namespace

// The line of 5 has a skin that nobody can pay, that of 7 one which isn't there yet.
TEST(UnitSkinViewTest, WhoCanGetOneComesFirst) {
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn(99);
    auto* db = Quorvane::SQLiteManager::getInstance();
    // Skin 1 stays. Skin 71 asks for 4 lanterns where Mira has three, and skin 72 starts in the
    // year 2900.
    for (const char* row :
         {"DELETE FROM mst.unit_skins WHERE unit_skin_id > 1",
          "INSERT INTO mst.unit_skins VALUES (71, '2016-01-01 00:00:00', 8, 4), (72, '2900-01-01 00:00:00', "
          "8, 1)",
          "INSERT INTO mst.unit_skins_i18n VALUES (71, 'en', 'a', 'b', 'c'), (72, 'en', 'a', 'b', 'c')",
          "INSERT INTO mst.unit_skin_characters VALUES (71, 5), (72, 7)"})
        ASSERT_TRUE(db->exec(row)) << row;
    engine::Director::getInstance()->runWithScene(
        MainScene::scene(UnitSkinView::create(UnitSkinKeeper::create())));
    app.stepSeconds(1);
    EXPECT_THAT(linesOnTop(), ElementsAre(Pair(1, 0), Pair(5, 2)));

    // Released on another screen, that of a unit, which has a controller of its own.
    DefaultTransition::pushTo(UnitSkinView::create(UnitSkinKeeper::create()), false);
    app.stepSeconds(1);
    const RefPtr<UnitSkinKeeper> keeper = UnitSkinKeeper::create();
    keeper->setBaseUnit(findInFolder(1));
    keeper->setSkinId(1);
    keeper->setItemId(kLantern);
    keeper->skinRelease();
    // The release is through once the same skin can't be released a second time.
    ASSERT_TRUE(app.waitUntil([&] { return !keeper->canSkinRelease(); }));
    DefaultTransition::popToPrevious(false);
    app.stepSeconds(1);
    EXPECT_THAT(linesOnTop(), ElementsAre(Pair(1, 1), Pair(5, 2)));

    app.tap("button_right");
    app.stepSeconds(1);
    app.tap("thumb");
    ASSERT_TRUE(app.reaches("UnitSkinDictionaryView"));
    const auto lines = linesOnTop();
    // Makes sure that there are enough pairs for the order to mean something.
    ASSERT_GT(lines.size(), 2u);
    // The state may stay or rise from pair to pair but not fall: 1, 1, 2 passes, 2, 1 doesn't.
    int before = 0;
    for (const auto& [line, group] : lines) {
        EXPECT_TRUE(line == 1 || line == 5) << line;
        EXPECT_GE(group, before) << "those whom the player hasn't come last";
        before = group;
    }
    // The first is one the player has, so the list doesn't consist of grey ones alone.
    EXPECT_EQ(lines.front().second, 1);
}

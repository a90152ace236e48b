/*
 * Checks which tune's row is lit in the jukebox as rows are touched, tunes end and the list is
 * filtered. The fixture signs in, spoils one tune's file name, puts the view into a main scene and
 * finds its table. The tests then start tunes through touch() and read the result through
 * playing(), which searches the running scene for the lit row.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Menu/JukeBoxView.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

namespace {

class JukeBoxViewTest : public testing::Test {
protected:
    JukeBoxViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        // Done before the view is created, so that it can't have seen the earlier name of the tune
        // in row 2.
        Quorvane::SQLiteManager::getInstance()->exec(
            "UPDATE mst.jukebox_tunes SET tune_filename = 'Lost0001' WHERE jukebox_tune_id = 3");
        screen = JukeBoxView::create();
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(1);
        table = tableIn(screen);
    }
    // Calls the view's handler directly, with rows counted from 0, so no touch has to reach the
    // cell on the screen.
    void touch(long row) { screen->tableCellTouched(nullptr, table->cellAtIndex(row)); }
    // The title of the row that is lit, "" for none.
    std::string playing() const { return lit(engine::Director::getInstance()->getRunningScene()); }

    WorldBox app;
    JukeBoxView* screen = nullptr;
    engine::TableView* table = nullptr;

private:
    static engine::TableView* tableIn(Node* node) {
        if (auto* found = dynamic_cast<engine::TableView*>(node)) return found;
        for (Node* child : node->getChildren()) {
            if (auto* found = tableIn(child)) return found;
        }
        return nullptr;
    }
    // The first row in tree order whose onBase is visible decides. A lit row with an empty title
    // would count as none, and the search would go on.
    static std::string lit(Node* node) {
        if (auto* row = dynamic_cast<Drelm::Framework::UI::UILayer*>(node)) {
            Node* on = row->getOptionalComponent("onBase");
            if (on && on->isVisible()) return row->GetUIComponent<engine::Label>("onTitle")->getString();
        }
        for (Node* child : node->getChildren()) {
            if (std::string found = lit(child); !found.empty()) return found;
        }
        return "";
    }
};

}  // namespace

TEST_F(JukeBoxViewTest, TheLatestWishCountsAndWhatIsMissingPlaysNothing) {
    touch(2);  // has to be asked for, and isn't there
    // Comes while row 2 is still being asked for; its failure must not stop or replace the tune of
    // row 0.
    touch(0);
    app.stepSeconds(2);
    EXPECT_EQ(playing(), "Lamps at Five");
    // A second touch on the row that plays stops it, so nothing is lit afterwards.
    touch(0);
    app.stepSeconds(1);
    EXPECT_EQ(playing(), "");
    touch(2);
    ASSERT_TRUE(app.waitUntil([] {
        return AppBox::find(engine::Director::getInstance()->getRunningScene(), "btnCenter1") != nullptr;
    }));
    EXPECT_EQ(playing(), "");
}

// Played in turn, the last of the list is followed by the first.
TEST_F(JukeBoxViewTest, TheListGoesOnForEver) {
    // Without tune 3, row 1 is the end of the list, and what follows it has to be row 0.
    Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM mst.jukebox_tunes WHERE jukebox_tune_id = 3");
    for (int lists = 0; lists < 2; ++lists) {  // the favourites, all again
        app.tap("sortBtn");
        app.stepSeconds(1);
    }
    app.tap("repeatBtn");
    touch(1);
    app.stepSeconds(1);
    EXPECT_EQ(playing(), "Through the Ferns");
    Quorvane::AudioManager::getInstance()->stopBackgroundMusic();  // it is over
    app.stepSeconds(2);
    EXPECT_EQ(playing(), "Lamps at Five");
}

TEST_F(JukeBoxViewTest, FavouritesHaveAListOfTheirOwn) {
    touch(1);
    app.stepSeconds(1);
    // The star that is hit belongs to the tune of row 0, while row 1 plays. The favourites
    // therefore show a tune, but none that is lit.
    app.tap("favStarBtn");
    app.tap("sortBtn");
    app.stepSeconds(1);
    EXPECT_EQ(playing(), "") << "the one that plays isn't listed";
    EXPECT_FALSE(OnScreen::nodesShowing("Lamps at Five").empty());
}

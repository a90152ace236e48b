/*
 * Sells units through the disposal screen, chosen one by one or many at once by their cost. Test
 * units are written straight into the folder table, the screen is opened and builds its grid from
 * it, and the choice is then read back as the numbers on the thumbnails. Rows added after the
 * screen is open need a reload of the grid. Between a choice and the sale stands a dialog, which
 * the tests answer by the text of its button, and the server's answer is prepared in advance.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// As Mira. Her own units stay as they are; those from 900 on are new.
class UnitDisposalTest : public testing::Test {
protected:
    UnitDisposalTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    // The assertion needs a function that returns nothing, and it ends this helper, not the test
    // that called it.
    static void run(const std::string& sql) {
        ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(sql));
    }
    // Fills the fifteen columns by position: number, character and level come first, bugs is the
    // eleventh. A change to the table's columns has to be followed here.
    static void own(int seq, int character, int level = 1, int bugs = 1) {
        run("INSERT INTO usr.folders VALUES (" + std::to_string(seq) + ", " + std::to_string(character) +
            ", " + std::to_string(level) + ", 0, 1, 0, 0, 0, 0, 99, " + std::to_string(bugs) +
            ", 0, 0, 0, 0)");
    }
    void open() {
        screen = UnitDisposalView::create(UnitDisposalKeeper::create());
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
        for (Node* child : screen->getChildren()) {
            if (auto* found = dynamic_cast<UnitGrid*>(child)) grid = found;
        }
    }
    // Null if the grid has no such unit, which is how the test sees that a sold one is gone.
    // choose() and numbers() need a unit that is there.
    ThumbnailViewModel* of(int seq) const {
        for (Quorvane::ISimpleThumbnail* entry : grid->getEntries()) {
            if (UnitGrid::unitOf(entry)->getSeq() == seq) return static_cast<ThumbnailViewModel*>(entry);
        }
        return nullptr;
    }
    void choose(int seq) { screen->thumbnailTapped(0, of(seq)); }
    // The numbers on the thumbnails in the order asked for: 1 for the first chosen and so on, -1
    // for one that isn't chosen.
    std::vector<int> numbers(const std::vector<int>& seqs) const {
        std::vector<int> all;
        for (int seq : seqs) all.push_back(of(seq)->getNumber());
        return all;
    }
    void answerDialog(const char* button) {
        app.tapText(button);
        app.stepSeconds(1);
    }

    WorldBox app;
    UnitDisposalView* screen = nullptr;
    UnitGrid* grid = nullptr;
};

}  // namespace

TEST_F(UnitDisposalTest, WhoIsChosenIsSoldAndNobodyElse) {
    for (int seq : {901, 902, 903}) own(seq, 1);
    open();
    for (int seq : {903, 901, 902}) choose(seq);
    // Chosen as 903, 901, 902 and read as 901, 902, 903, which gives 2, 3, 1.
    EXPECT_THAT(numbers({901, 902, 903}), ElementsAre(2, 3, 1));
    choose(901);
    // A second tap takes 901 out, and 902 behind it moves up from 3 to 2.
    EXPECT_THAT(numbers({901, 902, 903}), ElementsAre(-1, 2, 1));

    // A favourite stays, and leaves the choice.
    run("UPDATE usr.folders SET favorite_flg = 1 WHERE folder_unit_no = 903");
    Node* stage = screen->getParent();
    // While the screen is off the stage no parent holds it, so this reference keeps it alive until
    // it is added again.
    RefPtr<Node> kept = screen;
    stage->removeChild(screen, false);
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("UNIT_STATUS_CHANGED_EVENT");
    stage->addChild(screen);
    app.stepSeconds(1);
    // 903 was the first, so 902 moves up from 2 to 1.
    EXPECT_THAT(numbers({902, 903}), ElementsAre(1, -1));
    // A tap on a favourite has no effect.
    choose(903);
    EXPECT_EQ(of(903)->getNumber(), -1);

    choose(901);
    screen->disposal();
    app.stepSeconds(1);
    answerDialog("Cancel");
    EXPECT_EQ(app.server.countOf("unit/sell"), 0);
    // Cancelling sends nothing and keeps the choice with its numbers.
    EXPECT_THAT(numbers({901, 902}), ElementsAre(2, 1));
    // The sum is the new total of bits, and its arrival on the player tells the test below that
    // the answer has been taken in.
    app.server.answer("unit/sell", R"({"bits": 4321, "ghosts": 8})");
    screen->disposal();
    app.stepSeconds(1);
    answerDialog("OK");
    ASSERT_TRUE(app.waitUntil([] { return My::player()->getBit() == 4321; }));
    app.stepSeconds(1);
    const auto sold = app.server.requests().back().parameters["units"];
    EXPECT_EQ(sold[0].real(), 902) << "in the order of choice";
    EXPECT_EQ(sold[1].real(), 901);
    EXPECT_EQ(of(901), nullptr);
    EXPECT_EQ(of(902), nullptr);
    EXPECT_NE(of(903), nullptr);
    // Gone from the grid and from the database as well.
    EXPECT_EQ(UnitModel::createFromSeq(901), nullptr);
}

// Ember Fox awakens into Blaze Fox, and that one back or on to Solstice Fox, whom the player knows at his
// best.
TEST_F(UnitDisposalTest, ManyAtOnceAreThoseThatNobodyHasTouched) {
    // Leaves character 13 as the one entry, so that what counts as known at its best doesn't
    // depend on the player's data.
    run("DELETE FROM usr.bugmax_units");
    run("INSERT INTO usr.bugmax_units (character_id) VALUES (13)");
    // These two rows open the way back from 2 to 1, so the line of awakenings holds a circle that
    // a walk along it has to survive.
    run("REPLACE INTO mst.fork_awake_units VALUES (2, 1, 10, 'normal')");
    run("REPLACE INTO mst.fork_awake_materials VALUES (2, 1, 15, 0, 1, 1)");
    // The foxes the player already had are set apart by 9 bugs. This has to come before the new
    // ones are added, or it would change them too.
    run("UPDATE usr.folders SET bug = 9 WHERE character_id = 1");
    // Four candidates, of which one fits: 900 is as it came, 901 has gained a level, 902 has 6
    // bugs, and 903 is explained beside it.
    own(900, 1);
    own(901, 1, 2);
    own(902, 1, 1, 6);
    own(903, 5);  // of a line that is at its best nowhere
    open();
    // Both costs are asked for, so 903 isn't left out because of its cost.
    const int fox = UnitModel::createFromId(1)->getCost(), cub = UnitModel::createFromId(5)->getCost();
    screen->collectivelySelect({fox, cub}, true);
    app.stepSeconds(1);
    EXPECT_THAT(numbers({900, 901, 902, 903}), ElementsAre(1, -1, -1, -1));
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Say farewell"));
    answerDialog("Cancel");

    // 120 more that fit, enough for the dialog to show 99; the grid was filled before they existed
    // and has to be reloaded.
    for (int seq = 1000; seq < 1120; ++seq) own(seq, 1);
    grid->reload();
    screen->collectivelySelect({fox}, true);
    app.stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesShowing("99").empty());
    answerDialog("Cancel");
    screen->collectivelySelect({77}, false);
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Nobody fits"));
}

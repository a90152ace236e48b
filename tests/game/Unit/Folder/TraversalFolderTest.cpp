/*
 * Follows a unit that is resting after a traversal fight until it can be used again by clearing
 * its stage anew. The server's world is changed before the sign-in, so that the player arrives
 * with a board in progress; keeper and folder screen are then built on top of that. The reset is
 * tried twice through the same dialogs: the first request is refused for lack of energy, the
 * second goes through and the unit is no longer grey.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Folder/TraversalFolderView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

// Mira's units 7 and 9 have won the first cell of her board.
TEST(TraversalFolderTest, WhoRestsComesBackWhenTheStageIsClearedAnew) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    WorldBox app;
    app.server.change([](world::World& world) {
        world::Board& board = world.players[99].boards[71];
        board.in_progress = true;
        board.cells[1].used_units = {7, 9};
    });
    app.signIn(99);
    My::player()->setEnergy(1000);
    RefPtr<TraversalKeeper> keeper = TraversalKeeper::create(TraversalModel::createFromId(1));
    keeper->selectDifficulty(1);
    keeper->selectArea(keeper->getAreaOf(TraversalAreaModel::TraversalLineType::Three));
    auto* screen = TraversalFolderView::create(keeper);
    engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
    app.stepSeconds(2);
    UnitGrid* grid = nullptr;
    for (Node* child : screen->getChildren()) {
        if (auto* found = dynamic_cast<UnitGrid*>(child)) grid = found;
    }
    // Asks the grid afresh at each call, because the entry in front may be another one once the
    // stage has been reset.
    auto first = [&] { return static_cast<ThumbnailViewModel*>(grid->getShown().front()); };
    ASSERT_TRUE(first()->isGrayout()) << "who has fought here comes first";
    const int resting = first()->getUnit()->getSeq();
    // Both units are resting, and the test leaves open which of them stands in front.
    EXPECT_THAT(resting, testing::AnyOf(7, 9));

    const char* const kPath = "traversal/reset";
    // The player's own model still holds 1000 energy, so the app lets the request go out and
    // learns of the lack from the server.
    app.server.refuseOnce(kPath, 2901);  // another device has spent the energy
    screen->thumbnailTapped(0, first());
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Your energy: 1000"));
    app.tapText("Clear anew");
    app.stepSeconds(1);
    app.tapText("OK");
    // The count says that the request has arrived; the second after it gives the answer time to
    // become a dialog.
    ASSERT_TRUE(app.waitUntil([&] { return app.server.countOf(kPath) == 1; }));
    app.stepSeconds(1);
    // Without its first letter the word matches in either case.
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("nergy")) << "it can be filled";
    app.pressBack();
    app.stepSeconds(1);

    // The one refusal is used up, so the same path now succeeds.
    screen->thumbnailTapped(0, first());
    app.stepSeconds(1);
    app.tapText("Clear anew");
    app.stepSeconds(1);
    app.tapText("OK");
    ASSERT_TRUE(
        app.waitUntil([&] { return OnScreen::dialogText().find("open again") != std::string::npos; }));
    app.tapText("OK");
    app.stepSeconds(1);
    EXPECT_FALSE(first()->isGrayout());
}

#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Traversal/BoardDialogs.h"
#include "Classes/View/Traversal/TraversalDifficultySelectView.h"
#include "Classes/View/Traversal/TraversalLists.h"
#include "Classes/View/Traversal/TraversalResultListView.h"
#include "Classes/View/Traversal/TraversalRewardListView.h"
#include "Classes/View/Traversal/TraversalTeamView.h"
#include "Classes/View/Traversal/TraversalTopView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Traversal/BoardLines.h"
#include "Classes/models/Traversal/TraversalDifficultyModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using Quorvane::ISimpleThumbnail;
using testing::ElementsAre;
using Formation = TraversalTeamFormationView;
using Line = TraversalAreaModel::TraversalLineType;

namespace {

RefPtr<TraversalKeeper> boards() {
    RefPtr<TraversalKeeper> keeper = TraversalKeeper::create(TraversalModel::createFromId(1));
    keeper->selectDifficulty(1);
    return keeper;
}

Formation* formation() {
    const RefPtr<TraversalKeeper> keeper = boards();
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(keeper->getAreaOf(Line::Three));
    battle->setStage(keeper->getAreaOf(Line::Three)->getStages().front());
    return Formation::create(battle, keeper);
}

const KnownScreen board("TraversalTopView", [] { return TraversalTopView::create(boards(), nullptr); });
const KnownScreen team("TraversalTeamFormationView", formation);

RefPtr<TraversalKeeper> smallBoard() {
    const RefPtr<TraversalKeeper> keeper = boards();
    keeper->selectArea(keeper->getAreaOf(Line::Three));
    return keeper;
}

const KnownScreen lineRewards("TraversalRewardListView",
                              [] { return TraversalRewardListView::create(smallBoard()); });
const KnownScreen parties("TraversalResultListView",
                          [] { return TraversalResultListView::create(smallBoard(), Line::Three); });

class BoardTest : public testing::Test {
protected:
    struct Places : Formation::TraversalTeamView {
        using TraversalTeamView::swap;
    };

    BoardTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    void show(engine::Layer* screen) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(1);
    }
    // Three cells in the first row, each by four units from this number on.
    static void clearRow(int firstUnit) {
        engine::ValueVector cells;
        for (int stage = 1; stage <= 9; ++stage) {
            engine::ValueVector units;
            for (int i = 0; i < 4 && stage <= 3; ++i) units.push_back(firstUnit + 4 * (stage - 1) + i);
            cells.push_back(engine::ValueMap{{"stage_id", stage},
                                             {"completed", stage <= 3 ? "clear" : "new"},
                                             {"used_units", std::move(units)}});
        }
        TraversalModel::replaceTraversals({engine::ValueMap{{"traversal_schedule_id", 1},
                                                            {"quest_id", 71},
                                                            {"line", 1},
                                                            {"max_line", 1},
                                                            {"in_progress", 1},
                                                            {"stages", std::move(cells)}}});
    }
    static std::vector<int> members(Formation* screen) {
        std::vector<int> seqs;
        for (int place = 0; place < Formation::kPlaces; ++place) {
            UnitModel* unit = screen->getParty()->getUnit(place);
            seqs.push_back(unit ? unit->getSeq() : 0);
        }
        return seqs;
    }

    WorldBox app;
};

}  // namespace

TEST(BoardLinesTest, OnlyThoseThroughTheNewCellCount) {
    const auto found = [](int cells, int cell, const std::vector<int>& clear) {
        std::vector<bool> isClear(static_cast<std::size_t>(cells));
        for (int index : clear) isClear[static_cast<std::size_t>(index)] = true;
        const BoardLines lines = BoardLines::through(cell, isClear);
        return std::vector<int>{lines.vertical, lines.horizontal, lines.rightDiagonal, lines.leftDiagonal};
    };
    EXPECT_THAT(found(9, 4, {0, 1, 2, 3, 4, 5, 6, 7, 8}), ElementsAre(2, 2, 1, 1));
    EXPECT_THAT(found(9, 8, {2, 5, 6, 7, 8}), ElementsAre(3, 3, 0, 0));
    EXPECT_THAT(found(16, 5, {0, 5, 10, 15}), ElementsAre(0, 0, 1, 0));
    EXPECT_THAT(found(16, 3, {3, 6, 9, 12}), ElementsAre(0, 0, 0, 1));
    EXPECT_THAT(found(9, 8, {0, 1, 2, 8}), ElementsAre(0, 0, 0, 0)) << "a row that was there before";
}

TEST_F(BoardTest, AWholeRowIsShownAndRewardedOnce) {
    clearRow(1);
    const RefPtr<TraversalKeeper> keeper = boards();
    auto* screen = TraversalTopView::create(keeper, keeper->getAreaOf(Line::Three)->getStages()[2]);
    GiftItemModel* bits = GiftItemModel::create();
    bits->setType(GiftType::Bit);
    bits->setQuantity(1000);
    for (int lines : {1, 2}) screen->getTraversalRewards()[lines].pushBack(bits);
    show(screen);
    const auto dialogs = [] {
        std::vector<Node*> found;
        for (Node* node : MainScene::currentScene()->getChildren())
            if (dynamic_cast<TraversalRewardDialog*>(node)) found.push_back(node);
        return found;
    };
    ASSERT_TRUE(app.stepUntil([&] { return !dialogs().empty(); }, 1200));
    EXPECT_FALSE(OnScreen::nodesShowing("1").empty());
    app.stepSeconds(1);
    Node* first = dialogs().front();
    const int dimmed = first->getOpacity();
    app.tap("btn_close");
    ASSERT_TRUE(app.stepUntil([&] { return !dialogs().empty() && dialogs().back() != first; }));
    EXPECT_EQ(dialogs().back()->getOpacity(), dimmed) << "the board doesn't flash up in between";
    EXPECT_FALSE(OnScreen::nodesShowing("2").empty());
    app.tap("btn_close");
    app.stepSeconds(1);
    EXPECT_TRUE(OnScreen::blockers().empty()) << OnScreen::blockers();
    EXPECT_TRUE(OnScreen::nodesNamed("btn_close").empty()) << "the board isn't done";

    app.tap("btn1");
    app.stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText().find("Clear this stage anew?"), std::string::npos);
}

TEST_F(BoardTest, ABoardThatWasLookedAtTakesNoTaps) {
    clearRow(1);
    show(TraversalTopView::create(boards(), nullptr));
    app.tap("btn_center");
    app.stepSeconds(1);
    app.tapText("OK");
    app.stepSeconds(1);
    app.tap("btn_left");
    app.tap("btn1");
    app.stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText().find("Clear this stage anew?"), std::string::npos);
}

// The device counts enough, the server doesn't.
TEST_F(BoardTest, AResetThatIsRefusedForEnergyNamesItsStageAgain) {
    clearRow(1);
    show(TraversalTopView::create(boards(), nullptr));
    std::vector<int> cells;
    app.server.handle("traversal/reset", [&cells](const GameServer::Request& request) {
        cells.push_back(static_cast<int>(request.number("stage_id")));
        return GameServer::Reply::refusal(cells.size() == 1 ? 2901 : 1234);
    });
    My::items().clear();
    app.tap("btn2");
    for (const char* answer : {"Clear anew", "OK", "Yes", "Yes"}) {
        app.stepSeconds(1);
        app.tapText(answer);
    }
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf("traversal/reset") == 2; }));
    app.stepSeconds(1);
    EXPECT_THAT(cells, ElementsAre(2, 2));
}

TEST_F(BoardTest, APartyClosesUpAndLeavesOutWhoRests) {
    clearRow(1);
    Formation* screen = formation();
    show(screen);
    for (int place = 0; place < 3; ++place)
        screen->getParty()->setUnit(place, UnitModel::createFromSeq(30 + place));
    auto* page = dynamic_cast<Formation::TraversalTeamView*>(
        OnScreen::nodesNamed("lab_SumHP").front()->getParent()->getParent());
    ASSERT_TRUE(page);
    page->set(screen->getParty());
    (page->*(&Places::swap))(0, 3);
    EXPECT_THAT(members(screen), ElementsAre(31, 32, 30, 0));
    EXPECT_EQ(TraversalTeamModel::create(71)->getUnit(2)->getSeq(), 30) << "the device keeps it";

    // Room for the fourth: what the others leave.
    auto* list = Formation::TraversalUnitListView::create(screen, 3);
    DefaultTransition::pushTo(list, true);
    app.stepSeconds(1);
    const int room = My::player()->getMaxCost() - screen->getParty()->getCost();
    for (ISimpleThumbnail* cell : list->getGrid()->getEntries()) {
        const auto* entry = static_cast<ThumbnailViewModel*>(cell);
        const int seq = entry->getUnit()->getSeq();
        const bool isMember = seq >= 30 && seq <= 32;
        EXPECT_EQ(entry->isEnabled(), !isMember && entry->getUnit()->getCost() <= room) << seq;
        if (entry->isEnabled()) EXPECT_EQ(entry->isGrayout(), seq <= 12) << seq << " rests";
    }
}

// Its lock bursts, and the screen can be left afterwards.
TEST_F(BoardTest, ADifficultyOpens) {
    UnlockContentsModel* wizard = UnlockContentsModel::createFrom(UnlockContentsModel::Function::Wizard);
    wizard->setState(UnlockContentsModel::State::Pending);
    wizard->save();
    const RefPtr<TraversalKeeper> keeper = boards();
    keeper->getTraversalModel()->getDifficulties()[0]->questDifficulty = QuestDifficulty::Wizard;
    show(engine::make<TraversalDifficultySelectView>(keeper));
    app.stepSeconds(4);
    EXPECT_EQ(UnlockContentsModel::getState(UnlockContentsModel::Function::Wizard),
              UnlockContentsModel::State::Unlocked);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
}

#include "Classes/View/Gacha/HumptyGachaAnimationView.h"
#include "Classes/View/Gacha/MultipleGachaAnimationView.h"
#include "Classes/View/Gacha/SingleGachaAnimationView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/SampleDraw.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/EggColor.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/base/Files.h"
#include "server/StandInServer.h"
#include "tests/game/Main/MainStage.h"

#include <algorithm>
#include <filesystem>
#include <functional>

namespace fs = std::filesystem;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

const std::vector<int> kTen = {5, 13, 7, 11, 2, 35, 9, 3, 18, 1};

// A player who can't wait: he taps whatever there is until he is back where he came from.
class ShowTest : public MainStage {
protected:
    ShowTest() {
        openBattleStore();
        // Two of them have the window for themselves.
        db()->exec("UPDATE mst.units SET cost = 65, drop_label = 'Pre_65' WHERE character_id IN (13, 35)");
    }
    static Quorvane::SQLiteManager* db() { return Quorvane::SQLiteManager::getInstance(); }
    ~ShowTest() override { engine::Files::setAssetsPath(AppBox::assetsFolder() + "/"); }

    static SampleDraw* drawn(const std::vector<int>& units) {
        GachaModel* gacha = GachaModel::create();
        gacha->setId(2);
        SampleDraw* draw = SampleDraw::create(gacha, units);
        draw->addBonus("item", 1, 3);
        draw->addBonus("unit", 7);
        return draw;
    }

    // The build's assets without one movie.
    void hide(const std::string& movie) {
        const fs::path all = AppBox::assetsFolder(), some = app.dataFolder() + "some/";
        fs::remove_all(some);
        fs::create_directories(some / fs::path(movie).parent_path());
        for (const auto& entry : fs::directory_iterator(all)) {
            if (!fs::exists(some / entry.path().filename()))
                fs::create_symlink(entry.path(), some / entry.path().filename());
        }
        for (const auto& entry : fs::directory_iterator(all / fs::path(movie).parent_path())) {
            if (entry.path().filename() != fs::path(movie).filename())
                fs::create_symlink(entry.path(),
                                   some / fs::path(movie).parent_path() / entry.path().filename());
        }
        engine::Files::setAssetsPath(some.string());
        ASSERT_FALSE(engine::Files::exists(movie));
    }

    static int count(Node* node) {
        int found = dynamic_cast<Thumbnail*>(node) ? 1 : 0;
        for (Node* child : node->getChildren()) found += count(child);
        return found;
    }

    // Shows it, presses SKIP in one frame, follows a link and comes back in another, and answers the most
    // thumbnails that were ever seen; -1 when it never ends.
    int watch(Node* show, int skipFrame = -1, int linkFrame = -1) {
        constexpr int kPatience = 60 * 90;
        const RefPtr<Node> held = show;
        app.stepUntil([this] { return !main->isChanging(); });
        if (!DefaultTransition::pushTo(show, false)) return -1;
        int most = 0;
        for (int frame = 0; frame < kPatience; ++frame) {
            if (frame == skipFrame) press(show);
            if (frame == linkFrame) followLink();
            app.step();
            most = std::max(most, count(show));
            const std::string screen = shown();
            if (screen == "first" && frame > 2) return most;
            if (frame % 20 != 19) continue;
            if (screen.find("UnitDetailView") == 0)
                DefaultTransition::popToPrevious(false);
            else
                app.tap(Vec2(320, 900));
        }
        return -1;
    }
    void followLink() {
        app.stepUntil([this] { return !main->isChanging(); });
        DefaultTransition::pushTo(screen("elsewhere"), true);
        app.stepSeconds(1);
        DefaultTransition::popToPrevious(true);
        app.stepSeconds(0.5f);
    }
    void press(Node* show) {
        Node* skip = AppBox::find(show, "skip");
        if (skip && skip->isVisible()) app.tap(skip);
    }
};

}  // namespace

TEST_F(ShowTest, AllEggsAndBoxesOpenWheneverThePlayerSkips) {
    for (int frame = -1; frame < 900; frame += frame < 0 ? 1 : 43)
        EXPECT_EQ(watch(GachaView::HumptyGachaAnimationView::create(drawn(kTen)), frame), 11) << frame;
}

// SKIP and taps are of no use to an egg that doesn't go on by itself.
TEST_F(ShowTest, ALinkLeavesNothingClosed) {
    for (int frame = 650; frame < 1200; frame += 61)
        EXPECT_EQ(watch(GachaView::HumptyGachaAnimationView::create(drawn(kTen)), -1, frame), 11) << frame;
}

TEST_F(ShowTest, AMissingMovieStopsNothing) {
    for (const char* movie : {"A_101", "A_102", "A_103", "B_101", "B_101a", "B_102a", "C_101", "D_101",
                              "D_102", "D_103", "egg_01", "s_white", "touch"}) {
        hide("humpty_gacha/" + std::string(movie) + ".lwf");
        EXPECT_EQ(watch(GachaView::HumptyGachaAnimationView::create(drawn(kTen))), 11) << movie;
    }
}

// Their download covers the window, but a tap that began before it still counts.
TEST_F(ShowTest, MoviesThatComeAfterSkipAreTooLate) {
    ASSERT_TRUE(Tables::createDownloadResources(db()) && Tables::createDownloadResourceStatuses(db()) &&
                Tables::createDownloadResourcesHighResolution(db()) &&
                Tables::createHighResolutionSettings(db()));
    StandInServer files;
    for (const char* name : {"A_101.lwf", "B_101.lwf", "D_103.lwf", "s_white.lwf"}) {
        const std::string path = std::string("humpty_gacha/") + name;
        files.answer("/" + path,
                     StandInServer::Answer(Quorvane::File::read(AppBox::assetsFolder() + "/" + path)));
        db()->replaceValues("REPLACE INTO download_resources VALUES (?1, ?2, 1)",
                            {path, files.url("/" + path)});
    }
    Node* show = GachaView::HumptyGachaAnimationView::create(drawn(kTen));
    Node* skip = AppBox::find(show, "skip");
    dynamic_cast<UIInputComponent*>(skip)->OnTouchEnded(nullptr, skip);
    EXPECT_EQ(watch(show), 11);
    EXPECT_TRUE(app.waitUntil([] {
        return !ResourceDownloadingLayer::isShowing() && Quorvane::ThreadHelper::runningTasks().empty();
    }));
    EXPECT_TRUE(engine::Files::exists(app.dataFolder() + "images/humpty_gacha/A_101.lwf"));
    db()->exec("DELETE FROM download_resources");
}

// One unit of the highest cost, and chances that leave no choice.
TEST_F(ShowTest, TheShowPromisesWhatTheDrawHolds) {
    for (int rouletteRate : {100, 0}) {
        db()->exec("DELETE FROM mst.gacha_rarity_bump");
        db()->exec(
            "INSERT INTO mst.gacha_rarity_bump VALUES "
            "(1, 'usagi-chan_A-3', '2016-01-01 00:00:00', '2970-01-01 09:00:00', 10), "
            "(1, 'humpty_A-2', '2016-01-01 00:00:00', '2970-01-01 09:00:00', 10), "
            "(1, 'humpty_A-2-1', '2016-01-01 00:00:00', '2970-01-01 09:00:00', 10), "
            "(5, 'roulette', '2016-01-01 00:00:00', '2970-01-01 09:00:00', " +
            std::to_string(rouletteRate) + ")");
        SampleDraw* draw = drawn({13});
        EXPECT_FALSE(draw->shouldShowZozorodozAnnounce());
        EXPECT_EQ(draw->shouldPromotionRoulette(), rouletteRate == 100);
        EXPECT_EQ(draw->getRouletteRarity(), rouletteRate == 100 ? 4 : 5);
        EXPECT_EQ(draw->getPromotionRarity(), 5);
        const GachaKeeper::DrawResult& egg = *draw->getDrawResults().front();
        EXPECT_EQ(egg.eggColor, static_cast<int>(EggColor::Rainbow));
        EXPECT_EQ(egg.eggFinalColor, static_cast<int>(EggColor::Diamond));
        EXPECT_TRUE(egg.eggUp && egg.eggPromoted && !egg.eggUpTwice);
    }
}

TEST_F(ShowTest, EggsOfLinksOpen) {
    EXPECT_EQ(watch(GachaView::MultipleGachaAnimationView::create(drawn({1, 3, 5, 7}))), 4);
    EXPECT_EQ(watch(GachaView::MultipleGachaAnimationView::create(drawn({1, 3, 5, 7})), 5), 4);
    hide("gacha/gacha_break_gold.lwf");
    EXPECT_EQ(watch(GachaView::MultipleGachaAnimationView::create(drawn({2, 4}))), 2);
    EXPECT_EQ(watch(GachaView::SingleGachaAnimationView::create(drawn({2}))), 0);
    EXPECT_EQ(GachaView::SingleGachaAnimationView::create(drawn({})), nullptr) << "nothing was drawn";
}

TEST_F(ShowTest, ALinkLeavesNoneOfTheLinksEggsHalfOpen) {
    for (int frames : {10, 40, 70}) {
        const RefPtr<Node> show = GachaView::MultipleGachaAnimationView::create(drawn({1, 3, 5, 7}));
        ASSERT_TRUE(DefaultTransition::pushTo(show, false));
        const auto seen = [&] {
            const auto thumbs = OnScreen::nodesNamed("thumb");
            return std::count_if(thumbs.begin(), thumbs.end(),
                                 [](Node* thumb) { return thumb->getScale() == 1; });
        };
        ASSERT_TRUE(app.stepUntil([&] {
            app.tap(Vec2(320, 900));
            return !OnScreen::nodesNamed("thumb").empty();
        }));
        app.step(frames);
        followLink();
        app.stepSeconds(1);
        EXPECT_EQ(seen(), 4) << frames;
        DefaultTransition::popToPrevious(false);
        app.stepSeconds(1);
    }
}

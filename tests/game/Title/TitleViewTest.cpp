#include "Classes/Keeper/Title/DownloadLists.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <atomic>

namespace {

// Somebody who has played before.
class TitleViewTest : public testing::Test {
protected:
    TitleViewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        My::loginBonuses().clear();
    }

    void open() {
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<TitleView>()));
        expectReady();
    }
    void expectReady() {
        EXPECT_TRUE(app.waitUntil([] {
            return OnScreen::topScreen() == "TitleView" && !OnScreen::isChanging() &&
                   OnScreen::dialogText().empty() && !OnScreen::nodesShowing("Tap to begin").empty();
        }));
        app.stepSeconds(1);
    }
    void expectHome() {
        EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "MyPageView"; }, 30))
            << OnScreen::topScreen() << ": " << OnScreen::dialogText();
    }
    void refuseOnce(const std::string& path) {
        app.server.handle(path, [this, path, isFirst = std::make_shared<std::atomic<bool>>(true)](
                                    const GameServer::Request& request) {
            return isFirst->exchange(false) ? GameServer::Reply::refusal(2001)
                                            : app.server.ask(path, request.parameters);
        });
    }

    WorldBox app;
};

}  // namespace

TEST_F(TitleViewTest, EachFailureLeadsBackToATitleThatWorks) {
    const int player = My::player()->getId();
    for (const char* path : {"auth/ver", "unit/list"}) {
        SCOPED_TRACE(path);
        open();
        refuseOnce(path);
        app.tapText("Tap to begin");
        EXPECT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }, 30));
        app.tapText("OK");
        expectReady();
        app.tapText("Tap to begin");
        expectHome();
        EXPECT_EQ(My::player()->getId(), player);
    }
}

TEST_F(TitleViewTest, TheWayOutOfTheGameAsksFirst) {
    open();
    app.pressBack();
    EXPECT_TRUE(app.stepUntil([] { return !OnScreen::dialogText().empty(); }));
}

// During play: the download may be over before the screen is there.
TEST_F(TitleViewTest, ADownloadDuringPlayLeadsHome) {
    int left = 0;
    engine::Director::getInstance()->runWithScene(MainScene::scene(DownloadingView::create([&] { ++left; })));
    app.pressBack();
    expectHome();
    app.step(2);
    EXPECT_EQ(left, 1);
}

// Changes are enough where they fit; who has stopped in their middle gets the whole file.
TEST_F(TitleViewTest, MasterDataComeWholeOrAsChanges) {
    const struct {
        int known, newest;
        bool hasChanges, isUnderWay;
        std::size_t whole, changes;
    } cases[] = {{7, 7, false, false, 0, 0}, {7, 7, true, false, 0, 1}, {7, 8, false, false, 1, 0},
                 {8, 7, false, false, 1, 0}, {7, 7, true, true, 1, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM download_resources");
        Quorvane::MyBase::application()->setMasterDataVersion(c.known);
        engine::SettingsStore::setBool("DIFF_UPDATE_IN_PROGRESS", c.isUnderWay);
        ValueVector changes;
        if (c.hasChanges) changes.emplace_back(ValueMap{{"url", "diff_7.zip"}, {"size_byte", 10}});
        const Quorvane::Fields answer(Value(ValueMap{{"master_data_version", c.newest},
                                                     {"mst", ValueVector{Value(ValueMap{{"size_byte", 99}})}},
                                                     {"mst_diff", changes}}));
        const DownloadLists lists = DownloadLists::build(answer, false);
        EXPECT_EQ(lists.master.size(), c.whole);
        EXPECT_EQ(lists.masterDiff.size(), c.changes);
        EXPECT_EQ(engine::SettingsStore::getBool("DIFF_UPDATE_IN_PROGRESS", false), c.hasChanges);
    }
}

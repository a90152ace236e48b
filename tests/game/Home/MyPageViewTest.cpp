#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

namespace {

class MyPageViewTest : public testing::Test {
protected:
    MyPageViewTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    void enter() {
        app.finishFirstMission();
        home = MyPageView::create(MyPageKeeper::create());
        engine::Director::getInstance()->runWithScene(MainScene::scene(home));
        ASSERT_TRUE(
            app.waitUntil([this] { return !My::gifts().empty() && !MyPageKeeper::getBanners().empty(); }));
        app.step(60);
    }
    std::string text(const std::string& name) const {
        auto* label = dynamic_cast<engine::Label*>(AppBox::find(home, name));
        return label ? label->getString() : "?";
    }

    WorldBox app;
    MyPageView* home = nullptr;
};

}  // namespace

TEST_F(MyPageViewTest, ShowsTheTeamAndWhatWaits) {
    app.signIn();
    enter();
    UnitModel* leader = My::currentTeam()->getLeader();
    EXPECT_EQ(text("UnitName"), leader->getName());
    EXPECT_EQ(text("lab_HP"), std::to_string(leader->getHpTotal()));
    EXPECT_TRUE(AppBox::find(home, "badge_Gift")->getChildren().at(0)->isVisible());
    EXPECT_FALSE(AppBox::find(home, "btn_Event_Anchor")->isVisible()) << "no notice, no button";
}

TEST_F(MyPageViewTest, NobodyInTheTeamIsNoCrash) {
    app.signIn();
    My::teams().clear();
    Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM usr.decks");
    enter();
    EXPECT_EQ(text("lab_HP"), "0");
}

// One request of a kind at a time; who gave up waiting makes room for the next.
TEST(BackgroundCommunicatorTest, TellsWhoWaitsAndNobodyElse) {
    AppBox app;
    SentRequests server;
    auto* background = BackgroundCommunicator::getInstance();
    std::string told;
    auto hear = [&](const char* name) { return [&told, name] { told += name; }; };
    background->inquireTipsAndBanners(hear("a"), nullptr, true);
    background->inquireTipsAndBanners(hear("b"), nullptr, true);
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app.waitUntil([&] { return told == "a"; })) << told;
    background->inquireTipsAndBanners(hear("c"), nullptr, true);
    background->cancelInquireTipsAndBanners();
    background->inquireTipsAndBanners(hear("d"), nullptr, true);
    EXPECT_EQ(server.count(), 2u);
    server.last().answer(R"({"value": {}})");
    EXPECT_TRUE(app.waitUntil([&] { return told == "ad"; })) << told;
    int code = 0;
    background->inquireTipsAndBanners(
        nullptr, [&](int reason) { code = reason; }, true);
    server.last().fail(-1);
    EXPECT_EQ(code, -1);
}

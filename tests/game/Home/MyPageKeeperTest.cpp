#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleReport.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Login/LoginNews.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Home/EventInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "tests/support/FullDevice.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class MyPageKeeperTest : public testing::Test, public MyPageKeeper::Delegate {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        app->signIn(99);
        bool hasQuests = false;  // which tell what is open
        BackgroundCommunicator::getInstance()->inquireQuests([&] { hasQuests = true; }, nullptr, true);
        ASSERT_TRUE(app->waitUntil([&] { return hasQuests; }));
    }
    static void TearDownTestSuite() {
        MyPageKeeper::clearCache();
        app.reset();
    }

    void successInquireInformations() override { told = "informations"; }
    void successGoBattleDirect() override { told = "battle"; }
    void failGoBattleDirect(int code) override { told = std::to_string(code); }
    std::string answer() {
        app->waitUntil([this] { return !told.empty(); });
        return std::exchange(told, "");
    }

    static inline std::unique_ptr<WorldBox> app;
    std::string told;
};

}  // namespace

TEST_F(MyPageKeeperTest, TipsBannersPacksAndNotices) {
    auto* keeper = MyPageKeeper::create();
    RefPtr<MyPageKeeper> kept = keeper;
    keeper->setDelegate(this);
    auto ask = [&](const std::string& value) {
        app->server.answer("mypage/get_banners_and_tips", value);
        MyPageKeeper::clearCache();
        keeper->inquireInformations();
        EXPECT_EQ(answer(), "informations");
    };
    const std::string all = R"({
        "tips": [{"message": "no such quest", "jump_to": "quest9999-1"}, {"message": "a quest", "jump_to": "quest1-1"},
                 {"message": "none", "jump_to": "quest-5"}, {"message": "elsewhere", "jump_to": "gift"}],
        "banners": [{"banner_url": "a.png", "jump_to": "quest9999"}, {"banner_url": "b.png", "jump_to": ""}],
        "purchase_bonuses": [{"product_id": "", "remaining_days": 9},
                             {"product_id": "p", "remaining_days": 3, "today": [], "tomorrow": [{"image_filename": "t.png", "gift_value": 5}]}],
        "informations": [{"information_id": 1, "priority": 1, "start_date": "2020-01-03 00:00:00"},
                         {"information_id": 2, "priority": 5, "start_date": "2020-01-01 00:00:00"},
                         {"information_id": 3, "priority": 5, "start_date": "2020-01-02 00:00:00"}]})";
    for (int visit = 0; visit < 2; ++visit) {
        ask(all);
        std::vector<int> notices;
        for (const auto* notice : EventInformationModel::getInformations())
            notices.push_back(notice->getId());
        EXPECT_THAT(notices, ElementsAre(3, 2, 1)) << "once each";
    }
    std::vector<std::string> tips;
    for (const auto& tip : MyPageKeeper::getTips()) tips.push_back(tip.message);
    EXPECT_THAT(tips, ElementsAre("a quest", "none", "elsewhere"));
    ASSERT_EQ(MyPageKeeper::getBanners().size(), 1u);
    ASSERT_EQ(MyPageKeeper::getPaylogindatas().size(), 1u);
    EXPECT_EQ(MyPageKeeper::getPaylogindatas()[0].todayImage, "");
    EXPECT_EQ(MyPageKeeper::getPaylogindatas()[0].tomorrowValue, 5);

    ask(R"({"tips": [], "banners": []})");
    EXPECT_TRUE(MyPageKeeper::getTips().empty());
    EXPECT_EQ(MyPageKeeper::getPaylogindatas().size(), 1u) << "no news of them";
    EXPECT_EQ(EventInformationModel::getInformations().size(), 3u);
    ask(R"({"purchase_bonuses": [], "informations": []})");
    EXPECT_TRUE(MyPageKeeper::getPaylogindatas().empty());
    EXPECT_TRUE(EventInformationModel::getInformations().empty());
}

TEST_F(MyPageKeeperTest, AnEventsNoticeWithoutAnEndStays) {
    for (const char* end : {"null", "\"\"", "\"2016-02-01 00:00:00\""}) {
        const std::string answer = std::string(R"({"event_informations": [{"event_information_id": "1",
            "start_date": "2016-01-01 00:00:00", "end_date": )") +
                                   end + "}]}";
        LoginNews(Quorvane::Fields(CCJSONConverter::dictionaryFrom(answer)), false).show();
        const bool isOver = std::string(end).size() > 4;
        EXPECT_EQ(MyPageKeeper::getValidEventInformationDate() == nullptr, isOver) << end;
    }
}

TEST_F(MyPageKeeperTest, ABattleBeginsAtOnce) {
    RefPtr<MyPageKeeper> keeper = MyPageKeeper::create();
    keeper->setDelegate(this);
    keeper->goBattleDirect(1, 999);
    EXPECT_EQ(answer(), "2903") << "no such stage";
    EXPECT_FALSE(keeper->getBattleInformationModel()->getStage());
    {
        const FullDevice full;
        keeper->goBattleDirect(1, 1);
        EXPECT_EQ(answer(), "-9998") << "the program couldn't find it again";
    }
    EXPECT_FALSE(DirectBattle::isOpen());
    EXPECT_EQ(app->server.countOf("quest/solo/direct"), 0);

    const int energy = My::player()->getEnergy();
    keeper->goBattleDirect(1, 1);
    EXPECT_EQ(answer(), "battle");
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    EXPECT_EQ(My::player()->getEnergy(), energy - battle->getStage()->getCost());
    EXPECT_TRUE(battle->getTeam()->getLeader());
    EXPECT_FALSE(battle->floorEnemies.empty());
    EXPECT_TRUE(BattleMediator::isValidStashedData());
    EXPECT_FALSE(DirectBattle::isOpen());
}

// The answer gets lost, and the program ends. Its next start finds the battle, and pays nothing.
TEST_F(MyPageKeeperTest, ABattleWithoutAnAnswerIsFoundAgain) {
    const auto energy = [] { return app->server.getWorld().players.at(99).stamina; };
    const int before = energy();
    RefPtr<MyPageKeeper> keeper = MyPageKeeper::create();
    keeper->setDelegate(this);
    app->server.disturb(GameServer::Fault::noAnswer, 9);
    keeper->goBattleDirect(3, 1);
    EXPECT_EQ(answer(), "-1");
    ASSERT_TRUE(DirectBattle::isOpen());
    const int paid = before - energy();
    EXPECT_GT(paid, 0);

    RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
    DirectBattle::requestOpen(
        battle, [this] { told = "battle"; }, [this](int code) { told = std::to_string(code); });
    EXPECT_EQ(answer(), "battle");
    EXPECT_EQ(battle->getArea()->getAreaId(), 3);
    EXPECT_FALSE(battle->floorEnemies.empty());
    EXPECT_EQ(before - energy(), paid);
    EXPECT_FALSE(DirectBattle::isOpen());

    BattleMediator::deleteStashedData();
    {
        FullDevice full;
        full.leaveSomeRoom();
        keeper->goBattleDirect(1, 1);
        EXPECT_EQ(answer(), "battle");
    }
    EXPECT_FALSE(BattleMediator::hasStashedData());
    EXPECT_TRUE(DirectBattle::isOpen()) << "there was no room for the backup";
    const auto over = BattleMediator::createBattleModel(keeper->getBattleInformationModel(), nullptr);
    over->SetValue("result", static_cast<int>(Battle::GivenUp));
    BattleReport::last().send(*over);
    EXPECT_TRUE(app->waitUntil([] { return !BattleReport::last().isUnderWay(); }));
    EXPECT_FALSE(DirectBattle::isOpen());
    BattleReport::last().forget();
}

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/View/Result/BattleRetry.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "tests/game/Result/WonBattle.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// His unit has the number that the player's first one has at home.
constexpr const char* kFriend = R"({"helpers": [{"player_id": 7, "player_name": "Moth", "as_friend": true,
    "helper_units": {"free": {"character_id": 6, "character_level": 3, "folder_unit_no": 1}}}]})";
constexpr const char* kScan =
    R"({"value": {"stamina_cost": 3, "enemies": {"1": [{"states": [{"character_id": 101, "level": 1, "speed": 1,
        "hp_coefficient": 1, "attack_coefficient": 1}]}]}}})";

class RetryTest : public WonBattle {
protected:
    void SetUp() override {
        My::teams() = TeamModel::getAllTeams();
        My::player()->setEnergy(20);
        screen = engine::make<List>();
        show(screen);
        app->step();
    }
    void win(const char* answer) {
        keeper = clear(answer);
        keeper->getBattleInformationModel()->setTeamSeq(0);
        retry = BattleRetry::create(screen, keeper, BattleRetry::Screen::Summary);
    }
    std::vector<int> helpersOf(const SentRequests::Request& request) {
        std::vector<int> ids;
        for (const engine::Value& id : request.parameters.at("helpers").asVector()) ids.push_back(id.asInt());
        return ids;
    }
    // As far as the start, which is refused.
    std::vector<int> startAgain() {
        SentRequests server;
        retry->retryNoChange();
        app->step(2);
        EXPECT_EQ(server.last().path, "quest/solo/scan");
        server.last().answer(kScan);
        app->step(2);
        EXPECT_EQ(server.last().path, "quest/solo/crack");
        app->waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); });
        app->stepSeconds(1);
        EXPECT_TRUE(BattleMediator::isValidStashedData()) << "its enemies are known: it could go on";
        const std::vector<int> helpers = helpersOf(server.last());
        server.last().fail(2901);
        app->stepSeconds(1);
        EXPECT_FALSE(BattleMediator::hasStashedData());
        return helpers;
    }

    Node* screen = nullptr;
    RefPtr<BattleResultKeeper> keeper;
    RefPtr<BattleRetry> retry;
};

}  // namespace

TEST_F(RetryTest, TheSameHelperComesAgain) {
    win(kFriend);
    EXPECT_THAT(startAgain(), ElementsAre(7));
    SetUp();
    win("{}");
    const auto own = startAgain();
    EXPECT_TRUE(own.empty() || own == std::vector<int>{My::player()->getId()});
    SetUp();
    win(kFriend);
    keeper->getBattleInformationModel()->getArea()->setThreeMembers(true);
    EXPECT_THAT(startAgain(), IsEmpty()) << "three fight alone";
    SetUp();
    win(kFriend);
    StageModel* withHelper = StageModel::create(4, 2, nullptr);
    withHelper->setStatus(QuestStatus::Clear);
    withHelper->save();
    keeper->getBattleInformationModel()->setArea(AreaModel::create(4));
    keeper->getBattleInformationModel()->setStage(withHelper);
    EXPECT_THAT(startAgain(), ElementsAre(-100)) << "the stage brings its own";
}

// Nothing is sold for a battle that can't be, and the result stays.
TEST_F(RetryTest, AStageThatIsUsedUpIsOnlyTold) {
    win("{}");
    const auto setPlays = [](int limit, int played) {
        StageModel* stage = StageModel::create(1, 1, nullptr);
        stage->setLimitCount(limit);
        stage->setPlayCount(played);
        stage->save();
    };
    setPlays(5, 5);
    My::player()->setEnergy(0);
    for (auto again : {&BattleRetry::retryNoChange, &BattleRetry::retryChange}) {
        (retry.get()->*again)();
        app->stepSeconds(0.5f);
        EXPECT_NE(OnScreen::dialogText().find("as often as today allows"), std::string::npos)
            << OnScreen::dialogText();
        app->tapText("OK");
        app->stepSeconds(1);
        EXPECT_EQ(shown(), "list");
    }
    setPlays(0, 0);
}

TEST_F(RetryTest, WhoLacksTheKeyHasNoRoomThatCloses) {
    win("{}");
    StageModel* garden = StageModel::create(2, 1, nullptr);
    garden->setStatus(QuestStatus::Clear);
    garden->save();
    keeper->getBattleInformationModel()->setArea(AreaModel::create(2));
    keeper->getBattleInformationModel()->setStage(garden);
    My::items().clear();
    retry->retryNoChange();
    app->stepSeconds(0.5f);
    EXPECT_EQ(OnScreen::dialogText(), "This stage needs more of this to open: Garden Key. / OK");
    app->tapText("OK");
    EXPECT_TRUE(app->stepUntil([] { return shown() == "MyPageView"; }, 300));
}

// The suggested stage was refused: the next try is the battle that was won.
TEST_F(RetryTest, ARefusedSuggestionLeavesTheBattleAsItWas) {
    win(kFriend);
    SentRequests server;
    retry->goBattleDirect(StageModel::create(3, 1, nullptr));
    ASSERT_EQ(server.last().path, "quest/solo/direct");
    server.last().answer(R"({"code": 2001, "value": {}})");
    app->stepSeconds(0.5f);
    app->tapText("OK");
    app->stepSeconds(0.5f);
    retry->retryNoChange();
    app->step(2);
    ASSERT_EQ(server.last().path, "quest/solo/scan");
    EXPECT_EQ(server.last().parameters["quest_id"].asInt(), 1);
    server.last().fail(-1);
    app->stepSeconds(0.5f);
}

/*
 * Checks how a keeper sends a log to the server and passes the outcome to the callback given with
 * it. The test answers or fails the requests by hand, and the codes collected in order show which
 * callback ran. Sending also clears the static disconnect flag, and the id of the shared player
 * model goes into the request.
 */
#include "Classes/Keeper/Coop/AppDataLogKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "tests/support/AppBox.h"
#include "tests/support/SentRequests.h"

using testing::ElementsAre;

TEST(AppDataLogKeeperTest, TheCallbackHearsHowItWent) {
    AppBox app;
    SentRequests requests;
    std::vector<int> codes;
    AppDataLogKeeper* keeper = AppDataLogKeeper::create();
    auto note = [&](int code) { codes.push_back(code); };

    My::player()->setId(7);
    AppDataLogKeeper::isMultiDisconnected = true;
    keeper->sendLog(AppDataLogKeeper::MultiDisconnected, {{"stage", 7}}, note);
    EXPECT_FALSE(AppDataLogKeeper::isMultiDisconnected);
    EXPECT_EQ(requests.last().path, "app/set_data_log");
    EXPECT_EQ(requests.last().parameters, (ValueMap{{"player_id", 7},
                                                    {"type", "MULTI_DISCONNECTED"},
                                                    {"logging_data", ValueMap{{"stage", 7}}}}));
    requests.last().answer(R"({"code": 0, "value": {}})");

    // Sends the next log at once.
    keeper->sendLog(AppDataLogKeeper::MultiDisconnected, {}, [&](int code) {
        // This runs while the answer 9 is still being delivered, so the keeper must already accept
        // a new log here. That third request is the one that then fails with -1.
        codes.push_back(code);
        keeper->sendLog(AppDataLogKeeper::MultiDisconnected, {}, note);
    });
    requests.last().answer(R"({"code": 9, "value": {}})");
    requests.last().fail(-1);
    EXPECT_EQ(requests.count(), 3u);

    keeper->sendLog(AppDataLogKeeper::MultiDisconnected, {}, nullptr);
    requests.last().answer(R"({"code": 0, "value": {}})");
    EXPECT_THAT(codes, ElementsAre(0, 9, -1));
    My::player()->setId(0);
}

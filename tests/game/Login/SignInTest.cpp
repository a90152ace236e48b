#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Node.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

TEST(SignInTest, TheDeviceKnowsItsPlayer) {
    WorldBox app;
    app.signIn();
    const int newcomer = My::player()->getId();
    EXPECT_GT(newcomer, 1000);
    EXPECT_EQ(My::player()->getEnergy(), 20);
    EXPECT_EQ(My::player()->getPolygon(), 5);
    EXPECT_EQ(My::folder().size(), 3);
    ASSERT_EQ(My::teams().size(), 3);
    EXPECT_NE(My::teams()[1]->getLeader(), nullptr);
    EXPECT_EQ(My::teams()[1]->getSecond(), nullptr);

    app.signIn(99);
    EXPECT_EQ(My::player()->getName(), "Mira");
    EXPECT_EQ(My::folder().size(), 82);
    ASSERT_NE(My::itemOf("stamina_potion"), nullptr);
    EXPECT_EQ(My::itemOf("stamina_potion")->getCount(), 1000000);
    EXPECT_FALSE(My::materialFolder().empty());

    app.server.change([](world::World& world) {
        world.players[99].player_name = "Mira the Second";
        world.players[99].reinforced_material.clear();
    });
    app.signIn();
    EXPECT_EQ(My::player()->getName(), "Mira the Second");
    EXPECT_TRUE(UnitModel::getUnitsInMaterialFolder().empty());
    EXPECT_TRUE(app.server.unknownPaths().empty());
}

// Page after page; what an answer doesn't name stays as it was.
TEST(SignInTest, TheLoginBringsFiguresAndAllUnits) {
    struct Title : engine::Node, TitleKeeper::Delegate {
        void successLogin() override { heard += "in "; }
        void failLogin(int code) override { heard += std::to_string(code) + " "; }
        std::string heard;
    };
    WorldBox app;
    app.signIn();
    My::player()->setCustomTitle2(CustomTitleModel::create(2));
    SentRequests server;
    RefPtr<Title> title = engine::make<Title>();
    RefPtr<TitleKeeper> keeper = TitleKeeper::create();
    keeper->setDelegate(title);
    auto logIn = [&] {
        title->heard.clear();
        keeper->login();
        server.last().answer(
            R"({"value": {"player_status": {"status": {"rank": 1, "friend_size": 30, "titles": [1]}}}})");
        return app.waitUntil([&] { return server.last().path == "unit/list"; });
    };
    auto answerPage = [&](int page) {
        EXPECT_EQ(server.last().parameters["page"].asInt(), page);
        const std::string first = std::to_string(2 * page - 1), second = std::to_string(2 * page);
        const std::size_t asked = server.count();
        server.last().answer(
            R"({"value": {"pagination": {"current_page": )" + std::to_string(page) +
            R"(, "total_page_count": 3}, "units": [{"character_id": 1, "level": 1, "limit_plus": 5, )"
            R"("folder_unit_no": )" +
            first + R"(}, {"character_id": 3, "level": 1, "folder_unit_no": )" + second + "}]}}");
        EXPECT_TRUE(app.waitUntil([&] { return server.count() > asked || !title->heard.empty(); }));
    };
    ASSERT_TRUE(logIn());
    EXPECT_EQ(My::player()->getFriendSize() + My::player()->getFriendExpandedSize(), 30);
    EXPECT_EQ(My::player()->getCustomTitle1()->getId(), 1);
    EXPECT_EQ(My::player()->getCustomTitle2()->getId(), 2);
    for (int page : {1, 2, 3}) answerPage(page);
    EXPECT_EQ(title->heard, "in ");
    ASSERT_EQ(My::folder().size(), 6u);
    EXPECT_EQ(My::folder()[0]->getPlusLimit(), 104);

    ASSERT_TRUE(logIn());
    answerPage(1);
    server.last().answer(R"({"code": 2001, "value": {}})");
    app.step(2);
    EXPECT_EQ(title->heard, "2001 ");
}

// Where a text isn't translated yet, it is there in English.
TEST(SignInTest, KoreansFindTheirTexts) {
    WorldBox app;
    Quorvane::Localized::setCurrentLanguage("ko");
    engine::SettingsStore::setString("CurrentLanguage", "ko");
    app.signIn();
    EXPECT_FALSE(My::folder()[0]->getName().empty());
    Quorvane::Localized::resetForTest();
}

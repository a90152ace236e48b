#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/SettingsStore.h"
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
    EXPECT_EQ(My::folder().size(), 60);
    ASSERT_NE(My::itemOf("stamina_potion"), nullptr);
    EXPECT_EQ(My::itemOf("stamina_potion")->getCount(), 1000000);
    EXPECT_FALSE(My::materialFolder().empty());

    app.server.change([](world::World& world) { world.players[99].player_name = "Mira the Second"; });
    app.signIn();
    EXPECT_EQ(My::player()->getName(), "Mira the Second");
    EXPECT_TRUE(app.server.unknownPaths().empty());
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

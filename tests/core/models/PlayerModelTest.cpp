/*
 * Checks the player model against a database and the running app: saving and loading, the figures
 * of a rank, taking over another copy's values, filtered names, titles and tutorial progress. Two
 * players take part: the fixture's own, new for each test, and My::player(), which the tests
 * share. Tests that give the shared one an id or a name set it back with init(). Its changes are
 * announced as events, which are counted after app->step has run the frames that deliver them.
 */
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Storage/Tables.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/Database.h"

using Quorvane::DateTime;

namespace {

class PlayerModelTest : public Database {
protected:
    static void SetUpTestSuite() {
        // This function hides the base's static one, so that has to be called by name, and first,
        // because the tables below need its database.
        Database::SetUpTestSuite();
        EXPECT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        for (auto create : {Tables::createPlayerRanks, Tables::createChatNgWords, Tables::createQuests,
                            Tables::createRankingTitles, Tables::createRankingTitlesI18n}) {
            EXPECT_TRUE(create(db()));
        }
        for (const char* sql :
             {"INSERT INTO mst.player_ranks VALUES (1, 20, 15, 0, 5), (2, 21, 17, 100, 6)",
              "INSERT INTO mst.chat_ng_words VALUES (1, 'darn')",
              "INSERT INTO mst.ranking_titles (ranking_title_id) VALUES (4)",
              "INSERT INTO mst.ranking_titles_i18n VALUES (4, 'en', 'Champion', 'champion.png')"}) {
            EXPECT_TRUE(db()->exec(sql)) << sql;
        }
    }

    // The reference held here keeps the player alive while a test runs frames with app->step.
    engine::RefPtr<PlayerModel> player = PlayerModel::create();
};

}  // namespace

TEST_F(PlayerModelTest, ComesBackFromTheDatabase) {
    EXPECT_FALSE(PlayerModel::exists());
    EXPECT_FALSE(player->load());
    player->setId(7);
    player->setName("Aki");
    player->setAlreadyInvited(true);
    player->setInquiryCode("Q-1");
    player->setRank(1);
    player->setEnergy(33);
    player->setPolygonReward(5);
    player->setTutorialProgress(6);
    // The getter returns a reference, so this fills the player's own map. The third colour is left
    // out and is stored as 0.
    player->getHelperUnitSeqs() = {{UnitColor::Green, 12}, {UnitColor::Blue, 13}};
    player->setAgeCategory(2);
    player->setAgeVerificationTime(DateTime::fromString("2017-04-01 15:00:00"));
    db()->exec("INSERT INTO players VALUES (3)");  // somebody who played here before
    ASSERT_TRUE(player->save());
    EXPECT_EQ(db()->getValuesForKeys("SELECT helper_unit_no_green, helper_unit_no_blue, helper_unit_no_free "
                                     "FROM usr.player_status WHERE player_id = 7"),
              (std::vector<Quorvane::SQLiteManager::Row>{{"12", "13", "0"}}));

    engine::RefPtr<PlayerModel> stored = PlayerModel::create();
    EXPECT_TRUE(PlayerModel::exists());
    // load() is given no id, so it has to find player 7 although 3 is in the table too.
    ASSERT_TRUE(stored->load());
    EXPECT_EQ(stored->getId(), 7);
    EXPECT_EQ(stored->getName(), "Aki");
    EXPECT_TRUE(stored->isAlreadyInvited());
    EXPECT_EQ(stored->getInquiryCode(), "Q-1");
    EXPECT_EQ(stored->getEnergy(), 33);
    // The maximum was never set: it comes from the row of rank 1. The stored energy of 33 may lie
    // above it.
    EXPECT_EQ(stored->getEnergyMax(), 20);
    EXPECT_EQ(stored->getPolygon(), 5);
    // The total adds purchased polygons to the 5 from rewards. This sum would overflow an int, so
    // it stops at the largest one.
    stored->setPolygonPurchased(2147483647);
    EXPECT_EQ(stored->getPolygon(), 2147483647);
    EXPECT_EQ(stored->getTutorialProgress(), 6);
    EXPECT_EQ(stored->getHelperUnitSeqs(), player->getHelperUnitSeqs());
    EXPECT_EQ(stored->getAgeCategory(), 2);
    EXPECT_EQ(stored->getAgeVerificationTime().toString(), "2017-04-01 15:00:00");
    EXPECT_TRUE(PlayerModel::deleteFromDB());
    EXPECT_FALSE(PlayerModel::exists());
}

TEST_F(PlayerModelTest, RanksBringTheirFiguresAndAnnounceThem) {
    app->step(2);  // what earlier tests announced
    int announced = 0;
    auto* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    engine::RefPtr<engine::Listener> listener = engine::CustomEventListener::create(
        "NOTIFY_RANK_UPDATED", [&](engine::CustomEvent*) { ++announced; });
    dispatcher->addListener(listener, 1);
    // The experience maximum of rank 1 is the 100 in the row of rank 2, and the last rank has 0.
    // Rank 3 has no row: it shows the same figures as rank 2 and is announced once instead of
    // twice.
    const struct {
        int rank, experienceMax, cost, announced;
    } cases[] = {{1, 100, 15, 2}, {2, 0, 17, 2}, {3, 0, 17, 1}};  // there is no rank 3
    for (const auto& row : cases) {
        SCOPED_TRACE(row.rank);
        announced = 0;
        My::player()->setRank(row.rank);
        player->setRank(row.rank);  // nobody hears of others
        app->step(2);
        EXPECT_EQ(My::player()->getRankExperienceMax(), row.experienceMax);
        EXPECT_EQ(My::player()->getMaxCost(), row.cost);
        EXPECT_EQ(announced, row.announced);
    }
    EXPECT_EQ(PlayerModel::getRankMax(), 2);
    // The listener writes to a local variable, so it must be gone before the test returns.
    dispatcher->removeListener(listener);
}

TEST_F(PlayerModelTest, TheSignedInPlayerTakesWhatAWorkerHasRead) {
    app->step(2);
    std::vector<std::string> announced;
    auto* dispatcher = engine::Director::getInstance()->getEventDispatcher();
    std::vector<engine::RefPtr<engine::Listener>> listeners;
    for (const char* event : {"NOTIFY_BIT_UPDATED", "NOTIFY_LINK_UPDATED", "NOTIFY_PLAYER_NAME_UPDATED"}) {
        // The event name is captured by value because the loop variable changes, while the list is
        // captured by reference so that the listeners share it.
        listeners.push_back(engine::CustomEventListener::create(
            event, [&announced, event](engine::CustomEvent*) { announced.push_back(event); }));
        dispatcher->addListener(listeners.back(), 1);
    }
    // Starting from a copy of the signed-in player leaves the bits and the name as the only
    // differences, so NOTIFY_LINK_UPDATED must not come. The expected order is name before bits,
    // although the bits are set first.
    player->take(*My::player());
    player->setBit(50);
    player->setName("Aki");
    My::player()->take(*player);
    app->step(2);
    EXPECT_EQ(My::player()->getBit(), 50);
    EXPECT_EQ(announced, (std::vector<std::string>{"NOTIFY_PLAYER_NAME_UPDATED", "NOTIFY_BIT_UPDATED"}));
    for (const auto& listener : listeners) dispatcher->removeListener(listener);
    My::player()->init();
}

TEST_F(PlayerModelTest, NamesOfOthersAreFiltered) {
    My::player()->setId(7);
    player->setName("xxDARNxx");
    player->setId(8);
    // The forbidden word is found inside the name and regardless of case, and the whole name is
    // replaced. With the signed-in player's id the same stored name is shown as it is, so the
    // filter works on reading.
    EXPECT_EQ(player->getName(), "***");
    player->setId(7);
    EXPECT_EQ(player->getName(), "xxDARNxx");
    My::player()->init();
}

TEST_F(PlayerModelTest, TitlesAreShownTogether) {
    EXPECT_EQ(player->getCustomTitle(), "");
    CustomTitleModel* second = CustomTitleModel::create();
    second->setTitle("Fox");
    player->setCustomTitle2(second);
    // With only the second title set, no gap is left for the first.
    EXPECT_EQ(player->getCustomTitle(), "Fox");
    player->setRankingTitleId(4);
    player->setRankingTitleId(5);  // unknown: the former text stays
    EXPECT_EQ(player->getRankingTitle() + player->getRankingTitleImage(), "Championchampion.png");
}

TEST_F(PlayerModelTest, LaterTutorialsGoOnAfterTheBattle) {
    // The options are a list separated by commas. Progress 20 counts as past the battle with
    // tutorial_ver5 but not with tutorial_ver4, and 19 is too early. Progress 0 counts, -1
    // doesn't.
    const struct {
        const char* options;
        int progress;
        bool isBattleCompleted;
    } cases[] = {{"", 20, false},
                 {"a,tutorial_ver4", 20, false},
                 {"tutorial_ver5,b", 20, true},
                 {"tutorial_ver5,b", 19, false},
                 {"tutorial_ver4", 0, true},
                 {"tutorial_ver5", -1, false}};
    for (const auto& row : cases) {
        SCOPED_TRACE(std::string(row.options) + " " + std::to_string(row.progress));
        db()->replaceValues(
            "REPLACE INTO mst.quests (quest_id, quest_type, options, valid_flg) VALUES (1, ?, ?, 3)",
            {"tutorial", row.options});
        // Without this the options of the former row would be read from the cache.
        AreaModel::clearCache();
        player->setTutorialProgress(row.progress);
        EXPECT_EQ(player->isTutorialBattleCompleted(), row.isBattleCompleted);
    }
    AreaModel::clearCache();
}

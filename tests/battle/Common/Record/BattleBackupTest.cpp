#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "tests/support/Database.h"

#include <random>

namespace {

class BattleBackupTest : public Database {
protected:
    void SetUp() override {
        db()->exec("CREATE TABLE IF NOT EXISTS temporary_store (key TEXT PRIMARY KEY, value TEXT)");
        db()->exec("DELETE FROM temporary_store");
    }
    static void finish() {
        ASSERT_TRUE(app->waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); }));
        app->step(60);
        ASSERT_TRUE(app->waitUntil([] { return Quorvane::ThreadHelper::runningTasks().empty(); }));
    }
    static BattleBackup::Rows rows(const std::string& text) {
        return {{BattleBackup::kBattleKey, text}, {"b", text}, {"c", text}, {"d", text}};
    }
    static std::string stored() {
        std::string all;
        for (auto& row : db()->getValuesForKeys("SELECT value FROM temporary_store ORDER BY key")) {
            all += row[0];
        }
        return all;
    }
};

TEST_F(BattleBackupTest, AllRowsOrNone) {
    BattleBackup::save(rows("A"));
    finish();
    ASSERT_EQ(stored(), "AAAA");
    db()->exec(
        "CREATE TEMP TRIGGER broken BEFORE INSERT ON temporary_store WHEN NEW.key = 'c' "
        "BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    BattleBackup::save(rows("B"));
    finish();
    db()->exec("DROP TRIGGER broken");
    EXPECT_EQ(stored(), "AAAA");
    EXPECT_TRUE(AppBox::logged("disk full"));
}

// Streams alone would tell of a damaged battle.
TEST_F(BattleBackupTest, AllRowsGoOrNone) {
    BattleBackup::saveNow(BattleBackup::makeRows("{}"));
    db()->exec(
        "CREATE TEMP TRIGGER broken BEFORE DELETE ON temporary_store WHEN OLD.key LIKE 'PRELOADED%' "
        "BEGIN SELECT RAISE(ABORT, 'disk full'); END");
    EXPECT_FALSE(BattleBackup::remove());
    db()->exec("DROP TRIGGER broken");
    EXPECT_TRUE(TemporaryStoreModel::create(BattleBackup::kBattleKey));
    EXPECT_TRUE(BattleBackup::remove());
    EXPECT_FALSE(BattleBackup::isDamaged());
}

TEST_F(BattleBackupTest, TheNewestWinsAndADeletedOneStaysDeleted) {
    for (const char* text : {"C", "D", "E"}) BattleBackup::save(rows(text));
    finish();
    EXPECT_EQ(stored(), "EEEE");

    for (const char* text : {"F", "G"}) BattleBackup::save({{BattleBackup::kBattleKey, text}});
    EXPECT_TRUE(BattleBackup::remove());
    finish();
    EXPECT_EQ(TemporaryStoreModel::create(BattleBackup::kBattleKey), nullptr);
}

TEST_F(BattleBackupTest, ACallForHelpUndoesNoTurn) {
    const auto called = [](const std::string& battle) { return battle + "+"; };
    BattleBackup::save({{BattleBackup::kBattleKey, "A"}});
    BattleBackup::change(called);
    finish();
    EXPECT_EQ(stored(), "A+");
    BattleBackup::change(called);
    BattleBackup::save({{BattleBackup::kBattleKey, "B"}});
    finish();
    EXPECT_EQ(stored(), "B");
    BattleBackup::change([](const std::string&) { return ""; });  // can't be read
    finish();
    EXPECT_EQ(stored(), "B");
    BattleBackup::remove();
    BattleBackup::change(called);
    finish();
    EXPECT_EQ(stored(), "") << "the battle is over";
}

TEST_F(BattleBackupTest, TheStreamsGoOnWhereTheyWere) {
    for (RandomKey key : {RandomKey::Board, RandomKey::Battle, RandomKey::Roulette}) {
        RandomGenerator::getInstance(key)->initialize(1);
    }
    BattleBackup::save(BattleBackup::makeRows("{}"));
    finish();
    RandomGenerator stream(RandomKey::Battle);
    stream.initialize(7);
    stream.load();
    EXPECT_EQ(stream.getRandom(), RandomGenerator::getInstance(RandomKey::Battle)->getRandom());

    // What has lost its end leads on to the same numbers.
    RandomGenerator& battle = *RandomGenerator::getInstance(RandomKey::Battle);
    for (int draw = 0; draw < 99; ++draw) battle.getRandom();
    const auto [key, text] = battle.getSaveString();
    TemporaryStoreModel::setStringForKey(key, text.substr(0, text.size() - 3));
    stream.initialize(1);
    stream.load();
    for (int draw = 0; draw < 60; ++draw) ASSERT_EQ(stream.getRandom(), battle.getRandom()) << draw;

    // A value that no draw can give: the stream keeps its own.
    TemporaryStoreModel::setStringForKey("PRELOADED_RANDOM_VALUES_1", "{4294967296,5}");
    auto before = stream.getSaveString();
    stream.load();
    EXPECT_EQ(stream.getSaveString(), before);

    // Behind the stored values, as far as they can be read, the stream's own go on, where they were.
    TemporaryStoreModel::setStringForKey("PRELOADED_RANDOM_VALUES_1", "{7,?}");
    stream.initialize(9);
    stream.load();
    std::mt19937 own(9);
    own.discard(50);
    EXPECT_EQ(stream.getRandom(), 7u);
    EXPECT_EQ(stream.getRandom(), own());
    EXPECT_EQ(stream.getSaveString().second, "{" + std::to_string(own()) + "}");
}

}  // namespace

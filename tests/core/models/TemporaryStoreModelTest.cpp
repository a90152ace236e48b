/*
 * Checks a store of texts by key that is kept in the database: reading values as other types, the
 * copy in memory that follows saving and deleting, and the entries that outlast a clearing and
 * belong to one player. The store is emptied before each test, so leftovers of another can't
 * answer for a missing key.
 */
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "tests/support/Database.h"

namespace {

class TemporaryStoreModelTest : public Database {
protected:
    void SetUp() override {
        ASSERT_TRUE(Tables::createTemporaryStore(db()));
        TemporaryStoreModel::deleteFromDB();
    }
};

TEST_F(TemporaryStoreModelTest, ValuesKeepTheirKind) {
    TemporaryStoreModel::setBoolForKey("flag", true);
    TemporaryStoreModel::setIntegerForKey("int", -7);
    // This number doesn't fit into 32 bits, so a path through int would change it.
    TemporaryStoreModel::setLongForKey("long", 5000000000LL);
    TemporaryStoreModel::setStringForKey("text", "12ab");
    EXPECT_TRUE(TemporaryStoreModel::getBoolForKey("flag", false));
    EXPECT_EQ(TemporaryStoreModel::getIntegerForKey("int", 0), -7);
    EXPECT_EQ(TemporaryStoreModel::getLongForKey("long", 0), 5000000000LL);
    // Digits at the start are read and the rest is ignored.
    EXPECT_EQ(TemporaryStoreModel::getIntegerForKey("text", 3), 12);
    // The default is for keys without an entry, not for texts of another kind.
    EXPECT_FALSE(TemporaryStoreModel::getBoolForKey("text", true));
    EXPECT_TRUE(TemporaryStoreModel::getBoolForKey("none", true));
    EXPECT_EQ(TemporaryStoreModel::getLongForKey("none", 9), 9);
    EXPECT_EQ(TemporaryStoreModel::create("none"), nullptr);
}

TEST_F(TemporaryStoreModelTest, TheCopyInMemoryFollows) {
    auto save = [](const char* key, const char* value) {
        TemporaryStoreModel entry;
        entry.setKey(key);
        entry.setValue(value);
        EXPECT_TRUE(entry.save());
    };
    EXPECT_TRUE(TemporaryStoreModel::getValueFromCache("sort").isNull());
    save("sort", "{\"selected\": 2}");
    save("list", "[1]");
    EXPECT_EQ(TemporaryStoreModel::getValueFromCache("sort").asMap().at("selected").asInt(), 2);
    // Only the object with content above came back as a map. An array stays text, and so does the
    // empty object below, which also has to replace the former map.
    EXPECT_EQ(TemporaryStoreModel::getValueFromCache("list"), Value("[1]"));
    save("sort", "{}");
    EXPECT_EQ(TemporaryStoreModel::getValueFromCache("sort"), Value("{}"));
    EXPECT_TRUE(TemporaryStoreModel::deleteFromDB("sort"));
    EXPECT_TRUE(TemporaryStoreModel::getValueFromCache("sort").isNull());
    // Deleting a key that isn't there counts as success.
    EXPECT_TRUE(TemporaryStoreModel::deleteFromDB("sort")) << "there is none any more";
    TemporaryStoreModel::deleteFromDB();
    EXPECT_TRUE(TemporaryStoreModel::getValueFromCache("list").isNull());
}

TEST_F(TemporaryStoreModelTest, WhatIsOwedStaysAndIsThePlayersOwn) {
    const char* const battle = "BATTLE_STASHED_DATA";
    My::player()->setId(7);
    // The purchase key is a fixed beginning followed by a name, so it can't be recognised by
    // comparing whole keys.
    for (const char* key : {"sort", battle, "INCOMPLETED_PURCHASEpack_1"})
        TemporaryStoreModel::setStringForKey(key, "mine");
    EXPECT_TRUE(TemporaryStoreModel::deleteAllButOwed());
    EXPECT_EQ(TemporaryStoreModel::getStringForKey("sort", ""), "");
    EXPECT_EQ(TemporaryStoreModel::getStringForKey(battle, ""), "mine");

    My::player()->setId(8);
    // The same key holds a separate value for each player: 8 sees nothing of 7's, and deleting as
    // 8 leaves 7's in place.
    EXPECT_EQ(TemporaryStoreModel::getStringForKey(battle, ""), "");
    TemporaryStoreModel::setStringForKey(battle, "another's");
    EXPECT_TRUE(TemporaryStoreModel::deleteFromDB(battle));
    My::player()->setId(7);
    EXPECT_EQ(TemporaryStoreModel::getStringForKey(battle, ""), "mine");
    EXPECT_EQ(TemporaryStoreModel::getStringForKey("INCOMPLETED_PURCHASEpack_1", ""), "mine");
    // The signed-in player is shared with other tests, so the id is taken back.
    My::player()->init();
}

}  // namespace

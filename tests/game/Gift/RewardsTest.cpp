/*
 * Checks how answers from the server become models, player balances and database rows. The tests
 * pass JSON through fields() to applyRewards() or to the single readers, then look at the result,
 * at the global lists behind My and at what was stored. The database is set up once for the suite,
 * while clear() empties lists and tables around each test. Two rules recur: unknown ids are
 * skipped without spoiling the rest, and a missing field differs from an empty one.
 */
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "tests/support/Database.h"

#include <gmock/gmock.h>

using Quorvane::Fields;
using Quorvane::MyBase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RewardsTest : public Database {
protected:
    // Hides the base class's function of the same name, so that one is called here first. The
    // tables must exist before any test runs, since clear() already deletes from them.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createUserTables() && Tables::createCacheTables());
        useSampleMasters();
    }
    void SetUp() override { clear(); }
    void TearDown() override { clear(); }
    // Runs before and after each test, because the lists and the database outlive the fixture. The
    // pending events of the application are not covered, so a test that causes one has to consume
    // it.
    static void clear() {
        My::player()->init();
        for (auto* list : {&My::folder(), &My::materialFolder(), &My::latestCaptures()}) list->clear();
        My::items().clear();
        UnitModel::deleteAllInFolder();
        UnitModel::deleteAllInDictionary();
        for (const char* table : {"usr.material_counter", "usr.unit_accessors", "usr.accessor_dictionary"})
            db()->exec(std::string("DELETE FROM ") + table);
    }

    static Fields fields(const std::string& json) { return Fields(CCJSONConverter::dictionaryFrom(json)); }
    static std::vector<int> ids(const engine::Vector<UnitModel*>& units) {
        std::vector<int> ids;
        for (UnitModel* unit : units) ids.push_back(unit->getId());
        return ids;
    }
    static std::size_t count(const std::string& table) {
        return db()->getValuesForKeys("SELECT 1 FROM " + table).size();
    }
};

}  // namespace

TEST_F(RewardsTest, BalancesAreNewTotals) {
    My::player()->setBit(300);
    My::player()->setLink(4);
    My::player()->setPolygonReward(5);
    My::items().pushBack(ItemModel::createFromId(1, true));
    // Balances are replaced, not added to: 300 bits become 1200, not 1500, and the earlier 5
    // polygons are not counted on top of the 50. Links are missing from the answer and stay at 4.
    // Units given as a text instead of a list count as none.
    Rewards rewards = applyRewards(fields(R"({"bits": 1200, "polygons": {"polygon": 50}, "units": "none"})"));
    EXPECT_EQ(My::player()->getBit(), 1200);
    EXPECT_EQ(My::player()->getLink(), 4);
    EXPECT_EQ(My::player()->getPolygon(), 50);
    // The answer had no "items" at all, so the list is left as it was. An empty object, as further
    // down, clears it.
    EXPECT_EQ(My::items().size(), 1u);
    EXPECT_TRUE(rewards.units.empty() && rewards.weapons.empty());

    // The new list takes the place of the old one, and the unknown item is passed over. The amount
    // does not fit into 32 bits, so it must be carried in a wider type throughout.
    applyRewards(fields(R"({"items": {"garden_key": 5000000000, "no_such_item": 1}})"));
    ASSERT_EQ(My::items().size(), 1u);
    EXPECT_EQ(My::itemOf("garden_key")->getCount(), 5000000000);
    applyRewards(fields(R"({"items": {}})"));
    EXPECT_THAT(My::items(), IsEmpty());
}

TEST_F(RewardsTest, UnitsReachTheFolderAndTheCatalogue) {
    My::latestCaptures().pushBack(UnitModel::createFromId(5));
    // Character 9999 is unknown and is skipped without stopping the others. The rest take
    // different ways: units go to the folder, reinforced material is counted by character, and
    // auto-stacked units appear in the result alone.
    Rewards rewards = applyRewards(fields(R"({
        "units": [{"character_id": 9999, "level": 1, "folder_unit_no": 2},
                  {"character_id": 1, "level": 5, "folder_unit_no": 3, "limit_plus": 5, "hp_plus": 7,
                   "skill_level": 2, "favorite_flg": true}],
        "reinforced_material": {"11": 3},
        "auto_stack_units": [{"character_id": 3, "level": 1}],
        "accessor": {"accessor_id": 2, "unit_accessor_id": 40, "experience": 6, "probability_in_percent": 12.5}
    })"));
    // The result lists the folder unit first, then the material, then the stacked one. The latest
    // captures now hold unit 1 in place of the earlier 5.
    EXPECT_THAT(ids(rewards.units), ElementsAre(1, 11, 3));
    EXPECT_THAT(ids(My::folder()), ElementsAre(1));
    EXPECT_THAT(ids(My::latestCaptures()), ElementsAre(1));
    EXPECT_FALSE(rewards.units[0]->isCaptured()) << "it is shown as new";
    // The model in memory still counts as not captured, so that it can be shown as new. Saving it
    // again must not write that state over the captured mark in the database.
    My::folder()[0]->save();  // a later change
    engine::RefPtr<UnitModel> stored = UnitModel::createFromSeq(3);
    ASSERT_TRUE(stored);
    EXPECT_TRUE(stored->isCaptured());
    EXPECT_EQ(stored->getLevel(), 5);
    // The limit is 99 with limit_plus on top: 99 + 5 = 104.
    EXPECT_EQ(stored->getPlusLimit(), 104);
    EXPECT_EQ(stored->getHpPlusCount(), 7);
    EXPECT_EQ(stored->getSkill()->getLevel(), 2);
    EXPECT_TRUE(stored->isFavorite());
    EXPECT_EQ(count("usr.folders"), 1u);

    // Material is added to what is there, unlike the balances: 3 + 2 = 5, in memory and in the
    // table. The empty list of units clears the latest captures.
    applyRewards(fields(R"({"reinforced_material": {"11": 2}, "units": []})"));
    EXPECT_EQ(My::materialFolderOf(11)->getCount(), 5);
    EXPECT_EQ(
        db()->getValuesForKeys("SELECT quantity FROM usr.material_counter WHERE character_id = 11")[0][0],
        "5");
    EXPECT_TRUE(My::latestCaptures().empty());

    ASSERT_EQ(rewards.weapons.size(), 1u);
    WeaponModel* weapon = WeaponModel::createFromUnitWeaponId(40);
    ASSERT_TRUE(weapon);
    // 12.5 can be held exactly in a float, so comparing for equality is sound here.
    EXPECT_EQ(weapon->getProbability(), 12.5f);
    EXPECT_TRUE(weapon->isCaptured());
}

TEST_F(RewardsTest, UnitsGrowByWhatIsStackedOntoThem) {
    applyRewards(
        fields(R"({"units": [{"character_id": 1, "level": 5, "folder_unit_no": 3, "favorite_flg": true},
                                      {"character_id": 3, "level": 5, "folder_unit_no": 4}]})"));
    // Unit 8 is not in the folder and is ignored. For unit 3 the given fields are replaced and the
    // others kept, so it is still a favourite although the answer does not say so.
    applyRewards(fields(R"({"enhanced_units": {"success": [
        {"folder_unit_no": 3, "level": 6, "bug": 99, "experience": 70}, {"folder_unit_no": 8, "level": 6}]}})"));
    EXPECT_THAT(ids(My::folder()), ElementsAre(1, 3));
    UnitModel* grown = My::folder()[0];
    EXPECT_EQ(grown->getLevel(), 6);
    EXPECT_EQ(grown->getExperience(), 70);
    EXPECT_TRUE(grown->isFavorite());
    // Read back from the database, which shows that the growth was stored and not just set on the
    // model in the folder.
    EXPECT_EQ(UnitModel::createFromSeq(3)->getBug(), 99);
    Value event = MyBase::application()->getPendingEventItem("EVENT_ENHANCED_UNIT_BUGMAX");
    ASSERT_EQ(event.asVector().size(), 1u);
    EXPECT_EQ(event.asVector()[0].asMap()["seq"].asInt(), 3);
    EXPECT_FALSE(event.asVector()[0].asMap()["bugMaxed"].asBool());
    // The application is shared by all tests and clear() leaves its events alone, so this one
    // would otherwise turn up in a later test.
    MyBase::application()->consumePendingEvents("EVENT_ENHANCED_UNIT_BUGMAX");
}

TEST_F(RewardsTest, AUnitIsReadInAllItsForms) {
    // The level is also accepted as "character_level", and the experience under the spelling
    // "exprience". Of the six accessors the null and the unknown 9999 are dropped, which leaves 2,
    // 1, 3 and 4. A unit holds three, so the last is left out.
    engine::RefPtr<UnitModel> unit = readUnit(fields(R"({
        "character_id": 1, "character_level": 4, "limit_plus": 10, "skill_level": 3, "bug": 2,
        "accessors": [null, {"accessor_id": 2, "exprience": 8, "slot": 3}, {"accessor_id": 9999},
                      {"accessor_id": 1, "experience": 9}, {"accessor_id": 3}, {"accessor_id": 4}]})"));
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->getLevel(), 4);
    EXPECT_EQ(unit->getPlusLimit(), 109);
    auto weapons = unit->getWeapons();
    ASSERT_EQ(weapons.size(), 3u);
    EXPECT_EQ(weapons[0]->getWeaponId(), 2);
    EXPECT_EQ(weapons[0]->getExperience(), 8);
    EXPECT_EQ(weapons[1]->getExperience(), 9);

    // Writing gives back the server's form: limit_plus is 10 again, not 109. The second weapon,
    // whose record had no slot, is written with slot 2. Reading and writing once more must change
    // nothing.
    engine::ValueMap written = writeUnit(unit);
    EXPECT_EQ(written["limit_plus"].asInt(), 10);
    EXPECT_EQ(written["skill_level"].asInt(), 3);
    EXPECT_EQ(written["accessors"].asVector()[1].asMap()["slot"].asInt(), 2);
    engine::RefPtr<UnitModel> again = readUnit(Fields(written));
    EXPECT_EQ(writeUnit(again), written);
    // A level out of range makes the whole unit invalid, and the caller gets null instead of a
    // corrected unit.
    EXPECT_FALSE(readUnit(fields(R"({"character_id": 1, "level": 9999})")));
}

// Everybody's folder numbers begin at 1.
TEST_F(RewardsTest, OthersUnitsCarryTheirOwnWeapons) {
    // The player's own unit 3 holds two weapons of kind 1. The record below also has number 3 but
    // belongs to somebody else, so the table must not be consulted for it.
    db()->exec(
        "INSERT INTO usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot) "
        "VALUES (1, 1, 3, 0), (2, 1, 3, 1)");
    const Fields record =
        fields(R"({"character_id": 1, "level": 4, "folder_unit_no": 3, "accessors": [{"accessor_id": 2}]})");
    engine::RefPtr<UnitModel> unit = readOthersUnit(record);
    ASSERT_EQ(unit->getWeapons().size(), 1u);
    EXPECT_EQ(unit->getWeapons()[0]->getWeaponId(), 2);
    // Read as the player's own, the same record gets the two weapons from the table instead of the
    // one it lists.
    EXPECT_EQ(readUnit(record)->getWeapons().size(), 2u) << "the player's own";
}

TEST_F(RewardsTest, UnitsOfAKindAreEachTheirOwn) {
    // Two units of the same character with one unknown between them. The second has neither skill
    // level nor bug in its record and must start from the defaults, not from what was read into
    // the first.
    const auto units = readUnits({fields(R"({"character_id": 1, "level": 4, "skill_level": 3, "bug": 2})"),
                                  fields(R"({"character_id": 9999, "level": 4})"),
                                  fields(R"({"character_id": 1, "level": 4})")});
    ASSERT_EQ(units.size(), 2u);
    // Renaming one must leave the other with the name of a newly created unit, which would fail if
    // both shared one object.
    units[0]->setName("Ash");
    EXPECT_EQ(units[0]->getSkill()->getLevel(), 3);
    EXPECT_EQ(units[1]->getSkill()->getLevel(), 1);
    EXPECT_EQ(units[1]->getBug(), 0);
    EXPECT_EQ(units[1]->getCount(), 1);
    EXPECT_EQ(units[1]->getName(), UnitModel::createFromId(1, 4)->getName());
}

TEST_F(RewardsTest, RewardsOfEachKind) {
    // Each row is tried twice: as a reward made from nothing, and as the new content of a gift
    // that holds 300 polygons. For polygons the value is the quantity, 500, while a raid ticket
    // takes the count, 5.
    const struct {
        const char* type;
        int value, count;
        GiftType kind;
        int quantity;       // as a reward
        GiftType giftKind;  // of a gift that had 300 polygons before
        int giftQuantity;
    } cases[] = {
        {"polygon", 500, 2, GiftType::Polygon, 500, GiftType::Polygon, 500},
        {"Polygon", 500, 2, GiftType::None, 0, GiftType::None, 0},
        {"raid_ticket", 2, 5, GiftType::RaidTicket, 5, GiftType::RaidTicket, 5},
        {"unit", 1, 4, GiftType::Unit, 4, GiftType::Unit, 4},
        {"unit", 9999, 4, GiftType::None, 0, GiftType::Polygon, 300},
        {"item", 9999, 4, GiftType::None, 0, GiftType::Polygon, 300},
        {"title", 9999, 1, GiftType::None, 0, GiftType::Title, 1},
        {"accessor", 9999, 1, GiftType::Accessor, 1, GiftType::Polygon, 300},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(std::string(row.type) + " " + std::to_string(row.value));
        GiftItemModel* reward = GiftItemModel::create(row.type, row.value, row.count);
        EXPECT_EQ(reward->getType(), row.kind);
        EXPECT_EQ(reward->getQuantity(), row.quantity);
        GiftModel* gift = GiftModel::create();
        gift->setItem("polygon", 300, 1);
        // An unknown word such as "Polygon" empties the gift, whereas an unknown unit, item or
        // accessor number leaves the 300 polygons in place. Title 9999 is no valid reward by
        // itself, but the gift takes it.
        gift->setItem(row.type, row.value, row.count);
        EXPECT_EQ(gift->getItem()->getType(), row.giftKind);
        EXPECT_EQ(gift->getItem()->getQuantity(), row.giftQuantity);
    }
    GiftItemModel* unit = readReward(fields(R"({"type": "unit", "value": 1, "count": 1, "limit_plus": 20,
                                                "level": 3, "skill_level": 2})"));
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->getUnit()->getPlusLimit(), 119);
    EXPECT_EQ(unit->getUnit()->getLevel(), 3);
    EXPECT_EQ(unit->getUnit()->getSkill()->getLevel(), 2);
    // The invalid level is passed on from the unit to the reward, which becomes null as a whole.
    EXPECT_FALSE(readReward(fields(R"({"type": "unit", "value": 1, "level": 9999})")));
    UnitModel* plain = GiftItemModel::create("unit", 1, 1)->getUnit();
    // A unit created for a reward starts with a bug of 1, whereas one read from a record without
    // that field starts with 0.
    EXPECT_EQ(plain->getBug(), 1);
    EXPECT_EQ(plain->getSkill()->getLevel(), 1);
}

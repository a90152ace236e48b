/*
 * Checks how corps, teams and union units are numbered, filled, validated and copied, working on a
 * folder of five units. The folder rows are written once for the suite, while every test gets a
 * new corps list from the fixture. Tests fill slots directly or through a server response, then
 * read back numbers, shares of strength and error codes. A union unit's strength is its weighted
 * share of the folder's totals plus a third of its main unit's own figure.
 */
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "tests/support/Database.h"

using engine::RefPtr;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using Slot = TotalWarUnionSlotType;

namespace {

// A folder with two foxes of the same character, an otter, a cub and a lamplighter.
class TotalWarCorpsTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        // Each row begins with seq, unit id and level, and its eleventh value is the bug count.
        // Seq 1 and 2 are both unit 1. From seq 4 on, seq and unit id differ, so mixing them up
        // shows in the results.
        for (const char* row : {"1, 1, 20, 0, 1, 0, 0, 0, 0, 99, 0, 0, 0, 0, 0",
                                "2, 1, 18, 0, 1, 0, 0, 0, 0, 99, 20, 0, 0, 0, 0",
                                "3, 3, 20, 0, 1, 0, 0, 0, 0, 99, 0, 0, 0, 0, 0",
                                "4, 5, 20, 0, 1, 0, 0, 0, 0, 99, 0, 0, 0, 0, 0",
                                "5, 7, 20, 0, 1, 0, 0, 0, 0, 99, 0, 0, 0, 0, 0"}) {
            ASSERT_TRUE(db()->exec("INSERT INTO usr.folders VALUES (" + std::string(row) + ")"));
        }
    }

    RefPtr<TotalWarCorpsListModel> list = TotalWarCorpsListModel::create();
};

}  // namespace

TEST_F(TotalWarCorpsTest, NumbersItsTeamsAndUnionUnits) {
    ASSERT_EQ(list->getCorps().size(), 3u);
    TotalWarCorpsModel* corps = list->getCorpsFromCorpsNo(2);
    EXPECT_EQ(corps->corpsName, "Corps 2");
    EXPECT_FALSE(corps->getTeamsFromIndex(3) || corps->getUnionUnitModelFromUninNo(13));
    TotalWarTeamModel* last = corps->getTeamsFromTeamNo(3);
    // Numbers run through the whole corps, four to a team: team 3 starts at 2 * 4 + 1 = 9 and ends
    // at 12, so 13 above finds nothing.
    TotalWarUnionUnitModel* unit = last->getUnionUnitFromIndex(0);
    EXPECT_EQ(unit->name, "Union 9");
    // The swap moves the unit objects and numbers them anew. The pointer taken before stays valid
    // and is found at index 3 under number 12.
    last->swapUnionUnit(0, 3);
    EXPECT_EQ(unit->unionNo, 12);
    EXPECT_EQ(last->getUnionUnitFromUnionNo(12), unit);
    EXPECT_EQ(last->getUnionUnitFromIndex(3), unit);
    last->swapUnionUnit(0, 4);  // no such place
}

TEST_F(TotalWarCorpsTest, EachCharacterCountsOnceInTheFoldersStrength) {
    // Foxes: 900, and 837 with 20 bugs, which is more.
    auto* logic = TotalWarLogic::getInstance();
    std::int64_t totals[4];
    logic->calcTotalStatusInFolder(true);
    logic->getTotalStatusInFolder(totals);
    const long long second = UnitModel::createFromSeq(2)->getHp();
    // HP grows by 1% for each bug and is rounded up: (837 * 120 + 99) / 100 = 1005, which beats
    // the other fox's 900. With the three other characters the total is 4515.
    EXPECT_EQ(totals[0], (second * 120 + 99) / 100 + 940 + 1450 + 1120);
    EXPECT_EQ(logic->getExcluded(TotalWarUnionStatusType::HP), std::set<int>{1});

    TotalWarCorpsModel* corps = list->getCorpsFromIndex(0);
    corps->initAssignWeight();
    auto* unit = corps->getUnionUnitModelFromUninNo(1);
    // After initAssignWeight the twelve union units share equally, rounded up: (4515 + 11) / 12 =
    // 377.
    EXPECT_EQ(unit->getTotalHP(), (totals[0] + 11) / 12);
    corps->setUnionUnit(1, Slot::MAIN, UnitModel::createFromSeq(3));
    // 940 / 3 is 313.3, so this part is rounded up to 314 by itself before it is added to the
    // share.
    EXPECT_EQ(unit->getTotalHP(), (totals[0] + 11) / 12 + 314) << "and a third of the main unit's 940";
    EXPECT_EQ(unit->getTotalDefense(), (totals[3] + 11) / 12 + 230);
    EXPECT_EQ(TotalWarLogic::calcAssignStatusByWeight(100, 3, 1), 34);
    // A weight sum of 0 gives 0 and must not end in a division by zero.
    EXPECT_EQ(TotalWarLogic::calcAssignStatusByWeight(100, 0, 0), 0);
}

TEST_F(TotalWarCorpsTest, AUnionUnitNeedsThreeUnitsAndNobodyTwice) {
    // Code 1 means a character used twice, 2 too few units, and 3 both. Seq 1 and 2 are two foxes,
    // which count as the same character. Seq 99 isn't in the folder and leaves its slot empty.
    const struct {
        int main, skill, crashSkill, ability, code;
    } cases[] = {{0, 0, 0, 0, 2}, {1, 3, 4, 5, 0}, {1, 3, 4, 2, 1}, {1, 0, 4, 2, 3}, {1, 3, 99, 0, 2}};
    for (const auto& row : cases) {
        TotalWarUnionUnitModel* unit = TotalWarUnionUnitModel::create();
        unit->setUnitSlot(Slot::MAIN, row.main);
        unit->setUnitSlot(Slot::SKILL, row.skill);
        unit->setUnitSlot(Slot::CSKILL, row.crashSkill);
        unit->setUnitSlot(Slot::ABILITY3, row.ability);
        EXPECT_EQ(unit->isValid(), row.code) << row.main << row.skill << row.crashSkill << row.ability;
    }
}

TEST_F(TotalWarCorpsTest, IsBuiltFromTheServersTextAndCopied) {
    const auto unionUnit = [](int number, int main) {
        return Value(
            ValueMap{{"union_no", Value(number)},
                     {"union_unit_name", Value("Front")},
                     {"weight_hp", Value(9)},
                     {"union_unit", Value(ValueMap{{"main", Value(main)}, {"accessor", Value(77)}})}});
    };
    // Team 2 holds numbers 5 to 8, so the fifth entry, number 9, is one too many. Its main unit,
    // seq 4, must not turn up in the character list at the end.
    const ValueVector five = {unionUnit(5, 1), unionUnit(6, 3), unionUnit(7, 0), unionUnit(8, 0),
                              unionUnit(9, 4)};
    const Value team(ValueMap{{"team_no", Value(2)}, {"union_units", Value(five)}});
    list->getCorpsFromIndex(0)->corpsName = "Old";
    // The flags are static and outlive any one list. Taking over a response has to clear them.
    TotalWarCorpsListModel::m_existsChange[1] = true;
    // Corps 1 isn't in the response and falls back to its default name, and corps 9 matches
    // nothing and is passed over.
    list->setCorpsFromResponse(
        {Value(ValueMap{
             {"corps_no", Value(2)}, {"corps_name", Value("Wolves")}, {"teams", Value(ValueVector{team})}}),
         Value(ValueMap{{"corps_no", Value(9)}})});
    EXPECT_EQ(list->getCorpsFromIndex(0)->corpsName, "Corps 1");
    EXPECT_FALSE(TotalWarCorpsListModel::isExistsChange());
    auto* unit = list->getCorpsFromIndex(1)->getUnionUnitModelFromUninNo(5);
    EXPECT_EQ(unit->name, "Front");
    EXPECT_EQ(unit->getUnitSeqNoFromSlotType(Slot::ACCESSOR), 0) << "no longer in the folder";
    // A third of the fox's 900 is exactly 300, so whatever is above that comes from the weight of
    // 9.
    EXPECT_GT(unit->getTotalHP(), 300);

    list->copyCorpsForm(1, 2);
    list->copyCorpsForm(1, 3);  // no such corps
    list->currentCorpsIndex = 2;
    auto* copied = list->getCorpsFromIndex(2)->getUnionUnitModelFromUninNo(5);
    EXPECT_EQ(copied->getStatusAssignFromStatusType(TotalWarUnionStatusType::HP).weight, 9);
    EXPECT_EQ(copied->getTotalHP(), unit->getTotalHP());
    EXPECT_EQ(list->getCurrentCorpsCharacterIdList(),
              (ValueMap{{"2", Value(ValueVector{Value(1), Value(3)})}}));
}

TEST_F(TotalWarCorpsTest, ATeamShowsTheFeverOfOneOfItsUnits) {
    TotalWarCorpsModel* corps = list->getCorpsFromIndex(0);
    auto* chance = RandomGenerator::getInstance(RandomKey::Battle);
    chance->initialize(5);
    const auto calls = chance->getCallCount();
    // With no candidate the answer is 0 and no random number is drawn, so the sequence of the
    // Battle generator stays as it was.
    EXPECT_EQ(corps->getFeverChangeUnitId(0), 0);
    EXPECT_EQ(corps->getFeverChangeUnitId(7), 0) << "no such team";
    EXPECT_EQ(chance->getCallCount(), calls);

    ASSERT_TRUE(db()->exec(
        "INSERT INTO mst.abilities VALUES (80, "
        "'{\"ver\":\"1.8.0\",\"effects\":\"[effect:change_fever_ui],[effect:damage]\",\"conditions\":"
        "\"[condition:always]\"}', 3, 0, 1)"));
    ASSERT_TRUE(db()->exec("INSERT INTO mst.unit_abilities VALUES (3, 1, 80, '', 0)"));
    corps->setUnionUnit(6, Slot::ABILITY1, UnitModel::createFromSeq(3));
    corps->setUnionUnit(7, Slot::ABILITY2, UnitModel::createFromSeq(3));  // has no second ability
    // Union units 6 and 7 belong to the team at index 1. Only unit 6 offers a candidate, yet
    // choosing it still costs one draw.
    EXPECT_EQ(corps->getFeverChangeUnitId(1), 3);
    EXPECT_EQ(chance->getCallCount(), calls + 1);
}

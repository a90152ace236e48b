/*
 * Checks what a defrag event works out from its master tables: which event is open, the bonus a
 * unit earns, the wording of conditions and the units that speak at a given score. The suite
 * replaces the sample schedules, gauges and conditions with a small set of its own, and the test
 * of the speaking units writes its lines anew for each case. The numbers expected below follow
 * from those rows.
 */
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/support/Database.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class DefragEventTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
        useSampleMasters();
        // The sample rows have to go first, or another schedule could be the one that is open and
        // other conditions could add to the bonuses.
        for (const char* table : {"schedules", "gauges", "point_conditions"})
            ASSERT_TRUE(db()->exec(std::string("DELETE FROM mst.defrag_ops_") + table));
        // The last column of a gauge is the point at which it ends, so gauge 3 of event 7 runs
        // from 300 to 600. Events 7 and 8 are open over the same span, which leaves only their
        // sequence to decide between them.
        for (const char* sql :
             {"INSERT INTO mst.defrag_ops_schedules VALUES (7, '2016-01-01 00:00:00', '2970-01-01 "
              "09:00:00'), "
              "(8, '2016-01-01 00:00:00', '2970-01-01 09:00:00')",
              "INSERT INTO mst.defrag_ops_gauges VALUES (1, 7, 1, 100), (2, 7, 2, 300), (3, 7, 3, 600)",
              "INSERT INTO mst.defrag_ops_point_conditions VALUES (1, 7, 'character_cost', '<=', '8', 500), "
              "(2, 7, 'character_color', '=', 'red', 300), (3, 7, 'quest_id', '=', '1', 50)"}) {
            ASSERT_TRUE(db()->exec(sql));
        }
    }
    // Lines by the number of their unit: from which gauge on, and at which share of it.
    static void setLines(const std::vector<std::array<int, 2>>& lines) {
        // Each call starts from an empty table and counts units from 1 again, so a case never sees
        // the lines of the one before.
        ASSERT_TRUE(db()->exec("DELETE FROM mst.defrag_ops_unit_serifs"));
        int unit = 0;
        for (const auto& [gauge, percent] : lines) {
            ++unit;
            ASSERT_TRUE(
                db()->replaceValues("INSERT INTO mst.defrag_ops_unit_serifs VALUES (?1, 7, ?2, ?1, ?3, ?1)",
                                    {unit, gauge, percent}));
        }
    }
    // Gives the character ids in the sequence getSerifs returns them. As setLines uses the unit
    // number as character id, they point straight to the lines of the case.
    static std::vector<int> speakers(int startGauge, int endGauge, long long points) {
        std::vector<int> units;
        for (const auto* serif : DefragEventModel::createFromId(7)->getSerifs(startGauge, endGauge, points))
            units.push_back(serif->getCharacterId());
        return units;
    }
};

}  // namespace

TEST_F(DefragEventTest, SomeEarnMore) {
    DefragEventModel* event = DefragEventModel::createAvailable();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->getId(), 7) << "the first of two";
    EXPECT_EQ(event->getMaxGauge(), 3);
    EXPECT_EQ(event->getGaugeStartPoint(3), 300);
    // Unit 1 meets both the cost and the colour condition, and the two add up: 500 + 300 = 800.
    // Units 2 and 3 meet one each.
    EXPECT_EQ(event->getBonusPoint(UnitModel::createFromId(1)), 800) << "a cheap red one";
    EXPECT_EQ(event->getBonusPoint(UnitModel::createFromId(2)), 300);
    EXPECT_EQ(event->getBonusPoint(UnitModel::createFromId(3)), 500);
    EXPECT_EQ(event->getOtherBonuses().size(), 2u);
}

TEST_F(DefragEventTest, ConditionsAreToldInWords) {
    using Target = DefragEventModel::BonusTarget;
    const struct {
        DefragEventModel::Bonus bonus;
        const char* text;
    } cases[] = {{{Target::Cost, "10", "<=", 1}, "Units that cost 10 or less"},
                 {{Target::Cost, "7", "=", 1}, "Units that cost 7"},
                 {{Target::Color, "red", "=", 1}, "Red units"},
                 {{Target::Quest, "1", "=", 1}, ""}};
    // The operator shapes the sentence: "<=" adds "or less", "=" names the bare cost. A quest
    // condition has no wording and gives an empty text.
    for (const auto& row : cases) EXPECT_EQ(DefragEventModel::encodeBonus(row.bonus), row.text);
    const auto difficulties =
        db()->getValuesForKeys("SELECT stage_difficulty_id FROM mst.stage_difficulties");
    // Without this check an empty table would let the loop below pass without testing anything.
    EXPECT_FALSE(difficulties.empty());
    for (const auto& row : difficulties)
        EXPECT_NE(DefragEventModel::encodeStageDifficulty(std::stoi(row[0])).find(" stages"),
                  std::string::npos);
}

TEST_F(DefragEventTest, UnitsSpeakAsTheGaugeGrows) {
    setLines({{1, 50}, {1, 20}, {2, 80}, {2, 30}});
    EXPECT_THAT(speakers(2, 2, 180), ElementsAre(4)) << "40 % of the second gauge";
    EXPECT_THAT(speakers(2, 2, 290), ElementsAre(3));
    setLines({{3, 100}, {2, 100}, {2, 50}, {1, 100}});
    EXPECT_THAT(speakers(1, 3, 310), ElementsAre(2, 4)) << "both were filled";
}

#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Team/FourMemberTeamModel.h"
#include "Classes/models/Team/TraversalTeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/support/Database.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Units 5 (cost 8) and 7 (cost 12) are in the folder.
class TeamModelTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables() && Tables::createUserTables());
        useSampleMasters();
        run("UPDATE mst.characters SET category = NULL WHERE character_id IN (5, 7)");
        run("UPDATE mst.units SET cost = 8 WHERE character_id = 5");
        run("UPDATE mst.units SET cost = 12 WHERE character_id = 7");
    }
    void SetUp() override {
        for (const char* table : {"usr.folders", "usr.decks", "traversal_decks"}) {
            run(std::string("DELETE FROM ") + table);
        }
        run("INSERT INTO usr.folders (folder_unit_no, character_id, level) VALUES (5, 5, 1), (7, 7, 1)");
    }
    void TearDown() override { TeamModel::endEdit(); }
    static void run(const std::string& sql) {
        ASSERT_TRUE(db()->exec(sql)) << sql << ": " << db()->getLastErrMsg();
    }
};

TEST_F(TeamModelTest, ComesBackAsItWasSaved) {
    EXPECT_FALSE(TeamModel::create(2));
    TeamModel* team = TeamModel::create();
    team->setSeq(2);
    EXPECT_EQ(team->setLeader(UnitModel::createFromSeq(5)), 5);
    team->setUnit(1, UnitModel::createFromSeq(7));
    team->setUnit(3, UnitModel::createFromSeq(7));
    ASSERT_TRUE(team->save()) << db()->getLastErrMsg();
    EXPECT_EQ(team->getCost(), 20);
    EXPECT_THAT(db()->getValuesForKeys("SELECT deck_no, folder_unit_no_1, folder_unit_no_2, "
                                       "folder_unit_no_3 IS NULL, name FROM usr.decks")[0],
                ElementsAre("2", "5", "7", "1", "Team 3"));

    team = TeamModel::create(2);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->getSecond()->getId(), 7);
    EXPECT_FALSE(team->getThird());
    EXPECT_FALSE(team->getUnit(3));
    EXPECT_FALSE(team->load(-1));
    run("DELETE FROM usr.folders WHERE folder_unit_no = 7");
    EXPECT_TRUE(team->getSecond()) << "still held";
    team->clearCache();
    EXPECT_FALSE(team->getSecond()) << "sold";
    EXPECT_EQ(team->getCost(), 8);
    EXPECT_EQ(TeamModel::getAllTeams().size(), 1u);
    EXPECT_TRUE(TeamModel::deleteAll() && TeamModel::getAllTeams().empty());
}

TEST_F(TeamModelTest, WhoLeavesADeckCountsUntilTheEditingEnds) {
    run("INSERT INTO usr.decks VALUES (0, 5, 7, NULL, 'A'), (1, -1, 5, NULL, 'B')");
    TeamModel::beginEdit();
    TeamModel* team = TeamModel::create(0);
    team->setSecond(nullptr);
    ASSERT_TRUE(team->save());
    EXPECT_THAT(TeamModel::getAllMembers(), ElementsAre(5, 7));
    EXPECT_TRUE(UnitModel::createFromSeq(5)->isTeamMember());
    EXPECT_FALSE(UnitModel::createFromSeq(7)->isTeamMember());
    TeamModel::endEdit();
    EXPECT_THAT(TeamModel::getAllMembers(), ElementsAre(5));
}

TEST_F(TeamModelTest, PartiesOfFour) {
    TraversalTeamModel* team = TraversalTeamModel::create();
    team->setSeq(71);
    team->setLeader(UnitModel::createFromSeq(5));
    team->setUnit(3, UnitModel::createFromSeq(7));
    EXPECT_EQ(team->getCost(), 20);
    ASSERT_TRUE(team->save()) << db()->getLastErrMsg();
    team = TraversalTeamModel::create(71);
    ASSERT_TRUE(team);
    EXPECT_EQ(team->getFourth()->getSeq(), 7);
    EXPECT_TRUE(TeamModel::getAllMembers().empty()) << "boards don't count";
    EXPECT_TRUE(TraversalTeamModel::deleteTeam(71));
    EXPECT_FALSE(TraversalTeamModel::create(71));

    FourMemberTeamModel* proposal = FourMemberTeamModel::create();
    proposal->setUnit(3, UnitModel::createFromSeq(7));
    EXPECT_EQ(proposal->getUnit(3)->getId(), 7);
    EXPECT_EQ(proposal->getCost(), 0);
}

}  // namespace

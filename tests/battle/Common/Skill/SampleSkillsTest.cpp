/*
 * Runs the sample skills and abilities from the master database through real duels, so that a bad
 * row fails here with its id or name and text. Rows come from SQL queries, and each is tried in a
 * new SkillDuel because using a skill changes hit points. One test looks for words the parser
 * lacks, one proves that leveling up has an effect, and one holds abilities to what their
 * descriptions promise.
 */
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/debug/SkillCheck.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/Database.h"

#include <gtest/gtest.h>

#include <string>
#include <utility>

using namespace Battle;

namespace {

class SampleSkillsTest : public Database {
protected:
    static void SetUpTestSuite() {
        // This function hides the base class's own, so that one has to be called explicitly,
        // before the sample masters are put to use.
        Database::SetUpTestSuite();
        useSampleMasters();
    }
};

// Authors of sample rows learn here which word the parser doesn't know.
TEST_F(SampleSkillsTest, LackNothingAndCanBeUsed) {
    const struct {
        const char* query;
        char user;
    } tables[] = {
        {"SELECT unit_skill_id, effect_param FROM mst.unit_skills", 'u'},
        {"SELECT crash_skill_id, effect_param FROM mst.crash_skills", 'c'},
        {"SELECT enemy_skill_id, effect_param FROM mst.enemy_skills", 'e'},
    };
    for (const auto& table : tables) {
        for (const auto& row : db()->getValuesForKeys(table.query)) {
            // Names the row in every failure below it, for instance u12 followed by the skill
            // text.
            SCOPED_TRACE(table.user + row[0] + ": " + row[1]);
            SkillDuel duel({{Fighter::Red, 3000, 1000, 100}, {Fighter::Blue, 3000, 1000, 100}},
                           {{Fighter::Green, 100000, 500, 300}});
            std::string findings;
            if (table.user == 'u') {
                findings = SkillCheck::checkSkill(*duel.addSkill<UnitSkillNodeBase>(duel.unit(1), row[1]),
                                                  SkillCategory::Unit);
                duel.useSkill(duel.unit(1), row[1]);
            } else if (table.user == 'c') {
                // Crash skills are only checked, while unit and enemy skills are also used once,
                // which shows that they run through.
                findings = SkillCheck::checkSkill(*duel.addSkill<BombSkillNodeBase>(duel.unit(1), row[1]),
                                                  SkillCategory::Crash);
            } else {
                findings = SkillCheck::checkSkill(*duel.addSkill<EnemySkillNodeBase>(duel.enemy(1), row[1]),
                                                  SkillCategory::Enemy);
                duel.useSkill(duel.enemy(1), row[1]);
            }
            EXPECT_EQ(findings, "");
        }
    }
}

// What players pay for with primers
TEST_F(SampleSkillsTest, GrowStrongerOrAreReadySooner) {
    const auto rows = db()->getValuesForKeys(
        "SELECT unit_skill_id, effect_param, skill_up_type, skill_cost - skill_up_value "
        "FROM mst.unit_skills JOIN mst.unit_skill_up_patterns USING (skill_up_pattern_id) "
        "WHERE skill_level = max_level AND skill_up_value > 0");
    // Without this a query that matches no row would skip the loop and let the test pass.
    EXPECT_FALSE(rows.empty());
    for (const auto& row : rows) {
        SCOPED_TRACE(row[0] + ": " + row[1]);
        // These rows get cheaper instead of stronger, so what matters is that the cost left at the
        // maximum level is still above zero.
        if (row[2] == "costdown") {
            EXPECT_GT(std::stoi(row[3]), 0);
            continue;
        }
        const auto left = [&row](int levelUp) {  // of the HP on both sides
            // The party starts at 100 of 30000, which leaves room for a stronger heal to show
            // before the cap.
            SkillDuel duel({{Fighter::Red, 30000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}}, 100);
            duel.unit(1)->GetModel()->SetValue("heal", 100LL);
            duel.useSkill(duel.unit(1), row[1], levelUp);
            return std::pair(duel.party()->getCurrentHp(), duel.enemy(1)->getHp());
        };
        // A stronger heal raises the first number and a stronger attack lowers the second, so the
        // pair is only required to differ.
        EXPECT_NE(left(20), left(0));
    }
}

TEST_F(SampleSkillsTest, HelpBelowHalfHpWhenTheirTextsSaySo) {
    const auto rows = db()->getValuesForKeys(
        "SELECT name, ability_param FROM mst.abilities JOIN mst.abilities_i18n "
        "USING (ability_id) WHERE comment LIKE '%below half HP%'");
    EXPECT_FALSE(rows.empty());
    for (const auto& row : rows) {
        SCOPED_TRACE(row[0]);
        SkillDuel duel({{Fighter::Red, 1000, 100, 100}}, {{Fighter::Green, 1000, 100, 100}});
        // Invoked once at full hit points. The attack must then follow the party's points by
        // itself: still 100 now, and higher at 400 of 1000, which is below half.
        duel.addSkill<AbilitySkillNodeBase>(duel.unit(1), row[1])->invokeAbility(duel.unit(1));
        EXPECT_EQ(duel.unit(1)->getAttack(), 100);
        duel.party()->setCurrentHp(400);
        EXPECT_GT(duel.unit(1)->getAttack(), 100);
    }
}

}  // namespace

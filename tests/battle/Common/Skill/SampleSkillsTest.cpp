#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/debug/SkillCheck.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/Database.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

class SampleSkillsTest : public Database {
protected:
    static void SetUpTestSuite() {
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
            SCOPED_TRACE(table.user + row[0] + ": " + row[1]);
            SkillDuel duel({{Fighter::Red, 3000, 1000, 100}, {Fighter::Blue, 3000, 1000, 100}},
                           {{Fighter::Green, 100000, 500, 300}});
            std::string findings;
            if (table.user == 'u') {
                findings = SkillCheck::checkSkill(*duel.addSkill<UnitSkillNodeBase>(duel.unit(1), row[1]),
                                                  SkillCategory::Unit);
                duel.useSkill(duel.unit(1), row[1]);
            } else if (table.user == 'c') {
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

}  // namespace

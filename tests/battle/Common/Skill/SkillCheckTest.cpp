/*
 * Hangs skills on the fighters of a duel and compares the whole report of SkillCheck, letter by
 * letter. Skills stay where they were added, so the second party check sees the sound skill again
 * together with three faulty ones and names only the faulty, in the order of adding. Party and
 * quest are checked apart: the unit's faults do not show up in the quest's report, which is still
 * empty at first.
 */
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/debug/SkillCheck.h"
#include "tests/battle/Common/Skill/SkillDuel.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

TEST(SkillCheckTest, SaysWhatASkillLacksOrCannotDo) {
    AppBox app;  // for the texts
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}});
    duel.addSkill<UnitSkillNodeBase>(duel.unit(1), "[effect:damage, target:enemy_one, color:red, val:2]");
    EXPECT_EQ(SkillCheck::checkParty(), "");
    duel.addSkill<UnitSkillNodeBase>(duel.unit(1), "[effect:damage, color:red, vall:2, val:2]");
    duel.addSkill<UnitSkillNodeBase>(duel.unit(1), "[effect:damage, target:nobody, color:red, val:2]");
    duel.addSkill<BombSkillNodeBase>(
        duel.unit(1),
        "[effect:attack_command, target:unit_all, turn:3, val:0.35, animation:unit_all_attack_command04]");
    const std::string name = duel.unit(1)->getName();
    EXPECT_EQ(SkillCheck::checkParty(),
              name + ", skill:\ndamage: target is missing\ndamage: knows no vall\n\n" + name +
                  ", skill:\ndamage: \"nobody\" is no value for it\n\n" + name +
                  ", crash skill:\nattack_command: not for crash skills\n\n");

    EXPECT_EQ(SkillCheck::checkQuest(), "");
    // An enemy's skill hangs on its state data node here, not on the enemy.
    duel.addSkill<EnemySkillNodeBase>(
        duel.enemy(1)->GetChild<EnemyStateDataNode>(),
        "[effect:damage_gravity, val:0.5],[effect:rush, count:200000000, val:1]");
    EXPECT_EQ(SkillCheck::checkQuest(),
              "Enemy skill -1:\ndamage_gravity: animation is missing\nrush: count can't be 200000000\n\n");
}

}  // namespace

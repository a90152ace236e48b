/*
 * Exchanges skills on units and enemies in the middle of a battle and checks that whatever
 * referred to the old skill now leads to the new one. The tests add a skill, replace it at a
 * delicate moment, such as after its invocation or after an enemy's decision, and then let hearAll
 * deliver the waiting messages. The party starts at 100 hit points and each text heals a different
 * amount, so the final total tells which skills really worked.
 */
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/debug/Character/DebugEnemyNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct Arena : SkillDuel {
    Arena() : SkillDuel({{Fighter::Green, 1000, 300, 0}}, {{Fighter::Red, 5000, 100, 0}}, 100) {
        begin(StateId::Skill);
    }
    // Counts models rather than nodes, since an old skill can leave the model while its node still
    // finishes its work.
    std::size_t skillsInModel(const Model& owner) const {
        return static_cast<std::size_t>(
            std::count_if(owner.children().begin(), owner.children().end(),
                          [](Model* child) { return dynamic_cast<SkillModelBase*>(child) != nullptr; }));
    }
};

// The replacement takes the model type of the old skill, so a crash skill is followed by a crash
// skill. The result is null when the old skill can no longer be replaced.
SkillNodeBase* replace(SkillNodeBase* old, const std::string& text) {
    return replaceSkill(old, makeSkill(old->GetModel()->GetType(), text, "New", text));
}

}  // namespace

TEST(ReplaceSkillTest, AUnitUsesTheNewOneAtOnceAndTheOldOneEndsItsWork) {
    Arena arena;
    UnitNode& unit = *arena.unit(1);
    auto* old = arena.addSkill<UnitSkillNodeBase>(&unit, "[effect:heal_fix, val:10]");
    auto* crash = arena.addSkill<BombSkillNodeBase>(&unit, "[effect:heal_fix, val:1]");
    unit.findSkillNode();
    unit.invokeSkill();  // its messages are still to come
    SkillNodeBase* skill = replace(old, "[effect:heal_fix, val:200], [effect:heal_fix, val:300]");
    ASSERT_TRUE(skill);
    EXPECT_TRUE(replace(crash, "[effect:heal_fix, val:2]"));
    EXPECT_EQ(unit.getSkillName(), "New");
    EXPECT_EQ(arena.skillsInModel(*unit.GetModel()), 2u) << "a battle stored now resumes with the new ones";
    unit.invokeSkill();
    arena.hearAll();
    // 100 + 10 from the old skill, whose messages were already on their way, + 200 + 300 from both
    // effects of the new one.
    EXPECT_EQ(arena.party()->getCurrentHp(), 610);
    for (bool isDestroyed : {false, true}) {
        if (isDestroyed) arena.hearAll();
        EXPECT_EQ(replaceSkill(old, makeSkill("UnitSkillModelBase", "[effect:heal_fix, val:3]", "", "")),
                  nullptr)
            << "it left while its editor was open";
    }
    EXPECT_EQ(unit.GetChildren<UnitSkillNodeBase>().size(), 1u);
}

TEST(ReplaceSkillTest, OneOfSeveralKeepsItsPlaceInTheChoice) {
    Arena arena;
    UnitNode& unit = *arena.unit(1);
    unit.GetModel()->SetValue("is_skill_multiple", 1);
    auto* first = arena.addSkill<UnitSkillNodeBase>(&unit, "[effect:heal_fix, val:10]", 1);
    arena.addSkill<UnitSkillNodeBase>(&unit, "[effect:heal_fix, val:20]", 2);
    SkillNodeBase* skill = replace(first, "[effect:heal_fix, val:500]");
    // The new skill must answer to index 1 as the old one did. Had the remaining skill moved up,
    // its heal of 20 would end at 120 instead of 600.
    EXPECT_EQ(unit.getSkillNode(1), skill);
    unit.setInvokeSkillIndex(1);
    unit.invokeSkill();
    arena.hearAll();
    EXPECT_EQ(arena.party()->getCurrentHp(), 600);
}

TEST(ReplaceSkillTest, AnEnemyThatHasDecidedUsesTheNewOne) {
    Arena arena;
    DebugEnemyNode enemy;
    // The debug enemy shares the models of the arena's own enemy, so it needs its own form node
    // below it to carry skills.
    enemy.bind(arena.manager.get(), arena.enemy(1)->GetModel());
    auto* form = new EnemyStateDataNode;
    form->bind(arena.manager.get(), arena.enemy(1)->getCurrentStateData()->GetModel());
    enemy.AddChild(form);
    arena.manager->getRootNode()->AddChild(&enemy);
    form->setTurn(0);
    auto* old = arena.addSkill<EnemySkillNodeBase>(form, "[effect:heal_fix, val:10]");
    enemy.debugNormalSkill = old;
    enemy.decideInvokeSkill();
    ASSERT_EQ(enemy.getDecidedSkill(), old);
    SkillNodeBase* skill = replace(old, "[effect:heal_fix, val:30]");
    ASSERT_TRUE(skill);
    EXPECT_EQ(enemy.getDecidedSkill(), skill);
    EXPECT_EQ(enemy.debugNormalSkill, skill);
    // An empty list removes the skills. Both pointers must be cleared with them, and the
    // invocation that follows has to cope with nothing decided.
    replaceSkills<EnemySkillNodeBase>(*form, {});
    EXPECT_EQ(enemy.getDecidedSkill(), nullptr);
    EXPECT_EQ(enemy.debugNormalSkill, nullptr);
    enemy.invokeSkill();
    arena.hearAll();
    // Locals are destroyed in reverse order, so this enemy goes before the arena and must first
    // leave the arena's node tree.
    enemy.RemoveFromParent();
}

/*
 * Checks in which order a skill's effects act, how its name is filled in, and that long use does
 * not make the trees of nodes and models grow. The tests run skills on one red unit and one green
 * enemy, then look at the sorted children, the messages heard or the statuses left on the
 * fighters. Messages pile up in the duel, so they are cleared before the next skill is looked at.
 */
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct SkillNodeTest : testing::Test {
    SkillDuel duel{{{Fighter::Red, 3000, 1000, 0}}, {{Fighter::Green, 90000, 0, 0}}, 3000};

    // Which effect acted when: their numbers in the text
    static std::string order(const SkillNodeBase& skill, const std::vector<NodeBase*>& text) {
        std::string numbers;
        for (NodeBase* effect : skill.sortSkillOrder(text)) {
            numbers += std::to_string(std::find(text.begin(), text.end(), effect) - text.begin() + 1);
        }
        return numbers;
    }
};

TEST_F(SkillNodeTest, PrioritiesCountInAbilitiesAndStatusesComeFirst) {
    const char* text =
        "[effect:damage],[effect:sleep,priority:5],[effect:sleep],[effect:damage,priority:5],"
        "[effect:damage,priority:9]";
    auto* ability = duel.addSkill<AbilitySkillNodeBase>(
        duel.unit(1), R"({"ver":"1.8.0","type":"ability","effects":")" + std::string(text) + "\"}");
    auto* crash = duel.addSkill<BombSkillNodeBase>(duel.unit(1), text);
    // Highest priority first, and statuses first among equals: effect 5 has 9, then sleep 2 and
    // damage 4 have 5, then sleep 3 and damage 1 have none.
    EXPECT_EQ(order(*ability, ability->children()), "52431");
    // A crash skill ignores the priorities: sleeps 2 and 3 come first, the rest follow in the
    // order of the text.
    EXPECT_EQ(order(*crash, crash->children()), "23145");
}

TEST_F(SkillNodeTest, EffectsActInTheOrderOfTheTextOrOfTheCrash) {
    const char* text =
        "[effect:damage, target:enemy_all, color:red, val:2.5],"
        "[effect:attack_command, target:unit_all, turn:3, val:0.35, animation:unit_all_attack_command04]";
    auto shown = [this] {
        std::string types;
        for (const auto& message : duel.messages) {
            const bool isBlow = message->GetType() == MessageType::SkillEffectAnimation;
            if (isBlow || message->GetParamaer("status")) types += isBlow ? "blow " : "status ";
        }
        duel.messages.clear();
        return types;
    };
    duel.useSkill(duel.unit(1), text);
    EXPECT_EQ(shown(), "blow status ");

    duel.begin(StateId::PartyAttack);
    auto* crash = duel.addSkill<BombSkillNodeBase>(duel.unit(1), text);
    // A copy, because invokeCrash reorders the children themselves.
    const std::vector<NodeBase*> before = crash->children();
    const auto id = SkillNodeBase::invokeId;
    crash->invokeCrash(duel.unit(1), 6);
    duel.hearAll();
    EXPECT_EQ(shown(), "status blow ");
    EXPECT_EQ(crash->children(), (std::vector<NodeBase*>{before[1], before[0]})) << "it stays so";
    // One id for the whole crash, not one for each of its two effects.
    EXPECT_EQ(SkillNodeBase::invokeId, id + 1);
}

TEST_F(SkillNodeTest, ItsNameMaySpeakOfTheLeader) {
    auto* skill = duel.addSkill<UnitSkillNodeBase>(duel.unit(1), "");
    duel.unit(1)->GetModel()->SetValue("level", 42);
    // Only the known placeholder gives way to the level; other words in brackets stay as they are.
    skill->GetModel()->SetValue("skill_name", "Storm of [leader_level] [swords]");
    EXPECT_EQ(skill->getSkillName(), "Storm of 42 [swords]");
}

template <class Tree>
int sizeOf(const Tree& tree) {
    int size = 1;
    for (const auto* child : tree.children()) size += sizeOf(*child);
    return size;
}

std::string statusesOf(const NodeBase* owner) {
    std::string effects;
    for (auto* status : owner->GetChildren<StatusNodeBase>()) effects += status->getEffect() + " ";
    return effects;
}

TEST_F(SkillNodeTest, StatusesThatAreRefusedReplacedAndBrokenLeaveNothingBehind) {
    UnitNode* unit = duel.unit(1);
    EnemyNode* enemy = duel.enemy(1);
    // This makes the enemy refuse the sleep that the unit's skill brings each turn.
    duel.giveStatus(enemy, "tolerance", "target", "sleep", "val", -1.0f, "turn", -1);
    auto* unitSkill = duel.addSkill<UnitSkillNodeBase>(
        unit,
        "[effect:enhance_unit, target:myself, turn:1, status:attack, val:0.5, calc:mul],"
        "[effect:sleep, target:enemy_all, turn:3, rate:1],"
        "[effect:damage_status_break, target:enemy_one, status:counter, val1:0, val2:0]");
    auto* enemySkill =
        duel.addSkill<EnemySkillNodeBase>(enemy, "[effect:sleep, target:unit_all, turn:3, rate:1]");
    int nodes = 0, models = 0;
    for (int turn = 0; turn < 500; ++turn) {
        // In each round the unit's last effect breaks this counter, and the enemy's new sleep
        // takes the place of the old one on the unit, which would otherwise last three turns.
        duel.giveStatus(enemy, "counter_new", "turn", -1);
        unitSkill->invoke(unit);
        enemySkill->invoke(enemy);
        duel.enter(StateId::DecreaseStatusTurn);
        duel.enter(StateId::PartyRotate);
        duel.messages.clear();
        ASSERT_EQ(statusesOf(unit), "sleep ") << "the newest";
        ASSERT_EQ(statusesOf(enemy), "tolerance ");
        // Counted in the fourth round; the 496 rounds after it must add no node and no model.
        if (turn == 3) {
            nodes = sizeOf(*duel.manager->getRootNode());
            models = sizeOf(*duel.root);
        }
    }
    EXPECT_EQ(sizeOf(*duel.manager->getRootNode()), nodes);
    EXPECT_EQ(sizeOf(*duel.root), models);
}

}  // namespace

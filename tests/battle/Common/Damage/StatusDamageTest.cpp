/*
 * Runs the states in which statuses hurt or heal at the end of a turn, for the party and for the
 * enemies. The tests hang statuses on units, enemies or the field, enter the state and let it do
 * the reckoning by itself. They then compare hit points with the messages told, since several
 * statuses are gathered into few messages. Statuses and earlier damage must be in place before the
 * state is entered, because its work is done while it begins.
 */
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldTurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// Values of the first unit's statuses and of the second's; 0 for none
struct Turn {
    const char* name;
    float virus, compiler, secondVirus, secondPoison, fieldVirus;
    long long left;  // of 1,500 of 2,000 hit points
    const char* damageType;
    long long heal;  // -1: none is told
};

TEST(StatusDamageTest, ThePartysDamageAndHealingMeet) {
    // The units' damage and healing are set off against each other before the party is touched.
    // With 40 compiled at 0.5 and another 40, 20 heal and 40 hurt, so 20 are lost and no healing
    // is told. Equal sums still tell a healing of 0. Rounding comes before the compiler: 0.6
    // becomes 1, and 1 * 3 = 3. The field's 100.7 is cut to 100 and stays apart: 1500 + 40 - 100 =
    // 1440.
    const Turn kTurns[] = {
        {"nothing", 0, 0, 0, 0, 0, 1500, "", -1},
        {"a compiled virus heals", 0.6f, 3, 0, 0, 0, 1503, "", 3},
        {"what is more than the healing hurts", 40, 0.5f, 40, 0, 0, 1480, "virus", -1},
        {"poison gives it the name", 1, 0, 100, 1, 0, 1398, "poison", -1},
        {"both the same", 40, 1, 40, 0, 0, 1500, "", 0},
        {"halves are rounded away from zero", 2.5f, 0, 0, 0, 0, 1497, "virus", -1},
        {"the field's comes on top", 40, 1, 0, 0, 100.7f, 1440, "field_damage", 40},
    };
    for (const Turn& turn : kTurns) {
        SCOPED_TRACE(turn.name);
        Duel duel({{Fighter::Red, 1000, 0, 0}, {Fighter::Red, 1000, 0, 0}}, {{Fighter::Red, 500, 0, 0}},
                  1500);
        // The null pointer only carries the status type into the lambda and is never followed.
        auto add = [&](auto* kind, int unit, float value) {
            using Status = std::remove_pointer_t<decltype(kind)>;
            // A value of 0 has to mean no status at all, since a status with the value 0 could
            // still change the result or its name.
            if (value != 0) duel.addStatus<Status>(duel.unit(unit), "val", value, "rate", 1.0f);
        };
        add(static_cast<TurnDamageStatusNode*>(nullptr), 1, turn.virus);
        add(static_cast<VirusCompilerStatusNode*>(nullptr), 1, turn.compiler);
        add(static_cast<TurnDamageStatusNode*>(nullptr), 2, turn.secondVirus);
        add(static_cast<PoisonStatusNode*>(nullptr), 2, turn.secondPoison);
        if (turn.fieldVirus != 0) {
            duel.addStatus<FieldTurnDamageStatusNode>(BattleNode::getInstance()->getFieldNode(), "val",
                                                      turn.fieldVirus, "rate", 1.0f, "target", "unit_index_1",
                                                      "extra_turn", 1);
        }
        duel.enter(StateId::BadStatusDamage);
        EXPECT_EQ(duel.party()->getCurrentHp(), turn.left);
        const Message* damage = duel.last(MessageType::PartyDamage);
        EXPECT_EQ(damage ? damage->GetValue<std::string>("damage_type") : "", turn.damageType);
        const Message* heal = duel.last(MessageType::Heal);
        // -1 keeps a missing message apart from a healing of 0, which is told.
        EXPECT_EQ(heal ? heal->GetValue<long long>("heal") : -1, turn.heal);
        // The turn must go on exactly once, even when there was nothing to do.
        EXPECT_EQ(duel.count(MessageType::NextState), 1);
    }
}

// The poison equals the party's full 100 hit points, so it kills unless the state spares the
// party.
TEST(StatusDamageTest, AClearedBossFloorSparesTheParty) {
    for (bool isBoss : {true, false}) {
        Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 500, 0, 0}});
        duel.floor->SetValue("is_boss_floor", isBoss ? 1 : 0);
        duel.addStatus<PoisonStatusNode>(duel.unit(1), "val", 100.0f);
        // Takes all 500 hit points of the only enemy, which makes the floor a cleared one.
        duel.enemy(1)->damaged(500, false);
        duel.enter(StateId::BadStatusDamage);
        EXPECT_EQ(duel.party()->isAlive(), isBoss);
        EXPECT_EQ(duel.count(MessageType::PartyDead), isBoss ? 0 : 1);
    }
}

TEST(StatusDamageTest, EnemiesSufferFromTheirOwnStatusesThenFromTheFields) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 500, 0, 0}, {Fighter::Red, 500, 0, 0}});
    for (int i : {1, 2}) {
        // Each status is rounded up by itself: 1.2 and 1.5 both cost 2, so the first enemy ends at
        // 500 - 4 - 10 = 486. Rounding their sum of 2.7 would cost 3.
        duel.addStatus<TurnDamageStatusNode>(duel.enemy(i), "val", 1.2f, "rate", 1.0f, "animation", "first");
        duel.addStatus<TurnDamageStatusNode>(duel.enemy(i), "val", 1.5f, "rate", 1.0f, "animation", "second");
    }
    // With this status the second enemy loses nothing to its own two statuses, but the field's 10
    // still count: 500 - 10 = 490.
    duel.addStatus<GutsStatusNode>(duel.enemy(2));
    NodeBase* field = BattleNode::getInstance()->getFieldNode();
    duel.addStatus<FieldTurnDamageStatusNode>(field, "val", 10.0f, "rate", 1.0f, "target", "enemy_all");
    // A field status with an extra turn does nothing to enemies in this state; 99 more points
    // would show at once.
    duel.addStatus<FieldTurnDamageStatusNode>(field, "val", 99.0f, "rate", 1.0f, "target", "enemy_all",
                                              "extra_turn", 1);
    duel.enter(StateId::EnemyBadStatusDamage);
    EXPECT_EQ(duel.enemy(1)->getHp(), 486);
    EXPECT_EQ(duel.enemy(2)->getHp(), 490);
    // One message holds the enemies' own statuses and one the field's, however many statuses took
    // part. The field's comes last, has a hit for each enemy and is delayed by half a second.
    ASSERT_EQ(duel.count(MessageType::EnemyDamage), 2);
    const Message* second = duel.last(MessageType::EnemyDamage);
    EXPECT_EQ(second->GetValue<std::vector<DamageInfo>>("damage_info").size(), 2u);
    EXPECT_EQ(second->GetValue<float>("delay_time"), 0.5f);
}

TEST(StatusDamageTest, EnemiesGainFromTheirColour) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 1000, 0, 0}, {Fighter::Red, 1000, 0, 0}});
    duel.enemy(1)->damaged(50, false);
    BurstBlockInfo red;
    red.blockType = BlockType::Normal;
    red.attribute = BlockAttribute::Red;
    // Three red blocks are counted for the first enemy's status: 3 * 40 = 120. The second enemy's
    // status gets no count and so must not appear in the message.
    duel.addStatus<ColorGainStatusNode>(duel.enemy(1), "val", 40.0f, "color", "red")
        ->calcBreakCount({red, red, red});
    duel.addStatus<ColorGainStatusNode>(duel.enemy(2), "val", 40.0f, "color", "red");
    auto* panel = duel.addStatus<ChargePanelStatusNode>(PuzzleNode::getInstance(), "val", 3.0f, "count", 3);
    duel.enter(StateId::PuzzleEnd);
    EXPECT_EQ(duel.enemy(1)->getHp(), 950) << "a charged panel goes first";
    // While the panel is there, the state leaves the colour gain aside. It has to be gone before
    // the state is entered again.
    duel.manager->DestroyNodeNow(panel);
    duel.enter(StateId::PuzzleEnd);
    EXPECT_EQ(duel.enemy(1)->getHp(), 1000);
    const Message* message = duel.last(MessageType::EnemyColorGain);
    ASSERT_NE(message, nullptr);
    EXPECT_EQ(message->GetValue<std::string>("damage_type"), "color_gain");
    // Only 50 points were missing, so the real gain is 50, while the record below keeps the full
    // 120.
    EXPECT_EQ(message->GetValue<long long>("enemy_heal_actual"), 50);
    ASSERT_EQ(message->GetValue<std::vector<DamageInfo>>("damage_info").size(), 1u);
    EXPECT_EQ(message->GetValue<std::vector<DamageInfo>>("damage_info")[0].value, 120);
}

}  // namespace

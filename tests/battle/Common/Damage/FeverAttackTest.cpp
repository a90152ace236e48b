/*
 * Plays a fever attack with three equal units, one of them asleep, and reads the hits from the
 * posted sequence message. The burst info and the fever points are handed in before the state is
 * entered, as entering it carries out the attack.
 */
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gtest/gtest.h>

using Battle::MessageType::FeverAttackSequence;

TEST(FeverAttackTest, EveryUnitHitsOnceWithAllThatTheFeverGave) {
    AppDuel duel(
        {{Fighter::Red, 1000, 1000, 0}, {Fighter::Red, 1000, 1000, 0}, {Fighter::Red, 1000, 1000, 0}},
        {{Fighter::Green, 100000, 1, 50}});
    duel.addStatus<Battle::SleepStatusNode>(duel.unit(2));  // nobody is left out
    duel.root->SetValue("fever_level", 5);
    FeverBurstInfo burst;
    burst.attackCount = 1;
    burst.breakCounts[1][BlockAttribute::Red] = 30;
    duel.damage().entryFeverBurstInfo(burst);
    duel.damage().setFeverPoint(2);
    duel.enter(Battle::StateId::FeverAttack);

    ASSERT_EQ(duel.count(FeverAttackSequence), 1);
    std::string hits;
    for (const auto& hit :
         duel.last(FeverAttackSequence)->GetValue<std::vector<Battle::DamageInfo>>("damage_info")) {
        EXPECT_EQ(hit.damageType, Battle::DamageInfo::Fever);
        hits += std::to_string(hit.value) + " x" + std::to_string(hit.attackCount) + ", ";
    }
    // Thirty broken panels still make just one hit for each unit, and the sleeper's is among them.
    EXPECT_EQ(hits, "533 x1, 534 x1, 533 x1, ");
    EXPECT_EQ(duel.root->GetValue<int>("fever_level"), 0);
    // The attack uses up the level, while the points gathered for the next fever stay.
    EXPECT_EQ(duel.root->GetValue<int>("fever_point"), 2);
}

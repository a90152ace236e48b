/*
 * Pins down how the damage controller turns a raw number into a hit: color, defence, barriers and
 * hit points each change it in a fixed way. Every test sets up a small Duel, calls one or more of
 * the controller's functions directly and reads the value in the returned DamageInfo or the number
 * given back. The raw helper supplies a constant as the skill's damage, so whatever differs from
 * it was added or taken by the rules under test.
 */
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/FieldOstrelAttributeBarrierStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

DamageController::DamageFunction raw(long long damage) {
    return [=](CharacterNode*, CharacterNode*) { return damage; };
}

TEST(DamageRulesTest, OneBarrierOfTheTargetCountsAndAllOfTheField) {
    struct Case {
        const char* name;
        float skill, ability, firstOfField, secondOfField;  // 0: no such barrier
        long long damage, left;
    };
    const Case kCases[] = {
        {"none", 0, 0, 0, 0, 100, 100},
        {"a skill's goes before an ability's", 0.5f, 0.25f, 0, 0, 100, 50},
        {"an ability's", 0, 0.25f, 0, 0, 100, 75},
        {"both of the field's", 0, 0, 0.5f, 0.5f, 100, 25},
        {"all together", 0.5f, 0, 0.5f, 0, 100, 25},
        {"nothing comes through", 1, 0, 0, 0, 100, 0},
        {"more than all of it", 2, 0, 0, 0, 100, 1},
        {"what is taken away is rounded down", 0.25f, 0, 0, 0, 3, 3},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        Duel duel({{Fighter::Red, 1000, 0, 0}}, {{Fighter::Green, 1000, 0, 0}});
        auto* unit = duel.unit(1);
        NodeBase* field = BattleNode::getInstance()->getFieldNode();
        duel.addAbility(unit);
        if (c.ability != 0) {
            // The ability's barrier goes on before the skill's, so the skill's can't win merely by
            // being first.
            duel.addStatus<AttributeBarrierStatusNode>(unit, "val", c.ability, "color", "all",
                                                       "skill_kind_type", 2, "invoker_index", 1,
                                                       "skill_index", 7);
        }
        if (c.skill != 0) duel.addStatus<AttributeBarrierStatusNode>(unit, "val", c.skill, "color", "green");
        for (float rate : {c.firstOfField, c.secondOfField}) {
            if (rate == 0) continue;
            duel.addStatus<FieldAttributeBarrierStatusNode>(field, "val", rate, "color", "all", "target",
                                                            "unit_all");
        }
        EXPECT_EQ(duel.damage().getBarrieredDamage(unit, c.damage, duel.enemy(1)), c.left);
        // Absolute damage passes through these same barriers whole.
        EXPECT_EQ(duel.damage().getAbsoluteBarrieredDamage(unit, c.damage, duel.enemy(1)), c.damage);
    }
}

TEST(DamageRulesTest, OnlyOneKindOfBarrierWeakensAbsoluteDamage) {
    Duel duel({{Fighter::Red, 1000, 0, 0}}, {{Fighter::Green, 1000, 0, 900}});
    duel.addStatus<FieldOstrelAttributeBarrierStatusNode>(BattleNode::getInstance()->getFieldNode(), "val",
                                                          0.5f, "color", "all", "target", "enemy_all");
    // The enemy's defence of 900 and the red against green matchup play no part; only the field's
    // 0.5 turns 100 into 50.
    EXPECT_EQ(duel.damage().doAbsolute(duel.unit(1), {duel.enemy(1)}, raw(100), 1)[0].value, 50);
}

TEST(DamageRulesTest, ColoursAndDefenceDecideASkillsHit) {
    struct Case {
        const char* name;
        Fighter::Color target;
        long long defense, damage, withDefense, withoutDefense;
    };
    // Color comes before defence. For the strong case 101 x 1.5 is 151.5, cut to 151, and 151 - 30
    // leaves 121; for the weak one 50 - 30 leaves 20. Where defence exceeds the damage, as with
    // 150 against 200, the hit is still 1. The last case goes beyond 32 bits, so no step may
    // narrow the number.
    const Case kCases[] = {
        {"strong", Fighter::Green, 30, 101, 121, 151},
        {"weak", Fighter::Blue, 30, 101, 20, 50},
        {"neither", Fighter::Yellow, 30, 101, 71, 101},
        {"a hit always hurts a little", Fighter::Green, 200, 100, 1, 150},
        {"big numbers aren't cut", Fighter::Red, 3'000'000'000, 5'000'000'000, 2'000'000'000, 5'000'000'000},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        Duel duel({{Fighter::Red, 1000, 0, 0}}, {{c.target, 1000, 0, c.defense}});
        DamageController& damage = duel.damage();
        const std::vector<CharacterNode*> targets{duel.enemy(1)};
        const DamageInfo hit = damage.doMinusTargetDefense(duel.unit(1), targets, raw(c.damage), 1).at(0);
        EXPECT_EQ(hit.value, c.withDefense);
        EXPECT_TRUE(hit.isLastHit);
        EXPECT_FALSE(hit.hasExtraDamage);
        EXPECT_EQ(hit.extraDamage, 1);
        EXPECT_EQ(damage.doMinusZero(duel.unit(1), targets, raw(c.damage), 1).at(0).value, c.withoutDefense);

        long long absorbed = 7;
        // The absorbed share is added to what the variable already holds, hence the 7. It is taken
        // from the damage after defence: 121 gives 60, and a hit of 1 gives 0. The enemy's 1000
        // hit points don't limit it, as the case with 2'000'000'000 shows.
        damage.doAbsorbTargetDamage(duel.unit(1), targets, raw(c.damage), 1, 0.5, absorbed);
        EXPECT_EQ(absorbed, 7 + c.withDefense / 2);
    }
}

TEST(DamageRulesTest, SomeSkillsAreStrongAgainstTheirTargets) {
    Duel duel({{Fighter::None, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
    for (bool isKind : {true, false}) {
        auto hit = duel.damage().doAntiTarget(
            duel.unit(1), {duel.enemy(1)},
            [=](CharacterNode*, CharacterNode*, long long& strong, long long& other) {
                // The callback fills in both damages each time; its return value picks one of them
                // and marks the hit as anti.
                strong = 300, other = 100;
                return isKind;
            },
            0);
        EXPECT_EQ(hit.at(0).value, isKind ? 300 : 100);
        EXPECT_EQ(hit.at(0).isAnti, isKind);
    }
}

TEST(DamageRulesTest, GravityTakesAShareOfTheHitPoints) {
    Duel duel({{Fighter::Red, 600, 0, 0}, {Fighter::Blue, 400, 0, 0}},
              {{Fighter::Green, 999, 0, 0}, {Fighter::Green, 999, 0, 0}});
    duel.enemy(2)->GetModel()->SetValue("gravity_damage_cut", 1);
    auto values = [&](const std::vector<CharacterNode*>& targets, double rate) {
        std::vector<long long> result;
        for (const DamageInfo& hit : duel.damage().doGravityTargetHp(duel.enemy(1), targets, rate)) {
            result.push_back(hit.value);
            // The color is the attacker's, since the units hit further down are red and blue.
            EXPECT_EQ(hit.attribute, Fighter::Green);
        }
        return result;
    };
    // Half of 999 is 499.5, cut to 499. The second enemy's cut takes the whole hit away, yet 1
    // remains, just as when 0.001 of 999 comes to less than 1.
    EXPECT_EQ(values({duel.enemy(1), duel.enemy(2)}, 0.5), (std::vector<long long>{499, 1}));
    EXPECT_EQ(values({duel.enemy(1)}, 0.001), (std::vector<long long>{1}));
    // Units share the party's hit points, so each hit is a quarter of 600 + 400 and not of the
    // unit's own.
    EXPECT_EQ(values({duel.unit(1), duel.unit(2)}, 0.25), (std::vector<long long>{250, 250}));
    EXPECT_EQ(
        duel.damage().doGravityTargetHpToParty(duel.enemy(1), {duel.enemy(2), duel.unit(1)}, 0.25).size(),
        1u);
}

TEST(DamageRulesTest, SoulsAreLeftAlone) {
    Duel duel({{Fighter::Red, 600, 0, 0}}, {{Fighter::Green, 10, 0, 0}, {Fighter::Green, 10, 0, 0}});
    // The enemy has to be out of hit points before it becomes a soul. A soul yields no entry at
    // all, rather than a hit of 0.
    duel.enemy(1)->damaged(10, false);
    duel.enemy(1)->setSoulState();
    const auto hits = duel.damage().doMinusZero(duel.unit(1), {duel.enemy(1), duel.enemy(2)}, raw(5), 0);
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(hits[0].target, duel.enemy(2));
}

}  // namespace

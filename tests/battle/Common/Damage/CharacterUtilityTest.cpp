/*
 * Runs pairs of attacker and target colors through the affinity lookup and the two damage
 * formulas, one for the player's attacks and one for the enemy's. Pairs with an unknown color have
 * to come out neutral.
 */
#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(CharacterUtilityTest, ColorsBeatEachOther) {
    AppBox app;  // texts are looked for once
    struct {
        int attacker, target;
        CharacterUtility::AttributeAffinity affinity;
        // The odd 101 shows the rounding: half is 50.5 and gives 50, one and a half times is 151.5
        // and gives 151. A good match doubles the player's damage, but the enemy's grows only by
        // half.
        long long byPlayer, byEnemy;  // of 101
    } cases[] = {{1, 2, CharacterUtility::Good, 202, 151}, {2, 4, CharacterUtility::Good, 202, 151},
                 {4, 3, CharacterUtility::Good, 202, 151}, {3, 1, CharacterUtility::Good, 202, 151},
                 {1, 3, CharacterUtility::Bad, 50, 50},    {2, 1, CharacterUtility::Bad, 50, 50},
                 {1, 4, CharacterUtility::None, 101, 101}, {0, 3, CharacterUtility::None, 101, 101},
                 {1, 9, CharacterUtility::None, 101, 101}, {-1, 2, CharacterUtility::None, 101, 101}};
    for (const auto& [attacker, target, affinity, byPlayer, byEnemy] : cases) {
        SCOPED_TRACE(testing::Message() << attacker << " against " << target);
        EXPECT_EQ(CharacterUtility::getAttributeAffinity(attacker, target), affinity);
        EXPECT_EQ(CharacterUtility::getPlayerAttackAttributeCoefficientDamage(101, attacker, target),
                  byPlayer);
        EXPECT_EQ(CharacterUtility::getEnemyAttackAttributeCoefficientDamage(101, attacker, target), byEnemy);
    }
    EXPECT_EQ(CharacterUtility::getUnitColorText(5), "");
    EXPECT_FALSE(CharacterUtility::getUnitColorText(0).empty());
}

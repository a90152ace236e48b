#pragma once

#include <string>

// How the colours of attacker and target go together: red beats green beats yellow beats blue beats red.
// Colours: 0 none, 1 red, 2 green, 3 blue, 4 yellow.
class CharacterUtility {
public:
    enum AttributeAffinity { None = 0, Good = 1, Bad = 2 };

    static AttributeAffinity getAttributeAffinity(int attacker, int target);
    static bool isGoodAffinity(int attacker, int target) {
        return getAttributeAffinity(attacker, target) == Good;
    }
    static bool isBadAffinity(int attacker, int target) {
        return getAttributeAffinity(attacker, target) == Bad;
    }

    static long long getPlayerAttackAttributeCoefficientDamage(long long damage, int attacker, int target);
    static long long getEnemyAttackAttributeCoefficientDamage(long long damage, int attacker, int target);

    static std::string getUnitColorText(int attribute);  // to be shown; "" for what isn't a colour
};

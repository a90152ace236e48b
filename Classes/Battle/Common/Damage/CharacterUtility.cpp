/*
 * Turns the colours of attacker and target into an advantage and applies it to damage. The shared
 * affinity table decides who has the advantage, while the settings decide how much it is worth,
 * separately for attacks by players and by enemies.
 */
#include "Classes/Battle/Common/Damage/CharacterUtility.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Settings.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

long long scale(long long damage, CharacterUtility::AttributeAffinity affinity, float good, float bad) {
    // Returns before the damage becomes a float, which can't hold every whole number above
    // 16777216. With a factor, the result is cut towards zero: 101 at 0.5 gives 50.
    if (affinity == CharacterUtility::None) return damage;
    const float factor = affinity == CharacterUtility::Good ? good : bad;
    return Battle::Arithmetic::truncate(static_cast<float>(damage) * factor);
}

}  // namespace

// Reads just the direction from the table's factor. Red on green is 1.5 and so Good, green on red
// is 0.5 and so Bad; colour 0 on either side gives None.
CharacterUtility::AttributeAffinity CharacterUtility::getAttributeAffinity(int attacker, int target) {
    const float factor = Battle::Arithmetic::affinity(static_cast<BlockAttribute>(attacker),
                                                      static_cast<BlockAttribute>(target));
    if (factor > 1) return Good;
    return factor < 1 ? Bad : None;
}

long long CharacterUtility::getPlayerAttackAttributeCoefficientDamage(long long damage, int attacker,
                                                                      int target) {
    const Settings& tuning = *Settings::GetInstance();
    return scale(damage, getAttributeAffinity(attacker, target), tuning.Get("player_attack_good", 2.0f),
                 tuning.Get("player_attack_bad", 0.5f));
}

long long CharacterUtility::getEnemyAttackAttributeCoefficientDamage(long long damage, int attacker,
                                                                     int target) {
    const Settings& tuning = *Settings::GetInstance();
    return scale(damage, getAttributeAffinity(attacker, target), tuning.Get("enemy_attack_good", 1.5f),
                 tuning.Get("enemy_attack_bad", 0.5f));
}

std::string CharacterUtility::getUnitColorText(int attribute) {
    static constexpr const char* kKeys[] = {"COLOR_NONE", "COLOR_RED", "COLOR_GREEN", "COLOR_BLUE",
                                            "COLOR_YELLOW"};
    // Keeps the index within kKeys; 0 is a valid colour here and has its own text.
    if (attribute < 0 || attribute > 4) return "";
    return Quorvane::Localized::textOf("UnitColor", kKeys[attribute]);
}

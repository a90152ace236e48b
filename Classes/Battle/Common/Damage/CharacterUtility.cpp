#include "Classes/Battle/Common/Damage/CharacterUtility.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

long long scale(long long damage, CharacterUtility::AttributeAffinity affinity, float good) {
    if (affinity == CharacterUtility::None) return damage;
    const float factor = affinity == CharacterUtility::Good ? good : 0.5f;
    return Battle::Arithmetic::truncate(static_cast<float>(damage) * factor);
}

}  // namespace

CharacterUtility::AttributeAffinity CharacterUtility::getAttributeAffinity(int attacker, int target) {
    const float factor = Battle::Arithmetic::affinity(static_cast<BlockAttribute>(attacker),
                                                      static_cast<BlockAttribute>(target));
    if (factor > 1) return Good;
    return factor < 1 ? Bad : None;
}

long long CharacterUtility::getPlayerAttackAttributeCoefficientDamage(long long damage, int attacker,
                                                                      int target) {
    return scale(damage, getAttributeAffinity(attacker, target), 2);
}

long long CharacterUtility::getEnemyAttackAttributeCoefficientDamage(long long damage, int attacker,
                                                                     int target) {
    return scale(damage, getAttributeAffinity(attacker, target), 1.5f);
}

std::string CharacterUtility::getUnitColorText(int attribute) {
    static constexpr const char* kKeys[] = {"COLOR_NONE", "COLOR_RED", "COLOR_GREEN", "COLOR_BLUE",
                                            "COLOR_YELLOW"};
    if (attribute < 0 || attribute > 4) return "";
    return Quorvane::Localized::textOf("UnitColor", kKeys[attribute]);
}

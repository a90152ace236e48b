/*
 * Finds the colour and the rarity of the egg that belongs to a unit or a weapon. A unit's colour
 * comes from its drop label, which has one colour before a fixed date and one after it;
 * getEggColor() picks between them by the clock. getEggRarity() builds on that colour, so it can
 * change at the same moment. A weapon's colour depends on its rarity alone.
 */
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>

namespace {

struct Egg {
    const char* label;
    EggColor before, now;
};

// By the drop label; the colours were divided anew in November 2021.
constexpr Egg kEggs[] = {
    {"Drop_68", EggColor::Rainbow, EggColor::Diamond},
    {"Pre_65", EggColor::Rainbow, EggColor::Diamond},
    {"Pre_rank_69", EggColor::RankRainbow, EggColor::Diamond},
    {"Pre_Collab_65", EggColor::CollaboRainbow, EggColor::Diamond},
    {"Drop_Collab_63", EggColor::CollaboRainbow, EggColor::Rainbow},
    {"Drop_63", EggColor::Rainbow, EggColor::Rainbow},
    {"Pre_rank_59", EggColor::RankRainbow, EggColor::Rainbow},
    {"Pre_Collab_60", EggColor::CollaboRainbow, EggColor::Rainbow},
    {"Pre_60", EggColor::Rainbow, EggColor::Rainbow},
    {"Drop_58", EggColor::Rainbow, EggColor::Gold},
    {"Pre_55", EggColor::Rainbow, EggColor::Gold},
    {"Drop_53", EggColor::Rainbow, EggColor::Gold},
    {"Pre_50", EggColor::Rainbow, EggColor::Gold},
    {"Drop_48", EggColor::Gold, EggColor::Gold},
    {"Pre_45", EggColor::Gold, EggColor::Gold},
    {"Pre_40", EggColor::Silver, EggColor::Silver},
    {"Drop_38", EggColor::Silver, EggColor::Silver},
    {"Material", EggColor::Material, EggColor::Material},
    {"Unique", EggColor::Unique, EggColor::Unique},
    {"Nullpon", EggColor::None, EggColor::None},
};

// A label in the table wins; others are judged by the words in them, with upper and lower case
// told apart. "Pre_rank_50" is not in the table and gives RankRainbow before and Gold now. A label
// with both words counts as "Collab", which is tested first. With neither it is White.
Egg eggOf(const std::string& label) {
    for (const Egg& egg : kEggs) {
        if (label == egg.label) return egg;
    }
    const auto contains = [&](const char* word) { return label.find(word) != std::string::npos; };
    if (contains("Collab")) return {"", EggColor::CollaboRainbow, EggColor::Gold};
    if (contains("rank")) return {"", EggColor::RankRainbow, EggColor::Gold};
    return {"", EggColor::White, EggColor::White};
}

}  // namespace

EggColor UnitModel::getEggColor() const {
    // Parsed once, at the first call. The moment itself already counts as the new time.
    static const Quorvane::DateTime change = Quorvane::DateTime::fromString("2021-11-19 15:00:00");
    return Quorvane::DateTime::now(true) >= change ? getEggColorNew() : getEggColorOld();
}

EggColor UnitModel::getEggColorOld() const {
    return eggOf(getDropLabel()).before;
}

EggColor UnitModel::getEggColorNew() const {
    return eggOf(getDropLabel()).now;
}

int UnitModel::getEggRarity() const {
    switch (getEggColor()) {
        case EggColor::White:
            // Capped: a unit of rarity 4 in a white egg gives 2.
            return std::min(getRarity(), 2);
        case EggColor::Silver:
            return 3;
        case EggColor::Gold:
            return 4;
        case EggColor::Rainbow:
            // Here 5 is the least: rarity 4 gives 5, and rarity 6 stays 6.
            return std::max(getRarity(), 5);
        case EggColor::Material:
        case EggColor::None:
        case EggColor::Unique:
            return 1;
        // Of the colours in kEggs, Diamond, RankRainbow and CollaboRainbow come here, whatever the
        // unit's rarity.
        default:
            return 5;
    }
}

EggColor WeaponModel::getEggColor() const {
    static constexpr EggColor kColors[] = {EggColor::WeaponWhite, EggColor::WeaponBronze,
                                           EggColor::WeaponSilver, EggColor::WeaponGold};
    // Three rarities share a colour: 7 gives (7 - 1) / 3 = 2, WeaponSilver. The range is tested
    // first, as the index must stay within the four colours. Rarities outside it, those below 1
    // included, give WeaponRainbow.
    return rarity >= 1 && rarity <= 12 ? kColors[(rarity - 1) / 3] : EggColor::WeaponRainbow;
}

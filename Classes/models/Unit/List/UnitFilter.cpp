/*
 * Joins the player's settings into one test that a unit passes or fails. The constructor does the
 * work that is the same for all units: it draws the chosen colours and rarities from the settings
 * and, for an ability search, fetches the matching ids. `passes` then only combines the predicates
 * of UnitComparer, and Search can also be used alone where there is nothing but a text.
 */
#include "Classes/models/Unit/List/UnitFilter.h"

#include "Classes/models/Unit/List/UnitComparer.h"

#include <utility>

namespace {

// All colours is no condition: some materials have none.
std::vector<UnitColor> colorsOf(FilterInfo& settings) {
    // An empty list is how UnitComparer is told that nothing is asked for.
    if (!settings.colorFilterEnabled || settings.colors[FilterInfo::kAllColors]) return {};
    return settings.selectedColors();
}

}  // namespace

// Members are initialised in the order of their declaration, so `settings` must stay the first:
// the others read from it, and `info` is empty-handed once moved.
UnitFilter::UnitFilter(FilterInfo info)
    : settings(std::move(info)),
      colors(colorsOf(settings)),
      rarities(settings.selectedRarities()),
      search(settings.searchText, settings.searchCheck) {}

// The cheap ones first: most units are out before anybody asks for their weapons. The dialog counts long
// lists at every tap, so what the player doesn't ask for costs no call.
bool UnitFilter::passes(UnitModel* unit) const {
    // Null leaves before any condition is tried. After that the first condition that fails ends
    // the chain, and the search through texts comes last.
    return !unit || ((colors.empty() || UnitComparer::isMatchColors(unit, colors)) &&
                     UnitComparer::isMatchRarities(unit, rarities) &&
                     UnitComparer::isMatchCost(unit, settings.minCost, settings.maxCost) &&
                     (settings.types.empty() || UnitComparer::isMatchTypes(unit, settings.types)) &&
                     (settings.tribes.empty() || UnitComparer::isMatchTribes(unit, settings.tribes)) &&
                     (settings.leaderSkill == LeaderSkillStatus::AnyLeaderSkill ||
                      UnitComparer::isMatchLeaderSkillStatus(unit, settings.leaderSkill)) &&
                     (settings.abilities.empty() ||
                      UnitComparer::isMatchAbilityCategories(unit, settings.abilities)) &&
                     (settings.weaponEquip == WeaponEquipStatus::AnyWeapon ||
                      UnitComparer::isMatchWeaponEquipStatus(unit, settings.weaponEquip)) &&
                     search.passes(unit));
}

UnitFilter::Search::Search(std::string searched, SearchCheck target)
    : text(std::move(searched)), target(target) {
    // Reads the member `text`, since `searched` has already been moved from.
    if (target == SearchCheck::Ability && !text.empty())
        abilityUnits = UnitComparer::getUnitIdsForAbility(text);
}

bool UnitFilter::Search::findsNothing() const {
    // Treats the targets from Name to Weapon as one unbroken range. A new target must lie within
    // it and get its own case in `passes`, or the two disagree.
    return !text.empty() && (target < SearchCheck::Name || target > SearchCheck::Weapon);
}

bool UnitFilter::Search::passes(UnitModel* unit) const {
    switch (target) {
        case SearchCheck::Name:
            return UnitComparer::isMatchName(unit, text);
        case SearchCheck::Skill:
            return UnitComparer::isMatchSkillText(unit, text);
        case SearchCheck::CrashSkill:
            return UnitComparer::isMatchCrashSkillText(unit, text);
        case SearchCheck::Ability:
            return UnitComparer::isMatchAbilityText(unit, text, abilityUnits);
        case SearchCheck::LeaderSkill:
            return UnitComparer::isMatchLeaderSkillText(unit, text);
        case SearchCheck::Weapon:
            return UnitComparer::isMatchWeaponText(unit, text);
    }
    // Reached for a target without a case: an empty text lets everybody pass, any other nobody, in
    // line with `findsNothing`.
    return text.empty();
}

#pragma once

#include "Classes/models/Unit/SortOrder.h"
#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/base/SortByKey.h"

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

class UnitModel;

// What lists of units are sorted and filtered by. Whole lists go through `ThumbnailViewModelComparer` and
// `FriendComparer`.
//
// Each predicate decides for one unit. Nobody (null) passes, and so does everybody where nothing is asked
// for.
class UnitComparer {
public:
    // Where a unit stands in an order. Dear to make for some orders, so make one for each unit, which must
    // outlive it.
    class Key {
    public:
        Key(UnitModel* unit, SortOrder order);
        // Nobody comes first; among equals colour, id and folder number decide, upwards in both directions.
        bool isBefore(const Key& other, bool ascending) const {
            if (unit && other.unit && number != other.number) return (number < other.number) == ascending;
            return isBeforeEqual(other, ascending);
        }

        // Agrees with `isBefore`, which decides among equal ranks.
        std::uint64_t getRank(bool ascending) const {
            if (!unit) return 0;
            constexpr std::uint64_t kSign = std::uint64_t{1} << 63;  // negative numbers come first
            const std::uint64_t rank = static_cast<std::uint64_t>(number) ^ kSign;
            return ascending ? rank : ~rank;
        }

    private:
        bool isBeforeEqual(const Key& other, bool ascending) const;

        UnitModel* unit;
        long long number = 0;
        std::string text;
        // Colour, id and folder number: most orders need them for few units.
        mutable std::optional<std::array<int, 3>> tie;
    };

    static std::string getCaption(SortOrder order);  // "" for those without one

    // For a single comparison; lists have `sort`.
    template <class T = UnitModel*>
    static std::function<bool(UnitModel*, UnitModel*)> getComparer(SortOrder order, bool ascending) {
        return [=](UnitModel* a, UnitModel* b) { return Key(a, order).isBefore(Key(b, order), ascending); };
    }
    // `unitOf` tells the unit of an element, or null.
    template <class List, class UnitOf>
    static void sort(List& list, SortOrder order, bool ascending, UnitOf unitOf) {
        engine::sortByRank(
            list, [&](auto* element) { return Key(unitOf(element), order); },
            [=](const Key& key) { return key.getRank(ascending); },
            [=](const Key& a, const Key& b) { return a.isBefore(b, ascending); });
    }
    template <class List>
    static void sort(List& list, SortOrder order, bool ascending) {
        sort(list, order, ascending, [](UnitModel* unit) { return unit; });
    }

    static bool isMatchColors(UnitModel* unit, const std::vector<UnitColor>& colors);
    static bool isMatchRarities(UnitModel* unit, const std::vector<int>& rarities);
    static bool isMatchTypes(UnitModel* unit, const std::vector<std::string>& names);
    static bool isMatchTribes(UnitModel* unit, const std::vector<std::string>& names);  // main or sub
    static bool isMatchWeaponEquipStatus(UnitModel* unit, WeaponEquipStatus status);
    static bool isMatchLeaderSkillStatus(UnitModel* unit, LeaderSkillStatus status);
    static bool isMatchCost(UnitModel* unit, int min, int max);  // two negative ones ask for nothing
    static bool isMatchAbilityCategories(UnitModel* unit, const std::vector<std::string>& categories);  // all

    // Whether the text occurs there, letter by letter.
    static bool isMatchName(UnitModel* unit, const std::string& text);
    static bool isMatchSkillText(UnitModel* unit, const std::string& text);
    static bool isMatchCrashSkillText(UnitModel* unit, const std::string& text);
    static bool isMatchLeaderSkillText(UnitModel* unit, const std::string& text);
    static bool isMatchWeaponText(UnitModel* unit, const std::string& text);
    // Abilities are looked up once for a whole list; here capitals don't matter.
    static std::set<int> getUnitIdsForAbility(const std::string& text);
    static bool isMatchAbilityText(UnitModel* unit, const std::string& text, const std::set<int>& unitIds);
};

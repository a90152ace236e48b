#pragma once

#include "Classes/models/Unit/SortOrder.h"
#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/base/SortByKey.h"

#include <functional>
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
    // Where a unit stands in an order. Dear to make for some orders, so make one for each unit.
    class Key {
    public:
        Key(UnitModel* unit, SortOrder order);
        // Nobody comes first; among equals colour, id and folder number decide, upwards in both directions.
        bool isBefore(const Key& other, bool ascending) const;

    private:
        bool isUnit;
        long long number = 0;
        std::string text;
        int color = 0, id = 0, seq = 0;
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
        engine::sortByKey(
            list, [&](auto* element) { return Key(unitOf(element), order); },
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

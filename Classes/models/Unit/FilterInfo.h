#pragma once

#include "Classes/models/Unit/SortOrder.h"
#include "Classes/models/Unit/UnitColor.h"

#include <limits>
#include <map>
#include <string>
#include <vector>

// Which of a unit's texts a search looks at.
enum class SearchCheck { Name, Skill, CrashSkill, Ability, LeaderSkill, Weapon };

// Which units or friends a list shows. A plain value: the list has one, the dialog that edits it another.
struct FilterInfo {
    static constexpr auto kAllColors = static_cast<UnitColor>(6);
    static constexpr int kAllRarities = -1;
    static constexpr int kNoCost = -1, kAnyCost = std::numeric_limits<int>::max();

    bool colorFilterEnabled = true;  // off where a list has one colour anyway; never stored
    // What is missing counts as false; the keys above stand for all.
    std::map<UnitColor, bool> colors = {{UnitColor::Red, true},
                                        {UnitColor::Green, true},
                                        {UnitColor::Blue, true},
                                        {UnitColor::Yellow, true},
                                        {kAllColors, true}};
    std::map<int, bool> rarities = {
        {kAllRarities, true}, {2, true}, {3, true}, {4, true}, {5, true}, {6, true}};
    SearchCheck searchCheck = SearchCheck::Name;
    // As the player reads them; none chosen: any.
    std::vector<std::string> abilities, types, tribes;
    int minCost = kNoCost, maxCost = kAnyCost;
    WeaponEquipStatus weaponEquip = WeaponEquipStatus::AnyWeapon;
    LeaderSkillStatus leaderSkill = LeaderSkillStatus::AnyLeaderSkill;
    std::string searchText;

    bool isFiltered();
    std::vector<UnitColor> selectedColors();
    std::vector<int> selectedRarities();  // 1 to 10 where all are

    // On this device, each list under a key of its own. Without an entry: as new.
    static FilterInfo load(const std::string& key);
    void save(const std::string& key) const;
};

// In which order a list shows them.
struct SortInfo {
    std::vector<SortOrder> orders;  // to choose from; with the defaults filled by the screen, never stored
    SortOrder selected = SortOrder::Default, defaultSelected = SortOrder::Default;
    bool ascending = true, defaultAscending = true;

    static SortInfo load(const std::string& key);
    void save(const std::string& key) const;
};

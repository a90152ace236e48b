#pragma once

#include "Classes/models/Unit/Skill/AbilityModel.h"

#include <map>
#include <string>
#include <vector>

// A potential: an ability that potential points unlock. A passive one only raises its unit's figures, and
// never enters a battle.
class PotentialAbilityModel : public AbilityModel {
public:
    // A raise of "hp", "attack", "defense" or "heal".
    struct Parameter {
        std::string status;
        float value;
        std::string calc;  // "mul" by the base value, or "add"
    };

    static PotentialAbilityModel* create();
    // Null without a valid one. Read once until the cache is cleared.
    static PotentialAbilityModel* create(int abilityId);
    static void clearCache();

    void parse();
    bool isPassive() const { return passive; }
    int getPotentialBugAddValue() const { return potentialBug; }

    float getMultiplier(const std::string& status) const;
    int getAddValue(const std::string& status) const;
    float getHpMultiplier() const { return getMultiplier("hp"); }
    float getAttackMultiplier() const { return getMultiplier("attack"); }
    float getDefenseMultiplier() const { return getMultiplier("defense"); }
    float getHealMultiplier() const { return getMultiplier("heal"); }
    int getHpAddValue() const { return getAddValue("hp"); }
    int getAttackAddValue() const { return getAddValue("attack"); }
    int getDefenseAddValue() const { return getAddValue("defense"); }
    int getHealAddValue() const { return getAddValue("heal"); }

private:
    static std::map<int, engine::RefPtr<PotentialAbilityModel>>& caches();

    std::vector<Parameter> effects;
    bool passive = false;
};

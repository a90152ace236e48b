#pragma once

#include "libs/framework/Battle/ParameterValue.h"

#include <string>
#include <vector>

namespace Battle {

class CharacterNode;

// One hit or heal, as the rules work it out and the display shows it. Copied freely.
struct DamageInfo {
    enum DamageType { Normal = 0, Fever = 7 };

    CharacterNode* invoker = nullptr;  // neither is owned
    CharacterNode* target = nullptr;
    long long value = 0;
    int attribute = 0;        // 0 none, 1 red, 2 green, 3 blue, 4 yellow
    int attackCount = 0;      // how many hits it stands for; only in fever attacks
    bool isLastHit = false;   // of the attack on its target
    bool isReserved = false;  // only copied
    bool isAnti = false;      // the skill is strong against its target
    bool isKiller = false;
    bool hasExtraDamage = false;
    int damageType = Normal;
    std::string animationId;  // empty: the usual one
    float damageUpRate = 1;   // applied by whoever applies the record
    long long extraDamage = 0;
};

}  // namespace Battle

// Travels in messages only.
template <>
struct Drelm::Framework::Battle::ParameterValue<std::vector<::Battle::DamageInfo>> : MemoryOnlyValue {
    static constexpr const char* type = "vector<DamageInfo>";
};

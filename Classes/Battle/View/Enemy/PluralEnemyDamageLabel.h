#pragma once

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <map>
#include <vector>

class EnemyDamageLabel;

// All numbers over one enemy: a growing one for each unit, colour and kind of damage, stacked upwards, and
// one for each hit of a skill around it.
class PluralEnemyDamageLabel : public Node {
public:
    static PluralEnemyDamageLabel* create(Size enemy);
    bool init(Size enemy);

    void addDamage(long long damage, int attacker, int damageType, int attribute, bool isLastHit,
                   CharacterUtility::AttributeAffinity affinity, bool isKiller, bool isDamageUp, int reserved,
                   bool isExtraDamage);
    void clear();  // the numbers stay a little longer

private:
    struct PluralLabelInfo {
        EnemyDamageLabel* label;
        int attacker, attribute, damageType;
    };
    EnemyDamageLabel* addLabel(Vec2 position, const PluralLabelInfo& info);
    void stack(EnemyDamageLabel* label);
    void removeSkillLabel(int attacker, EnemyDamageLabel* label);

    std::vector<EnemyDamageLabel*> stacked;              // from the lowest
    std::map<int, std::vector<PluralLabelInfo>> labels;  // by the attacker's place in the party
    Size enemySize;
};

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class CharacterNode;

// Counts what happens in the battle.
class StatisticNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatisticNode";
    StatisticNode();
    ~StatisticNode() override;

    static StatisticNode* getInstance();  // null outside a battle

    int getTotalTurn() const { return GetModel()->GetValue<int>("total_turn"); }
    int getFloorTurn() const { return GetModel()->GetValue<int>("floor_turn"); }
    int getSkillTotal() const { return GetModel()->GetValue<int>("skill_total"); }
    int getSkillInTurn() const { return GetModel()->GetValue<int>("skill_in_turn"); }
    void setMaxHP(long long points);
    void onEnemyDamaged(long long damage) {}
    void recordAbilityLog(bool active, const std::string& ability, CharacterNode* character) {}
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// The points of one floor.
class ScoreNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "ScoreNode";
    ScoreNode() : NodeBase(kTypeName) {}

    int getFloorNo() const { return GetModel()->GetValue<int>("floor_no"); }
    void setFloorNo(int number) { GetModel()->SetValue("floor_no", number); }
    int getFloorClearTurn() const { return GetModel()->GetValue<int>("floor_clear_turn"); }
    void setFloorClearTurn(int turns) { GetModel()->SetValue("floor_clear_turn", turns); }
    long long getFloorAttackPoint() const { return points("floor_attack_point"); }
    void setFloorAttackPoint(long long value) { GetModel()->SetValue("floor_attack_point", value); }
    long long getFloorRecoverPoint() const { return points("floor_recover_point"); }
    void setFloorRecoverPoint(long long value) { GetModel()->SetValue("floor_recover_point", value); }
    long long getFloorDamagePoint() const { return points("floor_damage_point"); }
    void setFloorDamagePoint(long long value) { GetModel()->SetValue("floor_damage_point", value); }
    long long getFloorBuffMaxHp() const { return points("floor_buff_max_hp"); }
    void setFloorBuffMaxHp(long long value) { GetModel()->SetValue("floor_buff_max_hp", value); }

    bool isReachedFloorAttackScoreLimit() const;  // without a limit never

private:
    long long points(const char* name) const { return GetModel()->GetValue<long long>(name); }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"
#include "platform/engine/base/RefPtr.h"

class ScoreParamsModel;

namespace Battle {

// What the party did on one floor, and in ranking quests and score-attack stages the score for it.
class ScoreNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "ScoreNode";
    ScoreNode();
    ~ScoreNode() override;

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

    // The score by the stage's rules; all 0 in other battles and without rules.
    long long getFloorClearTurnScore();
    int getFloorClearTurnPenalty();  // the same, in a score-attack stage
    long long getFloorAttackScore();
    long long getFloorDamageScore();
    long long getFloorRecoverScore();
    int getStageClearBonus();
    // The floor's sum, never below 0. Each call also notes it in the model, where the header reads it.
    long long getFloorRankingTotalScore();
    long long getFloorScoreAttackTotalScore();

private:
    long long points(const char* name) const { return GetModel()->GetValue<long long>(name); }
    const ScoreParamsModel& initParams();
    long long noteTotal(long long sum);

    engine::RefPtr<ScoreParamsModel> params;  // the stage's rules, once they were asked for
};

}  // namespace Battle

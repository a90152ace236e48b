#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class AreaNode;
class FieldNode;
class PartyNode;
class PuzzleNode;

// The root of a battle's nodes.
class BattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleNode";
    BattleNode();
    ~BattleNode() override;

    // The battle that goes on, null without one.
    static BattleNode* getInstance();

    void Init() override;

    // The first child of each class; null without one.
    PartyNode* getPartyNode() const;
    AreaNode* getAreaNode() const;
    PuzzleNode* getPuzzleNode() const;
    FieldNode* getFieldNode() const;

    int getResult() const { return number("result"); }  // 0 while it runs
    void setResult(int result) { GetModel()->SetValue("result", result); }
    int getTotalTurn() const { return number("total_turn"); }

    // The enemy that the player has chosen, by its place in the floor's list; -1 for none.
    int getTargetEnemyIndex();
    void setTargetEnemyIndex(int index) { GetModel()->SetValue("target_enemy_index", index); }

    bool isAttackBooster() const { return number("attack_booster") == 1; }
    int getAttackBoostRateDamage() const { return number("attack_booster_rate_damage"); }  // thousandths
    long long getTotalWarTotalDamage() const {
        return GetModel()->GetValue<long long>("total_war_total_damage");
    }
    void setTotalWarTotalDamage(long long damage) { GetModel()->SetValue("total_war_total_damage", damage); }

    bool isSkipedPlayerInput() const;  // the current unit can't act
    bool isRestart() const;            // see BattleModel
    int getMode() const;               // 0 alone, 1 together, 2 together but resumed alone

    int getFeverPoint() const { return number("fever_point"); }
    int getFeverLevel() const;
    int getFeverGaugeLevel() const { return number("fever_gauge_level"); }
    static int getMaxFeverPoint(int gaugeLevel);  // what fills the gauge
    void setFeverPoint(int points, bool notify);  // a full gauge raises the level, as often as it's filled
    void feverLevelUp();
    void setFeverGaugeLevel(int level) { GetModel()->SetValue("fever_gauge_level", level < 99 ? level : 99); }
    void setFeverLevel(int level) { GetModel()->SetValue("fever_level", level < 100 ? level : 100); }

    bool hasOption(const std::string& word) const;          // the area's
    bool isBlockAvailable(BlockAttribute attribute) const;  // whether the battle has panels of the colour
    int getBlockSerial() const;                             // the number last given to a panel
    void setBlockSerial(int serial);

private:
    // State handlers
    void onTapPuzzle(Message* message);
    void onAllBlockCracked(Message* message);
    void endTapPuzzle();
    void onFloorStart();
    void onFloorEnd();
    void onFeverModeEnd() { setFeverPoint(0, false); }
    void onContinueState();
    void onBattleEndState();
    void onTurnEnd();
    void onPartyRotationEnd();
    void invokeAbilitySkill();
    void onDecreaseAbilityTurn();
    void onAppearEnemyCompleted();
    void onPlayerInput();

    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
};

}  // namespace Battle

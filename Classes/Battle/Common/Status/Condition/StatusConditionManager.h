#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <memory>
#include <vector>

struct BurstBlockInfo;

namespace Battle {

class CharacterNode;
class StatusConditionNodeBase;
class UnitNode;

// Tells the conditions of abilities what happens in the battle, in the order in which they were made. One at
// a time; it owns no node.
class StatusConditionManager {
public:
    // The party's display shows which abilities work. Without one nothing is shown.
    class Display {
    public:
        virtual void updateStatusSoon(UnitNode* unit) = 0;
        virtual void showInvokeAbility(UnitNode* unit, bool bugmaxEffect, bool leaderSkillAbility,
                                       bool weaponAbility) = 0;
        virtual void showSkillBoost(UnitNode* unit, int points) = 0;

    protected:
        ~Display() = default;
    };
    static inline Display* display = nullptr;

    static StatusConditionManager* getInstance();  // made when there is none
    static void destroy();
    virtual ~StatusConditionManager();

    // Conditions come and go by themselves, even while an event is told.
    void addConditionNode(StatusConditionNodeBase* node);
    void removeConditionNode(StatusConditionNodeBase* node);

    // Until then no ability's status notices that its conditions change.
    void startConditionsUpdate() { conditionsUpdateStarted = true; }
    bool isConditionsUpdateStarted() const { return conditionsUpdateStarted; }
    void updateStatusConditions();
    void updateOwnerStatus(NodeBase* owner);  // party and board stand for all units
    void showInvokeAbility(CharacterNode* character, bool bugmaxEffect, bool leaderSkillAbility,
                           bool weaponAbility);

    // What happens
    void onBattleStart();
    void onPlayerInput();
    void onContinueBattle();
    void onUpdateFloor(int floorIndex, int floorCount);
    void onUpdateBattleTurn(int totalTurn, float floorTurn);
    void onUpdateStatusNode();
    void onStartFever();
    void onEndFever();
    void onSkillInvoke(CharacterNode* invoker);
    void onTransform(CharacterNode* character);
    void onCrackPanel(const std::vector<BurstBlockInfo>& records);
    void onAttackToTarget(CharacterNode* attacker, CharacterNode* target);  // whoever they are
    void onUnitAttackToEnemy(CharacterNode* attacker, CharacterNode* target);
    void onUnitAttackEnd();
    void onUnitAttackExit();
    void onEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target);
    void onEnemyAttackEnd();
    void onJustEnemyAttackToUnit(CharacterNode* attacker, CharacterNode* target);
    void onJustEnemyAttackEnd();
    void onEnemySkillEnd();
    void resetAllConditions();  // nobody calls it yet

private:
    StatusConditionManager();

    struct Listeners;
    std::unique_ptr<Listeners> listeners;
    bool conditionsUpdateStarted = false;
};

}  // namespace Battle

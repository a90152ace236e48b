#pragma once

#include "Classes/Battle/Common/Enemy/EnemyNode.h"

#include <deque>
#include <utility>

namespace Battle {

// One floor of a stage. While it is the current one it leads the enemies through their part of each turn: who
// acts, in which order, and who answers the death of a neighbour.
class FloorNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "FloorNode";
    FloorNode() : NodeBase(kTypeName) {}
    ~FloorNode() override;
    void Init() override;
    void InitWithChildren() override;

    int getIndex() const { return number("floor_index"); }  // from 1
    bool isBossFloor() const { return number("is_boss_floor") != 0; }
    std::vector<EnemyNode*> getEnemies() const { return enemies; }
    EnemyNode* getEnemyAtIndex(int index) const;  // from 1
    bool isEnemyAllDead() const;
    bool isCurrentStateHpEmptyEnemy() const;
    bool isExistenceDrop() const;
    void registEnemyDrop();
    bool canPlayBossLastBattleBGM() const;
    std::string getHint() const { return text("hint"); }
    std::string getHintTitle() const { return text("hint_title"); }
    std::string getHintImage() const { return text("hint_image"); }
    int getHintCharacterId() const { return number("hint_character_id"); }

    // Skills with which a new form begins
    bool isInvokeChangeFormSkill() const;
    void setInvokeChangeFormSkillEnemy();

    EnemyNode* getAttacker() const { return attacker; }  // whose action it is
    void clearAttacker() { attacker = nullptr; }

    void setStateDelegate();
    void removeStateDelegate();

    // State handlers
    void onDecreaseEnemyTurn();
    void onStartEnemyAttack();
    void onEnemyAttack();
    void invokeSkill();
    void onChangeFormSkill();
    void onTurnEnd();
    void onContinuePlayer();
    void onPreemptiveEnemyAttack();
    void onNeighborDeadEnemySkill();
    void endNeighborDeadEnemySkill();
    void updateNeighborDeadSkillInvokerList();
    void endEnemySkill();

private:
    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }
    void endFirstSkill() { GetModel()->SetValue("end_first_skill", 1); }
    void postSkillUser(EnemyNode* enemy);

    std::vector<EnemyNode*> enemies;
    std::deque<EnemyNode*> attackQueue;
    std::deque<EnemyNode*> firstSkillQueue;
    std::deque<std::pair<int, EnemyNode*>> neighborDeadInvokers;  // who died, and who may answer
    EnemyNode* attacker = nullptr;
    bool invokersExhausted = false;
};

}  // namespace Battle

#pragma once

#include "Classes/debug/Skill/SkillBattleBase.h"

namespace Battle {

class EnemyLayer;
class EnemyNode;
class EnemySkillNodeBase;

// Lets each enemy use each of its skills once, then kills it: floor by floor, to the end of the quest.
class SkillDebugScene : public SkillBattleBase {
public:
    // `focusEnemy`: the floor moves so that the enemy on trial stands in the middle.
    static engine::Scene* scene(BattleModel* model, bool focusEnemy);
    // The first unit becomes another one, and an enemy dies in each turn.
    static engine::Scene* sceneWithUnit(BattleModel* model, int unitId);
    static SkillDebugScene* create(BattleModel* model);
    bool init(BattleModel* model) override;

    void onAppearEnemy();

protected:
    void onPlayerInput() override;

private:
    enum Mode { EnemySkills = 0, Unit = 1 };

    void useNextSkill(EnemyNode& enemy);
    void finish(EnemyNode& enemy, int enemyCount);
    void moveToMiddle(EnemyLayer* enemy);

    int enemyIndex = 0;      // in the floor's list
    int skillTurnCount = 0;  // turns that it has had
    int mode = EnemySkills;
    int unitId = -1;
    bool focusEnemy = false;
};

}  // namespace Battle

/*
 * Runs a battle that plays itself, driven by two states of the battle manager. When enemies
 * appear, onAppearEnemy() prepares their skills for the mode; whenever the player's input would
 * begin, onPlayerInput() picks either another skill turn or the death of the enemy on trial.
 * enemyIndex and skillTurnCount carry the progress from one turn to the next. In unit mode the
 * skill turns are left out, so each input phase leads to finish().
 */
#include "Classes/debug/Skill/SkillDebugScene.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "Classes/debug/DebugSetting.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

namespace Battle {
namespace {

FloorNode* currentFloor() {
    return BattleNode::getInstance()->getAreaNode()->getCurrentFloor();
}

// It may come at any time, but once.
void freeOfConditions(Model& skill) {
    skill.SetValue("invoke_rate", 100.0f);
    skill.SetValue("invoke_times", 1);
    skill.SetValue("invoke_first_time", 0);
    // Here -1 means that the condition is not set; onAppearEnemy() tests invoke_neighbor_dead_id
    // against the same value.
    for (const char* condition : {"invoke_first_target_id", "invoke_own_dead_target_id",
                                  "invoke_neighbor_dead_id", "invoke_upper_hp_rate", "invoke_lower_hp_rate",
                                  "invoke_every_time_count", "invoke_anti_target_id"}) {
        skill.SetValue(condition, -1);
    }
}

}  // namespace

engine::Scene* SkillDebugScene::scene(BattleModel* model, bool focusEnemy) {
    SkillDebugScene* battle = create(model);
    // This is written after create() has run init(), so init() can't depend on it. The same holds
    // for unitId and mode below: the state hooks read them later.
    if (battle) battle->focusEnemy = focusEnemy;
    return sceneOf(battle);
}

engine::Scene* SkillDebugScene::sceneWithUnit(BattleModel* model, int unitId) {
    SkillDebugScene* battle = create(model);
    if (battle) {
        battle->unitId = unitId;
        battle->mode = Unit;
    }
    return sceneOf(battle);
}

SkillDebugScene* SkillDebugScene::create(BattleModel* model) {
    return engine::make<SkillDebugScene>(model);
}

bool SkillDebugScene::init(BattleModel* model) {
    if (!SkillBattleBase::init(model)) return false;
    battleManager->GetState(StateId::AppearEnemy)
        ->SetDelegator(State::PhaseBegin, this, &SkillDebugScene::onAppearEnemy);
    BattleNode::getInstance()->getAreaNode()->GetModel()->SetValue("turn_limit", -1);
    return true;
}

// Runs each time the AppearEnemy state begins, so the enemies of a new floor are prepared too and
// the count starts at the first of them. Skills are looked up under every form of an enemy, not
// just the current one, since a form may change during the fight.
void SkillDebugScene::onAppearEnemy() {
    enemyIndex = 0;
    if (mode == Unit) PartyNode::ofBattle()->getUnitList().front()->GetModel()->SetValue("unit_id", unitId);
    for (const EnemyNode* enemy : currentFloor()->getEnemies()) {
        for (const auto* form : enemy->GetChildren<EnemyStateDataNode>()) {
            for (auto* skill : form->GetChildren<EnemySkillNodeBase>()) {
                if (mode == EnemySkills) {
                    freeOfConditions(*skill->GetModel());
                } else if (skill->GetModel()->GetValue<int>("invoke_neighbor_dead_id") != -1) {
                    // Unit mode kills enemies turn by turn, so skills tied to a neighbour's death
                    // are taken out; the others keep their conditions.
                    skill->RemoveFromParent(true);
                }
            }
        }
    }
}

void SkillDebugScene::onPlayerInput() {
    constexpr int kNotSoon = 9;
    const std::vector<EnemyNode*> enemies = currentFloor()->getEnemies();
    // All enemies are put off first; useNextSkill() then sets the one on trial to 1, so it acts
    // while the others wait.
    for (EnemyNode* enemy : enemies) enemy->setTurn(kNotSoon, true);
    if (focusEnemy)
        moveToMiddle(battleLayer->getAreaLayer()->getFloorLayer()->getEnemyLayerAtIndex(enemyIndex + 1));
    EnemyNode& enemy = *enemies[static_cast<std::size_t>(enemyIndex)];
    const auto skills = enemy.getCurrentStateData()->GetChildren<EnemySkillNodeBase>();
    // With two skills, counts 0 and 1 each give a skill turn, and count 2 leads to finish(). An
    // enemy without skills goes there at once. The size is read anew each turn, from the enemy's
    // current form.
    if (mode == EnemySkills && skillTurnCount < static_cast<int>(skills.size()))
        useNextSkill(enemy);
    else
        finish(enemy, static_cast<int>(enemies.size()));
}

void SkillDebugScene::useNextSkill(EnemyNode& enemy) {
    // The enemy has to outlive its trial; finish() takes this back before it kills.
    DebugSetting::getInstance()->saveDebugData("EnemyUndeadMode", true);
    enemy.setTurn(1, true);
    // Effects left by earlier skills, on the enemy and on the puzzle, are cleared so that the next
    // skill starts without them.
    for (StatusNodeBase* status : enemy.getActiveStatusList<StatusNodeBase>()) status->deleteNode();
    for (auto* status : PuzzleNode::getInstance()->GetChildren<StatusNodeBase>()) status->deleteNode();
    // Ends the input phase without a tap. The turn count and the cleared effects must be in place
    // before it.
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
    ++skillTurnCount;
}

void SkillDebugScene::finish(EnemyNode& enemy, int enemyCount) {
    // Must come before the death below, as useNextSkill() left the enemy undying.
    DebugSetting::getInstance()->saveDebugData("EnemyUndeadMode", false);
    FloorLayer* floor = battleLayer->getAreaLayer()->getFloorLayer();
    if (EnemyLayer* shown = floor->getEnemyLayerAtIndex(enemy.getIndex())) shown->suddenDeath();
    battleManager->ChangeState(StateId::DebugEnemyDamage);
    battleManager->goToNextStateAfter(0.1f);
    skillTurnCount = 0;
    // An enemy that is still alive keeps its index and, with the count at 0, begins again with its
    // first skill. After the last of the list the index returns to 0, so it stays valid for the
    // next input phase.
    if (!enemy.isAlive() && ++enemyIndex >= enemyCount) enemyIndex = 0;
}

// Shifts the whole floor, not the enemy. With a window 640 wide and an enemy 100 wide whose left
// edge is at 400, its middle is at 450, and the floor moves by 320 - 450 = -130. The enemy's
// position is taken as its left edge, and floor and world as equally scaled.
void SkillDebugScene::moveToMiddle(EnemyLayer* enemy) {
    if (!enemy) return;
    FloorLayer* floor = battleLayer->getAreaLayer()->getFloorLayer();
    const float left = enemy->getParent()->convertToWorldSpace(enemy->getPosition()).x;
    const float middle = left + enemy->getContentSize().width * 0.5f;
    const float window = engine::Director::getInstance()->getWinSize().width;
    floor->setPositionX(floor->getPositionX() + window * 0.5f - middle);
}

}  // namespace Battle

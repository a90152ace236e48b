#pragma once

#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <vector>

namespace Drelm::Framework::Battle {
class Message;
}

enum class SkillEffectPlace : int;

namespace Battle {

class EnemyLayer;
class FloorNode;

// The enemies of a floor, side by side. It leads them through what they do together: they appear, take
// damage, die, flee and change their form. While they do, the battle stays in its state.
class FloorLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;

    static FloorLayer* create(FloorNode* floor);
    bool init(FloorNode* floor);

    const std::vector<EnemyLayer*>& getEnemyLayers() const { return enemyLayers; }
    EnemyLayer* getEnemyLayerAtIndex(int index) const;  // of the enemy, from 1; null without one
    void arrangementEnemyLayers();
    void updateTargetCircle();
    virtual bool isAllHiddenLayer() const;  // also when there are none

    // An effect over an enemy
    void addEffectLayer(EnemyLayer* enemy, Node* effect, SkillEffectPlace place);
    void addEffectLayer(EnemyLayer* enemy, Node* effect);

    void startDamageAnimation(float seconds = 0.5f);

    // Music: the boss's, and from some point of the battle that of its last stand
    void playBossBattleBgm();
    void playBossLastBattleBgm();
    virtual void onContinuePlayBossBattleBgm();
    void startFadeBGM(float seconds);
    void updateFadeBGM(float seconds);
    void endFadeBGM();
    void update(float seconds) override { updateFadeBGM(seconds); }

private:
    using Enemies = std::vector<EnemyLayer*>;

    void registerBattleState();
    void startAppearing();
    void after(float seconds, std::function<void()> action);
    // Starts them one shortly after the other.
    void startEach(const Enemies& enemies, float delay, void (FloorLayer::*start)(EnemyLayer*));

    void onSelectEnemy(Message* message);
    void onEnemyDrop();
    void onEnemyDamageUpdate();
    void startEnemyDeadAnimations();
    void showDeadList();
    void startDying(EnemyLayer* enemy);
    void onDeadAnimationEnd(Ref* enemy);
    void showNextDeadSkill();
    void onSkillNameEnd(EnemyLayer* enemy, bool close);
    void startEnemyEscapeAnimations();
    void startEscaping(EnemyLayer* enemy);
    void onEscapeAnimationEnd(Ref* enemy);
    void startChangeFormAnimations();
    void startChangingForm(EnemyLayer* enemy);
    void startChangeFormSkill(Message* message);
    void onChangeFormAnimationEnd(Ref* enemy);

    FloorNode* floorNode = nullptr;
    Enemies enemyLayers;  // children, in the floor's order
    // Whose animation is still to come or under way
    Enemies changingForm, dying, dyingWithSkill, escaping;
    // They hold the battle in its state.
    std::shared_ptr<void> deathHold, escapeHold, formHold;

    bool fading = false, canPlayLastBattleMusic = false;
    float fadeSeconds = 0, fadeElapsed = 0;
};

}  // namespace Battle

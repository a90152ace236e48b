#pragma once

#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::Battle {
class Message;
}
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}

class EnemyDamageLabel;
class PluralEnemyDamageLabel;

namespace Battle {

class EnemyHpGauge;
class EnemyNode;
class FloorLayer;
class StatusEffectUpdater;
struct DamageInfo;

// One enemy on the screen: its picture, hit points and turns, what hits it, how it comes and goes. A tap on
// it chooses it as the party's target. It decides nothing. Its gauge, labels and target marker are children
// of the floor's layer, so that they lie over all enemies.
class EnemyLayer : public engine::Layer,
                   public Drelm::Framework::Battle::IStateDelegate,
                   public Drelm::Framework::UI::IUILayerDelegate,
                   public ITouchEventDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    using UILayer = Drelm::Framework::UI::UILayer;
    using Done = std::function<void()>;
    enum ViewState { Created = 0, Shown = 1, Dying = 2, Escaping = 3, Gone = 4 };

    static EnemyLayer* create(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss);
    EnemyLayer();
    virtual bool init(EnemyNode* enemy, int index, FloorLayer* floor, bool isRaidBoss);
    ~EnemyLayer() override;

    EnemyNode* getEnemyNode() const { return enemyNode; }
    int getEnemyNodeIndex() const;
    EnemyHpGauge* getEnemyHpGauge() const { return hpGauge; }
    int getSize() const;  // 15, 20, 30 or 60 of the floor's 60 columns
    Size getEnemySize() const;
    Vec2 getWorldPos() const;  // of the middle
    bool isAliveEnemy() const;
    bool isExistDamage() const { return existDamage; }
    bool isVisibleLayer() const { return viewState == Shown || viewState == Dying || viewState == Escaping; }
    bool hasChangeFormState() const;
    void setTouchId(int id) { touchId = id; }  // which touch events are for it

    // Its place, gauge and statuses
    void adjustUiPos();
    void coordinateImageHeight();
    void changeEnemyViewTotalWar(engine::Sprite* sprite);
    virtual void SetHpGauge();
    void resetGaugeState();
    void updateStatus();
    void updateStatusIcon();
    void updateEnemyTurn();
    void hideHPGaugeEffects();
    void recalcPanelBreakHpPreview();
    void updatePanelBreakHpPreview(int points);
    void showEnemyAttackAlertAnimation();
    void hideEnemyAttackAlertAnimation();
    void showEnemySkillTriggerIcon();
    void startSwaySlowly();
    void stopSwaySlowly();
    void checkSwaySlowly();
    virtual void beginPlayerInput();
    void onRefreshTurnInfoView();
    void update(float seconds) override;

    // What it calls out
    void showSkillName();
    void closeSkillName();
    bool skipEnemySkillMessageAnimation() { return false; }

    // EnemyLayerAnimations.cpp: it comes and goes. Each calls back once, at its end.
    void startAppearAnimation(float delay, bool isBoss);
    void startAppear();
    void startDeadAnimation(Done done);
    bool isFinishDeadAnimation() const;
    void startEscapeAnimation(Done done);
    void onCollectDropItem(float seconds, Vec2 target);                // a point of the world
    void startChangeFormAnimation(Done done);                          // to the next gauge
    void startChangeFormAnimation(Done done, int unitId, int skinId);  // by a skill; -1 for none
    void OnEventCallback(Node* layer, const std::string& name) override;
    void resurrection(std::function<void(EnemyLayer*)> done);

    // EnemyLayerTouch.cpp: the player's target, and what the finger asks for
    void setTargetSprite(bool on);
    bool isTargetCircleVisible() const;
    void showSelectTarget();
    void hideSelectTarget();
    bool isTochedLayer(Touch* touch) const;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    virtual void onTouchEventReceived(Ref* sender, const engine::Value& value);
    virtual void updateLongTouched(float seconds);
    void showEnemyStatus();
    void hideEnemyStatus();

    // EnemyLayerDamage.cpp
    virtual void addDamageHpGauge(long long damage);
    void setDamageAnimation(const DamageInfo& info, int reserved, long long shown, bool isExtra);
    void setDamageAnimation(const DamageInfo& info, int reserved);
    void setDamageAnimation(const DamageInfo& info);
    void setDamageNoLabelAnimation(const DamageInfo& info);
    void showVirusDamage(long long damage);
    bool canInvokeSkillReflect(const DamageInfo& info) const;
    void startDamageAnimation(float seconds);
    void endEnemyDamageAnimation();
    void clearDamageLabel();
    void startHitEffect();
    void startDamageEffect();
    void showAttackEffect();
    void showHeal(long long points);
    virtual void suddenDeath();  // without an attack

protected:
    RefPtr<UILayer> skillMessageLayout;  // in the battle's scene
    virtual EnemyHpGauge* makeHpGauge(int type, int color, int further) const;
    void showGaugeValues();  // as they are, without moving there

private:
    void registerBattleState();
    void readFormStatuses();
    std::string getSpeakerName() const;
    void showPicture(engine::Sprite* sprite, int unitId, int skinId);
    void fitPicture(engine::Sprite& sprite) const;
    engine::Sprite* getPicture() const;
    void updateAttackAlert();
    void placeTargetCircle();
    void twice(void (EnemyLayer::*action)());  // now and a second later
    void play(const char* timeline);
    void lieDown();

    void onEndCCBIAnimation(const std::string& name);
    void showDeadAnimation();
    void endDeadAnimation();
    void showEscapeAnimation();
    void endEscapeAnimation();
    void setDropEggSprite();
    void playDropLoopAnimation();
    void endDropAnimation();
    void startGaugeBreak(int formerUnit, int formerSkin, const char* timeline);
    void changeCharacter(UILayer* gaugeBreak);
    void endChangeForm();

    FloorLayer* floorLayer = nullptr;
    EnemyHpGauge* hpGauge = nullptr;  // in the floor's layer, as are the next three
    UILayer* targetCircle = nullptr;  // made when first needed
    bool targetCircleLeaves = false;  // it still fades out, or is gone
    EnemyDamageLabel* damageLabel = nullptr;
    PluralEnemyDamageLabel* pluralDamageLabel = nullptr;
    UILayer* enemyLayout = nullptr;  // null without its file, as all layouts here
    UILayer* dropItemLayout = nullptr;
    UILayer* attackAlertLayout = nullptr;
    RefPtr<StatusEffectUpdater> statusEffectUpdater;
    Done deadCallback, changeFormCallback, escapeCallback;
    std::shared_ptr<void> formHold;  // holds the battle while the form changes

    EnemyNode* enemyNode = nullptr;
    int enemyIndex = 0;  // in its floor, from 0
    int touchId = 0;
    ViewState viewState = Created;
    bool raidBoss = false, bossAppear = false, deadAnimationFinished = false, existDamage = false;
    // A status or skill lends it the look of this unit or skin; -1: none
    int formUnitId = -1, formSkinId = -1;
    bool keepFormIds = false;

    bool longTouchArmed = false, statusShown = false;
    float longTouchTime = 0;
};

}  // namespace Battle

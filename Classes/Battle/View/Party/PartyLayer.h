#pragma once

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <vector>

class Block;
class PartyHpGauge;
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class AttackGaugeLayer;
class CountDownBalloon;
class PartyNode;
class UnitLayer;
class UnitNode;

// The party above the board: a panel for each unit, the one whose turn it is in front, their common hit
// points, what the turn's taps have earned, and the buttons that skip a tap or the show of an attack.
class PartyLayer : public engine::Layer,
                   public Drelm::Framework::Battle::IStateDelegate,
                   public Drelm::Framework::UI::IUIInputDelegate,
                   public ITouchEventDelegate,
                   private StatusConditionManager::Display {
public:
    using Message = Drelm::Framework::Battle::Message;

    // The kind that this player and this program need. Without a party it is empty.
    static PartyLayer* create(PartyNode* party);
    ~PartyLayer() override;
    virtual bool init(PartyNode* party);

    virtual void adjustChildrenLayout();
    virtual void setHpBarMargin(float points);

    // Panels
    const std::vector<UnitLayer*>& getUnitLayers() const { return unitLayers; }  // the attacker first
    UnitLayer* getUnitLayerAtIndex(int index) const;  // of the unit; null without one
    UnitLayer* getCurrentUnitLayer() const { return getUnitLayerAtIndex(currentUnitIndex); }
    int getUiRotationIndex(int index) const;  // from 1; -1 without such a unit
    void hidePuzzleSkilleffect();             // of the board's skills: on all panels, or one less on one
    void hidePuzzleSkilleffect(int index);
    void showFeverEndEffect();

    // Hit points. Damage is only shown at first; the bar falls when the enemies' phase is over.
    Vec2 getHpGaugeWorldPos() const;
    void previewDamageData(long long damage, int color);
    void showDamage(long long damage, int color);
    void onPartyDamageUpdate(Message* message = nullptr);
    void onPartyDamageUpdateImmediately();
    void updateHp();
    void setHealPoint(long long points, bool flash);
    void updateHealPoint();
    void updatePanelBreakHpPreview();
    void showHealEffect(bool overHeal);
    void hideDamageAndHealLabel();

    // What the taps have earned
    void setAttackTotalCount(int count);
    void setAttackTotalCount(const std::vector<DamageController::CountData>& taps, long long attack,
                             int color);
    virtual void resetAttackTotalCount() { setAttackTotalCount(0); }
    void setShowTotalPower(bool on);
    void startDecrementAnimation();
    void decrementAttackCount();
    void decrementAttackCount(int hits);
    virtual void hidePreviewCount();

    // What the crash panels in a previewed chain would give.
    virtual void showPreviewCrashPanelCount(const std::list<Block*>& blocks, bool isAppearing,
                                            BlockAttribute attribute);
    virtual void showPreviewCrashPanelCountDuringCrash(UnitNode* unit, float points);
    virtual void hidePreviewCrashPanelCount();

    // Skipping
    virtual void setSkipButtonEnable(bool on);
    void setSkipButtonDisable() { setSkipButtonEnable(false); }
    void setCountSkipButtonEnable(bool on);  // of the party's attack
    virtual void setSkipTapCallback(std::function<void()> callback) { skipTapCallback = callback; }
    void onSkipButtonTapped(Ref* sender);  // the turn goes on without a tap
    void OnTouchBegan(Touch* touch, Node* node) override;
    static bool canSkipTurn();
    void setMultiEffectSkipCallBack(std::function<void()> callback) { multiEffectSkipCallBack = callback; }
    bool isAttackSkipped() const { return attackSkipped; }
    void skipAttack() { attackSkipped = true; }  // as another player does
    bool autoSkipAttackAnimation = true;         // the player's option
    void onRefreshTurnInfoView() { beginPlayerInput(); }

    // The seconds that the players of a common battle have left
    virtual void balloonSetup(unsigned char count, unsigned char warnFrom);
    virtual void updateBalloonCount(unsigned char count);
    virtual void displayBalloon();
    virtual void hiddenBalloon();

protected:
    virtual void setHpGauge();
    void addHpGauge(PartyHpGauge* gauge);
    virtual void onStartPartyAttack();
    Drelm::Framework::UI::UILayer* getTapSkipLayer() const { return tapSkipLayer; }  // null without its file

private:
    void updateStatusSoon(UnitNode* unit) override;
    void showInvokeAbility(UnitNode* unit, bool bugmaxEffect, bool leaderSkillAbility,
                           bool weaponAbility) override;
    void showSkillBoost(UnitNode* unit, int points) override;
    void registBattleState();
    void playerRotation(bool isAnimated);
    void updatePlayerRotation(float seconds);
    virtual void beginPlayerInput();
    virtual void endPlayerInput();
    void endPartyAttackState();
    void onContinueStateBegin();
    void onContinueStateEnd();
    void onPartyDamaged();
    void onEndHpGaugeAnimation();
    bool correctHp();  // whether it was wrong
    void updatePlayerInput(float seconds);
    void onEnemyAllDead();
    void onPartyEnhance(Message* message);
    void onEnemyToUnitEnhance(Message* message);
    void onPartyStatusUpdated(Message* message);
    void onFeverStart();
    void offer(const char* button);
    void setButtonEnabled(const char* name, bool on);
    void showButton(const char* button);
    void endTouchAnimation(const std::string& timeline);
    void showCrashPanelCountAttack();
    void endCrashPanelCountAttack();
    std::map<UnitNode*, float> getCreditedCrashPoints() const;

    std::vector<UnitLayer*> unitLayers;  // children, as all others
    PartyHpGauge* hpGauge = nullptr;
    PartyNode* partyNode = nullptr;
    AttackGaugeLayer* attackGauge = nullptr;
    CountDownBalloon* countDownBalloon = nullptr;
    Drelm::Framework::UI::UILayer* tapSkipLayer = nullptr;  // null without its file
    int currentUnitIndex = 0;                               // 0: nobody
    long long pendingDamagePreview = -1;                    // -1: none
    float hpBarMargin = 0;
    std::function<void()> skipTapCallback, multiEffectSkipCallBack;
    bool countSkipArmed = false, attackSkipped = false;
    std::map<UnitNode*, float> crashCountDuringCrash;
};

}  // namespace Battle

#pragma once

#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <optional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class DamagePointList;

namespace Battle {

class DamageBarrierStatusNode;
class StatusEffectUpdater;
class StatusIconUpdater;
class UnitNode;
enum class BattleChatMessages : int;

// One unit's panel: wide for the unit whose turn it is, small for those that wait. A tap on it asks for its
// skill, a longer press shows what is known of the unit.
//
// UnitLayer.cpp builds the panel and holds its values and touches, UnitLayerSkill.cpp the skill's gauge,
// UnitLayerBarrier.cpp the wall before the unit, UnitLayerBalloons.cpp what its player says, and
// UnitLayerMarks.cpp what else lies over it for a while.
class UnitLayer : public engine::Layer,
                  public Drelm::Framework::Battle::IStateDelegate,
                  public Drelm::Framework::UI::IUILayerDelegate {
public:
    using UILayer = Drelm::Framework::UI::UILayer;
    using Message = Drelm::Framework::Battle::Message;

    UnitLayer();
    ~UnitLayer() override;
    static UnitLayer* create(UnitNode* unit);
    virtual bool init(UnitNode* unit);

    UnitNode* getUnitNode() const { return unitNode; }
    int getIndex() const;  // in the party, from 1
    int getViewIndex() const;
    void setViewIndex(int index);  // 1: in front
    Vec2 getWorldPos() const;

    // This player moves the unit; a tap may ask for its skill.
    virtual bool getControlUnit() const { return controlUnit; }
    virtual void setControlUnit(bool on) { controlUnit = on; }
    virtual void setShortTouchEnabled(bool on) { shortTouchEnabled = on; }
    virtual bool isShortTouchEnabled() const { return shortTouchEnabled; }

    // The two looks
    void changeAttacker(bool isAnimated);
    void changeWait(bool isAnimated);
    void resetAttackerNode() { dress(attacker); }  // when the unit looks different, or is another one
    void resetWaitNode() { dress(waiting); }
    void resetTurnIcon();
    void resetCPCountImage();
    void resetSkillMaxImage();
    void resetChargeGaugeUI();

    void setOwnerName(const std::string& name);
    void updateStatus();  // its values or statuses have changed
    void updateStatusIcon();
    virtual void updateLabels();
    virtual void updateSkillOkLabel();
    void updateSkillGauge();
    void update(float seconds) override { updateSkillGauge(); }
    void showSkillBoost(int count);  // so many points came at once

    void showDamageEffect(long long damage, int attribute);
    void clearDamageLabels();

    // What the unit's player says; a text goes by itself, a stamp stays until the next message. And that he
    // is still thinking.
    virtual void showMessage(BattleChatMessages message);
    void closeMessage();
    bool isShowMessage() const;  // a text
    void showThinkingBalloon();
    void closeThinkingBalloon();
    bool isShowThinkingBalloon() const { return thinkingBalloonShown; }

    // What the unit's crash panels give: counted already, and about to be
    void showPreviewCrashPanelCount(float credited, float added, bool isAppearing);
    void hidePreviewCrashPanelCount(bool isAnimated);
    void showCrashPanelCountAttack(float count);
    void endCrashPanelCountAttack();

    // Marks
    void showInvokeAbility(bool bugMax, bool leaderSkill, bool weapon);  // it has come into force
    void startPuzzleSkillEffect();                                       // its skill acts on the board
    void hidePuzzleSkillEffect();                                        // one skill less
    void stopPuzzleSkillEffect();
    virtual void attackExtraDamageFrame();
    void showFeverEndEffect();
    UILayer* getDamageBarrier() const { return damageBarrier; }

    virtual void beginPlayerInput();
    virtual void endPlayerInput() {}
    void onRefreshTurnInfoView() { beginPlayerInput(); }
    void setTouchDisable();
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    struct Look {  // the panel in front, or the waiting one
        UILayer* node = nullptr;
        UILayer* skillItem = nullptr;
        engine::Sprite* skillGauge = nullptr;
        const char* gaugeFrame = nullptr;
        Vec2 gaugePosition;
        Size gaugeSize;
        Rect gaugeRect;
    };
    void setUpLook(Look& look, const char* file, const char* gaugeFrame);
    void dress(Look& look);
    void setThumbnail(UILayer* layout);
    void takeLook(Look& shown, Look& hidden, Size size);
    UILayer* addLayout(const char* file, Vec2 place, int z);
    void registBattleState();
    void setValueRow(UILayer* rows, const char* value, const char* bonus, const std::string& key, int limit);
    bool isInside(Touch* touch) const;
    std::string element() const;  // "Fire"
    int number(const char* name) const;

    struct SkillCharge {
        int points = 0, maximum = 0;  // of the skill that the gauge shows
        int ready = 0;                // skills, or stages of a growing one
        int missing = 0;              // points until the next is ready
        bool operator==(const SkillCharge& other) const;
    };
    SkillCharge getSkillCharge() const;
    int countSkills() const;
    bool isSkillGrowing() const;
    void fillGauge(Look& look, float rate);
    void endGaugeMax();
    void showMissingPoints();
    void setSkillItem(Look& look);
    void playOnSkillItems(const std::string& timeline);
    void setChargeGauge();
    void updateChargeGauge();
    void updateChargeSkillOkLabel();

    void setAbilityLayer();
    void updateCPCountLabels(float value);
    float besideThumbnail() const;
    void setGlow(bool on);
    virtual void updateProvocationMarker(Message* message);
    virtual void updateExtraDamageFrame(Message* message);
    UILayer* addFrame();

    virtual void setBarrier();
    virtual void updateBarrier(Message* message);
    virtual void updateBarrierSize();
    virtual void updateBattleStart();
    virtual void updateAppearEnemy();
    void showBarrier(bool on);
    void raiseBarrier(DamageBarrierStatusNode& barrier);
    void playAppearance(const DamageBarrierStatusNode& barrier);

    UILayer* getBalloon(int viewIndex, const char* name) const;
    void closeBalloons(int viewIndex);
    void OnChatCloseSchedule(float seconds) { closeMessage(); }

    UnitNode* unitNode = nullptr;
    bool controlUnit = true, shortTouchEnabled = true, longPressFired = false;
    Look attacker, waiting;
    std::optional<SkillCharge> shownSkillCharge;  // nothing: draw it anew
    bool skillGaugeMax = false;                   // it shines
    bool chargeGrowthComplete = false;            // the last stage was announced
    bool barrierFloorPending = false, battleStartedOnFirstFloor = false;
    int messageBalloonSide = -1;  // the view index at the last message; -1: there was none
    bool thinkingBalloonShown = false;
    float crashPanelAttackCount = 0, crashPanelPreviewCount = 0;
    int puzzleSkillEffectCount = 0;

    // Children; null without their files
    UILayer *turnIcon = nullptr, *skillMaxLayer = nullptr, *crashPanelCountLayer = nullptr;
    UILayer *abilityInvokeOverlay = nullptr, *bugMaxInvokeOverlay = nullptr, *leaderInvokeOverlay = nullptr,
            *weaponInvokeOverlay = nullptr;
    UILayer *thinkingBalloon = nullptr, *damageBarrier = nullptr;
    UILayer *chargeGauge = nullptr, *skillLvUpLayer = nullptr, *skillUpLayer = nullptr;  // of growing skills
    std::vector<UILayer*> chargeMeters;  // in the charge gauge
    DamagePointList* damagePointList = nullptr;
    RefPtr<StatusIconUpdater> skillIconUpdater, abilityIconUpdater;
    RefPtr<StatusEffectUpdater> statusEffectUpdater;
    // Null while they aren't shown
    UILayer *provocationMarker = nullptr, *extraDamageFrame = nullptr;
    bool provocationMarkerShown = false, extraDamageFrameShown = false;  // not on their way out
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/View/Effect/PuzzleSkillTimetable.h"
#include "libs/framework/Battle/State.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

class EffectLayer;
class UILayerPool;
struct BurstBlockInfo;
enum class SkillEffectPlace : int;
namespace Drelm::Framework::Battle {
class Message;
}
namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class CharacterNode;
class EnemyLayer;
class FloorLayer;
class PartyLayer;
class UnitLayer;
class UnitNode;

// Shows what happens in the battle, over the board and the enemies: who strikes whom, and how hard. The
// battle waits until it has been seen.
//
// What players must see one after the other goes into a queue. How to add one:
// - an EffectType, and its row in BattleEffectQueue.cpp, with the function that shows it;
// - a handler that puts the message's records into the queue (`queue`), and its row in BattleEffectLayer.cpp.
//
// That function gets a Hold. Whatever it starts keeps a copy: `play`, `playChain` and `after` do. When the
// last copy has gone, however that comes, the next entry is shown. So it may also return at once.
class BattleEffectLayer : public engine::Layer, public Drelm::Framework::Battle::IStateDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    using DamageList = std::vector<DamageInfo>;
    using Hold = std::shared_ptr<void>;  // the battle waits while a copy is there

    // The names are the rules' own.
    enum class EffectType {
        PARTY_STATUS,  // icons are read again
        ENEMY_STATUS,
        UNIT_TO_ENEMY_DEBUFF,
        ENEMY_TO_UNIT_DEBUFF,
        PARTY_HP_DAMAGE,
        ENEMY_VIRUS,
        PARTY_SKILL_ATTACK,
        HEAL,
        ENEMY_HEAL,
        ENEMY_COLOR_GAIN_INVOKE,
        PARTY_CURE_BAD_STATUS,
        PARTY_HP,
        PARTY_ENHANCE,
        ENEMY_ENHANCE,
        ENEMY_SUICIDE_SKILL = 15,
        PARTY_SUICIDE_SKILL,
        CHANGE_FEVER_GAUGE,
        REMOVE_ENHANCEMENT,
        CHANGE_HP_GAUGE,
        ENEMY_RESURRECTION,
        ENEMY_EMOTIONAL_EXPRESSION,
        ENEMY_HACKING,
        TAP_HACKING,
        FEVER_GAUGE_HUNGUP,
        UNIT_TO_ENEMY_DELAY_TURN,
        PLAY_ANIMATION,
        UNIT_TRANSFORM,
        UNIT_TRANSFORM_CANCEL,
        ENEMY_GUTS,
        ENEMY_GUTS_CANCEL,
        ENEMY_TOLERANCE_DELAY_TURN,
        UNIT_SKILL_DELAY_TURN,
        UNIT_TOLERANCE_SKILL_TURN_DELAY,
        DROP_BLOCK,
        INFLUENCE_FIELD,
    };
    struct EffectData {
        static constexpr const char* kNoEffect =
            "BATTLE_DUMMY_EFFECT";                           // enemies only read their statuses again
        static constexpr int kVirusHeal = 5, kOverHeal = 6;  // a heal's damageType
        EffectType type;
        DamageList infos;
        long long invokeId = -1;  // the same for all that one use of a crash skill does
        CharacterNode* invoker = nullptr;
    };

    BattleEffectLayer();
    ~BattleEffectLayer() override;
    static BattleEffectLayer* create();  // the tutorial's own until its battle is completed
    bool init() override;

    // Shots from a panel at the party, or at the unit in front. The damage is only shown; -1: nothing to
    // show.
    virtual void startExplosionTimeBombShot(Vec2 worldPosition, int damage);
    virtual void startExplosionPoisonShot(Vec2 worldPosition, int damage);
    virtual void startExplosionBombBlockAnimation(Vec2 worldPosition, int unitIndex);  // a crash panel

    // From the next attack on crash skills are shown in short, or not.
    void setIsEnabledAutoSkip(bool on) { wantsAutoSkip = on; }
    void onDebugSettingStatus(Message* message);

    // ---- The queue ----

    void addEffect(EffectData entry);
    // Something is shown, or waits. The board's skills wait for it.
    virtual bool isEffectRunning() const { return !effectQueue.empty() || !hold.expired(); }

    // ---- Playing an effect ----

    // What happens at an event of an effect: once, and at the effect's end at the latest.
    struct Cue {
        std::string event;
        std::function<void()> action;
    };
    // Adds it where its place in the table says, and removes it at its end. Null: all cues come at once. One
    // that loops for ever is cut off.
    void play(EffectLayer* effect, const CharacterNode* target, std::vector<Cue> cues, Hold held);
    // The effect of this id, and what follows it in the table. Each is seen once, or on each record's target
    // where its place is one of theirs. The hit comes at the first event "DAMAGE"; each target's own status
    // is read again at the end. False: there is no such effect; then only the hit has come.
    bool playChain(const std::string& id, const DamageList& records, std::function<void()> hit, Hold held);

    // An effect of this name over the board. Both functions are called, also for an unknown name: at its hit,
    // and at its end.
    virtual void showBlockChangeEffect(const std::string& name, std::function<void()> onHit,
                                       std::function<void()> onEnd);
    // A layout that is shown often, playing from its start; null when it can't be read. It is free for the
    // next when it leaves its parent.
    Drelm::Framework::UI::UILayer* getPlayableEffect(const std::string& file);
    void removePlayableEffectPool(const std::string& file);  // those that play go on
    // A fever's attack as the shots in which it is seen: their values add up to the record's.
    static DamageList splitIntoShots(const DamageInfo& record);
    // In points, how far hits spread over an enemy of this size
    static int getShakeSize(int enemySize);
    // Panels whose time is up hit the party. The damage is only shown.
    virtual void explosionTimeBombBlock(int damage, const std::vector<BurstBlockInfo>& bombs,
                                        std::function<void()> onEnd);

protected:
    virtual bool isAutoSkipWanted() const;  // as the battle begins

private:
    // BattleEffectQueue.cpp
    using Show = void (BattleEffectLayer::*)(const EffectData& entry, Hold held);
    static Show showOf(EffectType type);
    void showNext();
    void endEffect();
    void queue(EffectType type, const Message& message);  // with its records
    // Holds the battle and leads on: the function comes when the last copy has gone, and only then is the
    // battle given back.
    Hold holdThen(std::function<void()> then);
    // Particles: they stay, or fly from one point of the world to another.
    void emit(const std::string& file, Vec2 place);
    void emit(const std::string& file, Vec2 from, Vec2 to, float seconds);
    void stand(EffectLayer* effect, const CharacterNode* target);
    Node* halfFor(const EffectLayer& effect);
    void updateStatusOf(const DamageList& records);
    struct Ending;
    std::deque<EffectData> effectQueue;  // the first one is being shown

    // The shows. Where nothing is said they play the first record's effect on the records' targets.
    void updateStatuses(const EffectData& entry, Hold held);
    void showOnTargets(const EffectData& entry, Hold held);

    // BattleEffectLayerEnemyAttack.cpp
    void onEnemyAttackEffect(Message* message);
    void startEnemyAttackEffect(const DamageList& records, const std::string& animation);
    void startEnemyAttackEffectSequential(std::deque<DamageInfo>& list, bool isFirst, Hold held);
    void startEnemyAttackEffectParallel(Hold held);
    void startEnemyAttackSpreadEffect(Hold held);
    void playEnemyAttackSpreadDamageEffect(Hold held);
    void shootUnit(const DamageInfo& record, float windUp, std::function<void()> then, Hold held);
    UnitLayer* struckPanel(const DamageInfo& record) const;
    bool didHitEnemyAttackEffect(const DamageInfo& record);  // false when the unit's wall took the hit
    void endEnemyAttackEffect();
    bool hitBarrier(const DamageInfo& record);  // false without one that stands
    void updateBarrier(const DamageInfo& record);
    void startEnemyCounterSkillEffect();
    void showCounterIconEffect(std::function<void()> done, Hold held);
    void showAngryIconEffect(const CharacterNode* enemy, std::function<void()> done = nullptr,
                             Hold held = nullptr);
    void startEnemyReflectAttackEffect();
    void showEnemyReflectWallEffect(Hold held);
    void startEnemyReflectAttackEffectSequential(Hold held);
    void endEnemyAnswer();
    void startPlayerCounterSkillEffect();
    void nextPlayerCounterSkillEffect(Hold held);
    std::deque<DamageInfo> enemyAttackInfos, enemyCounterInfos;  // still to fly
    std::deque<DamageInfo> reflectAttackGroups;                  // likewise, enemy by enemy
    DamageList reflectAttackInfos;
    std::deque<DamageInfo> playerCounterInfos;
    bool isPlayerCounterRunning = false;

    // BattleEffectLayerHeals.cpp
    void onHeal(Message* message);
    void showAfterAttack(const EffectData& entry, float delay);
    void showEffectsAfterAttack();
    void onHealInstant(const DamageInfo& record);
    void startDamageTriggeredHealEffect();
    void onEnemySkillEnd();
    void showHealEffect(const EffectData& entry, Hold held);
    void showHeal(const DamageInfo& heal);
    void showVirusCompilerTargetEffect(Hold held);
    void onPartyDamaged(Message* message);
    void showPartyHPDamageEffect(const EffectData& entry, Hold held);
    void showDamageOfParty(long long damage);
    void showPartySuicideSkillEffect(const EffectData& entry, Hold held);
    void showPartyHPEffect(const EffectData& entry, Hold held);
    void onUnitAngerHpEffect(Message* message);
    void showEnemyHealEffect(const EffectData& entry, Hold held);
    void onEnemyColorGain(Message* message);
    void startEnemyColorGainEffect();
    std::vector<EffectData> effectsAfterAttack;          // come when the skills have struck
    std::vector<EffectData> damageTriggeredHealEffects;  // come when the enemy has acted

    // BattleEffectLayerGauges.cpp
    void onChangeGauge(Message* message);
    void startChangeGaugeEffect(const EffectData& entry, Hold held);
    void playAt(const std::string& id, Vec2 worldPosition, Hold held);
    Vec2 gaugePosition(EffectType type) const;
    void changeGauge(EffectType type, long long value);

    // BattleEffectLayerFields.cpp
    void playOverField(EffectLayer* effect, bool isClipped, std::function<void()> done, Hold held);
    void startPlayAnimation(const EffectData& entry, Hold held);
    void showInfluenceFieldEffect(const EffectData& entry, Hold held);
    void updateInfluenceField();
    void onEnemiesAppear(Message*) { updateInfluenceField(); }
    std::string shownFields;
    engine::Color3B unlitDisk;  // as the ground's layout has it

    // BattleEffectLayerBoard.cpp
    void onBlockBurstEnd(Message* message);
    void showAttackTotalSoon(std::size_t taps);
    void startChangeBombRangeEffect(Message* message);
    void startDropBlockEffect(const EffectData& entry, Hold held);
    void onExplosionBombBlock(Message* message);
    void shootParty(Vec2 place, const std::vector<UnitLayer*>& units, int color, int damage);
    void explode(BurstBlockInfo bomb, int damage);
    static float fillBombItem(Drelm::Framework::UI::UILayer& card, const UnitNode& unit);
    void flyToUnit(Drelm::Framework::UI::UILayer* card, int unitIndex, Hold held);

    // BattleEffectLayerEnemies.cpp
    void onEnemyDamaged(Message* message);
    void showEnemyVirusEffect(const EffectData& entry, Hold held);
    void onSuicideSkill(Message* message);
    void showEnemySuicideSkillEffect(const EffectData& entry, Hold held);
    void onSkillDecreaseHp(DamageInfo record);
    void onEnemyResurrection(Message* message);
    void startEnemyResurrection(const EffectData& entry, Hold held);
    void onEnemyEmotionalExpression(Message* message);

    // BattleEffectLayerAttack.cpp
    struct PlayerAttack;
    using AttackPtr = std::shared_ptr<const PlayerAttack>;
    void onPlayerAttackEffect(Message* message);
    void startPlayerAttackEffect(DamageList hits);
    void setPlayerAttackAnimation(const AttackPtr& attack, int previousViewIndex, int position);
    void setPlayerAttackSkipAnimation(const AttackPtr& attack, int position);
    void onFeverAttackEffect(const DamageList& records);
    void startFeverAttackEffect();
    std::deque<DamageInfo> feverAttackInfos;  // still to be shot
    bool isFeverAttackRunning = false;
    void hitEnemies(const DamageList& records, float delay);
    void shootEnemy(const DamageInfo& record, float delay);
    void strike(Vec2 place, const DamageInfo& record);
    void hitEnemy(const DamageInfo& record);
    void hitAllEnemies(const DamageList& records);
    void showExtraDamage(const DamageList& records, bool isForAll);
    void atEvent(Drelm::Framework::UI::UILayer* effect, const std::string& event,
                 std::function<void()> action);
    void flash(Vec2 place, int color, bool isLarge);  // a point of the world, as below
    void burst(Vec2 place, int color);                // of a skill's element

    // BattleEffectLayerSkillAttack.cpp
    void startPlayerAttackSkillEffect(DamageList records, float delay);
    void nextPlayerAttackSkillEffect();
    void playAttackSkill(const DamageList& records, std::function<void()> next, Hold held);
    // On one target after the other, each from the "NEXT" of the one before. Without an id each plays its
    // own.
    void playOneByOne(const std::string& id, DamageList records, std::function<void(const DamageInfo&)> hit,
                      std::function<void()> next, Hold held);
    void showPartySkillAttackEffect(const EffectData& entry, Hold held);
    void showEnemyGauges(bool on);
    std::deque<EffectData> attackSkillEffects;  // still to be shown
    int attackSkillsToCome = 0;                 // with those that wait for their time
    bool isAttackSkillRunning = false;          // its "NEXT" hasn't come
    bool isAttackSkillEffectHeld = false;       // something else goes first

    // BattleEffectLayerPuzzleSkills.cpp
    void onPartyAttackBegin();
    void onInvokePuzzleSkill(Message* message);
    bool collectPuzzleSkill(EffectType type, const Message& message, const DamageList& records,
                            CharacterNode* invoker);
    void startSmartDamageDisplay();
    void startSmartDamageDisplaySkip();
    void completePuzzleSkills();
    void combineSkillEffects();
    static std::vector<PuzzleSkillTimetable::Use> usesOf(const std::vector<EffectData>& effects);
    void showPuzzleSkills(const char* name, const std::vector<EffectData>& effects,
                          const PuzzleSkillTimetable& times);
    bool beginPuzzleSkill(long long invokeId);
    void showPuzzleSkillEffect(const EffectData& effect, std::size_t record);
    void setEffectPlace(EnemyLayer* enemy, Node* effect, SkillEffectPlace place);

    // BattleEffectLayerTotals.cpp
    void sumDamage(const DamageList& records);
    void showTotalDamageForAllEnemies();
    void showTotalExtraDamageForAllEnemies();
    void showTotalDamage(const CharacterNode* target, long long amount);
    void showTotalExtraDamage(const CharacterNode* target, long long amount);

    // BattleEffectLayerBlockBreak.cpp
    void onInvokeBlockBreakSkill(Message* message);
    void fly(Vec2 from, Vec2 to, int color, float seconds, std::function<void()> land);
    float emitBreakBlockEffect(const std::vector<Vec2>& places, const CharacterNode* invoker);
    void hitBySkill(DamageList records);

    // BattleEffectLayerEnhance.cpp
    void showPartyEnhanceEffect(const EffectData& entry, Hold held);
    void playPartyEnhanceEffect(const std::string& id, const DamageList& all, DamageList remaining,
                                Hold held);
    void showEnemyEnhanceEffect(const EffectData& entry, Hold held);
    void showPartyCureBadStatusEffect(const EffectData& entry, Hold held);
    void showRemoveEnhancementEffect(const EffectData& entry, Hold held);

    // BattleEffectLayerStatuses.cpp
    void onSkillEffect(Message* message);
    void onPartyCureBadStatus(Message* message);
    void onStatusChanged(Message* message);
    static void delaySkills(const DamageList& records);
    void showEnemyToUnitDebuffEffect(const EffectData& entry, Hold held);
    void showUnitToEnemyDebuffEffect(const EffectData& entry, Hold held);
    void showBlockToUnitDebuffEffect(const std::vector<BurstBlockInfo>& panels);
    void startEnemyHacking(const EffectData& entry, Hold held);
    void startTapHacking(const EffectData& entry, Hold held);
    void showUnitToEnemyDelayTurnEffect(const EffectData& entry, Hold held);
    void showEnemyToleranceDelayTurnEffect(const EffectData& entry, Hold held);
    static void addSparks(const EffectLayer& effect, const std::string& place, const std::string& file);
    EffectLayer* showAtTurn(const EnemyLayer& enemy, const std::string& id, Vec2 offset);
    void glowOn(const DamageList& records, Hold held = nullptr);
    void glow(Vec2 place, bool isHarm);

    // BattleEffectLayerTransform.cpp
    void startUnitTransformEffect(const EffectData& entry, Hold held);
    void transform(const DamageInfo& record);

    static constexpr float kFlight = 0.13333334f;  // of a shot, seconds
    static engine::Color3B shotColor(int color);
    void launch(const std::string& layout, Vec2 from, Vec2 to, float delay);
    void after(float delay, std::function<void()> action, Hold held = nullptr);  // null: the shared one
    Hold holdBattle();  // one for all that is shown at the same time

    PartyLayer* party() const;
    UnitLayer* panelOf(const CharacterNode* unit) const;
    static int viewIndexOf(const CharacterNode* unit);  // 0 for others
    EnemyLayer* layerOf(const CharacterNode* enemy) const;
    FloorLayer* floor() const;
    void lightAttackBack();  // behind the enemies, until the party has struck

    std::weak_ptr<void> hold;
    std::map<std::string, std::unique_ptr<UILayerPool>> playableEffectPool;
    std::map<const CharacterNode*, long long> totalDamages, totalExtraDamages;  // of the attack under way

    // The party's attack
    bool wantsAutoSkip = true;                      // the player's option: crash skills are shown in short
    bool isEnabledAutoSkip = true;                  // so in this attack
    int burstAttackBlockCount = 0;                  // panels that the turn's taps have broken
    int burstHealBlockCount = 0;                    // and hearts
    std::vector<EffectData> puzzleSkillEffects;     // in the order in which they are shown
    std::vector<CharacterNode*> pendingCutinUnits;  // who have used their skills
    std::set<long long> startedEffectInvokeIds;     // uses of which something has been seen
    bool isDisplayStarted = false, isSkipStarted = false;
    std::map<std::pair<const CharacterNode*, const CharacterNode*>, long long> cpDamages;  // target, unit
};

}  // namespace Battle

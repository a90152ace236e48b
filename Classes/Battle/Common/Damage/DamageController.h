#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Damage/OneTapAttackPointData.h"
#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "libs/framework/Battle/State.h"

#include <functional>
#include <list>
#include <map>
#include <string>
#include <utility>
#include <vector>

class Block;

namespace Battle {

class BattleManager;
class CharacterNode;
class DamageUpStatusNode;
class EnemyNode;
class UnitNode;

// Turns what bursts on the board, skills and enemies' actions into damage and healing: works the hits out,
// applies them, and tells the battle in messages. One for each battle; the manager owns it.
//
// Each subject has a file of its own beside this one.
class DamageController : public Drelm::Framework::Battle::IStateDelegate {
public:
    // A crash panel has broken: its unit's crash skill comes after the party's attack.
    struct CrashSkillUserInfo {
        UnitNode* unit = nullptr;
        int count = 0;  // the panel's size
        float rate = 0;
    };
    // What the gauge shows beside a count
    enum class CountType { Normal, ColorBonus, WeakColor, ColorBreak, Laser, PowerUp, PowerDown };
    using CountData = std::pair<int, std::vector<CountType>>;
    using DamageList = std::vector<DamageInfo>;
    using DamageFunction = std::function<long long(CharacterNode* attacker, CharacterNode* target)>;
    // True when the skill is strong against the target; fills both values.
    using AntiFunction = std::function<bool(CharacterNode* attacker, CharacterNode* target,
                                            long long& hitValue, long long& otherValue)>;
    using HitFunction = std::function<DamageInfo(CharacterNode* attacker, CharacterNode* enemy)>;
    using DefenseMap = std::map<int, long long>;  // left of each enemy's defence, by its index

    static DamageController* createInstance();
    virtual ~DamageController();
    void registerStateDelegates(BattleManager* manager);

    // --- The taps of a turn (TapPoints.cpp). After each tap the scene calls the first three in this order.
    virtual void entryBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts);
    virtual void entryOneTapCrackStatusSkill(const std::vector<BurstBlockInfo>& bursts);
    virtual void entryOneTapDamageAndHeal(const std::vector<BurstBlockInfo>& bursts, int tapIndex);
    virtual void entryFeverBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts);
    virtual void sendBurstBlockInfoMessage(std::vector<BurstBlockInfo> bursts);
    _OneTapAttackPointData createOneTapAttackPointData(const std::vector<BurstBlockInfo>& bursts);
    CountData getCountData(const std::vector<BurstBlockInfo>& bursts);
    std::vector<CountData> getAllTapsCountData();
    int getAllTapsTotalAttackBlockCount();
    int getBurstAttackBlockCount() { return getAllTapsTotalAttackBlockCount(); }
    static float getDamageMultiplierBasedOnCounts(int count);
    static long long getDamageBasedOnCounts(long long base, int count);
    static long long getDamageBasedOnRelativeCounts(long long base, int count, int previousCount);
    std::pair<UnitNode*, UnitAttackPointData> createNewFormulaUnitAttackPointData(UnitNode* unit,
                                                                                  int tapIndex);
    void recalculateDamageAndHeal();
    void setPartyAttackHeal(long long heal, long long damage, long long appliedDamage);

    // --- Previews (ChainForecast.cpp)
    // What a panel counts for in a tap, as it stands on the board: 1 is a plain one, 0 doesn't count, -1
    // won't break now.
    static float blockToCountRelativeValue(Block* block);
    static float blockToCountRelativeValue(BlockType type, BlockAttribute attribute, BlockType cracker,
                                           float value);
    CountData getPreviewCountData(const std::list<Block*>& chain);  // of the chain that the finger holds
    // What the attack gauge shows for the unit in front.
    static long long getEnhanceCommandDamageOnCounts(long long attack, int count);

    // --- Hearts and harmful panels (TapHeal.cpp)
    int calcVirusPanelDamege(BurstBlockInfo& record);
    int setTimeBombDamage(std::vector<BurstBlockInfo> bombs);
    void AddStaticHealToParty(long long value);
    void AddOverHealToParty(long long value);
    int getBurstHealBlockCount();

    // --- The party's attack (PartyAttack.cpp)
    void beginPartyAttack();
    void onPartyAttack(Message* message);
    void addCrashSkillInvoker(UnitNode* unit, int count);
    const std::vector<CrashSkillUserInfo>& getCrashInvokers() const { return crashInvokers; }
    std::vector<CrashSkillUserInfo> sortCrashSkillInvoker(std::vector<CrashSkillUserInfo> invokers);
    UnitNode* getNextAttacker(std::vector<UnitNode*>& attacked);
    std::vector<UnitNode*> getNormalAttackAttackerList();
    DefenseMap createEnemyDefenseMap();
    long long getDefaultUnitToEnemyDamage(UnitNode* unit, EnemyNode* enemy, long long attack, float rate,
                                          DefenseMap& defenses);
    void checkAttackBoosterDamage(long long& damage);
    DamageList getPlayerAttackDamage(UnitNode* unit, HitFunction hit, int count);
    std::vector<EnemyNode*> selectEnemyTarget(std::string keyword);  // nobody calls it yet
    void attackTargetEnemyAllSelect(UnitNode* unit);                 // nobody calls it yet
    long long getPlayerAttackTotalDamage(long long attack, int color, EnemyNode* enemy);

    // --- Fever (FeverAttack.cpp)
    virtual void entryFeverBurstInfo(FeverBurstInfo info);
    void beginFeverAttack();
    void setFeverPoint(int points) { feverPoint = points; }  // for the gauge after the fever
    void setPlayerCount(int count) { playerCount = count; }

    // --- How skills hurt (DamageRules.cpp): one record for each target, not applied yet
    long long getBarrieredDamage(CharacterNode* target, long long damage, CharacterNode* attacker);
    // What barriers, colours and defence leave of a blow: at least 1. The record knows both sides and its
    // colour.
    long long reducedByDefense(const DamageInfo& record, long long damage);
    long long getAbsoluteBarrieredDamage(CharacterNode* target, long long damage, CharacterNode* attacker);
    DamageList doMinusTargetDefense(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                    DamageFunction damage, int color);
    DamageList doMinusZero(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                           DamageFunction damage, int color);
    DamageList doAntiTarget(CharacterNode* attacker, std::vector<CharacterNode*> targets, AntiFunction damage,
                            int color);
    DamageList doAbsorbTargetDamage(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                    DamageFunction damage, int color, double absorbRate, long long& absorbed);
    DamageList doAbsolute(CharacterNode* attacker, std::vector<CharacterNode*> targets, DamageFunction damage,
                          int color);
    DamageList doGravityTargetHp(CharacterNode* attacker, std::vector<CharacterNode*> targets, double rate);
    DamageList doGravityTargetHpToParty(CharacterNode* attacker, std::vector<CharacterNode*> targets,
                                        double rate);

    // --- Skills against enemies (SkillDamage.cpp)
    void AddSkillDamageToEnemy(DamageList& records, bool counter, bool barrier, bool useRate);
    DamageList getNormalAttackToEnemy(UnitNode* unit, std::string targetKeyword, int count,
                                      DamageFunction attack);
    void calcSkillAttackDamageUpStatusRatio(CharacterNode* attacker, DamageInfo& record);
    void calcSkillAttackExtraDamage(CharacterNode* attacker, DamageInfo& record);

    // --- Enemies' attacks, and answers to attacks (EnemyDamage.cpp)
    void onEnemyAttack(Message* message);
    DamageList getNormalAttackToParty(EnemyNode* enemy, std::string targetWords, int count, long long damage);
    DamageList getSkillNormalAttackToParty(EnemyNode* enemy, std::string targetWords, int count,
                                           long long damage, bool colorless);
    void AddSkillDamageToParty(DamageList& records, bool registerCounter, bool applyRate, bool checkBarrier,
                               std::string damageType, bool allowZero);
    void invokeEnemySkill(EnemyNode* enemy);  // the one that it has decided on
    void entrySimpleEnemyAttackEffect(DamageList& records, std::string targetWords);
    void entrySimplePartyAttackEffect(DamageList& records, std::string targetWords);  // nobody calls it yet
    void sendEffectDamageInfo(DamageList records, int messageType);
    void sendEffectDamageInfoLists(std::vector<DamageList> lists, int messageType);  // nobody calls it yet
    virtual void addEnemyReflectTarget(CharacterNode* character, DamageInfo record);
    void invokeEnemyReflectAttack();
    void onEnemyReflectAttack();
    virtual void invokeEnemyCounter();
    virtual void addEnemyCounterTarget(CharacterNode* enemy, CharacterNode* attacker);
    void onEnemyCounter();
    virtual void invokeUnitCounter();
    virtual void addUnitCounterTarget(CharacterNode* unit, CharacterNode* attacker);
    void addPlayerCounterDamage(DamageList records);
    DamageList getPlayerCounterDamageList() const { return playerCounterDamages; }
    void clearPlayerCounterDamageList() { playerCounterDamages.clear(); }

    // --- Statuses that hurt and heal each turn (StatusDamage.cpp)
    using StatusPanelTargets =
        std::map<std::string, std::map<long long, std::map<CharacterNode*, DamageInfo>>>;
    void onBadStatusDamage();
    void onEnemyBadStatusDamage();
    void onEnemyColorGain();
    StatusPanelTargets getStatusPanelTargetList();  // and carries the enhancements out, at each call

    // --- The frame (DamageController.cpp)
    long long getCurrentHealPoint() const { return currentHealPoint; }
    long long getCurrentDamagePoint() const { return currentDamagePoint; }
    bool isFeverState() const;
    virtual std::vector<std::vector<BurstBlockInfo>>& getBreakInfoGroup() { return breakInfoGroup; }
    void resetTapInfo();
    void deletePartyAttackInfoList();
    void deleteInfoLists() { deletePartyAttackInfoList(); }
    bool existsEnemyDeadBody() const;
    bool isTeamRotateSendMessageForTotalWar();

protected:
    DamageController() = default;

private:
    // State handlers: skills, what a turn ends with, who is dead
    void onSkillReserve(Message* message);
    void onSkillBegin();
    void onPartyEnhance(Message* message);
    void onEnemyToUnitEnhance(Message* message);
    void onPanelBreakSkill(Message* message);
    void onPartySkillStatusUpdate(Message* message);
    void onExitPartyAttack();
    void onAdditionalHeal();
    void onEnemyAdditionalHeal();
    void onDecreaseStatusTurn();
    void onContinueState();
    void onEnemyDeadJudgeState();
    void onPartyDeadJudgeState();
    void onEnemyAllDeadJudgeState();
    void onEnemyAllDeadState();

    void judgeParty();  // says that it's dead, unless the next team takes over
    void applyToParty(DamageList& records, bool registerCounter, bool applyRate, bool checkBarrier,
                      long long least);
    void postPartyDamage(const std::string& damageType, const DamageList& records);

    // Taps
    UnitAttackPointData attackPointData(long long attack, int tapIndex) const;
    long long calcTapHeal(const _OneTapAttackPointData& tap);
    int hitDamagePanel(BurstBlockInfo& burst);  // also says whether it broke
    void postPanelDamage(const char* damageType, long long damage);

    // The party's attack
    void collectCrashInvokers();
    void invokeCrashSkills();
    void postStatusPanelEffects();
    void attack(UnitNode* attacker, int tapIndex, DefenseMap& defenses);
    void attackInFever(UnitNode* unit);
    // The rate with what the statuses of unit and field add for one kind of attack.
    float getDamageUpRate(UnitNode* unit, bool (DamageUpStatusNode::*isTarget)() const, float rate,
                          bool& isKiller);
    std::vector<UnitNode*> getUnitsByView() const;  // as they stand on the screen

    // Of this turn's taps
    long long currentHealPoint = 0;
    long long currentDamagePoint = 0;
    long long appliedDamage = 0;  // dealt to the party already
    bool live = true;             // false while the taps are worked out again
    std::vector<std::vector<BurstBlockInfo>> breakInfoGroup;
    std::vector<_OneTapAttackPointData> tapRecords;

    int playerCount = 1;
    int feverPoint = 0;
    bool roundsUp = false;  // the party's next hit
    DamageList partyAttackDamages;
    DamageList playerCounterDamages;
    std::vector<CrashSkillUserInfo> crashInvokers;
    std::list<std::pair<CharacterNode*, CharacterNode*>> enemyCounters, unitCounters;  // who, against whom
    std::list<std::pair<CharacterNode*, DamageInfo>> reflects;
    UnitNode* skillUserUnit = nullptr;
    EnemyNode* skillUserEnemy = nullptr;
    BattleManager* manager = nullptr;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"
#include "platform/engine/base/RefPtr.h"

#include <cstdint>
#include <map>
#include <string>
#include <tuple>
#include <vector>

namespace engine {
class CustomEventListener;
}

namespace Battle {

class CharacterNode;
class EnemyNode;
class ScoreNode;
class UnitNode;

// Counts what happens in the battle and keeps its log. Everything stands in the model (StatisticModel), so a
// resumed battle counts on, and the result reads it there. The children are the points of each floor and the
// entries of the log.
//
// StatisticNode.cpp counts; StatisticLog.cpp writes the log, StatisticSummaries.cpp the entries that sum up
// many panels or hits.
class StatisticNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatisticNode";
    StatisticNode();
    ~StatisticNode() override;
    void Init() override;
    void InitWithChildren() override;

    static StatisticNode* getInstance();  // null outside a battle

    // Whether the game plays by itself just now: the display, which knows it, says so here.
    static inline bool (*isAutoPlaying)() = [] { return false; };

    int getTotalTurn() const { return GetModel()->GetValue<int>("total_turn"); }
    int getFloorTurn() const { return GetModel()->GetValue<int>("floor_turn"); }
    int getSkillTotal() const { return GetModel()->GetValue<int>("skill_total"); }
    int getSkillInTurn() const { return GetModel()->GetValue<int>("skill_in_turn"); }
    void setMode(int mode) { GetModel()->SetValue("mode", mode); }
    void setAutoPlayStatus(int status) { GetModel()->SetValue("autoplay_status", status); }
    void setBattleSpeed2x(int used) { GetModel()->SetValue("battle_speed_2x", used); }
    void addSpecialBomGeneration(int count) { add("bomb_generation_total", count); }
    void setMaxHP(long long points);  // the largest of the turn counts
    void onEnemyDamaged(long long damage);

    // What a team may still do to the enemy of a total war in this turn, and what it has done
    long long getTotalWarAddDamageInTurn() const;
    void setTotalWarAddDamageInTurn(long long damage);
    void addTotalWarAddDamageInTurn(long long damage);
    long long getTotalWarTotalDamageInTurn() const;
    void setTotalWarTotalDamageInTurn(long long allowance);
    void calcTotalWarTotalDamageInTurn(long long damage);

    // Also when the player gives up
    void decideTurnResult();
    void calcFailedScore();

    // The log. An index below 1 stands for all.
    void recordLog(const std::string& detail);
    void recordPartyInfoLog(int index);
    void recordEnemyInfoLog(int index);
    void recordAbilityLog(bool start, const std::string& json, CharacterNode* owner);
    static std::string removeUnuseDataFromJsonStr(const std::string& json);

private:
    struct Amount;  // attack, heal or damage

    template <class T>
    T add(const char* name, T amount) {
        const long long exact = Arithmetic::add(GetModel()->GetValue<T>(name), amount);
        const T sum = sizeof(T) == sizeof exact ? static_cast<T>(exact) : Arithmetic::saturate(exact);
        GetModel()->SetValue(name, sum);
        return sum;
    }
    template <class T>
    void raise(const char* name, T value) {
        if (GetModel()->GetValue<T>(name) < value) GetModel()->SetValue(name, value);
    }

    // State handlers
    void onHeal(Message* message);
    void onPartyDamaged(Message* message);
    void onInvokeSkill(Message* message);
    void onInvokeAttackSkill(Message* message);
    void onAllBlockCracked(Message* message);
    void onFeverStart() { add("fever_count", 1); }
    void onContinue() { add("continue_count", 1); }
    void onTurnEnd();
    void onFloorEnd();
    void onAppearEnemy();
    void onPartyDead();
    void updatePlayTime();
    void onEnterForeground() { updatePlayTime(); }
    void onEnterBackground();

    void setTotalPoint(Amount& amount, long long value);
    void keepLargestTurn();
    ScoreNode* scoreOfFloor(int floorNumber) const;
    ScoreNode* currentScore() const;
    void updateAttackScore(long long damage);
    void updateDamageScore(long long damage);
    void updateRecoverScore(long long heal);
    void updateTurnScore();
    void updateFloorHP();

    // The log
    void onMessageReceived(Message* message);
    std::string getActionNameFromCurrentState() const;
    void chooseCharacter(const CharacterNode* character);
    void recordSkillLog(CharacterNode* user, const NodeBase* skill, const std::string& prefix = "");
    void recordUnitSkillLog(Message* message);
    void recordEnemySkillLog(Message* message);
    void recordCrashSkillLog(Message* message);
    void recordFeverGaugeLog();
    void recordFeverBreakLog(Message* message);
    void recordChangeFormLog(Message* message);
    void recordTapLog(Message* message);
    void recordHealLog(Message* message);
    void addPartyDamageLog(Message* message) { addDamageLog(message, false); }
    void addEnemyDamageLog(Message* message) { addDamageLog(message, true); }
    void addDamageLog(Message* message, bool onEnemies);
    void recordDamageLog();

    std::vector<ScoreNode*> scores;  // one for each floor
    std::vector<Amount> amounts;     // by Kind
    enum Kind { Attack, Heal, Damage };
    int blockBreakInTurn = 0;
    long long attackInTurn = 0;

    // The next log entry: who acts (-1: the unit in front), in which phase of the battle, and what it is
    int logIndex = -1, logCharaId = -1;
    std::string logAction, logCategory;

    // Hits that wait for their common entry: whether on an enemy, the attacker's and the target's index
    using HitPair = std::tuple<bool, int, int>;
    std::map<HitPair, std::uint32_t> damageSummary;  // signed, but may wrap around
    std::string pendingDamageType;

    engine::RefPtr<engine::CustomEventListener> foregroundListener, backgroundListener;
};

}  // namespace Battle

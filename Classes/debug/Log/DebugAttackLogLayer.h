#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/debug/Log/LogList.h"
#include "Classes/debug/Menu/DebugLayer.h"
#include "libs/framework/Battle/State.h"

#include <map>
#include <string>
#include <vector>

// What the attacks, skills and statuses of a battle did, written as it happens. Writing uses nothing up: the
// battle goes on as it would without.
//
// The files: DebugAttackLogLayer.cpp the panel, and who calls what; AttackLogEvents.cpp what each event
// writes; AttackLogTexts.cpp the reports on hit points and values.
class DebugAttackLogLayer : public DebugLayer, public Drelm::Framework::Battle::IStateDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    using LogLayer = LogList;

    // As they were when they were last written, by index from 1.
    struct PrevUnitStatus {
        int index = 0;
        long long attack = 0, heal = 0, defense = 0;
        int tapCount = 0;
    };
    struct PrevEnemyStatus {
        int index = 0;
        long long attack = 0, defense = 0;
    };

    ~DebugAttackLogLayer() override;
    bool init() override;
    // Out of sight it stays in the scene and goes on writing.
    void setVisible(bool visible) override;
    void didTapButtonCallBack(Ref* sender, int tag) override;
    void didControlCallBack(Ref* sender, ControlEvent event, int tag) override;
    void clear() { logLayer->clear(); }
    LogLayer* getLog() const { return logLayer; }

    // ---- AttackLogTexts.cpp. Index 0 and below: all ----
    std::string getPartyHpLog() const;
    std::string getFeverPointLog() const;
    std::string getUnitStatusLog(int index) const;
    std::string getEnemyStatusLog(int index) const;
    std::string getChangeAttackLog(long long before, long long after) const;
    std::string getChangeDefenseLog(long long before, long long after) const;
    std::string getChangeHealLog(long long before, long long after) const;
    std::string getChangeTapLog(int before, int after) const;
    // What the enemies have done since it was last asked; "" for nothing.
    std::string getUnitDamageLog();
    std::string getUnitSpecialDamageLog();
    // Writes which values have changed.
    void updateStatus();

    // ---- AttackLogEvents.cpp ----
    void beginAppearEnemy();
    void beginPartyTurn();
    void endPartyAttack();
    void endEnemyAttack();
    void beginFeverStart();
    void onDecreaseUnitStatusTurn() { updateStatus(); }
    void onDecreaseEnemyStatusTurn() { updateStatus(); }
    void onDecreaseFieldStatusTurn() { updateStatus(); }
    void onEnemyDamaged(Message* message);
    void onPartyDamaged(Message* message);
    void onHeal(Message* message);
    void onInvokeSkill(Message* message);
    void onInvokeCrashSkill(Message* message);
    void onInvokeUnitBuff(Message* message);
    void onInvokeEnemyBuff(Message* message);
    void onInvokeRemoveEnhance(Message* message);
    void onChangeFormEnemy(Message* message);
    void onInvokeBlockBreakSkill(Message* message);
    void onDebugLog(Message* message);

private:
    bool shown = false;
    LogLayer* logLayer = nullptr;
    // Sums by who hit whom: the attacker's index times 10 and the target's.
    std::map<int, long long> unitToEnemyDamage, enemyToUnitDamage;
    std::map<std::string, long long> partySpecialDamage;  // by its kind
    std::vector<PrevUnitStatus> prevUnitStatuses;
    std::vector<PrevEnemyStatus> prevEnemyStatuses;
};

#pragma once

#include "Classes/Battle/Common/Damage/AttackInfo.h"
#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <functional>

namespace Battle {

class BombSkillNodeBase;
class SkillNodeBase;
class UnitSkillNodeBase;

// One of the party.
class UnitNode : public CharacterNode {
public:
    static constexpr const char* kTypeName = "UnitNode";
    explicit UnitNode(const char* type = kTypeName) : CharacterNode(type) {}
    void Init() override;
    void InitWithChildren() override;

    long long getHealBase() const { return bigNumber("heal"); }
    int getHealPlus() const { return number("heal_plus"); }
    int getHealBuffByPotential() const { return number("heal_buff_by_potential"); }
    int getHealPointLimitValue() const { return number("limit_heal_point"); }
    long long getHeal();
    int getCost() const { return number("cost"); }
    bool isAttackerUnit() const;  // whose turn it is

    // Taps left in this turn, and how many a turn has
    int getCurrentTapCount() const { return number("current_tap_count"); }
    int getMaxTapCount() const;
    void setTapCount(int count);
    void decreaseTapCount() { setTapCount(getCurrentTapCount() - 1); }
    void resetTapCount() { setTapCount(getMaxTapCount()); }
    void resetTapHackCount() { tapHackCount = 0; }
    int getTimeLimitCount() const;  // seconds; -1 without one

    void checkToleranceVirusStatus();  // those that protect from viruses for some taps

    // Skill gauges (UnitSkillGauges.cpp). A unit has a plain one; one for each of several skills, 1 to 4; or
    // one for each stage of a skill that grows, 1 to 5. Below 0 a skill is delayed; floorAtZero keeps it from
    // that.
    void setSkillPoint(long long value, bool floorAtZero);
    void setSkillPointMultiple(long long value, int index, bool floorAtZero);
    void setSkillPointChargeGrowth(long long value, int index, bool floorAtZero);
    void addSkillPoint(long long amount, bool floorAtZero);
    void resetSkillPoint();
    void onContinueState();  // all full
    int multipleSkillOkNum() const;
    int chargeGrowthSkillOkNum() const;
    int getSkillTurn() const;  // what is missing to the next stage
    int getSkillTurnMultiple() const;
    bool isSkillTurnDelay();  // a delay hits: it wasn't withstood
    bool isSkillMultiple() const { return number("is_skill_multiple") != 0; }
    bool isSkillChargeGrowth() const { return number("is_skill_charge_growth") != 0; }

    // Skills: the last of each kind is the one used
    void findSkillNode();                          // after some have been added
    SkillNodeBase* getSkillNode(int index) const;  // of several, or of a stage
    void setInvokeSkillIndex(int index) { GetModel()->SetValue("invoke_skill_index", index); }
    void invokeSkill();
    void invokeCrashSkill(int count);
    void invokeFeverSkill(int panels, int players, int units);
    void invokeAbility() override;  // once no skill is being shown
    void invokeAbilityWithCallback(std::function<void()> callback);

    // Their texts: the first of each kind gives them. "" and nothing without one
    std::string getSkillName() const override;
    std::string getSkillName(int index) const;
    std::string getSkillComment() const override;
    std::string getSkillComment(int index) const;
    std::vector<SkillSerifNode*> getSkillSerifs() const override;
    virtual std::string getBombSkillName() const;
    virtual std::string getBombSkillComment() const;
    virtual std::vector<SkillSerifNode*> getBombSkillSerifs() const;
    std::string getLeaderSkillName() const { return text("leader_skill_name"); }
    std::string getLeaderSkillComment() const { return text("leader_skill_comment"); }
    bool isLeaderSkillActive() const { return number("is_leader_skill_active") != 0; }

    // What each tap gave (UnitAttack.cpp). The sums are worked out anew with today's values.
    AttackInfo crateAttackInfo(const std::vector<BurstBlockInfo>& bursts);
    AttackInfo crateHealInfo(const std::vector<BurstBlockInfo>& bursts);
    long long calcAttackPoint(AttackInfo& record);
    long long calcHealPoint(AttackInfo& record);
    long long calcTotalAttackPoint(std::vector<AttackInfo>& records);
    int calcTotalAttackCount(const std::vector<AttackInfo>& records) const;
    long long calcTotalHealPoint(std::vector<AttackInfo>& records);
    void resetAttackData();

    // What the taps of this turn and the fever gave
    long long getTotalAttackPoint() const { return totalAttackPoint; }
    void entryFeverBurstInfo(FeverBurstInfo info) { feverBurstInfos.push_back(std::move(info)); }
    int getTotalFeverSkillBlockCount() const;
    int getTotalFeverAttackCount() const;  // hits
    int getTotalFeverAttackPanelBreakCount(const std::vector<FeverBurstInfo>& bursts) const;
    int getTotalFeverHealCount(const std::vector<FeverBurstInfo>& bursts) const;
    int getTotalFeverHealCount() const { return getTotalFeverHealCount(feverBurstInfos); }
    long long calcFeverTotalAttackPoint(const std::vector<FeverBurstInfo>& bursts, int playerCount);
    long long calcFeverTotalHealPoint(const std::vector<FeverBurstInfo>& bursts, int playerCount);
    long long getTotalFeverAttackPoint(int playerCount) {
        return calcFeverTotalAttackPoint(feverBurstInfos, playerCount);
    }
    long long getTotalFeverHealPoint(int playerCount) {
        return calcFeverTotalHealPoint(feverBurstInfos, playerCount);
    }

    // Whose unit it is
    std::string getOwnerPeerId() const { return text("owner_peer_id"); }
    void setOwnerPeerId(const std::string& id) { GetModel()->SetValue("owner_peer_id", id); }
    std::string getOwnerPlayerName() const { return text("owner_player_name"); }
    void setOwnerPlayerName(const std::string& name) { GetModel()->SetValue("owner_player_name", name); }
    int getOwnerPlayerIndex() const { return number("owner_player_index"); }
    void setOwnerPlayerIndex(int index) { GetModel()->SetValue("owner_player_index", index); }
    int getOwnerPlayerId() const { return number("owner_player_id"); }

    // Ids of the animations of its skills, see EffectResourceManager
    std::vector<std::string> getNormalSkillAnimationIds() const;
    std::vector<std::string> getCrashSkillAnimationIds() const;

    int viewIndex = 0;     // where its panel stands on the screen
    int tapHackCount = 0;  // taps that hacking panels take at its next turn

private:
    int gauge(const char* name, int index) const;  // "skill_point_", 2
    void setGauge(const char* name, long long value, int index, bool floorAtZero);
    long long moveGauges(const char* name, int count, long long amount, bool floorAtZero);
    int countFullGauges(const char* name) const;

    void onBlockCracked(Message* message);
    void onPlayerAttack(Message* message);

    UnitSkillNodeBase* skillNode = nullptr;  // children; null without one
    BombSkillNodeBase* crashSkillNode = nullptr;
    std::vector<std::vector<BurstBlockInfo>> tapBurstInfos;  // of this turn's taps
    std::vector<AttackInfo> attackInfos, healInfos;          // likewise, of this unit's own
    long long totalAttackPoint = 0, totalHealPoint = 0;
    int totalAttackCount = 0;
    std::vector<FeverBurstInfo> feverBurstInfos;
};

}  // namespace Battle

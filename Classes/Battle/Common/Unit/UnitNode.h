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

    // Skill gauges. Below 0 a skill is delayed; floorAtZero keeps it from that.
    void setSkillPoint(int value, bool floorAtZero);
    void addSkillPoint(int amount, bool floorAtZero);
    void resetSkillPoint();
    bool isSkillTurnDelay();  // a delay hits: it wasn't withstood

    void invokeSkill();
    void invokeCrashSkill(int count);
    void invokeFeverSkill(int panels, int players, int units);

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

    std::string getOwnerPeerId() const { return text("owner_peer_id"); }
    std::string getOwnerPlayerName() const { return text("owner_player_name"); }
    int getOwnerPlayerIndex() const { return number("owner_player_index"); }
    int getOwnerPlayerId() const { return number("owner_player_id"); }

    // Ids of the animations of its skills, see EffectResourceManager
    std::vector<std::string> getNormalSkillAnimationIds() const { return {}; }
    std::vector<std::string> getCrashSkillAnimationIds() const { return {}; }

    int viewIndex = 0;     // where its panel stands on the screen
    int tapHackCount = 0;  // taps that hacking panels take at its next turn

private:
    long long totalAttackPoint = 0;
    std::vector<FeverBurstInfo> feverBurstInfos;
};

}  // namespace Battle

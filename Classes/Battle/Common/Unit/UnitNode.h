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
    void entryFeverBurstInfo(FeverBurstInfo info) { feverBurstInfos.push_back(std::move(info)); }
    int getTotalFeverSkillBlockCount() const { return 0; }
    int getTotalFeverAttackCount() const { return 0; }
    long long getTotalFeverAttackPoint(int playerCount) const { return 0; }
    long long getTotalFeverHealPoint(int playerCount) const { return 0; }
    int getTotalFeverHealCount() const { return 0; }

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
    std::vector<FeverBurstInfo> feverBurstInfos;
};

}  // namespace Battle

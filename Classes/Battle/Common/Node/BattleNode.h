#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Quorvane {
class DateTime;
}

namespace Battle {

class AreaNode;
class FieldNode;
class PartyNode;
class PuzzleNode;

// The root of a battle's nodes.
class BattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleNode";
    BattleNode();
    ~BattleNode() override;

    // The battle that goes on, null without one.
    static BattleNode* getInstance();

    void Init() override;

    // The first child of each class; null without one, and while the battle is being made.
    PartyNode* getPartyNode() const { return links().party; }
    AreaNode* getAreaNode() const { return links().area; }
    PuzzleNode* getPuzzleNode() const { return links().board; }
    FieldNode* getFieldNode() const { return links().field; }

    int getResult() const { return number("result"); }  // 0 while it runs
    void setResult(int result) { GetModel()->SetValue("result", result); }
    int getTotalTurn() const { return number("total_turn"); }
    // Once the first enemies have appeared. A resumed battle doesn't begin again.
    bool isFirstTurnUpdated() const { return number("first_turn_update") != 0; }
    int getStageTapTimeLimit() const { return number("tap_time_limit"); }  // seconds; -1: none
    Quorvane::DateTime getBattleStartTime() const;                         // nobody calls it yet
    int getDropWeaponId() const { return number("drop_weapon_id"); }       // -1: none

    // The enemy that the player has chosen, by its place in the floor's list; -1 for none.
    int getTargetEnemyIndex();
    void setTargetEnemyIndex(int index) { GetModel()->SetValue("target_enemy_index", index); }

    bool isAttackBooster() const { return number("attack_booster") == 1; }
    int getAttackBoostRateDamage() const { return number("attack_booster_rate_damage"); }  // thousandths
    int getAttackBoostRateDatachip() const { return number("attack_booster_rate_datachip"); }
    int getAttackBoostRatePoint() const { return number("attack_booster_rate_point"); }
    long long getTotalWarTotalDamage() const {
        return GetModel()->GetValue<long long>("total_war_total_damage");
    }
    void setTotalWarTotalDamage(long long damage) { GetModel()->SetValue("total_war_total_damage", damage); }

    // Raids: whose it is, and until when; when the next call for help may go out
    int getRaidDiscoveryId() const { return number("raid_discovery_id"); }
    int getRaidHostId() const { return number("raid_host_id"); }
    std::string getLastFetchTime() const { return text("last_fetch_time"); }
    void setLastFetchTime(const std::string& time) { GetModel()->SetValue("last_fetch_time", time); }
    std::string getOpenUntilTime() const { return text("open_until_time"); }  // "": for ever
    void setOpenUntilTime(const std::string& time) { GetModel()->SetValue("open_until_time", time); }
    Quorvane::DateTime getNextHelpAll() const;
    Quorvane::DateTime getNextHelpFriend() const;
    Quorvane::DateTime getNextHelpSns() const;
    void setNextHelpAll(const Quorvane::DateTime& time);
    void setNextHelpFriend(const Quorvane::DateTime& time);
    void setNextHelpSns(const Quorvane::DateTime& time);

    bool isSkipedPlayerInput() const;  // the current unit can't act
    bool isRestart() const;            // see BattleModel
    int getMode() const;               // 0 alone, 1 together, 2 together but resumed alone
    bool isCooperative() const { return getMode() == 1; }

    int getFeverPoint() const { return number("fever_point"); }
    int getFeverLevel() const;
    int getFeverGaugeLevel() const { return number("fever_gauge_level"); }
    static int getMaxFeverPoint(int gaugeLevel);  // what fills the gauge
    void setFeverPoint(int points, bool notify);  // a full gauge raises the level, as often as it's filled
    void feverLevelUp();
    void setFeverGaugeLevel(int level) { GetModel()->SetValue("fever_gauge_level", level < 99 ? level : 99); }
    void setFeverLevel(int level) { GetModel()->SetValue("fever_level", level < 100 ? level : 100); }

    bool hasOption(const std::string& word) const;          // the area's
    bool isBlockAvailable(BlockAttribute attribute) const;  // whether the battle has panels of the colour
    int getBlockSerial() const;                             // the number last given to a panel
    void setBlockSerial(int serial);

private:
    // State handlers
    void onTapPuzzle(Message* message);
    void onAllBlockCracked(Message* message);
    void endTapPuzzle();
    void onFloorStart();
    void onFloorEnd();
    void onFeverModeEnd() { setFeverPoint(0, false); }
    void onContinueState();
    void onBattleEndState();
    void onTurnEnd();
    void seedTurn();
    void onPartyRotationEnd();
    void invokeAbilitySkill();
    void onDecreaseAbilityTurn();
    void onAppearEnemyCompleted();
    void onPlayerInput();

    int number(const char* name) const { return GetModel()->GetValue<int>(name); }
    const std::string& text(const char* name) const { return GetModel()->GetValue<std::string>(name); }

    // Every hit asks for them, so they are only sought when the children have changed.
    struct Links {
        PartyNode* party = nullptr;
        AreaNode* area = nullptr;
        PuzzleNode* board = nullptr;
        FieldNode* field = nullptr;
        std::size_t childCount = 0;
    };
    const Links& links() const {
        if (found.childCount != children().size()) link();
        return found;
    }
    void link() const;
    mutable Links found;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "libs/framework/Battle/State.h"

#include <vector>

class Block;

namespace Battle {

class BattleManager;

// Turns what bursts on the board, skills and enemies' actions into damage and healing.
class DamageController : public Drelm::Framework::Battle::IStateDelegate {
public:
    static DamageController* createInstance() { return new DamageController; }
    virtual ~DamageController() = default;
    void registerStateDelegates(BattleManager* battle) { manager = battle; }

    // What a tap broke, and what the fever's board did. The battle hears of it in a message afterwards.
    virtual void entryBurstBlockInfo(const std::vector<BurstBlockInfo>& records) {}
    virtual void entryOneTapDamageAndHeal(const std::vector<BurstBlockInfo>& records, int playerId) {}
    virtual void entryOneTapCrackStatusSkill(const std::vector<BurstBlockInfo>& records) {}
    virtual void entryFeverBurstBlockInfo(const std::vector<BurstBlockInfo>& records) {}
    // The turn's taps that aren't damage yet, each with its records.
    virtual std::vector<std::vector<BurstBlockInfo>>& getBreakInfoGroup() { return breakInfoGroup; }

    // Hearts and harmful panels
    int calcVirusPanelDamege(BurstBlockInfo& record) { return 0; }
    int setTimeBombDamage(std::vector<BurstBlockInfo> bombs) { return 0; }

    // What a panel counts for in a tap, as it stands on the board: 1 is a plain one, 0 doesn't count, -1
    // won't break now.
    static float blockToCountRelativeValue(Block* block);
    static float blockToCountRelativeValue(BlockType type, BlockAttribute attribute, BlockType cracker,
                                           float value);

private:
    BattleManager* manager = nullptr;
    std::vector<std::vector<BurstBlockInfo>> breakInfoGroup;
};

}  // namespace Battle

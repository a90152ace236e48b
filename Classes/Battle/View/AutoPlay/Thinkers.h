#pragma once

#include "Classes/models/AutoPlay/Thinker.h"

#include <functional>
#include <set>

class Block;
class BlockManager;
namespace Battle {
class BattleNode;
class UnitNode;
}  // namespace Battle

// How auto-play chooses, in the order in which these are asked. Each looks at the battle anew.
namespace thinker {

using TapFunction = std::function<void(Block* block)>;  // null: skip the turn
using SkillFunction = std::function<void(Battle::UnitNode* unit)>;

// The unit in front uses a charged skill.
class Skill : public Base {
public:
    Skill(Battle::BattleNode* battle, SkillFunction useSkill)
        : battle(battle), useSkill(std::move(useSkill)) {}
    bool think() override;

private:
    Battle::BattleNode* battle;
    SkillFunction useSkill;
};

// Panels at which a tap came to nothing: they aren't tried again.
using Refused = std::set<const Block*>;

class TapThinker : public Base {
public:
    TapThinker(BlockManager* blocks, TapFunction tap, const Refused* refused = nullptr)
        : blocks(blocks), tap(std::move(tap)), refused(refused) {}

protected:
    bool isTappable(Block* block) const;
    bool isReachable(const Block* block) const;  // by a finger
    // The one that starts the longest chain, of several the oldest. Null without any.
    template <class IsCandidate, class IsGood>
    Block* findLongestChain(IsCandidate isCandidate, IsGood isGood) const;

    BlockManager* blocks;
    TapFunction tap;
    const Refused* refused;
};

// In the dark it taps anywhere.
class Dark : public TapThinker {
public:
    using TapThinker::TapThinker;
    bool think() override;
};

// The longest chain without panels that harm.
class LongChain : public TapThinker {
public:
    using TapThinker::TapThinker;
    bool think() override;
};

// A crash panel.
class Cpanel : public TapThinker {
public:
    using TapThinker::TapThinker;
    bool think() override;
};

// The longest chain of whatever there is. It always decides.
class Default : public TapThinker {
public:
    using TapThinker::TapThinker;
    bool think() override;

private:
    bool thinkOther();
};

}  // namespace thinker

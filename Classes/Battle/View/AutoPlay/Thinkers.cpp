/*
 * Decides what auto-play does next. A thinker either acts through the function it was given and
 * returns true, or hands the question on with pass(). Skill looks at gauges; the others look for a
 * panel, sharing the tests of TapThinker, and two of them weigh panels by the chain a tap would
 * start. They keep no memory between calls except `refused`, which belongs to the caller and is
 * only read here.
 */
#include "Classes/Battle/View/AutoPlay/Thinkers.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Attack/SpendSkillNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusLineDecision.h"

#include <algorithm>
#include <random>
#include <string>
#include <utility>
#include <vector>

using namespace Battle;

namespace thinker {
namespace {

UnitNode* currentUnit() {
    return PartyNode::currentUnit();
}

// One shield that covers the block is enough. Without a puzzle node nothing counts as shielded.
bool isShielded(Block* block) {
    PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode();
    if (!board) return false;
    for (auto* shield : board->GetChildren<DimensionShieldStatusNodeBase>()) {
        if (shield->decisionDimensionShield(block)) return true;
    }
    return false;
}

bool isIdle(const Block* block) {
    return block->getCurrentState() == Block::BlockState::Idle;
}

bool canBreak(BlockType type) {
    return hasActiveStatus<PanelBreakStatusNode>(currentUnit(),
                                                 [type](auto& status) { return status.isTargetBlock(type); });
}

bool withstands(const std::string& harm) {
    return hasActiveStatus<ToleranceStatusNode>(currentUnit(), [&harm](auto& status) {
        // Any count but 0 will do, a negative one included.
        return status.getToleranceEffect() == harm && status.getToleranceCount() != 0;
    });
}

bool isHarmful(const Block* block) {
    const BlockType type = block->getBlockType();
    // The panel's rules say what the unit needs against it: nothing, a status that breaks this
    // type, or a tolerance listed under the type's word. It is harmful when the need isn't met.
    const BlockRules::Needs needed = BlockRules::of(type).autoPlayNeeds;
    if (needed == BlockRules::Nothing) return false;
    return needed == BlockRules::Breaking ? !canBreak(type) : !withstands(BlockNames::of(type).word);
}

}  // namespace

// ---- Skills ----

bool Skill::think() {
    PartyNode* party = battle ? battle->getPartyNode() : nullptr;
    UnitNode* unit = party ? party->getUnitAtIndex(party->getUnitIndexByViewIndex(1)) : nullptr;
    if (!unit || !useSkill) return pass();
    const bool isHungUp = !activeStatuses<HungupStatusNode>(unit).empty();
    // Reads a pair of values, such as "skill_point_2" and "max_skill_point_2". A maximum of 0
    // means there is no such gauge; without that test 0 of 0 would pass for full. A unit that is
    // hung up has no full gauge at all.
    auto isFull = [unit, isHungUp](const std::string& gauge) {
        const int most = unit->GetModel()->GetValue<int>(("max_" + gauge).c_str());
        return !isHungUp && most != 0 && unit->GetModel()->GetValue<int>(gauge.c_str()) >= most;
    };
    bool isReady = false;
    if (unit->isSkillMultiple() || unit->isSkillChargeGrowth()) {
        // Of several skills the first, of one that grows the highest stage.
        const std::string gauge = unit->isSkillMultiple() ? "skill_point_multiple_" : "skill_point_";
        const int count = static_cast<int>(unit->GetChildren<UnitSkillNodeBase>().size());
        unit->setInvokeSkillIndex(0);
        // Gauges are numbered from 1; index 0 stands for no choice. Several skills stop the loop
        // at the first that is ready. Growth goes on: with stages 1 and 2 of 3 full and
        // affordable, the index ends at 2.
        for (int i = 1; i <= count && !(isReady && unit->isSkillMultiple()); ++i) {
            if (!isFull(gauge + std::to_string(i))) continue;
            // Set before the cost is checked, because isAffordable() is given the unit alone and
            // not the index.
            unit->setInvokeSkillIndex(i);
            isReady = SpendSkillNode::isAffordable(*unit);
        }
        // Takes back an index tried in vain, so the unit isn't left pointing at a skill it can't
        // use.
        if (!isReady) unit->setInvokeSkillIndex(0);
    } else {
        isReady = isFull("skill_point") && SpendSkillNode::isAffordable(*unit);
    }
    if (!isReady) return pass();
    useSkill(unit);
    return true;
}

// ---- Taps ----

bool TapThinker::isReachable(const Block* block) const {
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    const Vec2 place = block->getPosition();
    // A thinker made without a `refused` list leaves no panel out on that account.
    return board && place.x <= board->getContentSize().width && place.y <= board->getContentSize().height &&
           !board->isUnderChargePanel(place) && (!refused || refused->count(block) == 0);
}

bool TapThinker::isTappable(Block* block) const {
    const BlockType type = block->getBlockType();
    // A type that can't normally be touched still counts if the current unit's status breaks it.
    return isIdle(block) && (BlockConditions::Touch::isTouchableType(type) || canBreak(type)) &&
           isReachable(block) && !isShielded(block);
}

// Probes a chain from each candidate and keeps the longest that isGood accepts. On a tie the
// earlier block stays: of 3, 5 and 5 the first 5 wins. A rejected chain doesn't raise the mark, so
// after a bad 7 a good 4 can still win.
template <class IsCandidate, class IsGood>
Block* TapThinker::findLongestChain(IsCandidate isCandidate, IsGood isGood) const {
    Block* best = nullptr;
    std::size_t longest = 0;
    for (const auto& [id, block] : blocks->allBlocks()) {
        if (!isCandidate(block)) continue;
        RadiusLineDecision asATap;
        NormalChainProbe probe;
        const std::list<Block*> chain = probe.probeBlocks(block, &asATap, true);
        // Probing leaves marks on the blocks. They are wiped before the next probe, which would
        // otherwise start from the last one's chain; the starting block is wiped separately,
        // whether the chain lists it or not.
        for (Block* linked : chain) linked->resetChain();
        block->resetChain();
        if (chain.size() <= longest || !isGood(chain)) continue;
        best = block;
        longest = chain.size();
    }
    return best;
}

bool Dark::think() {
    if (activeStatuses<DarkPanelStatusNode>(currentUnit()).empty()) return pass();
    std::vector<Block*> shuffled;
    for (const auto& [id, block] : blocks->allBlocks()) shuffled.push_back(block);
    std::mt19937 chance;  // always the same: the battle's own must not be used up
    for (std::size_t i = 1; i < shuffled.size(); ++i) {
        // Scales a 32-bit number down to 0..i without a remainder: for i = 3 and 2147483648 it
        // gives 2. The product needs 64 bits.
        const auto other = static_cast<std::size_t>((static_cast<std::uint64_t>(chance()) * (i + 1)) >> 32);
        std::swap(shuffled[i], shuffled[other]);
    }
    auto found =
        std::find_if(shuffled.begin(), shuffled.end(), [this](Block* block) { return isTappable(block); });
    // With nothing to tap it hands in null, which skips the turn, and still counts as decided.
    tap(found == shuffled.end() ? nullptr : *found);
    return true;
}

bool LongChain::think() {
    auto isCandidate = [this](Block* block) { return isTappable(block); };
    // One harmful panel anywhere in the chain rules out the whole chain, not just a start from
    // that panel.
    Block* best = findLongestChain(isCandidate, [](const std::list<Block*>& chain) {
        return std::none_of(chain.begin(), chain.end(), [](Block* block) { return isHarmful(block); });
    });
    if (!best) return pass();
    tap(best);
    return true;
}

bool Cpanel::think() {
    for (const auto& [id, block] : blocks->allBlocks()) {
        // Doesn't go through isTappable(), so neither an idle state nor a touchable type is asked
        // for.
        if (block->getBlockType() != BlockType::Bomb || !isReachable(block) || isShielded(block)) continue;
        tap(block);
        return true;
    }
    return pass();
}

bool Default::think() {
    auto isPlain = [this](Block* block) {
        return block->getBlockType() == BlockType::Normal && isTappable(block);
    };
    // Chains that start at a normal panel come first, even if another start would give a longer
    // one. Harm no longer matters here.
    Block* best = findLongestChain(isPlain, [](auto&) { return true; });
    if (!best) return thinkOther();
    tap(best);
    return true;
}

bool Default::thinkOther() {
    auto isCandidate = [this](Block* block) { return isTappable(block); };
    // May be null when nothing can be tapped; the turn is then skipped, so auto-play doesn't get
    // stuck.
    tap(findLongestChain(isCandidate, [](auto&) { return true; }));
    return true;
}

}  // namespace thinker

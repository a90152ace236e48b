/*
 * Tells the listeners about bursts, in the order they were added, and plays the strikes of a
 * colour break. The strikes are a timed sequence on a helper node on the board: first the panel's
 * laser effect, then one line for each target. The lines call back on arrival, so hits and the end
 * come long after startColorBreakEffect has returned.
 */
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockBurstListener.h"
#include "Classes/Battle/Puzzle/Burst/ColorBreakLineEffect.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

namespace {

constexpr float kStrikeInterval = 0.04f;

}  // namespace

void BurstControllerBase::OnBurstWaitEvent() {
    if (ownerLayer) ownerLayer->unlockBurstLicense();
}

// The loops walk the list itself, so a listener must not add another one from inside its callback.
void BurstControllerBase::notifyChangeBlock(Block* block) {
    for (BlockBurstListener* listener : listeners) listener->onChangeBlock(block);
}

void BurstControllerBase::notifyBlockBurst(Block* block) {
    for (BlockBurstListener* listener : listeners) listener->onBlockBurst(block);
}

void BurstControllerBase::notifyAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count) {
    for (BlockBurstListener* listener : listeners) listener->onAllBlockBurstEnd(records, count);
}

void BurstControllerBase::startColorBreakEffect(const ColorBreakInfo& info, std::function<void(Block*)> onHit,
                                                std::function<void(const ColorBreakInfo&)> onEnd) {
    // A missing board ends the effect in the same way, without a hit, so a caller that waits for
    // the end isn't left hanging.
    if (info.blocks.empty() || !ownerLayer) {
        onEnd(info);
        return;
    }
    struct Effect {
        PuzzleLayer* board;
        ColorBreakInfo info;
        std::function<void(Block*)> onHit;
        std::function<void(const ColorBreakInfo&)> onEnd;
    };
    // The lambdas outlive this call, so they share one copy of everything they need. Its RefPtrs
    // keep the panels alive until the last lambda has gone.
    auto effect =
        std::make_shared<const Effect>(Effect{ownerLayer, info, std::move(onHit), std::move(onEnd)});

    engine::Vector<engine::Action*> strikes;
    strikes.pushBack(engine::CallFunc::create([effect] { effect->info.block->onEmitLaserEffect(); }));
    for (std::size_t i = 0; i < info.blocks.size(); ++i) {
        // Lines start at 0.04, 0.08 and 0.12 seconds and fly for 0.1, so the third is off before
        // the first arrives.
        strikes.pushBack(engine::DelayTime::create(kStrikeInterval));
        strikes.pushBack(engine::CallFunc::create([effect, i] {
            Block* panel = effect->info.block;
            Block* target = effect->info.blocks[i];
            auto* line = ColorBreakLineEffect::create();
            effect->board->addChild(line, ColorBreakLineEffect::kLocalZ);
            line->start(panel->getPosition(), target->getPosition(), [effect, i, panel, target] {
                // The target may have left the board while the line was flying. Then the hit is
                // left out, but the end is still told.
                if (target->isOnBoard()) effect->onHit(target);
                if (i + 1 < effect->info.blocks.size()) return;
                panel->onAllEndLaserEffect();
                effect->onEnd(effect->info);
            });
        }));
    }
    // The helper goes once the last line has started. The lines are children of the board, so they
    // fly on without it.
    strikes.pushBack(engine::RemoveSelf::create());
    auto* carrier = Node::create();
    ownerLayer->addChild(carrier);
    carrier->runAction(engine::Sequence::create(strikes));
}

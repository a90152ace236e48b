// All chains that auto-play looks at before one tap: from each of 46 panels, all of one colour. Beside it the
// same with a link test that looks at every panel of the board. And what one move of the finger to another
// panel costs, beside the search for its chain alone.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusLineDecision.h"
#include "Classes/debug/BoardStage.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"

#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <filesystem>

namespace {

// Holds a settled board whose panels all have one colour, so that colour never ends a chain and
// only the distance and the link test decide. The pointers in `panels` are valid only while
// `stage` is held.
class RedBoard {
public:
    RedBoard() {
        engine::setMainThread();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
        stage->init(100);
        PuzzleLayer* board = stage->getPuzzleLayer();
        BlockManager* manager = board->getBlockManager();
        manager->generateBlocksWithinArea(Rect(0, 0, 640, 483), 46);
        // The panels must have come to rest before anything is timed: links depend on where they
        // lie, and nothing moves them afterwards, so each iteration searches the same layout.
        do board->update(1.0f / 60);
        while (board->isWorldStepping());
        for (const auto& [id, block] : manager->allBlocks()) {
            block->data.setAttribute(static_cast<unsigned>(BlockAttribute::Red));
            panels.push_back(block);
        }
    }
    ~RedBoard() {
        stage = nullptr;
        engine::ReleasePool::drain();
    }

    // A search leaves marks on the panels it links, so every panel is reset before the next one
    // starts; without that, the following search would begin with the old chain. The reset is part
    // of the measured time, for both kinds of decision alike.
    std::size_t probe(Block* start, DecisionBase& decision) {
        const std::size_t linked = NormalChainProbe().probeBlocks(start, &decision, true).size();
        for (Block* panel : panels) panel->resetChain();
        return linked;
    }
    // Adds up the chain lengths over all starting panels. If each of the 46 starts reached all 46
    // panels, the sum would be 46 * 46 = 2116.
    std::size_t probeAll(DecisionBase& decision) {
        std::size_t linked = 0;
        for (Block* start : panels) linked += probe(start, decision);
        return linked;
    }
    // Goes round the panels in turn: with 46 of them, the 47th call gives the first again. The
    // list must not be empty, because of the remainder.
    Block* nextPanel() { return panels[next++ % panels.size()]; }
    void moveFinger() { stage->getPuzzleLayer()->onTouchedAnotherBlock(nextPanel()); }

private:
    RefPtr<BoardStage> stage = RefPtr<BoardStage>::adopt(new BoardStage);
    std::vector<Block*> panels;
    std::size_t next = 0;
};

// Answers true as soon as a third panel touches either border of the line between two panels. It
// uses no spatial search, so its cost grows with the number of panels on the board.
class PlainDecision : public RadiusLineDecision {
public:
    bool decisionLine(Block* from, Block* to) override {
        // Positions are in points, while Box2D's bodies are in metres.
        auto metres = [](Vec2 point) {
            return b2Vec2(point.x / Block::kPointsPerMetre, point.y / Block::kPointsPerMetre);
        };
        b2Transform transform;
        transform.SetIdentity();
        const b2Vec2 start = metres(from->getPosition()), end = metres(to->getPosition());
        // The cross product with 1 turns the line by a right angle: (3, 0) becomes (0, -3), and
        // (0, -1) once normalised. Scaled to half the line's width, it leads from the middle of
        // the line to its borders.
        b2Vec2 aside = b2Cross(end - start, 1.0f);
        aside.Normalize();
        aside *= Block::ChainLineWidth / Block::kPointsPerMetre / 2;
        b2EdgeShape left, right;
        // Two-sided edges collide from either side, so it doesn't matter on which side of a border
        // a panel lies.
        left.SetTwoSided(start + aside, end + aside);
        right.SetTwoSided(start - aside, end - aside);
        const std::map<int, Block*> blocks = from->getManager()->allBlocks();
        for (const auto& [id, block] : blocks) {
            // The two ends lie on the line themselves and would always count as touching. A panel
            // without a body has no shape to test.
            if (block == from || block == to || !block->data.body) continue;
            // The cast relies on the first fixture of a panel's body being a circle.
            const auto* circle =
                static_cast<const b2CircleShape*>(block->data.body->GetFixtureList()->GetShape());
            for (const b2EdgeShape* edge : {&left, &right}) {
                b2Manifold manifold;
                // The edges are already in world coordinates and take the identity transform; the
                // circle is local to its body and needs the body's.
                b2CollideEdgeAndCircle(&manifold, edge, transform, circle, block->data.body->GetTransform());
                if (manifold.pointCount > 0) return true;
            }
        }
        return false;
    }
};

void Chain_AutoPlayDecision(benchmark::State& state) {
    RedBoard board;
    RadiusLineDecision decision;
    for (auto _ : state) benchmark::DoNotOptimize(board.probeAll(decision));
    // One more round after the timing. This figure should match that of the plain variant, which
    // shows that both decisions link the same number of panels.
    state.counters["linked"] = static_cast<double>(board.probeAll(decision));
}
BENCHMARK(Chain_AutoPlayDecision)->Unit(benchmark::kMillisecond);

void Chain_AutoPlayDecision_Plain(benchmark::State& state) {
    RedBoard board;
    PlainDecision decision;
    for (auto _ : state) benchmark::DoNotOptimize(board.probeAll(decision));
    state.counters["linked"] = static_cast<double>(board.probeAll(decision));
}
BENCHMARK(Chain_AutoPlayDecision_Plain)->Unit(benchmark::kMillisecond);

void Chain_FingerMoves(benchmark::State& state) {
    RedBoard board;
    for (auto _ : state) {
        board.moveFinger();
        // Drained within the timed loop, so that objects left by one move are freed as part of its
        // cost and don't pile up over the iterations.
        engine::ReleasePool::drain();
    }
}
BENCHMARK(Chain_FingerMoves)->Unit(benchmark::kMicrosecond);

void Chain_FingerMoves_SearchAlone(benchmark::State& state) {
    RedBoard board;
    RadiusLineDecision decision;
    // Takes the panels in the same order as the finger does, so both benchmarks search from the
    // same starts.
    for (auto _ : state) benchmark::DoNotOptimize(board.probe(board.nextPanel(), decision));
}
BENCHMARK(Chain_FingerMoves_SearchAlone)->Unit(benchmark::kMicrosecond);

}  // namespace

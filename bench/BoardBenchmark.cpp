// The board with its 46 panels: falling for a second beside the physics alone, at rest, and made at
// once. Chance: the battle's streams beside the plain generator.
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "bench/AllocationCount.h"
#include "platform/engine/action/ActionManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <filesystem>
#include <random>

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr int kPanels = 46;
// At kFrame each, 60 updates make one second of game time.
constexpr int kFallingFrames = 60;  // nothing rests yet

// Owns the stage and keeps a bare pointer to the puzzle layer inside it, so `board` may be used
// only while `stage` is held.
class Board {
public:
    Board() {
        // A function-local static runs its lambda once per process, so only the first Board pays
        // for this setup and later ones skip it. The assets folder has to be named before the
        // panel sheet is loaded, because that is asked for by a relative path.
        static const bool ready = [] {
            engine::setMainThread();
            // The folder is found beside the executable, so the benchmark can be started from any
            // working directory.
            engine::Files::setAssetsPath(
                (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
            Drelm::Framework::CCBI::CCBIAutoLoader::Init();
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("asset/images/ui/panels.plist");
            return true;
        }();
        // The variable exists only for its initialiser; this counts as a use of it.
        benchmark::DoNotOptimize(ready);
        stage->init(100);
        board = stage->getPuzzleLayer();
    }
    ~Board() {
        // The stage is let go first and the pool drained last, so that objects which the teardown
        // leaves waiting are freed here and not during the next timed run.
        stage = nullptr;
        engine::Director::getInstance()->getActionManager()->update(0);  // as a frame clears up
        engine::ReleasePool::drain();
    }
    void fill() { board->getBlockManager()->generateBlocksWithinArea(Rect(0, 0, 640, 483), kPanels); }
    // Updates before it asks, so the first answer already takes the new panels into account. There
    // is no limit on the frames: it returns only once the world has stopped stepping.
    void letSettle() {
        do board->update(kFrame);
        while (board->isWorldStepping());
    }

    RefPtr<BoardStage> stage = RefPtr<BoardStage>::adopt(new BoardStage);
    PuzzleLayer* board;
};

void Board_Falling(benchmark::State& state) {
    for (auto _ : state) {
        // Making the board and filling it stay outside the clock; otherwise the creation of 46
        // panels would be added to the second of falling.
        state.PauseTiming();
        auto board = std::make_unique<Board>();
        board->fill();
        state.ResumeTiming();
        for (int i = 0; i < kFallingFrames; ++i) board->board->update(kFrame);
        state.PauseTiming();
        // Destroyed while the clock is stopped, since the destructor also drains the pool.
        board.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(Board_Falling)->Unit(benchmark::kMillisecond);

void Board_Falling_PhysicsAlone(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto board = std::make_unique<Board>();
        board->fill();
        state.ResumeTiming();
        // Steps the Box2D world directly, with 8 velocity and 8 position iterations, and so leaves
        // out whatever else the layer does in update(). The difference from Board_Falling is the
        // price of that.
        for (int i = 0; i < kFallingFrames; ++i) board->board->getWorld()->Step(kFrame, 8, 8);
        state.PauseTiming();
        board.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(Board_Falling_PhysicsAlone)->Unit(benchmark::kMillisecond);

void Board_AtRest(benchmark::State& state) {
    Board board;
    board.fill();
    board.letSettle();
    // Read after the board has settled, so that only allocations from the timed loop are counted.
    // kAvgIterations divides the sum by the iterations: 3000 allocations in 1000 frames would show
    // as 3.
    const std::size_t before = allocationCount();
    for (auto _ : state) board.board->update(kFrame);
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(Board_AtRest);

// A frame of a resting board after so many statuses have changed. The panels are woken once.
void Board_MarksRefreshed(benchmark::State& state) {
    Board board;
    board.fill();
    board.letSettle();
    for (auto _ : state) {
        // With the argument 0 this loop does nothing and the run gives the bare frame. Comparing 1
        // with 10 shows whether the cost grows with each call or is paid once in the update that
        // follows.
        for (int i = 0; i < state.range(0); ++i) board.board->refreshBoardMarks();
        board.board->update(kFrame);
    }
}
BENCHMARK(Board_MarksRefreshed)->Arg(0)->Arg(1)->Arg(10)->Unit(benchmark::kMicrosecond);

// All in one frame, as a skill does.
void Board_NewPanels(benchmark::State& state, BlockType type) {
    for (auto _ : state) {
        state.PauseTiming();
        // Each run starts with an empty board, so new panels never have to share the area with
        // those of the run before.
        auto board = std::make_unique<Board>();
        state.ResumeTiming();
        board->board->getBlockManager()->generateBlocksWithinArea(Rect(0, 0, 640, 483), kPanels, type);
        state.PauseTiming();
        board.reset();
        state.ResumeTiming();
    }
}
// The captured type is passed as the second parameter, and the word before it becomes part of the
// benchmark's name.
BENCHMARK_CAPTURE(Board_NewPanels, Plain, BlockType::Normal)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Board_NewPanels, CrashPanels, BlockType::Bomb)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Board_NewPanels, CrackBombs, BlockType::CrackBomb)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Board_NewPanels, ColorBreaks, BlockType::ColorBreak)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Board_NewPanels, PaintPanels, BlockType::Paint)->Unit(benchmark::kMillisecond);

void RandomStream_Draw(benchmark::State& state) {
    // Looked up once, before the loop, so that only the draw itself is timed.
    RandomGenerator* stream = RandomGenerator::getInstance(RandomKey::Board);
    for (auto _ : state) benchmark::DoNotOptimize(stream->getRandomInt(100));
}
BENCHMARK(RandomStream_Draw);

void RandomStream_Draw_Plain(benchmark::State& state) {
    // A fixed seed gives the same sequence in each run. The raw output is taken without bringing
    // it into a range, which makes this the least that a draw can cost with this engine.
    std::mt19937 engine(1);
    for (auto _ : state) benchmark::DoNotOptimize(engine());
}
BENCHMARK(RandomStream_Draw_Plain);

}  // namespace

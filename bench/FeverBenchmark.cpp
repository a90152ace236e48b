// Panels that come many at a time, beside as many bare sprites: 46 obstacles of all kinds in one frame, and
// a wave of the fever with its 16 panels.
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/debug/BoardStage.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <functional>

namespace {

// Nine kinds are dealt out in turn over 46 panels, so the first comes six times and the others
// five times each.
constexpr BlockType kObstacles[] = {BlockType::Jammer, BlockType::ColorJammer, BlockType::Durable,
                                    BlockType::Damage, BlockType::Hacking,     BlockType::Poison,
                                    BlockType::Worm,   BlockType::TimeBomb,    BlockType::Magnet};
constexpr int kPanels = 46, kWave = 16;

// The static prepares the process once, while the stage is new for each call. Sprites are later
// created by frame name, so the panel sheet must be loaded before any of them.
RefPtr<BoardStage> makeStage() {
    static const bool ready = [] {
        engine::setMainThread();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("asset/images/ui/panels.plist");
        return true;
    }();
    benchmark::DoNotOptimize(ready);
    auto stage = RefPtr<BoardStage>::adopt(new BoardStage);
    stage->init(100);
    return stage;
}

// The parent that `make` fills is new each time.
void measure(benchmark::State& state, const std::function<RefPtr<Node>()>& makeParent,
             const std::function<void(Node*)>& make) {
    // Held until the loop is over, for the bare sprites as well, so that both sides of a
    // comparison run under the same conditions.
    RefPtr<BoardStage> stage = makeStage();
    for (auto _ : state) {
        state.PauseTiming();
        RefPtr<Node> parent = makeParent();
        state.ResumeTiming();
        // The only step on the clock. Creating the parent and freeing it with its children both
        // happen while the clock is stopped.
        make(parent);
        state.PauseTiming();
        parent = nullptr;
        // Drained after the parent is dropped, so that nothing from this round is left to be freed
        // in the next one.
        engine::ReleasePool::drain();
        state.ResumeTiming();
    }
}

void addSprites(Node* parent, int count) {
    for (int i = 0; i < count; ++i) {
        parent->addChild(engine::Sprite::createWithSpriteFrameName("block_01.png"));
    }
}

void Board_NewObstacles(benchmark::State& state) {
    measure(
        state, [] { return RefPtr<Node>(PuzzleLayer::createForBattle()); },
        [](Node* board) {
            // The cast holds because the parent given to this function comes from the lambda just
            // above, which makes a PuzzleLayer.
            BlockManager* manager = static_cast<PuzzleLayer*>(board)->getBlockManager();
            for (int i = 0; i < kPanels; ++i) {
                // Moves the shared counter on before it is read, so that each panel gets an id of
                // its own.
                manager->countupSerial();
                Battle::BlockData record;
                record.setSerialId(BlockManager::serial);
                record.setType(kObstacles[static_cast<std::size_t>(i) % std::size(kObstacles)]);
                // Values 1 to 5 in turn. As nine kinds and five colours have no common factor, a
                // pair of kind and colour comes back only after 45 panels: the last panel repeats
                // the first.
                record.setAttribute(static_cast<unsigned int>(1 + i % 5));
                // Eight to a row, 80 apart. The whole-number division comes first, so panel 45
                // lies at x = 5 * 80 = 400 and y = 5 * 80 = 400.
                record.x = static_cast<float>(i % 8 * 80), record.y = static_cast<float>(i / 8 * 80);
                manager->generateBlock(record);
            }
        });
}
BENCHMARK(Board_NewObstacles)->Unit(benchmark::kMillisecond);

void Board_NewObstacles_BareSprites(benchmark::State& state) {
    measure(
        state, [] { return RefPtr<Node>(Node::create()); }, [](Node* node) { addSprites(node, kPanels); });
}
BENCHMARK(Board_NewObstacles_BareSprites)->Unit(benchmark::kMillisecond);

// Differs from the real layer in one value only, so a wave goes through the layer's own code.
class FullWaves : public FeverPuzzleLayer {
public:
    bool init() override {
        if (!FeverPuzzleLayer::init()) return false;
        // Set after the base class has initialised, so that its init() can't overwrite it.
        normalShare = 1;
        return true;
    }
};

// A new layer for each run, so a wave never meets panels of the one before.
void Fever_Wave(benchmark::State& state) {
    measure(
        state, [] { return RefPtr<Node>(engine::make<FullWaves>()); },
        [](Node* board) { static_cast<FullWaves*>(board)->generatePanels(2, 0); });
}
BENCHMARK(Fever_Wave)->Unit(benchmark::kMillisecond);

// The same number of sprites as a full wave has panels, which gives the cost of the nodes alone.
void Fever_Wave_BareSprites(benchmark::State& state) {
    measure(
        state, [] { return RefPtr<Node>(Node::create()); }, [](Node* node) { addSprites(node, kWave); });
}
BENCHMARK(Fever_Wave_BareSprites)->Unit(benchmark::kMillisecond);

}  // namespace

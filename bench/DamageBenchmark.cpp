// A turn's blows: 4 attackers, 5 taps, 120 hits each. Beside it only the reading of what a hit needs to know,
// by the names of the values. And the forecast of a drawn chain, beside one that asks for every panel anew.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/debug/BoardStage.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "tests/battle/Common/Duel.h"
#include "tests/support/TempFolder.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <list>

namespace {

// For each attacker 5 * 120 = 600 hits, and 2400 for all four.
constexpr int kTaps = 5, kHits = 120;

void useEmptyStore() {
    engine::setMainThread();
    // Made at the first call and kept until the process ends, so all benchmarks that call this
    // share one folder.
    static TempFolder folder;
}

// Measures wall time with a clock that never goes back, and returns seconds, as SetIterationTime
// expects.
double secondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// One duel serves all iterations: attack() clears what the last turn left and enters the same taps
// again.
struct BigDuel : Duel {
    BigDuel()
        : Duel(std::vector<Fighter>(4, {Fighter::Red, 100000, 700, 10}),
               {{Fighter::Green, 1'000'000'000'000, 1, 100}, {Fighter::Blue, 1'000'000'000'000, 1, 50}}) {
        // Only units 2 to 4 get this status. Unit 1 strikes without it, so one turn contains both
        // kinds of attacker.
        for (int i : {2, 3, 4}) addStatus<Battle::AllAttackCommandStatusNode>(unit(i), "val", 1.0f);
        BurstBlockInfo record;
        record.blockType = record.crackerType = BlockType::Normal;
        record.attribute = BlockAttribute::Green;
        tap.assign(kHits, record);
    }
    // Returns only the seconds spent in onPartyAttack. Clearing the old messages and lists and
    // entering the five taps happen before the clock starts. Without the clearing, each turn would
    // carry the hits of those before it.
    double attack() {
        messages.clear();
        damage().deleteInfoLists();
        for (int i = 0; i < kTaps; ++i) damage().entryBurstBlockInfo(tap);
        // The message lives on the stack and is captured by reference, which works because
        // secondsOf calls the lambda before it returns.
        Battle::Message answer(Battle::MessageType::UnitAttack);
        return secondsOf([&] { damage().onPartyAttack(&answer); });
    }

    std::vector<BurstBlockInfo> tap;
};

void BM_DamagePartyAttack(benchmark::State& state) {
    useEmptyStore();
    BigDuel duel;
    for (auto _ : state) {
        // Only the time handed over here counts. The loop below then moves the battle on, in steps
        // of 0.01, until the attack's message has arrived. It can wait for a count above zero
        // because attack() emptied the messages beforehand.
        state.SetIterationTime(duel.attack());
        while (duel.count(Battle::MessageType::SimplePartyAttack) == 0) duel.manager->Update(0.01f);
    }
    // The last turn's messages are still there, since they are cleared only when another attack
    // begins. The counter shows how many hits one turn really produced.
    const auto* attack = duel.last(Battle::MessageType::SimplePartyAttack);
    const auto hits = attack->GetValue<std::vector<Battle::DamageInfo>>("damage_info");
    state.counters["hits"] = static_cast<double>(hits.size());
}
BENCHMARK(BM_DamagePartyAttack)->UseManualTime()->Unit(benchmark::kMillisecond);

void BM_DamageValuesByName(benchmark::State& state) {
    useEmptyStore();
    BigDuel duel;
    const Battle::Model* unit = duel.unit(1)->GetModel();
    const Battle::Model* enemy = duel.enemy(1)->GetModel();
    const Battle::Model* form = duel.enemy(1)->getCurrentStateData()->GetModel();
    for (auto _ : state) {
        // 4 * 5 * 120 = 2400 rounds, one for each hit of a turn, with five reads each: 12000
        // lookups by name per iteration.
        for (int i = 0; i < 4 * kTaps * kHits; ++i) {
            benchmark::DoNotOptimize(unit->GetValue<int>("attribute"));
            benchmark::DoNotOptimize(enemy->GetValue<int>("index"));
            benchmark::DoNotOptimize(enemy->GetValue<int>("state_index"));
            benchmark::DoNotOptimize(form->GetValue<int>("attribute"));
            benchmark::DoNotOptimize(form->GetValue<long long>("hp"));
        }
    }
}
BENCHMARK(BM_DamageValuesByName)->Unit(benchmark::kMillisecond);

// 60 panels, of which some are strengthened and one colour is sealed
class DrawnChain {
public:
    DrawnChain() {
        useEmptyStore();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
        stage->init(100);
        BlockManager* manager = stage->getPuzzleLayer()->getBlockManager();
        // These panels are never left to fall. The whole list is handed to the forecast as the
        // chain, so no link is tested and their places don't matter.
        manager->generateBlocksWithinArea(Rect(0, 0, 640, 483), 60);
        for (const auto& [id, block] : manager->allBlocks()) panels.push_back(block);
        // The two statuses have different owners: the first hangs on the current unit, the second
        // on the puzzle node.
        attach(Battle::PartyNode::currentUnit(), new Battle::EnhanceBlockStatusNode);
        attach(Battle::BattleNode::getInstance()->getPuzzleNode(), new Battle::DisPanelStatusNode);
    }
    ~DrawnChain() {
        // The stage goes before the pool is drained, so that what its teardown leaves there is
        // freed as well. The pointers in `panels` are not to be used after this.
        stage = nullptr;
        engine::ReleasePool::drain();
    }

    Battle::DamageController& damage() { return *stage->getBattle().getDamageController(); }
    std::list<Block*> panels;

private:
    // Binds the status to its battle and model before adding it, so that it already has both when
    // it joins the tree.
    void attach(Battle::NodeBase* owner, Battle::NodeBase* status) {
        status->bind(&stage->getBattle(), SampleBattle::add("StatusModelBase", nullptr));
        stage->getBattle().AddChildNow(owner, status);
    }
    RefPtr<BoardStage> stage = RefPtr<BoardStage>::adopt(new BoardStage);
};

void BM_DamageForecast(benchmark::State& state) {
    DrawnChain chain;
    // One call for the whole list, so what is the same for all panels can be worked out once.
    for (auto _ : state) benchmark::DoNotOptimize(chain.damage().getPreviewCountData(chain.panels));
    state.counters["panels"] = static_cast<double>(chain.panels.size());
}
BENCHMARK(BM_DamageForecast)->Unit(benchmark::kMicrosecond);

void BM_DamageForecastPanelByPanel(benchmark::State& state) {
    DrawnChain chain;
    for (auto _ : state) {
        float sum = 0;
        // One call per panel, 60 in each iteration. The sum serves only to keep the calls from
        // being optimised away.
        for (Block* panel : chain.panels) sum += chain.damage().blockToCountRelativeValue(panel);
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(BM_DamageForecastPanelByPanel)->Unit(benchmark::kMicrosecond);

}  // namespace

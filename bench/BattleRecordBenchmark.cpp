// What counting and the log cost a battle: its hits beside sums by the parameters' names, the backup of a
// long log beside copying the same text, and a status that comes and goes in a battle with and without a log.
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <benchmark/benchmark.h>

namespace {

using namespace Battle;

constexpr int kHits = 2400;  // of one party attack

struct Fixture {
    explicit Fixture(int entries = 0) {
        for (int i = 0; i < entries; ++i) StatisticNode::getInstance()->recordLog(std::string(500, 'x'));
    }
    Duel duel{{{Fighter::Red, 1000, 100, 10}}, {{Fighter::Green, 1'000'000'000, 100, 10}}};
};

void hitsCounted(benchmark::State& state) {
    Fixture battle;
    for (auto _ : state) {
        for (int i = 0; i < kHits; ++i) battle.duel.enemy(1)->damaged(7, false);
    }
}
BENCHMARK(hitsCounted)->Unit(benchmark::kMicrosecond);

void hitsSummedByName(benchmark::State& state) {
    Fixture battle;
    Model* model = battle.duel.statistic;
    for (auto _ : state) {
        for (int i = 0; i < kHits; ++i) {
            for (const char* name : {"attack_max", "attack_total", "attack_average", "attack_in_turn"}) {
                model->SetValue(name, model->GetValue<long long>(name) + 7);
            }
        }
    }
}
BENCHMARK(hitsSummedByName)->Unit(benchmark::kMicrosecond);

void backupOfALongLog(benchmark::State& state) {
    Fixture battle(1200);
    for (auto _ : state) benchmark::DoNotOptimize(battle.duel.statistic->ConvToJsonStr());
}
BENCHMARK(backupOfALongLog)->Unit(benchmark::kMicrosecond);

void sameTextCopied(benchmark::State& state) {
    Fixture battle(1200);
    const std::string text = battle.duel.statistic->ConvToJsonStr();
    for (auto _ : state) benchmark::DoNotOptimize(std::string(text));
}
BENCHMARK(sameTextCopied)->Unit(benchmark::kMicrosecond);

void statusComesAndGoes(benchmark::State& state) {
    Fixture battle(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        auto* status = battle.duel.addStatus<PoisonStatusNode>(battle.duel.unit(1));
        battle.duel.manager->DestroyNodeNow(status);
        battle.duel.messages.clear();
    }
}
BENCHMARK(statusComesAndGoes)->Arg(0)->Arg(10000);

}  // namespace
